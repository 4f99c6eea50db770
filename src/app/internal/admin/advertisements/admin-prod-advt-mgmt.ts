/*
 * Lists the advertisements of one portal at a time, and leads to adding, editing, previewing and
 * deleting them. One reading brings the records of both portals; the chosen portal only filters
 * them, though picking one also reads the list again. The editor works on the same list object as
 * the page.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { askingSaver } from '../../../core/back-office/asking-saver';
import { DisplayAlertMessageService } from '../../../core/messages/display-alert-message-service';
import { GlobalDisplayMessage } from '../../../core/messages/global-display-message';
import { Loaded } from '../../../core/messages/loaded';
import { ReplyBox } from '../../../core/messages/reply-box';
import { PageHeading } from '../../../core/page/page-heading';
import type { GridColumn } from '../../../core/ui/data-grid/column';
import { DataGrid } from '../../../core/ui/data-grid/data-grid';
import { GridCell } from '../../../core/ui/data-grid/templates';
import { Dialog } from '../../../core/ui/dialog/dialog';
import { SelectBox } from '../../../core/ui/select-box/select-box';
import { plainText } from '../../../core/ui/text/plain-text';
import type { AdvertisementRecord, PortalCode } from './advertisement-record';
import { advertisementList, AdvertisementService } from './advertisement-service';

/** The slides that both portals show beside their pages. */
@Component({
  selector: 'app-admin-prod-advt-mgmt',
  imports: [DataGrid, GlobalDisplayMessage, GridCell, Loaded, PageHeading, ReplyBox, SelectBox],
  template: `
    <app-page-heading text="Product Advertisement Maintenance" />
    <app-select-box
      class="mb-3"
      label="Portal Type"
      [options]="portalTypes"
      [(value)]="portal"
      (picked)="reply.reload()"
    />
    <div class="d-flex flex-wrap align-items-center gap-2 mb-3">
      <h3 class="h5 me-auto mb-0">Manage Advertisements</h3>
      <button type="button" class="btn btn-primary" (click)="open()">Add Advertisement</button>
    </div>
    <app-global-display-message />
    <app-reply-box [of]="deleting.message()" />
    <app-data-grid
      *appLoaded="reply"
      label="Advertisements"
      emptyText="No advertisements yet."
      rowKey="id"
      cards="narrow"
      [rows]="advertisements()"
      [columns]="columns"
      [pageSize]="100"
    >
      <div
        *appGridCell="let advertisement of advertisements(); column: 'actions'; let name = name"
        class="d-flex gap-2 text-nowrap"
      >
        <button
          type="button"
          class="btn btn-sm btn-outline-primary"
          [attr.aria-label]="'Edit ' + name"
          (click)="open({ id: advertisement.id })"
        >
          Edit
        </button>
        <button
          type="button"
          class="btn btn-sm btn-outline-primary"
          [attr.aria-label]="'Preview ' + name"
          (click)="open({ id: advertisement.id, isPreview: true })"
        >
          Preview
        </button>
        <button
          type="button"
          class="btn btn-sm btn-outline-danger"
          [attr.aria-label]="'Delete ' + name"
          [disabled]="deleting.isSaving()"
          (click)="delete(advertisement)"
        >
          Delete
        </button>
      </div>
    </app-data-grid>
  `,
  styles: `
    app-select-box {
      max-width: 24rem;
    }
  `,
})
export class AdminProdAdvtMgmt {
  private readonly dialog = inject(Dialog);
  private readonly service = inject(AdvertisementService);

  protected readonly portalTypes = [
    { value: 'C', text: 'Client (CSW) Advertisements' },
    { value: 'E', text: 'Employee (ESW) Advertisements' },
  ] as const;
  protected readonly portal = signal<PortalCode | null>('C');

  protected readonly reply = advertisementList();
  /**
   * Empty as long as there are no data or the reply has no content. With "E" chosen, a record of
   * portal "C" stays in the reading but out of the table.
   */
  protected readonly advertisements = computed(() =>
    (this.reply.data()?.content ?? []).filter(({ portal }) => portal === this.portal()),
  );
  protected readonly columns: GridColumn<AdvertisementRecord>[] = [
    // Tablets scroll the others sideways.
    { id: 'actions', caption: '', pinned: true },
    { field: 'prodVenRef', caption: 'Product/Vendor', names: true },
    {
      field: 'desc',
      caption: 'Title/Description',
      value: ({ desc }) => plainText(desc),
      wrap: true,
    },
    { field: 'createdDate', caption: 'Created', format: 'date' },
    { field: 'startDate', format: 'date' },
    { field: 'endDate', format: 'date' },
    { field: 'sortOrder' },
    { field: 'menuAccessCode', caption: 'Access Code' },
    { field: 'history', caption: 'Audit', wrap: true },
  ];
  /**
   * The callback reads the list again, because the rows come from the reading alone: nothing here
   * takes a deleted one out of the table.
   */
  protected readonly deleting = askingSaver(() => this.reply.reload());

  constructor() {
    // Runs as the page is made, so that its message box doesn't start with what was told
    // elsewhere.
    inject(DisplayAlertMessageService).resetGlobalMessage();
  }

  /**
   * Without an id the editor starts a new advertisement; with one it edits that record, or only
   * shows its slide if isPreview is set. The editor's code is loaded when it is first needed.
   */
  protected async open(options: { id?: string | null; isPreview?: boolean } = {}): Promise<void> {
    const { AdvertisementEditor } = await import('./advertisement-editor');
    // The list goes in as the object, not as its present data, so that the editor can read it
    // again and compare before it replaces a record. The options come last and add only what the
    // caller gave.
    const inputs = { list: this.reply, portal: this.portal()!, ...options };
    await this.dialog.open(AdvertisementEditor, { inputs }).result;
    // Doesn't ask how the dialog ended: an advertisement may have been stored although its answer
    // never came. A preview changes nothing and needs no new reading.
    if (!options.isPreview) this.reply.reload();
  }

  /**
   * Takes the record rather than its id, because the request names the portal too. All rows share
   * one saver, so every Delete button is disabled while a deletion is on its way.
   */
  protected delete(advertisement: AdvertisementRecord): Promise<void> {
    const message = 'Are you sure you want to delete this advertisement?';
    return this.deleting.ask(
      { title: 'Delete Advertisement', message },
      this.service.delete(advertisement),
    );
  }
}
