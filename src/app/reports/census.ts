/*
 * Lists the workforce with personal, job and pay data, narrowed by six filters. A link to this
 * screen can preset the gender, the birthday month and the month of hire through query parameters,
 * which are matched by the text of an option and turned into its code. The month options come from
 * the back office, so the report waits for the code lists before it runs. A click on an employee's
 * name leads on to that employee.
 */
import { Component, inject } from '@angular/core';
import { ClientAvailableCodesService } from '../core/lookups/client-available-codes-service';
import { readMoney } from '../core/money/money';
import { AuthService } from '../core/session/auth-service';
import type { GridCellClick } from '../core/ui/data-grid/column';
import { codeOptions } from '../core/ui/select-box/options';
import { isSameText } from '../core/ui/text/texts';
import { OpenEmployee } from '../employees/open-employee';
import { CensusReportService } from '../reporting/data/hr-reports';
import { Choice } from '../reporting/report-screen/filters/choice';
import { codeLists, withAll } from '../reporting/report-screen/filters/code-lists';
import { defineReport } from '../reporting/report-screen/report';
import { ReportEntry } from '../reporting/report-screen/report-entry';
import { ReportScreen } from '../reporting/report-screen/report-screen';

interface Reply {
  employeeCensus: Record<
    | 'employeeId'
    | 'employeeName'
    | 'ssn'
    | 'birthDate'
    | 'gender'
    | 'maritalStatus'
    | 'state'
    | 'lastHire'
    | 'jobTitle'
    | 'payRate'
    | 'annualPayRate'
    | 'payMethod',
    string
  >[];
}

/**
 * Text serves as both code and label here: the request sends 'ACTIVE' itself, not a short code.
 */
const statuses = [{ text: 'ALL' }, { text: 'ACTIVE' }, { text: 'INACTIVE' }];
/**
 * The blank code belongs to ALL. It differs from no choice, which is undefined and leaves the
 * filter out of the export text.
 */
const genders = [
  { code: '', text: 'ALL' },
  { code: 'M', text: 'MALE' },
  { code: 'F', text: 'FEMALE' },
];
const payMethods = [
  { code: '', text: 'ALL' },
  { code: 'H', text: 'HOURLY' },
  { code: 'S', text: 'SALARY' },
  { code: 'C', text: 'COMMISSION' },
  { code: 'D', text: 'DRIVER' },
];

/**
 * For columns that need only sorting. A column with more grid settings writes out its own grid
 * object, since a spread would replace the whole object and not merge the two.
 */
const sortable = { grid: { sort: true } } as const;

/** Charts of the workforce lead here, with the month or the gender that they counted. */
@Component({
  selector: 'app-hr-census',
  imports: [ReportScreen],
  template: `<app-report-screen
    [report]="report"
    (cellClick)="navigateToEmployeeDetails($event)"
  />`,
})
export class Census {
  private readonly censusReportService = inject(CensusReportService);
  private readonly openEmployee = inject(OpenEmployee);
  /**
   * Read once at creation and used by both pay rate columns, so they are hidden together.
   */
  private readonly hidesPayRate = !inject(AuthService).getShowPayRate();
  /**
   * Query and codes must stand above report: month() is called while report is being built, and
   * its functions read both.
   */
  private readonly query = new ReportEntry().query;
  private readonly codes = codeLists(inject(ClientAvailableCodesService).getCensusDropdownData);

