/*
 * Shows the lines of the chosen ledger tab in a grid, from which they are added, edited and
 * deleted. The selected route picks the tab, the tab turns the known reply into lines, and a
 * deletion takes its checksum from that same reply. The dialog gets the page's own ledger object,
 * so both work on one reading. The buttons wait for `isReady`, and the ledger is read again once
 * the dialog has given its result.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { askingSaver } from '../../core/back-office/asking-saver';
import { AlertBox } from '../../core/messages/alert-box';
import { TabBar } from '../../core/page/tab-bar';
import type { GridColumn } from '../../core/ui/data-grid/column';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { GridCell } from '../../core/ui/data-grid/templates';
import { BeingSaved } from '../../core/ui/dialog/being-saved';
import { Dialog } from '../../core/ui/dialog/dialog';
import { leftForms } from '../../core/ui/dialog/left-forms';
import { ListPage } from '../list-page';
import { EditLedgerLine } from './edit-ledger-line';
import { GeneralLedgerService, wholeLedger } from './general-ledger-service';
import {
  accountingSystem,
  checksumOf,
  defaultCode,
  ledgerTabs,
  type LedgerLine,
} from './ledger-tabs';

/** Which account of the company's own books each earning, deduction, tax and fee goes to. */
@Component({
  selector: 'app-setup-general-ledgercodes',
  imports: [AlertBox, BeingSaved, DataGrid, GridCell, ListPage, TabBar],
  template: `
    <app-list-page heading="General Ledger" [reply]="ledger" [change]="removing.message()">
      <button
        pageAction
        type="button"
        class="btn btn-primary"
        [disabled]="!canAdd()"
        (click)="edit()"
      >
        Add Code
      </button>
      <app-being-saved [of]="forms" />
      @if (ledger.known()?.companyGeneralLedgerCodes?.length) {
        <app-tab-bar label="General ledger" [tabs]="tabs" [(selected)]="selected" />
        <app-data-grid cards="narrow" [label]="tab().name" [rows]="lines()" [columns]="columns()">
          <div
            class="d-flex justify-content-end gap-2"
            *appGridCell="let line of lines(); column: 'actions'; let name = name"
          >
            <button
              type="button"
              class="btn btn-sm btn-outline-primary"
              [attr.aria-label]="'Edit ' + name"
              [disabled]="!isReady()"
              (click)="edit(line)"
            >
              Edit
            </button>
            @if (!isSystem()) {
              <button
                type="button"
                class="btn btn-sm btn-outline-danger"
                [attr.aria-label]="'Delete ' + name"
                [disabled]="!isReady() || line.code === defaultCode"
                (click)="remove(line)"
              >
                Delete
              </button>
            }
          </div>
        </app-data-grid>
      } @else if (!ledger.message()) {
        <app-alert-box type="warning" text="No records to display" />
      }
    </app-list-page>
  `,
})
export class GeneralLedger {
  private readonly generalLedgerService = inject(GeneralLedgerService);
  private readonly dialog = inject(Dialog);

  /**
   * Must be made while the component is constructed, since `wholeLedger` injects its service.
   */
  protected readonly ledger = wholeLedger();
  protected readonly removing = askingSaver(() => this.ledger.reload());
  protected readonly forms = leftForms();
  /** A change needs the latest checksum. */
  protected readonly isReady = computed(
    () =>
      !!this.ledger.data() &&
      !this.ledger.isLoading() &&
      !this.removing.isSaving() &&
      !this.forms.isAwaited(),
  );

  protected readonly defaultCode = defaultCode;
  protected readonly tabs = ledgerTabs;
  protected readonly selected = signal(accountingSystem.route);
  /**
   * The assertion holds as long as `selected` takes routes of `ledgerTabs`, the list that the tab
   * bar gets too. Any other value would leave the tab undefined and break what is computed from
   * it.
   */
  protected readonly tab = computed(() =>
    ledgerTabs.find(({ route }) => route === this.selected())!,
  );
  protected readonly isSystem = computed(() => this.tab() === accountingSystem);
  /**
   * Before the first reading an empty object will do: the tabs cope without a record, and a format
   * tab still gives its DEFAULT line.
   */
  protected readonly lines = computed(() => this.tab().lines(this.ledger.known() ?? {}));
  /** A company has one accounting system. */
  protected readonly canAdd = computed(
    () => this.isReady() && !(this.isSystem() && this.lines().length),
  );

  protected readonly columns = computed((): GridColumn<LedgerLine>[] => {
    const { codeLabel, formatLabel } = this.tab();
    const [name, format] = this.isSystem() ? [codeLabel, formatLabel] : ['Code', 'Format'];
    // The id `actions` has to match the column that the template's grid cell names; this column
    // shows no field of a line.
    return [
      { field: 'name', caption: name, names: true },
      { field: 'format', caption: format },
      { id: 'actions', caption: '', align: 'right' },
    ];
  });

  protected async edit(line?: LedgerLine): Promise<void> {
    // The message of an earlier deletion would otherwise stay beside the outcome of this edit.
    this.removing.clearMessage();
    const inputs = { tab: this.tab(), ledger: this.ledger, line };
    // The result isn't looked at: whatever it is, the ledger is read again, for a save makes the
    // old checksum useless.
    await this.forms.resultOf(this.dialog.open(EditLedgerLine, { inputs }));
    this.ledger.reload();
  }

  protected remove(line: LedgerLine): Promise<void> {
    // Checksum and place both come from the reply known when the button is pressed, so they fit
    // each other. `known()` can't be empty here, as the template shows the grid only with a
    // record. `indexOf` compares by identity, so `line` has to be an element of the current
    // `lines()`, not a copy.
    const change = this.generalLedgerService.deleteGeneralLedgerData({
      recordChecksum: checksumOf(this.ledger.known()!),
      ...this.tab().change(line, this.lines().indexOf(line)),
    });
    const title = `Delete ${line.name}`;
    const message = 'Are you sure you want to delete this code?';
    return this.removing.ask({ title, message, buttons: ['Confirm', 'Cancel'] }, change);
  }
}
