/*
 * Lets the user choose files and sends them together with the client's id and the page's number.
 * The chooser runs the upload with a function that sends one file and tells whether it was stored.
 * The outcome goes into a signal that belongs to the opener, so it arrives there even if this
 * dialog is gone. The dialog closes if the chooser is done; otherwise it stays open and thanks for
 * what was sent.
 */
import { Component, inject, input, signal, viewChild, type WritableSignal } from '@angular/core';
import { map } from 'rxjs';
import { AuthService } from '../../core/session/auth-service';
import { AlertBox } from '../../core/messages/alert-box';
import { DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { names } from '../../core/ui/file-chooser/check-files';
import { FileChooser } from '../../core/ui/file-chooser/file-chooser';
import { askBeforeLeaving } from '../../core/unsaved-work/unsaved-work';
import { FileUpload } from '../../documents/upload/file-upload';

/** Sends documents that belong to a page of the wizard, and closes once all are stored. */
@Component({
  selector: 'app-upload-gsw',
  imports: [AlertBox, DialogFrame, FileChooser],
  template: `
    <app-dialog-frame title="Upload">
      <p class="fw-bold text-danger">Max File Size: 10MB</p>
      @if (thanks(); as thanks) {
        <app-alert-box type="success" [text]="thanks" />
      }
      <app-file-chooser dropText="or drop files here to upload." [(files)]="uploads" [limit]="10" />
      <ng-container dialogFooter>
        <button
          type="button"
          class="btn btn-outline-primary"
          (click)="dialog.dismiss('Cross click')"
        >
          Cancel
        </button>
        <button
          type="button"
          class="btn btn-primary"
          [disabled]="!uploads().length || chooser().uploading()"
          (click)="upload()"
        >
          {{ chooser().uploading() ? 'Please wait...' : 'Upload' }}
        </button>
      </ng-container>
    </app-dialog-frame>
  `,
})
export class UploadGsw {
  private readonly authService = inject(AuthService);
  private readonly fileUpload = inject(FileUpload);
  protected readonly dialog = inject(DialogHandle);

  readonly gswPageNumber = input.required<string>();
  /** Whether the latest documents are stored, also when the user has left meanwhile. */
  readonly isStored = input.required<WritableSignal<boolean>>();

  protected readonly chooser = viewChild.required(FileChooser);
  protected readonly uploads = signal<readonly File[]>([]);
  /** For what is stored, while other documents wait */
  protected readonly thanks = signal('');

  constructor() {
    // Chosen files count as unsaved work for as long as they stand in `uploads`.
    askBeforeLeaving(() => this.uploads().length > 0);
  }

  protected async upload(): Promise<void> {
    const values = {
      clientid: this.authService.getClientID(),
      gswPageNo: this.gswPageNumber(),
      reqSrc: 'GSW',
    };
    // Taken before the upload starts: the dialog may be gone when it ends, and the names must be
    // those of the files sent now, not of files chosen meanwhile.
    const [isStored, chooser, sent] = [this.isStored(), this.chooser(), names(this.uploads())];
    // An earlier success must not stand beside an attempt that is still running or fails.
    isStored.set(false);
    this.thanks.set('');
    // `send` yields a refusal, so an empty one means that the file was stored.
    const areStored = await chooser.upload((file) =>
      this.fileUpload.send('gswSOAPDocumentUpload', values, file).pipe(map((refusal) => !refusal)),
    );
    isStored.set(areStored);
    // After a failure the dialog stays open, without thanks.
    if (!areStored) return;
    if (chooser.isDone()) this.dialog.close();
    else this.thanks.set(`Thank you, these documents have been uploaded: ${sent}`);
  }
}
