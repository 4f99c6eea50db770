import { Component } from '@angular/core';
import { settings } from '../../core/settings';
import { LinkList } from '../../core/ui/card/link-list';
import { DialogFrame } from '../../core/ui/dialog/dialog-frame';
import { ReadMore } from '../../core/ui/text/read-more';

@Component({
  selector: 'app-hr-compliance-details',
  imports: [DialogFrame, LinkList, ReadMore],
  template: `
    <app-dialog-frame title="HR Compliance">
      <app-read-more
        >Stay current with legislative changes and DOL updates that impact your company and
        employees, along with easy access to past newsletters</app-read-more
      >
      <h2 class="mt-3">FEATURES</h2>
      <app-link-list [links]="links" />
    </app-dialog-frame>
  `,
})
export class HrComplianceDetails {
  protected readonly links = [
    { name: 'Federal and State Posters', address: settings.laborPostersUrl },
    { name: 'Department of Labor', address: settings.laborDepartmentUrl },
    { name: 'Department of Labor E-laws', address: `${settings.laborDepartmentUrl}/elaws` },
  ];
}
