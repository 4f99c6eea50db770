import { DecimalPipe } from '@angular/common';
import { Component, computed, DestroyRef, inject, input, model, signal } from '@angular/core';
import { firstValueFrom, from, ObservableInput } from 'rxjs';
import { isUnanswered } from '../../back-office/fate';
import { Sending } from '../../back-office/sending';
import { readChosen } from '../../files/as-chosen';
import { AlertBox } from '../../messages/alert-box';
import { DisplayAlertMessageService } from '../../messages/display-alert-message-service';
import { askWhileSending } from '../../unsaved-work/unsaved-work';
import { DialogHandle } from '../dialog/dialog-handle';
import { Icon } from '../icon/icon';
import { joined } from '../text/texts';
import { SAY, WORDS, type Say } from '../words';
import { checkFiles, names, type CheckedFiles } from './check-files';

const failedText = 'Error! The file(s) did not upload: {{files}}';
const changedText =
  'These files have changed since you chose them, or are open in another program. Please close them there, and choose them again: {{files}}';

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
  host: { '(window:dragover)': 'refuse($event)', '(window:drop)': 'refuse($event)' },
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

  /** On their way. */
  protected readonly sent = signal<readonly File[]>([]);
  readonly uploading = computed(() => this.sent().length > 0);
  protected readonly words = inject(WORDS);
  private readonly say = inject(SAY);
  protected readonly warning = signal('');
  /** These may be stored: they go out again only once the user has chosen them again. */
  protected readonly unanswered = signal<readonly File[]>([]);
  protected readonly unansweredText = computed(() =>
    this.naming(
      'There was no answer, so we do not know whether these files were saved: {{files}}',
      this.unanswered(),
    ),
  );
  /** No file waits, and no reason is to be read why one was refused. */
  readonly isDone = computed(
    () => !this.files().length && !this.unanswered().length && !this.warning(),
  );
  protected readonly dragging = signal(false);
  private readonly sending = inject(Sending);
  private readonly alert = inject(DisplayAlertMessageService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly dialog = inject(DialogHandle, { optional: true });
  private answers?: Promise<unknown>;

  constructor() {
    askWhileSending(() => this.answers);
  }

  /**
   * Hands every file to `store`, which answers whether it was stored. What failed stays chosen and is
   * named; what may be stored without an answer is named apart, and so is what has changed. Who has left
   * meanwhile hears it all the same. Answers whether all were stored, whatever was added meanwhile: `isDone`
   * tells whether something is left.
   */
  async upload(store: (file: File) => ObservableInput<boolean>): Promise<boolean> {
    const files = this.files();
    const { company } = this.sending;
    this.warning.set('');
    this.sent.set(files);
    const end = this.sending.begin();
    const answered = Promise.all(
      files.map(async (file) => {
        const chosen = await readChosen(file);
        if (!chosen) return 'changed';
        try {
          return (await firstValueFrom(from(store(chosen)))) ? 'stored' : 'failed';
        } catch (error) {
          return isUnanswered(error) ? 'unanswered' : 'failed';
        }
      }),
    );
    this.answers = answered;
    const answers = await answered;
    this.answers = undefined;
    this.sent.set([]);
    end();
    const those = (outcome: string) => files.filter((_, index) => answers[index] === outcome);
    const failed = those('failed');
    const added = this.files().filter((file) => !files.includes(file));
    const isLeft = this.destroyRef.destroyed || !!this.dialog?.isOver;
    this.unanswered.update((before) => [...before, ...those('unanswered')]);
    const told = joined(
      '\n',
      // Who has left can't send any more what was added last.
      this.naming(failedText, isLeft ? [...failed, ...added] : failed),
      this.naming(changedText, those('changed')),
    );
    // Some that were added may have been refused.
    this.warning.update((refusal) => joined('\n', refusal, told));
    if (!isLeft) {
      this.files.set([...failed, ...added]);
    } else if (company === this.sending.company) {
      const text = joined('\n', told, this.unansweredText());
      if (text) this.alert.showLate({ type: 'warning', text });
    }
    return answers.every((answer) => answer === 'stored') && !this.unanswered().length;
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

  /** The browser would leave the portal, and show a file that is dropped beside the box. */
  protected refuse(event: DragEvent) {
    if (event.defaultPrevented || !event.dataTransfer?.types.includes('Files')) return;
    event.preventDefault();
    event.dataTransfer.dropEffect = 'none';
  }

  protected remove(file: File) {
    this.files.update((files) => files.filter((other) => other !== file));
  }

  private add(added: File[]) {
    if (!added.length) return;
    const sent = this.sent();
    const others = this.files().filter((file) => !sent.includes(file));
    const chosen = this.multiple() ? [...others, ...added] : added.slice(0, 1);
    const { accepted, refusal } = this.check()(chosen, this.limit(), this.say);
    // A single file stays until another one is taken.
    if (this.multiple() || accepted.length) this.files.set([...sent, ...accepted]);
    this.warning.set(refusal);
  }

  private naming(text: string, files: readonly File[]): string {
    return files.length ? this.say(text, { files: names(files) }) : '';
  }
}
