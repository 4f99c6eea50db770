// Shared with the development back office, so this file imports nothing.

/** A report that client users find in the lists and in the search of the header. */
export interface ClientReport {
  /** Lists show the lowest first. */
  id: number;
  /**
   * Rows are checked against this union through the parameter of `listed`, so a new group has to
   * be added here before a row can use it. It plays no part in granting or in the order: the
   * company table mixes the groups, while the employee table keeps its rows together as benefits,
   * then HR, then payroll.
   */
  type: 'BENEFITS' | 'HR' | 'PAYROLL';
  /**
   * The title is for display and identifies nothing. "Tax Statements" stands twice in the company
   * table, and titles such as "Average Hours" and "Garnishments" recur in the employee table with
   * another link. Use `menuSubName` to tell the reports of the company list apart, and `link` to
   * tell a company report from its employee counterpart.
   */
  report: string;
  /**
   * Comes last in a table row, after the menu code, although it is declared earlier here. Both are
   * plain strings to `listed`, so the compiler accepts a row with the two swapped, and the report
   * would then ask for a right named like its description. Entries with the same title may differ
   * here: one of the tax statements mentions W-2 and W-2c, the other does not.
   */
  description: string;
  /** Part of its address, see `reportAddress`. */
  link: string;
  /** The menu sub-code that grants it, under which the user's favourites are stored too. */
  menuSubName: string;
}

/**
 * The table of all reports; `report-screens.ts` has the screen of each.
 * A code marked "own" was made up here; the back office has to confirm it before the report is granted.
 */
