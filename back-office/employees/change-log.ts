import { rateText } from './find.ts';
import { ownerOf } from '../client-users.ts';
import { onOffer } from '../codes.ts';
import { addDays, dayText, readDay } from '../dates.ts';
import type { Employee, PayChange } from '../model.ts';
import type { Call } from '../operation.ts';
import { change, checksum, written } from '../records.ts';
import { actorIn } from '../sign-in/accounts.ts';
import { keepEach, type World } from '../world.ts';

/** One write to an employee. */
export interface Change {
  by: string;
  /** As an ISO text. */
  at: string;
  /** "MM/DD/YYYY"; later than today for what is only planned. */
  effectiveDate: string;
  reason: string;
  fields: ChangedField[];
}

interface ChangedField {
  /** Its path in the employee: "employment.jobCode", or "events.1.eventCode" in a list kept elsewhere. */
  field: string;
  /** Absent before the employee or the line was there. */
  before?: unknown;
  after?: unknown;
}

type Work = Pick<Employee, 'employment' | 'compensation'>;

interface About {
  effectiveDate?: string;
  reason?: string;
  /** What the write changes besides the employee's own record: `{ events: events(world, employee) }`. */
  kept?: Record<string, object>;
}

/** All that became of an employee since the hiring, newest first. Pay, job and status history follow from it. */
export const changeLog = keepEach((world: World, employee: Employee): Change[] => {
  const { employment, compensation } = employee;
  const { statusCode, statusDate, terminationReason, lastHireDate, typeCode } = employment;
  const { jobCode, jobDate } = employment;
  const by = actorIn({ account: ownerOf(world, world.client(employee.clientId)) });
  const past = (day: string, reason: string, fields: ChangedField[]): Change => ({
    by,
    at: readDay(day).toISOString(),
    effectiveDate: day,
    reason,
    fields,
  });
  const { payRate, standardHours } = compensation;
  const dice = world.dice(employee.employeeId, 'raises');
  const hired = readDay(lastHireDate);
  const isThere = statusCode === 'A';
  const lastDay = isThere ? world.today : readDay(statusDate);
  const raises = Array.from({ length: world.today.getFullYear() - hired.getFullYear() })
    .map((_, year) => new Date(hired.getFullYear() + 1 + year, 2, 1))
    .filter((day) => dice.chance(0.6) && day < lastDay);
  const rates = [payRate];
  raises.forEach(() => rates.unshift(rates[0] - dice.between(1, 2) / 4));
  const isPromoted = readDay(jobDate) > hired && readDay(jobDate) < lastDay;
  const firstJob = isPromoted
    ? dice.pick(onOffer(world.client(employee.clientId).jobs)).code
    : jobCode;
  const start = past(lastHireDate, 'Hired', [
    { field: 'employment.statusCode', after: 'A' },
    { field: 'employment.typeCode', after: typeCode },
    { field: 'employment.jobCode', after: firstJob },
    { field: 'compensation.payRate', after: rates[0] },
    { field: 'compensation.standardHours', after: standardHours },
  ]);
  const raised = raises.map((day, index) =>
    past(dayText(day), 'Merit Increase', [
      { field: 'compensation.payRate', before: rates[index], after: rates[index + 1] },
    ]),
  );
  const promoted = past(jobDate, 'Promotion', [
    { field: 'employment.jobCode', before: firstJob, after: jobCode },
  ]);
  const calls = world.dice(employee.employeeId, 'new numbers');
  const called = addDays(world.today, -calls.between(5, 300));
  const hasNewNumber = calls.chance(0.2) && called > hired && isThere;
  const reachable = past(dayText(called), '', [
    {
      field: 'personal.phone2',
      before: `(602) 555-01${calls.digits(2)}`,
      after: employee.personal.phone2,
    },
  ]);
  const away = past(statusDate, terminationReason, [
    { field: 'employment.statusCode', before: 'A', after: statusCode },
  ]);
  return [
    start,
    ...raised,
    ...(firstJob === jobCode ? [] : [promoted]),
    ...(hasNewNumber ? [reachable] : []),
    ...(isThere ? [] : [away]),
  ].sort((a, b) => b.at.localeCompare(a.at));
});

