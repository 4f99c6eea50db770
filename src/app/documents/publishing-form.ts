import { computed, inject, signal } from '@angular/core';
import { disabled, form, required, validate } from '@angular/forms/signals';
import { NgbCalendar, type NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import { dayOf, getMMDDYYYY } from '../core/dates/calendar-day';
import { DateFormatter } from '../core/dates/date-formatter';
import { ReportYears } from '../core/dates/report-years';
import { days } from '../core/ui/date-field/days';
import type { DocumentTreeRow } from './document-row';
import type { Publishing } from './document-store';

const unpublished = {
  publish: false,
  notify: false,
  start: null as NgbDateStruct | null,
  end: null as NgbDateStruct | null,
};

/**
 * Whether, when and how a document is published. A field that has no meaning yet is disabled, so the
 * form is valid when it can be sent. To be made in an injection context.
 */
export class PublishingForm {
  private readonly reportYears = inject(ReportYears);
  private readonly formatter = inject(DateFormatter);
  private readonly today = inject(NgbCalendar).getToday();

  /** When the employees were told; they can be told again once the document was withdrawn. */
  readonly notifiedOn = signal('');
  private readonly publishing = signal(unpublished);
  readonly fields = form(this.publishing, ({ notify, start, end }) => {
    const isUnpublished = () => !this.publishing().publish;
    disabled(notify, { when: () => isUnpublished() || !!this.notifiedOn() });
    disabled(start, { when: isUnpublished });
    disabled(end, { when: isUnpublished });
    required(start, { message: 'Choose a day.' });
    days(start, { first: () => (this.startsToday() ? this.today : null) });
    validate(end, ({ value, valueOf }) =>
      value() && this.reportYears.compareNgDates(valueOf(start), value()) > 0
        ? { kind: 'period', message: 'Choose a day that is not before the first.' }
        : undefined,
    );
  });
  readonly value = computed((): Publishing => {
    const { publish, notify, start, end } = this.publishing();
    return {
      publishToEmployee: publish,
      notifyToEmployee: notify,
      startDate: publish ? this.formatter.format(start) : '',
      endDate: publish ? this.formatter.format(end) : '',
    };
  });

  constructor(private readonly startsToday = () => false) {}

  /** Takes over how a document is published now. */
  read(row: DocumentTreeRow): void {
    const isPublished = !!row.publishToEmployee;
    this.notifiedOn.set(getMMDDYYYY(row.notifiedEmployeeDate));
    this.fields().reset({
      publish: isPublished,
      notify: !!this.notifiedOn(),
      start: isPublished ? dayOf(row.startDate) : null,
      end: isPublished ? dayOf(row.endDate) : null,
    });
    // A first day that has passed must be chosen anew, and shows it.
    this.fields.start().markAsTouched();
  }
}
