import { codes, describe, onOffer } from '../codes.ts';
import { readDay } from '../dates.ts';
import { annualPay, paysPerYear } from '../ledger/pay-periods.ts';
import { employeeStatuses, employeeTypes, payMethods } from '../lookups/codes.ts';
import type { Compensation, Employee, Employment } from '../model.ts';
import { envelope, Refusal, type Call, type Operations } from '../operation.ts';
import { checksum, checkUnchanged, written } from '../records.ts';
import { makeOrRequest } from '../tasks/requests.ts';
import { asPlanned, changeEmployee, changeRecord, payHistory, planChange } from './change-log.ts';
import { employeeOf, fullName, type Named, rateText } from './find.ts';

/** The dialog sends every field, changed or not. */
interface PayRateChange extends Named {
  employeeComRecordChecksum: string;
  employeePayRecordChecksum: string;
  newPayRate: string;
  newPayPerCode: string;
  newStandardHours: string;
  newDefaultTimeSheetHours: string;
  newPayMethodCode: Compensation['payMethodCode'];
  payRateEffectiveDate: string;
  payRateChangeReasonCode: string;
  newNextPayReview: string;
  newLastPerformanceReview: string;
  newNextPerformanceReview: string;
  newSupervisorId: string;
  newJobCode: string;
  jobChangeStartDate: string;
}

const payPers = codes('H Hour', 'W Week', 'B Two Weeks', 'S Half Month', 'M Month', 'Y Year');
/** How often a year has what such a rate is for. */
const perYear: Record<string, number> = { W: 52, B: 26, S: 24, M: 12, Y: 1 };
const reasons = codes('MERIT Merit Increase', 'PROMO Promotion', 'COLA Cost of Living');

export const payRateOperations: Operations = {
  clientEmployeeGetPayRateChange: envelope<Named>((call) => {
    const employee = employeeOf(call);
    const { employment, compensation, pendingJob } = employee;
    const client = call.world.client(employee.clientId);
    const supervisor = call.world.employees.find(
      ({ clientId, employeeId }) =>
        clientId === employee.clientId && employeeId === employment.supervisorId,
    );
    return {
      compensationDetailsSection: [
        {
          employeeStatusDescription: describe(employeeStatuses, employment.statusCode),
          employeeTypeDescription: describe(employeeTypes, employment.typeCode),
          currentPayPeriodCode: compensation.payGroup[0],
          currentPayPeriodDescription: describe(client.payGroups, compensation.payGroup),
          currentPayRatePer: rateText(compensation.payRate),
          currentPerCode: 'H',
          currentPerDescription: describe(payPers, 'H'),
          currentStandardHours: String(compensation.standardHours),
          currentDefaultTimeSheetHours: String(compensation.timeSheetHours),
          currentAnnualPayRate: annualPay(compensation).toFixed(2),
          currentPayMethodCode: compensation.payMethodCode,
          currentPayMethodDescription: describe(payMethods, compensation.payMethodCode),
          currentSupervisorId: employment.supervisorId,
          currentSupervisorName: supervisor ? fullName(supervisor) : '',
          currentNextPayReview: compensation.nextPayReview,
          currentLastPerformanceReview: compensation.lastReviewDate,
          currentNextPerformanceReview: compensation.nextPerformanceReview,
          currentJobCode: employment.jobCode,
          currentJobStartDate: employment.jobDate,
          employeeComRecordChecksum: checksum(employment),
          employeePayRecordChecksum: checksum(compensation),
        },
      ],
      employeePayHistory: payHistory(call.world, employee),
      employeePendingJobs: pendingJob
        ? [
            {
              pendingJobCode: pendingJob.jobCode,
              pendingJobDescription: describe(client.jobs, pendingJob.jobCode),
              pendingJobEffectiveDate: pendingJob.jobDate,
            },
          ]
        : [],
      availableJobCodes: onOffer(client.jobs).map(({ code, description }) => ({
        jobCode: code,
        jobCodeDescription: description,
      })),
      availableReasonCodes: reasons.map(({ code, description }) => ({
        reasonCode: code,
        reasonDescription: description,
      })),
      availablePayMethods: payMethods.map(({ code, description }) => ({
        payMethodCode: code,
        payMethodDescription: description,
      })),
      availablePayPers: payPers.map(({ code, description }) => ({
        payPerCode: code,
        payPerDescription: description,
      })),
    };
  }),

  clientEmployeeSetPayRateChange: envelope<PayRateChange>((call) => {
    if (call.session.account.userType === 'E') throw new Refusal('Your employer changes your pay.');
    const employee = employeeOf(call);
    const saved: string[] = [];
    const refused: string[] = [];
    // Pay and work are two records: one may be stored while the other is refused.
    for (const store of [changePay, changeWork]) {
      try {
        saved.push(...store(call, employee));
      } catch (error) {
        if (!(error instanceof Refusal)) throw error;
        refused.push(...error.texts);
      }
    }
    if (refused.length) return { errorMessage: refused, recordUpdateStatus: saved };
    return { recordUpdateStatus: saved.length ? saved : ['Nothing was changed.'] };
  }),
};

