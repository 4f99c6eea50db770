import { Component, computed, inject, input, OnInit, signal } from '@angular/core';
import { MenuAccess } from '../../../core/access/menu-access';
import type { Sparse } from '../../../core/back-office/filled';
import type { ReplyMessage } from '../../../core/back-office/reply';
import { saver } from '../../../core/back-office/save';
import type { ClientCodes } from '../../../core/lookups/client-codes';
import { AlertBox } from '../../../core/messages/alert-box';
import { TelvaroLoader } from '../../../core/messages/telvaro-loader';
import { Dialog, DialogFrame, DialogHandle } from '../../../core/ui/dialog/dialog';
import { Entries } from '../../../core/ui/field/entries';
import { ReadOnlyField } from '../../../core/ui/field/read-only-field';
import { askBeforeLeaving, askInstead } from '../../../core/unsaved-work/unsaved-work';
import type { ImportExceptionsReply } from '../import-replies';
import { PayrollRunTimesheetImportService } from '../payroll-run-timesheet-import-service';
import { ExceptionLists } from '../review/exception-lists';
import { FixLists } from '../review/fix-lists';
import { failureText, ImportReview, useless } from '../review/import-review';

export const createdText = 'A time sheet import layout definition was successfully created';

/**
 * Tries a new layout on the sample that it was made from. Codes that the client doesn't have can be
 * translated once, for every later import.
 */
@Component({
  selector: 'app-layout-test',
  imports: [AlertBox, DialogFrame, ExceptionLists, ReadOnlyField, TelvaroLoader],
  template: `
    <app-dialog-frame title="Tell Us About Your Data">
      @if (message(); as message) {
        <app-alert-box [type]="message.type" [text]="message.text" [retry]="message.retry" />
      }
      @if (isListed()) {
        <div class="vstack gap-3" [inert]="steps.isSaving()" [class.opacity-50]="steps.isSaving()">
          <app-read-only-field label="Your Template Name">{{ layoutCode() }}</app-read-only-field>
          <app-exception-lists [review]="review" [lists]="lists" />
        </div>
      } @else {
        <app-telvaro-loader [isLoading]="steps.isSaving()" />
      }
      <ng-container dialogFooter>
        @if (isListed()) {
          <button
            type="button"
            class="btn btn-primary"
            [disabled]="steps.isSaving()"
            (click)="save()"
          >
            Save
          </button>
        } @else {
          <button type="button" class="btn btn-outline-primary" (click)="handle.dismiss()">
            Close
          </button>
        }
      </ng-container>
    </app-dialog-frame>
  `,
})
export class LayoutTest implements OnInit {
  private readonly importService = inject(PayrollRunTimesheetImportService);
  private readonly dialog = inject(Dialog);
  private readonly entries = inject(Entries);
  protected readonly handle = inject(DialogHandle);

  readonly layoutCode = input.required<string>();
  /** What the back office said when it stored the layout */
  readonly savedText = input.required<string>();
  readonly sample = input.required<string>();
  readonly codes = input<Sparse<ClientCodes>>();

  protected readonly review = new ImportReview();
  /** The layout is for all lines: none is left out. */
  protected readonly lists = new FixLists(inject(MenuAccess), false);
  protected readonly steps = saver();
  private readonly isDone = signal(false);
  protected readonly isListed = computed(() => this.review.hasExceptions() && !this.isDone());
  protected readonly message = signal<ReplyMessage | undefined>(undefined);

  constructor() {
    askBeforeLeaving(() => this.isListed() && this.review.isEdited());
    askInstead(this.steps, () => this.canLeave());
  }

  ngOnInit(): void {
    this.lists.take(this.codes() ?? {});
    this.begin();
  }

  private readonly begin = async (): Promise<void> => {
    this.message.set(undefined);
    const reply = await this.steps.send(
      this.importService.getExceptions(this.layoutCode(), this.sample()),
    );
    if (reply) this.take(reply.data);
    // A sample that is refused doesn't undo the layout.
    else if (this.steps.message()?.outcome === 'refused') this.succeed();
    else this.message.set({ type: 'warning', text: failureText, retry: this.begin });
  };

  protected async save(): Promise<void> {
    if (this.steps.isSaving() || this.entries.leadToUnreadable()) return;
    this.message.set(undefined);
    const reply = await this.steps.send(this.importService.correct(this.review.corrections()));
    const told = this.steps.message();
    if (!reply) {
      const text = told?.outcome === 'refused' ? told.text : 'Error on service';
      this.message.set({ type: 'warning', text });
    } else if (this.take(reply.data)) {
      this.succeed();
    }
  }

  /** Answers whether there is an import in the reply. Employees are no matter of the layout. */
  private take(reply: Sparse<ImportExceptionsReply>): boolean {
    const isUsable = this.review.takeExceptions({ ...reply, employeeErrors: [] });
    if (!isUsable) this.message.set({ type: 'warning', text: useless(reply) });
    else if (!this.review.hasExceptions()) this.succeed();
    return isUsable;
  }

  private succeed(): void {
    this.isDone.set(true);
    this.message.set({ type: 'success', text: this.savedText() });
  }

  /** "No" leaves the layout without translations. */
  private async canLeave(): Promise<boolean> {
    if (!this.isListed()) return true;
    const answer = await this.dialog.confirm({
      title: 'Confirmation',
      message: `${createdText},\n\nDo you want to save your translations ?`,
      closable: true,
    });
    if (answer === 'Yes') this.save();
    return answer !== 'Yes';
  }
}
