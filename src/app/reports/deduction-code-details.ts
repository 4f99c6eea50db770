/*
 * Shows the deductions taken in one payroll batch, row by row, optionally narrowed to a division,
 * a home department or a home location. The component holds a report definition and leaves the
 * drawing to the shared screen in its template. One lookup feeds both the batch filter and the
 * three lists. When the report runs, the chosen filters become the request, the reply is reshaped
 * to the keys that the columns name, and the same filters are written out as text above the
 * exports.
 */
import { Component, inject } from '@angular/core';
import { ClientAvailableCodesService } from '../core/lookups/client-available-codes-service';
import { readMoney } from '../core/money/money';
import { ClientReportsDeductionDetailsService } from '../reporting/data/payroll-reports';
import { Choice } from '../reporting/report-screen/filters/choice';
import { codeLists, withAll } from '../reporting/report-screen/filters/code-lists';
import { defineReport } from '../reporting/report-screen/report';
import { ReportScreen } from '../reporting/report-screen/report-screen';
import { YearAndBatch } from '../reporting/report-screen/filters/year-and-batch';

interface Reply {
  /**
   * The amount arrives as text like the rest, so it has to be parsed before a column can treat it
   * as money.
   */
  deductionDetails: Record<
    | 'deductionCode'
    | 'deductionDescription'
    | 'location'
    | 'division'
    | 'department'
    | 'ssn'
    | 'employeeName'
    | 'statusCode'
    | 'statusDescription'
    | 'statusDate'
    | 'payDate'
    | 'voucherNumber'
    | 'deductionAmount',
    string
  >[];
}

/** Until one is chosen, the report covers all. */
const optional = { isRequired: () => false };

@Component({
  selector: 'app-reports-deduction-code-detail',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report" />`,
})
export class DeductionCodeDetails {
  private readonly clientReportsDeductionDetailsService = inject(
    ClientReportsDeductionDetailsService,
  );
  private readonly codes = codeLists(
    inject(ClientAvailableCodesService).getDeductionCodeDetailsDropdownData,
  );
  /**
   * Takes the same `codes` as the lists below, so a single lookup call serves the whole screen.
   */
  private readonly batch = new YearAndBatch({ codes: this.codes, includeVoids: false });

  protected readonly report = defineReport({
    title: 'Deduction Code Details',
    filters: {
      batch: this.batch,
      division: new Choice({
        label: 'Division',
        placeholder: 'ALL DIVISIONS',
        // Reads `codes()` inside a function, so the list follows the lookup; until that has
        // answered, `withAll` gets undefined for the divisions.
        items: () =>
          withAll(
            { divisionCode: 'All', divisionDescription: 'ALL DIVISIONS' },
            this.codes()?.availableCompanyDivisions,
          ),
        code: 'divisionCode',
        text: 'divisionDescription',
        ...optional,
      }),
      department: new Choice({
        label: 'Home Department',
        placeholder: 'ALL DEPARTMENTS',
        items: () =>
          withAll(
            { departmentCode: 'All', departmentDescription: 'ALL DEPARTMENTS' },
            this.codes()?.availableCompanyDepartments,
          ),
        code: 'departmentCode',
        text: 'departmentDescription',
        ...optional,
      }),
      location: new Choice({
        label: 'Home Location',
        placeholder: 'ALL LOCATIONS',
        items: () =>
          withAll(
            { locationCode: 'All', locationDescription: 'ALL LOCATIONS' },
            this.codes()?.availableCompanyLocations,
          ),
        code: 'locationCode',
        text: 'locationDescription',
        ...optional,
      }),
    },
    // A batch handed over in the URL, such as batchId=42 from payroll approval, is enough to run
    // at once. Otherwise a batch has to be chosen first.
    runsWhen: () => this.batch.isHandedOver,
    // A filter left alone is sent as '', whereas picking its first entry sends 'All'. The two are
    // different requests, though both read ALL DIVISIONS in the exports.
    request: ({ batch, division, department, location }) =>
      this.clientReportsDeductionDetailsService.getDeductionDetailsData<Reply>({
        batchId: batch.BatchNumber,
        division: division?.divisionCode ?? '',
        department: department?.departmentCode ?? '',
        location: location?.locationCode ?? '',
      }),
    // An empty amount becomes 0 and shows as $0.00, not as a blank cell. If the reply has no list,
    // the result is undefined and not an empty array.
    rows: (reply) =>
      reply.deductionDetails?.map((row) => ({
        dedCode: row.deductionCode,
        dedDesc: row.deductionDescription,
        location: row.location,
        division: row.division,
        department: row.department,
        ssn: row.ssn,
        empName: row.employeeName,
        statusCode: row.statusCode,
        statusDescription: row.statusDescription,
        statusDate: row.statusDate,
        payDate: row.payDate,
        vouNumber: row.voucherNumber,
        dedAmount: readMoney(row.deductionAmount) ?? 0,
      })),
    columns: [
      { title: 'Deduction\nCode', dataKey: 'dedCode' },
      { title: 'Deduction\nDescription', dataKey: 'dedDesc' },
      { title: '\nLocation', dataKey: 'location' },
      { title: '\nDivision', dataKey: 'division' },
      { title: '\nDepartment', dataKey: 'department' },
      { title: '\nSSN', dataKey: 'ssn' },
      { title: 'Employee\nName', dataKey: 'empName' },
      { title: 'Status\nCode', dataKey: 'statusCode' },
      { title: 'Status\nDescription', dataKey: 'statusDescription' },
      { title: '\nStatus Date', dataKey: 'statusDate' },
      { title: '\nPay Date', dataKey: 'payDate' },
      { title: 'Voucher\nNumber', dataKey: 'vouNumber' },
      { title: 'Deduction\nAmount', dataKey: 'dedAmount', valueType: 'amount' },
    ],
    // Descriptions are printed here, while the request sends codes. The Pay Date line is added
    // just for a batch picked on the screen; a handed-over batch 42 ends with the line of
    // divisions, departments and locations.
    exports: ({ batch, division, department, location }) => ({
      fontSize: 6,
      filterLineCount: 3,
      filterText:
        `Batch Number: ${batch.BatchNumber}\n` +
        `Division: ${division?.divisionDescription ?? 'ALL DIVISIONS'}` +
        `   Department: ${department?.departmentDescription ?? 'ALL DEPARTMENTS'}` +
        `   Location: ${location?.locationDescription ?? 'ALL LOCATIONS'}\n` +
        (this.batch.isHandedOver ? '' : `Pay Date: ${batch.BatchDate}\n`),
    }),
  });
}