/** Each of the two answers what it did: the dialog sends all fields, changed or not. */
function changePay(call: Call<PayRateChange>, employee: Employee): string[] {
  const { input, world } = call;
  const { compensation } = employee;
  checkUnchanged(compensation, input.employeePayRecordChecksum);
  const standardHours = Number(input.newStandardHours);
  const work = { ...compensation, standardHours };
  const payRate = hourlyPay(input.newPayRate, input.newPayPerCode, work);
  if (!(payRate > 0) || !(standardHours > 0)) {
    throw new Refusal('Please enter the pay rate and the standard hours.');
  }
  const write = (changes: Partial<Compensation>, about?: { effectiveDate: string }) =>
    changeRecord(call, employee, compensation, changes, about);

  const saved: string[] = [];
  const terms = {
    payMethodCode: input.newPayMethodCode,
    timeSheetHours: Number(input.newDefaultTimeSheetHours ?? compensation.timeSheetHours),
    nextPayReview: input.newNextPayReview,
    lastReviewDate: input.newLastPerformanceReview,
    nextPerformanceReview: input.newNextPerformanceReview,
  };
  const { payMethodCode, timeSheetHours } = terms;
  const mayMeanTerms = differs({ payMethodCode, timeSheetHours }, compensation);
  if (differs(terms, compensation)) {
    write(terms);
    saved.push('The pay method, timesheet hours and reviews have been saved.');
  }

  // The dialog was shown cents.
  const isRaise = rateText(payRate) !== rateText(compensation.payRate);
  const rate = { payRate: isRaise ? payRate : compensation.payRate, standardHours };
  const effectiveDate = input.payRateEffectiveDate;
  const isPlanned = !!effectiveDate && readDay(effectiveDate) > world.today;
  // Today's pay from a later day on takes back what is planned by then, unless the day is for something else.
  const before =
    isPlanned && !mayMeanTerms && !differs(rate, compensation)
      ? asPlanned(world, employee, readDay(effectiveDate)).compensation
      : compensation;
  if (differs(rate, before)) {
    const about = { effectiveDate, reason: describe(reasons, input.payRateChangeReasonCode) };
    const changeRate = () => {
      if (!isPlanned) return write(rate, about);
      planChange(call, employee, 'compensation', rate, about, before);
    };
    const details = {
      currentPayRate: rateText(before.payRate),
      currentPayPeriodDescription: describe(payPers, 'H'),
      newPayRate: rateText(Number(input.newPayRate)),
      newPayPeriodDescription: describe(payPers, input.newPayPerCode),
      newStandardHours: String(standardHours),
      effectiveDate,
      reasonDescription: about.reason,
    };
    saved.push(makeOrRequest(call, employee, 'PR', details, changeRate));
    if (before !== compensation) {
      saved.push(`It replaces the planned pay rate of ${rateText(before.payRate)}.`);
    }
  }
  return saved;
}

function changeWork(call: Call<PayRateChange>, employee: Employee): string[] {
  const { input, world } = call;
  const { employment } = employee;
  checkUnchanged(employment, input.employeeComRecordChecksum);
  const write = (changes: Partial<Employment>, about?: { effectiveDate: string }) =>
    changeRecord(call, employee, employment, changes, about);

  const saved: string[] = [];
  const supervisorId = input.newSupervisorId ?? employment.supervisorId;
  if (supervisorId !== employment.supervisorId) {
    if (supervisorId === employee.employeeId) {
      throw new Refusal('Nobody can be their own supervisor.');
    }
    write({ supervisorId });
    saved.push('The supervisor has been saved.');
  }

  const job = {
    jobCode: input.newJobCode ?? employment.jobCode,
    jobDate: input.jobChangeStartDate ?? employment.jobDate,
  };
  if (differs(job, employment) && differs(job, employee.pendingJob ?? {})) {
    const about = { effectiveDate: job.jobDate };
    const changeJob = () => {
      if (readDay(job.jobDate) <= world.today) return write(job, about);
      changeEmployee(call, employee, () => (employee.pendingJob = job), about);
      written(employment);
    };
    const { jobs } = world.client(employee.clientId);
    const details = {
      currentPositionDescription: describe(jobs, employment.jobCode),
      newPositionDescription: describe(jobs, job.jobCode),
      effectiveDate: job.jobDate,
    };
    const { pendingJob } = employee;
    saved.push(makeOrRequest(call, employee, 'PC', details, changeJob));
    if (pendingJob && readDay(job.jobDate) > world.today) {
      const replaces =
        employee.pendingJob === pendingJob ? 'Once approved, it replaces' : 'It replaces';
      const former = describe(jobs, pendingJob.jobCode);
      saved.push(`${replaces} the change to ${former} on ${pendingJob.jobDate}.`);
    }
  }
  return saved;
}

/** The rate of an hour that brings the given pay in somebody's usual hours. */
export function hourlyPay(
  rate: string,
  per = 'H',
  { standardHours, payGroup }: Pick<Compensation, 'standardHours' | 'payGroup'>,
): number {
  if (per === 'H') return Number(rate);
  return (Number(rate) * perYear[per]) / (standardHours * paysPerYear(payGroup));
}

function differs<T extends object>(sent: T, stored: Partial<T>): boolean {
  return Object.entries(sent).some(
    ([name, value]) => value !== undefined && value !== stored[name as keyof T],
  );
}
