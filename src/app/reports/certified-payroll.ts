import { Component, DestroyRef, effect, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { Subscription } from 'rxjs';
import type { Sparse } from '../core/back-office/filled';
import { messageOf, type ReplyMessage } from '../core/back-office/reply';
import { FileService } from '../core/files/file-service';
import {
  defaultText,
  DisplayAlertMessageService,
} from '../core/messages/display-alert-message-service';
import { GlobalDisplayMessage } from '../core/messages/global-display-message';
import { ReplyBox } from '../core/messages/reply-box';
import { TelvaroLoader } from '../core/messages/telvaro-loader';
import { AuthService } from '../core/session/auth-service';
import {
  ReportsWh347Service,
  type CertifiedPayrollReply,
  type CertifiedPayrollRequest,
} from '../reporting/data/hr-reports';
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
        [disabled]="!gate.isOpen()"
        (click)="getFilteredData()"
      >
        View Report
      </button>
    </app-filter-bar>
    <app-telvaro-loader [isLoading]="isLoading()" />
    <app-reply-box [of]="message()" />
  `,
})
export class CertifiedPayroll {
  private readonly authService = inject(AuthService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly displayAlertMessageService = inject(DisplayAlertMessageService);
  private readonly fileService = inject(FileService);
  private readonly reportsWh347Service = inject(ReportsWh347Service);

  protected readonly filters = {
    weekEnding: new SingleDate('Week Ending Date'),
    initialized: new CheckBox('Process Initialized Vouchers Instead of Posted'),
    byProject: new CheckBox('Allocate Deductions/Taxes by Project (unchecked = Gross)'),
    projects: new CertifiedProjects(),
  };
  protected readonly allFilters = Object.values(this.filters);

  protected readonly gate = new RunGate(() => this.allFilters);

  private request?: Subscription;
  protected readonly isLoading = signal(false);
  protected readonly message = signal<ReplyMessage | undefined>(undefined);

  constructor() {
    this.displayAlertMessageService.resetGlobalMessage();
    // What the user can mend goes by itself.
    effect((onCleanup) => {
      const message = this.message();
      if (message?.type !== 'warning' || message.retry) return;
      const timer = setTimeout(() => this.message.set(undefined), 7000);
      onCleanup(() => clearTimeout(timer));
    });
  }

  protected getFilteredData(): void {
    this.displayAlertMessageService.resetGlobalMessage();
    this.gate.close();
    const { weekEnding, initialized, byProject, projects } = chosenIn(this.filters);
    const codes = projects.map(({ projectCode }) => projectCode);
    if (codes.includes('')) {
      this.warn('Please enter valid Project Code');
    } else if (new Set(codes).size < codes.length) {
      this.warn('Same project code exist multiple times');
    } else {
      this.fetch({
        clientId: this.authService.getClientID(),
        workWeekEndingDate: weekEnding.replaceAll('/', '-'),
        processInitializedVouchers: !!initialized,
        allocateByProject: !!byProject,
        projectsPayNumbersEntry: projects.map(({ projectCode, payrollNumber }) => ({
          projectCode,
          payrollNumber,
        })),
      });
    }
  }

  private fetch(body: CertifiedPayrollRequest): void {
    this.message.set(undefined);
    this.isLoading.set(true);
    this.request?.unsubscribe();
    this.request = this.reportsWh347Service
      .getClientWH347ReportData(body)
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe({
        next: (reply) => {
          this.isLoading.set(false);
          this.take(reply, body.clientId);
        },
        error: (error) => {
          console.error(error);
          this.isLoading.set(false);
          const retry = () => this.fetch(body);
          this.message.set({ type: 'warning', text: defaultText, retry });
        },
      });
  }

  private take(reply: Sparse<CertifiedPayrollReply>, clientId: string | null): void {
    const message = messageOf(reply);
    if (message?.text.includes('At least 1 template required')) this.warn(noData);
    else if (message) this.message.set(message);
    else if (!reply.response) this.warn(noData);
    else this.fileService.convertToPdfFromBlob(reply.response, `${clientId} - Wh37 Report.pdf`);
  }

  private warn(text: string): void {
    this.message.set({ type: 'warning', text });
  }
}
