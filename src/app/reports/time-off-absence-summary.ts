/*
 * Shows employees' time off balances, selected by status and absence code and ordered by sorts the
 * user picks. The picked sorts do more than order the request: they decide which grouping columns
 * appear, how large the export's font is and where its pages break. Rows with totals arrive among
 * the employees and are told apart by the caption in their ID field. Filters are built as fields
 * first, since the report's description refers to them.
 */
import { Component, inject } from '@angular/core';
import { ClientAvailableCodesService } from '../core/lookups/client-available-codes-service';
import { SortServices } from '../core/lookups/sort-services';
import { readMoney } from '../core/money/money';
import { AuthService } from '../core/session/auth-service';
import { sortValue } from '../core/ui/data-grid/cell-text';
import { ReportsPtoAbsenceSummaryService } from '../reporting/data/payroll-reports';
import { Choice } from '../reporting/report-screen/filters/choice';
import { codeLists, withAll } from '../reporting/report-screen/filters/code-lists';
import { defineReport } from '../reporting/report-screen/report';
import { ReportScreen } from '../reporting/report-screen/report-screen';
import { SortBuilder } from '../reporting/report-screen/filters/sort-builder';

/**
 * The mixed capitals are the reply's own spelling; rows maps them to the names the columns use.
 * Numbers arrive as text.
 */
interface Reply {
  ptoAbsenceSummary: Record<
    | 'EmployeeID'
    | 'EmployeeName'
    | 'startDate'
    | 'AccruedThru'
    | 'YearEnding'
    | 'PlanDescription'
    | 'registerType'
    | 'accrualLevel'
    | 'CarryOver'
    | 'YTDAccrued'
    | 'YTDUsed'
    | 'YTDAvailable'
    | 'hourlyRate'
    | 'amountAvailable'
    | 'division'
    | 'department'
    | 'location'
    | 'projectCode'
    | 'jobCode'
    | 'shiftCode',
    string
  >[];
}

/** The user may sort by it. Totals, which have their caption in place of an ID, stay last. */
function sortable<Field extends string>(dataKey: Field, format?: 'date') {
  // The row type asks for little more than the ID and the sorted field, so one helper fits columns
  // of text, dates and numbers.
  type Row = { iD?: string | null } & Partial<Record<Field, unknown>>;
  // The ID is checked whichever column is sorted, since it is the field that marks a row of
  // totals.
  const sortBy = (row: Row) =>
    row.iD?.includes('TOTALS') ? undefined : sortValue<Row>({ field: dataKey, format }, row);
  // The format is added when given; spreading undefined adds no key, so other columns carry none.
  // Without the date format, dates would be compared as text, with 02/01/2026 before 03/01/2025.
  return { dataKey, grid: { sort: true, sortBy, ...(format && { format }) } };
}

@Component({
  selector: 'app-reports-payroll-pto-absence-summary',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report" />`,
})
export class TimeOffAbsenceSummary {
  private readonly reportsPtoAbsenceSummaryService = inject(ReportsPtoAbsenceSummaryService);
  private readonly sortServices = inject(SortServices);
  /**
   * Hides the hourly rate and the amount available together, as the second could give away the
   * first when divided by the hours left.
   */
  private readonly hidesPayRate = !inject(AuthService).getShowPayRate();
  private readonly codes = codeLists(
    inject(ClientAvailableCodesService).getPTOAbsenceSummaryRptDropDownsData,
  );
  private readonly status = new Choice({
    label: 'Employee Status',
    placeholder: 'Select Status',
    // Evaluated when the choices are needed, so the statuses from the lookup join the entry for
    // all once they have loaded.
    items: () =>
      withAll(
        { statusCode: 'ALL', statusDescription: 'ALL EMPLOYEES' },
        this.codes()?.availableStatusCodes,
      ),
    code: 'statusCode',
    text: 'statusDescription',
  });
  private readonly absence = new Choice({
    label: 'Absence Code',
    placeholder: 'Select Absence Code',
    items: () =>
      withAll(
        { absenceCode: 'ALL', absenceCodeDescription: 'ALL ABSENCE CODES' },
        this.codes()?.availableAbsenceTypeCodes,
      ),
    code: 'absenceCode',
    text: 'absenceCodeDescription',
    // A company without absence codes must still be able to run the report, so the choice is
    // required just when there are codes. Until the lookup has answered, this is false as well.
    isRequired: () => !!this.codes()?.availableAbsenceTypeCodes?.length,
  });
  /**
   * Kept as a field because the exports below also call it for the filter text and the page
   * breaks.
   */
  private readonly sorts = new SortBuilder({
    options: () => this.sortServices.getPayrollPTOAbsenceSummarySortOptions(),
  }).clearing();

