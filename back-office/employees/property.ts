/*
 * Lists, saves and deletes the things handed out to an employee, such as keys and laptops. The
 * starting list is rolled with dice for each employee, and the operations then change that same
 * list in place, so later reads depend on keepEach handing it out again. Both writing operations
 * first turn away lines of the system, then pass the write to changeEmployee as a function
 * together with the list it touches.
 */
import { clientEnvelope } from '../client-users.ts';
import { describe } from '../codes.ts';
import type { Employee } from '../model.ts';
import { Refusal, type Operations } from '../operation.ts';
import { checksum, deleteLine, saveLine } from '../records.ts';
import { keepEach, type World } from '../world.ts';
import { changeEmployee } from './change-log.ts';
import { employeeOf, type Named } from './find.ts';

interface PropertyLine {
  propertyCode: string;
  issueDate: string;
  returnDate: string;
  serialNumber: string;
  propertyValue: string;
  propComments: string;
  /** Set for what the system keeps itself. */
  propertyCodeSystemType: string;
}

/**
 * Exactly one line comes with each request; deleting reads only its index.
 */
type SentLines = Named & {
  recordChecksum: string | number;
  employeeProperty: [Partial<PropertyLine> & { propertyCodeIndex: string }];
};

/** Most got a key on the first day, some of them a laptop too. */
export const property = keepEach((world: World, employee: Employee): PropertyLine[] => {
  const dice = world.dice(employee.employeeId, 'property');
  if (dice.chance(0.2)) return [];
  const key = {
    propertyCode: 'KEY',
    issueDate: employee.employment.originalHireDate,
    returnDate: '',
    serialNumber: `K-${dice.between(100, 999)}`,
    propertyValue: '',
    propComments: '',
    propertyCodeSystemType: 'S',
  };
  // Takes the issue date and the empty return date from the key, but has to clear the system type,
  // or the laptop could be neither changed nor deleted.
  const laptop = {
    ...key,
    propertyCode: 'LAP',
    serialNumber: `L-${dice.between(10000, 99999)}`,
    propertyValue: '1250.00',
    propComments: 'With charger',
    propertyCodeSystemType: '',
  };
  return dice.chance(0.4) ? [key, laptop] : [key];
});

export const propertyOperations: Operations = {
  clientEmployeePropertyAssignment: clientEnvelope<Named>((call) => {
    const employee = employeeOf(call);
    const { properties } = call.world.client(employee.clientId);
    const lines = property(call.world, employee);
    // The checksum covers the bare lines without index and description, the same list that saving
    // and deleting work on.
    const record = {
      propertyDetails: lines.map((line, index) => ({
        propertyCodeIndex: String(index + 1),
        propertyDesc: describe(properties, line.propertyCode),
        ...line,
      })),
      recordChecksum: checksum(lines),
    };
    return {
      employeeProperty: lines.length ? [record] : [],
      availablePropertyAssignments: properties.map(({ code, description }) => ({
        propertyCode: code,
        propertyDescription: description,
      })),
    };
  }),

  clientEmployeeSetPropertyAssignment: clientEnvelope<SentLines>((call) => {
    const employee = employeeOf(call);
    const lines = property(call.world, employee);
    const { employeeProperty, recordChecksum } = call.input;
    const [{ propertyCodeIndex, propertyCode = '', issueDate = '', ...sent }] = employeeProperty;
    if (!propertyCode || !issueDate) {
      throw new Refusal('Please enter the property and the date of its issue.');
    }
    refuseOfSystem(lines, propertyCodeIndex);
    // Built afresh rather than merged with the stored line: a field left out of the request
    // becomes empty. The system type is not taken from the request.
    const line = {
      propertyCode,
      issueDate,
      returnDate: sent.returnDate ?? '',
      serialNumber: sent.serialNumber ?? '',
      propertyValue: sent.propertyValue ?? '',
      propComments: sent.propComments ?? '',
      propertyCodeSystemType: '',
    };
    const write = () => saveLine(lines, propertyCodeIndex, line, recordChecksum);
    changeEmployee(call, employee, write, { effectiveDate: issueDate, kept: { property: lines } });
    return { recordUpdateStatus: ['The property has been saved.'] };
  }),

  clientEmployeeDeletePropertyAssignment: clientEnvelope<SentLines>((call) => {
    const employee = employeeOf(call);
    const lines = property(call.world, employee);
    const { employeeProperty, recordChecksum } = call.input;
    const [{ propertyCodeIndex }] = employeeProperty;
    refuseOfSystem(lines, propertyCodeIndex);
    const write = () => deleteLine(lines, propertyCodeIndex, recordChecksum);
    changeEmployee(call, employee, write, { kept: { property: lines } });
    return { recordUpdateStatus: ['The property has been deleted.'] };
  }),
};

/**
 * Indexes count from 1, so '1' looks at lines[0]. An empty index becomes 0 and looks at lines[-1],
 * which is undefined, so a new line passes.
 */
function refuseOfSystem(lines: PropertyLine[], propertyCodeIndex: string): void {
  if (lines[Number(propertyCodeIndex) - 1]?.propertyCodeSystemType) {
    throw new Refusal('This property is kept by the system.');
  }
}
