import { ApplicationRef, DestroyRef, Directive, ElementRef, inject, output } from '@angular/core';

/**
 * Stands below the rows drawn so far of a long list, and asks for more as long as the user is less than
 * a window's height away, or prints the page: `<div (appNear)="drawMore()"></div>`.
 */
@Directive({ selector: '[appNear]', host: { '(window:beforeprint)': 'drawAll()' } })
export class Near {
  readonly appNear = output();

  private readonly application = inject(ApplicationRef);
  private readonly destroyRef = inject(DestroyRef);

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const observer = new IntersectionObserver(
      (changes) => {
        if (!changes.at(-1)!.isIntersecting) return;
        this.appNear.emit();
        // Only what is observed anew tells again that it is near.
        observer.unobserve(element);
        observer.observe(element);
      },
      // The second margin is for lists that scroll in a box or a dialog.
      { rootMargin: '100% 0px', scrollMargin: '100% 0px' },
    );
    observer.observe(element);
    this.destroyRef.onDestroy(() => observer.disconnect());
  }

  /** The browser prints what is there when this returns. */
  protected drawAll() {
    while (!this.destroyRef.destroyed) {
      this.appNear.emit();
      this.application.tick();
    }
  }
}
