/*
 * Connects the links of the report tables with the code that shows each report, loaded by dynamic
 * import when its function is called. The links of the company table are divided among pages,
 * wizards and dialogs, and the types make the compiler reject a link that is left out or misspelt.
 * The employee record is checked against its own table and reuses many of the page loaders. It
 * reads them while the module loads, so `reportScreens` has to be defined before it.
 */
import type { Type } from '@angular/core';
import type { Routes } from '@angular/router';
import type { DialogSize } from '../../core/ui/dialog/dialog';
import type { EmployeeReportLink, ReportLink } from './client-reports';

/**
 * The import sits inside a function so that nothing is fetched until someone calls it. The promise
 * yields the component class itself, which is why each loader picks its export with `then`; this
 * is a shape that Angular's `loadComponent` accepts. If the module cannot be fetched, the promise
 * rejects, and no loader here catches that. `unknown` lets components of different classes share
 * one record, at the price that their inputs are not checked.
 */
type Load = () => Promise<Type<unknown>>;

/**
 * What the list needs to open a report above itself instead of going to a page.
 */
interface ReportDialog {
  /**
   * A plain value beside the loader, so the size is known before the component has arrived.
   */
  size: DialogSize;
  /**
   * The same kind of loader as for pages, so a report can change from dialog to page by moving its
   * entry and taking its link out of `DialogLink`.
   */
  load: Load;
}

/**
 * Written by hand, yet a slip does not pass unnoticed: with `eeo-report` here, `eeo1-report` would
 * fall back into `PageLink`, and `reportScreens` would lack a key.
 */
type WizardLink = 'california-pay-data-report' | 'eeo1-report';
/**
 * `reportDialogs` is typed as partial over all report links, so a caller may look up any of them
 * and gets `undefined` when the report is no dialog. Its `satisfies` clause makes sure that the
 * links named here are all present and that no others are.
 */
type DialogLink = 'employers-copy' | 'information-download';
/**
 * Whatever is neither wizard nor dialog counts as a page. A new row in the company table therefore
 * lands here first, and the build fails until it has a loader in `reportScreens` or its link is
 * added to one of the two unions above. For example, `birthdays` stays in, while `employers-copy`
 * is taken out.
 */
type PageLink = Exclude<ReportLink, WizardLink | DialogLink>;

