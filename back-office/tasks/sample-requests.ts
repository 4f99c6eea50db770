import { describe } from '../codes.ts';
import { addDays, dayText, readDay } from '../dates.ts';
import { changeRecord } from '../employees/change-log.ts';
import { clientBatches } from '../ledger/ledger.ts';
import { amountText } from '../ledger/money.ts';
import { absenceTypes, employeeTypes } from '../lookups/codes.ts';
import type { Account, Client, Employee } from '../model.ts';
import type { Call } from '../operation.ts';
import type { World } from '../world.ts';
import {
  cancel,
  isHrApprover,
  leads,
  newRequest,
  take,
  type ApprovalRequest,
  type Leave,
} from './requests.ts';

/** How far a request has come; each step took a day. */
type Fate = 'new' | 'half-way' | 'approved' | 'denied' | 'cancelled' | 'failed';

/** What the people of a client have asked for lately. */
export function sampleRequests(world: World, client: Client): ApprovalRequest[] {
  const people = world.employees.filter(
    ({ clientId, employment }) => clientId === client.clientId && employment.statusCode === 'A',
  );
  const approver = world.accounts.find((account) => isHrApprover(account, client.clientId));
  if (!people.length || !approver) return [];

  const requests: ApprovalRequest[] = [];
  const add = (
    subject: Pick<ApprovalRequest, 'type' | 'employee' | 'details' | 'leave'> & {
      make?: () => void;
    },
    by: Pick<Account, 'userId' | 'firstName' | 'lastName'>,
    fate: Fate,
    day: Date,
  ) => {
    const at = (days: number) => addDays(day, days).setHours(9, 10 + requests.length);
    const request = newRequest(
      { make: () => undefined, ...subject },
      by,
      at(0),
      requests.length + 1,
    );
    requests.push(request);
    if (fate === 'new') return;
    if (fate === 'denied') {
      take(
        request,
        'DENIED',
        approver,
        at(1),
        'Too many are away then.<br>Please choose later days.',
      );
      request.status = 'Denied';
      return;
    }
    take(request, 'APPROVED', approver, at(1));
    if (fate === 'half-way') return;
    if (fate === 'cancelled') {
      cancel({ world, session: { account: approver } as Call['session'] }, request);
      return;
    }
    take(request, 'APPROVED', approver, at(2));
    request.status = fate === 'failed' ? 'Failed' : 'Approved';
    if (fate === 'failed') request.failedMessage = 'The employee was on leave.';
  };

  const askForLeave = (
    employee: Employee,
    absenceCode: string,
    days: Leave['days'],
    fate: Fate,
    day: Date,
    comments = '',
  ) => {
    const { firstName, lastName } = employee.personal;
    const leaveRequest = String(7001 + requests.length);
    const leave = { leaveRequest, absenceCode, days, comments };
    const subject = { type: 'LR', employee, details: leaveDetails(leave), leave };
    add(subject, { userId: '', firstName, lastName }, fate, day);
  };

  for (const { employee, absenceCode, days } of paidLeaves(world, client)) {
    askForLeave(employee, absenceCode, days, 'approved', addDays(readDay(days[0].day), -14));
  }

  // Some of those whose supervisor can sign in are among them.
  const led = people.filter((one) => world.accounts.some((account) => leads(world, account, one)));
  const others = people.filter((one) => !led.includes(one));
  const fates: Fate[] = ['new', 'half-way', 'half-way', 'approved', 'denied', 'cancelled', 'new'];
  fates.forEach((fate, index) => {
    const employee = (fate === 'new' && led[index]) || others[(index * 5 + 3) % others.length];
    const first = addDays(world.today, 14 + index * 6);
    const { code } = absenceTypes[index % absenceTypes.length];
    const asked = addDays(world.today, index - 12);
    const comments = index % 2 ? '' : 'Family visit';
    askForLeave(employee, code, workdays(first, 1 + (index % 4) * 8), fate, asked, comments);
  });

  if (!client.approvalTypes.length) return requests;
  const [raised, promoted, kept, changed, left] = others.slice(-6);
  const call = { world, session: { account: approver } } as Call<object>;
  const ask = (
    type: string,
    employee: Employee,
    details: Record<string, string>,
    daysAgo: number,
    fate: Fate,
    make?: () => void,
  ) => {
    const day = addDays(world.today, -daysAgo);
    const effectiveDate = dayText(addDays(world.today, -1));
    add({ type, employee, details: { effectiveDate, ...details }, make }, approver, fate, day);
  };
  const raise = ({ compensation: { payRate } }: Employee) => ({
    currentPayRate: payRate.toFixed(2),
    currentPayPeriodDescription: 'Hour',
    newPayRate: (payRate + 1).toFixed(2),
    newPayPeriodDescription: 'Hour',
    reasonDescription: 'Merit Increase',
  });
  ask('PR', kept, raise(kept), 30, 'denied');
  ask('ST', changed, { newTypeDescription: describe(employeeTypes, 'SE') }, 20, 'failed');
  ask('TE', left, { reasonDescription: 'Moved away' }, 12, 'denied');
  ask('PR', raised, raise(raised), 3, 'new', () => {
    const { compensation } = raised;
    changeRecord(call, raised, compensation, { payRate: compensation.payRate + 1 });
  });
  const job = client.jobs.find(({ code }) => code !== promoted.employment.jobCode)!;
  const positions = {
    currentPositionDescription: describe(client.jobs, promoted.employment.jobCode),
    newPositionDescription: job.description,
  };
  ask('PC', promoted, positions, 2, 'new', () =>
    changeRecord(call, promoted, promoted.employment, { jobCode: job.code }),
  );
  return requests;
}

export function leaveDetails({ absenceCode, days, comments }: Leave): Record<string, string> {
  return {
    timeOffType: describe(absenceTypes, absenceCode),
    leaveStartDate: days[0].day,
    leaveEndDate: days.at(-1)!.day,
    leaveHours: amountText(days.reduce((sum, { hours }) => sum + hours, 0)),
    ...(comments && { leaveComments: comments }),
  };
}

/** Time off that the last payrolls paid. */
function paidLeaves(world: World, client: Client) {
  return clientBatches(world, client)
    .filter(({ payrollType }) => payrollType === 'Regular')
    .slice(-3)
    .flatMap(({ periodStart, vouchers }) =>
      vouchers.flatMap(({ voucherNumber, employee, earnings }) =>
        earnings
          .filter(({ absenceCode, units }) => absenceCode && units > 0)
          .map(({ absenceCode = '', units }) => ({
            employee,
            absenceCode,
            days: workdays(readDay(periodStart), units, voucherNumber),
          })),
      ),
    )
    .slice(0, 8);
}

/** From the first day on, eight hours on each day of the week. */
function workdays(first: Date, hours: number, voucher = ''): Leave['days'] {
  const days: Leave['days'] = [];
  for (let day = first; hours > 0; day = addDays(day, 1)) {
    if (day.getDay() % 6 === 0) continue;
    days.push({ day: dayText(day), hours: Math.min(8, hours), voucher });
    hours -= 8;
  }
  return days;
}
