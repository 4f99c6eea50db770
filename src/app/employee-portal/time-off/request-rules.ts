import type { NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import type { Employee } from '../../../texts/employee/en.json';
import { DateFormatter } from '../../core/dates/date-formatter';
import { ReportYears } from '../../core/dates/report-years';
import { readMoney } from '../../core/money/money';
import { oneLine } from '../../core/ui/text/line-breaks';
import type { Hours, RequestType } from './employee-compensation-pto-service';

type RequestWords = typeof Employee.Compensation.TimeOff.Request;

export interface Day {
  /** "MM/DD/YYYY" */
  date: string;
  at: Date;
  isWeekend: boolean;
}

/** What was typed for a day. Hours may bring their minutes: "7.5" are 7 hours and 5 minutes. */
export interface Entry {
  hours: string;
  minutes: string;
}

export type Entries = Readonly<Record<string, Entry>>;

export interface TimeOffRequest {
  requestComments: string;
  ptoType: string | null;
  absenceCode: string | null;
  leaveStartDate: string;
  leaveEndDate: string;
  leaveDatesAndHours: { leaveDate: string; leaveHours: string }[];
}

const formatter = new DateFormatter();
const noEntry: Entry = { hours: '', minutes: '' };
const dayLength = 86_400_000;

/** Weekends lose their hours with each answer to whether they are included, also those out of the range. */
export function withoutWeekends(entries: Entries): Entries {
  return Object.fromEntries(
    Object.entries(entries).filter(([date]) => !isWeekend(timeOf(formatter.parse(date)!))),
  );
}

/** What is wrong with the days from `start` to `end`, if anything. */
export function datesFault(
  type: RequestType,
  start: NgbDateStruct | null,
  end: NgbDateStruct | null,
  words: RequestWords,
): string | undefined {
  if (start && end && new ReportYears().compareNgDates(start, end) > 0) return words.txt_bad_range;
  if (!start || type.maxDaysPrior === '') return undefined;
  const now = new Date();
  const today = Date.UTC(now.getFullYear(), now.getMonth(), now.getDate());
  const daysAhead = (timeOf(start) - today) / dayLength;
  const payPeriod = formatter.parse(type.payPeriodStartDate);
  const isPast =
    type.retroType === 'U'
      ? type.retroDays !== '' && daysAhead <= -Number(type.retroDays)
      : type.retroType === 'N' && !!payPeriod && timeOf(start) < timeOf(payPeriod);
  if (isPast) return words.txt_past;
  return daysAhead > Number(type.maxDaysPrior)
    ? withLimit(words.txt_ahead, type.maxDaysPrior)
    : undefined;
}

/** Both days and all between them; none while one is missing. */
export function daysFrom(start: NgbDateStruct | null, end: NgbDateStruct | null): Day[] {
  if (!start || !end) return [];
  const days: Day[] = [];
  for (let time = timeOf(start); time <= timeOf(end); time += dayLength) {
    const at = new Date(time);
    const [year, month, day] = [at.getUTCFullYear(), at.getUTCMonth() + 1, at.getUTCDate()];
    const date = formatter.format({ year, month, day });
    days.push({ date, at, isWeekend: isWeekend(time) });
  }
  return days;
}

/** Digits and one point; a phone may offer a comma in its place, and a clock has a colon. */
export function hoursTyped(text: string): string {
  const [whole, ...rest] = text
    .replace(/[,:]/g, '.')
    .replace(/[^\d.]/g, '')
    .split('.');
  return rest.length ? `${whole}.${rest.join('')}` : whole;
}

/** The entry without what can't be, and why that is gone. */
export function checkedEntry(
  { hours, minutes }: Entry,
  words: RequestWords,
): { entry: Entry; fault?: string } {
  const [whole, part] = hours.split('.');
  const entry = { hours, minutes: part === undefined ? minutes : '' };
  if (Number(whole) >= 24) return { entry: { ...entry, hours: '' }, fault: words.txt_hours_24 };
  if (Number(part ?? 0) > 59)
    return { entry: { ...entry, hours: '' }, fault: words.txt_minutes_59 };
  if (Number(entry.minutes) > 59)
    return { entry: { hours, minutes: '' }, fault: words.txt_minutes_59 };
  return { entry };
}

export function minutesOf({ hours, minutes }: Entry = noEntry): number {
  const [whole, part] = hours.split('.');
  return Number(whole) * 60 + Number(part ?? minutes);
}

/** In hours, rounded once. */
export function totalOf(days: readonly Day[], entries: Entries): number {
  const minutes = days.reduce((sum, { date }) => sum + minutesOf(entries[date]), 0);
  return Number((minutes / 60).toFixed(2));
}

export function totalFault(
  type: RequestType,
  total: number,
  words: RequestWords,
): string | undefined {
  if (!total) return undefined;
  if (type.allowRequestArrears === 'N' && total > hoursIn(type.maxUseAvailable)) {
    return words.txt_balance;
  }
  if (type.minHours && total < hoursIn(type.minHours)) {
    return withLimit(words.txt_min_hours, type.minHours);
  }
  return type.maxHours !== '' && total > hoursIn(type.maxHours)
    ? withLimit(words.txt_max, type.maxHours)
    : undefined;
}

/** Allowed, but the employee then owes hours. */
export function exceedsBalance(type: RequestType, total: number): boolean {
  return type.allowRequestArrears === 'Y' && total > hoursIn(type.availableHours);
}

/** Every day needs an entry, weekends only when included; the first and the last need time. */
export function isFilledIn(
  days: readonly Day[],
  entries: Entries,
  includesWeekends: boolean,
): boolean {
  return (
    days.every(
      ({ date, isWeekend }) => isEntered(entries[date]) || (isWeekend && !includesWeekends),
    ) && [days[0], days.at(-1)!].every(({ date }) => minutesOf(entries[date]) > 0)
  );
}

export function requestFor(
  { ptoType, absenceCode }: RequestType,
  days: readonly Day[],
  entries: Entries,
  comments: string,
): TimeOffRequest {
  return {
    requestComments: oneLine(comments),
    ptoType,
    absenceCode,
    leaveStartDate: days[0].date,
    leaveEndDate: days.at(-1)!.date,
    leaveDatesAndHours: days
      .filter(({ date }) => isEntered(entries[date]))
      .map(({ date }) => ({ leaveDate: date, leaveHours: hoursText(entries[date]) })),
  };
}

function hoursText(entry: Entry): string {
  const isWhole = !entry.hours.includes('.') && !entry.minutes;
  return isWhole ? entry.hours : (minutesOf(entry) / 60).toFixed(2);
}

function isEntered({ hours, minutes }: Entry = noEntry): boolean {
  return !!(hours || minutes);
}

function hoursIn(hours: Hours): number {
  return readMoney(hours) ?? 0;
}

function withLimit(text: string, limit: string | number): string {
  return text.replace('{{limit}}', `${limit}`);
}

function isWeekend(time: number): boolean {
  return new Date(time).getUTCDay() % 6 === 0;
}

/** Calendar days have no time zone, and all are equally long. */
function timeOf({ year, month, day }: NgbDateStruct): number {
  return Date.UTC(year, month - 1, day);
}
