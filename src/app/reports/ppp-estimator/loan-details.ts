/*
 * Shows the fields for the loan's amount, numbers and lender, and the question about the size of
 * all loans together. It keeps no state: the fields are bound to the form of the shared Estimate,
 * while the answer is read from its loan and written back through update, with an empty text for
 * no choice.
 */
import { Component, inject } from '@angular/core';
import { FormField } from '@angular/forms/signals';
import { NumberField } from '../../core/ui/field/number-field';
import { RadioField } from '../../core/ui/field/radio-field';
import { TextField } from '../../core/ui/field/text-field';
import { Estimate } from './estimate';
import type { Answer } from './loan';

/**
 * Exported, so a new wording also reaches whatever else imports it.
 */
export const affiliatesQuestion =
  "What is the sum of your company's PPP loan plus the loans of all affiliates?";

/** What the lender's papers say about the loan. */
@Component({
  selector: 'app-ppp-loan-details',
  imports: [FormField, NumberField, RadioField, TextField],
  template: `
    @let fields = estimate.fields();
    <section class="card card-body">
      <h2 class="h5">Loan details</h2>
      <div class="fields">
        <app-number-field
          label="PPP loan amount"
          unit="$"
          [decimals]="2"
          [formField]="fields.amount"
        />
        <app-text-field label="SBA PPP loan number" [formField]="fields.sbaLoanNumber" />
        <app-text-field label="Lender PPP loan number" [formField]="fields.lenderLoanNumber" />
        <app-text-field label="Lender" [formField]="fields.lender" />
      </div>
      <app-radio-field
        class="mt-3"
        required
        [label]="affiliatesQuestion"
        [options]="affiliates2millionOptions"
        [value]="estimate.loan().affiliates2million"
        (valueChange)="estimate.update({ affiliates2million: $event || '' })"
      />
    </section>
  `,
  styles: `
    .fields {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(min(100%, 16rem), 1fr));
      gap: 1rem;
    }
  `,
})
export class LoanDetails {
  protected readonly estimate = inject(Estimate);
  protected readonly affiliatesQuestion = affiliatesQuestion;
  /**
   * YES and NO are the stored values and mean the reverse of what a form asks about exceeding two
   * million: YES, the smaller sum, is told there as No. Swapping them would turn saved answers
   * around.
   */
  protected readonly affiliates2millionOptions = [
    { value: 'YES' as Answer, text: "Under $2 millon or we dont't have affiliates" },
    { value: 'NO' as Answer, text: 'More than $2 million' },
  ];
}
