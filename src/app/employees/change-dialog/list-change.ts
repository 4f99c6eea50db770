import {
  Component,
  computed,
  contentChild,
  inject,
  input,
  TemplateRef,
  type Type,
} from '@angular/core';
import type { Observable } from 'rxjs';
import type { replyTo } from '../../core/back-office/reply';
import { saver } from '../../core/back-office/save';
import { Loaded } from '../../core/messages/loaded';
import { ReplyBox } from '../../core/messages/reply-box';
import type { SelectedEmployee } from '../../core/session/session-fields';
import type { GridColumn } from '../../core/ui/data-grid/column';
import { Dialog, DialogFrame, type DialogSize } from '../../core/ui/dialog/dialog';
import type { LineForm } from './line-form';
import { LineList } from './line-list';
import { titleOf } from './title';

/** A dialog that keeps a list of an employee's lines; each is added or changed in a form above it. */
@Component({
  selector: 'app-list-change',
  imports: [DialogFrame, LineList, Loaded, ReplyBox],
  template: `
    <app-dialog-frame [title]="title()">
      <ng-content select="[dialogMark]" ngProjectAs="[dialogMark]" />
      <app-reply-box [of]="removing.message()" />
      <ng-container *appLoaded="reply()">
        <ng-content />
        <app-line-list
          [label]="action()"
          [addText]="addText()"
          [lines]="record()?.lines"
          [columns]="columns()"
          [isBusy]="isBusy()"
          [isLocked]="isLocked()"
          [canRemove]="!!remove()"
          [rowClass]="rowClass()"
          [more]="more()"
          (edited)="edit($event)"
          (removed)="askToRemove($event)"
        />
      </ng-container>
    </app-dialog-frame>
  `,
})
export class ListChange<Line extends object, Record extends { lines: readonly Line[] }> {
  readonly action = input.required<string>();
  readonly employee = input.required<SelectedEmployee>();
  readonly reply = input.required<ReturnType<typeof replyTo>>();
  /** What the reply holds: the lines, and all that their form needs. */
  readonly record = input.required<Record | undefined>();
  readonly columns = input.required<readonly GridColumn<Line>[]>();
  readonly addText = input.required<string>();
  readonly form = input.required<Type<LineForm<Line, Record>>>();
  readonly formSize = input<DialogSize>('sm');
  readonly isLocked = input<(line: Line) => boolean>(() => false);
  readonly question = input<string | ((line: Line) => string)>('');
  /** Absent where lines stay for good. */
  readonly remove = input<(line: Line) => Observable<unknown>>();

  readonly rowClass = input<(line: Line) => string>();

  /** For one more button in each line: `<ng-template #more let-line>…</ng-template>`. */
  protected readonly more = contentChild<string, TemplateRef<{ $implicit: Line }>>('more', {
    read: TemplateRef,
  });
  private readonly dialog = inject(Dialog);
  protected readonly removing = saver();

  protected readonly title = computed(() => titleOf(this.action(), this.employee(), 50));
  readonly isBusy = computed(() => this.removing.isSaving() || this.reply().isLoading());

  protected edit(line?: Line): Promise<void> {
    return this.open(this.form(), line);
  }

  /** Also for what stands above the lines and has a form of its own. */
  async open<Edited extends object>(
    form: Type<LineForm<Edited, Record>>,
    line?: Edited,
  ): Promise<void> {
    this.removing.clearMessage();
    const [employee, reply, record] = [this.employee(), this.reply(), this.record()!];
    const inputs = { employee, reply, record, latest: this.record, line };
    const saved = await this.dialog.open(form, { size: this.formSize(), inputs }).result;
    // Who closed the form while it was sending has yet to see what became of it.
    if (!saved) this.reply().reload();
  }

  protected askToRemove(line: Line): Promise<void> {
    const question = this.question();
    const message = typeof question === 'string' ? question : question(line);
    return this.ask({ title: 'Confirm', message }, this.remove()!(line));
  }

  /** What comes back stands above the lines. */
  async ask(
    question: { title: string; message: string },
    change: Observable<unknown>,
  ): Promise<void> {
    this.removing.clearMessage();
    const buttons = ['Confirm', 'Cancel'] as const;
    if ((await this.dialog.confirm({ ...question, buttons })) !== 'Confirm') return;
    await this.removing.send(change);
    this.reply().reload();
  }
}
