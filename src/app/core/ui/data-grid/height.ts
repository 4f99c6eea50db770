import { DestroyRef, Directive, ElementRef, inject, output } from '@angular/core';

/** Tells how high an element is, at once and whenever that changes. */
@Directive({ selector: '[appHeight]' })
export class Height {
  readonly appHeight = output<number>();

  constructor() {
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    const observer = new ResizeObserver(() => this.appHeight.emit(nativeElement.offsetHeight));
    observer.observe(nativeElement);
    inject(DestroyRef).onDestroy(() => observer.disconnect());
  }
}
