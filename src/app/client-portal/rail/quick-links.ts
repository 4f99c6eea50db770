/*
 * Shows up to four quick links that suit the open page. The service holds the fetched links, while
 * this widget keeps the address and the search text; sorting, searching and cutting are computed
 * from these in that order. Each finished navigation updates the address, which reorders the
 * links, or asks for them again if there are none yet.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { replyTo } from '../../core/back-office/reply';
import { I18 } from '../../core/i18n/i18';
import { ReplyBox } from '../../core/messages/reply-box';
import { TelvaroLoader } from '../../core/messages/telvaro-loader';
import { Dialog } from '../../core/ui/dialog/dialog';
import { holdsText } from '../../core/ui/text/texts';
import { WORDS } from '../../core/ui/words';
import { AllQuickLinks } from './all-quick-links';
import { QuickLink } from './quick-link';
import { QuickLinksService } from './quick-links-service';

/** Parts of the client portal whose pages list their own links first. */
const categories = /^\/client\/(payroll|benefits|employees|reports)\//;

/** The first quick links for the page that is open, with a search through all. */
@Component({
  selector: 'app-i-would-like',
  imports: [QuickLink, ReplyBox, TelvaroLoader],
  template: `
    <h2>{{ i18.comp_iwlk().title }}</h2>
    <app-reply-box [of]="fetched.message()" />
    @if (links(); as links) {
      <input
        #search
        type="search"
        class="form-control form-control-sm mb-2"
        [placeholder]="i18.comp_common().txt_srch"
        [attr.aria-label]="i18.comp_common().txt_srch + ': ' + i18.comp_iwlk().title"
        [value]="criteria()"
        (input)="criteria.set(search.value)"
      />
      <ul>
        @for (link of found(); track link.IWLTID) {
          <li><app-quick-link [link]="link" /></li>
        } @empty {
          @if (criteria()) {
            <li class="text-secondary">{{ words().txt_no_match }}</li>
          }
        }
      </ul>
      <button type="button" class="btn btn-sm btn-outline-primary" (click)="openAll()">
        {{ i18.comp_iwlk().buttons.txt_opt }}
      </button>
    } @else if (!fetched.message()) {
      <app-telvaro-loader [isLoading]="true" />
    }
  `,
  styleUrl: '../../core/page/rail-widget.scss',
})
export class QuickLinks {
  private readonly quickLinks = inject(QuickLinksService);
  private readonly dialog = inject(Dialog);
  private readonly router = inject(Router);
  protected readonly i18 = inject(I18);
  protected readonly words = inject(WORDS);

  protected readonly criteria = signal('');
  /**
   * Starts from the router because the navigation that led here may have ended before the
   * subscription below exists.
   */
  private readonly url = signal(this.router.url);
  /** What failed is asked again on the next page. */
  protected readonly fetched = replyTo(
    () => (this.quickLinks.links() ? undefined : this.url()),
    () => this.quickLinks.fetch(),
  );
  /**
   * "/client/payroll/run" gives the category "payroll", and links of that category come first.
   * "/client/dashboard" gives undefined, which no link equals, so the order stays as fetched. Two
   * filters keep the order within both groups, and undefined passes through so that the template
   * can show the loader.
   */
  protected readonly links = computed(() => {
    const links = this.quickLinks.links();
    const category = categories.exec(this.url())?.[1];
    const isFirst = ({ Category }: { Category: string }) => Category.toLowerCase() === category;
    return links && [...links.filter(isFirst), ...links.filter((link) => !isFirst(link))];
  });
  /**
   * Searches before it cuts to four, so a link further down can still be found.
   */
  protected readonly found = computed(() =>
    this.links()
      ?.filter(({ Title, Description }) => holdsText(`${Title}${Description}`, this.criteria()))
      .slice(0, 4),
  );

  constructor() {
    // Called without an argument, takeUntilDestroyed needs the injection context of the
    // constructor.
    this.router.events.pipe(takeUntilDestroyed()).subscribe((event) => {
      if (!(event instanceof NavigationEnd)) return;
      // Uses the address after redirects, so the category is that of the page really shown. The
      // search text belongs to the previous page and is cleared.
      this.url.set(event.urlAfterRedirects);
      this.criteria.set('');
    });
  }

  /**
   * Passes the sorted list without the search or the limit of four, as it stands at the click.
   */
  protected openAll(): void {
    this.dialog.open(AllQuickLinks, { size: 'xl', inputs: { links: this.links() } });
  }
}
