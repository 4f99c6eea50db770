import { HttpErrorResponse } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { Router, UrlTree } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { MenuAccess } from '../../core/access/menu-access';
import { allFilled, type Sparse } from '../../core/back-office/filled';
import { I18 } from '../../core/i18n/i18';
import type { Credentials } from '../../core/phone/phone';
import { AuthService } from '../../core/session/auth-service';
import { LOAD_PAGE } from '../../core/session/load-page';
import { LogoffSessionService } from '../../core/session/logoff-session-service';
import { isAccepted, type AcceptedProfile } from '../../core/session/accepted-profile';
import { byClient } from '../../core/session/session-fields';
import { SessionTimeoutService } from '../../core/session/session-timeout-service';
import {
  noClient,
  type DeepLinkTarget,
  type PingResponse,
  type SignInReply,
} from '../../core/session/sign-in-profile';
import { Dialog } from '../../core/ui/dialog/dialog';
import { inserted } from '../../core/ui/words';
import { AgreementService } from '../agreement/agreement-service';
import type { ClientToChoose } from '../client-choice/client-choice';
import { MultiFactor } from '../multi-factor/multi-factor';
import { pingStep } from '../multi-factor/ping-step';
import { NeedHelp } from '../need-help/need-help';
import { withinHalfHour } from '../shared/half-hour';
import { NewsService } from '../../client-portal/news-service';
import { BiometricSignIn } from './biometric-sign-in';
import { LoginService, type SignInRequest } from './login-service';
import { arrival, nextStep, startRoute, type Passed } from './sign-in-order';

/** Leads from the typed password to the first page of the portal. */
@Service()
export class SignInRoad {
  private readonly agreementService = inject(AgreementService);
  private readonly authService = inject(AuthService);
  private readonly biometricSignIn = inject(BiometricSignIn);
  private readonly dialog = inject(Dialog);
  private readonly i18 = inject(I18);
  private readonly loadPage = inject(LOAD_PAGE);
  private readonly loginService = inject(LoginService);
  private readonly logoffSessionService = inject(LogoffSessionService);
  private readonly menuAccess = inject(MenuAccess);
  private readonly multiFactor = inject(MultiFactor);
  private readonly needHelp = inject(NeedHelp);
  private readonly router = inject(Router);
  private readonly newsService = inject(NewsService);
  private readonly sessionTimeoutService = inject(SessionTimeoutService);

  /** Who presses twice is asked once: a second question would still stand there in the portal. */
  private isAsking = false;
  /** A link leads into another company once at most, whatever the answer from there says. */
  private hasJoined = false;

  async doLogin(username: string, password: string): Promise<void> {
    if (this.loginService.isLoginLoading() || this.isAsking) return;
    // Phones write a blank behind the name that they propose.
    const userId = username.trim();
    this.sessionTimeoutService.forgetExpired();
    if (this.authService.isSignInComplete() && (await withinHalfHour(this.mayLogOut())) !== true) {
      return this.stop();
    }
    this.authService.beginSignIn(`${userId}_${randomText(8)}`);
    this.hasJoined = false;
    const request = { userId, password, typed: { username: userId, password } };
    await this.attempt(() =>
      this.authService.getInternalLogin() === 'i'
        ? this.doInternallogin(request)
        : this.doExternalLogin(request),
    );
  }

  /** A browser holds one session, and somebody else's may be open in another window. */
  private async mayLogOut(): Promise<boolean> {
    const { txt_title: title, txt_msg, txt_go_on } = this.i18.comp_login().otherWindow;
    // "Doe, Jane"; staff who act for that user stand first.
    const [name] = (this.authService.getLoggedInName() ?? '').split(' ^ ');
    this.isAsking = true;
    const answer = await this.dialog.confirm({
      title,
      message: inserted(txt_msg, { name: name.split(', ').reverse().join(' ') }),
      buttons: [this.i18.comp_shared().txt_can, txt_go_on],
      size: 'md',
      closable: true,
    });
    this.isAsking = false;
    return answer === txt_go_on;
  }

  /** Whatever fails on the road ends on the sign-in page, with the reason. */
  private async attempt(way: () => Promise<void>): Promise<void> {
    this.start();
    try {
      await way();
    } catch (error) {
      console.error(error);
      if (this.loginService.renewPage(error)) return;
      const reason = failureText(error);
      this.stop(this.texts().txt_wrong + (reason && ` (${reason})`));
    }
  }