// prettier-ignore
const table = [
  ['401(k) Summary', 'BENEFITS', '401k-summary', '401KSUB', '401(k) data for all selected employees in a selected year'],
  ['401(k) Summary By Date Range', 'BENEFITS', '401k-summary-by-date-range', '401KSUMMARYBYDATESUB', '401(k) data for all selected employees for a selected date range'],
  ['Accounting Download', 'PAYROLL', 'accounting-download', 'ACCOUNTINGDOWNLOADSUB' /* own */, 'Ledger lines of an invoice as a file for your accounting package'],
  ['Accounting Setup Listing', 'PAYROLL', 'accounting-setup-listing', 'ACCOUNTINGSETUPSUB' /* own */, 'Account formats of earning, deduction, tax and billing codes'],
  ['Average Hours', 'PAYROLL', 'average-hours', 'AVERAGEHOURSSUB', 'Average hours by date range'],
  ['Benefits Billing', 'BENEFITS', 'benefits-billing', 'BENEFITSBILLINGSUB', 'Premiums billed per employee and benefit plan in a selected date range'],
  ['Benefits Payroll Register', 'BENEFITS', 'benefits-payroll-register', 'BENEFITSPAYROLLREGISTERSUB' /* own */, 'Benefit deductions of payroll beside the monthly amounts of each plan'],
  ['Birthdays', 'HR', 'birthdays', 'BIRTHDAYSSUB', 'Employees with a birthday in a selected month, with their addresses'],
  ['California Pay Data', 'HR', 'california-pay-data-report', 'CALIFORNIAPAYDATASUB' /* own */, 'Prepares the yearly pay data file for the State of California'],
  ['Census', 'HR', 'census-summary', 'CENSUSSUB', 'Personal and job data of all employees with filtering options'],
  ['Check Journal', 'PAYROLL', 'check-journal', 'CHECKJOURNALRPTSUB', 'Every check of a selected batch with pay, deductions and contributions'],
  ['Check Register Download', 'PAYROLL', 'check-register-download', 'CHECKREGISTERDOWNLOADSUB' /* own */, 'Check register of a selected batch as a file'],
  ['Client Allocation', 'PAYROLL', 'client-allocation', 'CLIENTALLOCATIONRPTSUB', 'Payroll cost by department, division or location for a selected batch or date range'],
  ['Client Allocation With Check Number', 'PAYROLL', 'client-allocation-check-number', 'CLIENTALLOCATIONCHECKSUB' /* own */, 'Payroll cost by department, division or location, with every check'],
  ['Client Benefit Summary', 'BENEFITS', 'client-benefit-summary', 'CLIENTBENEFITSUMMARYSUB' /* own */, 'Benefit enrollments and premiums of all employees on a selected date'],
  ['Client GL Codes Detail', 'PAYROLL', 'client-gl-codes-detail', 'CLIENTGLCODESSUB' /* own */, 'General ledger postings of payroll'],
  ['Deduction Code Details', 'PAYROLL', 'deduction-code-detail', 'DEDCODEDETAILSSUB', 'Every deduction of a selected batch'],
  ['Deduction Code Summary', 'PAYROLL', 'deduction-code-summary', 'DEDCODESUMMARYSUB', 'Deductions for all employees in a selected date range'],
  ['Earnings Summary', 'PAYROLL', 'earnings-summary', 'EARNINGSSUMMARYSUB', 'Pay code earnings for all employees with filtering options'],
  ['EEO-1 Component 1 Report', 'HR', 'eeo1-report', 'EEO1REPORTSUB' /* own */, 'Prepares the yearly workforce data for the EEO-1 filing'],
  ['Employee Benefits Register', 'BENEFITS', 'employee-benefits-register', 'EMPLOYEEBENEFITSREGISTERSUB' /* own */, 'Benefit plans of all employees with coverage and contributions'],
  ['Employee Change', 'HR', 'employee-change', 'EMPLOYEECHANGESUB' /* own */, 'Employee changes by effective or entry date'],
  ['Employee Listing', 'HR', 'employee-listing', 'EMPLOYEELISTINGSUB' /* own */, 'Addresses, phone numbers and jobs of employees by status'],
  ['Employee Personal Change', 'HR', 'personal-change', 'EMPLOYEEPERSONALCHANGESUB', 'Employee personal change records by date range'],
  ['Employee Statistics', 'HR', 'employee-statistics', 'EMPLOYEESTATISTICSSUB' /* own */, 'Number of employees by status and type'],
  ['Event Tracking', 'HR', 'event-tracking', 'EVENTTRACKINGSUB' /* own */, 'Events recorded for employees in a selected date range'],
  ['Garnishments', 'PAYROLL', 'garnishments', 'GARNISHMENTSRPTSUB', 'Garnishment details and payments of a selected docket'],
  ['Gross To Net By Last Name', 'PAYROLL', 'gross-net-lastname', 'GROSSTONETLASTNAMESUB', 'Gross to Net details for selected batch by employee name'],
  ['Gross To Net With Sort Options', 'PAYROLL', 'gross-net-sort-options', 'GROSSTONETSORTOPTSUB', 'Gross to Net details for selected batch with sorting options'],
  ['I-9 Verification Status', 'HR', 'i9-verification-status', 'I9VERIFICATIONSUB' /* own */, 'I-9 forms and their renewal dates by location and department'],
  ['Information Download', 'HR', 'information-download', 'INFORMATIONDOWNLOADSUB' /* own */, 'Personal, job and pay data of all employees in one CSV file'],
  ['Invoices', 'PAYROLL', 'invoice-reprint', 'INVOICEREPRINTSUB', 'Invoices of a selected year, to view and print again'],
  ['Loans', 'PAYROLL', 'loans', 'LOANSRPTSUB' /* own */, 'Employee loans with payback amounts and balances'],
  ['OSHA 300 Log', 'HR', 'osha-300-log', 'OSHA300LOGSUB' /* own */, 'Work-related injuries and illnesses of a selected year'],
  ['Pay and Job Code Overrides', 'PAYROLL', 'pay-and-job-overrides', 'PAYANDJOBOVERRIDESSUB', "Override information for employees' job titles and pay"],
  ['Paycheck Protection Program', 'PAYROLL', 'covid-wshe-ppp', 'PPPRPTSUB' /* own */, 'Monthly payroll costs for a loan application'],
  ['PPP Loan Forgiveness Estimator', 'PAYROLL', 'ppp-loan-forgiveness-estimator', 'PPPESTIMATORSUB' /* own */, 'Estimates how much of a loan is forgiven, and fills in the application'],
  ['Payroll Allocation', 'PAYROLL', 'payroll-allocation', 'PAYROLLALLOCATIONSUB' /* own */, 'Pay, deductions and contributions with sorting options'],
  ['Payroll Deduction In Arrears', 'PAYROLL', 'deduction-in-arrears', 'DEDINARREARSSUB' /* own */, 'Deductions that could not be taken from pay'],
  ['Planned Time Off Requests', 'PAYROLL', 'time-off-planned', 'CUSTOMPAYROLLAPPROVALSUB_PTOREQUESTRPT', 'Requests for vacation and other time off with their status'],
  ['Property Tracking', 'HR', 'property-tracking', 'PROPERTYTRACKINGSUB' /* own */, 'Company property issued to employees'],
  ['Request Status', 'HR', 'approval-requests-processed', 'CUSTOMHRAPPROVALSUB_REQUESTSPROCESSEDRPT', 'Approval requests of every type and what became of them'],
  ['Reviews', 'HR', 'reviews', 'REVIEWSSUB' /* own */, 'Performance and pay reviews due in a selected month'],
  ['Skills Tracking', 'HR', 'skills-tracking', 'SKILLSTRACKINGSUB' /* own */, 'Skills and certifications of employees'],
  ['Status Download', 'PAYROLL', 'status-download', 'STATUSDOWNLOADSUB', 'Employee details for selected hire date and status code'],
  ['Supervisor By Department', 'HR', 'supervisor-by-department', 'SUPERVISORBYDEPARTMENTSUB' /* own */, 'Employees of each department with their supervisors'],
  ['Tax Statements', 'PAYROLL', 'employers-copy', 'DYNAMICW2SUB', 'Employer copies of W-2, W-2c, 1095-C and 1094-C'],
  ['Tax Statements', 'PAYROLL', 'employers-copy', 'W2EMPLOYERSLINKSUB', 'Employer copies of 1095-C and 1094-C'],
  ['Termination', 'HR', 'termination', 'TERMINATIONRPTSUB' /* own */, 'Terminated employees with reason, service and pay'],
  ['Time Off Absence Summary', 'PAYROLL', 'time-off-absence-summary', 'PTOABSENCESUMMARYSUB' /* own */, 'Accrued, used and available vacation, sick leave and other time off with sorting options'],
  ['Time Off Hours Taken', 'PAYROLL', 'pto-hours-taken', 'PTOHRSTAKENRPTSUB', 'Hours of vacation and other time off for selected employees in a selected date range'],
  ['Turn Over Report', 'HR', 'turn-over', 'TURNOVERSUB' /* own */, 'Terminations against head count by location or department'],
  ['Unemployment Wages', 'HR', 'unemployement-wages', 'UNEMPLOYMENTWAGESSUB', 'Gross wages and taxable SUTA wages'],
  ['Unpaid Employees', 'PAYROLL', 'unpaid-employees', 'UNPAIDEMPLOYEESSUB' /* own */, 'Employees without pay in a selected date range'],
  ['Voucher Detail', 'PAYROLL', 'voucher-detail', 'VOUCHERDETAILRPTSUB', 'Pay vouchers of a selected batch'],
  ['Voucher Summary', 'PAYROLL', 'voucher-summary', 'VOUCHERSUMMARYRPTSUB', 'Summarized data of all vouchers for a selected time period'],
  ['W-2 Address Change', 'HR', 'w2-address-change', 'W2ADDRESSCHANGESUB' /* own */, 'Employee addresses beside their W-2 addresses'],
  ['Wages and Earnings', 'PAYROLL', 'wages-earnings', 'WAGESEARNINGSRPTSUB', 'Pay codes and hours worked for a selected date range'],
  ['WC Billing History', 'PAYROLL', 'wc-billing-history', 'WCBILLINGHISTORYSUB' /* own */, "Workers' compensation billed per employee in a selected date range"],
  ['Web Changes', 'PAYROLL', 'web-changes', 'WEBCHANGESRPTSUB', 'Changes to employee information within a selected date range'],
  ['WH-347 Certified Payroll', 'PAYROLL', 'wh-347', 'WH347SUB' /* own */, 'Certified payroll report of a work week'],
] as const;

