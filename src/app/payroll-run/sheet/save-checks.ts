import { DestroyRef, inject, type WritableSignal } from '@angular/core';
import { linesOf } from '../../core/back-office/reply';
import { defaultText } from '../../core/messages/display-alert-message-service';
import { Dialog } from '../../core/ui/dialog/dialog';
import { isValidJobCostingData, lacksPayCode } from '../run-state/job-cost-lines';
import type { TimesheetRow } from '../run-state/timesheet';
import { LineRates } from './line-rates';
import { showStatus } from './status-list';

type Rows = readonly TimesheetRow[];

/**
 * What has to be right before rows are sent: their lines are complete, and it is known what these pay. Where
 * something is missing the user is told, and finds the lines of that employee open.
 */
export class SaveChecks {
  private readonly dialog = inject(Dialog);
  private readonly destroyRef = inject(DestroyRef);
  readonly rates = new LineRates();

  constructor(private readonly opened: WritableSignal<Rows>) {}

  /** Waits for rates. The rows are taken anew each time: they may change meanwhile. */
  async arePassed(rows: () => Rows, alsoBy = () => true): Promise<boolean> {
    while (this.areComplete(rows()) && alsoBy()) {
      const unrated = this.unratedOf(rows());
      if (!unrated.length) return true;
      const reasons = (await Promise.all(unrated.map((row) => this.rates.ask(row)))).flat();
      if (this.destroyRef.destroyed) return false;
      if (reasons.length && !(await this.acceptRates(this.unratedOf(rows()), reasons)))
        return false;
    }
    return false;
  }

  areComplete(rows: Rows): boolean {
    // Whether a line needs a base rate comes with its rate.
    const incomplete = rows.filter(
      (row) => this.rates.areKnownIn(row) && !isValidJobCostingData(this.rates.in(row)),
    );
    if (incomplete.length) {
      const [{ employeeName }, ...others] = incomplete;
      const more = others.length ? ` ${others.length} other employee(s) have the same issue.` : '';
      this.opened.set(incomplete.slice(0, 1));
      showStatus(
        this.dialog,
        `Employee ${employeeName} has invalid job costing data. Please correct or remove incomplete entries in order to save.${more}`,
      );
      return false;
    }
    const withoutPayCode = rows.find(lacksPayCode);
    if (!withoutPayCode) return true;
    this.opened.set([withoutPayCode]);
    this.dialog.confirm({
      title: 'Notice - Missing Paycode',
      message: `Please select a pay code for employee ${withoutPayCode.employeeName}.`,
      buttons: ['Ok'],
      closable: true,
    });
    return false;
  }

  unratedOf(rows: Rows): Rows {
    return rows.filter((row) => !this.rates.areKnownIn(row));
  }

  /** Whether hours may be paid at rates that the back office didn't confirm is for the user to say. */
  private async acceptRates(rows: Rows, reasons: string[]): Promise<boolean> {
    if (!rows.length) return true;
    const names = rows.map(({ employeeName }) => employeeName).join('; ');
    await this.dialog.afterEntry();
    const answer = await this.dialog.confirm({
      title: 'Notice - Pay Rates',
      message: linesOf([
        `The pay rates of ${names} could not be loaded.`,
        ...reasons.filter((reason) => reason !== defaultText),
        'Do you want to go on with the rates that the lines show?',
      ]),
      buttons: ['No', 'Yes'],
      size: 'md',
    });
    if (answer !== 'Yes') {
      this.opened.set(rows.slice(0, 1));
      return false;
    }
    for (const row of rows) this.rates.accept(row);
    return true;
  }
}
