import { choices, type ListColumn } from '../definition';

export function socialSecurityNumber<Column extends string>(field: Column): ListColumn<Column> {
  return { field, label: 'Social Security Number', mask: 'ssn', digits: 9, width: 130 };
}

/** Whether what a paycheck couldn't cover is deducted later. */
export function trackArrears<Column extends string>(field: Column): ListColumn<Column> {
  return { field, label: 'Track Arrears', options: choices('', 'YES', 'NO'), width: 95 };
}
