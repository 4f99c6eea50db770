/*
 * Shows the estimator and decides which of its parts appear. Where there are several FEINs, the
 * user picks one first, and the loop tracked by FEIN builds a new loan estimate for each choice,
 * so that no component state carries over from the one before. Otherwise the loan estimate waits
 * for the saved data.
 */
import { Component, computed, inject } from '@angular/core';
import { Loaded } from '../../core/messages/loaded';
import { codeOptions } from '../../core/ui/select-box/options';
import { SelectBox } from '../../core/ui/select-box/select-box';
import { askBeforeLeaving } from '../../core/unsaved-work/unsaved-work';
import { ReportHeading } from '../../reporting/report-screen/report-heading';
import { Estimate } from './estimate';
import { LoanEstimate } from './loan-estimate';

/** Estimates how much of a loan of the Paycheck Protection Program is forgiven, and fills in the application. */
@Component({
  selector: 'app-reports-ppp-loan-forgiveness-estimator',
  imports: [Loaded, LoanEstimate, ReportHeading, SelectBox],
  template: `
    <app-report-heading title="PPP Loan Forgiveness Estimator" />
    @if (estimate.needsFeinList && !estimate.feins().length) {
      <p *appLoaded="estimate.feinList">
        We could not find the FEIN of your companies. Please contact Support.
      </p>
    }
    @if (estimate.hasSeveralFeins()) {
      <app-select-box
        class="fein mb-3"
        label="Select FEIN"
        placeholder="Select FEIN"
        hint="Each FEIN has its own loans."
        [options]="feins()"
        [disabled]="estimate.loan().mode === 'APPLICATION'"
        [value]="estimate.shownFein()"
        (valueChange)="estimate.chooseFein($event)"
      />
      @for (fein of [estimate.fein()]; track fein) {
        @if (fein) {
          <app-ppp-loan-estimate />
        }
      }
    } @else if (estimate.companies()) {
      <app-ppp-loan-estimate *appLoaded="saved" />
    }
  `,
  styles: `
    .fein {
      max-width: 20rem;
    }
  `,
  providers: [Estimate],
})
export class PppEstimator {
  /**
   * Comes from this component's own providers, so its state begins and ends with this screen and
   * is shared with the components below it.
   */
  protected readonly estimate = inject(Estimate);

  /** When they can't be read once more, those on the screen stay. */
  protected readonly saved = { ...this.estimate.saved, data: this.estimate.saved.known };
  protected readonly feins = computed(() => codeOptions(this.estimate.feins(), 'fein'));

  /**
   * Hands over a function, so that the question can depend on the state at the time of leaving,
   * not on the one at construction.
   */
  constructor() {
    askBeforeLeaving(() => this.estimate.isUnsaved());
  }
}
