/*
 * Writes a PDF with a week's pay on certified projects, one section per project asked for. The
 * projects are checked first, then the batches whose pay period holds the end of the week are
 * found, and their vouchers are divided among the projects. Vouchers cover a whole pay period, so
 * line() scales them down to one week.
 */
import { clientsOnly } from '../client-users.ts';
import { describe } from '../codes.ts';
import { readDay } from '../dates.ts';
import { fullName } from '../employees/find.ts';
import { payTotals, type Voucher } from '../ledger/batch.ts';
import { clientBatches } from '../ledger/ledger.ts';
import { amountText, sum } from '../ledger/money.ts';
import { weeksPerPay } from '../ledger/pay-periods.ts';
import { paymentsOf } from '../ledger/payments.ts';
import type { Client } from '../model.ts';
import { plainRules, Refusal, shape, type Operations } from '../operation.ts';
import { paid } from '../payroll/run.ts';
import { runsIn } from '../payroll/runs.ts';
import { pdf } from '../pdf.ts';

interface CertifiedPayroll {
  /** "MM-DD-YYYY" */
  workWeekEndingDate: string;
  /** Payrolls that wait for approval, in place of those that were paid. */
  processInitializedVouchers: boolean;
  /**
   * Here it decides whether a line goes on to show taxes, deductions and net pay.
   */
  allocateByProject: boolean;
  /**
   * Sections follow this order. An empty payroll number is printed as "-".
   */
  projectsPayNumbersEntry: { projectCode: string; payrollNumber: string }[];
}

/**
 * A refusal reaches the portal as a list of objects with a message each, under errorMessage.
 */
const certified = shape({
  ...plainRules,
  refuse: (texts) => ({ errorMessage: texts.map((message) => ({ message })) }),
});

export const certifiedPayrollReports: Operations = {
  /** A week without pay has no report. */
  getCertifiedReportData: certified(
    clientsOnly<CertifiedPayroll>(async ({ input, world, client }) => {
      const projects = input.projectsPayNumbersEntry;
      // One project without a certified payroll refuses the whole request, before any pay is read.
      for (const { projectCode } of projects) refuseUncertified(client, projectCode);

      // The day comes with dashes and is read with slashes: "06-07-2026" becomes "06/07/2026".
      const weekEnd = readDay(input.workWeekEndingDate.replaceAll('-', '/'));
      // paid() turns waiting runs into batches like those of the ledger, so the steps below serve
      // both.
      const batches = input.processInitializedVouchers
        ? runsIn('approval', { world, client }).map((run) => paid(run, client, ''))
        : clientBatches(world, client);
      // Both ends of the period count. A period from 06/01 to 06/14 answers for the weeks ending
      // 06/07 and 06/14.
      const vouchers = paymentsOf(
        batches.filter(
          ({ periodStart, periodEnd }) =>
            readDay(periodStart) <= weekEnd && weekEnd <= readDay(periodEnd),
        ),
      ).map(({ voucher }) => voucher);
      const sections = projects.flatMap(({ projectCode, payrollNumber }) => {
        const own = vouchers.filter(({ employment }) => employment.projectCode === projectCode);
        const title = `${describe(client.projects, projectCode)}, payroll ${payrollNumber || '-'}`;
        // A project without vouchers leaves out its title as well, so no sections at all means no
        // pay. The empty text sets a blank line before the title.
        return own.length
          ? ['', title, ...own.map((voucher) => line(voucher, input.allocateByProject))]
          : [];
      });
      if (!sections.length) return { response: null };
      const title = `Certified payroll, week ending ${input.workWeekEndingDate}`;
      return { response: await pdf([title, client.legalName, ...sections]) };
    }),
  ),
};

function refuseUncertified({ projects }: Client, code: string): void {
  const project = projects.find((project) => project.code === code);
  // An unknown code is refused too, and named by the code for want of a description.
  if (!project?.certifiedPayroll) {
    throw new Refusal(`Project ${project?.description ?? code} has no certified payroll.`);
  }
}

/** A week's share of the pay. */
function line(voucher: Voucher, showsNet: boolean): string {
  // With two weeks per pay, 80 hours are shown as 40 and the amounts are halved likewise.
  const weeks = weeksPerPay(voucher.compensation.payGroup);
  const { earnings, taxes, deductions, netPay } = payTotals(voucher);
  const amount = (total: number) => amountText(total / weeks);
  const hours = sum(voucher.earnings, ({ hoursWorked }) => hoursWorked) / weeks;
  const net = `   taxes ${amount(taxes)}   deductions ${amount(deductions)}   net ${amount(netPay)}`;
  return `${fullName(voucher.employee)}   ${hours} h   ${amount(earnings)}${showsNet ? net : ''}`;
}
