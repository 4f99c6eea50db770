import { Component, computed, effect, inject, input, output, viewChild } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import type { NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import { replyTo } from '../../core/back-office/reply';
import { GlobalDisplayMessage } from '../../core/messages/global-display-message';
import { AuthService } from '../../core/session/auth-service';
import { DateField } from '../../core/ui/date-field/date-field';
import { DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { SelectBox } from '../../core/ui/select-box/select-box';
import { askBeforeLeaving } from '../../core/unsaved-work/unsaved-work';
import { ClientEmployeePayrateService } from '../../employees/client-employee-payrate-service';
import type { Roster } from '../run-state/batches';
import {
  offCyclePayPeriods,
  type OffCyclePayPeriod,
  type OffCycleRoster,
} from '../run-state/off-cycle';
import { PayrollService } from '../run-state/payroll-service';

const required = <T>(value: T) =>
  new FormControl(value, { nonNullable: true, validators: Validators.required });

/**
 * Asks for a payroll outside the schedule. The opener sends the request and tells through the run
 * state what became of it, so that the form stays as it is when the back office refuses.
 */
@Component({
  selector: 'app-payroll-run-off-cycle-batch',
  imports: [DateField, DialogFrame, GlobalDisplayMessage, ReactiveFormsModule, SelectBox],
  templateUrl: './off-cycle-batch.html',
})
export class OffCycleBatch {
  private readonly authService = inject(AuthService);
  private readonly clientEmployeePayrateService = inject(ClientEmployeePayrateService);
  private readonly payrollService = inject(PayrollService);
  protected readonly dialog = inject(DialogHandle);

  readonly roster = input.required<Roster>();
  readonly saveEvent = output<OffCycleRoster>();

  protected readonly message = this.payrollService.displayOffCycleModalAlertMessage;
  protected readonly isHeld = this.payrollService.disabledOffCycleModalConfirmBtn;
  protected readonly isCreated = computed(() => this.message.messageType() === 'success');

  protected readonly form = new FormGroup({
    description: required(''),
    checkDate: required<NgbDateStruct | null>(null),
    startDate: required<NgbDateStruct | null>(null),
    endDate: required<NgbDateStruct | null>(null),
    frequency: required<OffCyclePayPeriod | null>(null),
    employees: required<string[]>([]),
  });
  protected readonly dates = [
    { name: 'checkDate', label: 'Pay Date', width: 'col-12' },
    { name: 'startDate', label: 'Period Start Date', width: 'col-sm-6' },
    { name: 'endDate', label: 'Period End Date', width: 'col-sm-6' },
  ];
  protected readonly dateTooltip =
    'The year dropdown in the date picker displays a range of +- 10 years from the current year.\n' +
    'To select a year outside of this range, select the first year or last year in the dropdown.';
  protected readonly payPeriods = Object.keys(offCyclePayPeriods).map((name) => ({
    value: name,
    text: name,
  }));

  private readonly employeeReply = replyTo(
    () => this.authService.getToken() ?? undefined,
    () => this.clientEmployeePayrateService.getEmployeeListDetails(),
  );
  protected readonly employees = computed(() =>
    (this.employeeReply.data()?.availableEmployees ?? []).map(({ employeeId, employeeName }) => ({
      value: employeeId,
      text: employeeName,
    })),
  );
  private readonly selected = toSignal(this.form.controls.employees.valueChanges, {
    initialValue: [],
  });
  protected readonly selectedText = computed(() => {
    const count = this.selected().length;
    return `${count} Employee${count === 1 ? '' : 's'} Selected`;
  });
  private readonly employeeList = viewChild.required<SelectBox<string>>('employeeList');

  constructor() {
    askBeforeLeaving(() => this.form.dirty && !this.isCreated());
    this.payrollService.displayOffCycleModalAlertMessage.resetGlobalMessage();
    effect(() => {
      const refusal = this.employeeReply.message();
      if (refusal) {
        this.message.setGlobalMessage(true, refusal.type, refusal.text);
      }
    });
    // With everybody chosen there is nothing left to choose.
    this.form.controls.employees.valueChanges.pipe(takeUntilDestroyed()).subscribe((employees) => {
      if (employees.length === this.employees().length) this.employeeList().open.set(false);
    });
  }

  protected confirm(): void {
    if (this.form.invalid || this.isHeld()) return;
    const { id, batchNumber, status, statusCode, cutoffDate, cutoffTime, payGroup } = this.roster();
    const form = this.form.getRawValue();
    this.saveEvent.emit({
      ...{ id, batchNumber, status, statusCode, cutoffDate, cutoffTime, payGroup },
      description: form.description,
      location: form.description,
      checkDate: form.checkDate!,
      startDate: form.startDate!,
      endDate: form.endDate!,
      frequency: form.frequency!,
      employees: form.employees,
      payRateShow: false,
      isOffCycle: true,
    });
  }
}
