import { Component, computed, input, linkedSignal } from '@angular/core';
import {
  disabled,
  form,
  FormField,
  max,
  min,
  pattern,
  required,
  validate,
} from '@angular/forms/signals';
import { asRead } from '../../core/back-office/filled';
import { Bilingual } from '../../core/i18n/bilingual';
import { readMoney } from '../../core/money/money';
import { FormDialog } from '../../core/ui/dialog/form-dialog';
import { cents } from '../../core/ui/field/cents';
import { NumberField } from '../../core/ui/field/number-field';
import { TextField } from '../../core/ui/field/text-field';
import { codeOptions } from '../../core/ui/select-box/options';
import { SelectBox } from '../../core/ui/select-box/select-box';
import { withOwn } from '../change-dialog/with-own';
import { DepositChange } from './deposit-change';
import {
  countAlike,
  isBankNumber,
  type DepositLine,
  type DepositRecord,
  type DepositReply,
} from './deposits';

/** Adds or changes one line of an employee's deposits. */
@Component({
  selector: 'app-deposit-form',
  hostDirectives: [Bilingual],
  imports: [FormDialog, FormField, NumberField, SelectBox, TextField],
  templateUrl: './deposit-form.html',
  styles: `
    .check {
      max-width: 22rem;
      color: var(--bs-secondary-color);
    }
  `,
})
export class DepositForm extends DepositChange {
  /** The account types and methods to choose from. */
  readonly choices = input.required<DepositReply>();

  protected readonly types = computed(() => {
    const offered = codeOptions(
      this.choices().availableBankAccountTypes,
      'depositBankAccountTypeCode',
      'depositBankAccountTypeDescription',
    );
    // Some accounts can be kept, but not chosen.
    const { bankAccountTypeCode, bankAccountTypeDescription } = this.line();
    return withOwn(offered, bankAccountTypeCode, bankAccountTypeDescription);
  });
  protected readonly methods = computed(() =>
    codeOptions(
      this.choices().availableDepositMethods,
      'depositMethodCode',
      'depositMethodDescription',
    ),
  );

  protected readonly form = form(
    linkedSignal(() => {
      const line = this.line();
      return {
        type: line.bankAccountTypeCode || null,
        transitNumber: line.transitNumber ?? '',
        accountNumber: line.accountNumber ?? '',
        method: line.depositMethodCode || null,
        amount: readMoney(line.depositAmount),
        limit: readMoney(line.depositLimit),
      };
    }),
    (deposit) => {
      required(deposit.type);
      required(deposit.transitNumber);
      pattern(deposit.transitNumber, /^[0-46-9]\d{8}$/, {
        message: () => this.texts().txt_bad_transit,
      });
      validate(deposit.transitNumber, ({ value }) =>
        value() === this.line().transitNumber || isBankNumber(value())
          ? undefined
          : { kind: 'bank', message: this.texts().txt_no_bank },
      );
      required(deposit.accountNumber);
      required(deposit.method);
      disabled(deposit.amount, { when: ({ valueOf }) => valueOf(deposit.method) === 'B' });
      required(deposit.amount);
      min(deposit.amount, 0.01);
      max(deposit.amount, 100, {
        when: ({ valueOf }) => valueOf(deposit.method) === 'P',
        message: () => this.texts().popup.txt_tot_per,
      });
      cents(deposit.amount, { when: ({ valueOf }) => valueOf(deposit.method) === 'F' });
      disabled(deposit.limit, { when: ({ valueOf }) => valueOf(deposit.method) !== 'P' });
      min(deposit.limit, 0);
      cents(deposit.limit);
    },
  );

  /** The bank that was found for the stored number. */
  protected readonly bankName = computed(() => {
    const { bankName, transitNumber } = this.line();
    return this.form.transitNumber().value() === transitNumber ? (bankName ?? '') : '';
  });

  /** Another method begins with what is stored, but $50 must not become half the pay. */
  protected startAmounts(method: string | null): void {
    const { depositMethodCode, depositAmount, depositLimit } = this.line();
    const isSameUnit = (method === 'P') === (depositMethodCode === 'P');
    this.form.amount().value.set(method !== 'B' && isSameUnit ? readMoney(depositAmount) : null);
    this.form.limit().value.set(/[FB]/.test(method ?? '') ? null : readMoney(depositLimit));
  }

  protected override canAdd(lines: readonly DepositLine[]): boolean {
    const { transitNumber, accountNumber } = this.form().value();
    return !lines.some(
      (line) => line.transitNumber === transitNumber && line.accountNumber === accountNumber,
    );
  }

  protected override isMade(record: DepositRecord): boolean {
    const line = this.changed();
    return countAlike(record, line) > countAlike(this.record(), line);
  }

  protected readonly save = () => {
    const line = this.changed();
    return this.proven(({ recordChecksum }) => this.calls().save(line, recordChecksum));
  };

  private changed(): DepositLine {
    const { type, transitNumber, accountNumber, method, amount, limit } = this.form().value();
    const line = this.line();
    return {
      ...line,
      ...(type !== line.bankAccountTypeCode && {
        bankAccountTypeCode: type,
        bankAccountTypeDescription: textOf(this.types(), type),
      }),
      transitNumber,
      accountNumber,
      ...(method !== line.depositMethodCode && {
        depositMethodCode: method,
        depositMethodDescription: textOf(this.methods(), method),
      }),
      ...asRead({ depositAmount: `${amount ?? ''}`, depositLimit: `${limit ?? ''}` }, line),
    };
  }
}

function textOf(
  options: readonly { value: string; text: string }[],
  chosen: string | null,
): string {
  return options.find(({ value }) => value === chosen)?.text ?? '';
}
