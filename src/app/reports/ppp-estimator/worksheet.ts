/*
 * Loads the payroll figures of a covered period and offers them as an XLSX download in a dialog.
 * The inputs say for which companies, period and form; `worksheet` holds the reply and `rows`
 * takes the list out of it. From these the template chooses between a warning with a retry, a
 * loader, the download button and a note that nobody was paid. A click sends the rows to the
 * printing service, together with the columns that suit the form and the right to see pay.
 */
import { Component, computed, inject, input } from '@angular/core';
import { AlertBox } from '../../core/messages/alert-box';
import { TelvaroLoader } from '../../core/messages/telvaro-loader';
import { replyTo } from '../../core/back-office/reply';
import { AuthService } from '../../core/session/auth-service';
import { DialogFrame } from '../../core/ui/dialog/dialog';
import { Icon } from '../../core/ui/icon/icon';
import { downloadOptions } from '../../reporting/download-options';
import { PrintingReportService } from '../../reporting/export/printing-report-service';
import type { ReportColumn, SheetFormat } from '../../reporting/export/report';
import type { FormType } from './loan';
import {
  PppLoanEstimatorService,
  type Companies,
  type CoveredPeriod,
} from './ppp-loan-estimator-service';

const disclaimer =
  'This worksheet is made from your payroll records and is provided for your information only.\n' +
  'Please review the figures before you use them in your forgiveness application. Payroll that was processed elsewhere is not included.';

/** The figures behind an estimate, employee by employee, as a workbook. */
@Component({
  selector: 'app-ppp-worksheet',
  imports: [AlertBox, DialogFrame, Icon, TelvaroLoader],
  template: `
    <app-dialog-frame title="PPP Forgiveness Worksheet">
      @if (worksheet.message() && !worksheet.data()) {
        <app-alert-box
          type="warning"
          text="We could not load the worksheet of this covered period."
          [retry]="worksheet.reload"
        />
      } @else if (worksheet.isLoading()) {
        <app-telvaro-loader [isLoading]="true" />
      } @else if (rows().length) {
        <button type="button" class="btn btn-outline-primary w-100" (click)="onDownload()">
          <app-icon name="download" /> {{ title }}
        </button>
      } @else {
        <p class="mb-0">Nobody was paid in this covered period.</p>
      }
    </app-dialog-frame>
  `,
})
export class Worksheet {
  private readonly service = inject(PppLoanEstimatorService);
  private readonly printingReportService = inject(PrintingReportService);
  /**
   * Read once when the dialog is created; it decides which columns of the workbook are hidden.
   */
  private readonly showsPay = inject(AuthService).getShowPayRate();

  readonly companies = input.required<Companies>();
  readonly period = input.required<CoveredPeriod>();
  readonly formType = input.required<FormType>();

  /**
   * Caption of the button only; the workbook gets its own title in `onDownload`.
   */
  protected readonly title =
    `PPP Forgiveness Worksheet - ${inject(AuthService).getClientID()}`.toUpperCase();
  /**
   * Required inputs can't be read while the fields are being set up, so both arguments are
   * functions that read them later. In the template a message counts as a failure only as long as
   * there is no data.
   */
  protected readonly worksheet = replyTo(
    () => this.period(),
    (period) => this.service.getPPPWorkSheetData(this.companies(), period, this.formType()),
  );
  /**
   * Only the first entry of the content is used. The list is also empty while loading or after a
   * failure, so the template must ask for those cases before it says that nobody was paid.
   */
  protected readonly rows = computed(
    () => this.worksheet.data()?.content?.[0]?.worksheetData ?? [],
  );

  protected onDownload(): void {
    // The cast takes for granted that `downloadOptions` has an entry with this id; `find` would
    // otherwise give undefined.
    this.printingReportService.onDownload({
      format: downloadOptions.find(({ id }) => id === 'DownloadXLSX') as SheetFormat,
      title: 'Paycheck Protection Program - Forgiveness Worksheet',
      data: this.printingReportService.updateDataProvider(
        this.rows(),
        worksheetColumns(this.formType(), this.showsPay),
      ),
      footerText: disclaimer,
    });
  }
}

/**
 * Columns about pay stay in the list and are marked as hidden, while names, hours and FTEs show
 * for everybody. The form type changes a single column: reference quarter wages for the new form,
 * wages of the first quarter of 2020 otherwise.
 */
function worksheetColumns(formType: FormType, showsPay: boolean): ReportColumn[] {
  // Spread into each column that would reveal what somebody earns, including the wage reduction
  // and the mark for more than 100K.
  const pay = { hideColumn: !showsPay };
  return [
    { title: 'Client ID', dataKey: 'clientId' },
    { title: 'Employee Name', dataKey: 'employeeName' },
    { title: 'Employee Identifier', dataKey: 'employeeIdentifier' },
    { title: 'Cash Compensation', dataKey: 'cashCompensation', ...pay },
    {
      title: 'Employer State/ Local Taxes Assessed',
      dataKey: 'emplyrStateLocalTaxesAssessed',
      ...pay,
    },
    { title: 'Employer Retirement Benefit Costs', dataKey: 'emplyrRetirementBenefitCosts', ...pay },
    { title: 'Employer Healthcare Costs', dataKey: 'emplyrHealthCareCosts', ...pay },
    { title: 'Employee Pay Type', dataKey: 'employeePayType' },
    { title: 'Employee Full-time/ Part-time status', dataKey: 'employeeFtORPtStatus' },
    {
      title: 'Avg. Payroll Hours Per Week Entered in Payroll',
      dataKey: 'avgPayHoursPerWeekEnteredInPayroll',
    },
    { title: 'FTEs based on payroll hours INFORMATIONAL', dataKey: 'fteInformational' },
    { title: 'Avg. FTEs Simplified Method', dataKey: 'avgFTEEstimated' },
    { title: 'Over 100K for any 2019  Pay Period', dataKey: 'over100KIn2019PayPeriod', ...pay },
    { title: 'Wage Reduction', dataKey: 'wageReduction', ...pay },
    formType === 'NEW'
      ? { title: 'Reference Quarter Wages', dataKey: 'referenceQuarterWages', ...pay }
      : { title: 'Q1 2020 Wages', dataKey: 'q12020Wages', ...pay },
    { title: 'Covered Period Wages (Including FFCRA)', dataKey: 'coveredPeriodWagesFFCRA', ...pay },
  ];
}
