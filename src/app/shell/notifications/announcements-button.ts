import { Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { timer } from 'rxjs';
import { I18 } from '../../core/i18n/i18';
import { VisitorAnalytics } from '../../core/session/visitor-analytics';
import { Icon } from '../../core/ui/icon/icon';
import { CountBadge } from './count-badge';

/** Opens the announcements of the usage-analytics agent, where that is there. */
@Component({
  selector: 'app-announcements-button',
  imports: [CountBadge, Icon],
  template: `
    @if (unread() !== undefined) {
      <button type="button" class="action" (click)="analytics.openAnnouncements()">
        <span class="position-relative">
          <app-icon name="megaphone" />
          <app-count-badge [count]="unread()!" />
        </span>
        <span class="word">{{ i18.comp_nav_srch_not().txt_news }}</span>
      </button>
    }
  `,
  styleUrl: '../navbar/action.scss',
})
export class AnnouncementsButton {
  protected readonly i18 = inject(I18);
  protected readonly analytics = inject(VisitorAnalytics);
  protected readonly unread = signal<number | undefined>(undefined);

  constructor() {
    // The agent's script comes some time after the page, and tells nobody when its count changes.
    timer(5000, 2000)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.unread.set(this.analytics.unreadAnnouncements()));
  }
}
