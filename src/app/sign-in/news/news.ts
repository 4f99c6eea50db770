/*
 * Shows the news items that its opener passes in, titles and bodies as HTML, and then leads on to
 * the address in `redirect`. The button stays disabled while `newsService` reports that it is
 * loading. A click turns on the login's loading flag, starts the navigation and closes the dialog,
 * in that order.
 */
import { Component, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { TelvaroLoader } from '../../core/messages/telvaro-loader';
import { DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { TextLinks } from '../../core/ui/text/text-links';
import { LoginService } from '../login/login-service';
import { NewsItem, NewsService } from '../../client-portal/news-service';

/** The current news, read before the portal opens. Needs a large dialog. */
@Component({
  selector: 'app-news',
  imports: [DialogFrame, TelvaroLoader, TextLinks, TranslatePipe],
  template: `
    <app-dialog-frame [title]="'Shared.News.txt_title' | translate" [closable]="false">
      <div appTextLinks class="news">
        <app-telvaro-loader [isLoading]="newsService.isNewsLoader()" />
        @for (item of newsModalData(); track item.anchorID) {
          <article class="mb-4">
            <h2 class="h3" [innerHTML]="item.title"></h2>
            <div [innerHTML]="item.body"></div>
          </article>
        }
      </div>
      <button
        dialogFooter
        type="button"
        class="btn btn-primary"
        [disabled]="newsService.isNewsLoader()"
        (click)="clickedContinue()"
      >
        {{ 'Shared.News.txt_cont' | translate }}
      </button>
    </app-dialog-frame>
  `,
  styles: `
    .news {
      height: 600px;
    }
  `,
})
export class News {
  readonly newsModalData = input.required<NewsItem[]>();
  /**
   * Goes to `navigateByUrl`, so it is an address within the app.
   */
  readonly redirect = input.required<string>();

  protected readonly newsService = inject(NewsService);
  private readonly dialog = inject(DialogHandle);
  private readonly loginService = inject(LoginService);
  private readonly router = inject(Router);

  protected clickedContinue() {
    this.loginService.isLoginLoading.set(true);
    // Not awaited, so the dialog closes while the router may still be at work. With `replaceUrl`
    // the target takes the place of the current history entry, and "back" doesn't return to it.
    this.router.navigateByUrl(this.redirect(), { replaceUrl: true });
    this.dialog.close();
  }
}
