import { Component, computed, effect, inject, signal, TemplateRef, viewChild } from '@angular/core';
import { defer, filter, map, switchMap, type Observable } from 'rxjs';
import { MenuAccess } from '../../../core/access/menu-access';
import { allFilled, filled, type Sparse } from '../../../core/back-office/filled';
import { replyTo, withRetry, type ReplyMessage } from '../../../core/back-office/reply';
import { saver } from '../../../core/back-office/save';
import { ClientAvailableCodesService } from '../../../core/lookups/client-available-codes-service';
import { AlertBox } from '../../../core/messages/alert-box';
import { ReplyBox } from '../../../core/messages/reply-box';
import { TelvaroLoader } from '../../../core/messages/telvaro-loader';
import { Dialog, DialogFrame, DialogHandle } from '../../../core/ui/dialog/dialog';
import { Entries } from '../../../core/ui/field/entries';
import { FileChooser } from '../../../core/ui/file-chooser/file-chooser';
import { joined } from '../../../core/ui/text/texts';
import { noUpdate, type ImportAnswer, type ImportExceptionLine } from '../import-replies';
import { ConfigureImportFile } from '../new-layout/configure-import-file';
import { LayoutTable } from '../new-layout/layout-table';
import { PayrollRunTimesheetImportService } from '../payroll-run-timesheet-import-service';
import { FixLists } from '../review/fix-lists';
import { importedText, useless } from '../review/import-review';
import { ReviewWindow } from '../review/review-window';
import { checkTimesheetFiles, endingOf, readTimesheetFile } from '../timesheet-file';
import { LayoutChoice, noLayout, type ImportLayout } from './layout-choice';

const wantedLists = {
  location: true,
  department: true,
  division: true,
  jobCodes: true,
  project: true,
  shift: true,
  payCodes: true,
  timeSheetImportLayouts: true,
};

/** Brings the hours of a file into the open payrolls. */
@Component({
  selector: 'app-payroll-action-upload',
  imports: [
    AlertBox,
    DialogFrame,
    FileChooser,
    LayoutChoice,
    ReplyBox,
    ReviewWindow,
    TelvaroLoader,
  ],
  templateUrl: './file-import.html',
})
export class FileImport {
  private readonly importService = inject(PayrollRunTimesheetImportService);
  private readonly clientAvailableCodesService = inject(ClientAvailableCodesService);
  private readonly dialog = inject(Dialog);
  protected readonly handle = inject(DialogHandle);

  protected readonly lists = new FixLists(inject(MenuAccess));
  protected readonly codes = replyTo(
    () => wantedLists,
    (wanted) => this.clientAvailableCodesService.getTsImportGetCodes(wanted),
  );
  /** Nothing can be chosen from lists that were refused, so these can be asked for again too. */
  protected readonly listsMessage = computed(() =>
    withRetry(this.codes.message(), this.codes.reload),
  );
  protected readonly layouts = computed(() => {
    const codes = this.codes.known();
    return codes && allFilled(codes.availableTimeSheetImportLayouts, noLayout);
  });

  private readonly entries = inject(Entries);
  /** Once it may be used */
  protected readonly layout = signal<ImportLayout | undefined>(undefined);
  private readonly layoutChoice = viewChild(LayoutChoice);
  /** Another file may take the hours away that one has just brought, or may have brought. */
  private hasImported = false;
  protected readonly files = signal<readonly File[]>([]);
  protected readonly checkFiles = checkTimesheetFiles;
  protected readonly canImport = computed(
    () =>
      !!this.layout() &&
      this.entries.areReadable() &&
      !!this.files().length &&
      !this.reading.isSaving(),
  );

  /** Reads the file; imports it as well where nothing is reviewed. */
  protected readonly reading = saver();
  private readonly notice = signal<ReplyMessage | undefined>(undefined);
  protected readonly message = computed(
    () => this.notice() ?? this.reading.message() ?? this.listsMessage(),
  );

  constructor() {
    effect(() => {
      const codes = this.codes.data();
      if (codes) this.lists.take(codes);
    });
  }

  /** What was said of the former file no longer counts. */
  protected chooseFile(files: readonly File[]): void {
    this.files.set(files);
    this.exceptions.set([]);
    this.notice.set(undefined);
    this.reading.clearMessage();
    if (!files.length || !this.hasImported) return;
    this.hasImported = false;
    this.layout.set(undefined);
    this.layoutChoice()?.preCheck.reload();
  }

  /** A new layout, and the codes created for it, are in the lists from then on. */
  protected async createLayout(): Promise<void> {
    const sample = await this.dialog.open<string>(ConfigureImportFile, { size: 'lg' }).result;
    if (sample === undefined) return;
    const inputs = { sample, codes: this.codes.data() };
    await this.dialog.open(LayoutTable, { size: 'xxl', inputs }).result;
    this.codes.reload();
  }

  // --- Import with a review ---------------------------------------------------------------------

  private readonly reviewWindow = viewChild.required<TemplateRef<never>>('reviewWindow');
  protected firstStep!: () => Observable<ImportAnswer>;

