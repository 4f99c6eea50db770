/*
 * Shows the first six news with their loading state and opens AllNews for the rest. Widget and
 * dialog read one NewsService, so the list is loaded once for both and changes in both together.
 */
import { Component, computed, inject } from '@angular/core';
import { I18 } from '../../core/i18n/i18';
import { Dialog } from '../../core/ui/dialog/dialog';
import { SafeHtml } from '../../core/ui/text/safe-html';
import { TextLinks } from '../../core/ui/text/text-links';
import { NewsService } from '../news-service';
import { AllNews, NewsState } from './all-news';

/** The first news, and the way to all of them. */
@Component({
  selector: 'app-dashboard-news',
  imports: [NewsState, SafeHtml, TextLinks],
  template: `
    <h2>{{ texts().title }}</h2>
    <app-news-state />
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

  /**
   * Computed from the service's list, so news that come later fill the widget by themselves.
   */
  protected readonly first = computed(() => this.news.newsModalData().slice(0, 6));

  constructor() {
    // The page was loaded again before they came.
    const { haveCome, isNewsLoader, hasFailed, getNewsData } = this.news;
    // Runs once per created widget. News that have come or are on their way aren't asked for
    // twice, and after a failure the next try is left to the retry in NewsState.
    if (!haveCome() && !isNewsLoader() && !hasFailed()) getNewsData();
  }

  /**
   * A click on a title passes its anchor, such as news2, for the dialog to begin with; the button
   * below passes none.
   */
  protected openNewsModal(anchor?: string): void {
    this.dialog.open(AllNews, { size: 'lg', inputs: { anchor } });
  }
}
