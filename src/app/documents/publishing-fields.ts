import { Component, inject, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { NgbCalendar } from '@ng-bootstrap/ng-bootstrap/datepicker';
import { DateField } from '../core/ui/date-field/date-field';
import type { DocumentStore } from './document-store';
import type { PublishingForm } from './publishing-form';

/** The fields of a `PublishingForm`. */
@Component({
  selector: 'app-publishing-fields',
  imports: [DateField, ReactiveFormsModule],
  template: `
    <div class="form-check">
      <input
        id="publish"
        type="checkbox"
        class="form-check-input"
        [formControl]="form().publish"
        (change)="togglePublish()"
      />
      <label for="publish" class="form-check-label">{{ store().texts.publish }}</label>
    </div>
    <div class="form-check">
      <input id="notify" type="checkbox" class="form-check-input" [formControl]="form().notify" />
      <label for="notify" class="form-check-label">
        {{
          form().notifiedOn
            ? store().texts.notified + ' ' + form().notifiedOn
            : store().texts.notify
        }}
      </label>
    </div>
    <div class="row row-cols-sm-2 g-3 mt-0" [title]="yearsHint">
      <div>
        <label for="start" class="form-label">Start Date</label>
        <app-date-field inputId="start" [formControl]="form().start" [min]="earliest()" />
        @if (form().start.touched && form().start.invalid) {
          <div class="invalid-feedback d-block">
            {{ store().startsToday ? 'Choose a day from today on.' : 'Choose a day.' }}
          </div>
        }
      </div>
      <div>
        <label for="end" class="form-label">End Date</label>
        <app-date-field inputId="end" [formControl]="form().end" />
        @if (form().end.touched && form().end.invalid && form().start.valid) {
          <div class="invalid-feedback d-block">Choose a day that isn't before the first.</div>
        }
      </div>
    </div>
  `,
})
export class PublishingFields {
  readonly form = input.required<PublishingForm>();
  readonly store = input.required<DocumentStore>();
  /** The document is stored already; a new one starts without dates whenever it is published. */
  readonly isStored = input(false);

  private readonly today = inject(NgbCalendar).getToday();
  protected readonly yearsHint =
    'The year dropdown in the date picker displays a range of +- 10 years from the current year. ' +
    'To select a year outside of this range, select the first year or last year in the dropdown.';

  protected earliest() {
    return this.store().startsToday ? this.today : undefined;
  }

  protected togglePublish(): void {
    const form = this.form();
    if (!this.isStored() && form.publish.value) {
      form.start.reset();
      form.end.reset();
    }
    if (this.isStored() && !form.publish.value) form.withdrawNotice();
    form.enableFields();
  }
}