/** The reports about one employee, in the order of their list. */
// prettier-ignore
const employeeTable = [
  ['401(k) Summary', 'BENEFITS', 'employee-401k-summary', '401KSUB', '401(k) data for all selected employees in a selected year'],
  ['401(k) Summary By Date Range', 'BENEFITS', 'employee-401k-summary-by-date-range', '401KSUMMARYBYDATESUB', '401(k) data for all selected employees for a selected date range'],
  ['Employee Information Inquiry', 'HR', 'employee-information-inquiry', 'EMPINFOINQUIRYSUB', 'Personal and tax information'],
  ['Employee Personal Change', 'HR', 'employee-personal-change', 'EMPLOYEEPERSONALCHANGESUB', 'Employee personal change records by date range'],
  ['Employee Personal Information', 'HR', 'employee-personal-information', 'EMPPERSONALINFOSUB', 'Employee job, personal and pay information'],
  ['Job History', 'HR', 'employee-job-history', 'JOBHISTORYSUB', 'Employee job title changes for selected employee'],
  ['Pay History', 'HR', 'employee-pay-history', 'PAYHISTORYSUB', 'Employee pay changes for selected employee'],
  ['Status Inquiry', 'HR', 'employee-status-inquiry', 'STATUSINQUIRYSUB', 'Employee status changes'],
  ['Unemployment Wages', 'HR', 'employee-unemployement-wages', 'UNEMPLOYMENTWAGESSUB', 'Gross wages and taxable SUTA wages'],
  ['Average Hours', 'PAYROLL', 'employee-average-hours', 'AVERAGEHOURSSUB', 'Average hours by date range'],
  ['Deduction Code Summary', 'PAYROLL', 'employee-deduction-code-summary', 'DEDCODESUMMARYSUB', 'Deductions for all employees in a selected date range'],
  ['Earnings Summary', 'PAYROLL', 'employee-earnings-summary', 'EARNINGSSUMMARYSUB', 'Pay code earnings for all employees with filtering options'],
  ['Garnishments', 'PAYROLL', 'employee-garnishments', 'GARNISHMENTSRPTSUB', 'Employee garnishment details per selected employee docket'],
  ['Gross To Net With Sort Options', 'PAYROLL', 'employee-gross-net-sort-options', 'GROSSTONETSORTOPTSUB', 'Gross to Net details for selected batch with sorting options'],
  ['Pay Stubs', 'PAYROLL', 'employee-pay-stubs', 'CHECKSTUBRPTSUB', 'Pay stub information for a selected employee check'],
  ['Pay and Job Overrides', 'PAYROLL', 'employee-pay-and-job-overrides', 'PAYANDJOBOVERRIDESSUB', 'Override information for selected employees job titles and pay'],
  ['Payroll Inquiry', 'PAYROLL', 'employee-payroll-inquiry', 'PAYROLLINQUIRYRPTSUB', 'Employee payroll summary for a selected date range'],
  ['Scheduled Deductions', 'PAYROLL', 'employee-scheduled-deductions', 'SCHEDULEDDECUCRPTSUB', 'Active deductions for a selected employee'],
  ['Status Download', 'PAYROLL', 'employee-status-download', 'STATUSDOWNLOADSUB', 'Employee details for selected hire date and status code'],
  ['Time Off', 'PAYROLL', 'employee-pto', 'PTOSUB', 'Accrued and used time off data'],
  ['Time Off Hours Taken', 'PAYROLL', 'employee-pto-hours-taken', 'PTOHRSTAKENRPTSUB', 'Hours of time off for selected employees in a selected date range'],
  ['Voucher Detail', 'PAYROLL', 'employee-voucher-detail', 'VOUCHERDETAILRPTSUB', 'Employee pay voucher information for a selected date range'],
  ['Voucher Summary', 'PAYROLL', 'employee-voucher-summary', 'VOUCHERSUMMARYRPTSUB', 'Summarized data of all an employees vouchers for a selected time period'],
  ['Wages and Earnings', 'PAYROLL', 'employee-wages-earnings', 'WAGESEARNINGSRPTSUB', 'Employee pay code and hours worked for selected date range with sort options'],
  ['Web Changes', 'PAYROLL', 'employee-web-changes', 'WEBCHANGESRPTSUB', 'Changes to an employees information within a selected date range'],
] as const;

