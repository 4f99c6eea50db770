import { inject, Injectable, signal } from '@angular/core';
import { Router } from '@angular/router';
import { catchError, map, of, Subject, takeUntil } from 'rxjs';
import { NewsService } from '../../client-portal/news-service';
import type { Sparse } from '../../core/back-office/filled';
import { reasonOf } from '../../core/back-office/reply';
import { saver } from '../../core/back-office/save';
import { isAccepted, type AcceptedProfile } from '../../core/session/accepted-profile';
import { AuthService } from '../../core/session/auth-service';
import type { SignInProfile } from '../../core/session/sign-in-profile';
import { Waiting } from '../../core/ui/dialog/waiting';
import { AgreementService } from '../../sign-in/agreement/agreement-service';
import { startRoute } from '../../sign-in/login/sign-in-order';
import type { Portal } from './portal';

/** Lets our staff work in a portal as one of its users. The portal's bar leads them back. */
@Injectable()
export class Acting {
  private readonly agreementService = inject(AgreementService);
  private readonly authService = inject(AuthService);
  private readonly newsService = inject(NewsService);
  private readonly router = inject(Router);
  private readonly waiting = inject(Waiting);

  /** Only one user at a time can be entered. */
  readonly joining = saver(undefined, { isTyped: false });
  /** Where staff arrive; set once the session is the user's. */
  readonly target = signal('');

  /** Answers whether the user's portal opens now. */
  async join(userId: string, clientId: string, portal: Portal): Promise<boolean> {
    const givenUp = new Subject<void>();
    const joining = this.joining.send(
      this.authService.getSessionTokenClientJoin(userId, clientId).pipe(
        map(({ JSONOUT }) => ofPortalUser(JSONOUT)),
        // Nothing was to be stored, so a lost answer is a failure like any other.
        catchError((error) => of({ errorMessage: reasonOf(error) })),
        takeUntil(givenUp),
      ),
    );
    const joined = await this.waiting.during(
      joining,
      `Please Wait, while we navigate you to ${portal === 'ESW' ? 'Employee' : 'Client'} Portal ...`,
    );
    givenUp.next();
    if (!joined || !isAccepted(joined.data)) return false;
    return this.enter(joined.data);
  }

  private enter(profile: AcceptedProfile): boolean {
    if (!this.authService.storeProfile(profile, 'acting')) return false;
    this.newsService.getNewsData();
    const { userType } = profile.responseProfile;
    const inOnboarding = userType === 'C' && this.authService.getIsGswClient() === 'Yes';
    this.target.set(startRoute(userType, inOnboarding, ''));
    if (this.agreementService.getCheckForAgreement()) {
      this.agreementService.open(this.target());
    } else {
      this.authService.completeSignIn();
      this.router.navigateByUrl(this.target(), { replaceUrl: true });
    }
    return true;
  }
}

/** Other staff have no portal that one could work in for them. */
function ofPortalUser(profile: Sparse<SignInProfile> | null | undefined): Sparse<SignInProfile> {
  const isRefused = !!profile?.errorMessage;
  return isRefused || (isAccepted(profile) && profile.responseProfile.userType !== 'I')
    ? profile
    : { errorMessage: 'This user has neither a client nor an employee portal.' };
}