/** Reports with a page of their own. */
export const reportScreens: Record<PageLink, Load> = {
  '401k-summary': () => import('../../reports/retirement-savings').then((m) => m.RetirementSavings),
  '401k-summary-by-date-range': () =>
    import('../../reports/retirement-savings').then((m) => m.RetirementSavingsByDate),
  'accounting-download': () =>
    import('../../reports/accounting-download').then((m) => m.AccountingDownload),
  'accounting-setup-listing': () =>
    import('../../reports/accounting-setup-listing').then((m) => m.AccountingSetupListing),
  'approval-requests-processed': () =>
    import('../../tasks/request-status').then((m) => m.RequestStatus),
  'average-hours': () => import('../../reports/average-hours').then((m) => m.AverageHours),
  'benefits-billing': () => import('../../reports/benefits-billing').then((m) => m.BenefitsBilling),
  'benefits-payroll-register': () =>
    import('../../reports/benefits-payroll-register').then((m) => m.BenefitsPayrollRegister),
  // The key has to equal the link in the table; the names of the module and its class are free, as
  // `census-summary` with `Census` shows. Repeated calls do not load the module again, since the
  // module system keeps it once loaded and yields the same class.
  birthdays: () => import('../../reports/birthdays').then((m) => m.Birthdays),
  'census-summary': () => import('../../reports/census').then((m) => m.Census),
  'check-register-download': () =>
    import('../../reports/check-register-download').then((m) => m.CheckRegisterDownload),
  'check-journal': () => import('../../reports/check-journal').then((m) => m.CheckJournal),
  'client-allocation': () =>
    import('../../reports/client-allocation').then((m) => m.ClientAllocation),
  'client-allocation-check-number': () =>
    import('../../reports/client-allocation').then((m) => m.ClientAllocationCheckNumber),
  'client-benefit-summary': () =>
    import('../../reports/client-benefit-summary').then((m) => m.ClientBenefitSummary),
  'client-gl-codes-detail': () =>
    import('../../reports/gl-codes-detail').then((m) => m.GlCodesDetail),
  'covid-wshe-ppp': () => import('../../reports/ppp-report').then((m) => m.PppReport),
  'deduction-code-detail': () =>
    import('../../reports/deduction-code-details').then((m) => m.DeductionCodeDetails),
  'deduction-code-summary': () =>
    import('../../reports/deduction-code-summary').then((m) => m.DeductionCodeSummary),
  'deduction-in-arrears': () =>
    import('../../reports/deductions-in-arrears').then((m) => m.DeductionsInArrears),
  'earnings-summary': () => import('../../reports/earnings-summary').then((m) => m.EarningsSummary),
  'employee-benefits-register': () =>
    import('../../reports/employee-benefits-register').then((m) => m.EmployeeBenefitsRegister),
  'employee-change': () => import('../../reports/employee-change').then((m) => m.EmployeeChange),
  'employee-listing': () => import('../../reports/employee-listing').then((m) => m.EmployeeListing),
  'employee-statistics': () =>
    import('../../reports/employee-statistics').then((m) => m.EmployeeStatistics),
  'event-tracking': () => import('../../reports/event-tracking').then((m) => m.EventTracking),
  // `employeeReportScreens` holds this same function under `employee-garnishments`, so one
  // component serves both links and a change to it reaches both reports. Nothing in the loader
  // tells the component which of the two was opened.
  garnishments: () => import('../../reports/garnishments').then((m) => m.Garnishments),
  'gross-net-lastname': () =>
    import('../../reports/gross-to-net-by-last-name').then((m) => m.GrossToNetByLastName),
  'gross-net-sort-options': () =>
    import('../../reports/gross-to-net-sort-options').then((m) => m.GrossToNetSortOptions),
  'i9-verification-status': () =>
    import('../../reports/i9-verification-status').then((m) => m.I9VerificationStatus),
  'invoice-reprint': () => import('../../reports/invoice-list').then((m) => m.InvoiceList),
  // Has no counterpart among the employee reports, so the component is registered under this one
  // link.
  loans: () => import('../../reports/loans').then((m) => m.Loans),
  'osha-300-log': () => import('../../reports/osha-300-log').then((m) => m.Osha300Log),
  'pay-and-job-overrides': () =>
    import('../../reports/pay-and-job-overrides').then((m) => m.PayAndJobOverrides),
  'payroll-allocation': () =>
    import('../../reports/payroll-allocation').then((m) => m.PayrollAllocation),
  'personal-change': () => import('../../reports/personal-change').then((m) => m.PersonalChange),
  'ppp-loan-forgiveness-estimator': () =>
    import('../../reports/ppp-estimator/ppp-estimator').then((m) => m.PppEstimator),
  'property-tracking': () =>
    import('../../reports/property-tracking').then((m) => m.PropertyTracking),
  'pto-hours-taken': () =>
    import('../../reports/time-off-hours-taken').then((m) => m.TimeOffHoursTaken),
  reviews: () => import('../../reports/reviews').then((m) => m.Reviews),
  'skills-tracking': () => import('../../reports/skills-tracking').then((m) => m.SkillsTracking),
  'status-download': () => import('../../reports/status-download').then((m) => m.StatusDownload),
  'supervisor-by-department': () =>
    import('../../reports/supervisor-by-department').then((m) => m.SupervisorByDepartment),
  termination: () => import('../../reports/termination').then((m) => m.Termination),
  'time-off-absence-summary': () =>
    import('../../reports/time-off-absence-summary').then((m) => m.TimeOffAbsenceSummary),
  'time-off-planned': () => import('../../tasks/time-off-planned').then((m) => m.TimeOffPlanned),
  'turn-over': () => import('../../reports/turn-over').then((m) => m.TurnOver),
  'unemployement-wages': () =>
    import('../../reports/unemployment-wages').then((m) => m.UnemploymentWages),
  'unpaid-employees': () =>
    import('../../payroll-run/review-panels/unpaid-employees').then((m) => m.UnpaidEmployees),
  'voucher-detail': () => import('../../reports/voucher-detail').then((m) => m.VoucherDetail),
  'voucher-summary': () => import('../../reports/voucher-summary').then((m) => m.VoucherSummary),
  'w2-address-change': () =>
    import('../../reports/w2-address-change').then((m) => m.W2AddressChange),
  'wages-earnings': () => import('../../reports/wages-earnings').then((m) => m.WagesEarnings),
  'web-changes': () => import('../../reports/web-changes').then((m) => m.WebChanges),
  'wc-billing-history': () =>
    import('../../reports/wc-billing-history').then((m) => m.WcBillingHistory),
  'wh-347': () => import('../../reports/certified-payroll').then((m) => m.CertifiedPayroll),
};

