/*
 * Lets employees see their time off, ask for more, estimate a future balance and cancel what is
 * planned. Balances come from the payments and registers of `timeOff`, requests from the client's
 * shared list, which approvers read as well. A new request is checked in full before it joins that
 * list. The estimate stores nothing: it turns planned days and expected earnings into additional
 * adjustments and has the usual balance calculation run over them.
 */
import { addDays, dayText, readDay } from '../dates.ts';
import { employeeOf, type Named } from '../employees/find.ts';
import { timeOff, timeOffOperations } from '../employees/time-off.ts';
import { amountText, sum } from '../ledger/money.ts';
import { periodOf, weeksPerPay } from '../ledger/pay-periods.ts';
import { hoursEarned, timeOffBalances, type TimeOffAdjustment } from '../ledger/time-off.ts';
import { envelope, Refusal, type Call, type Operations } from '../operation.ts';
import {
  cancelLeave,
  checkEmployed,
  isLeave,
  newRequest,
  requestsOf,
  signatureIn,
  timeOffSubject,
  type Cancellation,
} from './requests.ts';

/**
 * Hours arrive as text, one entry for each day.
 */
interface SentRequest extends Named {
  absenceCode: string;
  requestComments: string;
  leaveDatesAndHours: { leaveDate: string; leaveHours: string }[];
}

/** What may be asked for of each kind; "" for no limit. Together they use every rule there is. */
const rules: Record<string, Record<string, string>> = {
  VAC: {
    absenceCodeReason: 'Days Off',
    maxDaysPrior: '365',
    retroType: 'U',
    retroDays: '1',
    minHours: '',
    maxHours: '120',
    allowRequestArrears: 'Y',
  },
  SICK: {
    absenceCodeReason: 'Illness',
    maxDaysPrior: '30',
    retroType: 'N',
    retroDays: '',
    minHours: '',
    maxHours: '',
    allowRequestArrears: '',
  },
  PERS: {
    absenceCodeReason: 'Family',
    maxDaysPrior: '90',
    retroType: 'U',
    retroDays: '0',
    minHours: '4',
    maxHours: '16',
    allowRequestArrears: 'N',
  },
};
/** Given at the start of a year, as the company decides then. */
const withoutEstimate = 'PERS';

