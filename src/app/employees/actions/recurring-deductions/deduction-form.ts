import { Component, computed, inject } from '@angular/core';
import { form, FormField, hidden, min, required } from '@angular/forms/signals';
import { asRead, type Sparse } from '../../../core/back-office/filled';
import { isSame } from '../../../core/back-office/is-same';
import { DateFormatter } from '../../../core/dates/date-formatter';
import { AlertBox } from '../../../core/messages/alert-box';
import { readMoney } from '../../../core/money/money';
import { DateField } from '../../../core/ui/date-field/date-field';
import { cents } from '../../../core/ui/field/cents';
import { NumberField } from '../../../core/ui/field/number-field';
import { RadioField } from '../../../core/ui/field/radio-field';
import { TextField } from '../../../core/ui/field/text-field';
import { withOwn } from '../../../core/ui/select-box/options';
import { SelectBox, type SelectOption } from '../../../core/ui/select-box/select-box';
import { LineCode } from '../../change-dialog/line-code';
import { LineForm, LineFormDialog } from '../../change-dialog/line-form';
import type { LineRecord } from '../../change-dialog/list';
import { PayPeriods, somePeriod } from '../../change-dialog/pay-periods';
import { ClientEmployeeRecurringDeductionsService } from './client-employee-recurring-deductions-service';

/** A line as it comes. */
export type Deduction = Sparse<{
  checksumLine: string;
  deductionCodePosition: string;
  deductionCode: string;
  deductionDescription: string;
  deductionAmount: number;
  /** One character for each. */
  deductionPeriods: string;
  oneTimeDeductionType: boolean;
  deductionDetailFlag: boolean;
  limit: number | null;
  maximum: number | null;
  basisCode: string;
  basisDescription: string;
  trackArrears: boolean;
  startDate: string;
  stopDate: string;
  glOverrideAccount: string;
}>;

interface DeductionRecord extends LineRecord<Deduction> {
  codes: SelectOption<string>[];
  bases: SelectOption<string>[];
  periods: SelectOption<string>[];
}

@Component({
  selector: 'app-deduction-form',
  imports: [
    AlertBox,
    DateField,
    FormField,
    LineCode,
    LineFormDialog,
    NumberField,
    PayPeriods,
    RadioField,
    SelectBox,
    TextField,
  ],
  template: `
    <app-line-form
      item="- Recurring Deduction"
      saveText="Confirm"
      [of]="this"
      [form]="form"
      [save]="save"
    >
      @if (!codes().length) {
        <app-alert-box type="warning" text="All deduction codes have already been allocated" />
      }
      <app-line-code
        label="Deduction Type"
        codeLabel="Deduction Code"
        [options]="codes()"
        [form]="form"
      />
      @if (form.code().value()) {
        <app-number-field
          label="Amount"
          unit="$"
          placeholder="Enter Amount"
          [formField]="form.share.amount"
        />
        @if (!form.share.periods().hidden()) {
          <app-select-box
            appPayPeriods
            multiple
            label="Periods"
            allText="All Periods"
            placeholder="Select Periods"
            [options]="record().periods"
            [formField]="form.share.periods"
          />
        }
        <app-radio-field label="One Time Deduction Only" [formField]="form.share.isOnce" />
        <app-radio-field label="Details" [formField]="form.hasDetails" />
        @if (form.hasDetails().value()) {
          <app-number-field
            label="Limit"
            unit="$"
            placeholder="Enter Limit"
            [formField]="form.limit"
          />
          <app-number-field
            label="Maximum"
            unit="$"
            placeholder="Enter Maximum"
            [formField]="form.maximum"
          />
          <app-select-box
            label="Basis"
            placeholder="Select Basis"
            [options]="bases()"
            [formField]="form.basis"
          />
          <app-radio-field label="Track Arrears" [formField]="form.trackArrears" />
          <app-date-field label="Start Date" [formField]="form.startDate" />
          <app-date-field label="End Date" [formField]="form.endDate" />
          <app-text-field
            label="G/L Override Account"
            placeholder="Enter GL Override Account"
            [formField]="form.account"
          />
        }
      }
    </app-line-form>
  `,
})
export class DeductionForm extends LineForm<Deduction, DeductionRecord> {
  private readonly service = inject(ClientEmployeeRecurringDeductionsService);
  private readonly dates = inject(DateFormatter);

  protected readonly codes = computed(() => {
    const line = this.line();
    return withOwn(this.record().codes, line?.deductionCode, line?.deductionDescription);
  });
  protected readonly bases = computed(() => {
    const line = this.line();
    return withOwn(this.record().bases, line?.basisCode, line?.basisDescription);
  });

  private readonly changeable = (line?: Deduction) => ({
    code: line?.deductionCode ?? null,
    share: {
      amount: readMoney(line?.deductionAmount),
      periods: [...(line?.deductionPeriods ?? '')],
      isOnce: line?.oneTimeDeductionType ?? false,
    },
    hasDetails: line?.deductionDetailFlag ?? false,
    limit: readMoney(line?.limit),
    maximum: readMoney(line?.maximum),
    basis: line?.basisCode || null,
    trackArrears: line?.trackArrears ?? false,
    startDate: this.dates.parse(line?.startDate),
    endDate: this.dates.parse(line?.stopDate),
    account: line?.glOverrideAccount ?? '',
  });
  protected readonly form = form(
    this.draft(this.changeable, { code: ({ code }) => code }),
    (deduction) => {
      const { share } = deduction;
      required(deduction.code);
      required(share.amount);
      min(share.amount, 0);
      cents(share.amount);
      for (const limit of [deduction.limit, deduction.maximum]) {
        // Nobody could correct what isn't shown.
        min(limit, ({ valueOf }) => (valueOf(deduction.hasDetails) ? 0 : undefined));
        cents(limit, { when: ({ valueOf }) => valueOf(deduction.hasDetails) });
      }
      hidden(share.periods, { when: ({ valueOf }) => valueOf(share.isOnce) });
      somePeriod(share.periods);
    },
  );

  protected readonly save = () => {
    const { employeeId, clientId, recordChecksum } = this.keys();
    const line = this.line();
    const [{ share, ...entries }, stored] = [this.form().value(), this.changeable(line)];
    /** What is still the same goes back as it came, and not at all in a new line. */
    const sent = <Name extends keyof typeof entries, Member>(name: Name, member: Member) =>
      isSame(entries[name], stored[name]) ? member : entries[name];
    return this.service.setEmployeeRecurringDeductions({
      employeeId,
      clientId,
      // The list of an employee without deductions has none.
      recordChecksum: recordChecksum || '',
      ...asRead(
        {
          startDate: this.dates.format(entries.startDate),
          stopDate: this.dates.format(entries.endDate),
          limit: sent('limit', line?.limit),
          deductionDetailFlag: sent('hasDetails', line?.deductionDetailFlag),
          deductionPeriods: share.isOnce && !stored.share.isOnce ? '' : share.periods.join(''),
          deductionAmount:
            share.amount === stored.share.amount ? line?.deductionAmount : String(share.amount),
          basisCode: (entries.hasDetails && entries.basis) || '',
        },
        line,
      ),
      deductionCodePosition: line?.deductionCodePosition ?? '',
      oneTimeDeductionType:
        share.isOnce === stored.share.isOnce ? line?.oneTimeDeductionType : share.isOnce,
      deductionCode: entries.code,
      maximum: sent('maximum', line?.maximum),
      trackArrears: sent('trackArrears', line?.trackArrears),
      glOverrideAccount: sent('account', line?.glOverrideAccount),
      checksumLine: line?.checksumLine,
    });
  };
}
