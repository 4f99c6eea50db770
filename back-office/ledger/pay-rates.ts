import type { Employee } from '../model.ts';
import { keepEach, type World } from '../world.ts';
import type { Payee } from './voucher.ts';

export interface JobRates {
  jobCode: string;
  standardRate: number;
  lines: JobRate[];
}

export interface JobRate {
  payCode: string;
  payRate: number | null;
  billRate: string;
}

export interface PayCodeOverride {
  payCode: string;
  payRate: number;
}

/** Dollars an hour that an employee gets instead of the usual ones. */
export interface PayRates {
  jobs: JobRates[];
  payCodes: PayCodeOverride[];
}

/**
 * Some keep their pay where they step in at a job that pays less, at one of them with more on holidays. A rate for the
 * own job, or for one that they are promoted to, would undo a raise.
 */
export const jobRates = keepEach(
  (world: World, { clientId, employeeId, employment, compensation }: Employee) => {
    if (world.dice(employeeId, 'job rates').chance(0.6)) return [];
    const { payRate } = compensation;
    const holidays = { payCode: 'HOL', payRate: payRate + 1, billRate: '' };
    return world
      .client(clientId)
      .jobs.filter(({ code, pay: [, high] }) => code !== employment.jobCode && high < payRate)
      .slice(0, 2)
      .map(({ code }, index): JobRates => ({
        jobCode: code,
        standardRate: payRate,
        lines: index ? [] : [holidays],
      }));
  },
);

/** Some are paid more for double time. A rate for usual hours, such as holidays, would undo a raise. */
export const payCodeOverrides = keepEach((world: World, employee: Employee): PayCodeOverride[] =>
  world.dice(employee.employeeId, 'pay code overrides').chance(0.4)
    ? [{ payCode: 'DT', payRate: employee.compensation.payRate + 1 }]
    : [],
);

/** What the factor of a pay code is applied to: the rate that says the most about the work. */
export function baseRate(
  { rates, compensation }: Pick<Payee, 'rates' | 'compensation'>,
  payCode: string,
  jobCode: string,
): number {
  const rateIn = (lines: Pick<JobRate, 'payCode' | 'payRate'>[] = []) =>
    lines.find((line) => line.payCode === payCode)?.payRate;
  const job = rates.jobs.find((job) => job.jobCode === jobCode);
  return rateIn(job?.lines) ?? job?.standardRate ?? rateIn(rates.payCodes) ?? compensation.payRate;
}
