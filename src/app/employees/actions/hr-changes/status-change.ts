/*
 * Shows an employee's current employment status and type and sends a change of the type with its
 * reason and date. The record is read for the chosen employee and feeds both the select boxes and
 * the facts at the top. Saving sends the entries with the checksum of the stored status. After
 * that, isSaved lets the facts show the new type once its date has come, without relying on
 * another read.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { form, FormField, required } from '@angular/forms/signals';
import type { NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import { newRecord } from '../../../core/back-office/back-office';
import { filled } from '../../../core/back-office/filled';
import { replyTo } from '../../../core/back-office/reply';
import { dateOf } from '../../../core/dates/calendar-day';
import { DateFormatter } from '../../../core/dates/date-formatter';
import type { SelectedEmployee } from '../../../core/session/session-fields';
import { DateField } from '../../../core/ui/date-field/date-field';
import { ReadOnlyField } from '../../../core/ui/field/read-only-field';
import { codeOptions } from '../../../core/ui/select-box/options';
import { SelectBox } from '../../../core/ui/select-box/select-box';
import { joined } from '../../../core/ui/text/texts';
import { RecordChange } from '../../change-dialog/record-change';
import { StatusChangeService } from './hr-services';

/**
 * Passed to filled as the defaults for an employee without a stored status, so the code below
 * needs no checks for missing fields. Its shape also serves as the type of a stored status.
 */
const noStatus = {
  employmentStatusDescription: '',
  employmentStatusDate: '',
  employmentTypeDescription: '',
  employmentTypeDate: '',
  recordChecksum: newRecord,
};

interface StatusReply {
  availableEmployeeTypes: { typeCode: string; typeDescription: string }[];
  availableReasonCodes: { reasonCode: string; reasonDescription: string }[];
  employeeEmploymentStatus: (typeof noStatus)[];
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
      [facts]="facts()"
      [form]="form"
      [save]="save"
      (saved)="isSaved.set(true)"
    >
      @for (fact of facts(); track fact.label) {
        <app-read-only-field [label]="fact.label">{{ fact.text }}</app-read-only-field>
      }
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

  /**
   * Gets the input signal itself, not its value: a required input cannot be read yet while the
   * fields are being initialized.
   */
  protected readonly record = replyTo(this.clientEmployee, ({ employeeId, clientId }) =>
    this.service.getEmployeeStatusChangeData<StatusReply>(employeeId, clientId),
  );
  /**
   * Until a reply is there, data() gives nothing, so codeOptions has to be handed undefined.
   */
  protected readonly types = computed(() =>
    codeOptions(this.record.data()?.availableEmployeeTypes, 'typeCode', 'typeDescription'),
  );
  protected readonly reasons = computed(() =>
    codeOptions(this.record.data()?.availableReasonCodes, 'reasonCode', 'reasonDescription'),
  );

  /**
   * Starts empty instead of with the stored type, so each change needs a deliberate choice of
   * type, reason and date.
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

  /**
   * Set by the saved event of the record component, not by save, which only returns the request.
   */
  protected readonly isSaved = signal(false);
  /**
   * Only the first status of the reply counts. Both the facts and the checksum to send come from
   * here.
   */
  private readonly stored = computed(() =>
    filled(this.record.known()?.employeeEmploymentStatus?.[0], noStatus),
  );
  private readonly status = computed(() => {
    const { employmentStatusDescription, employmentStatusDate } = this.stored();
    return asOf(employmentStatusDescription, this.dates.parse(employmentStatusDate));
  });
  /** The new one from its day on, also while it waits for approval. */
  private readonly type = computed(() => {
    const { employmentTypeDescription, employmentTypeDate } = this.stored();
    const { type, date } = this.form().value();
    // The form holds just the code; the matching option supplies the text to show.
    const chosen = this.types().find(({ value }) => value === type);
    // All of this must hold for the new type to show: saved, a known option, and a date not in the
    // future. A change to PT saved on March 1 for March 5 still shows the stored type. The clock
    // is not a signal, so the passing of midnight alone does not renew the result.
    return this.isSaved() && chosen && date && dateOf(date) <= new Date()
      ? asOf(chosen.text, date)
      : asOf(employmentTypeDescription, this.dates.parse(employmentTypeDate));
  });

  /**
   * Used twice: the template draws a field for each fact, and the record component gets the same
   * list.
   */
  protected readonly facts = computed(() => [
    { label: 'Current Employment Status', text: this.status() },
    { label: 'Current Employment Type', text: this.type() },
  ]);

  protected readonly save = () => {
    const { employeeId, clientId } = this.clientEmployee();
    const { type, reason, date } = this.form().value();
    // The checksum is the one read with the status, or newRecord when the employee has none
    // stored.
    return this.service.setEmployeeStatusChangeData({
      employeeId,
      clientId,
      employmentTypeCode: type,
      reasonCode: reason,
      effectiveDate: this.dates.format(date),
      recordChecksum: this.stored().recordChecksum,
    });
  };
}

/**
 * Turns 'Active' and March 5, 2024 into 'Active as of March 5, 2024'. Without a date only the
 * description remains, and with neither the dash keeps the field from looking blank.
 */
function asOf(description: string, date: NgbDateStruct | null): string {
  // The locale is fixed, so the date reads the same whatever language the browser uses.
  const day = date && dateOf(date).toLocaleDateString('en-US', { dateStyle: 'long' });
  return joined(' ', description, day && `as of ${day}`) || '–';
}
