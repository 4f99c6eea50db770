import { DestroyRef, effect, inject, Service, Signal, signal } from '@angular/core';
import { Title } from '@angular/platform-browser';

@Service()
class OpenPages {
  readonly titles = signal<readonly Signal<string>[]>([]);

  constructor() {
    const browser = inject(Title);
    const application = browser.getTitle();
    effect(() => {
      const titles = this.titles().map((title) => title());
      const names = new Set(titles.filter(Boolean).reverse());
      browser.setTitle([...names, application].join(' · '));
    });
  }
}

/**
 * Names the browser's tab after this page while it is open; a page inside another names both, unless
 * they are called alike. `app-page-heading` does so by itself.
 */
export function pageTitle(title: () => string): void {
  const { titles } = inject(OpenPages);
  const shown = signal('');
  // The page's inputs have their values by then.
  effect(() => shown.set(title()));
  titles.update((open) => [...open, shown]);
  inject(DestroyRef).onDestroy(() =>
    titles.update((open) => open.filter((other) => other !== shown)),
  );
}
