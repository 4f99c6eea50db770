import { Component, computed, Directive, inject, input } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { FieldTree } from '@angular/forms/signals';
import { defer, filter, switchMap, type Observable } from 'rxjs';
import { Sequences } from '../../core/back-office/sequences';
import type { SelectedEmployee } from '../../core/session/session-fields';
import { settings } from '../../core/settings';
import { Dialog } from '../../core/ui/dialog/dialog';
import { FormDialog } from '../../core/ui/dialog/form-dialog';
import { keysOf, type LineRecord } from './list';
import { SharedLine } from './shared-line';

/** What `app-list-change` gives to the form of its lines. */
@Directive()
export abstract class LineForm<
  Line extends object,
  Lines extends LineRecord<Line>,
> extends SharedLine<Line, Lines> {
  readonly employee = input.required<SelectedEmployee>();

  readonly line = computed(() => this.stored() ?? this.opened());
  /** Without a checksum of the list, a new line could be stored twice. */
  readonly isOnce = computed(() => !this.line() && !('recordChecksum' in this.record()));
  protected readonly keys = computed(() => keysOf(this.employee(), this.latest()(), this.line()));
}

type Opened = Pick<
  LineForm<object, LineRecord<object>>,
  'reading' | 'line' | 'isOnce' | 'hasAnother' | 'countEntered'
>;

/** The dialog around the fields of a line: `<app-line-form [of]="this" item="- Event" …>`. */
@Component({
  selector: 'app-line-form',
  imports: [FormDialog],
  template: `
    <app-form-dialog
      readsFirst
      [title]="title()"
      [form]="form()"
      [record]="of().reading()"
      [save]="saveOnce"
      [saveText]="saveText()"
      [hasChanges]="hasChanges()"
      [isNew]="of().isOnce()"
      [closeAfter]="closeAfter()"
    >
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

  private readonly dialog = inject(Dialog);
  private readonly sequences = inject(Sequences);
  private readonly untilClosed = takeUntilDestroyed<unknown>();
  protected readonly title = computed(() => lineTitle(this.of(), this.item()));

  /** Two people who add the same may mean the same, like a bonus that is to be paid once. */
  protected readonly saveOnce = () => {
    if (this.of().line()) return this.save()();
    if (!this.of().hasAnother()) return this.add();
    const question = {
      title: 'Confirm',
      message:
        'One like this has been added to the list since you opened this form. Add yours as well?',
      buttons: ['Add', 'Cancel'],
    };
    return defer(() => this.dialog.confirm(question)).pipe(
      this.untilClosed,
      filter((answer) => answer === 'Add'),
      switchMap(() => this.add()),
    );
  };

  /** Without an answer, the list tells whether the line is there. */
  private add(): Observable<unknown> {
    const isThere = () => {
      const count = this.of().countEntered();
      // A line with the same code, but other entries, may be anybody's.
      return !count && this.of().line() ? undefined : count;
    };
    return this.sequences.added(this.save()(), this.of().reading(), isThere);
  }
}

export function lineTitle({ line }: Pick<Opened, 'line'>, item: string): string {
  return `${line() ? 'Edit' : 'Add'} ${item}`;
}
