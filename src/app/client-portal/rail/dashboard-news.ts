import { Component, computed, inject } from '@angular/core';
import { I18 } from '../../core/i18n/i18';
import { AlertBox } from '../../core/messages/alert-box';
import { defaultText } from '../../core/messages/display-alert-message-service';
import { TelvaroLoader } from '../../core/messages/telvaro-loader';
import { Dialog } from '../../core/ui/dialog/dialog';
import { SafeHtml } from '../../core/ui/text/safe-html';
import { TextLinks } from '../../core/ui/text/text-links';
import { Announcements } from '../announcements';
import { NewsService } from '../news-service';

/** The first news, and the way to all of them. */
@Component({
  selector: 'app-dashboard-news',
  imports: [AlertBox, SafeHtml, TelvaroLoader, TextLinks],
  template: `
    <h2>{{ texts().title }}</h2>
    <app-telvaro-loader [isLoading]="news.isNewsLoader()" />
    @if (news.hasFailed()) {
      <app-alert-box type="warning" [text]="defaultText" [retry]="retry" />
    }
    @for (item of first(); track item.anchorID) {
      <article appTextLinks>
        @if (item.title) {
          <button
            type="button"
            class="btn btn-link"
            [innerHTML]="item.title | safeHtml"
            (click)="openNewsModal(item.anchorID)"
          ></button>
        }
        <div class="body small" [innerHTML]="item.body | safeHtml"></div>
      </article>
    }
    <button type="button" class="btn btn-sm btn-outline-primary mt-2" (click)="openNewsModal()">
      {{ texts().txt_all }}
    </button>
  `,
  styleUrl: '../../core/page/rail-widget.scss',
  styles: `
    .body ::ng-deep p {
      margin-bottom: 0.5rem;
    }
  `,
})
export class DashboardNews {
  private readonly dialog = inject(Dialog);
  protected readonly news = inject(NewsService);
  protected readonly texts = inject(I18).comp_news;

  protected readonly defaultText = defaultText;
  protected readonly retry = () => this.news.getNewsData();
  protected readonly first = computed(() => this.news.newsModalData().slice(0, 6));

  protected openNewsModal(anchor?: string): void {
    this.dialog.open(Announcements, {
      size: 'lg',
      inputs: { title: this.texts().title, items: this.news.newsModalData(), anchor },
    });
  }
}
