import {
  afterNextRender,
  afterRenderEffect,
  booleanAttribute,
  Component,
  computed,
  DestroyRef,
  DOCUMENT,
  ElementRef,
  inject,
  Injector,
  input,
  linkedSignal,
  output,
  signal,
  untracked,
} from '@angular/core';
import { submit, type FieldTree } from '@angular/forms/signals';
import type { Observable } from 'rxjs';
import type { replyTo } from '../../back-office/reply';
import { offersLook, saver, type Saved, type SaveMessage } from '../../back-office/save';
import { inTime } from '../../back-office/sending';
import { DisplayAlertMessageService } from '../../messages/display-alert-message-service';
import { ReplyBox } from '../../messages/reply-box';
import { askBeforeLeaving } from '../../unsaved-work/unsaved-work';
import { clashTeller, type Fact } from '../field/clashes';
import { Entries } from '../field/entries';
import { focusFirst } from '../field/focus-first';
import { WORDS } from '../words';
import { DialogFrame } from './dialog-frame';
import { DialogHandle } from './dialog-handle';

/**
 * A dialog that fills in a form and saves it. Once saved, it closes with what came back, and the page
 * shows the success text; until then everything typed stays, with the reason.
 *
 * ```html
 * <app-form-dialog title="Add Division" [form]="form" [record]="null" [save]="save" isNew>
 *   <app-text-field label="Code" [formField]="form.code" />
 * </app-form-dialog>
 * ```
 * ```ts
 * protected readonly save = () => this.divisions.add(this.form().value());
 * ```
 *
 * Its opener reads again what it shows, however the dialog ended: an answer may have been lost.
 *
 * A dialog that first reads the record gives its `replyTo` as `record`, and edits the `draft` of it. More
 * buttons go into `<ng-container dialogFooter>`, on the left.
 */
@Component({
  selector: 'app-form-dialog',
  imports: [DialogFrame, ReplyBox],
  template: `
    <form novalidate (submit)="$event.preventDefault(); send()">
      <app-dialog-frame [title]="title()">
        <ng-content select="[dialogMark]" ngProjectAs="[dialogMark]" />
        @if (saving.message()?.outcome === 'refused') {
          <app-reply-box [of]="unanswered()" />
        }
        <!-- Why Save rests stays in sight. -->
        <app-reply-box
          [of]="message()"
          [closeable]="!clashes.isGone() && saving.message()?.outcome !== 'unanswered'"
        />
        <app-reply-box [of]="isOver() ? undefined : record()?.message()" />
        @if (hasFields()) {
          <div
            class="vstack gap-3"
            [class.opacity-50]="!isRead()"
            [inert]="isHeld()"
            [attr.aria-busy]="isBusy()"
          >
            <ng-content />
          </div>
        }
        @if (hasFields()) {
          <ng-container dialogFooter>
            <ng-content select="[dialogFooter]" />
            <button type="button" class="btn btn-outline-primary" (click)="dialog.dismiss()">
              {{ words().txt_can }}
            </button>
            <button
              type="submit"
              class="btn btn-primary"
              [disabled]="isHeld() || clashes.isGone() || !hasChanges()"
            >
              @if (isBusy()) {
                <span class="spinner-border spinner-border-sm" aria-hidden="true"></span>
              }
              {{ saveText() || words().txt_save }}
            </button>
          </ng-container>
        } @else {
          <button
            type="button"
            class="btn btn-outline-primary"
            dialogFooter
            (click)="dialog.dismiss()"
          >
            {{ words().txt_cls }}
          </button>
        }
      </app-dialog-frame>
    </form>
  `,
})
export class FormDialog<Model> {
  readonly title = input.required<string>();
  readonly form = input.required<FieldTree<Model>>();
  readonly save = input.required<() => Observable<unknown>>();
  /** The record that the form edits, as the dialog has read it; null when there is none to read. */
  readonly record = input.required<ReturnType<typeof replyTo> | null>();
  readonly saveText = input('');
  /** For a form that is complete from the start: saving waits until there is something to save. */
  readonly hasChanges = input(true);
  /** What may have been stored without an answer is not sent a second time. */
  readonly once = input(false, { transform: booleanAttribute });
  /** Adds a record, `once`: nothing that is stored is replaced. */
  readonly isNew = input(false, { transform: booleanAttribute });
  /** Reads the record before it saves: where no checksum tells the back office what others have done. */
  readonly readsFirst = input(false, { transform: booleanAttribute });
  /** What stands beside the fields of a record that the form doesn't edit. */
  readonly facts = input<readonly Fact[]>([]);
  /** Milliseconds for which the dialog itself shows the success text before it closes. */
  readonly closeAfter = input(0);
  readonly saved = output();

