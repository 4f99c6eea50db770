import { inject } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import type { NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import { DateFormatter } from '../core/dates/date-formatter';
import { getMMDDYYYY } from '../core/dates/calendar-day';
import { ReportYears } from '../core/dates/report-years';
import type { DocumentTreeRow } from './document-row';
import type { Publishing } from './document-store';

/**
 * Whether, when and how a document is published. A field that has no meaning yet is disabled, so the
 * form is valid when it can be sent. To be made in an injection context.
 */
export class PublishingForm {
  private readonly reportYears = inject(ReportYears);
  private readonly formatter = inject(DateFormatter);

  readonly publish = new FormControl(false, { nonNullable: true });
  readonly notify = new FormControl(false, { nonNullable: true });
  readonly start = new FormControl<NgbDateStruct | null>(null, ({ value }) =>
    value ? null : { required: true },
  );
  readonly end = new FormControl<NgbDateStruct | null>(null, ({ value }) =>
    value && this.reportYears.compareNgDates(this.start.value, value) > 0 ? { period: true } : null,
  );
  readonly group = new FormGroup({
    publish: this.publish,
    notify: this.notify,
    start: this.start,
    end: this.end,
  });

  /** When the employees were told; they can be told again once the document was withdrawn. */
  notifiedOn = '';

  constructor() {
    this.start.valueChanges.subscribe(() => this.end.updateValueAndValidity());
    this.enableFields();
  }

  /** Takes over how a document is published now. */
  read(row: DocumentTreeRow): void {
    this.notifiedOn = getMMDDYYYY(row.notifiedEmployeeDate);
    this.group.setValue({
      publish: !!row.publishToEmployee,
      notify: !!this.notifiedOn,
      start: row.publishToEmployee ? this.readDay(row.startDate) : null,
      end: row.publishToEmployee ? this.readDay(row.endDate) : null,
    });
    // A first day that has passed must be chosen anew, and shows it.
    this.start.markAsTouched();
    this.enableFields();
  }

  withdrawNotice(): void {
    this.notifiedOn = '';
    this.notify.setValue(false);
  }

  enableFields(): void {
    const isPublished = this.publish.value;
    for (const field of [this.start, this.end]) setEnabled(field, isPublished);
    setEnabled(this.notify, isPublished && !this.notifiedOn);
  }

  value(): Publishing {
    const { publish, notify, start, end } = this.group.getRawValue();
    return {
      publishToEmployee: publish,
      notifyToEmployee: notify,
      startDate: publish ? this.formatter.format(start) : '',
      endDate: publish ? this.formatter.format(end) : '',
    };
  }

  private readDay(text?: string): NgbDateStruct | null {
    const day = getMMDDYYYY(text);
    return day ? this.formatter.parse(day) : null;
  }
}

function setEnabled(field: FormControl, isEnabled: boolean): void {
  if (isEnabled) field.enable();
  else field.disable();
}
