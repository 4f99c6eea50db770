/*
 * Answers the searches of staff for clients and users, and reports what a user may see. The
 * requests defined here begin with checkStaff, then filter the lists of the world and turn what
 * they find into the records of the portal. A search for client users goes through the accounts,
 * and one for employees through the employees, so that people without an account are found too.
 * The area also takes in the operations for advertisements and devices.
 */
import type { InternalClient, SecurityRecord, WebUser } from '../../src/app/internal/records.ts';
import type { Account, Client, Employee } from '../model.ts';
import { envelope, Refusal, type Area } from '../operation.ts';
import { checkStaff, samePerson, seesPayRates } from '../sign-in/accounts.ts';
import { menuAccessProfile } from '../sign-in/rights.ts';
import type { World } from '../world.ts';
import { advertisementOperations } from './advertisements.ts';
import { deviceOperations } from './devices.ts';

/** The search of our staff, and what they ask about the users that they find. */
export const internal: Area = {
  operations: [
    advertisementOperations,
    deviceOperations,
    {
      getInternalEmpClients: envelope<{ clientId: string; clientName: string }>(
        ({ input, world, session }) => {
          checkStaff(session);
          // The ID has to match as a whole, the name only in part. A field left empty excludes
          // nobody, so a search without either returns every client.
          const clients = world.clients.filter(
            ({ clientId, dbaName }) =>
              (!input.clientId || clientId === input.clientId.trim()) &&
              contains(dbaName, input.clientName),
          );
          if (!clients.length) throw new Refusal('No client matches this name or ID.');
          return { internalClientsList: clients.map(internalClient) };
        },
      ),

      getInternalEmpUsers: envelope<UserSearch>(({ input, world, session }) => {
        checkStaff(session);
        // A client user is found only under the first client of the account, and the filters for
        // name, birth date and number play no part. They count only in the search for employees,
        // which goes through matches.
        const users =
          input.userType === 'C'
            ? world.accounts
                .filter(
                  ({ userType, clientIds: [id] }) => userType === 'C' && id === input.clientId,
                )
                .map((account) => webUser(world, world.client(input.clientId), account))
            : world.employees
                .filter((employee) => matches(employee, input))
                .map((employee) => employeeUser(world, employee));
        // Finding nobody is an ordinary reply with a message here, while the search for clients
        // refuses.
        return users.length
          ? { clientWebUsersList: users }
          : { responseInfo: 'No web users found for this search.' };
      }),

      getUserSecurityReport: envelope<{ clientId: string; webUserId?: string }>(
        ({ input, world, session }) => {
          checkStaff(session);
          const client = world.client(input.clientId);
          // With a user ID the report covers just that account, whatever its type or clients.
          // Without one it covers the client users who have this client anywhere in their list,
          // not only in first place.
          return {
            userSecurity: world.accounts
              .filter(({ clientIds, userId, userType }) =>
                input.webUserId
                  ? userId === input.webUserId
                  : userType === 'C' && clientIds.includes(client.clientId),
              )
              .map((account) => securityRecord(world, client, account)),
          };
        },
      ),
    },
  ],
};

interface UserSearch {
  userType: 'C' | 'E';
  clientId: string;
  filterEmployeeId?: string;
  filterSSN?: string;
  filterFirstName?: string;
  filterLastName?: string;
  filterBirthDate?: string;
  filterSSN4?: string;
}

/**
 * Ignores case and outer spaces, so ' smi ' finds Smith. A missing or empty part is found in every
 * text, which is how an unused filter lets everybody through.
 */
function contains(text: string, part = ''): boolean {
  return text.toLowerCase().includes(part.trim().toLowerCase());
}

function matches({ clientId, employeeId, personal }: Employee, search: UserSearch): boolean {
  // Leaves only the digits, so that a number typed with or without dashes is the same.
  const digits = (text = '') => text.replace(/\D/g, '');
  // All filters that are filled in have to match. Birth dates are compared as text and need the
  // same format. Without the last four digits endsWith gets an empty text, which is true for every
  // number.
  return (
    (!search.clientId || clientId === search.clientId) &&
    (!search.filterEmployeeId || employeeId === search.filterEmployeeId) &&
    (!search.filterSSN || digits(personal.ssn) === digits(search.filterSSN)) &&
    (!search.filterBirthDate || personal.birthDate === search.filterBirthDate) &&
    personal.ssn.endsWith(search.filterSSN4 ?? '') &&
    contains(personal.firstName, search.filterFirstName) &&
    contains(personal.lastName, search.filterLastName)
  );
}

function internalClient({ clientId, dbaName, inOnboarding, type }: Client): InternalClient {
  return {
    clientId,
    clientName: dbaName,
    clientStatus: inOnboarding ? 'Onboarding' : 'Active',
    clientType: type,
  };
}

