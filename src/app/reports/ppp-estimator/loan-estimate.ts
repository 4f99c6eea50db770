/*
 * Lays out the page of one estimate and decides which parts can be seen yet. The questions about
 * the loan come first; once the Estimate knows the periods, the details, the covered period, the
 * progress and the actions follow, and the costs wait until a period is covered. The child
 * components are given no loan, so what they share is the injected Estimate. A request that failed
 * and has no data shows a warning with a retry, and the rest of the page remains usable.
 */
import { Component, computed, inject } from '@angular/core';
import { AlertBox } from '../../core/messages/alert-box';
import { TelvaroLoader } from '../../core/messages/telvaro-loader';
import { formatMoney } from '../../core/money/money';
import { Costs } from './costs';
import { CoveredPeriod } from './covered-period';
import { Estimate } from './estimate';
import { EstimateActions } from './estimate-actions';
import { LoanDetails } from './loan-details';
import { LoanQuestions } from './loan-questions';
import { Progress } from './progress';

/** The estimate of one company group: what is asked, step by step, and beside it what comes of it. */
@Component({
  selector: 'app-ppp-loan-estimate',
  imports: [
    AlertBox,
    Costs,
    CoveredPeriod,
    EstimateActions,
    LoanDetails,
    LoanQuestions,
    Progress,
    TelvaroLoader,
  ],
  template: `
    @if (estimate.periods()) {
      <p class="in-short" aria-hidden="true">
        May be forgiven <strong>{{ money(estimate.forgiveness().loanForgiven) }}</strong>
      </p>
    }
    <div class="entries">
      <app-ppp-loan-questions />
      @if (estimate.periods()) {
        <!-- Each loan has fields of its own: what can't be read in them is no entry of the other one. -->
        @for (type of [estimate.type()]; track type) {
          <app-ppp-loan-details />
          <app-ppp-covered-period />
          @if (estimate.alternative.message() && !estimate.alternative.data()) {
            <app-alert-box
              type="warning"
              text="We could not find out whether you may use the alternative covered period."
              [retry]="estimate.alternative.reload"
            />
          }
          @if (estimate.figuresReply.message() && !estimate.figuresReply.data()) {
            <app-alert-box
              type="warning"
              text="We could not load your payroll figures for this covered period."
              [retry]="estimate.figuresReply.reload"
            />
          } @else if (isReading()) {
            <app-telvaro-loader [isLoading]="true" />
          }
          @if (estimate.covered()) {
            <app-ppp-costs [class.opacity-50]="isReading()" [inert]="isReading()" />
          }
        }
      }
    </div>
    @if (estimate.periods()) {
      <aside>
        <div class="card card-body" [class.opacity-50]="isReading()" [inert]="isReading()">
          <app-ppp-progress />
          @if (!isReading() && !estimate.figures()) {
            <p class="fw-semibold mt-3 mb-0">
              {{
                estimate.covered()
                  ? 'Your payroll figures are missing from these amounts. You can print once they are there.'
                  : 'Choose your covered period to add your payroll figures, and to print.'
              }}
            </p>
          }
          <app-ppp-estimate-actions class="mt-3" />
        </div>
      </aside>
    }
  `,
  styleUrl: './loan-estimate.scss',
})
export class LoanEstimate {
  protected readonly estimate = inject(Estimate);
  /**
   * A template reaches only members of its class, so the imported function needs a field here.
   */
  protected readonly money = formatMoney;
  /**
   * True while either request is under way. The costs and the results are then dimmed and inert,
   * since their amounts may still belong to the former period and nobody should correct or print
   * them. The note about missing payroll figures waits for it too, or it would flash up during
   * each load.
   */
  protected readonly isReading = computed(
    () => this.estimate.alternative.isLoading() || this.estimate.figuresReply.isLoading(),
  );
}
