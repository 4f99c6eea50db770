import { Component } from '@angular/core';
import { settings } from '../core/settings';
import { Icon } from '../core/ui/icon/icon';
import { WebLink } from '../core/ui/text/web-link';

@Component({
  selector: 'app-getting-started-featured-links',
  imports: [Icon, WebLink],
  template: `
    <h2>Featured Links</h2>
    <ul class="list-unstyled mb-0">
      @for (link of links; track link.title) {
        <li class="mb-1">
          <a [appWebLink]="link.url"><app-icon name="file-earmark-pdf" /> {{ link.title }}</a>
        </li>
      }
    </ul>
  `,
  styleUrl: '../core/page/rail-widget.scss',
})
export class FeaturedLinks {
  protected readonly links = [
    { title: 'Onboarding Overview', url: settings.onboardingOverviewUrl },
    { title: 'Implementation Checklist', url: settings.implementationChecklistUrl },
  ];
}