  protected readonly report = defineReport({
    title: 'Census',
    note: 'Select column header to sort data in ascending/descending order.',
    filters: {
      status: new Choice({
        label: 'Status',
        placeholder: 'Select Status',
        items: () => statuses,
        code: 'text',
        text: 'text',
        initial: () => 'ACTIVE',
      }),
      birthday: this.month('Birthday', 'reqBirthdayMonth'),
      gender: new Choice({
        label: 'Gender',
        placeholder: 'Select Gender',
        items: () => genders,
        code: 'code',
        text: 'text',
        // Turns the text in the link into a code: reqEEGender=MALE finds MALE and gives 'M'.
        // Without the parameter, or with a text that is not in the list, the result is undefined
        // and nothing is preset.
        initial: () => genders.find(({ text }) => this.isAskedFor(text, 'reqEEGender'))?.code,
        isRequired: () => false,
      }),
      lastHire: this.month('Last Hire', 'reqHireDateMonth'),
      job: new Choice({
        label: 'Job Title',
        placeholder: 'Select Job Title',
        items: () =>
          withAll(
            { jobCode: '', jobCodeDescription: 'ALL' },
            this.codes()?.availableCompanyJobCodes,
          ),
        code: 'jobCode',
        text: 'jobCodeDescription',
        isRequired: () => false,
      }),
      payMethod: new Choice({
        label: 'Pay Method',
        placeholder: 'Select Pay Method',
        items: () => payMethods,
        code: 'code',
        text: 'text',
        isRequired: () => false,
      }),
    },
    // The month presets are looked up in these lists. Before the lists arrive nothing can be
    // found, and a run would miss the month that the link asked for.
    runsWhen: () => !!this.codes(),
    // Status is the one filter here without isRequired returning false, and it starts at ACTIVE,
    // hence the ! on it. The others may be unset and are then sent as undefined.
    request: ({ status, birthday, gender, lastHire, job, payMethod }) =>
      this.censusReportService.getCensusData<Reply>({
        employeeStatus: status!.text,
        birthMonth: birthday?.value,
        gender: gender?.code,
        lastHireMonth: lastHire?.value,
        jobTitle: job?.jobCode,
        payMethod: payMethod?.code,
      }),
    // Rows are built field by field, with keys that differ from those of the reply: payRate
    // becomes hourlyPayRate, birthDate becomes birthday. The key name also matters to
    // navigateToEmployeeDetails, which looks for it on a click.
    rows: (reply) =>
      reply.employeeCensus?.map((row) => ({
        id: row.employeeId,
        // It opens the employee, also one without a name.
        name: row.employeeName || row.employeeId,
        ssn: row.ssn,
        birthday: row.birthDate,
        gender: row.gender,
        maritalStatus: row.maritalStatus,
        state: row.state,
        lastHire: row.lastHire,
        jobTitle: row.jobTitle,
        payMethod: row.payMethod,
        hourlyPayRate: readMoney(row.payRate),
        annualPayRate: readMoney(row.annualPayRate),
      })),
    columns: [
      { title: 'Employee ID', dataKey: 'id', ...sortable },
      { title: 'Employee Name', dataKey: 'name', grid: { sort: true, link: true } },
      { title: 'SSN', dataKey: 'ssn', ...sortable },
      { title: 'Birthday', dataKey: 'birthday', grid: { sort: true, format: 'date' } },
      { title: 'Gender', dataKey: 'gender', ...sortable },
      { title: 'Marital Status', dataKey: 'maritalStatus', ...sortable },
      { title: 'State', dataKey: 'state', ...sortable },
      { title: 'Last Hire', dataKey: 'lastHire', grid: { sort: true, format: 'date' } },
      { title: 'Job Title', dataKey: 'jobTitle', ...sortable },
      { title: 'Pay Method', dataKey: 'payMethod', ...sortable },
      {
        title: 'Hourly Pay Rate',
        dataKey: 'hourlyPayRate',
        valueType: 'rate',
        hideColumn: this.hidesPayRate,
        ...sortable,
      },
      {
        title: 'Annual Pay Rate',
        dataKey: 'annualPayRate',
        valueType: 'rate',
        hideColumn: this.hidesPayRate,
        grid: { sort: true, decimals: 2 },
      },
    ],
    // Filters without a choice yield undefined, which filter(Boolean) drops before the parts are
    // joined. With ACTIVE and MALE alone the text reads 'Selected Status: ACTIVE Employees ,
    // Gender: MALE'. An explicit ALL is still a choice and is printed.
    exports: ({ status, birthday, gender, lastHire, job, payMethod }) => ({
      fontSize: 8,
      filterLineCount: 3,
      filterText: [
        `Selected Status: ${status!.text} Employees `,
        birthday && `, Birthday: ${birthday.text}`,
        gender && `, Gender: ${gender.text}`,
        lastHire && `, Last Hire: ${lastHire.text}`,
        job && `, Job Title: ${job.jobCodeDescription}`,
        payMethod && `, Pay Method: ${payMethod.text}`,
      ]
        .filter(Boolean)
        .join(''),
    }),
  });

  /**
   * Builds the birthday and the last hire filter, which differ only in their label and in the
   * query parameter that presets them.
   */
  private month(label: string, parameter: string) {
    // A function, so each call sees the lists as they are by then; before they arrive there is
    // nothing to map. 'ALL MONTHS' is shortened to 'ALL' ahead of the lookup in initial, so a link
    // has to say ALL to match it.
    const months = () =>
      codeOptions(
        this.codes()?.availableMonths?.[0]?.monthCodes,
        'monthCode',
        'monthDescription',
      ).map(({ value, text }) => ({ value, text: text === 'ALL MONTHS' ? 'ALL' : text }));
    return new Choice({
      label,
      placeholder: 'Select Month',
      items: months,
      code: 'value',
      text: 'text',
      initial: () => months().find(({ text }) => this.isAskedFor(text, parameter))?.value,
      isRequired: () => false,
    });
  }

  /**
   * An option with an empty text never matches, whatever the query holds.
   */
  private isAskedFor(text: string, parameter: string): boolean {
    return !!text && isSameText(text, this.query.get(parameter));
  }

  /**
   * Clicks in other columns do nothing, nor does a name in a row without an id.
   */
  protected navigateToEmployeeDetails({
    row,
    column,
  }: GridCellClick<{ id?: string | null }>): void {
    if (column === 'name' && row.id) this.openEmployee.openOfCompany(row.id);
  }
}