/**
 * The union of the links in the company table, taken from position 2 of each row, so the link must
 * stay the third column. It works because of `as const`: without it the texts would widen to
 * `string` and the records in `report-screens.ts` could no longer be checked for missing or
 * misspelt links. A new row thus stops the build until its screen is registered there. The two
 * rows with `employers-copy` add one member to the union, so they share one screen.
 */
export type ReportLink = (typeof table)[number][2];
/**
 * The same union for the employee table. It is kept apart from `ReportLink` because the screens of
 * the two lists are registered in separate records, each of which must be complete. No link occurs
 * in both tables: the company report `average-hours` is `employee-average-hours` here. The prefix
 * alone does not show the table, though, as `employee-listing` and `employee-change` are company
 * reports.
 */
export type EmployeeReportLink = (typeof employeeTable)[number][2];

/**
 * Built once, when the module loads. Calling `listed` above its declaration works because function
 * declarations are hoisted; as a `const` arrow function it would throw here. The tables are
 * constants, so they do have to stay above this line. The result has `link` as a plain `string`,
 * which is why the link types come from the tables and not from this list. Each `menuSubName` must
 * occur once in it, since favourites are stored under that code; the catalogue spec checks this.
 */
export const CLIENT_REPORTS = listed(table);
/**
 * Numbered from 1 again, so an `id` has a meaning within its own list only: 3 is "Accounting
 * Download" among the company reports and "Employee Information Inquiry" here. Menu codes overlap
 * as well; `401KSUB`, for one, stands in both lists, so one right can cover a company report and
 * its employee counterpart. `ReportsService` filters `CLIENT_REPORTS` and does not offer these
 * entries.
 */
