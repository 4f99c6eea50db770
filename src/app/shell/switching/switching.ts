/*
 * Moves a signed-in user to another account, either another company (JOIN) or the other portal
 * (TOGGLE), while the present session goes on until the new one is stored. Both public entries
 * build an `Account` and hand it to `enter`, which covers the page, runs `request` and tidies up
 * afterwards. `request` sends the account, asks for a password if the reply demands one, and
 * `goOn` then decides between refusal, second factor, password change and arrival. Two of these
 * paths lead back to `request`, so it must bear being repeated for the same account. `loginModel`
 * of the toggle service carries the password between the dialogs and `send`, and `stop` leaves the
 * reason for `returnFocus` to show.
 */
import {
  afterNextRender,
  ApplicationRef,
  computed,
  DOCUMENT,
  effect,
  inject,
  Injectable,
  signal,
} from '@angular/core';
import { Router } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { allFilled, type Sparse } from '../../core/back-office/filled';
import { I18 } from '../../core/i18n/i18';
import { DisplayAlertMessageService } from '../../core/messages/display-alert-message-service';
import { needsNewPage } from '../../core/page/load-new-version';
import { isAccepted, type AcceptedProfile } from '../../core/session/accepted-profile';
import { AuthService } from '../../core/session/auth-service';
import { LogoffSessionService } from '../../core/session/logoff-session-service';
import {
  noClient,
  type PortalUser,
  type SignInReply,
  type UserType,
} from '../../core/session/sign-in-profile';
import { Dialog } from '../../core/ui/dialog/dialog';
import { WORDS } from '../../core/ui/words';
import { UnsavedWork } from '../../core/unsaved-work/unsaved-work';
import type { ClientToChoose } from '../../sign-in/client-choice/client-choice';
import { startRoute } from '../../sign-in/login/sign-in-order';
import { MultiFactor } from '../../sign-in/multi-factor/multi-factor';
import { NewsService } from '../../client-portal/news-service';
import { PortalToggleService } from '../../sign-in/portal-toggle-service';
import { HeaderState, type HeaderCompany } from '../header/header-state';
import { HeaderService } from '../search/header-service';

/** What the pages of the former company still asked for is answered by then. */
const JOIN_DELAY = 3000;

/**
 * The blank `cswUserId` counts as no account: `otherAccounts` drops entries whose user id is
 * empty.
 */
const noPortalUser: PortalUser = { ...noClient, cswUserId: '' };

type OtherAccount = ClientToChoose & { userId: string };

/** Another account of the same person, in another company or in the other portal. */
interface Account {
  requestType: 'JOIN' | 'TOGGLE';
  userId: string;
  /** Only when the user id doesn't tell the client. */
  clientId?: string;
  /** The portal being left. */
  userType: UserType;
  company?: HeaderCompany;
  /**
   * Set once a password change has followed the identity check, so that the second pass through
   * `goOn` doesn't ask for a code again.
   */
  identityProven?: boolean;
}

/** Takes the user into another company or into their other portal, without a new sign-in. */
@Injectable()
export class Switching {
  private readonly authService = inject(AuthService);
  private readonly application = inject(ApplicationRef);
  private readonly document = inject(DOCUMENT);
  private readonly alert = inject(DisplayAlertMessageService);
  private readonly dialog = inject(Dialog);
  private readonly headerService = inject(HeaderService);
  private readonly i18 = inject(I18);
  private readonly logoffSessionService = inject(LogoffSessionService);
  private readonly multiFactor = inject(MultiFactor);
  private readonly portalToggleService = inject(PortalToggleService);
  private readonly router = inject(Router);
  private readonly state = inject(HeaderState);
  private readonly unsavedWork = inject(UnsavedWork);
  private readonly newsService = inject(NewsService);
  private readonly words = inject(WORDS);

  /** The company that is being entered. */
  private readonly joining = signal<HeaderCompany | undefined>(undefined);
  /** Why the user stays. */
  private refusal?: { reason?: string };

