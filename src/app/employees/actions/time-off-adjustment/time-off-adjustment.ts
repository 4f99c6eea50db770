/*
 * Shows the dialog that adds hours to an employee's time off register or takes them away. The
 * registers are loaded for the given employee, and that one reply feeds both the options of the
 * select box and the limits of the effective date. `app-record-change` receives the form, the
 * loaded record and `save`, which turns the form's value into the request.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { form, FormField, required } from '@angular/forms/signals';
import type { NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import { replyTo } from '../../../core/back-office/reply';
import { DateFormatter } from '../../../core/dates/date-formatter';
import { ReportYears } from '../../../core/dates/report-years';
import type { SelectedEmployee } from '../../../core/session/session-fields';
import { DateField } from '../../../core/ui/date-field/date-field';
import { days } from '../../../core/ui/date-field/days';
import { NumberField } from '../../../core/ui/field/number-field';
import { TextField } from '../../../core/ui/field/text-field';
import { codeOptions } from '../../../core/ui/select-box/options';
import { SelectBox } from '../../../core/ui/select-box/select-box';
import { reasonsAsSentences } from '../../change-dialog/change-calls';
import { RecordChange } from '../../change-dialog/record-change';
import { ClientEmpPtoRegAdjService } from './client-emp-pto-reg-adj-service';

interface RegistersReply {
  availablePtoRegisterTypes: {
    ptoRegisterType: string;
    ptoRegisterDescription: string;
    currentRegisterYearEndDate: string;
  }[];
}

@Component({
  selector: 'app-employee-payroll-pto-register-adjustments',
  imports: [DateField, FormField, NumberField, RecordChange, SelectBox, TextField],
  template: `
    <app-record-change
      action="Adjust Time Off Register"
      isNew
      [closeAfter]="3000"
      [employee]="clientEmployee()"
      [record]="registers"
      [form]="form"
      [save]="save"
    >
      <app-select-box
        label="Register Type"
        placeholder="Select Register Type"
        [options]="types()"
        [formField]="form.registerType"
      />
      <app-date-field label="Effective Date" [formField]="form.effectiveDate" />
      <app-number-field
        takesMinus
        label="Accrued Hours"
        [hint]="hint"
        [formField]="form.accruedHours"
      />
      <app-number-field
        takesMinus
        label="Carry Over Hours"
        [hint]="hint"
        [formField]="form.carryOverHours"
      />
      <app-date-field label="Accrued Thru Date" [formField]="form.accruedThruDate" />
      <app-text-field label="Comment" [rows]="3" [formField]="form.comment" />
    </app-record-change>
  `,
})
export class TimeOffAdjustment {
  readonly clientEmployee = input.required<SelectedEmployee>();

  private readonly service = inject(ClientEmpPtoRegAdjService);
  private readonly dates = inject(DateFormatter);
  /**
   * The lower limit of the effective date, used just for registers that have a year end.
   */
  private readonly firstDay = inject(ReportYears).reports_MinDate;

  protected readonly hint =
    'Added to the hours in the register; a negative number, such as -8, takes hours away';
  protected readonly registers = replyTo(this.clientEmployee, ({ employeeId, clientId }) =>
    this.service.getEmployeePtoRegisterAdjustments<RegistersReply>(employeeId, clientId),
  );
  /**
   * Follows the reply: until it arrives, `codeOptions` is given undefined instead of a list.
   */
  protected readonly types = computed(() => {
    const registers = this.registers.data()?.availablePtoRegisterTypes;
    return codeOptions(registers, 'ptoRegisterType', 'ptoRegisterDescription');
  });

  /**
   * Null stands for a field without an entry. The three required fields begin that way, so a new
   * form is invalid until they are filled.
   */
  protected readonly form = form(
    signal({
      registerType: null as string | null,
      effectiveDate: null as NgbDateStruct | null,
      accruedHours: null as number | null,
      carryOverHours: null as number | null,
      accruedThruDate: null as NgbDateStruct | null,
      comment: '',
    }),
    (adjustment) => {
      required(adjustment.registerType, { message: 'Register Type is required' });
      required(adjustment.effectiveDate, { message: 'Effective Date is required' });
      required(adjustment.accruedHours, { message: 'Accrued Hours is required' });
      // A register without years takes any day.
      days(adjustment.effectiveDate, {
        // With a year end of 06/30/2025 the days run from `firstDay` to that date. Without one
        // both limits are null. `valueOf` ties them to the register type, so choosing another
        // register checks the day again.
        first: ({ valueOf }) => this.yearEnd(valueOf(adjustment.registerType)) && this.firstDay,
        last: ({ valueOf }) => this.yearEnd(valueOf(adjustment.registerType)),
      });
    },
  );

  /**
   * Gives null while the registers are loading, when no type is chosen and when the register has
   * no year end. In each of these cases the day has no limits, so the required register type is
   * what holds the form back.
   */
  private yearEnd(registerType: string | null): NgbDateStruct | null {
    const types = this.registers.data()?.availablePtoRegisterTypes;
    const register = types?.find(({ ptoRegisterType }) => ptoRegisterType === registerType);
    return this.dates.parse(register?.currentRegisterYearEndDate);
  }

  /**
   * An arrow function, because the template hands it over as a value and it must keep its `this`.
   */
  protected readonly save = () => {
    const { employeeId, clientId } = this.clientEmployee();
    const adjustment = this.form().value();
    const { registerType, accruedHours, carryOverHours, comment } = adjustment;
    // Carry over hours tell three cases apart: an entered 5 is sent as 5, a field never touched as
    // empty text, and one that was edited and then cleared as null. An entered 0 stays 0, because
    // `??` replaces just null and undefined.
    return this.service
      .setEmployeePtoRegisterAdjustments({
        employeeId,
        clientId,
        effectiveDate: this.dates.format(adjustment.effectiveDate),
        ptoRegisterType: registerType,
        accruedHours,
        carryOverHours: carryOverHours ?? (this.form.carryOverHours().dirty() ? null : ''),
        accruedThruDate: this.dates.format(adjustment.accruedThruDate),
        comment,
      })
      .pipe(reasonsAsSentences);
  };
}
