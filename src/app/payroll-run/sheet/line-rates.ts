import { DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { firstValueFrom, map, timeout } from 'rxjs';
import { filled } from '../../core/back-office/filled';
import { accepted, reasonOf } from '../../core/back-office/reply';
import { ownPayRate, paidLines, usualRates, type JobCostLine } from '../run-state/job-cost-lines';
import {
  noPayRate,
  PayrollRequests,
  type PayRate,
  type PayRateQuestion,
} from '../run-state/payroll-requests';
import type { TimesheetRow } from '../run-state/timesheet';
import { TimesheetColumns } from '../run-state/timesheet-columns';
import { amountOf } from '../run-state/totals';

/** Nobody waits longer for a rate, in milliseconds. */
const patience = 10_000;

/**
 * What new and changed lines pay, which only the back office knows. Its answers stay beside the rows, by
 * what was asked: however a row changes meanwhile, each of its lines finds the answer to its own question.
 */
export class LineRates {
  private readonly requests = inject(PayrollRequests);
  private readonly payCodes = inject(TimesheetColumns).payCodes;
  private readonly destroyRef = inject(DestroyRef);
  /** Without a rate where the user goes on with what a line shows */
  private readonly known = signal<ReadonlyMap<string, PayRate | undefined>>(new Map());
  private readonly asked = new Map<string, Promise<string>>();

  /** The row with the rates that are known by now. */
  in(row: TimesheetRow): TimesheetRow {
    const known = this.known();
    const jobCostDetails = row.jobCostDetails.map((line) => {
      const question = questionOf(line, row);
      if (!question || !known.has(question)) return line;
      const rate = known.get(question);
      const answer = rate && {
        effectivePayRate: this.effectiveRateOf(line, rate, row),
        disableBasePayRate: rate.disabledBasePayRate,
      };
      return { ...line, ...answer, isRateDue: false };
    });
    return { ...row, jobCostDetails };
  }

  areKnownIn(row: TimesheetRow): boolean {
    return !this.missingIn(row).length;
  }

  private missingIn(row: TimesheetRow): string[] {
    const questions = paidLines(row).flatMap((line) => questionOf(line, row) ?? []);
    return questions.filter((question) => !this.known().has(question));
  }

  /** Asks for those that the lines of a row lack. Answers with the reasons why they are still missing. */
  async ask(row: TimesheetRow): Promise<string[]> {
    const reasons = this.missingIn(row).map((question) => {
      // On its way already?
      const reason = this.asked.get(question) ?? this.lookUp(question);
      this.asked.set(question, reason);
      return reason;
    });
    return (await Promise.all(reasons)).filter(Boolean);
  }

  private async lookUp(question: string): Promise<string> {
    try {
      const [sent] = JSON.parse(question) as [PayRateQuestion];
      const reply = this.requests
        .getTimeSheetPayRate(sent)
        .pipe(map(accepted), timeout(patience), takeUntilDestroyed(this.destroyRef));
      const body = await firstValueFrom(reply, { defaultValue: undefined });
      if (body) this.learn([question], filled(body.employeePayRate?.[0], noPayRate));
      return '';
    } catch (error) {
      return reasonOf(error);
    } finally {
      this.asked.delete(question);
    }
  }

  /** The lines of a row keep the rates that they show. */
  accept(row: TimesheetRow): void {
    this.learn(this.missingIn(row));
  }

  /** An answer without a rate says that the usual one holds, not that of the former job. */
  private effectiveRateOf(
    line: JobCostLine,
    { effectivePayRate }: PayRate,
    row: TimesheetRow,
  ): number | null | undefined {
    if (effectivePayRate !== '') return amountOf(effectivePayRate);
    const payCode = this.payCodes().find(({ code }) => code === line.payCode);
    const base = ownPayRate(line, row, this.payCodes());
    return payCode ? usualRates(payCode, row, base).effectivePayRate : line.effectivePayRate;
  }

  private learn(questions: string[], rate?: PayRate): void {
    this.known.update((known) => {
      const more = new Map(known);
      for (const question of questions) more.set(question, rate);
      return more;
    });
  }
}

/**
 * As text, by which the answer is found: another one once the employee has got a raise. Rows that are sent by their
 * cells tell no calculated rates.
 */
function questionOf(line: JobCostLine, row: TimesheetRow): string | undefined {
  const isTyped = line.effectivePayRateOverrideFlag;
  if (!row.showPayrates || !row.isByLine) return undefined;
  if (!line.payCode || !line.isRateDue || isTyped) return undefined;
  const question: PayRateQuestion = {
    employeeId: row.id,
    chargeDate: line.chargeDate,
    payCode: line.payCode,
    jobCode: line.positionCode,
    projectCode: line.payProjectCode,
    shift: line.payShiftCode,
    department: line.payDepartmentCode,
    division: line.payDivisionCode,
    location: line.payLocationCode,
    rate: line.payRate ?? '',
  };
  return JSON.stringify([question, row.rate]);
}
