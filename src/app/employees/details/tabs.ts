/*
 * Holds the tabs an employee's page can offer and lets `MenuAccess` pick those for the current
 * user. `employeeTabs` calls `inject`, so it has to run in an injection context, as it does in a
 * field initialiser of `EmployeeDetails`.
 */
import { inject } from '@angular/core';
import { MenuAccess } from '../../core/access/menu-access';

/**
 * `menuSubName` goes to `MenuAccess` along with the header 'EMPLOYEESHDR', so a new tab needs one
 * as well as a route.
 */
const subNavMenuConfig = [
  { name: 'Personal Details', route: 'personal', menuSubName: 'EMPLOYEEDETAILSUB' },
  { name: 'Tax Withholding', route: 'taxWithholding', menuSubName: 'TAXSUB' },
  { name: 'Employment', route: 'employment', menuSubName: 'EMPLOYMENTSUB' },
  { name: 'Pay Stubs', route: 'empPayStubs', menuSubName: 'CHECKSTUBRPTSUB' },
  { name: 'Direct Deposit', route: 'empDirectDeposit', menuSubName: 'DIRECTDEPOSITSUB' },
  { name: 'Time Off', route: 'paidTimeOff', menuSubName: 'PTOSUB' },
  { name: 'Benefits Summary', route: 'benefitSummary', menuSubName: 'BENEFITSUMMARYSUB' },
  { name: '401(k) Summary', route: 'emp401KSummary', menuSubName: '401KSUB' },
  { name: 'Employee Reports', route: 'employeeReports', menuSubName: 'EMPLOYEEREPORTS' },
  { name: 'Documents', route: 'empDocuments', menuSubName: 'DOTNETGETEMPLOYEEFILELIST' },
  { name: 'Tax Statements', route: 'empW2', menuSubName: 'DOTNETGETW21095FILE' },
];

/** The tabs that the user may open. */
export function employeeTabs() {
  return inject(MenuAccess).compareSecondaryMenuData('EMPLOYEESHDR', subNavMenuConfig);
}
