/*
 * Edits one deposit line as a draft and sends it once the user has proven who it is. The model
 * holds the account beside a `share` of method, amount and limit, whose rules depend on the method
 * chosen. `startAmounts` refills the two amounts for a method, and `changed` lays the form's
 * values over the stored line. `save` hands that line to `proven` of the base class, with a count
 * that tells whether it arrived.
 */
import { Component, computed, input } from '@angular/core';
import {
  disabled,
  form,
  FormField,
  max,
  min,
  pattern,
  required,
  validate,
  type LogicFn,
} from '@angular/forms/signals';
import { asRead } from '../../core/back-office/filled';
import { Bilingual } from '../../core/i18n/bilingual';
import { asStored, formatMoney, readMoney } from '../../core/money/money';
import { FormDialog } from '../../core/ui/dialog/form-dialog';
import { cents } from '../../core/ui/field/cents';
import { toldAs } from '../../core/ui/field/clashes';
import { EnterGoesOn } from '../../core/ui/field/enter-goes-on';
import { NumberField } from '../../core/ui/field/number-field';
import { TextField } from '../../core/ui/field/text-field';
import { codeOptions, withOwn } from '../../core/ui/select-box/options';
import { SelectBox } from '../../core/ui/select-box/select-box';
import { joined } from '../../core/ui/text/texts';
import { DepositChange } from './deposit-change';
import {
  accountIn,
  amountDisplayText,
  byAccount,
  countAlike,
  isBankNumber,
  newLine,
  type DepositLine,
  type DepositReply,
} from './deposits';

/** Adds or changes one line of an employee's deposits. */
@Component({
  selector: 'app-deposit-form',
  hostDirectives: [Bilingual],
  imports: [EnterGoesOn, FormDialog, FormField, NumberField, SelectBox, TextField],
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
  protected readonly methods = computed(() => {
    const offered = codeOptions(
      this.choices().availableDepositMethods,
      'depositMethodCode',
      'depositMethodDescription',
    );
    const { depositMethodCode, depositMethodDescription } = this.line();
    // The line's own method stays selectable even if the back office no longer offers it.
    return withOwn(offered, depositMethodCode, depositMethodDescription);
  });

  /**
   * Empty codes become null, so an unchosen select fails `required`. Method, amount and limit sit
   * together in `share` because a number means nothing without its method.
   */
  protected readonly form = form(
    this.draft(
      (line) => ({
        type: line?.bankAccountTypeCode || null,
        ...accountIn(line),
        share: {
          method: line?.depositMethodCode || null,
          amount: readMoney(line?.depositAmount),
          limit: readMoney(line?.depositLimit),
        },
      }),
      byAccount,
    ),
    (deposit) => {
      const { method, amount, limit } = deposit.share;
      required(deposit.type);
      required(deposit.transitNumber);
      // An old number may be no better, and holds up no other change.
      const isNew: LogicFn<string, boolean> = ({ value }) => value() !== this.line().transitNumber;
      // Nine digits, of which the first may not be 5.
      pattern(deposit.transitNumber, /^[0-46-9]\d{8}$/, {
        message: () => this.texts().txt_bad_transit,
        when: isNew,
      });
      // The weights 3, 7, 1 repeat over the digits and the sum must end in 0: 123456780 gives 150
      // and passes, 123456789 gives 159 and is refused.
      validate(deposit.transitNumber, (number) =>
        isNew(number) && !isBankNumber(number.value())
          ? { kind: 'bank', message: this.texts().txt_no_bank }
          : undefined,
      );
      required(deposit.accountNumber);
      required(method);
      // The balance has no amount of its own. A disabled field is not validated, so `required` and
      // `min` below do not block this method.
      disabled(amount, { when: ({ valueOf }) => valueOf(method) === 'B' });
      required(amount);
      min(amount, 0.01);
      // Exactly 100 is allowed. The bound holds for percentages only, as dollars may go higher.
      max(amount, 100, {
        when: ({ valueOf }) => valueOf(method) === 'P',
        message: () => this.texts().popup.txt_tot_per,
      });
      cents(amount, { when: ({ valueOf }) => valueOf(method) === 'F' });
      // Only a percentage can be capped, and the cap is an amount of money, so its cents are
      // checked without a condition.
      disabled(limit, { when: ({ valueOf }) => valueOf(method) !== 'P' });
      min(limit, 0);
      cents(limit);
      // Another method has another unit than the fields.
      toldAs(
        deposit.share,
        () => this.texts().txt_meth,
        (share) =>
          joined(
            ', ',
            textOf(this.methods(), share.method),
            amountDisplayText({ depositAmount: share.amount, depositMethodCode: share.method }),
            share.limit ? `${this.texts().txt_lmt} ${formatMoney(share.limit)}` : '',
          ),
      );
    },
  );

  /** The bank that was found for the stored number. */
  protected readonly bankName = computed(() => {
    const { bankName, transitNumber } = this.line();
    // Changing one digit empties the name, and typing the stored number again brings it back,
    // since no bank is looked up here.
    return this.form.transitNumber().value() === transitNumber ? (bankName ?? '') : '';
  });

  /** Another method begins with what is stored, but $50 must not become half the pay. */
  protected startAmounts(method: string | null): void {
    const { depositMethodCode, depositAmount, depositLimit } = this.line();
    // True if both methods are percentages or neither is. With $50 stored under "F", choosing "P"
    // gives false and an empty amount; going back to "F" brings the 50 again. What was typed
    // meanwhile is replaced.
    const isSameUnit = (method === 'P') === (depositMethodCode === 'P');
    const { amount, limit } = this.form.share;
    amount().value.set(method !== 'B' && isSameUnit ? readMoney(depositAmount) : null);
    // "F" and "B" take no limit. Otherwise the stored one returns.
    limit().value.set(/[FB]/.test(method ?? '') ? null : readMoney(depositLimit));
  }

  protected readonly save = () => {
    // Built once, so that the line sent is also the line counted afterwards.
    const line = this.changed();
    return this.proven(
      ({ recordChecksum }) => this.calls().save(line, recordChecksum),
      (now, before) => countAlike(now, line) > countAlike(before, line),
    );
  };

  private changed(): DepositLine {
    const { type, transitNumber, accountNumber, share } = this.form().value();
    const line = this.line();
    // What another method has emptied stays empty.
    const stored = share.method === line.depositMethodCode ? line : newLine;
    // The stored line is spread first, so what the form does not edit, such as `lineItemIndex` and
    // the status, goes back as it was read. Codes and descriptions are replaced in pairs, and only
    // if the code differs.
    return {
      ...line,
      ...(type !== line.bankAccountTypeCode && {
        bankAccountTypeCode: type,
        bankAccountTypeDescription: textOf(this.types(), type),
      }),
      transitNumber,
      accountNumber,
      ...(share.method !== line.depositMethodCode && {
        depositMethodCode: share.method,
        depositMethodDescription: textOf(this.methods(), share.method),
      }),
      ...asRead(
        {
          depositAmount: asStored(share.amount, stored.depositAmount),
          depositLimit: asStored(share.limit, stored.depositLimit),
        },
        line,
      ),
    };
  }
}

function textOf(
  options: readonly { value: string; text: string }[],
  chosen: string | null,
): string {
  // An empty text stands for no choice and for a code that is not among the options.
  return options.find(({ value }) => value === chosen)?.text ?? '';
}