  private start(): void {
    this.loginService.message.set(this.texts().txt_try);
    this.loginService.isLoginLoading.set(true);
  }

  private stop(message = ''): void {
    this.loginService.message.set(message);
    this.loginService.isLoginLoading.set(false);
  }

  /** Whether the user went elsewhere while the sign-in was on its way, or began another one since. */
  private hasLeft(signIn: string | null): boolean {
    return !this.loginService.isLoginLoading() || signIn !== this.authService.awaitedSignIn;
  }

  private async doInternallogin({ userId, password = '' }: SignInRequest): Promise<void> {
    const { awaitedSignIn } = this.authService;
    const reply = await firstValueFrom(
      this.authService.getSessionTokenGenerated(userId, password, 'i'),
    );
    const profile = reply?.JSONOUT;
    if (this.hasLeft(awaitedSignIn)) {
      return this.logoffSessionService.endUnused('Login - Page Left', profile);
    }
    if (!isAccepted(profile)) {
      this.stop(profile?.errorMessage || this.texts().txt_contact);
    } else if (profile.responseProfile.userType !== 'I') {
      this.refuse(this.texts().txt_int_emp, 'Login - Not Internal', profile);
    } else {
      await this.enter(profile);
    }
  }

  private async doExternalLogin(request: SignInRequest): Promise<void> {
    const { awaitedSignIn } = this.authService;
    await this.knowBrowser();
    if (this.hasLeft(awaitedSignIn)) return;
    const reply = await firstValueFrom(this.loginService.callWebAuthLogin(request));
    if (this.hasLeft(awaitedSignIn)) {
      return this.logoffSessionService.endUnused('Login - Page Left', reply.telvaroresponse);
    }
    if (reply.errorMsg) this.stop(reply.errorMessage || this.texts().txt_wrong);
    else await this.goOn(reply, request, { clientChosen: !!request.clientId });
  }

  /** A password manager signs in sooner than the browser is known, and an unknown one costs a passcode. */
  private async knowBrowser(): Promise<void> {
    if (this.authService.getUserBrowserFingerPrint()) return;
    const known = this.loginService.getBrowserFingerPrint().catch((error) => console.error(error));
    await Promise.race([known, new Promise((done) => setTimeout(done, 1000))]);
  }

  /** Takes one step after the other until the profile may be stored. */
  private async goOn(
    reply: Sparse<SignInReply>,
    request: SignInRequest,
    passed: Passed,
  ): Promise<void> {
    const { telvaroresponse: profile, pingresponse: ping } = reply;
    if (!isAccepted(profile)) {
      if (profile?.errorMessage) await this.biometricSignIn.forgetRefused(request);
      return this.stop(profile?.errorMessage || this.texts().txt_wrong);
    }

    switch (nextStep(profile, passed)) {
      case 'validateEmail':
        if (!this.authService.storeSession(profile, 'sign-in')) return this.giveWay();
        if (await this.validateEmail()) {
          return this.goOn(reply, request, { ...passed, emailValidated: true });
        }
        return this.leave('Login - Email Validation Modal Closed');

      case 'requestPassword':
        this.refuse('', 'Login - Password Expired', profile);
        return this.needHelp.openForExpiredPassword();

      case 'changePassword':
        if (!this.authService.storeSession(profile, 'sign-in')) return this.giveWay();
        return this.changePassword();

      case 'chooseClient': {
        const client = await withinHalfHour(this.chooseClient(profile));
        if (client === 'late') return this.leave('Login - Client Choice Left Alone', profile);
        if (!client) {
          this.loginService.passwordSpent.next();
          return this.refuse(this.texts().txt_signin, 'Login - Client Choice Closed', profile);
        }
        this.start();
        return this.doExternalLogin({ ...request, clientId: client.clientId });
      }

      case 'proveIdentity':
        switch (await withinHalfHour(this.proveIdentity(profile, ping, request, passed))) {
          case 'done':
            return this.goOn(reply, request, { ...passed, identityProven: true });
          case 'newCode':
            this.start();
            return this.doExternalLogin(request);
          case 'left':
          case 'late':
            return this.leave('Login - MFA Process Stopped', profile);
          case 'refused':
            return this.refuse(
              ping?.errorMessage || this.texts().txt_wrong,
              'Login - MFA Process Refused',
              profile,
            );
        }

      case 'enter':
        return this.enter(profile, request.typed);
    }
  }

