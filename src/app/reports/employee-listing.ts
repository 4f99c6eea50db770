/*
 * Lists employees by status, for the current client or for joined clients, and opens an employee's
 * full record on a click. The filters feed both the request and the text above an export, though
 * partly through different properties. `rows` gives each row the IDs and the name that the detail
 * dialog expects, so a clicked row can be handed over whole.
 */
import { Component, inject } from '@angular/core';
import { AuthService } from '../core/session/auth-service';
import type { GridCellClick } from '../core/ui/data-grid/column';
import { Dialog } from '../core/ui/dialog/dialog';
import { EmployeeListService } from '../reporting/data/hr-reports';
import { ClientJoin } from '../reporting/report-screen/filters/client-join';
import { Statuses } from '../reporting/report-screen/filters/statuses';
import { defineReport } from '../reporting/report-screen/report';
import { ReportScreen } from '../reporting/report-screen/report-screen';
import { EmployeeDetail, type ListedEmployee } from './employee-detail';

interface Reply {
  employeesList: Record<
    | 'clientId'
    | 'employeeId'
    | 'employeeName'
    | 'employeeAddress'
    | 'employeeAddress2'
    | 'employeeCity'
    | 'employeeState'
    | 'employeeZip'
    | 'employeeTelephone'
    | 'statusCode'
    | 'alternateTelephone'
    | 'employeeEmail'
    | 'homeDivision'
    | 'homeLocation'
    | 'employeeType'
    | 'jobType'
    | 'workPhone'
    | 'workEmail',
    string
  >[];
}

/**
 * Only for columns without grid settings of their own. A spread replaces `grid` as a whole, which
 * is why the name column spells out `sort` next to `link` and `pinned`.
 */
const sortable = { grid: { sort: true } } as const;

@Component({
  selector: 'app-hr-employee-listing',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report" (cellClick)="onClickEmployeeDetail($event)" />`,
})
export class EmployeeListing {
  private readonly employeeListService = inject(EmployeeListService);
  private readonly dialog = inject(Dialog);
  /**
   * Read once on creation, for the export text of a listing without joined clients.
   */
  private readonly clientId = inject(AuthService).getClientID();
  /**
   * Kept in a field because the export text needs its `clientIds`, whereas the callbacks receive
   * only the filter's value under the same name.
   */
  private readonly clientJoin = new ClientJoin().clearing();

  protected readonly report = defineReport({
    title: 'Employee Listing',
    filters: { statuses: new Statuses(), clientJoin: this.clientJoin },
    // `sent` is the form of the statuses meant for the back office; the export text uses `names`
    // instead.
    request: ({ statuses, clientJoin }) =>
      this.employeeListService.getEmployeeListingData<Reply>({
        statusArr: statuses.sent,
        clientJoin,
      }),
    // The two IDs fall back to an empty text, so they are present as `ListedEmployee` demands. The
    // name uses `||`, which also replaces an empty text: a row with the ID '1042' and the name ''
    // is listed as '1042'.
    rows: (reply) =>
      reply.employeesList?.map((row) => ({
        clientID: row.clientId ?? '',
        employeeID: row.employeeId ?? '',
        // It opens the employee, also one without a name.
        name: row.employeeName || (row.employeeId ?? ''),
        address: row.employeeAddress,
        address2: row.employeeAddress2,
        city: row.employeeCity,
        state: row.employeeState,
        zipCode: row.employeeZip,
        telephone: row.employeeTelephone,
        status: row.statusCode,
        alternatePhone: row.alternateTelephone,
        email: row.employeeEmail,
        homeDivision: row.homeDivision,
        homeLocation: row.homeLocation,
        employeeType: row.employeeType,
        jobTitle: row.jobType,
        workPhone: row.workPhone,
        workEmail: row.workEmail,
      })),
    columns: [
      { title: 'Client \nID', dataKey: 'clientID', ...sortable },
      { title: 'Emp \nID', dataKey: 'employeeID', ...sortable },
      { title: 'Name', dataKey: 'name', grid: { sort: true, link: true, pinned: true } },
      { title: 'Address 1', dataKey: 'address' },
      { title: 'Address 2', dataKey: 'address2' },
      { title: 'City', dataKey: 'city', ...sortable },
      { title: 'State', dataKey: 'state', ...sortable },
      { title: 'Zip \nCode', dataKey: 'zipCode', ...sortable },
      { title: 'Telephone', dataKey: 'telephone', ...sortable },
      { title: 'Status \nCode', dataKey: 'status', ...sortable },
      { title: 'Alternate \nPhone', dataKey: 'alternatePhone', ...sortable },
      { title: 'User Email', dataKey: 'email', ...sortable },
      { title: 'Home \nDivision', dataKey: 'homeDivision', ...sortable },
      { title: 'Home \nLocation', dataKey: 'homeLocation', ...sortable },
      { title: 'Employee \nType', dataKey: 'employeeType', ...sortable },
      { title: 'Job \nTitle', dataKey: 'jobTitle', ...sortable },
      { title: 'Work \nPhone', dataKey: 'workPhone', ...sortable },
      { title: 'Work \nEmail', dataKey: 'workEmail', ...sortable },
    ],
    // Both branches add two lines to the one with the statuses, so the count of 3 holds with and
    // without joined clients. Print gets a slightly smaller font than the other media.
    exports: ({ statuses, clientJoin }, _, medium) => ({
      fontSize: medium === 'print' ? 4.5 : 5,
      filterLineCount: 3,
      filterText:
        `Employees: ${statuses.names} \n` +
        (clientJoin
          ? `Clients: ${this.clientJoin.clientIds}\nClient Join: Y \n`
          : `Client: ${this.clientId}\nClient Join: N \n`),
    }),
  });

  /**
   * The grid reports clicks on other columns too, so everything but the name column is ignored.
   * 'name' has to stay equal to the `dataKey` of the column marked as a link.
   */
  protected onClickEmployeeDetail({ row, column }: GridCellClick<ListedEmployee>): void {
    if (column !== 'name') return;
    // The key has to match the name of the dialog's required input. The row brings more fields
    // than the dialog reads.
    this.dialog.open(EmployeeDetail, { size: 'lg', inputs: { employeeListing: row } });
  }
}
