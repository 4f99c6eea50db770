/*
 * Lets the user pick the pay period whose employees are counted, for both kinds of report. The
 * constructor asks for the periods, and the choice goes straight into Eeo1ReportService, where the
 * wizard and the route guards find it.
 */
import { Component, computed, inject } from '@angular/core';
import { Loaded } from '../../core/messages/loaded';
import { SelectBox } from '../../core/ui/select-box/select-box';
import { joined } from '../../core/ui/text/texts';
import { Eeo1ReportService } from './eeo1-report-service';

/**
 * The select box is given null for no choice while the service keeps undefined, so the two
 * bindings convert in both directions.
 */
@Component({
  selector: 'app-eeo1-report-step3',
  imports: [Loaded, SelectBox],
  template: `
    <p>
      @if (report.report_source() === 'CA_PAY_DATA_REPORT') {
        The pay data report counts the employees of one pay period.
      } @else {
        The EEO-1 Component 1 Report counts the employees of one pay period.
      }
    </p>
    <app-select-box
      *appLoaded="report.periods"
      label="Select your workforce snapshot pay period:"
      placeholder="Please select an Option"
      [options]="periods()"
      [value]="report.step3_SELECTED_eeoRptPayPeriodObj() ?? null"
      (valueChange)="report.step3_SELECTED_eeoRptPayPeriodObj.set($event ?? undefined)"
    />
  `,
  styles: `
    app-select-box {
      max-width: 24rem;
    }
  `,
})
export class SnapshotStep {
  protected readonly report = inject(Eeo1ReportService);
  protected readonly periods = computed(() =>
    this.report.step3_availablePayPeriods().map((period) => {
      const text = joined(' to ', period.batchPariodStartDate, period.batchPeriodEndDate);
      // The value is the period object itself, not its text.
      return { value: period, text, title: text };
    }),
  );

  constructor() {
    this.report.periods.ask();
  }
}
