/*
 * Holds the empty employee search and tells what keeps a filled one from being sent. The ways are
 * tried in order, ID, SSN, then the pair, and the first one filled decides alone.
 */
import type { NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';

/** Three ways to name an employee; of `two`, two fields do. */
export const noFields = {
  employeeId: '',
  ssn: '',
  two: {
    firstName: '',
    lastName: '',
    dateOfBirth: null as NgbDateStruct | null,
    last4ssn: '',
    clientId: '',
  },
};

type EmployeeFields = typeof noFields;

export const badLast4ssn = 'Please enter the last 4 digits of your Social Security Number.';

/** Why one can't search for these yet; "" when one can. */
export function checkInternalEmployeeSearchFields({
  employeeId,
  ssn,
  two,
}: EmployeeFields): string {
  if (employeeId) return '';
  if (ssn) {
    return /^(\d{3}-\d{2}-\d{4}|\d{9})$/.test(ssn)
      ? ''
      : 'Please enter the valid SSN format. (Example: XXX-XX-XXXX or XXXXXXXXX)';
  }
  // Empty texts and a null date don't count. Last four "123" with client "1" makes two and passes
  // here, but fails the next check.
  if (Object.values(two).filter(Boolean).length < 2) {
    return 'Please enter at least two fields to perform the search.';
  }
  if (two.last4ssn && !/^\d{4}$/.test(two.last4ssn)) {
    return badLast4ssn;
  }
  // A length of 0 is no fault, as two other fields may do.
  if (two.firstName.length === 1) return 'First name should be atleast two characters';
  if (two.lastName.length === 1) return 'Last name should be atleast two characters';
  return '';
}
