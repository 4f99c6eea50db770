/*
 * Leads through the opening of a support case in one dialog: the form, the upload of files if the
 * user has some, and the case number. `created` and `hasFiles` decide which step the template
 * shows. `createTicket` sets `hasFiles` from the form and `created` from the reply; `endFiles`
 * clears `hasFiles` and so moves on to the last step. Its button closes the dialog with the case
 * number as the result.
 */
import {
  afterRenderEffect,
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  input,
  signal,
} from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { offersLook, saver } from '../../core/back-office/save';
import { Sequences } from '../../core/back-office/sequences';
import { base64 } from '../../core/files/base64';
import { AlertBox } from '../../core/messages/alert-box';
import { AuthService } from '../../core/session/auth-service';
import { settings } from '../../core/settings';
import { DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { FileChooser } from '../../core/ui/file-chooser/file-chooser';
import { askBeforeLeaving, ownPlace, UnsavedWork } from '../../core/unsaved-work/unsaved-work';
import type { CasePresets } from './support-case';
import { SupportClientSpaceCase, type OpenedCase } from './support-client-space-case';
import { SupportCreateTicket, type CaseForm } from './support-create-ticket';

/** The form, then the files when there are any, then the number of the case. */
@Component({
  selector: 'app-support-case-dialog',
  imports: [AlertBox, DialogFrame, FileChooser, SupportCreateTicket],
  template: `
    @if (!created()) {
      <app-support-create-ticket
        [presets]="presets()"
        [isSending]="saving.isSaving()"
        [isHeld]="saving.isHeld()"
        [failure]="message()"
        (createTicketEvent)="createTicket($event)"
      />
    } @else if (hasFiles()) {
      <app-dialog-frame
        [title]="'Case: ' + created()!.caseNumber + ' - File Upload'"
        [closable]="false"
      >
        <p class="fw-bold text-danger">Max File Size: {{ fileLimit() }}MB</p>
        @if (uploaded()) {
          <app-alert-box
            type="success"
            closeable
            [text]="'File uploaded successfully to case #' + created()!.caseNumber"
            (closed)="uploaded.set(false)"
          />
        }
        <app-file-chooser #chooser [limit]="fileLimit()" [(files)]="files" />
        <ng-container dialogFooter>
          <button
            type="button"
            class="btn btn-outline-primary"
            [disabled]="chooser.uploading()"
            (click)="endFiles()"
          >
            Close
          </button>
          <button
            type="button"
            class="btn btn-primary"
            [disabled]="!files().length || chooser.uploading()"
            (click)="submitInputFile(chooser)"
          >
            {{ chooser.uploading() ? 'Please wait...' : 'UPLOAD' }}
          </button>
        </ng-container>
      </app-dialog-frame>
    } @else {
      <app-dialog-frame title="Create a Case" [closable]="false">
        <div [id]="textId">
          <p>This request has been added as a support case.</p>
          <strong>Case Number: {{ created()!.caseNumber }}</strong>
        </div>
        <button
          dialogFooter
          type="button"
          class="btn btn-primary"
          [attr.aria-describedby]="textId"
          (click)="dialog.close(created()!.caseNumber)"
        >
          OK
        </button>
      </app-dialog-frame>
    }
  `,
})
export class SupportCaseDialog {
  private readonly authService = inject(AuthService);
  private readonly supportClientSpaceCase = inject(SupportClientSpaceCase);
  private readonly sequences = inject(Sequences);
  private readonly unsavedWork = inject(UnsavedWork);
  private readonly place = ownPlace();
  protected readonly dialog = inject<DialogHandle<string>>(DialogHandle);

  readonly presets = input.required<CasePresets>();
  readonly fileLimit = input.required<number>();

  /**
   * Ties the OK button to the text with the case number, so that a screen reader reads it out when
   * the button gets the focus.
   */
  protected readonly textId = `${this.dialog.titleId}-text`;
  protected readonly saving = saver();
  /**
   * A look that the message offers goes through the same saver as the ticket, so the form shows
   * its progress in the same way.
   */
  protected readonly message = computed(() =>
    offersLook(this.saving.message(), (look) => this.saving.send(look)),
  );
  /**
   * Unset until a reply brings a case number; setting it takes the form away.
   */
  protected readonly created = signal<OpenedCase | undefined>(undefined);
  protected readonly hasFiles = signal(false);
  /**
   * Shared both ways with the file chooser. While it holds files, leaving is asked about first.
   */
  protected readonly files = signal<readonly File[]>([]);
  protected readonly uploaded = signal(false);

  constructor() {
    askBeforeLeaving(() => this.files().length > 0);
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // Runs after rendering, when the buttons of the new step are in the page and can take the
    // focus.
    afterRenderEffect(() => {
      // Read only to be tracked. Without it the effect wouldn't run again between the files and
      // the case number, and the focus would be lost with the button that was clicked.
      this.hasFiles();
      if (!this.created()) return;
      // Only the last step shows the number of the case.
      this.dialog.canLeave = () => Promise.resolve(false);
      // The button that led to this step is gone.
      host.querySelector<HTMLElement>('button:enabled')?.focus();
    });
    // Takes the success message away after `setTimeSuccessMsg` milliseconds. The cleanup stops the
    // timer when the message is closed by hand or a new upload begins, so an old timer can't cut a
    // later message short.
    effect((onCleanup) => {
      if (!this.uploaded()) return;
      const timer = setTimeout(() => this.uploaded.set(false), settings.setTimeSuccessMsg);
      onCleanup(() => clearTimeout(timer));
    });
  }

  protected async createTicket(form: CaseForm): Promise<void> {
    const { detail, type: caseType, category, priority, subject, haveFilesToUpload } = form;
    // Set before the request is sent, so that the right step follows as soon as `created` is set.
    this.hasFiles.set(haveFilesToUpload);
    const request = { caseInfo: detail, caseType, category, priority, subject };
    const opening = this.sequences.of((answered) =>
      this.supportClientSpaceCase.open(request, answered, (opened) => {
        // Without a case number the form stays, with what was typed in it.
        if (opened.caseNumber) this.created.set(opened);
        return opened;
      }),
    );
    await this.saving.send(opening);
  }

  protected async endFiles(): Promise<void> {
    // Asks about files that are still chosen; if the user stays, nothing changes.
    if (!(await this.unsavedWork.canLeave(this.place))) return;
    // Emptied so that `askBeforeLeaving` has nothing left to ask about in the last step.
    this.files.set([]);
    this.hasFiles.set(false);
  }

  protected async submitInputFile(chooser: FileChooser): Promise<void> {
    // The success message of an earlier upload must not stand beside one that is still running.
    this.uploaded.set(false);
    this.uploaded.set(await chooser.upload((file) => this.upload(file)));
  }

  /**
   * Needs the `rowGUID` of the case, so it can run only once `created` is set. A refusal gives
   * false, while a request that fails rejects and leaves the error to the chooser.
   */
  private async upload(file: File): Promise<boolean> {
    // The whole file is read into memory and sent as base64, which writes 4 characters for every 3
    // bytes: a file of 3 MB takes about 4 MB. `contentLength` is the size before that.
    const { success, errors } = await firstValueFrom(
      this.supportClientSpaceCase.uploadFileToClientSpaceSupportCase({
        clientId: this.authService.getClientID(),
        entityRowGUID: this.created()!.rowGUID,
        fileName: file.name,
        contentLength: file.size,
        contentType: file.type,
        content: base64(new Uint8Array(await file.arrayBuffer())),
      }),
    );
    if (!success) console.error(errors);
    return !!success;
  }
}