  protected async process_importFile(): Promise<void> {
    const [file] = this.files();
    const { timeSheetImportLayoutCode: code, timeSheetImportLayoutDelimiter: delimiter } =
      this.layout()!;
    this.notice.set(undefined);
    if (delimiter === 'Tab' && endingOf(file) !== 'txt') {
      this.notice.set({ type: 'warning', text: notTabText });
      return;
    }
    const content = defer(() => readTimesheetFile(file));
    const text = ['Tab', 'Pipe'].includes(delimiter)
      ? content.pipe(map((text) => ({ text })))
      : content.pipe(switchMap((text) => this.importService.readFile(text, code)));
    const read = await this.reading.send(async () =>
      (await this.layoutChoice()!.isStillAgreed()) ? text : undefined,
    );
    if (!read) return;
    // Once the hours are there, the back office tells who enters others: what came in before, the warning does.
    this.firstStep = () =>
      this.importService.getExceptions(code, read.data.text ?? '').pipe(
        switchMap(async (answer) =>
          (await this.layoutChoice()!.isStillAgreed()) ? answer : undefined,
        ),
        filter((answer) => answer !== undefined),
      );
    await this.openReview();
  }

  /** The user may come back to choose another file; a cancelled import is given up. */
  private async openReview(): Promise<void> {
    // Who left it while the hours were on their way must not find their file here, to be sent once more.
    const end = await this.dialog.open<string>(this.reviewWindow(), { size: 'xxl' }).closed;
    if (end === '') return;
    this.handle.close();
    await this.handle.closed;
    if (!end) return;
    await this.dialog.confirm({ title: 'Successful Import', message: end, buttons: ['Close'] });
  }

  // --- Import without a review ------------------------------------------------------------------

  private readonly exceptionsWindow = viewChild.required<TemplateRef<never>>('exceptionsWindow');
  protected readonly exceptions = signal<readonly Sparse<ImportExceptionLine>[]>([]);

  /** `reload` tells whether the hours of an earlier file may go, once the user was asked. */
  protected async importFile(file: File, reload?: boolean): Promise<void> {
    const { timeSheetImportLayoutCode: importFileLayout } = this.layout()!;
    this.notice.set(undefined);
    this.exceptions.set([]);
    const reply = await this.reading.send(async () => {
      if (!(await this.layoutChoice()!.isStillAgreed())) return undefined;
      // Also when no answer comes, or one without a word.
      this.hasImported = true;
      return defer(() => readTimesheetFile(file)).pipe(
        switchMap((importFile) =>
          this.importService.postTimesheetImportData({
            importFileLayout,
            importFile,
            reloadFile: !!reload,
            responseReload: reload !== undefined,
          }),
        ),
      );
    });
    if (!reply) return;
    const { timeSheetUpdateStatus, timeSheetExceptionsReport = [] } = reply.data;
    if (reply.text) this.files.set([]);
    const [record] = timeSheetUpdateStatus ?? [];
    const status = filled(record, noUpdate);
    if (status.batchNumber && status.currFile) {
      const answer = await this.dialog.confirm({
        title: 'Confirmation',
        message: reloadText(status),
        buttons: ['No', 'Yes'],
        size: 'lg',
        closable: true,
      });
      if (answer) await this.importFile(file, answer === 'Yes');
    } else if (timeSheetExceptionsReport.length) {
      this.exceptions.set(timeSheetExceptionsReport);
    } else if (record && !status.batchNumber) {
      this.notice.set({ type: 'info', text: 'No changes made to the batch.' });
    } else if (!reply.text) {
      this.notice.set(
        record
          ? { type: 'success', text: importedText(status.batchNumber) }
          : { type: 'warning', text: useless(reply.data) },
      );
    }
  }

  protected textOf(line: Sparse<ImportExceptionLine>): string {
    const { lineNumber, employeeName, errorMessage, importValue } = line;
    return joined(': ', lineNumber, joined(' ', employeeName, errorMessage, importValue));
  }

  protected async showExceptions(): Promise<void> {
    await this.dialog.open(this.exceptionsWindow(), { size: 'md' }).result;
    this.chooseFile([]);
  }
}

const notTabText =
  'Please select the .txt file you wish to import as current import layout file type is different format.';

function reloadText({ currFile, prevFile, prevDate, prevTime }: typeof noUpdate): string {
  const former = joined(
    ' ',
    prevFile && `file ${prevFile}`,
    prevDate && `downloaded on ${prevDate}`,
    prevTime && `at ${prevTime}`,
  );
  return (
    `Attention!!!! The Batch referenced by this file (${currFile}) has previously had a download against it` +
    `${former && ` - it was ${former}`}. If YOU CONTINUE, you will delete all data ` +
    'previously downloaded. Choosing NO will add these people to the exception report and they will have to be ' +
    'handled manually, which is your best option. Choose yes if you would like to re-download the file and ' +
    'overlay the current time sheets. Do you want to continue?'
  );
}