  // --- The steps

  private async validateEmail(): Promise<boolean> {
    const { EmailValidation } = await import('../email-validation/email-validation');
    this.stop();
    return !!(await this.dialog.open<true>(EmailValidation, { size: 'lg', escape: false }).result);
  }

  private async changePassword(): Promise<void> {
    const { ChangePassword } = await import('../change-password/change-password');
    this.stop(this.texts().txt_reset);
    const { result } = this.dialog.open<'changed'>(ChangePassword, {
      size: 'sm',
      inputs: { pageSource: 'login' },
    });
    const outcome = await withinHalfHour(result);
    const reason = 'Login - Password Modal Closed';
    if (outcome === 'late') return this.leave(reason);
    this.authService.logout(reason, true, true);
    // Whoever has a new password signs in with it.
    this.loginService.passwordSpent.next();
    if (outcome === 'changed') this.stop(this.texts().txt_changed);
  }

  private async chooseClient({
    availableClients,
    userProfile,
  }: AcceptedProfile): Promise<ClientToChoose | undefined> {
    const { ClientChoice } = await import('../client-choice/client-choice');
    const { title, txt_choose: description } = this.i18.comp_client_emp();
    const clients = allFilled(availableClients, noClient);
    // Before a passcode they stand as the back office lists them.
    if (!userProfile?.mfaUser) clients.sort(byClient);
    this.stop();
    return this.dialog.open<ClientToChoose>(ClientChoice, {
      size: 'lg',
      inputs: { title, description, clients },
    }).result;
  }

  private async proveIdentity(
    { responseProfile, userProfile }: AcceptedProfile,
    ping: Sparse<PingResponse> | null | undefined,
    { userId }: SignInRequest,
    { emailValidated }: Passed,
  ) {
    const request = {
      userId,
      sessionToken: responseProfile.sessionToken,
      userType: userProfile?.userType ?? responseProfile.userType,
      maySkip: true,
    };
    await import('../multi-factor/multi-factor-dialog');
    this.stop();
    // The provider hears of a new account only after its e-mail address is validated.
    return emailValidated && pingStep(ping) === 'refused'
      ? this.multiFactor.pairDevice(request)
      : this.multiFactor.run(ping, request);
  }

  /** The page is loaded anew, so that the typed password goes too. */
  private leave(reason: string, unused?: AcceptedProfile): void {
    this.logoffSessionService.endUnused(reason, unused);
    // The sign-in page would end the session of whoever has signed in from another tab meanwhile.
    if (this.authService.isSignInComplete()) return this.giveWay();
    this.authService.logout(reason);
    this.loadPage('/');
  }

  /** Somebody has signed in from another tab meanwhile, and finds their own page here. */
  private giveWay(): void {
    this.stop(this.texts().txt_signin);
    this.authService.askToReload();
  }

  // --- Into the portal

  private async enter(profile: AcceptedProfile, typed?: Credentials): Promise<void> {
    this.start();
    if (!this.authService.storeProfile(profile, 'sign-in')) return this.giveWay();
    // It was told to whoever has been logged out for this sign-in.
    this.authService.setSessionLoss(null);
    const { userType, deepLink } = profile.responseProfile;
    if (userType !== 'I') this.newsService.getNewsData();

    const inOnboarding = userType === 'C' && this.authService.getIsGswClient() === 'Yes';
    const redirect = startRoute(userType, inOnboarding, this.menuAccess.pageAskedFor());
    this.authService.redirectUrl = '';

    const due = {
      deepLink: !!this.loginService.dlnk,
      agreement: this.agreementService.getCheckForAgreement(),
    };
    switch (arrival(profile, due)) {
      case 'deepLink':
        return this.redirectUserToDeepLink(deepLink!, redirect, typed);
      case 'employeePortal':
        return this.enterEmployeePortal(profile, typed);
      case 'agreement':
        // Until its file is there, a second press must not begin another sign-in.
        await import('../agreement/agreement');
        this.stop();
        return this.agreementService.open(redirect, () =>
          this.biometricSignIn.navigateToBiometricSetupPage(typed),
        );
      case 'startPage':
        await this.navigate(redirect);
        return this.biometricSignIn.navigateToBiometricSetupPage(typed);
    }
  }

  private async navigate(to: string | UrlTree): Promise<void> {
    this.authService.completeSignIn();
    await this.router.navigateByUrl(to, { replaceUrl: true });
    this.stop();
  }

