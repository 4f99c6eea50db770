/*
 * Shows an employee's stored employment status and type, and collects a new type, a reason and a
 * date to send. One reply, read for the selected employee, supplies the two read-only texts, the
 * options of both boxes and the checksum for saving. The surrounding dialog gets the record, the
 * form and the save function. Its saved event sets a flag, and from then on the type text may come
 * from the form instead of the reply.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { form, FormField, required } from '@angular/forms/signals';
import type { NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import { replyTo } from '../../core/back-office/reply';
import { dateOf } from '../../core/dates/calendar-day';
import { DateFormatter } from '../../core/dates/date-formatter';
import type { SelectedEmployee } from '../../core/session/session-fields';
import { DateField } from '../../core/ui/date-field/date-field';
import { ReadOnlyField } from '../../core/ui/field/read-only-field';
import { codeOptions } from '../../core/ui/select-box/options';
import { SelectBox } from '../../core/ui/select-box/select-box';
import { RecordChange } from '../change-dialog/record-change';
import { StatusChangeService } from './hr-services';

interface StatusReply {
  availableEmployeeTypes: { typeCode: string; typeDescription: string }[];
  availableReasonCodes: { reasonCode: string; reasonDescription: string }[];
  employeeEmploymentStatus: {
    employmentStatusDescription: string;
    employmentStatusDate: string;
    employmentTypeDescription: string;
    employmentTypeDate: string;
    recordChecksum: string;
  }[];
}

@Component({
  selector: 'app-employee-status-change',
  imports: [DateField, FormField, ReadOnlyField, RecordChange, SelectBox],
  template: `
    <app-record-change
      action="Status Change"
      changesSearch
      [approvals]="{ ST: 'Status change' }"
      [employee]="clientEmployee()"
      [record]="record"
      [form]="form"
      [save]="save"
      (saved)="isSaved.set(true)"
    >
      <app-read-only-field label="Current Employment Status">{{ status() }}</app-read-only-field>
      <app-read-only-field label="Current Employment Type">{{ type() }}</app-read-only-field>
      <app-select-box
        label="Employment Type"
        placeholder="Please select an Option"
        [options]="types()"
        [formField]="form.type"
      />
      <app-select-box
        label="Reason Code"
        placeholder="Please select an Option"
        [options]="reasons()"
        [formField]="form.reason"
      />
      <app-date-field label="Status Type Date" [formField]="form.date" />
    </app-record-change>
  `,
})
export class StatusChange {
  readonly clientEmployee = input.required<SelectedEmployee>();

  private readonly service = inject(StatusChangeService);
  private readonly dates = inject(DateFormatter);

  protected readonly record = replyTo(this.clientEmployee, ({ employeeId, clientId }) =>
    this.service.getEmployeeStatusChangeData<StatusReply>(employeeId, clientId),
  );
  protected readonly types = computed(() =>
    codeOptions(this.record.data()?.availableEmployeeTypes, 'typeCode', 'typeDescription'),
  );
  protected readonly reasons = computed(() =>
    codeOptions(this.record.data()?.availableReasonCodes, 'reasonCode', 'reasonDescription'),
  );

  /**
   * The fields start at null rather than at the stored values, so nothing is preselected and the
   * user has to fill in all three to satisfy the rules below.
   */
  protected readonly form = form(
    signal({
      type: null as string | null,
      reason: null as string | null,
      date: null as NgbDateStruct | null,
    }),
    (change) => {
      required(change.type);
      required(change.reason);
      required(change.date);
    },
  );

  protected readonly isSaved = signal(false);
  /**
   * Just the first entry counts. Before the reply, or with an empty list, this is undefined and
   * the texts have nothing stored to show.
   */
  private readonly stored = computed(() => this.record.data()?.employeeEmploymentStatus[0]);
  protected readonly status = computed(() => {
    const stored = this.stored();
    return (
      stored &&
      asOf(stored.employmentStatusDescription, this.dates.parse(stored.employmentStatusDate))
    );
  });
  /** The new one from its day on, also while it waits for approval. */
  protected readonly type = computed(() => {
    const stored = this.stored();
    const { type, date } = this.form().value();
    const chosen = this.types()?.find(({ value }) => value === type);
    // The flag is tested first because the date may still be null before a save; both assertions
    // rely on a saved form being complete. After a save on March 10 for March 15 the date lies
    // ahead of now, so the stored type stays; with March 5 the chosen one appears at once.
    if (this.isSaved() && dateOf(date!) <= new Date()) return asOf(chosen!.text, date);
    return (
      stored && asOf(stored.employmentTypeDescription, this.dates.parse(stored.employmentTypeDate))
    );
  });

  /**
   * As an arrow function it keeps this when the dialog calls it. The reply must hold a status
   * entry by then, because the checksum read with that entry goes back with the change.
   */
  protected readonly save = () => {
    const { employeeId, clientId } = this.clientEmployee();
    const { type, reason, date } = this.form().value();
    return this.service.setEmployeeStatusChangeData({
      employeeId,
      clientId,
      employmentTypeCode: type,
      reasonCode: reason,
      effectiveDate: this.dates.format(date),
      recordChecksum: this.stored()!.recordChecksum,
    });
  };
}

/**
 * Full Time with the date March 5, 2024 becomes "Full Time as of March 5, 2024"; without a date
 * the description stands alone.
 */
function asOf(description: string, date: NgbDateStruct | null): string {
  return date
    ? `${description} as of ${dateOf(date).toLocaleDateString('en-US', { dateStyle: 'long' })}`
    : description;
}
