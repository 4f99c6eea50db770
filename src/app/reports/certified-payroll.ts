/*
 * Requests the WH-347 certified payroll for one week and a list of projects, and hands the PDF
 * that comes back to the file service. A press on the button checks the projects first and sends
 * nothing if a code is blank or repeated. Warnings from these checks and messages from the back
 * office end up in the same signal, download.message, which the reply box shows. An effect watches
 * that signal and takes plain warnings away after a while.
 */
import { Component, effect, inject } from '@angular/core';
import { messageOf } from '../core/back-office/reply';
import { FileService } from '../core/files/file-service';
import { DisplayAlertMessageService } from '../core/messages/display-alert-message-service';
import { GlobalDisplayMessage } from '../core/messages/global-display-message';
import { ReplyBox } from '../core/messages/reply-box';
import { TelvaroLoader } from '../core/messages/telvaro-loader';
import { AuthService } from '../core/session/auth-service';
import { ReportsWh347Service } from '../reporting/data/hr-reports';
import { fileRequest } from '../reporting/export/file-request';
import { FilterBar } from '../reporting/report-screen/filter-bar';
import { CheckBox } from '../reporting/report-screen/filters/check-box';
import { SingleDate } from '../reporting/report-screen/filters/single-date';
import { chosenIn } from '../reporting/report-screen/report';
import { ReportHeading } from '../reporting/report-screen/report-heading';
import { RunGate } from '../reporting/report-screen/run-gate';
import { CertifiedProjects } from './certified-projects';

const noData = 'No data returned for the selected inputs.';

/** The certified payroll of a week, which the back office writes as a PDF. */
@Component({
  selector: 'app-reports-payroll-wh347',
  imports: [FilterBar, GlobalDisplayMessage, ReplyBox, ReportHeading, TelvaroLoader],
  template: `
    <app-report-heading title="WH-347 Certified Payroll" />
    <!-- Of projects that can't be had, and of a file that can't be saved. -->
    <app-global-display-message />
    <app-filter-bar [filters]="allFilters">
      <button
        type="button"
        class="btn btn-primary"
        style="width: var(--filter-width, auto)"
        [disabled]="!gate.isOpen()"
        (click)="getFilteredData()"
      >
        View Report
      </button>
    </app-filter-bar>
    <app-telvaro-loader [isLoading]="download.isRunning()" />
    <app-reply-box [of]="download.message()" />
  `,
})
export class CertifiedPayroll {
  private readonly authService = inject(AuthService);
  private readonly displayAlertMessageService = inject(DisplayAlertMessageService);
  private readonly fileService = inject(FileService);
  private readonly reportsWh347Service = inject(ReportsWh347Service);

  protected readonly filters = {
    weekEnding: new SingleDate('Week Ending Date'),
    initialized: new CheckBox('Process Initialized Vouchers Instead of Posted'),
    byProject: new CheckBox('Allocate Deductions/Taxes by Project (unchecked = Gross)'),
    projects: new CertifiedProjects(),
  };
  /**
   * One list for the filter bar and the gate, so both know the same filters. Object.values keeps
   * the order in which they are written above.
   */
  protected readonly allFilters = Object.values(this.filters);

  protected readonly gate = new RunGate(() => this.allFilters);

  protected readonly download = fileRequest();

  constructor() {
    this.displayAlertMessageService.resetGlobalMessage();
    // What the user can mend goes by itself.
    effect((onCleanup) => {
      const message = this.download.message();
      if (message?.type !== 'warning' || message.retry) return;
      const timer = setTimeout(() => this.download.message.set(undefined), 7000);
      onCleanup(() => clearTimeout(timer));
    });
  }

  /**
   * Messages are reset and the gate is closed before the checks, so this happens for a refused
   * press as well.
   */
  protected getFilteredData(): void {
    this.displayAlertMessageService.resetGlobalMessage();
    this.gate.close();
    const { weekEnding, initialized, byProject, projects } = chosenIn(this.filters);
    const codes = projects.map(({ projectCode }) => projectCode);
    // Blank codes are tested before repeated ones: two blank rows are also duplicates, but the
    // user should hear that a code is missing.
    if (codes.includes('')) {
      this.warn('Please enter valid Project Code');
    } else if (new Set(codes).size < codes.length) {
      this.warn('Same project code exist multiple times');
    } else {
      const clientId = this.authService.getClientID();
      // The date goes out with dashes, '03/09/2024' as '03-09-2024'. Of each project only the code
      // and payroll number are sent; the row id is for the screen alone.
      const request = this.reportsWh347Service.getClientWH347ReportData({
        clientId,
        workWeekEndingDate: weekEnding.replaceAll('/', '-'),
        processInitializedVouchers: !!initialized,
        allocateByProject: !!byProject,
        projectsPayNumbersEntry: projects.map(({ projectCode, payrollNumber }) => ({
          projectCode,
          payrollNumber,
        })),
      });
      this.download.start('WH-347 Certified Payroll', request, async (reply) => {
        // Three outcomes, in this order. A message is passed on as it is, except the one about a
        // required template, which is reworded as no data. An answer with neither message nor file
        // also means no data. Only then is there a PDF to convert.
        const message = messageOf(reply);
        if (message && !message.text.includes('At least 1 template required')) return message;
        if (message || !reply.response) return { type: 'warning', text: noData };
        return this.fileService.convertToPdfFromBlob(
          reply.response,
          `${clientId} - Wh37 Report.pdf`,
        );
      });
    }
  }

  /**
   * Sets no retry, so the effect in the constructor removes the warning by itself.
   */
  private warn(text: string): void {
    this.download.message.set({ type: 'warning', text });
  }
}
