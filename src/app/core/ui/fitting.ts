import {
  afterNextRender,
  afterRenderEffect,
  DestroyRef,
  ElementRef,
  inject,
  signal,
  Signal,
} from '@angular/core';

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
    const items = [...line().nativeElement.children] as HTMLElement[];
    fitting.set(items.filter(({ offsetTop }) => offsetTop === items[0].offsetTop).length);
  };
  const observer = new ResizeObserver(measure);
  afterNextRender(() => observer.observe(line().nativeElement));
  inject(DestroyRef).onDestroy(() => observer.disconnect());
  afterRenderEffect(() => {
    entries();
    measure();
  });
  return fitting;
}