  /** What the user may choose from. */
  readonly companies = computed(() => {
    // A client user without the `clientJoin` flag gets an empty list, even if the session names
    // companies. `selectedCompany` then builds its entry from the session alone.
    const { userType, securityFlags, companies, userToggleCompanies } = this.state.session();
    return userType === 'C' && !securityFlags.clientJoin
      ? []
      : [...companies, ...userToggleCompanies];
  });

  /**
   * The company being joined goes first, so the header names it before the session has changed.
   * Next comes the list entry with the session's client id, and last a bare entry with an empty
   * `client_userId`, so there is a value even when the list is empty.
   */
  readonly selectedCompany = computed((): HeaderCompany => {
    const { clientId, clientDbaName } = this.state.session();
    return (
      this.joining() ??
      this.companies().find(({ client_id }) => client_id === clientId) ?? {
        text: clientDbaName,
        client_id: clientId,
        client_userId: '',
      }
    );
  });

  /** The user's accounts in the other portal; an employee has a user id of its own in each company. */
  private readonly otherAccounts = computed((): OtherAccount[] => {
    // An employee's accounts each bring their own `cswUserId`, whereas a client user's accounts
    // all share the one `eswUserId`. If that id is missing, it becomes empty for all of them, the
    // filter leaves nothing, and the toggle option disappears.
    const employee = this.authService.getCswLoggedInUserEmployeeProfileObj();
    const accounts =
      this.state.session().userType === 'E'
        ? allFilled(this.authService.getEswAvailableClientUsersObj(), noPortalUser).map(
            (account) => ({ ...account, userId: account.cswUserId }),
          )
        : allFilled(employee?.availableClients, noClient).map((client) => ({
            ...client,
            userId: employee?.eswUserId ?? '',
          }));
    return accounts.filter(({ userId }) => userId);
  });
  readonly showPortalToggleOption = computed(() => this.otherAccounts().length > 0);

  constructor() {
    // Mirrors the selection into the header service, again on each change, so code there needn't
    // know this class.
    effect(() => this.headerService.selectedCompany.set(this.selectedCompany()));
  }

  /** Enters another company. */
  companyData(company: HeaderCompany): Promise<void> {
    const userType = this.state.session().userType!;
    return this.enter({
      requestType: 'JOIN',
      userId: company.client_userId,
      clientId: userType === 'E' ? company.client_id : undefined,
      userType,
      company,
    });
  }

  /** Enters the other portal; who has several accounts there chooses one first. */
  async prepare_onClickTogglePortalOption(): Promise<void> {
    // No account ends here quietly, one is entered at once, and with two or more the dialog
    // decides. Closing it without a choice also ends here. The client id is sent along just in the
    // last case, because a client user's accounts have the same user id and it alone couldn't tell
    // them apart.
    const accounts = this.otherAccounts();
    const chosen = accounts.length > 1 ? await this.chooseAccount(accounts) : accounts[0];
    if (!chosen) return undefined;
    this.portalToggleService.loginModel.clientId = chosen.clientId;
    return this.enter({
      requestType: 'TOGGLE',
      userId: chosen.userId,
      clientId: accounts.length > 1 ? chosen.clientId : undefined,
      userType: this.state.session().userType!,
    });
  }

  private async chooseAccount(clients: OtherAccount[]): Promise<OtherAccount | undefined> {
    const { ClientChoice } = await import('../../sign-in/client-choice/client-choice');
    const texts = this.i18.comp_nav_cl_grid();
    // The user is heading for the opposite portal: a client user (`C`) picks among employee
    // accounts, where a user caption would repeat the same id in each row and is left blank.
    const entersEmployeePortal = this.state.session().userType === 'C';
    const kind = entersEmployeePortal ? texts.txt_emp : texts.txt_cl;
    return this.dialog.open<OtherAccount>(ClientChoice, {
      size: 'lg',
      inputs: {
        title: `${texts.txt_head1} ${kind} ${texts.txt_head2}`,
        description: `${texts.txt_desc1} ${kind} ${texts.txt_desc2}`,
        userCaption: entersEmployeePortal ? '' : texts.txt_cl_usr,
        clients,
      },
    }).result;
  }