  protected readonly dialog = inject(DialogHandle);
  protected readonly saving = saver(() => this.record()?.reload());
  protected readonly clashes = clashTeller(
    this.form,
    () => !this.isNew() && this.record()?.known(),
    this.facts,
  );
  private readonly outcome = computed(() =>
    offersLook(this.saving.message(), (look) => this.send(look)),
  );
  private readonly whole = this.clashes.beside(this.outcome);
  /** Once saved, what its opener reads anew is for the page alone: a deleted record is gone there, too. */
  protected readonly message = computed(() => (this.isOver() ? this.outcome() : this.whole()));
  protected readonly isRead = computed(() => !this.record() || !!this.record()!.data());
  private readonly wasRead = linkedSignal<boolean, boolean>({
    source: this.isRead,
    computation: (isRead, previous) => isRead || !!previous?.value,
  });
  /** A record that never came leaves only the reason; one that can't be read again, all that was typed. */
  protected readonly hasFields = computed(() => this.wasRead() || !this.record()?.message());
  protected readonly isBusy = computed(
    () => this.form()().submitting() || !!this.record()?.isLoading(),
  );
  protected readonly isOver = signal(false);
  /** An earlier try, which a refused one may owe its refusal to. */
  protected readonly unanswered = signal<SaveMessage | undefined>(undefined);
  protected readonly isHeld = computed(
    () =>
      !(this.readsFirst() ? this.wasRead() : this.isRead()) ||
      this.form()().submitting() ||
      this.isOver() ||
      ((this.once() || this.isNew()) && this.saving.isHeld()),
  );
  protected readonly words = inject(WORDS);
  private readonly entries = inject(Entries);
  private readonly injector = inject(Injector);
  private readonly destroyRef = inject(DestroyRef);
  private readonly alert = inject(DisplayAlertMessageService);
  private closing?: ReturnType<typeof setTimeout>;

  constructor() {
    askBeforeLeaving(() => this.form()().dirty());
    this.destroyRef.onDestroy(() => clearTimeout(this.closing));
    const document = inject(DOCUMENT);
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    let isLed = false;
    // The fields wait for the record, and go when there is none.
    afterRenderEffect(() => {
      if (!this.record()) return;
      const isReady = this.hasFields() && this.isRead();
      const window = host.closest<HTMLElement>('ngb-modal-window');
      const lead = () => {
        const { activeElement: focused } = document;
        // Read again, it leaves alone whoever types.
        if (isLed && host.contains(focused) && focused!.matches(':read-write')) return;
        isLed ||= isReady;
        if (isReady) untracked(() => this.form()().focusBoundControl());
        // The first field may be locked.
        if (isReady && !document.activeElement?.matches('input, textarea')) {
          const open = ':is(input, textarea):enabled:read-write';
          focusFirst([...host.querySelectorAll<HTMLElement>(open)].slice(0, 1));
        }
        // Also without an open field, the user is still in the dialog.
        if (!host.contains(document.activeElement)) window?.focus();
      };
      // A message above it gives the focus back once it has been read.
      if (window?.ariaHidden) window.addEventListener('focusin', lead, { once: true });
      else lead();
    });
  }

  protected async send(change?: Observable<unknown>): Promise<void> {
    if (this.entries.leadToUnreadable()) return;
    await submit(this.form(), {
      action: async () => {
        const saved = await this.saving.send(
          change ?? (async () => ((await this.mayReplace()) ? this.save()() : undefined)),
        );
        if (saved) return this.finish(saved);
        const outcome = this.saving.message()?.outcome;
        if (!outcome) return;
        if (outcome === 'unanswered') this.unanswered.set(this.saving.message());
        // Somebody else may have changed the record; the next try sends its new checksum.
        if (outcome === 'refused') await this.record()?.reload();
        if (this.destroyRef.destroyed) return;
        this.clashes.tell();
      },
      onInvalid: () => {
        // It was about what was sent, not about what is wrong now.
        if (this.saving.message()?.outcome === 'refused') this.saving.clearMessage();
        const [first] = this.form()().errorSummary();
        // The section around it may have been folded.
        afterNextRender(() => first?.fieldTree().focusBoundControl(), { injector: this.injector });
      },
    });
  }

  /** Whether the user knows all that a press would replace. */
  private async mayReplace(): Promise<boolean> {
    if (this.readsFirst()) {
      // A list that never comes must not keep what the user has typed.
      await inTime(this.record()!.reload());
      if (this.destroyRef.destroyed || !this.isRead() || this.form()().invalid()) return false;
    }
    return !this.clashes.tell() && !this.clashes.isGone();
  }

  private finish(saved: Saved): void {
    this.isOver.set(true);
    this.unanswered.set(undefined);
    this.saved.emit();
    if (saved.text && this.closeAfter()) {
      this.form()().reset();
      this.closing = setTimeout(() => this.dialog.close(saved), this.closeAfter());
    } else {
      // The page tells it; a dialog that fades must not say it too.
      this.saving.clearMessage();
      this.alert.showSaved(saved);
      this.dialog.close(saved);
    }
  }
}
