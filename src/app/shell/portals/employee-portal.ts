import { Component } from '@angular/core';
import { DocumentsFormsSearch } from '../../documents/documents-forms-search';
import { granted } from '../../core/access/granted';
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
  protected readonly showsDocuments = granted((menuAccess) =>
    menuAccess.isAllowAccessESWSecondary('FORMSSUB'),
  );
  protected readonly widePages =
    /^\/employee\/dashboard\/(approval-requests-processed|time-off-planned)/;

  constructor() {
    signOnToTimeVendor();
  }
}
