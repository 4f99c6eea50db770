import { computed, Service } from '@angular/core';
import type { NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import { readMoney } from '../../core/money/money';
import { ofCompany } from '../../core/session/memory';
import { kept } from './kept';
import {
  manualCheckSummary,
  type ManualCheckDates,
  type ManualCheckFigures,
  type ManualCheckReport,
} from './manual-check';

const noFigures: ManualCheckFigures = { grossPay: [], payCodes: [], taxCodes: [], deductions: [] };

/** What the steps of a manual check share: a single pay check outside the batches. */
@Service()
export class ManualCheckState {
  readonly selectedManualCheckDate = kept<NgbDateStruct | null>('selectedManualCheckDate', null);
  readonly selectedPeriodStartDate = kept<NgbDateStruct | null>('selectedPeriodStartDate', null);
  readonly selectedPeriodEndDate = kept<NgbDateStruct | null>('selectedPeriodEndDate', null);

  /** The accepted calculation with its days, as it will be recorded; none once anything has changed. */
  readonly manualCheckReviewSubmitData = kept<(ManualCheckDates & ManualCheckReport) | null>(
    'manualCheckReviewSubmitData',
    null,
  );
  readonly manualPayrollSummaryGrossPayRows = kept('grossPayManualCheck', noFigures.grossPay);
  readonly manualPayrollSummaryPayCodeRows = kept('summaryPayCodeManualCheck', noFigures.payCodes);
  readonly manualPayrollSummaryTaxCodeRows = kept('summaryTaxCodeManualCheck', noFigures.taxCodes);
  readonly deductionDataRows = kept('summaryDeductionsManualCheck', noFigures.deductions);
  /** Empty where the back office didn't tell it */
  readonly netPay = computed(
    () => readMoney(this.manualPayrollSummaryGrossPayRows()[0]?.netPay)?.toFixed(2) ?? '',
  );

  readonly manualCheckNumber = ofCompany('');
  /** Number and employee of a check that was sent to be recorded, while nobody has heard what became of it */
  readonly unansweredCheck = kept('unansweredCheck', '');
  readonly unansweredText = computed(() =>
    this.unansweredCheck()
      ? `There was no answer, so we do not know whether check ${this.unansweredCheck()} was recorded. Please look at the employee's pay stubs before you submit it again.`
      : '',
  );
  readonly manualCheckSuccessMessage = ofCompany('');

  /** Takes in a calculated check, for the summary and the submission. */
  getManualAndReviewSubmit(report: ManualCheckReport, dates: ManualCheckDates): void {
    this.manualCheckReviewSubmitData.set({ ...dates, ...report });
    this.take(manualCheckSummary(report));
  }

  forgetCalculation(): void {
    this.manualCheckReviewSubmitData.set(null);
    this.take(noFigures);
  }

  private take({ grossPay, payCodes, taxCodes, deductions }: ManualCheckFigures): void {
    this.manualPayrollSummaryGrossPayRows.set(grossPay);
    this.manualPayrollSummaryPayCodeRows.set(payCodes);
    this.manualPayrollSummaryTaxCodeRows.set(taxCodes);
    this.deductionDataRows.set(deductions);
  }

  forget(): void {
    this.forgetCalculation();
    this.selectedManualCheckDate.set(null);
    this.selectedPeriodStartDate.set(null);
    this.selectedPeriodEndDate.set(null);
    this.manualCheckNumber.set('');
    this.unansweredCheck.set('');
  }
}
