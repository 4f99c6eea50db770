/*
 * A dialog form that adds or edits one W-2 consideration: an employee, an item, an amount and
 * whether it is payable or reportable. The stored entry becomes the model, from which the form and
 * the lock on amount and choice are derived. Choosing another item clears the answers and can lift
 * the lock. When sending, the single choice is split into the two flags that the back office
 * keeps.
 */
import { Component, computed, inject } from '@angular/core';
import { disabled, form, FormField, min, required } from '@angular/forms/signals';
import { draftOf } from '../../core/back-office/draft';
import { readMoney } from '../../core/money/money';
import { FormDialog } from '../../core/ui/dialog/form-dialog';
import { cents } from '../../core/ui/field/cents';
import { NumberField } from '../../core/ui/field/number-field';
import { RadioField } from '../../core/ui/field/radio-field';
import { SelectBox } from '../../core/ui/select-box/select-box';
import { joined } from '../../core/ui/text/texts';
import { noW2Consideration, YearEndService, type W2Consideration } from '../year-end-service';
import { ConsiderationForm, EntryEmployee } from './consideration-form';
import { w2Items } from './w2-items';

@Component({
  selector: 'app-w2-consideration-form',
  imports: [EntryEmployee, FormDialog, FormField, NumberField, RadioField, SelectBox],
  template: `
    <app-form-dialog
      [title]="entry() ? 'Edit W-2 Consideration' : 'Add - W2 Consideration'"
      [form]="form"
      [record]="reply()"
      [save]="save"
      [isNew]="!entry()"
    >
      <app-entry-employee [of]="this" [field]="form.employeeId" />
      <app-select-box
        label="Item #"
        placeholder="Select Item"
        [options]="items()"
        [formField]="form.item.code"
        (valueChange)="clearAnswers()"
      />
      <app-number-field
        label="Amount Paid"
        placeholder="Enter Amount"
        unit="$"
        [formField]="form.item.amount"
      />
      <app-radio-field label="Pay or Rpt" [options]="choices" [formField]="form.item.choice" />
    </app-form-dialog>
  `,
})
export class W2ConsiderationForm extends ConsiderationForm<W2Consideration> {
  private readonly yearEndService = inject(YearEndService);

  protected readonly choices = [
    { value: 'P', text: 'Payable' },
    { value: 'R', text: 'Reportable' },
  ];
  /** An entry may be about something else, such as that nothing applies. */
  protected readonly items = computed(() => {
    // w2Items holds the codes 1 to 8. A stored code of 9, say, would have no option to show, so
    // one is made from its code and description and put in front. With null or a known code the
    // list stays as it is.
    const { itemCode, description } = this.stored() ?? noW2Consideration;
    return itemCode === null || w2Items.some(({ value }) => value === itemCode)
      ? w2Items
      : [{ value: itemCode, text: joined(' - ', `${itemCode}`, description) }, ...w2Items];
  });

  /**
   * Two flags become one choice: P if payable, otherwise R if reportable, otherwise null. Should
   * both be set, P wins. It is passed to draftOf without its object and so must not use `this`.
   */
  protected changeable(entry: W2Consideration | undefined) {
    return {
      employeeId: entry?.employeeId ?? null,
      item: {
        code: entry?.itemCode ?? null,
        amount: readMoney(entry?.amountPaid),
        choice: entry?.payableFlag ? 'P' : entry?.reportableFlag ? 'R' : null,
      },
    };
  }
  /**
   * Has to be declared before form, whose initializer reads it at once.
   */
  private readonly model = draftOf(this.stored, this.changeable);
  /** What doesn't apply has no amount, until another item is chosen. */
  private readonly isLocked = computed(() => {
    const { description, itemCode } = this.stored() ?? noW2Consideration;
    // Spaces around the text and its case don't matter, so ' Not Applicable ' matches, too.
    const appliesNot = description.trim().toUpperCase() === 'NOT APPLICABLE';
    // Compares the draft with what is stored. Choosing another item unlocks the fields, and going
    // back to the stored one locks them again.
    return appliesNot && this.model().item.code === itemCode;
  });

  protected readonly form = form(this.model, ({ employeeId, item }) => {
    required(employeeId, { when: () => !this.entry() });
    required(item.code);
    required(item.amount);
    min(item.amount, 0);
    cents(item.amount);
    required(item.choice);
    // Disabled fields are left out of validation, so the required rules above don't keep a locked
    // entry, which has neither amount nor choice, from being valid.
    disabled(item.amount, { when: () => this.isLocked() });
    disabled(item.choice, { when: () => this.isLocked() });
  });

  /** They were given for the former item. */
  protected clearAnswers(): void {
    // The whole item is replaced in one update, which keeps the code that is there at that moment.
    this.form.item().value.update(({ code }) => ({ code, amount: null, choice: null }));
  }

  protected send() {
    const { employeeId, item } = this.form().value();
    // While locked, both flags go out as false and the amount as an empty text, whatever the draft
    // holds. Otherwise a choice of R, for example, gives payableFlag false and reportableFlag
    // true.
    const isLocked = this.isLocked();
    return this.yearEndService.updateW2Considerations({
      ...this.version()(),
      employeeId: employeeId!,
      itemCode: item.code!,
      payableFlag: !isLocked && item.choice === 'P',
      reportableFlag: !isLocked && item.choice === 'R',
      amountPaid: isLocked ? '' : item.amount!,
      w2Index: this.entry()?.w2Index ?? '',
    });
  }
}
