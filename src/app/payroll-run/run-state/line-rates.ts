import { DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { firstValueFrom, map, timeout } from 'rxjs';
import { filled } from '../../core/back-office/filled';
import { accepted, reasonOf } from '../../core/back-office/reply';
import type { JobCostLine } from './job-cost-lines';
import { noPayRate, PayrollRequests, type PayRate, type PayRateQuestion } from './payroll-requests';
import type { TimesheetRow } from './timesheet';
import { amountOf } from './totals';

/** Nobody waits longer for a rate, in milliseconds. */
const patience = 10_000;

/**
 * What new and changed lines pay, which only the back office knows. Its answers stay beside the rows, by
 * what was asked: however a row changes meanwhile, each of its lines finds the answer to its own question.
 */
export class LineRates {
  private readonly requests = inject(PayrollRequests);
  private readonly destroyRef = inject(DestroyRef);
  private readonly known = signal<ReadonlyMap<string, PayRate>>(new Map());
  private readonly asked = new Map<string, Promise<string>>();

  /** The row with the rates that are known by now. */
  in(row: TimesheetRow): TimesheetRow {
    const known = this.known();
    const jobCostDetails = row.jobCostDetails.map((line) => {
      const question = questionOf(line, row);
      const rate = question && known.get(question);
      return rate ? { ...line, ...ratesOf(rate), isRateDue: false } : line;
    });
    return { ...row, jobCostDetails };
  }

  areKnownIn(row: TimesheetRow): boolean {
    return !this.missingIn(row).length;
  }

  private missingIn(row: TimesheetRow): string[] {
    const questions = row.jobCostDetails.flatMap((line) => questionOf(line, row) ?? []);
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
      const reply = this.requests
        .getTimeSheetPayRate(JSON.parse(question) as PayRateQuestion)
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

  private learn(questions: string[], rate = noPayRate): void {
    this.known.update((known) => {
      const more = new Map(known);
      for (const question of questions) more.set(question, rate);
      return more;
    });
  }
}

/** As text, by which the answer is found */
function questionOf(line: JobCostLine, row: TimesheetRow): string | undefined {
  const isTyped = line.effectivePayRateOverrideFlag;
  if (!row.showPayrates || !line.payCode || !line.isRateDue || isTyped) return undefined;
  return JSON.stringify({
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
  } satisfies PayRateQuestion);
}

/** Without a rate in the answer the line keeps the one that it has. */
function ratesOf({ effectivePayRate, disabledBasePayRate }: PayRate): Partial<JobCostLine> {
  if (effectivePayRate === '') return {};
  return {
    effectivePayRate: amountOf(effectivePayRate),
    disableBasePayRate: disabledBasePayRate,
  };
}
