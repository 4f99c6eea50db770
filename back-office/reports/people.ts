/*
 * Lists a client's active employees with a birthday in the chosen month, or all of them for "ALL",
 * in calendar order whatever the year of birth. The month must be written as the birth dates
 * begin, such as "03" for 03/14/1980.
 */
import { readDay } from '../dates.ts';
import { activeAt, fullName } from '../employees/find.ts';
import type { Operations } from '../operation.ts';
import { report } from './report.ts';

export const peopleReports: Operations = {
  clientReportsGetBirthdays: report<{ birthMonth: string }>(
    'employeeBirthdays',
    ({ input: { birthMonth }, world, client }) =>
      activeAt(world, client)
        .filter(
          ({ personal }) => birthMonth === 'ALL' || personal.birthDate.startsWith(`${birthMonth}/`),
        )
        .sort((a, b) => dayOfYear(a.personal.birthDate) - dayOfYear(b.personal.birthDate))
        .map((employee) => {
          const { mailingAddress: address, personal, employment } = employee;
          return {
            employeeId: employee.employeeId,
            employeeName: fullName(employee),
            address: address.address1,
            address2: address.address2,
            city: address.city,
            state: address.stateCode,
            zip: address.zip,
            birthDate: personal.birthDate,
            lastHire: employment.lastHireDate,
            gender: personal.gender,
          };
        }),
  ),
};

/**
 * Not the true day of the year but a number that sorts like it: no month has more than 31 days, so
 * February 29 gives 60 and March 1 gives 63, and two different days never meet.
 */
function dayOfYear(birthDate: string): number {
  const date = readDay(birthDate);
  return date.getMonth() * 31 + date.getDate();
}
