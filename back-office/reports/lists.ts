/*
 * Keeps the starred reports of each account and produces the download of employee information.
 * Reading and saving favorites both go through the object that favorites() returns for the
 * session's account, so a saved list appears at the next read only because keepEach hands back the
 * same object. The download builds its rows afresh on each call and changes nothing.
 */
import { describe } from '../codes.ts';
import { dayText } from '../dates.ts';
import { fullName, maskedSsn, visibleClients } from '../employees/find.ts';
import { employeeStatuses, employeeTypes, payMethods } from '../lookups/codes.ts';
import type { Account } from '../model.ts';
import { envelope, type Operations } from '../operation.ts';
import { keepEach } from '../world.ts';
import { byName } from './payroll.ts';
import { report } from './report.ts';

/** Menu codes of the reports that a user starred. */
const favorites = keepEach<Account, { codes: string[] }>(() => ({ codes: [] }));

/** What the list of the reports itself asks for. */
export const reportListOperations: Operations = {
  clientGetReportFavorites: envelope(({ world, session }) => ({
    favoritesArray: favorites(world, session.account).codes,
  })),

  clientUpdReportFavorites: envelope<{ favoritesArray: string[] }>(({ input, world, session }) => {
    // The new list replaces the old one and isn't merged with it: after A and B, saving only B
    // drops A.
    favorites(world, session.account).codes = input.favoritesArray;
    return { recordUpdateStatus: ['Your favorites have been saved.'] };
  }),

  clientReportsInformationDownload: report<{ clientJoin?: boolean }>(
    'informationDownload',
    ({ input, world, session, client }) => {
      const clients = input.clientJoin ? visibleClients(world, session) : [client];
      // Read once, so that each row of a download bears the same date and time.
      const now = new Date(world.now());
      // Rows come client by client and by name within each. No status is filtered out, so former
      // employees are included. Sorting works on the filtered copy, not on world.employees.
      return clients.flatMap((client) =>
        world.employees
          .filter(({ clientId }) => clientId === client.clientId)
          .sort(byName)
          .map((employee) => {
            const { personal, employment, compensation, homeAddress: address } = employee;
            // termDate is filled only under TM, because statusDate otherwise belongs to some other
            // status.
            return {
              date: dayText(now),
              clientId: client.clientId,
              time: now.toLocaleTimeString('en-US'),
              employeeId: employee.employeeId,
              employeeName: fullName(employee),
              division: employment.divisionCode,
              homePhone: personal.phone1,
              ssn: maskedSsn(employee),
              status: describe(employeeStatuses, employment.statusCode),
              type: describe(employeeTypes, employment.typeCode),
              leasedDate: employment.originalHireDate,
              termDate: employment.statusCode === 'TM' ? employment.statusDate : '',
              birthDate: personal.birthDate,
              employeeAddress: address.address1,
              city: address.city,
              state: address.stateCode,
              zip: address.zip,
              lastName: personal.lastName,
              firstName: personal.firstName,
              location: employment.worksiteCode,
              department: employment.departmentCode,
              shift: employment.shiftCode,
              project: employment.projectCode,
              payMethod: describe(payMethods, compensation.payMethodCode),
              payRate: compensation.payRate.toFixed(2),
              jobTitle: describe(client.jobs, employment.jobCode),
            };
          }),
      );
    },
  ),
};
