/*
 * Shows how much of a loan may be forgiven and how much paid back, as two amounts, as a bar split
 * in their proportion and as the steps that lead there. The figures are read from the injected
 * Estimate inside computed signals and the template; this component only picks, labels and orders
 * them. The mode of the loan and its form type decide the order of the steps and whether the EIDL
 * Advance is mentioned.
 */
import { Component, computed, inject } from '@angular/core';
import { formatMoney } from '../../core/money/money';
import { payrollCostsPercent } from './calculation';
import { Estimate } from './estimate';

interface Row {
  label: string;
  value?: string;
  /** One of the figures that lead to the next main row. */
  isPart?: boolean;
}

/** How the amount that may be forgiven comes about; it follows every key. */
@Component({
  selector: 'app-ppp-progress',
  template: `
    @let result = estimate.forgiveness();
    <h2 class="h5 mb-3">Track the progress</h2>
    <dl class="outcome" aria-live="polite">
      <div>
        <dt>Loan principal that may be forgiven</dt>
        <dd class="forgiven">{{ money(result.loanForgiven) }}</dd>
      </div>
      <div>
        <dt>Loan principal that may be paid back</dt>
        <dd>{{ money(result.loanPayBack) }}</dd>
      </div>
    </dl>
    <div class="bar" aria-hidden="true">
      <div
        class="forgiven-part"
        [style.flex-grow]="result.loanForgiven"
        [title]="
          'Forgiven
' + money(result.loanForgiven)
        "
      ></div>
      <div
        class="paid-part"
        [style.flex-grow]="result.loanPayBack"
        [title]="
          'Paid back
' + money(result.loanPayBack)
        "
      ></div>
    </div>
    <p class="small text-body-secondary">{{ explanation() }}</p>
    <dl class="steps">
      @for (row of rows(); track $index) {
        <div [class.part]="row.isPart">
          <dt>{{ row.label }}</dt>
          <dd>{{ row.value }}</dd>
        </div>
      }
    </dl>
  `,
  styleUrl: './progress.scss',
})
export class Progress {
  protected readonly estimate = inject(Estimate);
  protected readonly money = formatMoney;

  private readonly isApplication = computed(() => this.estimate.loan().mode === 'APPLICATION');
  /**
   * The application is checked first, so its sentence is the same for either form type; only an
   * estimate on the old form mentions the advance.
   */
  protected readonly explanation = computed(() => {
    if (this.isApplication())
      return 'The amount of your loan forgiveness is the smallest of these.';
    return this.estimate.formType() === 'OLD'
      ? 'The amount of your loan forgiveness is the smallest of these three amounts, less your EIDL Advance.'
      : 'The amount of your loan forgiveness is the smallest of these three amounts.';
  });

  /** An application names the amounts in the order of its form. */
  protected readonly rows = computed((): Row[] => {
    const result = this.estimate.forgiveness();
    const { amount, eidlAdvance } = this.estimate.loan();
    // Takes a finished text, which is why the FTE percentage goes in as it comes while the amounts
    // pass through `formatMoney` first.
    const part = (label: string, value: string) => ({ label, value, isPart: true });
    // One object that stands in the list twice, under two of the amounts. The template therefore
    // tracks rows by index and not by identity.
    const payrollCosts = part('Payroll costs', formatMoney(result.sums.payroll));
    const loan = (place: number) => ({
      label: `Amount ${place}: PPP loan Amount`,
      value: formatMoney(amount ?? 0),
    });
    // `place` is only the number in the caption. The figure stays `amount2Total`, even where an
    // application calls it Amount 3; likewise `adjusted(1)` shows `amount3Total`.
    const byPayroll = (place: number) => [
      { label: `Amount ${place}: Maximum forgiveness amount based on payroll costs` },
      payrollCosts,
      part(
        '/ Percent of forgiveness amount that must be used for payroll costs',
        `${payrollCostsPercent}%`,
      ),
      { label: `= Amount ${place} Total`, value: formatMoney(result.amount2Total) },
    ];
    const adjusted = (place: number) => [
      { label: `Amount ${place}: Adjusted for any wage and FTE reductions` },
      payrollCosts,
      part('+ Non-payroll costs', formatMoney(result.sums.nonPayroll)),
      part('- Decrease due to wage reductions', formatMoney(result.sums.wageReduction)),
      part(
        '= Amount eligible before FTE reduction',
        formatMoney(result.amountEligibleBeforeFTEReduction),
      ),
      part('x Percentage of FTEs still working', result.percentOfFTEWorking),
      { label: `= Amount ${place} Total`, value: formatMoney(result.amount3Total) },
    ];
    // The smallest amount before any EIDL Advance is taken off; that decrease has its own row
    // below it.
    const smallest = {
      label: 'Smallest of Amount 1, 2, or 3',
      value: formatMoney(result.smallestOfAll3Amounts),
    };
    // An application starts with the adjusted costs, then the loan, then the payroll limit; an
    // estimate has loan, payroll limit, adjusted costs. Only the estimate can end with the
    // advance, where a missing one counts as zero.
    if (this.isApplication()) return [...adjusted(1), loan(2), ...byPayroll(3), smallest];
    return [
      loan(1),
      ...byPayroll(2),
      ...adjusted(3),
      smallest,
      ...(this.estimate.formType() === 'OLD'
        ? [part('- Decrease due to EIDL Advance', formatMoney(eidlAdvance ?? 0))]
        : []),
    ];
  });
}
