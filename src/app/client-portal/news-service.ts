import { inject, Service, signal } from '@angular/core';
import { map, takeUntil, type Subscription } from 'rxjs';
import { BackOffice } from '../core/back-office/back-office';
import { allFilled } from '../core/back-office/filled';
import { accepted } from '../core/back-office/reply';
import { AuthService } from '../core/session/auth-service';
import { sessionCopy } from '../core/session/memory';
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

  readonly newsModalData = signal(this.copy.read() ?? []);
  readonly isNewsLoader = signal(false);
  readonly hasFailed = signal(false);
  private newsRequest?: Subscription;

  constructor() {
    // Each company has its own.
    this.authService.cachesDropped.subscribe(() => {
      this.hasFailed.set(false);
      this.newsModalData.set([]);
    });
  }

  /** Loads the news of the client that was just entered; an earlier request is dropped. */
  getNewsData(): void {
    this.newsRequest?.unsubscribe();
    this.isNewsLoader.set(true);
    this.hasFailed.set(false);
    this.newsRequest = this.backOffice
      .form<{ Table: (typeof noNews)[] }>('getNewsForms', {
        userType: this.authService.getUserType(),
      })
      .pipe(map(accepted), takeUntil(this.authService.cachesDropped))
      .subscribe({
        next: ({ Table }) => {
          const news = allFilled(Table, noNews)
            .filter(({ Title, Content }) => Title || Content)
            .map(({ Title, Content }, i): NewsItem => ({
              title: Title,
              body: Content,
              visibleOnDashboard: true,
              anchorID: `news${i}`,
            }));
          this.newsModalData.set(news);
          this.copy.write(news);
        },
        error: (error) => {
          console.error(error);
          this.isNewsLoader.set(false);
          this.hasFailed.set(true);
        },
        complete: () => this.isNewsLoader.set(false),
      });
  }
}
