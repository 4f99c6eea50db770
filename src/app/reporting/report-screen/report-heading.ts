import { Location } from '@angular/common';
import { Component, computed, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { getMMDDYYYY } from '../../core/dates/calendar-day';
import { PageHeading } from '../../core/page/page-heading';
import { Icon } from '../../core/ui/icon/icon';
import type { ReportDefinition } from './report';
import { ReportEntry } from './report-entry';

type Parent = ReportDefinition<Record<never, never>, unknown, object>['parent'];

/** The name of a report, where it belongs, when it was run, and the way back. */
@Component({
  selector: 'app-report-heading',
  imports: [Icon, PageHeading],
  template: `
    <app-page-heading
      [text]="title()"
      [note]="generated() && 'Report generated on ' + generated()"
      [parent]="shownParent()"
      (back)="goToBack()"
    >
      @if (parent() !== null) {
        <button type="button" class="btn btn-sm btn-outline-primary" (click)="goToBack()">
          <app-icon name="arrow-left" /> BACK
        </button>
      }
    </app-page-heading>
  `,
})
export class ReportHeading {
  private readonly location = inject(Location);
  private readonly router = inject(Router);
  private readonly entry = new ReportEntry();

  readonly title = input.required<string>();
  readonly generated = input('');
  /** As its definition has it. */
  readonly parent = input<Parent>();

  protected readonly shownParent = computed(() => {
    const parent = this.parent();
    if (this.entry.isForEmployee || parent === null) return undefined;
    return {
      name: this.entry.isPayrollApproval ? 'Payroll Review' : (parent?.name ?? 'Reports'),
      parent: parent?.parent,
    };
  });

  protected goToBack(): void {
    const parent = this.parent();
    if (this.entry.isPayrollApproval) {
      this.router.navigate(['/client/payroll/run/payroll-approval'], {
        queryParams: { source: 'payrollApprovalReports' },
      });
    } else if (parent) {
      this.router.navigateByUrl(parent.url);
    } else if (!this.entry.isForEmployee) {
      // A report opened in a new tab has nothing behind it.
      if (history.length > 1) this.location.back();
      else this.router.navigateByUrl('/client/reports/reports-listing');
    } else if (this.entry.employeeId()) {
      const employee = `/client/employees/employee/${this.entry.employeeId()}`;
      this.router.navigateByUrl(`${employee}/details/employeeReports`);
    }
  }
}

export function generatedNow(): string {
  return `${getMMDDYYYY(new Date())}, ${new Date().toLocaleTimeString()}`;
}
