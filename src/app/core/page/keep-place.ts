import { ViewportScroller } from '@angular/common';
import { inject, provideEnvironmentInitializer } from '@angular/core';
import { NavigationCancel, NavigationStart, Router, Scroll } from '@angular/router';

/**
 * Who presses "back" and then stays finds the page where it was: the router takes it for opened anew, and
 * would scroll to its top.
 */
export function provideKeptPlace() {
  return provideEnvironmentInitializer(() => {
    const scroller = inject(ViewportScroller);
    const router = inject(Router);
    let hasStayed = false;
    router.events.subscribe((event) => {
      if (event instanceof NavigationStart) {
        hasStayed = false;
      } else if (event instanceof NavigationCancel) {
        hasStayed = router.currentNavigation()?.trigger === 'popstate';
      } else if (event instanceof Scroll && hasStayed) {
        hasStayed = false;
        const place = scroller.getScrollPosition();
        queueMicrotask(() => scroller.scrollToPosition(place, { behavior: 'instant' }));
      }
    });
  });
}
