import { codes, describe } from '../codes.ts';
import { readDay } from '../dates.ts';
import { paysPerYear } from '../ledger/pay-periods.ts';
import { employeeStatuses, employeeTypes, payMethods } from '../lookups/codes.ts';
import type { Compensation } from '../model.ts';
import { envelope, Refusal, type Operations } from '../operation.ts';
import { change, checksum, checkUnchanged } from '../records.ts';
import { changeEmployee, payHistory } from './change-log.ts';
import { employeeOf, fullName } from './find.ts';

interface Named {
  employeeId: string;
  clientId: string;
}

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
const hoursOf: Record<string, number> = { H: 1, W: 40, B: 80, S: 2080 / 24, M: 2080 / 12, Y: 2080 };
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
    const periods = paysPerYear(compensation.payGroup);
    return {
      compensationDetailsSection: [
        {
          employeeStatusDescription: describe(employeeStatuses, employment.statusCode),
          employeeTypeDescription: describe(employeeTypes, employment.typeCode),
          currentPayPeriodCode: compensation.payGroup[0],
          currentPayPeriodDescription: describe(client.payGroups, compensation.payGroup),
          currentPayRatePer: compensation.payRate.toFixed(2),
          currentPerCode: 'H',
          currentPerDescription: describe(payPers, 'H'),
          currentStandardHours: String(compensation.standardHours),
          currentDefaultTimeSheetHours: String(compensation.standardHours),
          currentAnnualPayRate: (
            compensation.payRate *
            compensation.standardHours *
            periods
          ).toFixed(2),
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
      availableJobCodes: client.jobs.map(({ code, description }) => ({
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
    const { input, world, session } = call;
    if (session.account.userType === 'E') throw new Refusal('Your employer changes your pay.');
    const employee = employeeOf(call);
    const { employment, compensation } = employee;
    checkUnchanged(employment, input.employeeComRecordChecksum);
    checkUnchanged(compensation, input.employeePayRecordChecksum);
    const payRate = Number(input.newPayRate) / hoursOf[input.newPayPerCode];
    const standardHours = Number(input.newStandardHours);
    if (!(payRate > 0) || !(standardHours > 0)) {
      throw new Refusal('Please enter the pay rate and the standard hours.');
    }

    const raise = {
      effectiveDate: input.payRateEffectiveDate,
      reason: describe(reasons, input.payRateChangeReasonCode),
    };
    const changePay = () =>
      change(compensation, {
        recordChecksum: input.employeePayRecordChecksum,
        payRate,
        standardHours,
        payMethodCode: input.newPayMethodCode,
        nextPayReview: input.newNextPayReview,
        lastReviewDate: input.newLastPerformanceReview,
        nextPerformanceReview: input.newNextPerformanceReview,
      });
    changeEmployee(call, employee, changePay, raise);
    const job = { jobCode: input.newJobCode, jobDate: input.jobChangeStartDate };
    const changeWork = () => {
      change(employment, {
        recordChecksum: input.employeeComRecordChecksum,
        supervisorId: input.newSupervisorId,
      });
      if (job.jobCode === employment.jobCode) return;
      if (readDay(job.jobDate) > world.today) employee.pendingJob = job;
      else Object.assign(employment, job);
    };
    changeEmployee(call, employee, changeWork, { effectiveDate: job.jobDate });
    return { recordUpdateStatus: ['The changes have been saved.'] };
  }),
};
