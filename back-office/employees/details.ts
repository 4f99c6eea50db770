import { describe } from '../codes.ts';
import { readDay, yearsBetween } from '../dates.ts';
import type { Address, Employee } from '../model.ts';
import { envelope, form, type Call, type Operations } from '../operation.ts';
import { change, checkUnchanged, withChecksum, type Sent } from '../records.ts';
import { places, stateName, type Place } from '../sample/places.ts';
import type { World } from '../world.ts';
import { changeEmployee } from './change-log.ts';
import { employeeOf, maskedSsn, visibleClients } from './find.ts';

/** The sections of the details record, as they are sent, and where the employee keeps them. */
const sections = {
  employeePersonalDetails: (employee: Employee) => employee.personal,
  employeeHomeAddress: (employee: Employee) => employee.homeAddress,
  employeeMailingAddress: (employee: Employee) => employee.mailingAddress,
  employeeW2Address: (employee: Employee) => employee.w2Address,
  employeeEmergencyContact: (employee: Employee) => employee.emergencyContact,
  employeeOtherDetails: (employee: Employee) => employee.other,
  employeeUnsubscribe: (employee: Employee) => employee.unsubscribe,
};

type Details = Partial<Record<keyof typeof sections, Sent<object>[]>>;

const read = envelope<{ employeeId: string; clientId?: string }>((call) => ({
  ...details(call.world, employeeOf(call)),
  ...(call.session.account.userType === 'C' && {
    employeeEsw: [{ eswFlag: hasAccount(call.world, employeeOf(call)) }],
  }),
}));

const save = envelope((call: Call<{ employeeId: string; clientId?: string } & Details>) => {
  const employee = employeeOf(call);
  const sent = Object.entries(sections).flatMap(([name, section]) => {
    const [copy] = call.input[name as keyof typeof sections] ?? [];
    if (!copy) return [];
    const taken = name === 'employeeOtherDetails' ? withFlags(copy) : withoutFixed(copy);
    return [{ record: section(employee), copy: taken }];
  });
  // All or nothing: one stale section refuses the whole save.
  for (const { record, copy } of sent) checkUnchanged(record, copy.recordChecksum);
  changeEmployee(call, employee, () => {
    for (const { record, copy } of sent) change(record, copy);
  });
  return { recordUpdateStatus: ['The employee details have been saved.'] };
});

export const employeeDetailOperations: Operations = {
  clientEmployeeDetail: read,
  profileGetEEPersonalDetails: read,
  clientEmployeeDetailUpdate: save,
  profileUpdEEPersonalDetails: save,

  clientEmployeeZipcode: envelope<{ zipCode: string; address1?: string; address2?: string }>(
    ({ input: { zipCode, address1, address2 = '' } }) => {
      const found = places.filter(({ zip }) => zip === zipCode);
      if (!address1) {
        return { geoCodeList: found.map(({ zip, ...place }) => ({ zipCodeLow: zip, ...place })) };
      }
      return {
        recommendedAddress: found.slice(0, 1).map(({ zip, stateCode, geoCode, ...place }) => ({
          ...place,
          address1: asWritten(address1),
          address2: asWritten(address2),
          state: stateCode,
          zipCode: zip,
          zipCode4: address1.replace(/\D/g, '').padStart(4, '0').slice(-4),
          // Nobody lives in a post-office box.
          geoCode: /^p\.? ?o\.? box/i.test(address1) ? '' : geoCode,
          schoolDistrictId: '',
          warnings: [],
        })),
      };
    },
  ),

  clientSolvTax2020W4States: form(() => ({
    Table: ['Arizona', 'Colorado', 'New York'].map((state) => ({ stateDesc: state.toUpperCase() })),
  })),

  empCompGetW2Paperless: envelope<{ employeeId?: string }>((call) => ({
    paperlessW2Election: [withChecksum(w2Election(call).homeAddress)].map(
      ({ paperlessW2, recordChecksum }) => ({ paperlessW2, recordChecksum }),
    ),
  })),

  empCompUpdW2Paperless: envelope<{
    employeeId?: string;
    paperlessW2Election: Sent<{ paperlessW2: boolean }>;
  }>((call) => {
    const employee = w2Election(call);
    changeEmployee(call, employee, () =>
      change(employee.homeAddress, call.input.paperlessW2Election),
    );
    return { recordUpdateStatus: ['Your choice has been saved.'] };
  }),
};

function details(world: World, employee: Employee) {
  const { personal, employment } = employee;
  const all = Object.fromEntries(
    Object.entries(sections).map(([name, section]) => [name, [withChecksum(section(employee))]]),
  );
  for (const name of ['employeeHomeAddress', 'employeeMailingAddress', 'employeeW2Address']) {
    const [address] = all[name] as (Address & Partial<Place>)[];
    const { zip, city, stateCode } = address;
    const place = places.find((place) => place.zip === zip && place.city === city);
    Object.assign(address, { state: stateName(stateCode), geoCode: place?.geoCode ?? '' });
    if (name === 'employeeHomeAddress') {
      Object.assign(address, { county: place?.county ?? '', schoolDistrictId: '' });
    }
  }
  Object.assign(all['employeePersonalDetails'][0], {
    employeeId: employee.employeeId,
    clientId: employee.clientId,
    ssn: maskedSsn(employee),
    age: yearsBetween(readDay(personal.birthDate), world.today),
    titleCode: employment.jobCode,
    titleDescription: describe(world.client(employee.clientId).jobs, employment.jobCode),
    // Their passcodes are sent there.
    readOnlyEmailAddress: world.client(employee.clientId).multiFactor,
  });
  const others = all['employeeOtherDetails'][0] as Record<string, unknown>;
  for (const [name, value] of Object.entries(others)) {
    if (value === 'N') others[name] = false;
    // Older flags travel as numbers.
    if (value === 'Y') others[name] = name === 'smoker' ? 1 : true;
  }
  others['clockNumber'] = employment.clockNumber;
  return all;
}

/** The masked number that was shown must not replace the real one. */
function withoutFixed(copy: Sent<object>): Sent<object> {
  return Object.fromEntries(Object.entries(copy).filter(([name]) => name !== 'ssn'));
}

/** Flags come back as "YES" and "NO". */
function withFlags(copy: Sent<object>): Sent<object> {
  const stored: Record<string, string> = { YES: 'Y', NO: 'N' };
  return Object.fromEntries(
    Object.entries(copy).map(([name, value]) => [name, stored[String(value)] ?? value]),
  );
}

const streetWords: Record<string, string> = {
  st: 'Street',
  ave: 'Avenue',
  rd: 'Road',
  ln: 'Lane',
};

/** The post office writes streets out: "12 mill rd" is "12 Mill Road". */
function asWritten(line: string): string {
  return line.replace(
    /[a-z]+/gi,
    (word) => streetWords[word.toLowerCase()] ?? word[0].toUpperCase() + word.slice(1),
  );
}

function hasAccount(world: World, { clientId, employeeId }: Employee): boolean {
  return world.accounts.some((account) => account.employeeIds[clientId] === employeeId);
}

/** An employee asks for their own election without naming themselves, and nobody names the company. */
function w2Election<Input extends { employeeId?: string }>(call: Call<Input>): Employee {
  const { world, session } = call;
  const employeeId = call.input.employeeId ?? session.account.employeeIds[session.clientId];
  const companies = visibleClients(world, session).map((client) => client.clientId);
  const clientId = [session.clientId, ...companies].find((id) =>
    world.employees.some((one) => one.clientId === id && one.employeeId === employeeId),
  );
  return employeeOf({ ...call, input: { employeeId, clientId } });
}
