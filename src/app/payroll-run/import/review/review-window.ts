import {
  Component,
  computed,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  input,
  OnInit,
  output,
  signal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NgbNavModule } from '@ng-bootstrap/ng-bootstrap/nav';
import { catchError, firstValueFrom, map, of, timeout, type Observable } from 'rxjs';
import type { Sparse } from '../../../core/back-office/filled';
import { bodyOf, messageOf, type ReplyMessage } from '../../../core/back-office/reply';
import { saver } from '../../../core/back-office/save';
import { AlertBox } from '../../../core/messages/alert-box';
import { defaultText } from '../../../core/messages/display-alert-message-service';
import { TelvaroLoader } from '../../../core/messages/telvaro-loader';
import { AuthService } from '../../../core/session/auth-service';
import type { GridColumn } from '../../../core/ui/data-grid/column';
import { DataGrid } from '../../../core/ui/data-grid/data-grid';
import { Dialog, DialogFrame, DialogHandle } from '../../../core/ui/dialog/dialog';
import { Entries } from '../../../core/ui/field/entries';
import { joined, someOf } from '../../../core/ui/text/texts';
import { Unread } from '../../../core/ui/unread';
import { askBeforeLeaving, askInstead } from '../../../core/unsaved-work/unsaved-work';
import { ExportBar } from '../../../reporting/report-screen/export-bar';
import type {
  ImportAnswer,
  ImportExceptionsReply,
  ImportReviewLine,
  ImportReviewReply,
} from '../import-replies';
import { PayrollRunTimesheetImportService } from '../payroll-run-timesheet-import-service';
import { ExceptionLists } from './exception-lists';
import type { FixLists } from './fix-lists';
import { ImportReports, type ReportFormat } from './import-reports';
import {
  changedPeople,
  failureText,
  importedText,
  ImportReview,
  linesIn,
  useless,
} from './import-review';

/** A check may take long; one that never ends must not keep the corrections. In milliseconds. */
const patience = 120_000;

/**
 * Leads an import to the timesheets: exceptions are corrected or left out, then the lines are reviewed
 * and sent. A step that fails changes nothing and can be tried again.
 */
@Component({
  selector: 'app-import-review',
  imports: [
    AlertBox,
    DataGrid,
    DialogFrame,
    ExceptionLists,
    ExportBar,
    NgbNavModule,
    TelvaroLoader,
    Unread,
  ],
  templateUrl: './review-window.html',
  styleUrl: './review-window.scss',
  host: {
    '[class.exceptions]': "step() === 'Error Report' || isRemovedTab()",
    '[class.ready]': "step() === 'Review' && !isRemovedTab()",
  },
})
export class ReviewWindow implements OnInit {
  private readonly importService = inject(PayrollRunTimesheetImportService);
  private readonly importReports = inject(ImportReports);
  private readonly destroyRef = inject(DestroyRef);
  private readonly dialog = inject(Dialog);
  private readonly entries = inject(Entries);
  protected readonly handle = inject(DialogHandle);

  /** Brings the hours, and with them the first exceptions. */
  readonly firstStep = input.required<() => Observable<ImportAnswer>>();
  readonly lists = input.required<FixLists>();
  readonly fileName = input('');
  /** What the columns call an exception */
  readonly word = input<'Exception' | 'Error'>('Exception');
  /** Heads the printed review. */
  readonly reviewTitle = input('Timesheet Import - Ready for Import');
  /** Asked before the hours are sent. An `end` tells why they no longer may be. */
  readonly lastLook = input<() => Observable<{ end?: string }>>(() => of({}));
  /** The hours are checked: codes may have been created since the lists were read. */
  readonly checked = output();
  /** The hours are in the timesheets, as this text says. */
  readonly sent = output<string>();
  /** No hours came, and the user wants to begin anew. */
  readonly back = output();

