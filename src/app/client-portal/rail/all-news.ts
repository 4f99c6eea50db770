/*
 * Two components read the same NewsService: NewsState tells how the loading stands, and AllNews
 * lists the items in a dialog with NewsState inside it. As both read signals, a reply that arrives
 * while the dialog is open appears there without further wiring.
 */
import { Component, inject, input } from '@angular/core';
import { I18 } from '../../core/i18n/i18';
import { AlertBox } from '../../core/messages/alert-box';
import { defaultText } from '../../core/messages/display-alert-message-service';
import { TelvaroLoader } from '../../core/messages/telvaro-loader';
import { Announcements } from '../announcements';
import { NewsService } from '../news-service';

/** That the news are on their way, couldn't be had, or that there are none. */
@Component({
  selector: 'app-news-state',
  imports: [AlertBox, TelvaroLoader],
  template: `
    <app-telvaro-loader [isLoading]="news.isNewsLoader()" />
    @if (news.hasFailed()) {
      <app-alert-box type="warning" [text]="defaultText" [retry]="retry" />
    } @else if (news.haveCome() && !news.newsModalData().length) {
      <p class="mb-0">{{ texts().txt_none }}</p>
    }
  `,
})
export class NewsState {
  /**
   * The text for no news waits for haveCome, so an empty list isn't taken for an answer while the
   * request runs.
   */
  protected readonly news = inject(NewsService);
  protected readonly texts = inject(I18).comp_news;
  protected readonly defaultText = defaultText;
  /**
   * An arrow function, because it is handed to the alert box as a value and must keep its this.
   */
  protected readonly retry = () => this.news.getNewsData();
}

/** Those that come while it is open, too. */
@Component({
  selector: 'app-all-news',
  imports: [Announcements, NewsState],
  template: `
    <app-announcements [title]="texts().title" [items]="news.newsModalData()" [anchor]="anchor()">
      <app-news-state />
    </app-announcements>
  `,
})
export class AllNews {
  /** The one to begin with. */
  readonly anchor = input<string>();

  protected readonly news = inject(NewsService);
  protected readonly texts = inject(I18).comp_news;
}
