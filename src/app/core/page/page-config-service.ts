import { inject, Injectable, signal, WritableSignal } from '@angular/core';
import { ActivatedRouteSnapshot, Route, Router, Routes } from '@angular/router';
import { defaultQuickLinks, QuickLink } from './quick-links';

/** A message at the top of the page. */
export interface PageAlert {
  text: string;
  type: 'success' | 'info' | 'warning' | 'danger';
  actionText?: string;
  actionUrl?: string;
  read?: boolean;
}

export interface Page {
  id: number;
  title: string;
  /** Full path, a parameter written `:name`. */
  url: string;
  /** How many quick links show at first. */
  maxIWouldLikeLinks: number;
  iWouldLikeLinks?: QuickLink[];
  pageLabels?: unknown[];
  alerts: WritableSignal<PageAlert[]>;
}

/**
 * The record of each page: its quick links and its messages. Each portal has its own instance, so its
 * shell's route lists the service under `providers`.
 */
@Injectable()
export class PageConfigService {
  private readonly router = inject(Router);
  private readonly activeRoutes = pathTo(this.router.routerState.snapshot.root).map(
    (route) => route.routeConfig,
  );

  readonly pages: Page[] = [];
  readonly defaultIWouldLikeLinks = defaultQuickLinks(
    this.router.routerState.snapshot.url.startsWith('/employee') ? 'employee' : 'client',
  );
  /** The back office's quick links that the user may open, once they have been fetched. */
  iWLTData?: unknown[];

  constructor() {
    this.registerPages('', this.router.config);
  }

  /** Adds the routes and what lies below them. */
  registerPages(prefix: string, routes: Routes): void {
    for (const route of routes) {
      const url = route.path ? `${prefix}/${route.path}` : prefix;
      if (route.path) this.pages.push(newPage(url));
      this.registerPages(url, route.children ?? this.loadedChildren(route));
    }
  }

  /** The current page. It is shared: what one caller changes, the next one sees. */
  getPageConfig(): Page {
    const address = this.currentAddress();
    const page = this.pages.find(({ url }) => url.toLowerCase().includes(address)) ?? {
      ...newPage('Unknown'),
      pageLabels: [],
    };
    this.configureIWouldLikeLinks(page);
    return page;
  }

  configureIWouldLikeLinks(page: Page): void {
    if (!page.iWouldLikeLinks?.length) page.iWouldLikeLinks = this.defaultIWouldLikeLinks;
    for (const link of page.iWouldLikeLinks) {
      link.searchableText ??= `${link.title}${link.text}`.replace(/[^\p{L}\p{N}\s-]/gu, '');
    }
  }

  /** An area loaded on demand shows its routes only while one of them is open. */
  private loadedChildren(route: Route): Routes {
    const child = this.activeRoutes[this.activeRoutes.indexOf(route) + 1];
    return route.loadChildren && this.activeRoutes.includes(route) && child ? [child] : [];
  }

  /** The address with the names of its parameters in the place of their values. */
  private currentAddress(): string {
    const { params } = pathTo(this.router.routerState.snapshot.root).at(-1)!;
    return Object.entries(params)
      .reduce((url, [name, value]) => url.replace(`/${value}/`, `/:${name}/`), this.router.url)
      .toLowerCase();
  }
}

function newPage(url: string): Page {
  return { id: 0, title: url, url, maxIWouldLikeLinks: 4, alerts: signal<PageAlert[]>([]) };
}

function pathTo(route: ActivatedRouteSnapshot): ActivatedRouteSnapshot[] {
  return route.firstChild ? [route, ...pathTo(route.firstChild)] : [route];
}
