import { Component, computed, inject, input } from '@angular/core';
import { replyTo } from '../../core/back-office/reply';
import { I18 } from '../../core/i18n/i18';
import { readMoney } from '../../core/money/money';
import { Card } from '../../core/ui/card/card';
import { NothingHere } from '../../core/ui/card/nothing-here';
import { PaySummaryService } from '../compensation/pay-summary-service';
import { AmountsToggle, OwnAmount, sharedAmounts } from './own-amount';
import { PayRing } from './pay-ring';

/** The card of the employee's latest pay: what was left of it, and what the rest went to. */
@Component({
  selector: 'app-pay-summary',
  imports: [AmountsToggle, Card, NothingHere, OwnAmount, PayRing],
  template: `
    <app-card
      [heading]="texts().title"
      [isInWidgetReorderMode]="isInWidgetReorderMode()"
      [isLoading]="pay.isLoading()"
      [message]="pay.message()"
    >
      @if (totals()) {
        <app-amounts-toggle cardAction />
      }
      @if (totals(); as totals) {
        <app-pay-ring [parts]="parts()" [showsAmounts]="showsAmounts()">
          <div class="small text-body-secondary">{{ texts().chart_data.txt_gross }}</div>
          <strong><app-own-amount [value]="readMoney(totals.employeeGrossEarnings)" /></strong>
        </app-pay-ring>
        <dl class="mt-3 mb-0">
          @for (part of parts(); track part.type) {
            <dt><i [style.background]="part.colour"></i> {{ part.type }}</dt>
            <dd><app-own-amount [value]="part.val" /></dd>
          }
          <dt>{{ texts().chart_data.txt_date }}</dt>
          <dd>{{ totals.employeePayDate }}</dd>
          <dt>{{ texts().chart_data.txt_type }}</dt>
          <dd>{{ pay.data()?.employeeMyPaySummary?.[0]?.checkDirectDepositDesc }}</dd>
        </dl>
      } @else if (pay.data()) {
        <app-nothing-here [text]="texts().txt_none" />
      }
    </app-card>
  `,
  styles: `
    dl {
      display: grid;
      grid-template-columns: auto auto;
      gap: 0.25rem 1rem;
      max-width: 20rem;
      margin-inline: auto;
    }

    dt {
      font-weight: 400;
    }

    dd {
      margin: 0;
      text-align: right;
    }

    i {
      display: inline-block;
      width: 0.75rem;
      height: 0.75rem;
      border-radius: 2px;
    }
  `,
})
export class PaySummary {
  readonly isInWidgetReorderMode = input(false);

  private readonly paySummaryService = inject(PaySummaryService);
  private readonly i18 = inject(I18);
  protected readonly texts = this.i18.comp_pay_sum;
  protected readonly showsAmounts = sharedAmounts();
  protected readonly readMoney = readMoney;

  protected readonly pay = replyTo(
    () => true,
    () => this.paySummaryService.getMyPaySummary(),
  );
  protected readonly totals = computed(() => this.pay.data()?.employeeMyPayTotals?.[0]);
  protected readonly parts = computed(() => {
    const totals = this.totals();
    const { tl_ded, tl_tax } = this.texts().chart_data;
    return [
      {
        type: this.i18.comp_common().txt_net,
        val: readMoney(totals?.employeeNetEarnings),
        colour: '#0059a2',
      },
      { type: tl_ded, val: readMoney(totals?.employeeDeductionTotal), colour: '#66b1c7' },
      { type: tl_tax, val: readMoney(totals?.employeeTaxTotal), colour: '#8796a1' },
    ];
  });
}
