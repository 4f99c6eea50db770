import type { Area } from '../operation.ts';
import { allocationOperations } from './allocations.ts';
import { benefitOperations } from './benefits.ts';
import { costAllocationOperations } from './cost-allocations.ts';
import { deferralOperations } from './deferrals.ts';
import { depositOperations } from './deposits.ts';
import { employeeDetailOperations } from './details.ts';
import { employmentOperations } from './employment.ts';
import { eventOperations } from './events.ts';
import { jobRateOperations } from './job-rates.ts';
import { loanOperations } from './loans.ts';
import { payCodeOverrideOperations } from './pay-code-overrides.ts';
import { payRateOperations } from './pay-rate.ts';
import { recurringDeductionOperations } from './recurring-deductions.ts';
import { retirementLoanOperations } from './retirement-loans.ts';
import { retirementOperations } from './retirement.ts';
import { scheduledPaymentOperations } from './scheduled-payments.ts';
import { employeeSearchOperations } from './search.ts';
import { statusChangeOperations } from './status-change.ts';
import { taxFormOperations } from './tax-forms.ts';
import { taxOperations } from './tax.ts';
import { timeOffAdjustmentOperations } from './time-off-adjustments.ts';
import { timeOffOperations } from './time-off.ts';
import { workforceOperations } from './workforce.ts';

export const employees: Area = {
  rights: {
    client: {
      EMPLOYEESHDR: {
        EMPLOYEEDETAILSUB: ['/client/employees/employeeSearch'],
        TAXSUB: ['/details/taxWithholding'],
        EMPLOYMENTSUB: ['/details/employment'],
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
        EVENTASSIGNMENTSUB: [],
        STATUSCHANGESUB: [],
      },
    },
    employee: {
      TAXWITHHOLDINGSUB: ['/employee/profile/taxWithholding'],
      USVCHANGEW4SUB: [],
    },
    employeeSections: ['Profile'],
  },
  operations: [
    employeeSearchOperations,
    employeeDetailOperations,
    employmentOperations,
    taxOperations,
    timeOffOperations,
    benefitOperations,
    retirementOperations,
    few: ['EMPLOYEEDETAILSUB'],
    depositOperations,
    payRateOperations,
    taxFormOperations,
    workforceOperations,
    statusChangeOperations,
    eventOperations,
    costAllocationOperations,
    payCodeOverrideOperations,
    jobRateOperations,
    allocationOperations,
    loanOperations,
    timeOffAdjustmentOperations,
    recurringDeductionOperations,
    scheduledPaymentOperations,
    deferralOperations,
    retirementLoanOperations,
  ],
};
