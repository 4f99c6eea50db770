import { Component, computed, inject, input, type Type } from '@angular/core';
import type { Observable } from 'rxjs';
import type { replyTo } from '../../core/back-office/reply';
import { saver } from '../../core/back-office/save';
import { Loaded } from '../../core/messages/loaded';
import { ReplyBox } from '../../core/messages/reply-box';
import type { SelectedEmployee } from '../../core/session/session-fields';
import type { GridColumn } from '../../core/ui/data-grid/column';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { GridCell } from '../../core/ui/data-grid/templates';
import { Dialog, DialogFrame } from '../../core/ui/dialog/dialog';
import type { LineForm } from './line-form';
import { titleOf } from './title';

/** A dialog that keeps a list of an employee's lines; each is added or changed in a form above it. */
@Component({
  selector: 'app-list-change',
  imports: [DataGrid, DialogFrame, GridCell, Loaded, ReplyBox],
  template: `
    <app-dialog-frame [title]="title()">
      <app-reply-box [of]="removing.message()" />
      <ng-container *appLoaded="reply()">
        <ng-content />
        <div class="text-end mb-2">
          <button
            type="button"
            class="btn btn-sm btn-primary"
            [disabled]="isBusy()"
            (click)="edit()"
          >
            {{ addText() }}
          </button>
        </div>
        <app-data-grid
          cards="narrow"
          emptyText="No records found."
          [label]="action()"
          [rows]="record()?.lines"
          [columns]="allColumns()"
        >
          <div
            class="d-flex justify-content-end gap-2"
            *appGridCell="let line of record()?.lines; column: 'actions'"
          >
            <button
              type="button"
              class="btn btn-sm btn-outline-primary"
              [disabled]="isBusy() || isLocked()(line)"
              (click)="edit(line)"
            >
              Edit
            </button>
            <button
              type="button"
              class="btn btn-sm btn-outline-danger"
              [disabled]="isBusy() || isLocked()(line)"
              (click)="askToRemove(line)"
            >
              Delete
            </button>
          </div>
        </app-data-grid>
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
  readonly isLocked = input<(line: Line) => boolean>(() => false);
  readonly question = input.required<string>();
  readonly remove = input.required<(line: Line) => Observable<unknown>>();

  private readonly dialog = inject(Dialog);
  protected readonly removing = saver();

  protected readonly title = computed(() => titleOf(this.action(), this.employee(), 50));
  protected readonly allColumns = computed((): GridColumn<Line>[] => [
    ...this.columns(),
    { id: 'actions', caption: '', align: 'right' },
  ]);
  protected readonly isBusy = computed(() => this.removing.isSaving() || this.reply().isLoading());

  protected async edit(line?: Line): Promise<void> {
    this.removing.clearMessage();
    const [employee, reply, record] = [this.employee(), this.reply(), this.record()!];
    const inputs = { employee, reply, record, line };
    const saved = await this.dialog.open(this.form(), { size: 'sm', inputs }).result;
    // Who closed the form while it was sending has yet to see what became of it.
    if (!saved) this.reply().reload();
  }

  protected async askToRemove(line: Line): Promise<void> {
    this.removing.clearMessage();
    const question = { title: 'Confirm', message: this.question() };
    const buttons = ['Confirm', 'Cancel'] as const;
    if ((await this.dialog.confirm({ ...question, buttons })) !== 'Confirm') return;
    await this.removing.send(this.remove()(line));
    this.reply().reload();
  }
}
