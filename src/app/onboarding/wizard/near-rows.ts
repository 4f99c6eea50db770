import {
  afterRenderEffect,
  DestroyRef,
  ElementRef,
  inject,
  signal,
  type Signal,
} from '@angular/core';

/**
 * The places of the rows that have been in the window, or less than its height away from it. `rows` are
 * read to watch the new ones too. Their grid may draw the others in a simpler way.
 */
export function rowsNearWindow(rows: () => unknown): Signal<ReadonlySet<number>> {
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const near = signal<ReadonlySet<number>>(new Set());
  const observer = new IntersectionObserver(
    (watched) => {
      const seen = watched
        .filter(({ isIntersecting }) => isIntersecting)
        .map(({ target }) => Number((target as HTMLElement).dataset['index']));
      if (seen.length) near.update((before) => new Set([...before, ...seen]));
    },
    { rootMargin: '100% 0px' },
  );
  inject(DestroyRef).onDestroy(() => observer.disconnect());
  afterRenderEffect(() => {
    rows();
    for (const row of host.querySelectorAll('tr[data-index]')) observer.observe(row);
  });
  return near;
}
