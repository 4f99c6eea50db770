import type { Area } from '../operation.ts';
import { allocationOperations } from './allocations.ts';
import { benefitOperations } from './benefits.ts';
import { costAllocationOperations } from './cost-allocations.ts';
import { deferralOperations } from './deferrals.ts';
import { depositOperations } from './deposits.ts';
import { employeeDetailOperations } from './details.ts';
import { employmentOperations } from './employment.ts';
import { eventOperations } from './events.ts';
import { historyOperations } from './history.ts';
import { jobRateOperations } from './job-rates.ts';
import { loanOperations } from './loans.ts';
import { payCodeOverrideOperations } from './pay-code-overrides.ts';
import { payRateOperations } from './pay-rate.ts';
import { propertyOperations } from './property.ts';
import { recordOperations } from './record.ts';
import { recurringDeductionOperations } from './recurring-deductions.ts';
import { retirementLoanOperations } from './retirement-loans.ts';
import { retirementOperations } from './retirement.ts';
import { scheduledPaymentOperations } from './scheduled-payments.ts';
import { employeeSearchOperations } from './search.ts';
import { skillOperations } from './skills.ts';
import { sharingOperations } from './sharing.ts';
import { statusChangeOperations } from './status-change.ts';
import { supervisorChangeOperations } from './supervisor-change.ts';
import { taxFormOperations } from './tax-forms.ts';
import { taxOperations } from './tax.ts';
import { terminationOperations } from './termination.ts';
import { timeOffAdjustmentOperations } from './time-off-adjustments.ts';
import { timeOffEnrollmentOperations } from './time-off-enrollment.ts';
import { timeOffOperations } from './time-off.ts';
import { workforceOperations } from './workforce.ts';

export const employees: Area = {
  rights: {
    client: {
      EMPLOYEESHDR: {
        EMPLOYEEDETAILSUB: ['/client/employees/employeeSearch', '/details/personal'],
        ADDRESSCHANGESUB: [],
        TAXSUB: ['/details/taxWithholding'],
        EMPLOYMENTSUB: ['/details/employment'],
        CHECKSTUBRPTSUB: ['/details/empPayStubs'],
        DIRECTDEPOSITSUB: ['/details/empDirectDeposit'],
        PTOSUB: ['/details/paidTimeOff'],
        BENEFITSUMMARYSUB: ['/details/benefitSummary'],
        '401KSUB': ['/details/emp401KSummary'],
        DOTNETGETCLIENTTOTALS: ['/client/employees/analytics'],
        DOTNETGETCLIENTACTIVITY: ['/client/employees/analytics'],
        ONBOARDINGMANAGERSUB: ['/client/employees/manager-onboarding'],
      },
      DASHBOARDHDR: { DOTNETGETCLIENTTOTALS: [] },
      EMPLOYEEACTIONSPAYROLLHDR: {
        COSTALLOCDFLTSUB: [],
        EMPJOBRATESSUB: [],
        EMPLOYEEALLOCATIONSSUB: [],
        LOANSSUB: [],
        PAYCODEOVERRIDESSUB: [],
        PAYRATECHANGESUB: [],
        PTOREGISTERADJSUB: [],
        RECURRINGDEDUCTIONSSUB: [],
        SCHEDULEDPAYMENTSSUB: [],
      },
      EMPLOYEEACTIONSHRHDR: {
        CLIENTSPONSORED401KDEFERRALS: [],
        CLIENTSPONSORED401KLOANS: [],
        EMPLOYEESHARESUB: [],
        EMPLOYEETRANSFERSUB: [],
        EVENTASSIGNMENTSUB: [],
        PROPERTYASSIGNMENTSUB: [],
        PTOENROLLMENTSUB: [],
        SKILLCODEASSIGNSUB: [],
        STATUSCHANGESUB: [],
        SUPERVISORCHANGESUB: [],
        TERMINATIONSUB: [],
      },
    },
    employee: {
      MYINFORMATIONSUB: ['/employee/profile'],
      UPDATEMYINFORMATIONSUB: [],
      TAXWITHHOLDINGSUB: ['/employee/profile'],
      USVCHANGEW4SUB: [],
      DIRECTDEPOSITSUB: ['/employee/profile'],
      PAYROLLDEBITCARDSUB: [],
      EMPLOYMENTHISTORYSUB: ['/employee/profile'],
    },
    employeeSections: ['Profile'],
    few: ['EMPLOYEEDETAILSUB'],
  },
  operations: [
    employeeSearchOperations,
    employeeDetailOperations,
    employmentOperations,
    taxOperations,
    recordOperations,
    timeOffOperations,
    benefitOperations,
    retirementOperations,
    depositOperations,
    historyOperations,
    payRateOperations,
    taxFormOperations,
    workforceOperations,
    statusChangeOperations,
    sharingOperations,
    supervisorChangeOperations,
    terminationOperations,
    eventOperations,
    propertyOperations,
    skillOperations,
    costAllocationOperations,
    payCodeOverrideOperations,
    jobRateOperations,
    allocationOperations,
    loanOperations,
    timeOffAdjustmentOperations,
    timeOffEnrollmentOperations,
    recurringDeductionOperations,
    scheduledPaymentOperations,
    deferralOperations,
    retirementLoanOperations,
  ],
};
