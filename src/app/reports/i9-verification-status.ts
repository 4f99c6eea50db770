/*
 * Defines a report of employees' I-9 verification that can be narrowed by location, department and
 * a renewal date. The class holds a definition and leaves the drawing to ReportScreen, which gets
 * it through the template. Two code lists feed the choices, the picked codes go into the request,
 * and the picked descriptions go into the text of an export.
 */
import { Component, inject } from '@angular/core';
import { ClientAvailableCodesService } from '../core/lookups/client-available-codes-service';
import { ClientReportI9VerificationService } from '../reporting/data/hr-reports';
import { Choice } from '../reporting/report-screen/filters/choice';
import { codeLists } from '../reporting/report-screen/filters/code-lists';
import { SingleDate } from '../reporting/report-screen/filters/single-date';
import { defineReport } from '../reporting/report-screen/report';
import { ReportScreen } from '../reporting/report-screen/report-screen';

/**
 * The eight field names are the same as the data keys of the columns below, so the rows need no
 * mapping. A renamed field has to change in both places.
 */
interface Reply {
  employeeI9VerificationStatus: Record<
    | 'location'
    | 'department'
    | 'employeeName'
    | 'ssn'
    | 'lastHireDate'
    | 'renewDate'
    | 'i9Form'
    | 'alienRegNo',
    string
  >[];
}

@Component({
  selector: 'app-hr-i9-verification-status',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report" />`,
})
export class I9VerificationStatus {
  private readonly clientReportI9VerificationService = inject(ClientReportI9VerificationService);
  /**
   * inject works only while the class is being constructed, so both lists are set up in field
   * initializers.
   */
  private readonly locations = codeLists(inject(ClientAvailableCodesService).getClientLocations);
  private readonly departments = codeLists(
    inject(ClientAvailableCodesService).getClientDepartments,
  );

  protected readonly report = defineReport({
    title: 'I-9 Verification Status',
    filters: {
      location: new Choice({
        label: 'Location',
        placeholder: 'Select Location',
        // Until the list is there, the && hands on the missing value, so ALL LOCATIONS isn't
        // offered alone too early. A reply without locations still gives that one entry.
        items: () =>
          this.locations() && [
            { locationCode: 'All', locationDescription: 'ALL LOCATIONS' },
            ...(this.locations()?.availableCompanyLocations ?? []),
          ],
        code: 'locationCode',
        text: 'locationDescription',
      }),
      department: new Choice({
        label: 'Department',
        placeholder: 'Select Department',
        // Two departments A and B become three entries: All, A, B.
        items: () =>
          this.departments() && [
            { departmentCode: 'All', departmentDescription: 'ALL DEPARTMENTS' },
            ...(this.departments()?.availableCompanyDepartments ?? []),
          ],
        code: 'departmentCode',
        text: 'departmentDescription',
      }),
      renewalDate: new SingleDate('Renewal Date Through'),
    },
    // A choice left open sends undefined, while the first entry sends the code 'All'.
    request: ({ location, department, renewalDate }) =>
      this.clientReportI9VerificationService.getI9VerificationData<Reply>({
        location: location?.locationCode,
        department: department?.departmentCode,
        dateRenewal: renewalDate,
      }),
    rows: (reply) => reply.employeeI9VerificationStatus,
    columns: [
      { title: 'Location', dataKey: 'location' },
      { title: 'Department', dataKey: 'department' },
      { title: 'Employee Name', dataKey: 'employeeName' },
      { title: 'SSN', dataKey: 'ssn' },
      { title: 'Last Hire Date', dataKey: 'lastHireDate' },
      { title: 'Renew Date', dataKey: 'renewDate' },
      { title: 'I-9 Form', dataKey: 'i9Form' },
      { title: 'Alien Reg No', dataKey: 'alienRegNo' },
    ],
    // An export names descriptions where the request sends codes: 'All' is written as ALL
    // LOCATIONS.
    exports: ({ location, department, renewalDate }) => ({
      fontSize: 8,
      filterLineCount: 1,
      filterText:
        `Renewal Date: ${renewalDate} \t Location: ${location?.locationDescription}` +
        `\t Department: ${department?.departmentDescription}\n`,
    }),
  });
}