  private async redirectUserToDeepLink(
    target: Sparse<DeepLinkTarget>,
    redirect: string,
    typed?: Credentials,
  ): Promise<void> {
    if (target.deepLink !== 'PAYROLLAPPROVALSUB') return this.navigate(redirect);
    // It may come as a number.
    if (`${target.clientId}` === this.authService.getClientID()) {
      const mayApprove = this.menuAccess.isAllowAccessSecondary('PAYROLLHDR', target.deepLink);
      const queryParams = { dlnkAction: 'PAYROLLREVIEW', dlnkBatchNumber: target.batchNumber };
      return this.navigate(
        this.router.createUrlTree(['/client/payroll/run'], mayApprove ? { queryParams } : {}),
      );
    }
    return target.dlUserId && !this.hasJoined
      ? this.deepLinkPortalToggle(target.dlUserId, typed)
      : this.navigate(redirect);
  }

  /** Enters the company that the link belongs to, as the same person's user there. */
  private async deepLinkPortalToggle(userId: string, typed?: Credentials): Promise<void> {
    this.hasJoined = true;
    const reason = 'Login DeepLink Portal Join - Error';
    const reply = await this.switchAccount(userId, 'JOIN', reason);
    const refusal = reply?.telvaroresponse?.errorMessage;
    if (refusal) {
      this.authService.logoutWithNotice(reason, refusal);
    } else if (reply) {
      await this.enterAs(userId, reply, typed);
    }
  }

  /** The phone app is the employees' app: a client user goes on as the employee of the same name. */
  private async enterEmployeePortal(
    { userProfile }: AcceptedProfile,
    typed?: Credentials,
  ): Promise<void> {
    const userId = userProfile?.employeeProfile?.eswUserId;
    if (!userId) {
      return this.refuse(
        this.texts().txt_employee_portal,
        'ESW Mobile App - Logout - Client User Login without employee profile',
      );
    }
    const reply = await this.switchAccount(
      userId,
      'TOGGLE',
      'Login Client To Employee Mobile Auto Portal Toggle - Error',
    );
    if (!reply) return;
    const { errorMessage, validateTogglePassword } = reply.telvaroresponse ?? {};
    if (errorMessage && validateTogglePassword) {
      this.refuse(
        this.texts().txt_employee_portal,
        'ESW Mobile App - Logout - Client User Login error 2',
      );
    } else if (errorMessage) {
      this.refuse(errorMessage, 'ESW Mobile App - Logout - Client User Login error 2.1');
    } else {
      await this.enterAs(userId, reply, typed);
    }
  }

  /** Gives no reply when the switch failed; the session has then ended. */
  private async switchAccount(
    userId: string,
    kind: 'TOGGLE' | 'JOIN',
    reason: string,
  ): Promise<Sparse<SignInReply> | undefined> {
    const { authService } = this;
    const reply = await firstValueFrom(
      authService.callWebAuthPortalToggle(
        userId,
        authService.getUserType()!,
        null,
        null,
        kind,
        this.loginService.dlnk,
      ),
    ).catch(() => undefined);
    if (reply && !reply.errorMsg) return reply;
    this.refuse(reply?.errorMessage || this.texts().txt_wrong, reason);
    return undefined;
  }

  /** The session just opened vouches for the user, so no password or passcode is asked for again. */
  private enterAs(userId: string, reply: Sparse<SignInReply>, typed?: Credentials): Promise<void> {
    const sessionToken = reply.telvaroresponse?.responseProfile?.sessionToken;
    return this.goOn(
      reply,
      { userId, sessionToken, typed },
      { emailValidated: true, identityProven: true },
    );
  }

  /** The user may try again at once, with what is typed. */
  private refuse(message: string, reason: string, unused?: AcceptedProfile): void {
    this.logoffSessionService.endUnused(reason, unused);
    this.authService.logout(reason, true, true);
    this.stop(message);
  }

  private texts() {
    return this.i18.comp_login().localizationStrings;
  }
}

/** The status text of an HTTP failure, when it says something. */
function failureText(error: unknown): string {
  const text = error instanceof HttpErrorResponse ? error.statusText : '';
  return ['OK', 'Unknown Error'].includes(text) ? '' : text;
}

function randomText(length: number): string {
  const letters = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789';
  const numbers = crypto.getRandomValues(new Uint32Array(length));
  return Array.from(numbers, (number) => letters[number % letters.length]).join('');
}