  protected readonly review = new ImportReview();
  protected readonly step = signal<keyof typeof titles>('');
  protected readonly tab = signal('tab-ready-for-import');
  /** Hours came, and were not sent yet. */
  private readonly isOpen = computed(() => !!this.review.status() && this.step() !== 'Submit');
  protected readonly isRemovedTab = computed(
    () => this.step() === 'Review' && this.tab() === 'tab-removed-from-import',
  );
  protected readonly title = computed(() =>
    this.isRemovedTab() ? 'Timesheet Import - Removed from Import' : titles[this.step()],
  );

  protected readonly steps = saver();
  /** Without an answer only the back office knows whether the hours are in the timesheets. */
  protected readonly submission = saver(() => this.lookForHours());
  /** Since then a refusal may mean that they are. */
  private mayBeIn = false;
  protected readonly isReviewed = signal(false);
  protected readonly isBusy = computed(() => this.steps.isSaving() || this.submission.isSaving());
  /** Why a reply that was no refusal is of no use */
  private readonly fault = signal('');
  private readonly retry = signal<(() => void) | undefined>(undefined);
  protected readonly message = computed((): ReplyMessage | undefined => {
    if (this.fault()) return { type: 'warning', text: this.fault() };
    const [step, submission] = [this.steps.message(), this.submission.message()];
    // An information hides no refusal.
    const told = step?.type === 'warning' ? step : (submission ?? step);
    if (!told || told.type === 'success') return undefined;
    const isLost = told.outcome === 'unanswered' && told === submission;
    const isFailure = ['failed', 'unanswered'].includes(told.outcome) && !isLost;
    return isFailure
      ? { type: told.type, text: failureText, retry: this.retry() }
      : { type: told.type, text: told.text };
  });
  /** Beside other messages: none may hide it. */
  protected readonly notLeftOut = computed(() => {
    const names = this.isOpen() && this.review.notLeftOut();
    return (
      names &&
      `These lines count as corrected by now, and will be imported although you have left them out: ${names}. Please correct the timesheets afterwards, or cancel this import.`
    );
  });

  protected readonly facts = computed(() => {
    const { importDefinition, recordCount, errorCount } = this.review.status()!;
    const payGroups = this.step() === 'Review' ? this.review.payGroups() : [];
    return [
      {
        'Batch Number': this.review.batchNumbers(),
        'Current Import Layout': importDefinition,
        ...(this.fileName() && { 'File name': this.fileName() }),
        'Total Records without Exceptions': recordCount,
        'Total Records with Exceptions': errorCount,
        'Total Records': this.review.recordCount(),
      },
      ...payGroups.map((payGroup) => ({
        'Pay Group': joined(' - ', payGroup.payGroup, payGroup.payGroupDescription),
        Start: payGroup.payGroupStartDate,
        End: payGroup.payGroupEndDate,
        'Pay Date': payGroup.payGroupPayDate,
      })),
    ].map((row) => Object.entries(row).map(([name, text]) => ({ name, text })));
  });

  protected readonly columns: GridColumn<ImportReviewLine>[] = [
    { field: 'batchNumber', caption: 'Batch' },
    { field: 'employee' },
    { field: 'employeeName', caption: 'Name' },
    { field: 'payCode' },
    { field: 'hoursUnits', caption: 'HRS-UNITS', format: 'fixedPoint' },
    { field: 'hoursWorked', caption: 'HRS-WRKD', format: 'fixedPoint' },
    {
      field: 'payRate',
      format: 'fixedPoint',
      decimals: 4,
      visible: inject(AuthService).getShowPayRate(),
    },
    { field: 'chargeDate', caption: 'Date' },
    { field: 'division' },
    { field: 'department' },
  ];

  constructor() {
    askBeforeLeaving(() => this.isOpen());
    askInstead(this.submission, () => this.canCancel());
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    effect(() => {
      this.step();
      this.message();
      const body = nativeElement.querySelector('.modal-body');
      if (body) body.scrollTop = 0;
    });
  }

  ngOnInit(): void {
    this.begin();
  }

