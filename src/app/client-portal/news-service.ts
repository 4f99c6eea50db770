/*
 * Fetches the company's news from the back office and holds them in signals that the widgets read.
 * A reply is stripped of blank rows, given anchors, passed to show and then written to a session
 * copy. The constructor feeds a kept copy through the same show, so after a reload the news count
 * as come without a request.
 */
import { computed, inject, Service } from '@angular/core';
import { BackOffice } from '../core/back-office/back-office';
import { allFilled } from '../core/back-office/filled';
import { reader } from '../core/back-office/reader';
import { AuthService } from '../core/session/auth-service';
import { ofCompany, sessionCopy } from '../core/session/memory';
import type { Announcement } from './announcements';

export interface NewsItem extends Announcement {
  visibleOnDashboard: true;
}

const noNews = { Title: '', Content: '' };

/** The news of the company that the user works for. */
@Service()
export class NewsService {
  private readonly backOffice = inject(BackOffice);
  private readonly authService = inject(AuthService);
  private readonly copy = sessionCopy<NewsItem[]>('newsData');

  readonly newsModalData = ofCompany<NewsItem[]>([]);
  /** Also when there were none to tell. */
  readonly haveCome = ofCompany(false);
  private readonly news = reader(
    () =>
      this.backOffice.form<{ Table: (typeof noNews)[] }>('getNewsForms', {
        userType: this.authService.getUserType(),
      }),
    ({ Table }) => {
      // Blank rows go before the numbering, so the anchors have no gaps: of three rows with the
      // second blank, news0 and news1 remain.
      const news = allFilled(Table, noNews)
        .filter(({ Title, Content }) => Title || Content)
        .map(({ Title, Content }, i): NewsItem => ({
          title: Title,
          body: Content,
          visibleOnDashboard: true,
          anchorID: `news${i}`,
        }));
      this.show(news);
      this.copy.write(news);
    },
  );
  readonly isNewsLoader = this.news.isLoading;
  readonly hasFailed = computed(() => this.news.message()?.type === 'warning');
  /** Loads the news of the client that was just entered. */
  readonly getNewsData = this.news.read;

  constructor() {
    const kept = this.copy.read();
    // An empty array is truthy, so a kept "no news" counts as come too.
    if (kept) this.show(kept);
  }

  private show(news: NewsItem[]): void {
    this.newsModalData.set(news);
    this.haveCome.set(true);
  }
}