function webUser(world: World, client: Client, account: Account): WebUser {
  const { clientId, clientName, clientStatus } = internalClient(client);
  // Client accounts and employee accounts are separate, so the employee ID comes from the first
  // employee account of the same person. It stays empty if there is none, or if that account has
  // no ID at this client.
  const [ownEmployment] = samePerson(world, account, 'E');
  return {
    userId: account.userId,
    userName: `${account.lastName}, ${account.firstName}`,
    employeeId: ownEmployment?.employeeIds[clientId] ?? '',
    employeeName: '',
    employeeStatus: '',
    userTemplate: account.rights === 'all' ? 'SOLVANE CLIENT' : 'SOLVANE CLIENT LIMITED',
    clientId,
    clientName,
    clientStatus,
    clientXANPlatform: 'Yes',
    registeredWebStatus: 'Registered',
  };
}

function employeeUser(world: World, { clientId, employeeId, personal, employment }: Employee) {
  // Employee IDs are looked up under the employee's own client, so the same ID at another client
  // doesn't match.
  const account = world.accounts.find(({ employeeIds }) => employeeIds[clientId] === employeeId);
  const employeeName = `${personal.lastName}, ${personal.firstName}`;
  // Without an account userId and userName are empty, but employeeName is filled in, so staff can
  // still tell who it is.
  return {
    ...internalClient(world.client(clientId)),
    userId: account?.userId ?? '',
    userName: account ? employeeName : '',
    employeeId,
    employeeName,
    employeeStatus: employment.statusCode,
    // Who hasn't finished the registration has no page in the portal yet.
    userTemplate: !account
      ? ''
      : account.temporaryPasswordEnds === undefined
        ? 'SOLVANE EMPLOYEE'
        : 'REGISTRATION',
    clientXANPlatform: 'Yes',
    registeredWebStatus: account ? 'Registered' : 'Not registered',
  } satisfies WebUser & InternalClient;
}

/** Limited users see one department; the others see all but the shift that is kept for managers. */
function securityRecord(world: World, client: Client, account: Account): Partial<SecurityRecord> {
  const isLimited = account.rights === 'few';
  // An employee account is its own employment; for a client user the first employee account of the
  // same person is taken, if there is one.
  const employment = account.userType === 'E' ? account : samePerson(world, account, 'E').at(0);
  const employeeId = employment?.employeeIds[client.clientId] ?? '';
  // If the profile has no services the set is empty, and every menu code below is reported without
  // access.
  const granted = new Set(
    menuAccessProfile(world.rights, account, client).menuAccessServices?.map(
      ({ menuAccessCode }) => menuAccessCode,
    ),
  );
  // Collects the codes that exist for this type of user, granted or not. The rights of clients are
  // nested by module, and only the codes inside count, not the names of the modules. A code may
  // come up in several areas, so duplicates are removed when menuAccess is made.
  const codes = world.rights.flatMap((rights) =>
    account.userType === 'E'
      ? Object.keys(rights.employee ?? {})
      : Object.values(rights.client ?? {}).flatMap((module) => Object.keys(module)),
  );
  // restrictionType says how to read the two lists: with 'Allow' the user sees only the department
  // listed, the client's first, and with 'Disallow' everything but the shift listed, the client's
  // last. A client without departments or shifts gives an empty list. The name of a menu is its
  // code without the ending, so ATSSUB becomes ATS.
  return {
    userRole: isLimited ? 'Limited' : 'Manager',
    userId: account.userId,
    userName: `${account.lastName}, ${account.firstName}`,
    userTemplate: account.userType === 'E' ? 'SOLVANE EMPLOYEE' : 'SOLVANE CLIENT',
    userEmail: account.emailAddress,
    userEmployeeId: employeeId,
    userEmployeeName: employeeId && `${account.lastName}, ${account.firstName}`,
    userEmployeeActive: world.employees.some(
      (employee) =>
        employee.clientId === client.clientId &&
        employee.employeeId === employeeId &&
        employee.employment.statusCode === 'A',
    ),
    showPayRate: seesPayRates(account),
    clientJoinUsers: samePerson(world, account, 'C')
      .filter(({ userId }) => userId !== account.userId)
      .map(({ userId, clientIds: [clientId] }) => ({
        clientJoinUser: userId,
        clientJoinClient: clientId,
      })),
    restrictionType: isLimited ? 'Allow' : 'Disallow',
    restrictedDepartments: isLimited
      ? client.departments
          .slice(0, 1)
          .map(({ code, description }) => ({ deptCode: code, deptName: description }))
      : [],
    restrictedShifts: isLimited
      ? []
      : client.shifts
          .slice(-1)
          .map(({ code, description }) => ({ shiftCode: code, shiftName: description })),
    menuAccess: [...new Set(codes)].map((menuCode) => ({
      menuName: menuCode.replace(/(SUB|HDR)$/, ''),
      menuCode,
      access: granted.has(menuCode),
    })),
  };
}
