import { DecimalPipe } from '@angular/common';
import { Component, inject, input, model, signal } from '@angular/core';
import { firstValueFrom, from, ObservableInput } from 'rxjs';
import { isUnanswered } from '../../back-office/fate';
import { Sending } from '../../back-office/sending';
import { askWhileSending } from '../../unsaved-work/unsaved-work';
import { Icon } from '../icon/icon';
import { joined } from '../text/texts';
import { SAY, WORDS, type Say } from '../words';
import { checkFiles, names, type CheckedFiles } from './check-files';

/**
 * Collects files, chosen or dropped, and refuses those that the back office would not take. It sends
 * nothing by itself: `upload` hands each file to its host's own call.
 *
 * ```html
 * <app-file-chooser #chooser [(files)]="files" [limit]="10" />
 * <button type="button" class="btn btn-primary" [disabled]="!files().length || chooser.uploading()"
 *   (click)="chooser.upload(storeFile)">UPLOAD</button>
 * ```
 */
@Component({
  selector: 'app-file-chooser',
  imports: [DecimalPipe, Icon],
  templateUrl: './file-chooser.html',
  styleUrl: './file-chooser.scss',
})
export class FileChooser {
  readonly files = model<readonly File[]>([]);
  /** The largest size of a file in megabytes. */
  readonly limit = input(5);
  readonly multiple = input(true);
  /** Which of the files are taken; by the rules for documents when absent. */
  readonly check =
    input<(files: readonly File[], megabytes: number, say: Say) => CheckedFiles>(checkFiles);
  readonly dropText = input<string>();

  readonly uploading = signal(false);
  protected readonly words = inject(WORDS);
  private readonly say = inject(SAY);
  protected readonly warning = signal('');
  protected readonly dragging = signal(false);
  private readonly sending = inject(Sending);

  constructor() {
    askWhileSending(this.uploading);
  }

  /**
   * Hands every file to `store`, which answers whether it was stored. Stored files leave the list; the
   * others stay and are named, those apart that may be stored without an answer. Answers whether all
   * were stored.
   */
  async upload(store: (file: File) => ObservableInput<boolean>): Promise<boolean> {
    const files = this.files();
    this.warning.set('');
    this.uploading.set(true);
    const end = this.sending.begin();
    const answers = await Promise.all(
      files.map(async (file) => {
        try {
          return (await firstValueFrom(from(store(file)))) ? 'stored' : 'failed';
        } catch (error) {
          return isUnanswered(error) ? 'unanswered' : 'failed';
        }
      }),
    );
    this.uploading.set(false);
    end();
    this.files.set(files.filter((_, index) => answers[index] !== 'stored'));
    const told = (outcome: string, text: string) => {
      const named = names(files.filter((_, index) => answers[index] === outcome));
      return named && this.say(text, { files: named });
    };
    this.warning.set(
      joined(
        ' ',
        told('failed', 'Error! The file(s) did not upload: {{files}}'),
        told(
          'unanswered',
          'There was no answer, so we do not know whether these files were saved: {{files}}',
        ),
      ),
    );
    return !this.files().length;
  }

  protected choose(field: HTMLInputElement) {
    this.add([...field.files!]);
    // The same file can be chosen again after it was refused or removed.
    field.value = '';
  }

  protected drop(event: DragEvent) {
    event.preventDefault();
    this.dragging.set(false);
    this.add([...event.dataTransfer!.files]);
  }

  protected remove(file: File) {
    this.files.update((files) => files.filter((other) => other !== file));
  }

  private add(added: File[]) {
    if (!added.length || this.uploading()) return;
    const chosen = this.multiple() ? [...this.files(), ...added] : added.slice(0, 1);
    const { accepted, refusal } = this.check()(chosen, this.limit(), this.say);
    // A single file stays until another one is taken.
    if (this.multiple() || accepted.length) this.files.set(accepted);
    this.warning.set(refusal);
  }
}
