import { inject, Service, signal } from '@angular/core';
import { Subscription } from 'rxjs';
import { BackOffice } from '../core/back-office/back-office';
import { AuthService } from '../core/session/auth-service';
import { LocalStorageService } from '../core/storage/local-storage-service';

export interface NewsItem {
  /** HTML, like the body. */
  title: string;
  body: string;
  visibleOnDashboard: true;
  anchorID: string;
}

/** The news of the company that the user works for. */
@Service()
export class NewsService {
  private readonly backOffice = inject(BackOffice);
  private readonly authService = inject(AuthService);
  private readonly localStorageService = inject(LocalStorageService);

  readonly newsModalData = signal<NewsItem[]>([]);
  readonly isNewsLoader = signal(false);
  private newsRequest?: Subscription;

  constructor() {
    // Each company has its own.
    this.authService.cachesDropped.subscribe(() => {
      this.newsRequest?.unsubscribe();
      this.isNewsLoader.set(false);
      this.newsModalData.set([]);
    });
  }

  /** Loads the news of the client that was just entered; an earlier request is dropped. */
  getNewsData(): void {
    this.newsRequest?.unsubscribe();
    this.isNewsLoader.set(true);
    this.newsRequest = this.backOffice
      .form<{ Table?: { Title: string; Content: string }[] }>('getNewsForms', {
        userType: this.authService.getUserType(),
      })
      .subscribe({
        next: ({ Table = [] }) => {
          const news = Table.map(({ Title, Content }, i): NewsItem => ({
            title: Title,
            body: Content,
            visibleOnDashboard: true,
            anchorID: `news${i}`,
          }));
          this.newsModalData.set(news);
          sessionStorage.setItem('newsData', this.localStorageService.setJSONEncryptedValue(news));
        },
        error: (error) => {
          console.error(error);
          this.isNewsLoader.set(false);
        },
        complete: () => this.isNewsLoader.set(false),
      });
  }
}