  private readonly begin = async (): Promise<void> => {
    if (this.steps.isSaving()) return;
    this.checked.emit();
    const reply = await this.ask(this.firstStep()(), this.begin);
    if (reply?.message) {
      this.fault.set(reply.message);
      return;
    }
    // Asked on the way, the user has given it up.
    const isGivenUp = reply === undefined && !this.steps.message();
    if (isGivenUp && !this.handle.isOver) return this.back.emit();
    this.step.set('Error Report');
    if (reply) await this.takeExceptions(reply);
  };

  /** Sends the corrections, and goes on to the review when the user is done or nothing is left. */
  protected async correct(isDone = false): Promise<void> {
    if (this.entries.leadToUnreadable()) return;
    const { review } = this;
    if (review.invalid()) {
      return this.warn(`Please fix the highlighted error(s).\n\n${review.invalid()}`);
    }
    const corrections = review.corrections();
    const { jobCostErrors, employeeErrors } = corrections;
    if (!isDone && !jobCostErrors?.length && !employeeErrors?.length) {
      return this.warn('Invalid Request - No Corrected Import Values found to resubmit.');
    }
    this.checked.emit();
    const reply = await this.ask(this.importService.correct(corrections));
    if (reply) await this.takeExceptions(reply, isDone);
  }

  protected async goOn(): Promise<void> {
    const open = this.review.open();
    if (!open) return this.correct(true);
    await this.warn(
      `Please select a value for each exception.\n\nIf you do not wish to import lines, select "DO NOT IMPORT"\n\nStill open: ${open}`,
      'Cancel',
    );
  }

  private async takeExceptions(
    reply: Sparse<ImportExceptionsReply>,
    isDone = false,
  ): Promise<void> {
    if (!this.review.takeExceptions(reply)) {
      this.fault.set(useless(reply));
      return;
    }
    // Without its report, the lists tell whether an exception is left.
    const isLeft = reply.timeSheetExceptionsReport?.length ?? this.review.hasExceptions();
    if (isDone || !isLeft) await this.readReview();
  }

  private readonly readReview = async (): Promise<void> => {
    const reply = await this.ask(this.latestReview(), this.readReview);
    if (!reply) return;
    const changed = this.step() === 'Review' ? this.changedIn(reply) : [];
    this.review.takeReview(reply);
    this.isReviewed.set(true);
    this.tab.set('tab-ready-for-import');
    this.step.set('Review');
    if (changed.length) this.fault.set(changedText(changed));
  };

  private latestReview() {
    return this.importService.getReview(this.review.reference());
  }

  /** Whose lines are no longer as the user has them before them */
  private changedIn(review: Sparse<ImportReviewReply>): string[] {
    const seen = this.columns.filter(({ visible }) => visible !== false);
    const fields = seen.map(({ field }) => field!);
    return changedPeople(this.review.lines(), linesIn(review), fields);
  }

  protected edit(): void {
    // It was about what was to be sent, not about what is corrected now.
    this.fault.set('');
    if (this.submission.message()?.outcome === 'refused') this.submission.clearMessage();
    this.tab.set('tab-ready-for-import');
    this.step.set('Error Report');
  }

  protected async submit(): Promise<void> {
    if (this.review.leavesOut()) {
      const answer = await this.dialog.confirm({
        title: 'Warning',
        message:
          'You have removed lines from this file, these items will not be imported to your time sheet.\n\nIf you wish to edit your file before proceeding, select Cancel and review your data.',
        buttons: ['CONFIRM', 'CANCEL'],
      });
      if (answer !== 'CONFIRM') return;
    }
    this.fault.set('');
    this.steps.clearMessage();
    const sent = await this.submission.send(async () => {
      const review = (await this.mayStillSend()) && (await this.look(this.latestReview()));
      if (!review) return undefined;
      if (!this.changedIn(review).length) return this.importService.submit(this.review.reference());
      // The counts come with the exceptions.
      await this.correct(true);
      return undefined;
    });
    if (!sent) return;
    // Whatever came of it, nobody shall send the same hours again.
    this.step.set('Submit');
    if (sent.type === 'success' && sent.text) this.sent.emit(this.successText(sent.text));
    else this.fault.set(useless(sent.data));
  }

