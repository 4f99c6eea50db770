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
    let goesBack = false;
    let hasStayed = false;
    inject(Router).events.subscribe((event) => {
      if (event instanceof NavigationStart) {
        goesBack = event.navigationTrigger === 'popstate';
        hasStayed = false;
      } else if (event instanceof NavigationCancel) {
        hasStayed = goesBack;
      } else if (event instanceof Scroll && hasStayed) {
        hasStayed = false;
        const place = scroller.getScrollPosition();
        queueMicrotask(() => scroller.scrollToPosition(place, { behavior: 'instant' }));
      }
    });
  });
}
