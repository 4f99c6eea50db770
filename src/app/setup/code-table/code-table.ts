/*
 * Shows the table of codes that the route names, with a button to add a code and one in each row
 * to edit or reactivate it. The kind is settled when the component is created and drives the read,
 * the columns and the form. Editing opens CodeForm on the same reply and reads the table again
 * after the dialog closes. Reactivating needs no form: it asks, and sends the row with obsolete
 * set to false.
 */
import { Component, computed, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { askingSaver } from '../../core/back-office/asking-saver';
import { replyTo } from '../../core/back-office/reply';
import type { GridColumn } from '../../core/ui/data-grid/column';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { GridCell } from '../../core/ui/data-grid/templates';
import { Dialog } from '../../core/ui/dialog/dialog';
import { ListPage } from '../list-page';
import { question } from '../question';
import { CodeForm } from './code-form';
import { codeKinds, codesIn, type CodeKind, type ReadCode } from './code-kinds';

/** Where a company keeps the codes of one kind: divisions, departments, events and others. */
@Component({
  selector: 'app-code-table',
  imports: [DataGrid, GridCell, ListPage],
  template: `
    <app-list-page [heading]="kind.heading" [reply]="reply" [change]="reactivating.message()">
      <button
        pageAction
        type="button"
        class="btn btn-primary"
        [disabled]="!canAdd()"
        (click)="edit()"
      >
        Add Code
      </button>
      <app-data-grid
        rowKey="code"
        cards="narrow"
        emptyText="No records found."
        [label]="kind.heading"
        [rows]="codes()"
        [columns]="columns"
        [pageSize]="100"
      >
        <button
          *appGridCell="let code of codes(); column: 'action'; let name = name"
          type="button"
          class="btn btn-sm btn-outline-primary"
          [attr.aria-label]="(code.obsolete ? 'Reactivate ' : 'Edit ') + name"
          [disabled]="reactivating.isSaving()"
          (click)="code.obsolete ? reactivate(code) : edit(code)"
        >
          {{ code.obsolete ? 'Reactivate' : 'Edit' }}
        </button>
      </app-data-grid>
    </app-list-page>
  `,
})
export class CodeTable {
  private readonly dialog = inject(Dialog);

  /**
   * The path of the route is the key, so one that codeKinds doesn't list throws here. As a field
   * initializer this may inject, and it has to stand above columns, which uses the kind at once.
   */
  protected readonly kind = codeKinds[inject(ActivatedRoute).snapshot.routeConfig!.path!]();
  protected readonly columns = columnsOf(this.kind);
  protected readonly reply = replyTo(
    () => this.kind,
    (kind) => kind.get(),
  );
  protected readonly codes = computed(() => codesIn(this.reply.known(), this.kind));
  /**
   * An empty list is truthy, so a table without codes can get its first. Without a body, only a
   * message of type info allows adding.
   */
  protected readonly canAdd = computed(
    () => !!this.codes() || this.reply.message()?.type === 'info',
  );
  protected readonly reactivating = askingSaver(() => this.reply.reload());

  /**
   * Called without a code, it leaves edited undefined, and the form then adds one.
   */
  protected async edit(code?: ReadCode): Promise<void> {
    // Otherwise the message of an earlier reactivation would stay on the page.
    this.reactivating.clearMessage();
    const inputs = { kind: this.kind, reply: this.reply, edited: code?.code };
    await this.dialog.open(CodeForm, { size: 'sm', inputs }).result;
    // What the dialog resolves to isn't looked at, so the table is read again whether or not
    // something was saved.
    this.reply.reload();
  }

  /**
   * The spread comes first, so that false replaces the stored flag while the checksum and the
   * other fields go back as they were read.
   */
  protected reactivate(code: ReadCode): Promise<void> {
    return this.reactivating.ask(
      question('reactivate', this.kind.name, code.code, code.description),
      this.kind.set({ ...code, obsolete: false }),
    );
  }
}

/**
 * Fields without a column heading are dropped, as the per diem of departments is.
 */
export function columnsOf({ name, fields, canRetire }: CodeKind): GridColumn<ReadCode>[] {
  return [
    { field: 'code', caption: `${name} Code`, names: true },
    { field: 'description', caption: `${name} Description`, wrap: true },
    ...fields
      .filter(({ column }) => column)
      .map((field): GridColumn<ReadCode> => ({
        field: field.name,
        caption: field.column,
        // Only real booleans turn into words: a missing certifiedPayroll stays empty rather than
        // reading No.
        value: ({ [field.name]: value }) =>
          typeof value === 'boolean' ? (value ? 'Yes' : 'No') : value,
      })),
    {
      field: 'obsolete',
      caption: 'Status',
      // A null or missing flag counts as active.
      value: ({ obsolete }) => (obsolete ? 'Obsolete' : 'Active'),
      visible: canRetire,
    },
    { id: 'action', caption: '', align: 'right' },
  ];
}
