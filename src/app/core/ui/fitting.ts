import { afterRenderEffect, DestroyRef, ElementRef, inject, signal, Signal } from '@angular/core';

/**
 * How many entries find room in a line. What doesn't fit wraps into a second one, which the line's
 * style cuts off, and belongs in a menu. `entries` are read to measure anew when they change.
 */
export function fittingIn(
  line: Signal<ElementRef<HTMLElement>>,
  entries: () => unknown,
): Signal<number> {
  const fitting = signal(Infinity);
  const measure = () => {
    const { nativeElement } = line();
    const items = [...nativeElement.children] as HTMLElement[];
    const gap = parseFloat(getComputedStyle(nativeElement).columnGap) || 0;
    const width = items.reduce((all, item) => all + item.getBoundingClientRect().width + gap, -gap);
    // The menu leaves when all find room in its place.
    const parts = [...nativeElement.parentElement!.children];
    const end = Math.max(...parts.map((part) => part.getBoundingClientRect().right));
    const hasRoom = width + 1 < end - nativeElement.getBoundingClientRect().left;
    fitting.set(
      hasRoom
        ? items.length
        : items.filter(({ offsetTop }) => offsetTop === items[0].offsetTop).length,
    );
  };
  const observer = new ResizeObserver(measure);
  inject(DestroyRef).onDestroy(() => observer.disconnect());
  afterRenderEffect(() => {
    entries();
    const { nativeElement } = line();
    // A font that arrives later changes the entries alone.
    for (const part of [nativeElement, ...nativeElement.children]) observer.observe(part);
    measure();
  });
  return fitting;
}
