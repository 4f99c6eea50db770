import { DestroyRef, effect, inject, Service, Signal, signal } from '@angular/core';
import { Title } from '@angular/platform-browser';
import { joined } from '../ui/text/texts';

@Service()
export class OpenPages {
  readonly pages = signal<readonly Signal<{ title: string; heading: string }>[]>([]);

  constructor() {
    const browser = inject(Title);
    const application = browser.getTitle();
    effect(() => {
      const titles = this.pages().map((page) => page().title);
      const names = new Set(titles.filter(Boolean).reverse());
      browser.setTitle([...names, application].join(' · '));
    });
  }

  /** What the user sees above the page, such as a person's name, which the browser's tab must not keep. */
  subject(): string {
    return joined(' · ', ...new Set(this.pages().map((page) => page().heading)));
  }
}

/**
 * Names the browser's tab after this page while it is open; a page inside another names both, unless
 * they are called alike. `app-page-heading` does so by itself.
 */
export function pageTitle(title: () => string, heading = title): void {
  const { pages } = inject(OpenPages);
  const shown = signal({ title: '', heading: '' });
  // The page's inputs have their values by then.
  effect(() => shown.set({ title: title(), heading: heading() }));
  pages.update((open) => [...open, shown]);
  inject(DestroyRef).onDestroy(() =>
    pages.update((open) => open.filter((other) => other !== shown)),
  );
}
