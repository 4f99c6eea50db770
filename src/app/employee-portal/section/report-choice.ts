import { Component, inject, input, model, output } from '@angular/core';
import { I18 } from '../../core/i18n/i18';
import { SelectBox, type SelectOption } from '../../core/ui/select-box/select-box';
import { FilterBar } from '../../reporting/report-screen/filter-bar';

/**
 * What a page of the employee is to show, and the button that shows it.
 *
 *     <app-report-choice [label]="texts().txt_docket" [options]="dockets()" [(value)]="docket"
 *       [canRun]="canRun()" (run)="run()" />
 */
@Component({
  selector: 'app-report-choice',
  imports: [FilterBar, SelectBox],
  template: `
    <app-filter-bar [label]="label()">
      <app-select-box
        [label]="label()"
        [placeholder]="placeholder()"
        [options]="options() ?? []"
        [disabled]="!options()?.length"
        [(value)]="value"
        (picked)="picked.emit()"
      />
      <button type="button" class="btn btn-primary" [disabled]="!canRun()" (click)="run.emit()">
        {{ texts().txt_view_rep }}
      </button>
    </app-filter-bar>
  `,
  styles: `
    app-select-box {
      flex: 0 1 var(--choice-width, 10rem);
    }
  `,
})
export class ReportChoice<Choice> {
  readonly label = input.required<string>();
  readonly placeholder = input('');
  readonly options = input.required<readonly SelectOption<Choice>[] | undefined>();
  readonly value = model<Choice | null>(null);
  readonly canRun = input.required<boolean>();
  readonly run = output();
  /** Also when the same entry is chosen again. */
  readonly picked = output();

  protected readonly texts = inject(I18).comp_common;
}
