/*
 * Walks the router's configuration and lists the addresses it finds. Lazy children are loaded on
 * the way, so opening the page fetches the route files behind them.
 */
import { Component, inject, Injector, resource, runInInjectionContext } from '@angular/core';
import { Router, type Route, type Routes } from '@angular/router';

/** Every address of the portals, as their routes have them; `:batchId` stands for a number. */
@Component({
  selector: 'app-pages',
  template: `
    <h1 class="h4">Pages</h1>
    <ul>
      @for (address of addresses.value(); track address) {
        <li>{{ address }}</li>
      }
    </ul>
  `,
})
export class Pages {
  private readonly injector = inject(Injector);
  private readonly routes = inject(Router).config;
  /**
   * The set drops repeated addresses, which the template needs because it tracks by address.
   */
  protected readonly addresses = resource({
    loader: async () => [...new Set(await this.pagesOf(this.routes))],
  });

  private async pagesOf(routes: Routes, above = ''): Promise<string[]> {
    const pages = routes.map(async (route) => {
      // Redirects and the catch-all show no page of their own, and their children are not looked
      // at.
      if (route.redirectTo !== undefined || route.path === '**') return [];
      const address = route.path ? `${above}/${route.path}` : above;
      const children = route.children ?? (await this.load(route));
      // A child without a path sits at its parent's address and speaks for it, so the parent is
      // not listed itself.
      const isFrame = children.some(({ path }) => !path);
      return [...(isFrame ? [] : [address]), ...(await this.pagesOf(children, address))];
    });
    // `Promise.all` keeps the order of the routes, whichever loads first.
    return (await Promise.all(pages)).flat();
  }

  private async load({ loadChildren }: Route): Promise<Routes> {
    // After an `await` the injection context is gone, so it is set again for loaders that call
    // `inject`.
    const loaded = await runInInjectionContext(this.injector, () => loadChildren?.());
    return ((loaded as { default?: Routes })?.default ?? loaded ?? []) as Routes;
  }
}
