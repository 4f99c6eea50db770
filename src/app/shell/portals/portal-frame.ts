import { NgTemplateOutlet } from '@angular/common';
import {
  Component,
  computed,
  contentChild,
  inject,
  input,
  output,
  signal,
  TemplateRef,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router, RouterOutlet } from '@angular/router';
import { I18 } from '../../core/i18n/i18';
import { TelvaroLoader } from '../../core/messages/telvaro-loader';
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

  constructor() {
    const analytics = inject(VisitorAnalytics);
    this.router.events.pipe(takeUntilDestroyed()).subscribe((event) => {
      if (!(event instanceof NavigationEnd)) return;
      this.url.set(event.urlAfterRedirects);
      analytics.closeAnnouncements();
      this.navigated.emit(event.urlAfterRedirects);
    });
  }
}
