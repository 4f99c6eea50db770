import { NgTemplateOutlet } from '@angular/common';
import {
  afterEveryRender,
  Component,
  computed,
  contentChild,
  DOCUMENT,
  ElementRef,
  inject,
  input,
  output,
  signal,
  TemplateRef,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router, RouterOutlet } from '@angular/router';
import { NgbDropdownConfig } from '@ng-bootstrap/ng-bootstrap/dropdown';
import { I18 } from '../../core/i18n/i18';
import { TelvaroLoader } from '../../core/messages/telvaro-loader';
import { isFocusFree } from '../../core/page/free-focus';
import { LostKeys } from '../../core/page/lost-keys';
import { windowMatches } from '../../core/page/window-matches';
import { VisitorAnalytics } from '../../core/session/visitor-analytics';
import { Footer } from '../../core/ui/footer/footer';
import { Header } from '../header/header';
import { HeaderService } from '../search/header-service';

/**
 * Header, left rail, page and footer, the same in every portal:
 *
 *     <app-portal-frame [widePages]="widePages" (navigated)="tidyUp($event)">
 *       <ng-template #leftRail>…widgets…</ng-template>
 *       <ng-template #pageTop>…what stands above each page…</ng-template>
 *     </app-portal-frame>
 */
@Component({
  selector: 'app-portal-frame',
  imports: [Footer, Header, NgTemplateOutlet, RouterOutlet, TelvaroLoader],
  templateUrl: './portal-frame.html',
  styleUrl: './portal-frame.scss',
})
export class PortalFrame {
  private readonly document = inject(DOCUMENT);
  private readonly router = inject(Router);
  protected readonly i18 = inject(I18);

  /** Addresses whose pages need the whole width. */
  readonly widePages = input<RegExp>();
  /** The address after each navigation. */
  readonly navigated = output<string>();

  // Templates, so that they are made anew when another company has taken over.
  private readonly widgets = contentChild<TemplateRef<unknown>>('leftRail');
  protected readonly pageTop = contentChild<TemplateRef<unknown>>('pageTop');
  private readonly url = signal(this.router.url);
  private readonly hasRoom = windowMatches('(min-width: 992px)');
  protected readonly leftRail = computed(() =>
    this.hasRoom() && !this.widePages()?.test(this.url()) ? this.widgets() : undefined,
  );

  protected readonly isLoading = signal(false);
  protected readonly openingCompany = inject(HeaderService).openingCompany;
  protected readonly isNavigating = computed(() => !!this.router.currentNavigation());

  private readonly page = viewChild.required<ElementRef<HTMLElement>>('page');
  private isPageNew = true;
  private heading?: Element | null;

  constructor() {
    afterEveryRender({ read: () => this.leadToPage() });
    inject(LostKeys);
    // The end of a menu would be hidden behind the bar of a phone.
    inject(NgbDropdownConfig).popperOptions = (options) => ({
      ...options,
      modifiers: [
        ...(options.modifiers ?? []),
        { name: 'flip', options: { padding: { bottom: 60 } } },
      ],
    });
    const analytics = inject(VisitorAnalytics);
    this.router.events.pipe(takeUntilDestroyed()).subscribe((event) => {
      if (!(event instanceof NavigationEnd)) return;
      this.isPageNew ||= pathOf(event.urlAfterRedirects) !== pathOf(this.url());
      this.url.set(event.urlAfterRedirects);
      analytics.closeAnnouncements();
      this.navigated.emit(event.urlAfterRedirects);
    });
  }

  /** The link that was pressed may be gone, and the heading come later than its page. */
  private leadToPage(): void {
    const heading = this.page().nativeElement.querySelector('h1');
    // One address may lead to several pages, by its parameters.
    this.isPageNew ||= heading !== this.heading;
    this.heading = heading;
    // First the dialogs that come with a sign-in.
    if (!this.isPageNew || this.document.querySelector('ngb-modal-window')) return;
    // The menu's link to the page tells nobody that it has come.
    const isFree = isFocusFree(this.document) || !!this.document.activeElement?.closest(menuLink);
    this.isPageNew = !heading && isFree;
    if (!heading || !isFree) return;
    heading.tabIndex = -1;
    heading.focus({ preventScroll: true });
  }
}

const menuLink = 'app-menu-bar [aria-current=page]';

function pathOf(url: string): string {
  return url.split(/[?#]/)[0];
}
