/*
 * Turns the change log of employees into report rows, one for each changed field. peopleAsked
 * picks the employees, changesOf flattens their log and puts names and values into words, and
 * enteredBetween keeps the days asked for. The personal report then narrows the rows by the raw
 * field path, which changesOf hands on beside the readable name for that purpose.
 */
import { captionOf } from '../../src/app/core/ui/data-grid/column.ts';
import { describe } from '../codes.ts';
import { dayText, readDay } from '../dates.ts';
import { changeLog } from '../employees/change-log.ts';
import { fullName, maskedSsn } from '../employees/find.ts';
import { employeeStatuses, employeeTypes } from '../lookups/codes.ts';
import type { Client, Code, Employee } from '../model.ts';
import type { Call, Operations } from '../operation.ts';
import { seesPayRates } from '../sign-in/accounts.ts';
import { peopleAsked, type About, type Dates } from './people-asked.ts';
import { report } from './report.ts';

/**
 * A status that is not listed here is asked for as "L".
 */
const statusTypes: Record<string, string> = { A: 'A', TM: 'T' };

/** What became of employees, field by field, by the days on which it was entered. */
export const changeReports: Operations = {
  /** Who they are, where they live and how to reach them. */
  clientReportsGetEmployeePersonalChange: report<About & Dates>('employeePersonalChange', (call) =>
    enteredBetween(call, peopleAsked(call))
      .filter(({ field }) => /^(personal|\w+Address|emergencyContact|other)\./.test(field))
      .map(({ employee, ...change }) => ({
        employeeName: fullName(employee),
        fieldName: change.changeType,
        beforeValue: change.valueBefore,
        afterValue: change.valueAfter,
        dateChanged: change.entryDate,
      })),
  ),

  sharedReportsWebChanges: report<About & Dates & { employeeStatus: string }>(
    'webChanges',
    (call) => {
      // "All" lets everyone through; otherwise the letter must match. TM passes for "T", and a
      // status outside the table passes for "L".
      const people = peopleAsked(call).filter(({ employment: { statusCode } }) =>
        ['All', statusTypes[statusCode] ?? 'L'].includes(call.input.employeeStatus),
      );
      return enteredBetween(call, people).map(({ employee, ...change }) => ({
        userName: change.by,
        date: change.entryDate,
        time: new Date(change.at).toLocaleTimeString('en-US'),
        effectiveDate: change.effectiveDate,
        employeeId: employee.employeeId,
        employeeSsn: maskedSsn(employee),
        employeeName: fullName(employee),
        changeType: change.changeType,
        newValue: change.valueAfter,
        oldValue: change.valueBefore,
      }));
    },
  ),
};

function enteredBetween(call: Call<Dates>, people: Employee[]) {
  // Compared as days, both included: entryDate has lost its time, so a change late on the last
  // evening still counts.
  const [start, end] = [readDay(call.input.dateStart), readDay(call.input.dateEnd)];
  return changesOf(call, people).filter(({ entryDate }) => {
    const day = readDay(entryDate);
    return day >= start && day <= end;
  });
}

/** Every changed field in words; pay rates only for those who may see them. */
export function changesOf({ world, session }: Call<unknown>, people: Employee[]) {
  // Decided once for the account that asks. Fields whose path ends in "rate", in any case, such as
  // compensation.payRate, are dropped before their values are put into words, so neither the old
  // nor the new rate leaves this method.
  const showsPay = seesPayRates(session.account);
  return people.flatMap((employee) =>
    changeLog(world, employee).flatMap(({ fields, ...change }) =>
      fields
        .filter(({ field }) => showsPay || !/rate$/i.test(field))
        .map(({ field, before, after }) => ({
          ...change,
          employee,
          field,
          entryDate: dayText(new Date(change.at)),
          changeType: nameOf(field),
          valueBefore: textOf(world.client(employee.clientId), field, before),
          valueAfter: textOf(world.client(employee.clientId), field, after),
        })),
    ),
  );
}

/** Most people have one address for all, which changes three times. */
const otherAddresses: Record<string, string> = { mailingAddress: 'Mailing ', w2Address: 'W-2 ' };

function nameOf(field: string): string {
  // Only the last part of the path is named, without "Code": "employment.jobCode" is captioned
  // from "job". A field of w2Address gets "W-2 " in front, which tells it from the same field of
  // the home address.
  const path = field.split('.');
  return (otherAddresses[path[0]] ?? '') + captionOf(path.at(-1)!.replace(/Code$/, ''));
}

/** As people read it: codes are described. */
function textOf(client: Client, field: string, value: unknown): string {
  // A rate of 18.5 reads "18.50". A missing rate is no number and goes on to become an empty text
  // below.
  if (field === 'compensation.payRate' && typeof value === 'number') return value.toFixed(2);
  // Keyed by the full path, so that a field of the same name elsewhere is not taken for a code.
  // The lists are those of the employee's own company.
  const codes: Record<string, Code[]> = {
    'employment.statusCode': employeeStatuses,
    'employment.typeCode': employeeTypes,
    'employment.jobCode': client.jobs,
    'employment.divisionCode': client.divisions,
    'employment.departmentCode': client.departments,
    'employment.worksiteCode': client.worksites,
  };
  const text = String(value ?? '');
  // A field without a list, or a code without a description, shows its plain value.
  return describe(codes[field] ?? [], text) || text;
}
