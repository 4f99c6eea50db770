import { sectionRoutes } from '../section/section';

export default sectionRoutes({
  route: 'compensation',
  texts: (i18) => i18.comp_compensation(),
  tabs: [
    {
      route: 'payStubs',
      menuSubName: 'PAYSTUBSSUB',
      page: {
        loadComponent: () => import('./pay-stub-reports').then((file) => file.PayStubReports),
      },
    },
    {
      route: 'annualPaySummary',
      menuSubName: 'ANNUALPAYSUMMARYSUB',
      page: {
        loadComponent: () => import('./annual-pay-summary').then((file) => file.AnnualPaySummary),
      },
    },
    {
      route: 'paidTimeOff',
      menuSubName: 'PAIDTIMEOFFSUB',
      page: {
        loadComponent: () => import('../time-off/paid-time-off').then((file) => file.PaidTimeOff),
      },
    },
    {
      route: 'garnishments',
      menuSubName: 'GARNISHMENTSUB',
      page: {
        loadComponent: () => import('./garnishments').then((file) => file.Garnishments),
      },
    },
    {
      route: 'tax-statements',
      menuSubName: 'W2-1095CSERVICESSUB',
      page: {
        loadComponent: () =>
          import('../../year-end/tax-statements/tax-statements').then((file) => file.TaxStatements),
      },
    },
  ],
});
