import {
  afterEveryRender,
  afterNextRender,
  DestroyRef,
  Directive,
  ElementRef,
  inject,
  input,
} from '@angular/core';

const highest = 288;
const gap = 8;

/**
 * Holds a list at its field, below it or above, within what the user sees of the window: at a high zoom,
 * or beside the keyboard of a phone, that is little.
 */
@Directive({ selector: '[appListAt]', host: { popover: 'manual' } })
export class ListAt {
  readonly field = input.required<HTMLElement>({ alias: 'appListAt' });

  private readonly list = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private isAbove = false;

  constructor() {
    // Above the page: dialogs and tables cut off what reaches beyond them.
    afterNextRender({ write: () => this.raise() });
    afterEveryRender({ mixedReadWrite: () => this.place() });

    const ends = new AbortController();
    const options = { capture: true, passive: true, signal: ends.signal };
    const place = () => this.place();
    for (const view of [window, visualViewport!]) {
      view.addEventListener('scroll', place, options);
      view.addEventListener('resize', place, options);
    }
    inject(DestroyRef).onDestroy(() => ends.abort());
  }

  private raise() {
    // Phones that stay at iOS 16 know no popovers.
    if (this.list.showPopover) this.list.showPopover();
    else (this.list.closest('ngb-modal-window') ?? document.body).append(this.list);
  }

  private place() {
    const field = this.field().getBoundingClientRect();
    const { offsetTop, offsetLeft, width, height } = visualViewport!;
    const above = field.top - offsetTop - gap;
    const below = offsetTop + height - field.bottom - gap;
    // It changes sides only when it must: a list that gets shorter while the user types stays.
    const wanted = Math.min(this.list.scrollHeight, highest);
    if (wanted > (this.isAbove ? above : below)) this.isAbove = above > below;

    const { style } = this.list;
    style.minWidth = `${field.width}px`;
    style.maxHeight = `${Math.min(this.isAbove ? above : below, highest)}px`;
    style.top = `${this.isAbove ? field.top - this.list.offsetHeight : field.bottom}px`;
    const last = offsetLeft + width - this.list.offsetWidth;
    style.left = `${Math.max(offsetLeft, Math.min(field.left, last))}px`;
  }
}