  private async enter(account: Account): Promise<void> {
    // `isLoading` also serves as the lock: while one switch runs, another request to enter is
    // dropped.
    if (this.state.isLoading() || this.authService.askToReload()) return;
    if (!(await this.unsavedWork.canLeave(undefined, true))) return;
    // Focus and token are noted before the page is covered. The element is where focus returns if
    // the user stays, and the token is compared at the end to learn whether a new session took
    // over.
    const { activeElement } = this.document;
    const session = this.authService.getToken();
    this.state.isLoading.set(true);
    this.headerService.openingCompany.set(account.company?.text);
    // An empty password makes the first request a plain question; the reply tells whether a
    // password is needed.
    Object.assign(this.portalToggleService.loginModel, { email: account.userId, password: '' });
    try {
      await this.request(account);
    } catch (error) {
      console.error(error);
      this.stop(needsNewPage(error) ? this.words().txt_outdated : undefined);
    }
    // Runs after success and failure alike, since the `catch` swallows the error. The typed
    // password doesn't outlive the attempt.
    this.portalToggleService.loginModel.password = '';
    // From here the session's own client id decides again what `selectedCompany` shows, so after a
    // refusal the header returns to the former company.
    this.joining.set(undefined);
    // After a log-off the page stays covered until the sign-in page has come.
    if (!this.authService.isLoggedIn()) return;
    this.state.isLoading.set(false);
    // A changed token means the new session was stored. An unchanged one means the user stayed,
    // and focus goes back to the element used before.
    const hasArrived = session !== this.authService.getToken();
    this.returnFocus(hasArrived ? undefined : activeElement);
  }

  /** The bar rested, which took the focus from it: a new company's page has it on its heading. */
  private returnFocus(usedBefore?: Element | null): void {
    // Taken out and cleared at once, so one refusal is shown a single time and can't turn up after
    // a later switch.
    const { refusal } = this;
    this.refusal = undefined;
    const focus = () => {
      const target = usedBefore ?? this.document.querySelector('main h1');
      // An open modal keeps its focus. A heading can't take focus by itself, which is why it gets
      // `tabIndex` -1 first.
      if (target instanceof HTMLElement && !this.document.querySelector('.modal.show')) {
        if (!usedBefore) target.tabIndex = -1;
        target.focus();
      }
      // Its notice gives the focus back to what has it now.
      if (refusal) this.alert.showNotice(refusal.reason);
    };
    // Waits for the render that follows `isLoading` turning false, as the elements can't be relied
    // on before. The injector is passed because this runs after an `await`, outside any injection
    // context.
    afterNextRender({ read: focus }, { injector: this.application.injector });
  }

  private async request(account: Account): Promise<void> {
    if (account.requestType === 'JOIN') {
      // Each pass for a JOIN waits these 3 seconds, also a repeated one after a new code or a
      // password change. A TOGGLE is sent at once.
      await new Promise((resolve) => setTimeout(resolve, JOIN_DELAY));
      this.joining.set(account.company);
    }
    const reply = await this.send(account);
    // The password dialog sends the same account itself through `signIn`, and its reply takes the
    // place of the first. Without a reply, `goOn` is skipped.
    if (reply.telvaroresponse?.validateTogglePassword) {
      const accepted = await this.askPassword(account);
      return accepted && this.goOn(account, accepted);
    }
    return this.goOn(account, reply);
  }

  /**
   * Reads the password from `loginModel` at the moment of the call, so a dialog can fill it in and
   * use the same `Account` again.
   */
  private send({ userId, userType, clientId, requestType }: Account): Promise<Sparse<SignInReply>> {
    return firstValueFrom(
      this.authService.callWebAuthPortalToggle(
        userId,
        userType,
        this.portalToggleService.loginModel.password,
        clientId ?? null,
        requestType,
      ),
    );
  }

  /** Gives no reply when the user closed the dialog; the session has then ended. */
  private async askPassword(account: Account): Promise<Sparse<SignInReply> | undefined> {
    const { PortalToggleLogin } = await import('./portal-toggle-login');
    return this.dialog.open<Sparse<SignInReply>>(PortalToggleLogin, {
      size: 'xl',
      escape: false,
      inputs: { userType: account.userType, signIn: () => this.send(account) },
    }).result;
  }

