/*
 * Lists the tabs of the compensation section: for each its address, its caption, the right it
 * needs and the page it opens. The order matters: tabs appear in it, and the bare address of the
 * section leads to the first one that is granted.
 */
import { sectionRoutes } from '../section/section';

export default sectionRoutes({
  route: 'compensation',
  // A function and not a text, as are the captions, so that the words can be taken from the
  // language in use.
  heading: (i18) => i18.comp_compensation().title,
  tabs: [
    {
      route: 'payStubs',
      caption: (i18) => i18.comp_compensation().SubNavMenu.txt_pay_stubs,
      menuSubName: 'PAYSTUBSSUB',
      page: {
        // The import() inside the function keeps the page out of the first download until its
        // route is opened.
        loadComponent: () => import('./pay-stub-reports').then((file) => file.PayStubReports),
      },
    },
    {
      route: 'annualPaySummary',
      caption: (i18) => i18.comp_compensation().SubNavMenu.txt_pay_summary,
      menuSubName: 'ANNUALPAYSUMMARYSUB',
      page: {
        loadComponent: () => import('./annual-pay-summary').then((file) => file.AnnualPaySummary),
      },
    },
    {
      route: 'paidTimeOff',
      caption: (i18) => i18.comp_compensation().SubNavMenu.txt_time_off,
      menuSubName: 'PAIDTIMEOFFSUB',
      page: {
        // This page lives in the folder for time off, though its address is under compensation.
        loadComponent: () => import('../time-off/paid-time-off').then((file) => file.PaidTimeOff),
      },
    },
    {
      route: 'garnishments',
      caption: (i18) => i18.comp_compensation().SubNavMenu.txt_garnishments,
      menuSubName: 'GARNISHMENTSUB',
      page: {
        loadComponent: () => import('./garnishments').then((file) => file.Garnishments),
      },
    },
    {
      route: 'tax-statements',
      caption: (i18) => i18.comp_compensation().SubNavMenu.txt_tax_statements,
      menuSubName: 'W2-1095CSERVICESSUB',
      page: {
        loadComponent: () =>
          import('../../year-end/tax-statements/tax-statements').then((file) => file.TaxStatements),
      },
    },
  ],
});
