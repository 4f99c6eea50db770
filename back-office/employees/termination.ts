/*
 * Prepares and carries out the end of an employment. Reading collects the choices, the checksum
 * and the warnings for the form. Saving compares the checksum, then checks the entries, the COBRA
 * event and the successor, all before makeOrRequest receives the function that makes the change.
 * That function either plans the change of the employment record or hands over the team, ends the
 * employment and, if wanted, stops the deposits. Coverage and team are determined again on saving,
 * not taken from the form.
 */
import { clientEnvelope } from '../client-users.ts';
import { describe } from '../codes.ts';
import { readDay } from '../dates.ts';
import { garnishmentsOf } from '../ledger/garnishments.ts';
import { loans } from '../ledger/loans.ts';
import { amountText } from '../ledger/money.ts';
import { timeOffBalances } from '../ledger/time-off.ts';
import { employeeStatuses, employeeTypes } from '../lookups/codes.ts';
import type { Employee } from '../model.ts';
import { Refusal, type Call, type Operations } from '../operation.ts';
import { checksum, checkUnchanged } from '../records.ts';
import { makeOrRequest } from '../tasks/requests.ts';
import type { World } from '../world.ts';
import { benefitsOf } from './benefits.ts';
import { asPlanned, changeEmployee, changeRecord, planChange } from './change-log.ts';
import { activeAt, employeeOf, peopleOf, type Named } from './find.ts';
import { repaid } from './loans.ts';
import { timeOff } from './time-off.ts';

/**
 * Two members are needed only in some cases: supervisorId when the employee leads somebody, and
 * qualifyingEvent when a health plan covers the employee.
 */
interface Termination extends Named {
  recordChecksum: string;
  statusCode: string;
  terminationDate: string;
  reasonCode: string;
  rehireOk: boolean;
  turnOffACH: boolean;
  supervisorId: string;
  qualifyingEvent: string;
  lastDayWorked: string;
}

/** The benefits that can go on under COBRA. */
const healthPlans = ['MED', 'DEN', 'VIS'];

const qualifyEvents = [
  { qualifyingEvent: 'Termination of Employment', durationMonths: 18 },
  { qualifyingEvent: 'Reduction of Working Hours', durationMonths: 18 },
  { qualifyingEvent: 'Entitlement to Medicare', durationMonths: 36 },
];

export const terminationOperations: Operations = {
  clientEmployeeGetTermination: clientEnvelope<Named>((call) => {
    const { world } = call;
    const employee = employeeOf(call);
    const { employment } = employee;
    const client = world.client(employee.clientId);
    const led = ledBy(world, employee);
    // The form offers those who already lead an active employee, each once. The filter below takes
    // out the empty id of people without a supervisor, and the employee.
    const leaders = new Set(activeAt(world, client).map((other) => other.employment.supervisorId));
    return {
      availableReasonCodes: client.leavingReasons.map(({ code, description, voluntary }) => ({
        reasonCode: code,
        reasonDescription: description,
        reasonType: voluntary ? 'V' : 'I',
      })),
      qualifyEvents,
      employeeTermination: [
        {
          jobCode: employment.jobCode,
          statusCode: employment.statusCode,
          statusDescription: describe(employeeStatuses, employment.statusCode),
          employmentTypeDescription: describe(employeeTypes, employment.typeCode),
          availableSupervisorIds: [...leaders].filter((id) => id && id !== employee.employeeId),
          employeeIsASupervisor: led.length > 0,
          employeeIsASupervisorCount: led.length,
          cobraEligible: isCovered(world, employee),
          recordChecksum: checksum(employment),
        },
      ],
      terminationInformationWarnings: [warnings(call, employee)],
    };
  }),

  clientEmployeeSetTermination: clientEnvelope<Termination>((call) => {
    const { world, input } = call;
    const employee = employeeOf(call);
    const { employment, deposits } = employee;
    const client = world.client(employee.clientId);
    checkUnchanged(employment, input.recordChecksum);
    const { statusCode, terminationDate, reasonCode, lastDayWorked, supervisorId } = input;
    if (statusCode !== 'TM' || !terminationDate || !reasonCode || !lastDayWorked) {
      throw new Refusal('Please enter the status, the reason, the date and the last day worked.');
    }
    if (isCovered(world, employee) && !input.qualifyingEvent) {
      throw new Refusal('Please enter the qualifying event for COBRA.');
    }
    // The successor is sought among all active employees of the client, so it can also be somebody
    // who has led nobody so far.
    const successor = activeAt(world, client).find((other) => other.employeeId === supervisorId);
    // Without a team the successor doesn't matter. With one, an unknown id is refused, and so is
    // that of the employee who leaves.
    if (ledBy(world, employee).length && (!successor || successor === employee)) {
      throw new Refusal('Please choose who leads the employees from now on.');
    }
    const reason = describe(client.leavingReasons, reasonCode);
    const about = { effectiveDate: terminationDate, reason };
    const details = { lastDayWorked, effectiveDate: terminationDate, reasonDescription: reason };
    const made = makeOrRequest(call, employee, 'TE', details, () => {
      const rehireOkay = input.rehireOk ? 'Y' : 'N';
      const status = { statusCode, statusDate: terminationDate };
      // The const assertion keeps "Y" and "N" as exact types; without it rehireOkay would widen to
      // any string.
      const left = { ...status, terminationReason: reason, rehireOkay } as const;
      // For a later date only the employment record gets a planned change. The team and the
      // deposits stay as they are for now, since the function returns here.
      if (readDay(terminationDate) > world.today) {
        planChange(call, employee, 'employment', left, about);
        return;
      }
      // If Ann reports to Bob and leads Cid and Dora, and Cid takes over, then Cid reports to Bob
      // and Dora to Cid. ledBy returns a new array, so changing the supervisors doesn't disturb
      // the loop. It has to run while the old supervisors are still in place, as they define the
      // team.
      for (const led of ledBy(world, employee)) {
        // Whoever takes over may have been one of them.
        const next = led === successor ? employment.supervisorId : supervisorId;
        changeRecord(call, led, led.employment, { supervisorId: next }, about);
      }
      changeRecord(call, employee, employment, left, about);
      if (!input.turnOffACH) return;
      // The lines are copied with the new status first, and the splice then swaps them all in one
      // step. It keeps the array itself, so whoever holds the deposits of the employee sees the
      // new lines.
      const inactive = deposits.map((line) => ({ ...line, depositLineStatusCode: 'ST-002' }));
      changeEmployee(call, employee, () => deposits.splice(0, Infinity, ...inactive), about);
    });
    return { recordUpdateStatus: [made] };
  }),
};

