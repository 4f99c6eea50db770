/*
 * Shows one cost as two cells and a total, and writes what the user types into the shared
 * Estimate. The cells display the calculated amounts, not the raw entries, so delivered figures
 * appear where nothing was typed. The loan's mode decides on the second cell: a projection in an
 * estimate, an adjustment in an application. Emptying a cell takes two steps, null while it is
 * being edited and undefined once it is left.
 */
import { Component, computed, inject, input } from '@angular/core';
import { formatMoney } from '../../core/money/money';
import { NumberField } from '../../core/ui/field/number-field';
import { ReadOnlyField } from '../../core/ui/field/read-only-field';
import { cents, isTooLarge, largestAmount } from './calculation';
import type { Line } from './cost-lines';
import { Estimate } from './estimate';
import { withAmount, type Cells } from './loan';

/** One kind of cost: what was incurred, what is added to it, and both together. */
@Component({
  selector: 'app-ppp-cost-line',
  imports: [NumberField, ReadOnlyField],
  template: `
    <div class="what">
      <h3 class="h6 mb-1">{{ line().label }}</h3>
      <p class="form-text m-0">{{ line().help }}</p>
      <ng-content />
    </div>
    @for (cell of cells(); track cell.name) {
      @if (!$first) {
        <span class="sign"> + </span>
      }
      @if (cell.isLocked) {
        <app-read-only-field [label]="cell.label">{{ money(cell.amount) }}</app-read-only-field>
      } @else {
        <app-number-field
          takesMinus
          unit="$"
          [decimals]="2"
          [touched]="true"
          [label]="cell.label"
          [errors]="cell.errors"
          [value]="cell.amount"
          (valueChange)="change(cell.name, $event)"
          (touch)="leave(cell.name)"
        />
      }
    }
    <div class="result">
      <span class="sign"> = </span>
      <app-read-only-field class="total" label="Total">{{
        money(amounts().total)
      }}</app-read-only-field>
    </div>
  `,
  styleUrl: './cost-line.scss',
  host: { role: 'group', '[attr.aria-label]': 'line().label' },
})
export class CostLine {
  private readonly estimate = inject(Estimate);

  readonly line = input.required<Line>();

  protected readonly money = formatMoney;
  protected readonly amounts = computed(() => this.estimate.forgiveness().lines[this.line().name]);
  private readonly second = computed(() =>
    this.estimate.loan().mode === 'ESTIMATOR'
      ? ({ name: 'projected', label: 'Projected' } as const)
      : ({ name: 'adjustment', label: 'Adjustment' } as const),
  );
  protected readonly cells = computed(() =>
    [{ name: 'incurred', label: 'Incurred' } as const, this.second()].map((cell, index, both) => {
      const amount = this.amounts()[cell.name];
      // A cell may be negative as long as both together stay at zero or above: with 500 incurred,
      // -500 projected is accepted and -600 is an error. If the other cell is itself negative,
      // this limit is positive, and Math.min below keeps it from objecting to amounts above zero.
      const least = -(this.amounts()[both[1 - index].name] ?? 0);
      return {
        ...cell,
        amount,
        isLocked: cell.name === 'incurred' && this.isKnown(),
        errors: [
          ...(isTooLarge(amount) ? [{ kind: 'max', max: largestAmount }] : []),
          // Both together count as nothing then.
          ...(amount && amount < Math.min(least, 0) ? [{ kind: 'min', min: least }] : []),
        ],
      };
    }),
  );

  /** Only the back office knows it, or it adds up what several companies have paid. */
  private readonly isKnown = computed(() => {
    const { name, section, incurred } = this.line();
    if (incurred === 'back office') return true;
    // A delivered amount of zero counts like none and leaves the cell open.
    const delivered = this.estimate.figures()?.costs[name]?.incurred;
    return section === 'payroll' && !!delivered && this.estimate.hasSeveralFeins();
  });

  protected change(cell: keyof Cells, amount: number | null | undefined): void {
    const { mode, amounts } = this.estimate.loan();
    const { name } = this.line();
    // An application shows the reduction of wages with what was projected.
    const isWithProjected =
      mode === 'APPLICATION' && cell === 'incurred' && name === 'wageReductions';
    // The projection is taken off because lineOf adds it again: with 200 projected, typing 1,500
    // stores 1,300, which is shown as 1,500. Null and undefined pass through as they are, since
    // they have meanings of their own.
    const own =
      typeof amount === 'number' && isWithProjected
        ? cents(amount - (this.amounts().projected ?? 0))
        : amount;
    const { APPLICATION } = amounts;
    // The entry for the current mode has to come last. In an application it replaces the cleared
    // copy above it; the other way round, the amount just typed would be lost.
    this.estimate.update({
      amounts: {
        ...amounts,
        // Costs that are estimated anew go before an older correction.
        ...(cell === 'incurred' && {
          APPLICATION: withAmount(APPLICATION, name, 'incurred', undefined),
        }),
        [mode]: withAmount(amounts[mode], name, cell, own),
      },
    });
  }

  /** An emptied cell follows the back office again. */
  protected leave(cell: keyof Cells): void {
    // Done on leaving and not while typing, since undefined brings the delivered amount back at
    // once and would fill the cell while the user is still replacing its content.
    if (this.amounts()[cell] === null) this.change(cell, undefined);
  }
}
