import {
  Component,
  computed,
  Directive,
  input,
  linkedSignal,
  signal,
  viewChild,
} from '@angular/core';
import type { FieldTree } from '@angular/forms/signals';
import type { Observable } from 'rxjs';
import { isSame } from '../../core/back-office/is-same';
import type { replyTo } from '../../core/back-office/reply';
import { AlertBox } from '../../core/messages/alert-box';
import type { SelectedEmployee } from '../../core/session/session-fields';
import { settings } from '../../core/settings';
import { FormDialog } from '../../core/ui/dialog/form-dialog';
import { keysOf, type LineRecord } from './list';

/** What `app-list-change` gives to the form of its lines. */
@Directive()
export abstract class LineForm<Line extends object, Record extends LineRecord<object>> {
  readonly employee = input.required<SelectedEmployee>();
  readonly reply = input.required<ReturnType<typeof replyTo>>();
  /** The list as it was when the form opened. */
  readonly record = input.required<Record>();
  /** The list as it was read last. */
  readonly latest = input<() => Record | undefined>();
  /** None when one is added. */
  readonly line = input<Line>();

  /** Has the checksum for the next try. */
  protected readonly compared = linkedSignal(() => this.record());
  protected readonly keys = computed(() => keysOf(this.employee(), this.compared(), this.line()));

  /**
   * After a refusal, the next try goes by what others have stored, unless this very line has changed or
   * moved.
   */
  goOn(): void {
    const latest = this.latest()?.();
    if (latest && (this.line() ? this.isAsBefore() : this.canAdd(latest))) {
      this.compared.set(latest);
    }
  }

  /** Whether the latest list holds the line as it was when the form opened; unknown for a new one. */
  isAsBefore(): boolean | undefined {
    const [latest, line] = [this.latest()?.(), this.line()];
    return line && latest && this.linesIn(latest).some((other) => isSame(other, line));
  }

  /** Where the latest list would have the line. */
  protected linesIn(latest: Record): readonly object[] {
    return latest.lines;
  }

  /** Whether nobody else has added the same. */
  protected canAdd(_latest: Record): boolean {
    return true;
  }
}

interface Opened {
  reply: () => ReturnType<typeof replyTo>;
  line: () => object | undefined;
  goOn(): void;
  isAsBefore(): boolean | undefined;
}

/** The dialog around the fields of a line: `<app-line-form [of]="this" item="- Event" …>`. */
@Component({
  selector: 'app-line-form',
  imports: [AlertBox, FormDialog],
  template: `
    <app-form-dialog
      [title]="title()"
      [form]="form()"
      [record]="of().reply()"
      [save]="save()"
      [saveText]="saveText()"
      [hasChanges]="hasChanges()"
      [isNew]="!of().line()"
      [closeAfter]="closeAfter()"
      (saved)="isRefused.set(false); of().reply().reload()"
      (refused)="isRefused.set(true); of().goOn()"
    >
      @if (listed(); as text) {
        <app-alert-box type="info" [text]="text" />
      }
      <ng-content />
    </app-form-dialog>
  `,
})
export class LineFormDialog<Model> {
  readonly of = input.required<Opened>();
  /** Follows "Add" or "Edit" in the title. */
  readonly item = input.required<string>();
  readonly form = input.required<FieldTree<Model>>();
  readonly save = input.required<() => Observable<unknown>>();
  readonly saveText = input('');
  readonly hasChanges = input(true);
  /** With 0 it closes at once, and its success stands above the lines. */
  readonly closeAfter = input(settings.setTimeSuccessMsg);

  protected readonly title = computed(() => lineTitle(this.of(), this.item()));
  private readonly dialog = viewChild(FormDialog);
  protected readonly isRefused = signal(false);
  /** What the list, which nobody sees behind the form, tells of a change that was refused or lost its answer. */
  protected readonly listed = computed(() => {
    const isUnanswered = !!this.dialog()?.unanswered();
    const isAsBefore = isUnanswered || this.isRefused() ? this.of().isAsBefore() : undefined;
    if (isAsBefore === false) {
      return 'This record has changed in the list since you opened it. Press Cancel to see the list, then make your change again if it is still needed.';
    }
    return isUnanswered && isAsBefore ? 'The list still shows this record as it was.' : '';
  });
}

export function lineTitle({ line }: Pick<Opened, 'line'>, item: string): string {
  return `${line() ? 'Edit' : 'Add'} ${item}`;
}
