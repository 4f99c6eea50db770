import { pattern, type SchemaPath } from '@angular/forms/signals';
import { patterns } from '../../core/ui/field/patterns';
import { isBlank, isFilled, type Entry } from '../sections/rules';

export function phoneNumber(path: SchemaPath<string>): void {
  pattern(path, patterns.phone, { message: 'Please enter all ten digits.' });
}

/** For cells: why what was typed can't be right. */
export function mustMatch(pattern: RegExp, fault: string) {
  return (value: string): string | undefined => (pattern.test(value) ? undefined : fault);
}

export const stateFault = mustMatch(
  /^[A-Za-z]{2}$/,
  'Please enter a valid 2 character State Abbreviation',
);

export function codeFault(name: string) {
  return mustMatch(
    /^[A-Za-z\d-]+$/,
    `${name} cannot contain spaces or special characters (' - ' is allowed), please re-enter.`,
  );
}

/** Whether a list holds a complete row, and none after it that was only begun. */
export function hasCompleteRow(entries: readonly Entry[], needed: readonly string[]): boolean {
  const isComplete = (entry: Entry) => needed.every((column) => isFilled(entry[column]));
  const first = entries.findIndex(isComplete);
  return first >= 0 && entries.slice(first).every((entry) => isBlank(entry) || isComplete(entry));
}

/** Whether every row of a list holds all that it needs, or nothing of it. */
export function hasNoPartialRow(entries: readonly Entry[], needed: readonly string[]): boolean {
  return entries.every((entry) => {
    const filled = needed.filter((column) => isFilled(entry[column]));
    return !filled.length || filled.length === needed.length;
  });
}