export const EMPLOYEE_REPORTS = listed(employeeTable);

/**
 * Turns the compact rows into objects by position: title, type, link, menu code, description. The
 * parameter has to be readonly at both levels, because `as const` makes the table and each row
 * readonly and TypeScript does not pass those to a mutable array or tuple. The returned array is
 * readonly too, so a caller that wants another order has to copy it before sorting.
 * `grantedReports` filters into a new array, but its entries are the same objects as here, so a
 * change to one would show wherever the list is used.
 */
function listed(
  rows: readonly (readonly [string, ClientReport['type'], string, string, string])[],
): readonly ClientReport[] {
  // The position in the table decides the `id`, and with it the place in the lists: the first row
  // gets 1, "Birthdays" as the eighth gets 8 and "Census" as the tenth gets 10. To move a report,
  // move its row. Filtering by rights keeps these numbers, so a user with just those two reports
  // sees ids 8 and 10, in order but with a gap. Inserting a row raises every id after it, so an id
  // must not be stored; the menu code is the lasting key.
  return rows.map(([report, type, link, menuSubName, description], index) => ({
    id: index + 1,
    type,
    report,
    description,
    link,
    menuSubName,
  }));
}

/** The address of a report, for which the menu access profile needs a right. */
export function reportAddress(link: string): string {
  // For `birthdays` this gives `/client/reports/reports-listing/birthdays`. The link is inserted
  // as it is, without encoding, so the tables must keep to characters that are valid in a path.
  // The parameter is any `string`, hence a misspelt link is not caught by the compiler here.
  // Reports that open in a dialog get an address in the same way, and the spec expects a right to
  // cover it like that of a page.
  return `/client/reports/reports-listing/${link}`;
}
