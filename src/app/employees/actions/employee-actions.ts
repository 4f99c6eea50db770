/*
 * Holds the fixed table of actions that can be taken on an employee, and narrows it to those the
 * user has rights for. Each entry names its right, which is looked up under the module code of its
 * group, and a function that loads its dialog. Small builders make the entries, so that several
 * can share one dialog and differ by the inputs passed to it. Building and filtering the table
 * loads no dialog; that waits until an entry's function is called.
 */
import { inject, Type } from '@angular/core';
import { MenuAccess } from '../../core/access/menu-access';
import type { DialogSize } from '../../core/ui/dialog/dialog';

export interface EmployeeAction {
  /**
   * Distinct across the table, even where actions share a dialog. For changes of pay it also goes
   * to the dialog as an input.
   */
  id: string;
  name: string;
  /** The right that allows it. */
  menuSubName: string;
  size: DialogSize;
  /** Fetched at first use. */
  dialog: () => Promise<Type<unknown>>;
  /** Given to the dialog besides the employee. */
  inputs?: Record<string, unknown>;
}

/**
 * The key isn't unique: payroll stands in the table twice, since a group has one module code and
 * its 401(k) actions need another. Code that lists groups can't tell them apart by key.
 */
export interface ActionGroup {
  /** Heading in the menu. */
  key: string;
  /**
   * First half of each right in the group; an item's menuSubName is the second.
   */
  moduleCode: string;
  items: EmployeeAction[];
}

const hr = 'EMPLOYEEACTIONSHRHDR';

/**
 * The result keeps this order. The entries are made while the module loads, by functions declared
 * further down; that works because function declarations are hoisted, which arrow functions in
 * constants wouldn't be.
 */
const actionGroups: ActionGroup[] = [
  {
    key: 'HUMAN RESOURCES',
    moduleCode: hr,
    items: [
      action('eventAssignment', 'Event Assignment', 'EVENTASSIGNMENTSUB', 'xl', async () => {
        // The path is a literal in each import, so that the bundler can put the dialog in a chunk
        // of its own. Later calls reuse the loaded module.
        const { EventAssignment } = await import('./hr-changes/event-assignment');
        return EventAssignment;
      }),
      action('statusChange', 'Status Change', 'STATUSCHANGESUB', 'sm', async () => {
        const { StatusChange } = await import('./hr-changes/status-change');
        return StatusChange;
      }),
      action('termination', 'Termination', 'TERMINATIONSUB', 'lg', async () => {
        const { Termination } = await import('./hr-changes/termination');
        return Termination;
      }),
      action('supervisorChange', 'Supervisor Change', 'SUPERVISORCHANGESUB', 'sm', async () => {
        const { SupervisorChange } = await import('./hr-changes/supervisor-change');
        return SupervisorChange;
      }),
      action(
        'skillCodeAssignment',
        'Skill Code Assignment',
        'SKILLCODEASSIGNSUB',
        'xl',
        async () => {
          const { SkillAssignment } = await import('./hr-changes/skill-assignment');
          return SkillAssignment;
        },
      ),
      action(
        'propertyAssignment',
        'Property Assignment',
        'PROPERTYASSIGNMENTSUB',
        'xl',
        async () => {
          const { PropertyAssignment } = await import('./hr-changes/property-assignment');
          return PropertyAssignment;
        },
      ),
      action('ptoEnrollment', 'Time Off Enrollment', 'PTOENROLLMENTSUB', 'sm', async () => {
        const { TimeOffEnrollment } = await import('./hr-changes/time-off-enrollment');
        return TimeOffEnrollment;
      }),
      toSecondCompany('eeShareTransferEmployee', 'Share', 'EMPLOYEESHARESUB'),
      toSecondCompany('eeTransferDeleteEmployee', 'Transfer', 'EMPLOYEETRANSFERSUB'),
    ],
  },
  {
    key: 'PAYROLL',
    moduleCode: 'EMPLOYEEACTIONSPAYROLLHDR',
    items: [
      changeOfPay('payRateChange', 'Pay Rate Change'),
      changeOfPay('payMethodChange', 'Pay Method Change'),
      changeOfPay('positionChange', 'Position Change'),
      action(
        'costAllocationDefaults',
        'Cost Allocation Defaults',
        'COSTALLOCDFLTSUB',
        'xl',
        async () => {
          const { CostAllocations } = await import('./cost-allocations/cost-allocations');
          return CostAllocations;
        },
      ),
      action(
        'employeeAllocations',
        'Employee Allocations',
        'EMPLOYEEALLOCATIONSSUB',
        'sm',
        async () => {
          const { EmployeeAllocations } = await import('./allocations/employee-allocations');
          return EmployeeAllocations;
        },
      ),
      action('payCodeOverrides', 'Pay Code Overrides', 'PAYCODEOVERRIDESSUB', 'xl', async () => {
        const { PayCodeOverrides } = await import('./pay-code-overrides/pay-code-overrides');
        return PayCodeOverrides;
      }),
      action(
        'recurringDeductions',
        'Recurring Deductions',
        'RECURRINGDEDUCTIONSSUB',
        'xl',
        async () => {
          const { RecurringDeductions } =
            await import('./recurring-deductions/recurring-deductions');
          return RecurringDeductions;
        },
      ),
      action('scheduledPayments', 'Scheduled Payments', 'SCHEDULEDPAYMENTSSUB', 'xl', async () => {
        const { ScheduledPayments } = await import('./scheduled-payments/scheduled-payments');
        return ScheduledPayments;
      }),
      action('loans', 'Loans', 'LOANSSUB', 'xl', async () => {
        const { Loans } = await import('./loans/loans');
        return Loans;
      }),
      action(
        'ptoRegisterAdjustments',
        'Adjust Time Off Register',
        'PTOREGISTERADJSUB',
        'sm',
        async () => {
          const { TimeOffAdjustment } = await import('./time-off-adjustment/time-off-adjustment');
          return TimeOffAdjustment;
        },
      ),
      action('employeeJobRates', 'Employee Job Rates', 'EMPJOBRATESSUB', 'xl', async () => {
        const { JobRates } = await import('./job-rates/job-rates');
        return JobRates;
      }),
    ],
  },
  {
    // The 401(k) actions are HR rights that belong to payroll.
    key: 'PAYROLL',
    moduleCode: hr,
    items: [
      action('401kDeferrals', '401K Deferrals', 'CLIENTSPONSORED401KDEFERRALS', 'xl', async () => {
        const { Deferrals } = await import('./retirement-changes/deferrals');
        return Deferrals;
      }),
      action('401kLoans', '401K Loans', 'CLIENTSPONSORED401KLOANS', 'xl', async () => {
        const { PlanLoans } = await import('./retirement-changes/plan-loans');
        return PlanLoans;
      }),
    ],
  },
];

