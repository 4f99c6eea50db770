/*
 * Builds the routes of two step-by-step reports, EEO-1 and California pay data, out of shared step
 * definitions. Each report is a parent route with the wizard frame and one child route per step.
 * The parent's guard starts or keeps the report in Eeo1ReportService; the guard of a step then
 * goes through the steps before it in order. A guard that refuses returns the address of another
 * step, so a deep link ends where something can be filled in.
 */
import { inject } from '@angular/core';
import {
  Router,
  type ActivatedRouteSnapshot,
  type GuardResult,
  type Routes,
} from '@angular/router';
import { Dialog } from '../../core/ui/dialog/dialog';
import { reportAddress } from '../../reporting/catalogue/client-reports';
import { CompanyStep } from './company-step';
import { DeliveryStep } from './delivery-step';
import { Eeo1ReportService } from './eeo1-report-service';
import { HeadquartersStep } from './headquarters-step';
import { SnapshotStep } from './snapshot-step';
import { PayDataWizard, type Wizard, type WizardStep } from './wizard';

const company: Omit<WizardStep, 'route'> = {
  name: 'Company',
  component: CompanyStep,
  isDone: (report) => report.step1_SELECTED_eeoClients().length > 0,
};
const headquarters: Omit<WizardStep, 'route'> = {
  name: 'Headquarters',
  component: HeadquartersStep,
  isDone: (report) => !!report.step2_SELECTED_eeoRptHeadquarter(),
  complete: async (report, dialog) => {
    if (report.lacksCompanyId()) {
      const { CompanyId } = await import('./company-id');
      const id = await dialog.open<string>(CompanyId).result;
      // A dialog closed without a result is stored as empty text, and lacksCompanyId is asked
      // again to decide.
      report.step2_SELECTED_eeoRptHeadquarterOverrideUnitNumber.set(id ?? '');
    }
    return !report.lacksCompanyId();
  },
};
const snapshot: Omit<WizardStep, 'route'> = {
  name: 'Snapshot Pay Period',
  component: SnapshotStep,
  isDone: (report) => !!report.step3_SELECTED_eeoRptPayPeriodObj(),
};
const delivery: Omit<WizardStep, 'route'> = {
  name: 'Report Delivery',
  component: DeliveryStep,
  isDone: () => true,
};

export const eeo1Report = routesOf({
  source: 'EEO1_REPORT',
  title: 'EEO-1 Component 1 Report',
  address: reportAddress('eeo1-report'),
  steps: [
    { route: 'eeo1-step1', ...company },
    { route: 'eeo1-step2', ...headquarters },
    { route: 'eeo1-step3', ...snapshot },
    { route: 'eeo1-step4', ...delivery },
  ],
});

/**
 * Has no headquarters step, so delivery needs only a company and a pay period here.
 */
export const californiaPayData = routesOf({
  source: 'CA_PAY_DATA_REPORT',
  title: 'California Pay Data',
  address: reportAddress('california-pay-data-report'),
  steps: [
    { route: 'pay-data-step1', ...company },
    { route: 'pay-data-step2', ...snapshot },
    { route: 'pay-data-step3', ...delivery },
  ],
});

/**
 * Hoisted as a function declaration, which lets the constants above call it while the module
 * loads; a const arrow function here would fail.
 */
function routesOf(wizard: Wizard): Routes {
  const { source, address, steps } = wizard;
  const [first] = steps;

  /** The first step begins a new report; who comes back to a later one goes on with theirs. */
  const enter = ({ firstChild }: ActivatedRouteSnapshot): GuardResult => {
    const report = inject(Eeo1ReportService);
    if (firstChild?.routeConfig?.path === first.route) report.start(source);
    // Opening pay-data-step2 while an EEO-1 report is under way leads to pay-data-step1, which
    // starts afresh.
    return (
      report.report_source() === source || inject(Router).parseUrl(`${address}/${first.route}`)
    );
  };

  /** Leads to the first step that still lacks something. */
  const open = async ({ routeConfig }: ActivatedRouteSnapshot): Promise<GuardResult> => {
    // All three are injected before the first await, since inject() works only during the
    // synchronous part of a guard.
    const [report, router, dialog] = [inject(Eeo1ReportService), inject(Router), inject(Dialog)];
    for (const step of steps) {
      if (step.route === routeConfig?.path) break;
      // Without complete the result is undefined, which is not false, so isDone alone decides.
      if (step.isDone(report) && (await step.complete?.(report, dialog)) !== false) continue;
      return router.parseUrl(`${address}/${step.route}`);
    }
    return true;
  };

  return [
    {
      path: '',
      component: PayDataWizard,
      data: { wizard },
      canActivate: [enter],
      children: [
        { path: '', pathMatch: 'full', redirectTo: first.route },
        ...steps.map(({ route, component }) => ({ path: route, component, canActivate: [open] })),
      ],
    },
  ];
}
