/*
 * Maps the addresses below the employees page to their components, on two levels of tabs: those of
 * Employees itself, and those of one employee, which pass through `tabPages`. The two frames are
 * imported directly, while the pages inside them come through dynamic imports. An address that
 * ends at the employee's id is led on to `details` with the id kept, and from there to a tab.
 */
import { Routes } from '@angular/router';
import { tabPages } from '../core/page/page-heading';
import { EmployeeDetails } from './details/employee-details';
import { employeeTabs } from './details/tabs';
import { Employees, employeesPages } from './employees';

/** The pages of one employee, each with a tab in `details/tabs.ts`. */
const employeePages: Routes = [
  // The first tab that the user may open.
  {
    path: '',
    pathMatch: 'full',
    // A function, so the tabs are looked up on navigation and not when the routes are defined;
    // `personal` steps in when the list is empty. The full match matters, as an empty path is the
    // start of every address.
    redirectTo: () => employeeTabs()[0]?.route ?? 'personal',
  },
  {
    path: 'personal',
    // The class is a named export, so `then` has to pick it from the loaded file; the router
    // unwraps only a default export by itself.
    loadComponent: () =>
      import('./personal-details/personal-details').then((file) => file.PersonalDetails),
  },
  {
    path: 'taxWithholding',
    loadComponent: () =>
      import('./tax-withholding/tax-withholding').then((file) => file.TaxWithholding),
  },
  {
    path: 'employment',
    loadComponent: () => import('./employment/employment').then((file) => file.Employment),
  },
  {
    path: 'empPayStubs',
    data: { pageSource: 'employeeReports' },
    loadComponent: () => import('./pay-stub/pay-stubs').then((file) => file.PayStubs),
  },
  {
    path: 'empDirectDeposit',
    loadComponent: () =>
      import('./direct-deposit/direct-deposit').then((file) => file.DirectDeposit),
  },
  {
    path: 'paidTimeOff',
    loadComponent: () => import('./time-off/time-off').then((file) => file.TimeOff),
  },
  {
    path: 'benefitSummary',
    loadComponent: () => import('./benefits/benefits-summary').then((file) => file.BenefitsSummary),
  },
  {
    path: 'emp401KSummary',
    loadComponent: () =>
      import('./retirement/retirement-summary').then((file) => file.RetirementSummary),
  },
  {
    path: 'employeeReports',
    // The history page is the frame for the report routes below it. Their file is imported without
    // a `then`, which works only while the routes are its default export.
    loadComponent: () => import('./details/employee-history').then((file) => file.EmployeeHistory),
    loadChildren: () => import('../reports/employee-reports.routes'),
  },
  {
    path: 'empDocuments',
    loadComponent: () =>
      import('../documents/employee-details-documents').then(
        (file) => file.EmployeeDetailsDocuments,
      ),
  },
  {
    path: 'empW2',
    loadComponent: () =>
      import('../year-end/tax-statements/tax-statements').then((file) => file.TaxStatements),
  },
];

export default [
  {
    path: '',
    component: Employees,
    children: [
      {
        path: '',
        pathMatch: 'full',
        // Chosen on navigation like the first tab of an employee, with the search as fallback when
        // `employeesPages` gives none.
        redirectTo: () => employeesPages()[0]?.route ?? 'employeeSearch',
      },
      {
        path: 'employeeSearch',
        // The fallback above and the two redirects below lead to this path, so it can't be renamed
        // without them.
        loadComponent: () => import('./search/employee-search').then((file) => file.EmployeeSearch),
      },
      // Changes open from the Actions of the employee whom they are about.
      { path: 'employeePayrollLoan', redirectTo: 'employeeSearch' },
      { path: 'employeeRecurringDeduction', redirectTo: 'employeeSearch' },
      {
        path: 'analytics',
        loadComponent: () =>
          import('./analytics/employee-analytics').then((file) => file.EmployeeAnalytics),
      },
      {
        path: 'manager-onboarding',
        loadComponent: () =>
          import('./onboarding/manager-onboarding').then((file) => file.ManagerOnboarding),
      },
      {
        path: 'employee/:employeeId',
        pathMatch: 'full',
        redirectTo: 'employee/:employeeId/details',
      },
      {
        path: 'employee/:employeeId/details',
        children: [{ path: '', component: EmployeeDetails, children: tabPages(employeePages) }],
      },
    ],
  },
] satisfies Routes;
