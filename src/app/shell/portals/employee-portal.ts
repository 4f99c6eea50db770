import { Component, inject } from '@angular/core';
import { MenuAccess } from '../../core/access/menu-access';
import { DocumentsFormsSearch } from '../../documents/documents-forms-search';
import { PortalFrame } from './portal-frame';
import { signOnToTimeVendor } from './time-vendor-sign-on';

@Component({
  selector: 'app-employee',
  imports: [DocumentsFormsSearch, PortalFrame],
  template: `
    <app-portal-frame [widePages]="widePages">
      @if (showsDocuments()) {
        <ng-template #leftRail><app-documents-forms-search /></ng-template>
      }
    </app-portal-frame>
  `,
})
export class EmployeePortal {
  private readonly menuAccess = inject(MenuAccess);

  protected readonly widePages =
    /^\/employee\/dashboard\/(approval-requests-processed|time-off-planned)/;

  constructor() {
    signOnToTimeVendor();
  }

  protected showsDocuments(): boolean {
    return this.menuAccess.isAllowAccessESWSecondary('FORMSSUB');
  }
}