/**
 * Whoever has status TM no longer counts, even if the record still names this supervisor. Any
 * other status does count.
 */
function ledBy(world: World, { clientId, employeeId }: Employee): Employee[] {
  return peopleOf(world, world.client(clientId)).filter(
    ({ employment }) => employment.supervisorId === employeeId && employment.statusCode !== 'TM',
  );
}

/**
 * One medical, dental or vision plan is enough; other deductions don't make the employee eligible.
 */
function isCovered(world: World, employee: Employee): boolean {
  return benefitsOf(world, employee).some(({ deductionCode }) =>
    healthPlans.includes(deductionCode),
  );
}

/** What a termination entails for this employee. */
function warnings(call: Call<Named>, employee: Employee) {
  const { world } = call;
  // The far date takes in changes that are only planned so far, so a termination already entered
  // for next month can show up in the warnings.
  const { statusCode, statusDate } = asPlanned(world, employee, readDay('12/31/9999')).employment;
  const { deductionCodes } = world.client(employee.clientId);
  const plans = benefitsOf(world, employee).map((plan) =>
    describe(deductionCodes, plan.deductionCode),
  );
  const { payments, year, registers } = timeOff(call);
  // Each kind of warning is a list, empty when there is nothing to say. Of a loan of $500 with
  // $200 repaid, $300 are reported as due; a loan that is paid back drops out, as does time off
  // without hours left.
  return {
    benefitsAdjustmentMessage: plans.map((plan) => `${plan} benefits end with the employment.`),
    cobraParticipant: isCovered(world, employee)
      ? ['The employee can continue the coverage under COBRA.']
      : [],
    garnishmentsMessage: garnishmentsOf(world, employee).map(
      ({ category, issuingAuthority }) =>
        `${issuingAuthority} has to be told that the garnishment ends (${category}).`,
    ),
    latestStatusMessage:
      statusCode === 'A'
        ? []
        : [`The latest status is ${describe(employeeStatuses, statusCode)} as of ${statusDate}.`],
    outstandingLoans: loans(world, employee)
      .map((loan) => ({ ...loan, due: loan.loanPaybackAmount - repaid(world, employee, loan) }))
      .filter(({ due }) => due > 0)
      .map(({ loanReason, due }) => `$${amountText(due)} of a loan are due (${loanReason}).`),
    ptoBalanceMessage: timeOffBalances(payments, year, registers)
      .filter(({ available }) => available > 0)
      .map(
        ({ description, available }) =>
          `${amountText(available)} hours of ${description} are left.`,
      ),
    stateRulesMessage: [],
  };
}
