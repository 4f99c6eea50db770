import { readMoney } from '../../src/app/core/money/money.ts';
import { clientEnvelope } from '../client-users.ts';
import { describe, onOffer } from '../codes.ts';
import { jobRates, type JobRate, type JobRates } from '../ledger/pay-rates.ts';
import { Refusal, type Call, type Operations } from '../operation.ts';
import { hourlyRate, payCodeRule } from '../payroll/pay-codes.ts';
import { change, checksum, checkUnchanged } from '../records.ts';
import { changeEmployee } from './change-log.ts';
import { employeeOf, type Named } from './find.ts';

type SentRate = Named & {
  recordChecksum: string;
  jobCode: string;
  standardRate: number;
  /** The index is counted from 1, "1" also for a job without lines. */
  jobRateLineItems: [Partial<JobRate> & { payCodeIndex: string }];
};

export const jobRateOperations: Operations = {
  clientEmployeeGetJobRates: clientEnvelope<Named>((call) => {
    const employee = employeeOf(call);
    const { jobs, payCodes } = call.world.client(employee.clientId);
    return {
      employeeJobRates: jobRates(call.world, employee).map((job) => ({
        jobCode: job.jobCode,
        jobCodeDescription: describe(jobs, job.jobCode),
        standardRate: job.standardRate,
        recordChecksum: checksum(job),
        jobRateLineItems: job.lines.map((line, index) => ({
          ...line,
          payCodeIndex: String(index + 1),
          payCodeDescription: describe(payCodes, line.payCode),
          multiFactor: payCodeRule(line.payCode).factor,
          actualJobRate: hourlyRate(line.payCode, line.payRate ?? job.standardRate),
        })),
      })),
      availableJobCodes: onOffer(jobs).map(({ code, description }) => ({
        jobCode: code,
        jobCodeDescription: description,
      })),
      availableClientPayCodes: onOffer(payCodes).map(({ code, description }) => ({
        payCode: code,
        payDescription: description,
      })),
    };
  }),

  clientEmployeeSetJobRates: clientEnvelope<SentRate>((call) => {
    const { jobCode, standardRate, recordChecksum, jobRateLineItems } = call.input;
    if (!jobCode || readMoney(standardRate) === null) {
      throw new Refusal('Please enter the job and its standard rate.');
    }
    const [{ payCodeIndex, payCode, payRate, billRate = '' }] = jobRateLineItems;
    const line = payCode && { payCode, payRate: Number(payRate) || null, billRate };
    changeJobs(call, (jobs) => {
      const job = jobs.find((job) => job.jobCode === jobCode);
      if (!job) {
        checkUnchanged([], recordChecksum);
        return jobs.push({ jobCode, standardRate, lines: line ? [line] : [] });
      }
      const lines = [...job.lines];
      if (line) lines.splice(payCodeIndex ? Number(payCodeIndex) - 1 : lines.length, 1, line);
      return change(job, { standardRate, lines, recordChecksum });
    });
    return { recordUpdateStatus: ['The job rate has been saved.'] };
  }),

  clientEmployeeDeleteJobRates: clientEnvelope<SentRate>((call) => {
    const { jobCode, recordChecksum, jobRateLineItems } = call.input;
    changeJobs(call, (jobs) => {
      const job = jobs.find((job) => job.jobCode === jobCode);
      if (!job) throw new Refusal('This job was deleted by someone else.');
      checkUnchanged(job, recordChecksum);
      const lines = job.lines.toSpliced(Number(jobRateLineItems[0].payCodeIndex) - 1, 1);
      if (job.lines.length) change(job, { lines, recordChecksum });
      else jobs.splice(jobs.indexOf(job), 1);
    });
    return { recordUpdateStatus: ['The job rate has been deleted.'] };
  }),
};

function changeJobs(call: Call<Named>, write: (jobs: JobRates[]) => void): void {
  const employee = employeeOf(call);
  const jobs = jobRates(call.world, employee);
  changeEmployee(call, employee, () => write(jobs), { kept: { jobRates: jobs } });
}
