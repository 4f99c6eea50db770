/*
 * Turns the first and last day of a field into metadata under `MIN` and `MAX` and into a
 * validation whose fault names the limit that was broken. Both call the same `first` and `last`,
 * so they can't disagree. The date field also calls `dayFault` with its own limits.
 */
import {
  createMetadataKey,
  LogicFn,
  MAX,
  metadata,
  MIN,
  SchemaPath,
  validate,
} from '@angular/forms/signals';
import type { NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import { DateFormatter } from '../../dates/date-formatter';

type Day = NgbDateStruct | null | undefined;
type Limit = LogicFn<NgbDateStruct | null, Day>;

const FIRST_DAY = createMetadataKey<NgbDateStruct | undefined>();
const LAST_DAY = createMetadataKey<NgbDateStruct | undefined>();

/**
 * A rule for date fields, whose calendar then offers no other days either:
 *
 *     form(this.period, (period) => days(period.end, { first: ({ valueOf }) => valueOf(period.start) }));
 */
export function days(
  path: SchemaPath<NgbDateStruct | null>,
  { first = () => null, last = () => null }: { first?: Limit; last?: Limit },
): void {
  metadata(path, FIRST_DAY, (field) => first(field) ?? undefined);
  metadata(path, MIN, () => FIRST_DAY);
  metadata(path, LAST_DAY, (field) => last(field) ?? undefined);
  metadata(path, MAX, () => LAST_DAY);
  validate(path, (field) => dayFault(field.value(), first(field), last(field)));
}

const formatter = new DateFormatter();
/**
 * 7 March 2026 becomes 20260307, so comparing numbers compares days.
 */
const order = ({ year, month, day }: NgbDateStruct) => (year * 100 + month) * 100 + day;

/**
 * An empty day or an absent limit passes, and the limits themselves are allowed.
 */
export function dayFault(day: Day, first: Day, last: Day) {
  if (day && first && order(day) < order(first)) {
    return { kind: 'firstDay', day: formatter.format(first) };
  }
  if (day && last && order(day) > order(last)) {
    return { kind: 'lastDay', day: formatter.format(last) };
  }
  return undefined;
}
