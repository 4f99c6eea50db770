/*
 * Prepares what the costs page shows and passes changes of the employee counts back. Sections and
 * count fields are computed from the shared Estimate, which holds all state, so a changed entry
 * returns through its signals as new sums and errors. Typing leads to changeFte; leaving a field
 * leads to leaveFte, which may call changeFte once more to remove an emptied entry.
 */
import { Component, computed, inject } from '@angular/core';
import { FormField } from '@angular/forms/signals';
import { formatMoney } from '../../core/money/money';
import { settings } from '../../core/settings';
import { NumberField } from '../../core/ui/field/number-field';
import { ReadOnlyField } from '../../core/ui/field/read-only-field';
import { TextField } from '../../core/ui/field/text-field';
import { WebLink } from '../../core/ui/text/web-link';
import { largestFte } from './calculation';
import { CostLine } from './cost-line';
import { fteLabels, linesFor, type Section } from './cost-lines';
import { Estimate } from './estimate';
import type { Loan } from './loan';

const sections: { name: Section; heading: string; help: string; sum: string }[] = [
  {
    name: 'payroll',
    heading: 'Payroll costs',
    help: 'We filled in what you paid through payroll.',
    sum: 'Sum of payroll costs',
  },
  {
    name: 'nonPayroll',
    heading: 'Non-payroll costs',
    help: 'Add what your business paid, or still has to pay, in the covered period.',
    sum: 'Sum of non-payroll costs',
  },
  {
    name: 'wageReduction',
    heading: 'Wage reductions',
    help: 'Wages that you lowered by more than 25% reduce the forgiveness amount.',
    sum: 'Estimated reduction due to wage decrease',
  },
];

/** All amounts that lead to the forgiveness, section by section. */
@Component({
  selector: 'app-ppp-costs',
  imports: [CostLine, FormField, NumberField, ReadOnlyField, TextField, WebLink],
  templateUrl: './costs.html',
  styleUrl: './costs.scss',
})
export class Costs {
  protected readonly estimate = inject(Estimate);
  protected readonly money = formatMoney;
  protected readonly instructionsUrl = settings.pppForgivenessInstructionsUrl;

  /**
   * Needs known periods: captions() is undefined without them and is read here unchecked. A
   * section for which the form type and mode leave no lines is still returned, with its heading
   * and total.
   */
  protected readonly sections = computed(() => {
    const lines = linesFor(this.estimate.formType(), this.estimate.loan().mode);
    return sections.map((section) => ({
      ...section,
      lines: lines.filter((line) => line.section === section.name),
      captions: this.estimate.captions()![section.name],
      total: this.estimate.forgiveness().sums[section.name],
    }));
  });

  protected readonly fteFields = computed(() => {
    const { under100K, over100K, comparison, total } = this.estimate.forgiveness().fte;
    // An empty count is taken as 0 and never exceeds the limit; a count equal to largestFte is
    // still accepted.
    const tooMany = (count: number | null) =>
      (count ?? 0) > largestFte ? [{ kind: 'max', max: largestFte }] : [];
    // The first two counts both carry the error of the total, so two counts that are each within
    // the limit can still be marked; the comparison is checked by itself. The const assertion
    // keeps the names literal, as changeFte needs them.
    return [
      {
        name: 'under100K',
        label: fteLabels.under100K,
        value: under100K,
        errors: tooMany(total),
      },
      { name: 'over100K', label: fteLabels.over100K, value: over100K, errors: tooMany(total) },
      {
        name: 'comparison',
        label: fteLabels.comparison,
        value: comparison,
        errors: tooMany(comparison),
      },
    ] as const;
  });

  protected changeFte(name: keyof Loan['fte'], count: number | null | undefined): void {
    // Undefined removes the key, while null stays as an entry of its own. From { over100K: 3.2 },
    // null gives { over100K: null }, and undefined then gives {}.
    const { [name]: _, ...others } = this.estimate.loan().fte;
    this.estimate.update({ fte: count === undefined ? others : { ...others, [name]: count } });
  }

  /** An emptied count follows the back office again; the page may not be drawn since the last key. */
  protected leaveFte(name: keyof Loan['fte']): void {
    if (this.estimate.forgiveness().fte[name] === null) this.changeFte(name, undefined);
  }
}
