import { Component, inject } from '@angular/core';
import { settings } from '../../core/settings';
import { AllLinks } from '../../core/ui/card/all-links';
import { LinkCard } from '../../core/ui/card/link-card';
import { Dialog } from '../../core/ui/dialog/dialog';

const title = 'HR Activities';
const links = Array.from({ length: 10 }, (_, index) => ({
  name: `Activity ${index + 1}`,
  address: settings.corporateSiteUrl,
}));

/** No page shows it. */
@Component({
  selector: 'app-hr-activities',
  imports: [LinkCard],
  template: `
    <app-link-card [heading]="title" [links]="links">
      <button cardButton type="button" class="btn btn-outline-primary" (click)="openAll()">
        SEE ALL
      </button>
    </app-link-card>
  `,
})
export class HrActivities {
  private readonly dialog = inject(Dialog);

  protected readonly title = title;
  protected readonly links = links.slice(0, 5);

  protected openAll(): void {
    this.dialog.open(AllLinks, { size: 'xs', inputs: { title, groups: [{ links }] } });
  }
}
