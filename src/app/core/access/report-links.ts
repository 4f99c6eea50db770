/*
 * Gives each short address a redirect that decides at the moment of opening, from the session,
 * whether to wait for the sign-in or which portal to enter.
 */
import { inject } from '@angular/core';
import { Router, type Routes } from '@angular/router';
import { AuthService } from '../session/auth-service';
import { isWithin } from './route-patterns';

const links = ['approval-requests-processed', 'time-off-planned'];

/** Notifications lead to a report by a short address, which opens it in the user's own portal. */
export const reportLinks: Routes = links.map((link) => ({
  path: link,
  redirectTo: () => {
    const authService = inject(AuthService);
    const router = inject(Router);
    if (!authService.isSignInComplete()) {
      authService.redirectUrl = `/${link}`;
      return router.parseUrl('/');
    }
    const isEmployee = authService.getUserType() === 'E';
    // For user type 'E', `time-off-planned` becomes `/employee/dashboard/time-off-planned`; every
    // other type gets the client's reports listing.
    return router.parseUrl(
      `${isEmployee ? '/employee/dashboard' : '/client/reports/reports-listing'}/${link}`,
    );
  },
}));

export function isReportLink(url: string): boolean {
  // Query and fragment go first, so `/time-off-planned?id=7` counts, while `/time-off-planned-old`
  // doesn't.
  return links.some((link) => isWithin(url.split(/[?#]/)[0], `/${link}`));
}
