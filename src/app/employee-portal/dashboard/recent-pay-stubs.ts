import { Component, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { allFilled } from '../../core/back-office/filled';
import { replyTo } from '../../core/back-office/reply';
import { I18 } from '../../core/i18n/i18';
import { readMoney } from '../../core/money/money';
import { SvSessionService } from '../../core/session/sv-session-service';
import { Card } from '../../core/ui/card/card';
import { NothingHere } from '../../core/ui/card/nothing-here';
import { noStubInfo } from '../../employees/pay-stub/employee-pay-stubs-service';
import { OwnPayStubs } from '../compensation/own-pay-stubs';
import { PaySummaryService } from '../compensation/pay-summary-service';
import { AmountsToggle, OwnAmount, sharedAmounts } from './own-amount';

/** The card of the employee's latest pay stubs, each a tap away. */
@Component({
  selector: 'app-recent-pay-stubs',
  imports: [AmountsToggle, Card, NothingHere, OwnAmount, RouterLink],
  template: `
    <app-card
      [heading]="texts().title"
      [isInWidgetReorderMode]="isInWidgetReorderMode()"
      [isLoading]="stubs.isLoading()"
      [message]="stubs.message()"
    >
      @if (rows().length) {
        <app-amounts-toggle cardAction />
      }
      @if (rows().length) {
        <table class="table mb-0">
          <thead>
            <tr>
              <th scope="col">{{ texts().table_data.txt_amnt }}</th>
              <th scope="col">{{ texts().table_data.txt_date }}</th>
              <td></td>
            </tr>
          </thead>
          <tbody>
            @for (stub of rows(); track stub.voucherNumber) {
              <tr>
                <td><app-own-amount [value]="stub.amount" /></td>
                <td>{{ stub.payDate }}</td>
                <td class="text-end">
                  <button
                    type="button"
                    class="btn btn-sm btn-outline-primary"
                    [attr.aria-label]="texts().table_data.txt_summ + ' ' + stub.payDate"
                    (click)="ownPayStubs.openSummary(stub)"
                  >
                    {{ texts().table_data.txt_summ }}
                  </button>
                </td>
              </tr>
            }
          </tbody>
        </table>
      } @else if (stubs.data()) {
        <app-nothing-here [text]="texts().txt_none" />
      }
      <a
        cardButton
        class="btn btn-sm btn-outline-primary"
        routerLink="/employee/compensation/payStubs"
        >{{ texts().txt_all }}</a
      >
    </app-card>
  `,
})
export class RecentPayStubs {
  readonly isInWidgetReorderMode = input(false);

  private readonly paySummaryService = inject(PaySummaryService);
  protected readonly ownPayStubs = inject(OwnPayStubs);
  protected readonly texts = inject(I18).comp_pay_stub;

  protected readonly stubs = replyTo(
    () => true,
    () => this.paySummaryService.getPaySummary(),
  );
  private readonly count = inject(SvSessionService).isMobileOrTablet() ? 3 : undefined;
  protected readonly rows = computed(() =>
    allFilled(this.stubs.data()?.payStubInfo, noStubInfo)
      .slice(0, this.count)
      .map((stub) => ({ ...stub, amount: readMoney(stub.netPay) })),
  );

  constructor() {
    sharedAmounts();
  }
}
