import { inject, Injectable, signal, WritableSignal } from '@angular/core';
import { ActivatedRouteSnapshot, Route, Router, Routes } from '@angular/router';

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
  alerts: WritableSignal<PageAlert[]>;
}

/**
 * The record of each page, with its messages. Each portal has its own instance, so its
 * shell's route lists the service under `providers`.
 */
@Injectable()
export class PageConfigService {
  private readonly router = inject(Router);
  private readonly activeRoutes = pathTo(this.router.routerState.snapshot.root).map(
    (route) => route.routeConfig,
  );

  readonly pages: Page[] = [];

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
    return this.pages.find(({ url }) => url.toLowerCase().includes(address)) ?? newPage('Unknown');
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
  return { id: 0, title: url, url, alerts: signal<PageAlert[]>([]) };
}

function pathTo(route: ActivatedRouteSnapshot): ActivatedRouteSnapshot[] {
  return route.firstChild ? [route, ...pathTo(route.firstChild)] : [route];
}