/** What employees do about their own time off. */
export const ownTimeOffOperations: Operations = {
  compensationPTOSummary: timeOffOperations.clientEmployeePTO,
  compensationPTODetails: timeOffOperations.clientEmployeePTOViewDetail,

  clientEmployeeGetRequestTimeOff: envelope<Named>((call) => {
    const { employment, compensation } = employeeOf(call);
    // Without a supervisor on record the employee is refused before any balance is worked out.
    if (!employment.supervisorId) {
      throw new Refusal(
        'Your employee record is missing reports to manager information. Please contact your HR department.',
      );
    }
    const period = periodOf(compensation.payGroup, call.world.today);
    // A balance may be below zero, but what can be used stops there: -4 hours are shown as
    // available -4 and usable 0. A code without an entry in `rules` adds no limits, as spreading
    // undefined adds nothing.
    return {
      availablePtoTypeAbsenceCodes: mayAskFor(call).map(
        ({ absenceCode, description, available }) => ({
          ptoType: absenceCode,
          ptoTypeDescription: description,
          absenceCode,
          availableHours: amountText(available),
          maxUseAvailable: amountText(Math.max(0, available)),
          payPeriodStartDate: dayText(period.start),
          ...rules[absenceCode],
        }),
      ),
    };
  }),

  clientEmployeeSetRequestTimeOff: envelope<SentRequest>((call) => {
    const { input, world, client, session } = call;
    const { absenceCode, requestComments, leaveDatesAndHours } = input;
    // The empty voucher marks a day as not paid yet; the estimate and the planned list both go by
    // it.
    const days = leaveDatesAndHours.map(({ leaveDate, leaveHours }) => ({
      day: leaveDate,
      hours: Number(leaveHours),
      voucher: '',
    }));
    // Uses the same list that the form was offered. It is empty for people who have left, so they
    // are refused here.
    if (!mayAskFor(call).some((balance) => balance.absenceCode === absenceCode)) {
      throw new Refusal('You cannot ask for this type of time off.');
    }
    // Written as "not above zero" because a text that isn't a number makes the sum NaN, and NaN
    // would slip through a test for "zero or less". An empty list of days adds up to 0 and is
    // refused too.
    if (!(sum(days, ({ hours }) => hours) > 0)) throw new Refusal('Please enter the hours.');
    const requests = requestsOf(world, client);
    const subject = timeOffSubject(employeeOf(call), absenceCode, days, requestComments);
    checkEmployed(world, subject);
    // The number is the length of the list plus one, so it has to be taken before the push. With
    // 12 requests there, the new one gets 13.
    const request = newRequest(subject, signatureIn(session), world.now(), requests.length + 1);
    requests.push(request);
    return {
      // Goes on in the portal's sentence, or begins one of its own.
      recordUpdateStatus: [`${request.leave!.leaveRequest} is its number.`],
    };
  }),

  /** The balance of that day, as if all that is earned and taken by then had been paid. */
  clientEmployeeGetEstimateTimeOff: envelope<Named & { ptoEffectiveDate: string }>((call) => {
    const { compensation } = employeeOf(call);
    const { payments, year: thisYear, registers } = timeOff(call);
    const { enrollments, adjustments } = registers;
    const day = readDay(call.input.ptoEffectiveDate);
    // A day in an earlier year doesn't move the calculation back; the current year is the least.
    const year = Math.max(thisYear, day.getFullYear());
    const lastPaid = payments.at(-1)?.batch.periodEnd;
    // Estimating starts on the day after the last paid period, so that no paid day counts twice.
    // Without payments it starts today.
    const unpaidSince = lastPaid ? addDays(readDay(lastPaid), 1) : call.world.today;
    // Standard hours cover one pay period: 80 hours paid every two weeks make 40 a week.
    const weeklyHours = compensation.standardHours / weeksPerPay(compensation.payGroup);
    // Days that carry a voucher are left out because the payments already contain them. Pending
    // requests count as if they had been approved.
    const planned = ownRequests(call)
      .filter(({ status }) => status === 'Pending' || status === 'Approved')
      .flatMap(({ leave }) => leave.days.map((one) => ({ ...one, of: leave.absenceCode })))
      .filter((one) => !one.voucher && readDay(one.day) <= day)
      .map((one) => toCome(one.of, one.day, { used: one.hours }));
    // Each year's share is an entry of its own, dated on its last day, so that hours earned before
    // New Year fall into the old year. From 12/18 to 01/15, at 40 hours a week, both years get 2
    // weeks, or 80 paid hours.
    const earned = enrollments.flatMap(({ absenceCode }) =>
      [year - 1, year].map((year) => {
        const paidHours = weeklyHours * weeksIn(year, unpaidSince, day);
        const accrued = hoursEarned(absenceCode, paidHours);
        return toCome(absenceCode, `12/31/${year}`, { accrued });
      }),
    );
    // New arrays are built here, so the registers themselves stay untouched.
    const expected = { enrollments, adjustments: [...adjustments, ...planned, ...earned] };
    return {
      availablePtoTypeAbsenceCodes: timeOffBalances(payments, year, expected).map(
        ({ absenceCode, description, available }) => {
          // A kind that is granted at the start of a year isn't estimated: the hours stay blank
          // and the flag tells the page why.
          const estimateNotAvailable = absenceCode === withoutEstimate;
          return {
            ptoTypeDescription: description,
            availableHours: estimateNotAvailable ? '' : amountText(available),
            estimateNotAvailable,
          };
        },
      ),
    };
  }),

  /** All that isn't paid yet, the latest first. */
  clientEmployeeGetRequestTimeOffPlanned: envelope<Named>((call) => ({
    PlannedTimeOffStatus: ownRequests(call)
      .filter(({ leave }) => leave.days.some(({ voucher }) => !voucher))
      .reverse()
      .map(({ leave, status, steps }) => ({
        absenceCode: leave.absenceCode,
        leaveRequestId: leave.leaveRequest,
        leaveStartDate: leave.days[0].day,
        leaveEndDate: leave.days.at(-1)!.day,
        leaveRequestTotalHours: amountText(sum(leave.days, hoursOf)),
        leaveRequestStatus: status,
        leaveRequestApprover: steps.slice(1).findLast(({ taken }) => taken)?.taken?.by ?? '',
      })),
  })),

  clientEmployeeCancelRequestTimeOffPlanned: envelope<Named & Cancellation>((call) =>
    cancelLeave(call, ownRequests(call), ({ status }) => ['Pending', 'Denied'].includes(status)),
  ),
};

function toCome(
  absenceCode: string,
  effectiveDate: string,
  { accrued = 0, used = 0 },
): TimeOffAdjustment {
  // Fills what an estimate doesn't know, so that planned and earned hours look like ordinary
  // adjustments.
  const entry = { carryOver: 0, accruedThruDate: '', comment: '', madeOn: '' };
  return { ...entry, absenceCode, effectiveDate, accrued, used };
}

/** How much of a year lies between two days. */
function weeksIn(year: number, from: Date, to: Date): number {
  // Cuts the span to the year: the later start and the earlier end count.
  const start = Math.max(from.getTime(), new Date(year, 0, 1).getTime());
  const end = Math.min(to.getTime(), new Date(year + 1, 0, 1).getTime());
  // The difference is negative when the span misses the year, and becomes 0. The divisor is the
  // number of milliseconds in a week.
  return Math.max(0, (end - start) / 604_800_000);
}

function balancesOf(call: Call<Named>) {
  const { payments, year, registers } = timeOff(call);
  return timeOffBalances(payments, year, registers);
}

/** Nothing for those who have left. */
function mayAskFor(call: Call<Named>) {
  // An empty list closes both the form and the sending of a request, as the two go through here.
  return employeeOf(call).employment.statusCode === 'TM' ? [] : balancesOf(call);
}

function ownRequests(call: Call<Named>) {
  // Requests hold the employee object itself, so identity is enough to compare. `isLeave` comes
  // first and lets callers read `leave` without a check. The order is that of the shared list,
  // oldest first, which is why the planned list reverses it.
  const employee = employeeOf(call);
  return requestsOf(call.world, call.client)
    .filter(isLeave)
    .filter((request) => request.employee === employee);
}

function hoursOf({ hours }: { hours: number }): number {
  return hours;
}