/** Reports that are prepared in several steps, each with an address. */
export const reportWizards: Record<WizardLink, () => Promise<Routes>> = {
  'california-pay-data-report': () =>
    import('../../reports/pay-data/pay-data.routes').then((m) => m.californiaPayData),
  'eeo1-report': () => import('../../reports/pay-data/pay-data.routes').then((m) => m.eeo1Report),
};

/** Pages that other screens open; no list has them. */
export const linkedReportScreens: Record<string, Load> = {
  'invoice-reprint-details/:invoiceNumber': () =>
    import('../../reports/invoice-detail').then((m) => m.InvoiceDetail),
  'invoice-summary-rpt': () => import('../../reports/batch-invoice').then((m) => m.BatchInvoice),
};

/** Reports about one employee; many are those of the company, run for the employee alone. */
export const employeeReportScreens: Record<EmployeeReportLink, Load> = {
  'employee-401k-summary': reportScreens['401k-summary'],
  'employee-401k-summary-by-date-range': reportScreens['401k-summary-by-date-range'],
  'employee-average-hours': reportScreens['average-hours'],
  'employee-deduction-code-summary': reportScreens['deduction-code-summary'],
  'employee-earnings-summary': reportScreens['earnings-summary'],
  'employee-garnishments': reportScreens['garnishments'],
  'employee-gross-net-sort-options': reportScreens['gross-net-sort-options'],
  'employee-information-inquiry': () =>
    import('../../employees/employee-record/information-inquiry').then((m) => m.InformationInquiry),
  'employee-job-history': () =>
    import('../../reports/employee-job-history').then((m) => m.EmployeeJobHistory),
  'employee-pay-and-job-overrides': reportScreens['pay-and-job-overrides'],
  'employee-pay-history': () =>
    import('../../reports/employee-pay-history').then((m) => m.EmployeePayHistory),
  'employee-pay-stubs': () => import('../../employees/pay-stub/pay-stubs').then((m) => m.PayStubs),
  'employee-payroll-inquiry': () =>
    import('../../reports/employee-payroll-inquiry').then((m) => m.EmployeePayrollInquiry),
  'employee-personal-change': reportScreens['personal-change'],
  'employee-personal-information': () =>
    import('../../employees/employee-record/personal-information').then(
      (m) => m.PersonalInformation,
    ),
  'employee-pto': () =>
    import('../../employees/time-off/time-off-report').then((m) => m.TimeOffReport),
  'employee-pto-hours-taken': reportScreens['pto-hours-taken'],
  'employee-scheduled-deductions': () =>
    import('../../reports/employee-scheduled-deductions').then(
      (m) => m.EmployeeScheduledDeductions,
    ),
  'employee-status-download': reportScreens['status-download'],
  'employee-status-inquiry': () =>
    import('../../reports/employee-status-inquiry').then((m) => m.EmployeeStatusInquiry),
  'employee-unemployement-wages': reportScreens['unemployement-wages'],
  'employee-voucher-detail': () =>
    import('../../reports/employee-voucher-detail').then((m) => m.EmployeeVoucherDetail),
  'employee-voucher-summary': reportScreens['voucher-summary'],
  'employee-wages-earnings': reportScreens['wages-earnings'],
  'employee-web-changes': reportScreens['web-changes'],
};

/** Reports that open in a dialog above the list. */
export const reportDialogs: Partial<Record<ReportLink, ReportDialog>> = {
  'employers-copy': {
    size: 'lg',
    // Both rows of the tax statements lead to this component, because they share the link. The
    // entry does not say which of the two rows the user was granted.
    load: () =>
      import('../../year-end/employer-copies/employer-copy-tax-statements').then(
        (m) => m.EmployerCopyTaxStatements,
      ),
  },
  'information-download': {
    size: 'sm',
    // The path starts one level up, in `reporting`, unlike the other loaders, which start from
    // `app`.
    load: () =>
      import('../reports-listing/information-download').then((m) => m.InformationDownload),
  },
} satisfies Record<DialogLink, ReportDialog>;
