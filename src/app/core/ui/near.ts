import { DestroyRef, Directive, ElementRef, inject, output } from '@angular/core';

/**
 * Stands below the rows drawn so far of a long list, and asks for more as long as the user is less than
 * a window's height away: `<div (appNear)="drawMore()"></div>`.
 */
@Directive({ selector: '[appNear]' })
export class Near {
  readonly appNear = output();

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
      { rootMargin: '100% 0px' },
    );
    observer.observe(element);
    inject(DestroyRef).onDestroy(() => observer.disconnect());
  }
}
