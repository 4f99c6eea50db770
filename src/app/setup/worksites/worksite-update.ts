import { Component, computed, inject } from '@angular/core';
import type { GridColumn } from '../../core/ui/data-grid/column';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { GridCell } from '../../core/ui/data-grid/templates';
import { Dialog } from '../../core/ui/dialog/dialog';
import { joined } from '../../core/ui/text/texts';
import { ListPage } from '../list-page';
import { worksiteList, type Worksite } from './client-setup-work-site-service';
import { EditWorksite, type WorksiteTab } from './edit-worksite';

@Component({
  selector: 'app-setup-worksite-update',
  imports: [DataGrid, GridCell, ListPage],
  template: `
    <app-list-page heading="Worksite Update" [reply]="worksites">
      <button
        pageAction
        type="button"
        class="btn btn-outline-primary"
        disabled
        title="Worksites cannot be added here."
      >
        Add Worksite
      </button>
      <app-data-grid
        label="Worksites"
        rowKey="locationCode"
        cards="narrow"
        emptyText="No records found."
        [rows]="rows()"
        [columns]="columns"
        [pageSize]="100"
      >
        <div
          *appGridCell="let worksite of rows(); column: 'actions'; let name = name"
          class="d-flex justify-content-end gap-2"
        >
          <button
            type="button"
            class="btn btn-sm btn-outline-primary"
            [attr.aria-label]="'Edit ' + name"
            (click)="open(worksite, 'worksite')"
          >
            Edit
          </button>
          <button
            type="button"
            class="btn btn-sm btn-outline-primary text-nowrap"
            [attr.aria-label]="'View Contacts ' + name"
            (click)="open(worksite, 'contacts')"
          >
            View Contacts
          </button>
        </div>
      </app-data-grid>
    </app-list-page>
  `,
})
export class WorksiteUpdate {
  private readonly dialog = inject(Dialog);

  protected readonly worksites = worksiteList();
  /** They stay when they can't be read again. */
  protected readonly rows = computed(() => {
    const known = this.worksites.known();
    return known && (known.companyLocations ?? []);
  });
  protected readonly columns: GridColumn<Worksite>[] = [
    { field: 'locationCode', names: true },
    { field: 'locationDescription', caption: 'Description', wrap: true },
    {
      id: 'contactName',
      caption: 'Contacts',
      wrap: true,
      value: ({ availableContacts }) =>
        joined(', ', ...(availableContacts ?? []).map(({ contactName }) => contactName)),
    },
    { id: 'actions', caption: '', align: 'right' },
  ];

  protected async open({ locationCode }: Worksite, tab: WorksiteTab): Promise<void> {
    const inputs = { worksites: this.worksites, code: locationCode ?? '', tab };
    await this.dialog.open(EditWorksite, { size: 'llg', inputs }).result;
    this.worksites.reload();
  }
}
