import { rateText } from '../employees/find.ts';
import { describe } from '../codes.ts';
import { addDays, dayText, readDay } from '../dates.ts';
import { changeRecord } from '../employees/change-log.ts';
import { clientBatches } from '../ledger/ledger.ts';
import { absenceTypes, employeeTypes } from '../lookups/codes.ts';
import type { Account, Client, Employee } from '../model.ts';
import type { Call } from '../operation.ts';
import type { World } from '../world.ts';
import {
  isHrApprover,
  leads,
  newRequest,
  signatureIn,
  take,
  timeOffSubject,
  type ApprovalRequest,
  type Leave,
  type Signature,
  type Subject,
} from './requests.ts';

/** What somebody asked for on a day, and how far it has come since; each step took a day. */
interface Sample {
  subject: Subject;
  by: Signature;
  day: Date;
  fate: 'new' | 'half-way' | 'approved' | 'denied' | 'cancelled' | 'failed';
}

/** What the people of a client have asked for lately. */
export function sampleRequests(world: World, client: Client): ApprovalRequest[] {
  const people = world.employees.filter(
    ({ clientId, employment }) => clientId === client.clientId && employment.statusCode === 'A',
  );
  const approver = world.accounts.find((account) => isHrApprover(account, client.clientId));
  if (!people.length || !approver) return [];
  return [
    ...paidLeaves(world, client),
    ...plannedLeaves(world, people),
    ...(client.approvalTypes.length ? changes(world, client, people, approver) : []),
  ].map((sample, index) => follow(world, sample, index + 1, signatureIn({ account: approver })));
}

function follow(
  world: World,
  { subject, by, day, fate }: Sample,
  number: number,
  approver: Signature,
) {
  const at = (days: number) => addDays(day, days).setHours(9, 10 + number);
  const request = newRequest(subject, by, at(0), number);
  const end = (status: ApprovalRequest['status']) => ({ ...request, status });
  if (fate === 'new') return request;
  if (fate === 'denied') {
    const reason = 'This is not the time for it.<br>Please ask again next month.';
    take(request, 'DENIED', approver, at(1), reason);
    return end('Denied');
  }
  const supervisor = subject.leave && supervisorOf(world, subject.employee);
  take(request, 'APPROVED', supervisor ?? approver, at(1));
  if (fate === 'half-way') return request;
  take(request, fate === 'cancelled' ? 'CANCELLED' : 'APPROVED', approver, at(2));
  if (fate === 'cancelled') return end('Cancelled');
  if (fate === 'approved') return end('Approved');
  return { ...end('Failed'), failedMessage: 'The employee was on leave.' };
}

function supervisorOf(world: World, employee: Employee): Signature | undefined {
  const { clientId, employment } = employee;
  const isSupervisor = (employeeId?: string) => employeeId === employment.supervisorId;
  const account = world.accounts.find(({ employeeIds }) => isSupervisor(employeeIds[clientId]));
  const supervisor = world.employees.find(
    (one) => one.clientId === clientId && isSupervisor(one.employeeId),
  );
  return supervisor && { ...signatureOf(supervisor), userId: account?.userId ?? '' };
}

function signatureOf({ personal }: Employee): Signature {
  return { userId: '', by: `${personal.firstName} ${personal.lastName}` };
}

/** Time off that the last payrolls paid. */
function paidLeaves(world: World, client: Client): Sample[] {
  return clientBatches(world, client)
    .filter(({ payrollType }) => payrollType === 'Regular')
    .slice(-3)
    .flatMap(({ periodStart, vouchers }) =>
      vouchers.flatMap(({ voucherNumber, employee, earnings }) =>
        earnings
          .filter(({ absenceCode, units }) => absenceCode && units > 0)
          .map(({ absenceCode = '', units }) => {
            const start = readDay(periodStart);
            const days = workdays(start, units, voucherNumber);
            return leave(employee, absenceCode, days, addDays(start, -14), 'approved');
          }),
      ),
    )
    .slice(0, 8);
}

/** In every state; some of those whose supervisor can sign in are among them. */
function plannedLeaves(world: World, people: Employee[]): Sample[] {
  const led = people.filter((one) => world.accounts.some((account) => leads(world, account, one)));
  const others = people.filter((one) => !led.includes(one));
  const fates = ['new', 'half-way', 'half-way', 'approved', 'denied', 'cancelled', 'new'] as const;
  return fates.map((fate, index) => {
    const employee = (fate === 'new' && led[index]) || others[(index * 5 + 3) % others.length];
    const days = workdays(addDays(world.today, 14 + index * 6), 8 * (1 + (index % 4)));
    const { code } = absenceTypes[index % absenceTypes.length];
    const reason = code === 'SICK' ? 'Surgery' : 'Family visit';
    return leave(employee, code, days, addDays(world.today, index - 12), fate, reason);
  });
}

function leave(
  employee: Employee,
  absenceCode: string,
  days: Leave['days'],
  day: Date,
  fate: Sample['fate'],
  comments = '',
): Sample {
  const subject = timeOffSubject(employee, absenceCode, days, comments);
  return { subject, by: signatureOf(employee), day, fate };
}

/** What a client user asked for about other employees. */
function changes(world: World, client: Client, people: Employee[], account: Account): Sample[] {
  const [raised, promoted, kept, changed, left] = people.slice(-8);
  const call = { world, session: { account } } as Call<object>;
  const by = signatureIn(call.session);
  const ask = (
    fate: Sample['fate'],
    daysAgo: number,
    subject: Omit<Subject, 'make'>,
    make: Subject['make'] = () => undefined,
  ): Sample => {
    const details = { ...subject.details, effectiveDate: dayText(addDays(world.today, -1)) };
    const day = addDays(world.today, -daysAgo);
    return { subject: { ...subject, details, make }, by, day, fate };
  };
  const raise = (employee: Employee) => ({
    type: 'PR',
    employee,
    details: {
      currentPayRate: rateText(employee.compensation.payRate),
      currentPayPeriodDescription: 'Hour',
      newPayRate: rateText(employee.compensation.payRate + 1),
      newPayPeriodDescription: 'Hour',
      reasonDescription: 'Merit Increase',
    },
  });
  const job = client.jobs.find(({ code }) => code !== promoted.employment.jobCode)!;
  const promotion = {
    currentPositionDescription: describe(client.jobs, promoted.employment.jobCode),
    newPositionDescription: job.description,
  };
  const season = { newTypeDescription: describe(employeeTypes, 'SE') };
  return [
    ask('denied', 30, raise(kept)),
    ask('failed', 20, { type: 'ST', employee: changed, details: season }),
    ask('denied', 12, { type: 'TE', employee: left, details: { reasonDescription: 'Moved away' } }),
    ask('new', 3, raise(raised), () => {
      const { compensation } = raised;
      changeRecord(call, raised, compensation, { payRate: compensation.payRate + 1 });
    }),
    ask('new', 2, { type: 'PC', employee: promoted, details: promotion }, () =>
      changeRecord(call, promoted, promoted.employment, { jobCode: job.code }),
    ),
  ];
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
