import { DecimalPipe } from '@angular/common';
import { Component, computed, inject, input, model, signal } from '@angular/core';
import { firstValueFrom, from, ObservableInput } from 'rxjs';
import { isUnanswered } from '../../back-office/fate';
import { Sending } from '../../back-office/sending';
import { isReadable } from '../../files/as-chosen';
import { AlertBox } from '../../messages/alert-box';
import { askWhileSending } from '../../unsaved-work/unsaved-work';
import { Icon } from '../icon/icon';
import { SAY, WORDS, type Say } from '../words';
import { checkFiles, names, type CheckedFiles } from './check-files';

const changedText =
  'These files have changed since you chose them. Please choose them again: {{files}}';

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
  imports: [AlertBox, DecimalPipe, Icon],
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
  /** These may be stored: they go out again only once the user has chosen them again. */
  protected readonly unanswered = signal<readonly File[]>([]);
  protected readonly unansweredText = computed(() =>
    this.say('There was no answer, so we do not know whether these files were saved: {{files}}', {
      files: names(this.unanswered()),
    }),
  );
  protected readonly dragging = signal(false);
  private readonly sending = inject(Sending);
  private answers?: Promise<unknown>;

  constructor() {
    askWhileSending(() => this.answers);
  }

  /**
   * Hands every file to `store`, which answers whether it was stored. What failed stays chosen and is
   * named; what may be stored without an answer is named apart, and so is what has changed. Answers whether all were stored.
   */
  async upload(store: (file: File) => ObservableInput<boolean>): Promise<boolean> {
    const files = this.files();
    this.warning.set('');
    this.uploading.set(true);
    const end = this.sending.begin();
    const sent = Promise.all(
      files.map(async (file) => {
        if (!(await isReadable(file))) return 'changed';
        try {
          return (await firstValueFrom(from(store(file)))) ? 'stored' : 'failed';
        } catch (error) {
          return isUnanswered(error) ? 'unanswered' : 'failed';
        }
      }),
    );
    this.answers = sent;
    const answers = await sent;
    this.answers = undefined;
    this.uploading.set(false);
    end();
    const those = (outcome: string) => files.filter((_, index) => answers[index] === outcome);
    const failed = those('failed');
    this.files.set(failed);
    this.unanswered.update((before) => [...before, ...those('unanswered')]);
    const refusals = [
      [failed, 'Error! The file(s) did not upload: {{files}}'],
      [those('changed'), changedText],
    ] as const;
    const told = refusals.filter(([files]) => files.length);
    this.warning.set(
      told.map(([files, text]) => this.say(text, { files: names(files) })).join('\n'),
    );
    return !told.length && !this.unanswered().length;
  }

  protected readonly chooseAgain = () => {
    this.files.update((files) => [...files, ...this.unanswered()]);
    this.unanswered.set([]);
  };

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