/** Makes a write to an employee, and notes what it changed. */
export function changeEmployee(
  call: Call<object>,
  employee: Employee,
  write: () => void,
  { kept, ...about }: About = {},
): void {
  const fieldsNow = () => fieldsOf({ ...employee, ...kept });
  // The sample past describes the employee as it was before.
  changeLog(call.world, employee);
  const before = fieldsNow();
  try {
    write();
  } finally {
    const after = fieldsNow();
    const fields = [...new Set([...before.keys(), ...after.keys()])]
      .map((field) => ({ field, before: before.get(field), after: after.get(field) }))
      .filter((changed) => changed.before !== changed.after);
    if (fields.length) noteChange(call, employee, fields, about);
  }
}

/** The same for members of one record, whose checksum the caller has compared. */
export function changeRecord<T extends object>(
  call: Call<object>,
  employee: Employee,
  record: T,
  changes: Partial<T>,
  about?: About,
): void {
  const sent = { ...changes, recordChecksum: checksum(record) };
  changeEmployee(call, employee, () => change(record, sent), about);
}

/** Notes what a record will hold from a later day on. */
export function planChange<Name extends keyof Work>(
  call: Call<object>,
  employee: Employee,
  name: Name,
  changes: Partial<Work[Name]>,
  about: About,
  until: Work[Name] = employee[name],
): void {
  const fields = Object.entries(changes).map(([field, after]) => ({
    field: `${name}.${field}`,
    before: until[field as keyof Work[Name]],
    after,
  }));
  const changed = fields.filter(({ before, after }) => before !== after);
  written(employee[name]);
  noteChange(call, employee, changed, about);
}

function noteChange(
  { world, session }: Call<object>,
  employee: Employee,
  fields: ChangedField[],
  { effectiveDate, reason = '' }: Omit<About, 'kept'>,
): void {
  changeLog(world, employee).unshift({
    by: actorIn(session),
    at: new Date(world.now()).toISOString(),
    effectiveDate: effectiveDate || dayText(world.today),
    reason,
    fields,
  });
}

/** An employee's work and pay as they will be on a day to come, as far as that is planned. */
export function asPlanned(world: World, employee: Employee, day: Date): Work {
  const { pendingJob } = employee;
  const isNewJob = pendingJob && readDay(pendingJob.jobDate) <= day;
  const work: Work = {
    employment: { ...employee.employment, ...(isNewJob && pendingJob) },
    compensation: { ...employee.compensation },
  };
  const planned = changeLog(world, employee)
    .filter(({ effectiveDate }) => readDay(effectiveDate) > world.today)
    .filter(({ effectiveDate }) => readDay(effectiveDate) <= day)
    .reverse()
    .sort((a, b) => readDay(a.effectiveDate).getTime() - readDay(b.effectiveDate).getTime());
  for (const { field, after } of planned.flatMap(({ fields }) => fields)) {
    const [record, name] = field.split('.');
    if (record in work) Object.assign(work[record as keyof Work], { [name]: after });
  }
  return work;
}

export function payHistory(world: World, employee: Employee): PayChange[] {
  const { payRate, standardHours } = employee.compensation;
  let later = { payRate, standardHours };
  return changeLog(world, employee).flatMap(({ at, fields, reason, effectiveDate }) => {
    const [before, after] = [{ ...later }, { ...later }];
    for (const name of ['payRate', 'standardHours'] as const) {
      const changed = fields.find(({ field }) => field === `compensation.${name}`);
      if (!changed) continue;
      after[name] = changed.after as number;
      before[name] = changed.before as number;
    }
    // What is only planned isn't what the next change began with.
    if (readDay(effectiveDate) <= new Date(at)) later = before;
    const raise = after.payRate - before.payRate;
    // Neither the hiring nor a change of something else.
    if (!before.payRate || (!raise && after.standardHours === before.standardHours)) return [];
    return {
      reason,
      effectiveDate,
      rateOfPayBefore: rateText(before.payRate),
      payPerBefore: 'H',
      rateOfPay: rateText(after.payRate),
      payPer: 'H',
      standardHoursBefore: String(before.standardHours),
      standardHours: String(after.standardHours),
      changePercent: ((raise / before.payRate) * 100).toFixed(2),
      changeAmount: rateText(raise),
    };
  });
}

/** Lines are counted from 1. */
function fieldsOf(record: object, path = ''): Map<string, unknown> {
  return new Map(
    Object.entries(record).flatMap(([name, value]): [string, unknown][] => {
      const field = path + (Array.isArray(record) ? Number(name) + 1 : name);
      return value && typeof value === 'object'
        ? [...fieldsOf(value as object, `${field}.`)]
        : [[field, value]];
    }),
  );
}