  private async mayStillSend(): Promise<boolean> {
    const reply = await this.look(this.lastLook()());
    if (!reply?.end) return !!reply;
    this.fault.set(reply.end);
    this.step.set('Submit');
    return false;
  }

  /** Reads what belongs to the submission. Where it doesn't come, the user can send once more. */
  private async look<Reply extends object>(reading: Observable<Reply>) {
    const answer = reading.pipe(
      timeout(patience),
      map(bodyOf),
      catchError(() => of(undefined)),
      takeUntilDestroyed(this.destroyRef),
    );
    const body = await firstValueFrom(answer, { defaultValue: undefined });
    const message = messageOf(body);
    if (body && message?.type !== 'warning') return body;
    this.fault.set(message?.text ?? defaultText);
    if (body && this.mayBeIn) this.step.set('Submit');
    return undefined;
  }

  /** Without an answer only the back office knows whether the hours are in the timesheets. */
  private readonly lookForHours = async (): Promise<void> => {
    this.mayBeIn = true;
    this.isReviewed.set(false);
    const review = await this.ask(this.latestReview(), this.lookForHours);
    if (!review) return;
    this.isReviewed.set(true);
    if (this.changedIn(review).length) await this.correct(true);
  };

  private successText(status: string): string {
    const isAdded = status.includes('added to employee profile successfully');
    return [
      importedText(this.review.status()!.batchNumber),
      ...(isAdded ? ['Employee Number(s) added to employee profile successfully.'] : []),
    ].join('\n\n');
  }

  // --- Reports ----------------------------------------------------------------------------------

  protected writeReview(format: ReportFormat): void {
    this.importReports.writeReview(this.review, this.reviewTitle(), format);
  }

  protected writeExceptions(format: ReportFormat): void {
    const part = this.isRemovedTab() ? 'Removed From Import' : 'Exception';
    this.importReports.writeExceptions(
      this.review,
      `Timesheet Import - ${part}`,
      this.word(),
      format,
    );
  }

  // --- Asking -----------------------------------------------------------------------------------

  /** `retry` is for what can be asked again as it was. */
  private async ask<Reply>(request: Observable<Reply>, retry?: () => void) {
    this.fault.set('');
    this.retry.set(undefined);
    // Before there are corrections, nothing is lost by waiting: a time vendor takes his time.
    const inTime = this.review.status() ? request.pipe(timeout(patience)) : request;
    // An import that the user gives up changes nothing.
    const reply = await this.steps.send(inTime.pipe(takeUntilDestroyed(this.destroyRef)));
    if (!reply) this.retry.set(retry);
    const isRefused = this.steps.message()?.outcome === 'refused';
    if (isRefused && this.mayBeIn && this.step() === 'Review') this.step.set('Submit');
    return reply?.data;
  }

  private async warn(message: string, button = 'Close'): Promise<void> {
    await this.dialog.confirm({ title: 'Warning', message, buttons: [button], closable: true });
  }

  private async canCancel(): Promise<boolean> {
    if (!this.isOpen() && !this.isBusy()) return true;
    const answer = await this.dialog.confirm({
      title: 'Warning',
      message: 'Are you sure you want to cancel the timesheet import?',
    });
    return answer === 'Yes';
  }
}

function changedText(people: readonly string[]): string {
  return `The timesheets have changed since you looked through this import, and with them the lines of ${someOf(people)}. Please look through them again before you send them.`;
}

const titles = {
  '': 'Timesheet Import',
  'Error Report': 'Timesheet Import - Exception Report',
  Review: 'Timesheet Import - Ready for Import',
  Submit: 'Timesheet Import',
};
