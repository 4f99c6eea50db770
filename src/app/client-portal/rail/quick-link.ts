/*
 * Draws one quick link as a button and leaves its opening to QuickLinksService. On a click chosen
 * is emitted first, so a dialog around it can close before the page changes.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { Icon, type IconName } from '../../core/ui/icon/icon';
import { paths } from '../../core/ui/icon/paths';
import { QuickLinksService, type IWouldLikeLink } from './quick-links-service';

@Component({
  selector: 'app-quick-link',
  imports: [Icon],
  template: `
    <button type="button" class="btn btn-link" (click)="chosen.emit(); quickLinks.open(link())">
      <app-icon [name]="icon()" />
      <span>
        {{ link().Title }}
        <span class="d-block small text-secondary">{{ link().Description }}</span>
      </span>
    </button>
  `,
  styles: `
    .btn {
      display: flex;
      gap: 0.5rem;
      padding: 0.25rem 0;
      font-size: 0.875rem;
      text-align: left;
      overflow-wrap: anywhere;
    }
  `,
})
export class QuickLink {
  protected readonly quickLinks = inject(QuickLinksService);

  readonly link = input.required<IWouldLikeLink>();
  readonly chosen = output();

  protected readonly icon = computed(() => {
    const { Img } = this.link();
    // An icon name from the data that isn't among the known paths falls back to the plain link
    // icon.
    return Img in paths ? (Img as IconName) : 'link-45deg';
  });
}
