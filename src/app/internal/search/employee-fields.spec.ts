/*
 * Runs the check of the employee search over a table of inputs. Each row names only the fields it
 * fills, and the rest stay empty as in `noFields`; its last column is a part of the expected
 * message, or "" where the search may go ahead.
 */
import { checkInternalEmployeeSearchFields, noFields } from './employee-fields';

const born = { year: 1990, month: 3, day: 7 };

it.each([
  ['nothing', {}, {}, 'at least two fields'],
  ['an employee ID alone', { employeeId: '7' }, {}, ''],
  ['an SSN with dashes', { ssn: '900-00-1234' }, {}, ''],
  ['an SSN without', { ssn: '900001234' }, {}, ''],
  ['eight digits', { ssn: '90000123' }, {}, 'valid SSN format'],
  ['dashes elsewhere', { ssn: '90-000-1234' }, {}, 'valid SSN format'],
  ['a name and a birthday', {}, { firstName: 'Em', dateOfBirth: born }, ''],
  ['a letter for a first name', {}, { firstName: 'E', lastName: 'Employee' }, 'First name'],
  ['a letter for a last name', {}, { firstName: 'Emma', lastName: 'E' }, 'Last name'],
  ['three digits with a client', {}, { last4ssn: '123', clientId: '1' }, 'last 4 digits'],
  ['four digits with a client', {}, { last4ssn: '1234', clientId: '1' }, ''],
])('%s: "%s"', (_, fields, two, fault) => {
  const told = checkInternalEmployeeSearchFields({
    ...noFields,
    ...fields,
    two: { ...noFields.two, ...two },
  });
  // Every string contains "", so a row without a fault compares with true instead;
  // `stringContaining('')` would pass for any message.
  expect(fault ? told : told === '').toEqual(fault ? expect.stringContaining(fault) : true);
});
