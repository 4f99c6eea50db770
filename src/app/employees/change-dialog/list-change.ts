/*
 * Reads an employee's lines as its `ListDefinition` says, shows them in `app-line-list`, and leads
 * each edit or removal to the back office. `reply` holds what was read, and `record` is derived
 * from it; columns, locked lines and row classes follow from `record`. `open` gives a form the
 * record of that moment and a live view of it, then reads the list again once the form is left. A
 * removal goes through `removing` instead, whose message stands above the lines. Both ways count
 * in `isBusy`, which disables the buttons meanwhile.
 */
import {
  Component,
  computed,
  contentChild,
  inject,
  input,
  linkedSignal,
  TemplateRef,
  type Type,
} from '@angular/core';
import type { Observable } from 'rxjs';
import { askingSaver } from '../../core/back-office/asking-saver';
import type { Envelope } from '../../core/back-office/back-office';
import { replyTo, type BodyOf } from '../../core/back-office/reply';
import { DisplayAlertMessageService } from '../../core/messages/display-alert-message-service';
import { GlobalDisplayMessage } from '../../core/messages/global-display-message';
import { Loaded } from '../../core/messages/loaded';
import { ReplyBox } from '../../core/messages/reply-box';
import type { SelectedEmployee } from '../../core/session/session-fields';
import { BeingSaved } from '../../core/ui/dialog/being-saved';
import { Dialog, DialogFrame } from '../../core/ui/dialog/dialog';
import { leftForms } from '../../core/ui/dialog/left-forms';
import type { LineForm } from './line-form';
import { LineList, type LineContext } from './line-list';
import { keysOf, type LineRecord, type ListDefinition } from './list';
import { titleOf } from './title';

/** A dialog that keeps a list of an employee's lines; each is added or changed in a form above it. */
@Component({
  selector: 'app-list-change',
  imports: [BeingSaved, DialogFrame, GlobalDisplayMessage, LineList, Loaded, ReplyBox],
  template: `
    <app-dialog-frame [title]="title()">
      <ng-content select="[dialogMark]" ngProjectAs="[dialogMark]" />
      <app-global-display-message />
      <app-reply-box [of]="removing.message()" />
      <app-being-saved [of]="forms" />
      <ng-container *appLoaded="reply">
        <ng-content />
        @if (record(); as record) {
          <app-line-list
            [label]="list().title"
            [addText]="valueOf(list().addText, record)"
            [lines]="record.lines"
            [columns]="columns()"
            [isBusy]="isBusy()"
            [isLocked]="isLocked"
            [canRemove]="!!list().remove"
            [rowClass]="rowClass"
            [more]="more()"
            (edited)="open(list().form, $event)"
            (removed)="askToRemove($event)"
          />
        }
      </ng-container>
    </app-dialog-frame>
  `,
})
export class ListChange<Reply, Line extends object, Lines extends LineRecord<Line>> {
  readonly list = input.required<ListDefinition<Reply, Line, Lines>>();
  readonly employee = input.required<SelectedEmployee>();

  /** For one more button in each line: `<ng-template #more let-line let-name="name">…</ng-template>`. */
  protected readonly more = contentChild<string, TemplateRef<LineContext<Line>>>('more', {
    read: TemplateRef,
  });
  private readonly dialog = inject(Dialog);
  private readonly message = inject(DisplayAlertMessageService);
  protected readonly removing = askingSaver(() => this.reply.reload());

  protected readonly title = computed(() => titleOf(this.list().title, this.employee(), 50));
  protected readonly reply = replyTo(this.employee, ({ employeeId, clientId }) =>
    this.list().read(employeeId, clientId),
  );
  /**
   * Undefined until a reply is known. It is a linked signal because its computation is given the
   * previous value, from which the checksum may have to be carried over.
   */
  readonly record = linkedSignal<BodyOf<Envelope<Reply>> | undefined, Lines | undefined>({
    source: () => this.reply.known(),
    computation: (reply, previous) => {
      const record = reply && this.list().record(reply);
      // Lists whose lines have checksums of their own leave this key out; adding it would make
      // `keysOf` prefer it to the line's. With the key present but empty, a former 'c3' stays, and
      // without a former one it becomes 0.
      if (!record || !('recordChecksum' in record)) return record;
      // After the last line was deleted, the checksum of the former list goes on.
      const recordChecksum = record.recordChecksum ?? previous?.value?.recordChecksum ?? 0;
      return { ...record, recordChecksum };
    },
  });
  protected readonly forms = leftForms();
  /**
   * A line removed while the list is being read again would go out with the checksum of the former
   * list.
   */
  readonly isBusy = computed(
    () => this.removing.isSaving() || this.forms.isAwaited() || this.reply.isLoading(),
  );

  protected readonly columns = computed(() => valueOf(this.list().columns, this.record()!));
  protected readonly isLocked = (line: Line) => !!this.list().isLocked?.(line, this.record()!);
  protected readonly rowClass = (line: Line) => this.list().rowClass?.(line, this.record()!) ?? '';
  protected readonly valueOf = valueOf;

  constructor() {
    this.message.resetGlobalMessage();
  }

  /** Also for what stands above the lines and has a form of its own. */
  async open(form: Type<LineForm<Line, Lines>>, opened?: Line): Promise<void> {
    this.removing.clearMessage();
    this.message.resetGlobalMessage();
    // `record` stays as the list is now, while `latest` is the signal itself and follows later
    // replies, so a form can compare the two.
    const [employee, reply, record] = [this.employee(), this.reply, this.record()!];
    const latest = this.record as () => Lines;
    const inputs = { employee, reply, record, latest, opened };
    const size = this.list().formSize ?? 'sm';
    await this.forms.resultOf(this.dialog.open(form, { size, inputs }));
    // Runs whatever the result was, since a change without an answer may be stored all the same.
    this.reply.reload();
  }

  protected askToRemove(line: Line): Promise<void> {
    const { question = '', remove } = this.list();
    const keys = keysOf(this.employee(), this.record()!, line);
    // `remove` is called before the question is answered, so what it returns must send nothing
    // until it is subscribed to. It is set whenever this runs, as the Delete buttons show only
    // with it.
    return this.ask({ title: 'Confirm', message: valueOf(question, line) }, remove!(line, keys));
  }

  /** What comes back stands above the lines. */
  ask(question: { title: string; message: string }, change: Observable<unknown>): Promise<void> {
    return this.removing.ask({ ...question, buttons: ['Confirm', 'Cancel'] }, change);
  }
}

/** For a setting that may depend on what was read. */
function valueOf<Value, Of>(setting: Value | ((of: Of) => Value), of: Of): Value {
  return typeof setting === 'function' ? (setting as (of: Of) => Value)(of) : setting;
}
