import { pattern, type SchemaPath } from '@angular/forms/signals';
import { readMoney } from '../../core/money/money';
import { patterns } from '../../core/ui/field/patterns';
import { isBlank, isFilled, type Entry } from '../sections/rules';

export function phoneNumber(path: SchemaPath<string>): void {
  pattern(path, patterns.phone, {
    message: 'Please enter all ten digits, without a 1 before them.',
  });
}

/** Nothing is left out of what was typed: 12.5 would become 125. */
export function wholeNumber(path: SchemaPath<string>): void {
  pattern(path, /^\d*$/, { message: 'Please enter digits only, such as 1200.' });
}

/** For cells: why what was typed can't be right. */
export function mustMatch(pattern: RegExp, fault: string) {
  return (value: string): string | undefined => (pattern.test(value) ? undefined : fault);
}

export function amountFault(typed: string): string | undefined {
  const amount = readMoney(typed) ?? -1;
  return amount < 0 || amount !== Number(amount.toFixed(2))
    ? 'Please enter the amount as a number, such as 25.50.'
    : undefined;
}

export const percentageFault = mustMatch(
  /^\d{1,3}(\.\d+)?\s?%?$/,
  'Please enter the percentage as a number, such as 4.5.',
);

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
