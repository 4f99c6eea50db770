import { afterNextRender, Directive, ElementRef, inject, signal } from '@angular/core';
import { Pointer } from './field/pointer';

/**
 * For a button, or several, that comes under the finger that has just tapped: the second tap of two must not
 * submit or delete unread. It rests for half a second, and takes no press that began before: a busy phone hands
 * it on late.
 */
@Directive({ selector: '[appUnread]', host: { '[class.just-shown]': 'isUnread()' } })
export class Unread {
  protected readonly isUnread = signal(true);

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const pointer = inject(Pointer);
    let read = Infinity;
    const end = () => {
      read = performance.now();
      this.isUnread.set(false);
    };
    // It counts from when it is painted.
    afterNextRender(() => requestAnimationFrame(() => setTimeout(() => setTimeout(end, 500))));
    host.addEventListener(
      'click',
      (event) => {
        // Those of a keyboard have no detail.
        if (!event.detail || pointer.pressedAt >= read) return;
        event.preventDefault();
        event.stopImmediatePropagation();
        // Some browsers date presses by another clock: who presses once more has read it.
        if (!this.isUnread()) setTimeout(() => (read = 0), 500);
      },
      true,
    );
  }
}
