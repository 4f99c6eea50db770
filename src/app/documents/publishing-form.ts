import { computed, inject, linkedSignal } from '@angular/core';
import { disabled, form, required } from '@angular/forms/signals';
import { NgbCalendar } from '@ng-bootstrap/ng-bootstrap/datepicker';
import { draftOf } from '../core/back-office/draft';
import { dayOf, getMMDDYYYY } from '../core/dates/calendar-day';
import { DateFormatter } from '../core/dates/date-formatter';
import { ReportYears } from '../core/dates/report-years';
import { days } from '../core/ui/date-field/days';
import { toldAs } from '../core/ui/field/clashes';
import { joined } from '../core/ui/text/texts';
import type { DocumentTreeRow } from './document-row';
import type { DocumentStore, Publishing } from './document-store';

/**
 * Whether, when and how a document is published. A field that has no meaning yet is disabled, so the
 * form is valid when it can be sent. To be made in an injection context.
 */
export class PublishingForm {
  private readonly reportYears = inject(ReportYears);
  private readonly formatter = inject(DateFormatter);
  private readonly today = inject(NgbCalendar).getToday();

  /** When the employees were told; they can be told again once the document was withdrawn. */
  readonly notifiedOn = linkedSignal(() => getMMDDYYYY(this.row()?.notifiedEmployeeDate));
  /** All of it is one decision. */
  readonly form = form(
    draftOf(
      () => this.row(),
      (row) => ({ publishing: publishingOf(row) }),
    ),
    ({ publishing }) => {
      const { notify, start, end } = publishing;
      const { reports_MinDate, reports_MaxDate } = this.reportYears;
      const isUnpublished = () => !this.fields.publish().value();
      toldAs(
        publishing,
        () => this.store().texts.publish,
        (stored) => (stored.publish ? this.periodOf(stored) || 'Yes' : 'No'),
      );
      disabled(notify, { when: () => isUnpublished() || !!this.notifiedOn() });
      disabled(start, { when: isUnpublished });
      disabled(end, { when: isUnpublished });
      required(start);
      // A period lies within the years of reports.
      days(start, {
        first: ({ valueOf }) =>
          this.store().startsToday ? this.today : valueOf(end) && reports_MinDate,
      });
      days(end, { first: ({ valueOf }) => valueOf(start), last: () => reports_MaxDate });
    },
  );
  readonly value = computed((): Publishing => {
    const { publish, notify, start, end } = this.fields().value();
    return {
      publishToEmployee: publish,
      notifyToEmployee: notify,
      startDate: publish ? this.formatter.format(start) : '',
      endDate: publish ? this.formatter.format(end) : '',
    };
  });

  constructor(
    private readonly store: () => Pick<DocumentStore, 'startsToday' | 'texts'>,
    /** None for a new document. */
    private readonly row: () => DocumentTreeRow | undefined = () => undefined,
  ) {}

  get fields() {
    return this.form.publishing;
  }

  private periodOf({ start, end }: ReturnType<typeof publishingOf>): string {
    return joined(' – ', this.formatter.format(start), this.formatter.format(end));
  }
}

function publishingOf(row?: DocumentTreeRow) {
  const isPublished = !!row?.publishToEmployee;
  return {
    publish: isPublished,
    notify: !!getMMDDYYYY(row?.notifiedEmployeeDate),
    start: isPublished ? dayOf(row.startDate) : null,
    end: isPublished ? dayOf(row.endDate) : null,
  };
}
