import { Component, inject } from '@angular/core';
import { AuthService } from '../../core/session/auth-service';
import type { GridColumn } from '../../core/ui/data-grid/column';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { DialogFrame } from '../../core/ui/dialog/dialog';

interface SecurityDetail {
  Client: string;
  User: string;
  Category: string;
  Item: string;
  Access: string;
}

/** Tells client users which parts of the company their access covers, as known since the sign-in. */
@Component({
  selector: 'app-dashboard-security-details',
  imports: [DataGrid, DialogFrame],
  template: `
    <app-dialog-frame title="Security Details">
      @if (accessValue) {
        <p>
          Access has been <strong>{{ accessValue }}</strong> to the following:
        </p>
      }
      <app-data-grid
        label="Security Details"
        cards="narrow"
        [rows]="securityDetails"
        [columns]="columns"
      />
    </app-dialog-frame>
  `,
})
export class SecurityDetails {
  protected readonly securityDetails = readList(inject(AuthService).getSecurityDetails());
  protected readonly accessValue = this.securityDetails.find(({ Access }) => Access)?.Access;
  protected readonly columns: GridColumn<SecurityDetail>[] = [
    { field: 'Client' },
    { field: 'User' },
    { field: 'Category' },
    { field: 'Item' },
  ];
}

function readList(stored: string | null): SecurityDetail[] {
  const details: unknown = JSON.parse(stored || '[]');
  return Array.isArray(details) ? details : [];
}
