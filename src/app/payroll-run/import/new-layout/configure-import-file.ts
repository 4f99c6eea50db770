import { Component, inject, signal } from '@angular/core';
import { defer, switchMap } from 'rxjs';
import { saver } from '../../../core/back-office/save';
import { AlertBox } from '../../../core/messages/alert-box';
import { DialogFrame, DialogHandle } from '../../../core/ui/dialog/dialog';
import { FileChooser } from '../../../core/ui/file-chooser/file-chooser';
import { PayrollRunTimesheetImportService } from '../payroll-run-timesheet-import-service';
import { checkTimesheetFiles, readTimesheetFile } from '../timesheet-file';

/** Takes the sample that a new import layout is made from; closes with its text. */
@Component({
  selector: 'app-payroll-run-configure-import-file',
  imports: [AlertBox, DialogFrame, FileChooser],
  template: `
    <app-dialog-frame title="Configure Your Import File">
      @if (reading.message(); as message) {
        <app-alert-box [type]="message.type" [text]="message.text" />
      }
      <h2>Timesheet Layout</h2>
      <p>
        Upload the file containing the hours and /or earnings you want to include in your payroll
      </p>
      <app-file-chooser
        dropText="or drop files ..."
        [multiple]="false"
        [check]="checkFiles"
        [(files)]="files"
        (filesChange)="reading.clearMessage()"
      />
      <ng-container dialogFooter>
        <button type="button" class="btn btn-outline-primary" (click)="dialog.dismiss()">
          CLOSE
        </button>
        <button
          type="button"
          class="btn btn-primary"
          [disabled]="!files().length || reading.isSaving()"
          (click)="read()"
        >
          @if (reading.isSaving()) {
            <span class="spinner-border spinner-border-sm" aria-hidden="true"></span>
          }
          IMPORT
        </button>
      </ng-container>
    </app-dialog-frame>
  `,
})
export class ConfigureImportFile {
  private readonly importService = inject(PayrollRunTimesheetImportService);
  protected readonly dialog = inject<DialogHandle<string>>(DialogHandle);

  protected readonly files = signal<readonly File[]>([]);
  protected readonly checkFiles = checkTimesheetFiles;
  protected readonly reading = saver();

  protected async read(): Promise<void> {
    const [file] = this.files();
    const read = await this.reading.send(
      defer(() => readTimesheetFile(file)).pipe(
        switchMap((content) => this.importService.readFile(content)),
      ),
    );
    if (read) this.dialog.close(read.data.text);
  }
}
