/*
 * Shows a report's title with the time of its run, and takes the user back to where the report
 * belongs. Both the parent shown and the way back depend on where the report was opened, as
 * ReportEntry tells it, and on the parent input. In that input null means no parent and no button,
 * undefined the usual list of reports, and 'the page before' a step back in the history.
 */
import { Location } from '@angular/common';
import { Component, computed, inject, input } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { getMMDDYYYY } from '../../core/dates/calendar-day';
import { PageHeading } from '../../core/page/page-heading';
import { Icon } from '../../core/ui/icon/icon';
import { SAY } from '../../core/ui/words';
import type { ReportParent } from './report';
import { ReportEntry } from './report-entry';

/** The name of a report, where it belongs, when it was run, and the way back. */
@Component({
  selector: 'app-report-heading',
  imports: [Icon, PageHeading],
  template: `
    <app-page-heading
      [text]="say(title())"
      [note]="generated() && say('Report generated on {{time}}', { time: generated() })"
      [parent]="shownParent()"
      (back)="goToBack()"
    >
      @if (parent() !== null) {
        <button type="button" class="btn btn-sm btn-outline-primary" (click)="goToBack()">
          <app-icon name="arrow-left" /> {{ say('BACK') }}
        </button>
      }
    </app-page-heading>
  `,
})
export class ReportHeading {
  private readonly location = inject(Location);
  private readonly route = inject(ActivatedRoute);
  private readonly router = inject(Router);
  private readonly entry = new ReportEntry();
  protected readonly say = inject(SAY);

  readonly title = input.required<string>();
  readonly generated = input('');
  /** As its definition has it. */
  readonly parent = input<ReportParent | 'the page before' | null>();

  /**
   * 'the page before' has no name or address, so it is treated as undefined here: the heading then
   * names "Reports", and goToBack() has to ask parent() itself.
   */
  private readonly ownParent = computed(() => {
    const parent = this.parent();
    return parent === 'the page before' ? undefined : parent;
  });
  protected readonly shownParent = computed(() => {
    const parent = this.ownParent();
    if (this.entry.isForEmployee || parent === null) return undefined;
    return {
      name: this.entry.isPayrollApproval ? 'Payroll Review' : this.say(parent?.name ?? 'Reports'),
      parent: parent?.parent,
    };
  });

  /**
   * The order decides: payroll approval wins over a parent of the report's own, and that parent
   * over the browser's history.
   */
  protected goToBack(): void {
    const { isForEmployee, isPayrollApproval } = this.entry;
    const parent = this.ownParent();
    if (isPayrollApproval) {
      this.router.navigate(['/client/payroll/run/payroll-approval'], {
        queryParams: { source: 'payrollApprovalReports' },
      });
    } else if (parent) {
      this.router.navigateByUrl(parent.url);
    } else if ((!isForEmployee || this.parent()) && history.length > 1) {
      // In an employee's details this needs a parent input, here 'the page before'; without one
      // the last branch goes up one level in the route.
      this.location.back();
    } else if (!isForEmployee) {
      // A report opened in a new tab has nothing behind it.
      this.router.navigateByUrl('/client/reports/reports-listing');
    } else {
      this.router.navigate(['..'], { relativeTo: this.route });
    }
  }
}

/**
 * Local time of the browser, written the US way whatever its language.
 */
export function generatedNow(): string {
  return `${getMMDDYYYY(new Date())}, ${new Date().toLocaleTimeString('en-US')}`;
}
