/*
 * Asks which of the two loans is meant, which form it follows and when it began, and writes the
 * answers to the shared Estimate. Choosing a loan only switches the type; the entries of both stay
 * in the Estimate. The questions about submitting belong to the first loan alone, and the start
 * date appears once the form is known. Its field is made anew for each loan, so a half-typed date
 * does not carry over.
 */
import { Component, inject } from '@angular/core';
import { dateOf } from '../../core/dates/calendar-day';
import { RadioField } from '../../core/ui/field/radio-field';
import { Estimate } from './estimate';
import type { Answer, LoanType } from './loan';
import { LoanDay } from './loan-day';

const yesOrNo = [
  { value: 'YES' as Answer, text: 'Yes' },
  { value: 'NO' as Answer, text: 'No' },
];

/** Which loan it is, which application form it follows, and when it began. */
@Component({
  selector: 'app-ppp-loan-questions',
  imports: [LoanDay, RadioField],
  template: `
    @let loan = estimate.loan();
    <section class="card card-body">
      <h2 class="h5">Your loan</h2>
      <div class="loans" role="radiogroup" aria-label="Your loan">
        @for (option of loans; track option.type) {
          <label class="loan" [class.chosen]="estimate.type() === option.type">
            <input
              type="radio"
              class="form-check-input"
              name="ppp-loan"
              [checked]="estimate.type() === option.type"
              (change)="estimate.type.set(option.type)"
            />
            <span>
              {{ option.text }}
              <small class="d-block text-body-secondary">{{ summary(option.type) }}</small>
            </span>
          </label>
        }
      </div>
      @if (estimate.type() === 'FIRST') {
        <app-radio-field
          class="mt-3"
          label="Have you submitted your forgiveness application to your lender yet?"
          [options]="yesOrNo"
          [value]="loan.submittedToLender"
          (valueChange)="submitted($event)"
        />
        @if (loan.submittedToLender === 'YES') {
          <app-radio-field
            class="mt-3"
            label="Did you use the 2021 forgiveness application?"
            hint='Look at the application you submitted. Is "NAICS Code" in the middle of the header? If so, the answer is yes.'
            [options]="yesOrNo"
            [value]="loan.is2021Application"
            (valueChange)="estimate.rebase({ is2021Application: $event || '' })"
          />
        }
      }
      @if (estimate.formType()) {
        @for (type of [estimate.type()]; track type) {
          <app-ppp-loan-day
            name="start"
            class="date mt-3"
            label="Loan start date"
            hint="The day you received the loan"
          />
        }
      }
    </section>
  `,
  styles: `
    .loans {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(14rem, 1fr));
      gap: 0.75rem;
    }

    .loan {
      display: flex;
      gap: 0.5rem;
      padding: 0.75rem;
      border: 1px solid var(--bs-border-color);
      border-radius: var(--bs-border-radius);
      cursor: pointer;
    }

    .chosen {
      border-color: var(--bs-primary);
      background: var(--bs-primary-bg-subtle);
    }

    .date {
      max-width: 20rem;
    }
  `,
})
export class LoanQuestions {
  protected readonly estimate = inject(Estimate);
  protected readonly yesOrNo = yesOrNo;
  /**
   * The type is both the key of the list and the value set in the Estimate; the order here is the
   * order on the page.
   */
  protected readonly loans: { type: LoanType; text: string }[] = [
    { type: 'FIRST', text: 'First draw loan' },
    { type: 'SECOND', text: 'Second draw loan' },
  ];

  protected submitted(answer: Answer | null): void {
    // Both answers change in one step, as together they settle the form. YES begins with NO for
    // the form of 2021 until the second question is answered; any other answer empties it, so no
    // hidden answer stays behind.
    this.estimate.rebase({
      submittedToLender: answer ?? '',
      is2021Application: answer === 'YES' ? 'NO' : '',
    });
  }

  /** The covered period of the shown loan; the other one's is known once it is chosen. */
  protected summary(type: LoanType): string {
    const { start } = this.estimate.loanOf(type);
    // The periods are those of the shown loan. Without this check its dates would also appear
    // under the other one.
    const isKnown = type === this.estimate.type() && this.estimate.covered();
    const selected = isKnown && this.estimate.periods()?.selected;
    // A loan from January 15, 2021 over 24 weeks reads "Jan 15, 2021 to Jul 1, 2021"; before a
    // period is covered it reads "From Jan 15, 2021".
    if (selected) return `${dayName(selected.start)} to ${dayName(selected.end)}`;
    return start ? `From ${dayName(start)}` : 'Not started';
  }
}

/**
 * The locale is fixed, so the dates match the English page whatever language the browser uses.
 */
function dayName(day: Parameters<typeof dateOf>[0]): string {
  return dateOf(day).toLocaleDateString('en-US', {
    month: 'short',
    day: 'numeric',
    year: 'numeric',
  });
}
