/*
 * Lets the user edit and submit one year's entries of a kind that the opener describes through its
 * inputs: the columns, the form and the calls. `reply` reads the set, `set` adds keys and fills
 * gaps in the header, and the list shows the result. Each change goes out with the year and the
 * checksum of the last reading, which `version` puts together, and the set is read again after a
 * form closes. `isHeld` blocks the buttons while the set is loading, being saved or no longer open
 * to changes.
 */
import { Component, computed, inject, input, linkedSignal, type Type } from '@angular/core';
import type { Observable } from 'rxjs';
import { askingSaver } from '../../core/back-office/asking-saver';
import type { Sparse } from '../../core/back-office/filled';
import { replyTo } from '../../core/back-office/reply';
import { DisplayAlertMessageService } from '../../core/messages/display-alert-message-service';
import { GlobalDisplayMessage } from '../../core/messages/global-display-message';
import { ReplyBox } from '../../core/messages/reply-box';
import { TelvaroLoader } from '../../core/messages/telvaro-loader';
import type { GridColumn } from '../../core/ui/data-grid/column';
import { BeingSaved } from '../../core/ui/dialog/being-saved';
import { Dialog, DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { leftForms } from '../../core/ui/dialog/left-forms';
import { LineList } from '../../employees/change-dialog/line-list';
import type { SetHeader, SetVersion, StatusChange } from '../year-end-service';
import { keyed, type ConsiderationForm, type Keyed, type OfEmployee } from './consideration-form';

/** What the back office keeps of a year. Until something is stored, it may send no header. */
interface ConsiderationSet<Entry> extends Sparse<SetHeader> {
  errorMessage?: string[];
  entries: Entry[];
}

/**
 * What differs between the kinds of entries: the editor decides when to call, these functions
 * decide where the call goes.
 */
export interface ConsiderationCalls<Entry> {
  /** Tells the entries of an employee apart. */
  index: keyof Entry;
  read: (year: number) => Observable<ConsiderationSet<Entry>>;
  /**
   * The entry comes straight from the list and therefore carries the `key` that the editor added.
   */
  remove: (entry: Entry, set: SetVersion) => Observable<unknown>;
  submit: (set: SetVersion) => Observable<unknown>;
  updateStatus: (change: StatusChange) => Observable<unknown>;
}

/**
 * Keeps what a company reports at the end of a year: its entries are added, changed and deleted until
 * the user submits them, or says that there are none. The explanation is the content.
 */
@Component({
  selector: 'app-consideration-editor',
  imports: [BeingSaved, DialogFrame, GlobalDisplayMessage, LineList, ReplyBox, TelvaroLoader],
  template: `
    <app-dialog-frame [title]="title()">
      <h2 class="h5">Tax Year {{ year() }}</h2>
      <ng-content />
      <app-global-display-message />
      <app-reply-box [of]="saving.message()" />
      <app-being-saved [of]="forms" />
      <app-reply-box [of]="reply.message()" />
      @if (set(); as set) {
        <div class="d-flex flex-wrap justify-content-end gap-2 mb-2">
          <button
            type="button"
            class="btn btn-sm btn-outline-primary"
            [disabled]="isHeld() || !!set.entries.length"
            (click)="submit(true)"
          >
            Nothing to Report
          </button>
          <button
            type="button"
            class="btn btn-sm btn-primary"
            [disabled]="isHeld()"
            (click)="edit()"
          >
            {{ addText() }}
          </button>
        </div>
        <app-line-list
          addText=""
          rowKey="key"
          [label]="title()"
          [lines]="set.entries"
          [columns]="columns()"
          [pageSize]="set.entries.length > 50 ? 50 : undefined"
          [isBusy]="isHeld()"
          [isLocked]="isLocked"
          (edited)="edit($event)"
          (removed)="remove($event)"
        />
        @if (!set.submitAllowed) {
          <p class="small text-body-secondary mt-2 mb-0">
            This has been submitted and can no longer be changed here. To change it, choose "Modify"
            on the dashboard.
          </p>
        } @else if (set.entries.some(isLocked)) {
          <p class="small text-body-secondary mt-2 mb-0">
            Some entries can't be changed here at the moment. Please open a support case to change
            them.
          </p>
        }
      } @else if (reply.isLoading()) {
        <app-telvaro-loader [isLoading]="true" />
      }
      <ng-container dialogFooter>
        @if (set()?.submitAllowed === false) {
          <button type="button" class="btn btn-outline-primary" (click)="handle.dismiss()">
            Close
          </button>
        } @else {
          <button
            type="button"
            class="btn btn-primary"
            [disabled]="isHeld()"
            (click)="submit(!set()?.entries?.length)"
          >
            Submit
          </button>
        }
      </ng-container>
    </app-dialog-frame>
  `,
})
export class ConsiderationEditor<Entry extends OfEmployee> {
  readonly title = input.required<string>();
  /** That of the opener, also after midnight of December 31. */
  readonly year = input.required<number>();
  readonly addText = input.required<string>();
  readonly deleteText = input.required<string>();
  readonly columns = input.required<readonly GridColumn<Entry>[]>();
  readonly calls = input.required<ConsiderationCalls<Entry>>();
  /**
   * Opened for new and for existing entries. It must take the inputs that `edit` passes: `reply`,
   * `version`, `entries` and `entry`.
   */
  readonly form = input.required<Type<ConsiderationForm<Entry>>>();

  private readonly dialog = inject(Dialog);
  protected readonly handle = inject(DialogHandle);
  private readonly message = inject(DisplayAlertMessageService);
  protected readonly reply = replyTo(this.calls, (calls) => calls.read(this.year()));
  /** A reply without a header leaves checksum and state as they were. */
  protected readonly set = linkedSignal<
    ConsiderationSet<Entry> | undefined,
    (SetHeader & { entries: Keyed<Entry>[] }) | undefined
  >({
    source: this.reply.known,
    // On a first reading without a header, the checksum is empty and submitting is allowed. If an
    // earlier reading said `submitAllowed: false` and the next has no header, it stays false.
    // While nothing is known the set is undefined, and nothing is carried over from before that.
    computation: (read, previous) =>
      read && {
        entries: keyed(read.entries, this.calls().index),
        recordChecksum: read.recordChecksum ?? previous?.value?.recordChecksum ?? '',
        submitAllowed: read.submitAllowed ?? previous?.value?.submitAllowed ?? true,
      },
  });
  /**
   * Needs a set that has been read, or the `!` fails. `isHeld` sees to that for the buttons, as it
   * is true as long as there is no set.
   */
  private readonly version = (): SetVersion => ({
    year: this.year(),
    recordChecksum: this.set()!.recordChecksum,
  });

  protected readonly saving = askingSaver(() => this.reply.reload());
  protected readonly forms = leftForms();
  /** Nothing may be sent over entries that the user hasn't seen. */
  protected readonly isHeld = computed(
    () =>
      !this.reply.data() ||
      this.reply.isLoading() ||
      this.saving.isSaving() ||
      this.forms.isAwaited() ||
      !this.set()?.submitAllowed,
  );

  /** Without its index, a changed entry would be added to the stored one. */
  protected readonly isLocked = (entry: Entry) => entry[this.calls().index] === '';

  /**
   * The template shows the global message within this dialog, so one that is left from elsewhere
   * would appear here.
   */
  constructor() {
    this.message.resetGlobalMessage();
  }

  /**
   * Opens the form for a new entry, or for the given one, and waits until it is done.
   */
  protected async edit(entry?: Keyed<Entry>): Promise<void> {
    this.saving.clearMessage();
    this.message.resetGlobalMessage();
    // A function and not the list itself: the form then compares with the entries as last read,
    // even if they were read again while it was open.
    const entries = () => this.set()!.entries;
    const inputs = { reply: this.reply, version: this.version, entries, entry };
    await this.forms.resultOf(this.dialog.open(this.form(), { size: 'sm', inputs }));
    // Runs whatever the form returned. A stored entry may have changed the checksum, and the next
    // call needs the current one.
    this.reply.reload();
  }

  /**
   * Both the entry and the version are fixed when the button is pressed, before the user confirms.
   */
  protected remove(entry: Entry): Promise<void> {
    return this.saving.ask(
      {
        title: 'Confirm',
        message: this.deleteText(),
        buttons: ['Confirm', 'Cancel'],
        closable: true,
      },
      this.calls().remove(entry, this.version()),
    );
  }

  /**
   * The button "Nothing to Report" passes true. "Submit" passes true for an empty list, so with no
   * entries both do the same; with three entries it passes false, and the set itself is submitted.
   */
  protected submit(hasNothing: boolean): Promise<void> {
    const [calls, version] = [this.calls(), this.version()];
    const message = hasNothing
      ? 'Select Submit to acknowledge nothing to report. If you have changes, select Cancel and provide your changes on the previous page.'
      : 'Are you sure you have completed all your entries and would like to Submit?';
    // Having nothing to report is stored as a status of the year and not as a submitted set, hence
    // the two calls. Both send the version taken above, from before the question.
    return this.saving.ask(
      { title: 'Submit', message, buttons: ['Submit', 'Cancel'], closable: true },
      hasNothing
        ? calls.updateStatus({ ...version, actionType: 'NOT APPLICABLE' })
        : calls.submit(version),
    );
  }
}