function action(
  id: string,
  name: string,
  menuSubName: string,
  size: DialogSize,
  dialog: EmployeeAction['dialog'],
  inputs?: EmployeeAction['inputs'],
): EmployeeAction {
  return { id, name, menuSubName, size, dialog, inputs };
}

/**
 * The three changes of pay share a dialog and a right, so whoever has PAYRATECHANGESUB is offered
 * them all. The id is passed on as selectedAction, so that the dialog can tell which was chosen.
 */
function changeOfPay(selectedAction: string, name: string): EmployeeAction {
  const dialog = async () => {
    const { PayRateChange } = await import('./pay-rate-change/pay-rate-change');
    return PayRateChange;
  };
  return action(selectedAction, name, 'PAYRATECHANGESUB', 'xl', dialog, { selectedAction });
}

/**
 * 'Share' becomes the name 'Share Employee', while the dialog gets the bare word as
 * employeeAction. Unlike the changes of pay, each has its own right, so a user may be offered one
 * without the other.
 */
function toSecondCompany(id: string, employeeAction: string, right: string): EmployeeAction {
  const dialog = async () => {
    const { ShareEmployee } = await import('./sharing/share-employee');
    return ShareEmployee;
  };
  return action(id, `${employeeAction} Employee`, right, 'xxl', dialog, { employeeAction });
}

/** The actions that the user may take, by group. */
export function allowedActions(): ActionGroup[] {
  // Needs an injection context: call this while a component or service is being constructed, not
  // from a click handler or after an await.
  const menuAccess = inject(MenuAccess);
  // Each group is copied with a filtered item array, since the table is shared by all callers and
  // must stay whole. A group left without items is dropped, heading included.
  return actionGroups
    .map((group) => ({
      ...group,
      items: group.items.filter(({ menuSubName }) =>
        menuAccess.isAllowAccessSecondary(group.moduleCode, menuSubName),
      ),
    }))
    .filter(({ items }) => items.length);
}