  private async goOn(account: Account, reply: Sparse<SignInReply>): Promise<void> {
    const { errorMsg, errorMessage, telvaroresponse: profile, pingresponse: ping } = reply;
    const { authService } = this;
    // A reply that is no longer awaited is dropped without a notice, before any of its errors can
    // be shown or its profile stored.
    if (!authService.isAwaited(profile)) return undefined;
    if (errorMsg) return this.stop(errorMessage);
    // The two kinds of error end differently: `errorMsg` on the reply lets the user stay, while an
    // error inside the profile logs the user out with a notice.
    if (profile?.errorMessage) {
      const change = account.requestType === 'JOIN' ? 'Join' : 'Toggle';
      return authService.logoutWithNotice(`Portal ${change} - Error`, profile.errorMessage);
    }
    if (!isAccepted(profile)) return this.stop();

    if (profile.userProfile?.mfaUser && !account.identityProven) {
      // The new profile isn't stored yet, so `getToken` still gives the token of the session being
      // left.
      const result = await this.multiFactor.run(ping, {
        userId: account.userId,
        sessionToken: authService.getToken(),
        userType: profile.responseProfile.userType,
        kind: 'Email',
      });
      // A new code needs a fresh reply, so the whole request starts over rather than just this
      // step.
      if (result === 'newCode') return this.request(account);
      if (result !== 'done') {
        // The new account was accepted but won't be entered, so its session is ended while the
        // present one stays. Of the ways to stop, just `refused` brings a notice.
        this.logoffSessionService.endUnused('Portal Toggle - MFA Process Stopped', profile);
        return result === 'refused' ? this.stop(ping?.errorMessage) : undefined;
      }
    }
    return profile.responseProfile.resetPassword
      ? this.changePassword({ ...account, identityProven: true }, profile)
      : this.arrive(profile);
  }

  /** The profile waits for the new password: the account is then entered once more. */
  private async changePassword(account: Account, profile: AcceptedProfile): Promise<void> {
    const { ChangePassword } = await import('../../sign-in/change-password/change-password');
    const { authService } = this;
    // Must be built before `storeSession` puts the new account in its place, as it is the way
    // back. The idle time is divided by 1000 to give seconds: 1200000 becomes 1200.
    const former = {
      responseProfile: {
        userType: authService.getUserType()!,
        sessionToken: authService.getToken()!,
        sessionTimeOutSeconds: authService.getUserIdleTime()! / 1000,
      },
    };
    // The new session has to be in force while the dialog is open: `ChangePassword` reads the user
    // type from `AuthService` when it is created and picks its call by it.
    if (!authService.storeSession(profile, 'switch')) return undefined;
    await this.dialog.open(ChangePassword, {
      size: 'sm',
      escape: false,
      inputs: { pageSource: 'togglePortal' },
    }).result;
    // Closing the dialog without a change ends the session.
    if (!authService.storeSession(former, 'switch')) return undefined;
    authService.completeSignIn();
    // The session that served for the password change is given up; the next request brings one of
    // its own.
    this.logoffSessionService.endUnused('Portal Toggle - Password Changed', profile);
    // `ChangePassword` has blanked the password in `loginModel` by now, so the reply may ask for
    // the new one. With `identityProven` set, no second code is asked.
    return this.request(account);
  }

  private async arrive(profile: AcceptedProfile): Promise<void> {
    const { userType } = profile.responseProfile;
    // Storing comes before the news and the route, both of which belong to the new account. If it
    // isn't stored, nothing is loaded and the user isn't moved.
    if (!this.authService.storeProfile(profile, 'switch')) return;
    const inOnboarding = this.authService.getIsGswClient() === 'Yes';
    if (!inOnboarding) this.newsService.getNewsData();
    // Awaited so that `enter` uncovers the page and looks for the heading after the navigation has
    // ended.
    await this.router.navigateByUrl(startRoute(userType, userType === 'C' && inOnboarding, ''));
  }

  /** The user stays where they were, and learns why. */
  private stop(reason?: string | null): void {
    // The object itself marks the refusal, even without a reason: `returnFocus` shows a notice for
    // `{ reason: undefined }` too. An empty text counts as no reason.
    this.refusal = { reason: reason || undefined };
  }
}
