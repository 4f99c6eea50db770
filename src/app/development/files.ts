import { Component, signal } from '@angular/core';
import { FileChooser } from '../core/ui/file-chooser/file-chooser';

@Component({
  selector: 'app-files',
  imports: [FileChooser],
  template: `
    <h1>File chooser</h1>
    <div class="card card-body my-3" style="max-width: 40rem">
      <app-file-chooser #chooser [(files)]="files" />
      <button
        type="button"
        class="btn btn-primary align-self-end mt-3"
        [disabled]="!files().length || chooser.uploading()"
        (click)="chooser.upload(store)"
      >
        UPLOAD
      </button>
    </div>
    <p>A file whose name holds "fail" is not stored.</p>
  `,
})
export class Files {
  protected readonly files = signal<readonly File[]>([]);

  protected readonly store = async (file: File) => !file.name.includes('fail');
}