  protected readonly report = defineReport({
    title: 'Time Off Absence Summary',
    filters: { status: this.status, absence: this.absence, sorts: this.sorts },
    // Without a chosen status an empty string is sent, while an absence code that was not required
    // may stay undefined.
    request: ({ status, absence, sorts }) =>
      this.reportsPtoAbsenceSummaryService.getPtoAbsenceSummary<Reply>({
        status: status?.statusCode ?? '',
        absenceCode: absence?.absenceCode,
        sorts,
      }),
    // Balances and pay become numbers, so a sort puts 9 before 10, which text would not. A reply
    // without the list gives undefined instead of throwing.
    rows: (reply) =>
      reply.ptoAbsenceSummary?.map((row) => ({
        iD: row.EmployeeID,
        name: row.EmployeeName,
        startDate: row.startDate,
        accruedThru: row.AccruedThru,
        yearEnd: row.YearEnding,
        planDescription: row.PlanDescription,
        registerType: row.registerType,
        accrualLevel: row.accrualLevel,
        carryOver: readMoney(row.CarryOver),
        ytdAccrued: readMoney(row.YTDAccrued),
        ytdUsed: readMoney(row.YTDUsed),
        ytdAvailable: readMoney(row.YTDAvailable),
        hourlyRate: readMoney(row.hourlyRate),
        amountAvailable: readMoney(row.amountAvailable),
        division: row.division,
        department: row.department,
        location: row.location,
        projectCode: row.projectCode,
        jobCode: row.jobCode,
        shiftCode: row.shiftCode,
      })),
    // A function of the filters, so the set of columns follows the sorts of the run.
    columns: ({ sorts }) => {
      // Compares with the text of the sort option, not the title of the column, and capitals
      // count: the option is "Job code", the title "Job Code". A renamed option would leave its
      // column hidden.
      const hidden = (sort: string) => !sorts.some(({ text }) => text === sort);
      return [
        { title: 'Division', dataKey: 'division', hideColumn: hidden('Division') },
        { title: 'Department', dataKey: 'department', hideColumn: hidden('Department') },
        { title: 'Location', dataKey: 'location', hideColumn: hidden('Location') },
        { title: 'Project', dataKey: 'projectCode', hideColumn: hidden('Project') },
        { title: 'Job Code', dataKey: 'jobCode', hideColumn: hidden('Job code') },
        { title: 'Shift', dataKey: 'shiftCode', hideColumn: hidden('Shift') },
        { title: 'EMP ID', ...sortable('iD') },
        { title: 'Employee Name', ...sortable('name') },
        { title: 'Start Date', ...sortable('startDate', 'date') },
        { title: 'Accrued Thru', ...sortable('accruedThru', 'date') },
        { title: 'Year Ending', ...sortable('yearEnd', 'date') },
        { title: 'Plan Description', ...sortable('planDescription') },
        { title: 'Register Type', ...sortable('registerType') },
        { title: 'Accrual Level', ...sortable('accrualLevel') },
        { title: 'Carry Over', valueType: 'number', ...sortable('carryOver') },
        { title: 'YTD Accrued', valueType: 'number', ...sortable('ytdAccrued') },
        { title: 'YTD Used', valueType: 'number', ...sortable('ytdUsed') },
        { title: 'YTD Available', valueType: 'number', ...sortable('ytdAvailable') },
        {
          title: 'Hourly Rate',
          dataKey: 'hourlyRate',
          valueType: 'rate',
          hideColumn: this.hidesPayRate,
        },
        {
          title: 'Amount Available',
          dataKey: 'amountAvailable',
          valueType: 'number',
          hideColumn: this.hidesPayRate,
          grid: { format: 'currency' },
        },
      ];
    },
    // More sorts bring more columns, so the font shrinks from the fourth sort on: three keep 6.5,
    // four get 5.5. The line count grows with them too, and two sorts make it 5. totalsIn names
    // the ID column because the caption of a totals row stands there, the same mark that sortable
    // looks for.
    exports: ({ status, absence, sorts }) => ({
      fontSize: sorts.length > 3 ? 5.5 : 6.5,
      filterLineCount: sorts.length + 3,
      filterText:
        `Employee Status: ${status?.statusDescription}\n` +
        `Absence Code: ${absence?.absenceCodeDescription ?? ''}\n` +
        this.sorts.filterText(sorts),
      pageBreaks: this.sorts.pageBreaks(sorts),
      totalsIn: 'iD',
    }),
  });
}
