import { Component, inject, input, output } from '@angular/core';
import { I18 } from '../../core/i18n/i18';
import { ReportChoice } from './report-choice';
import type { yearReport } from './year-report';

/** The year that a page shows: `<app-year-choice [report]="report" />` for a `yearReport`. */
@Component({
  selector: 'app-year-choice',
  imports: [ReportChoice],
  template: `
    <app-report-choice
      [label]="i18.comp_paystub_compensation().txt_year"
      [placeholder]="i18.comp_common().txt_sel_yr"
      [options]="report().years()"
      [(value)]="report().year"
      [canRun]="report().canRun()"
      (picked)="picked.emit()"
      (run)="report().run()"
    />
  `,
})
export class YearChoice {
  readonly report =
    input.required<Pick<ReturnType<typeof yearReport>, 'years' | 'year' | 'canRun' | 'run'>>();
  /** Also when the same year is chosen again. */
  readonly picked = output();

  protected readonly i18 = inject(I18);
}
