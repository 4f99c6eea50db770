import { DOCUMENT, inject, Service, signal, untracked } from '@angular/core';
import { Router } from '@angular/router';
import { Subject } from 'rxjs';
import { BackOffice } from '../back-office/back-office';
import type { Sparse } from '../back-office/filled';
import { removeCookie } from '../storage/cookies';
import { LocalStorageService } from '../storage/local-storage-service';
import { joined } from '../ui/text/texts';
import { isSignInPage, LOAD_PAGE } from './load-page';
import { LogoffSessionService } from './logoff-session-service';
import { ownFields, recordFields, sessionFields, type Field } from './session-fields';
import { SessionAccessors } from './session-record';
import type { AcceptedProfile } from './accepted-profile';
import type { SignInProfile, SignInReply, UserType } from './sign-in-profile';

/**
 * The session of the signed-in user: how it begins, changes and ends, and which tab it belongs to. Its
 * record (`getUserType`, `setUserType` and the many others) comes from `SessionAccessors`.
 */
@Service()
export class AuthService extends SessionAccessors {
  private readonly backOffice = inject(BackOffice);
  private readonly localStorageService = inject(LocalStorageService);
  private readonly logoffSessionService = inject(LogoffSessionService);
  private readonly router = inject(Router);
  private readonly loadPage = inject(LOAD_PAGE);
  private readonly document = inject(DOCUMENT);

  /** Address to open after the next sign-in. */
  redirectUrl = '';

  /**
   * Emits when another user or company takes over, or the user leaves. Whoever keeps something of
   * the former one in memory drops it:
   *
   *     inject(AuthService).cachesDropped.subscribe(() => this.batches.set([]));
   */
  readonly cachesDropped = new Subject<void>();
  /** Emits when the session ends for this page, which still holds everything then. */
  readonly leaving = new Subject<void>();

  /** Another tab changed the user or the company: this one sends nothing more until it is reloaded. */
  readonly changedElsewhere = signal(false);
  private shownSession = '';
  private shownSignIn: string | null = null;
  /** The sign-in that the user has sent, until its session is shown. */
  awaitedSignIn: string | null = null;
  /** Where the user of this page signed in. */
  signInPage = '/';

  /** For the idle timer, which is built on this service. */
  readonly stopTimerEvent = new Subject<void>();
  readonly resetTimerEvent = new Subject<void>();

  /** How many replies have said that the session is over: the first one leads to the sign-in page. */
  endedReplies = 0;

  constructor() {
    super();
    if (!sessionStorage.getItem('SESSION_OWNER')) this.record.beginTab();
    this.showSession();
  }

  // --- Beginning, changing and ending the session

  /** Each sign-in has a mark, which its session keeps whatever company or portal its user changes to. */
  beginSignIn(mark: string): void {
    // Another tab's, which its user has agreed to end, or has left half-way.
    if (this.isLoggedIn()) {
      this.endAtBackOffice('KILL_EXISTING_SESSION_ON_LOGIN');
      this.clearLocalStorage(true, true);
    }
    this.setUserUniqueToken(mark);
    // The record trims what was typed.
    this.awaitedSignIn = this.getUserUniqueToken();
  }

  /**
   * Whether an answer still belongs to the sign-in of this page. Its user may be gone, and another one have
   * signed in: the session that it brings then ends.
   */
  isAwaited(profile: Sparse<SignInProfile> | null | undefined): boolean {
    const signIn = this.shownSignIn ?? this.awaitedSignIn;
    // The user may also have changed company in another tab since.
    const isOwn = !this.askToReload() && this.getUserUniqueToken() === signIn;
    if (isOwn && !this.record.isLeft) return true;
    this.logoffSessionService.endUnused('Answered too late', profile);
    return false;
  }

  /**
   * Puts the profile that a sign-in, a portal switch, a company join or staff acting for a user was
   * answered with in the place of the former one. Staff who act stay named through each switch. Answers
   * whether it was awaited; any other changes nothing.
   */
  storeProfile(profile: AcceptedProfile, occasion: 'sign-in' | 'switch' | 'acting'): boolean {
    if (!this.isAwaited(profile)) return false;
    const { responseProfile, userProfile, clientProfile, userToggleClients } = profile;
    const { userType } = responseProfile;
    const staff = occasion === 'sign-in' ? '' : this.actingStaff();
    // A join that doesn't name them leaves them as they are.
    const formerToggleClients =
      occasion === 'switch' && this.getUserType() === 'C' && userType === 'C'
        ? this.getUserToggleAvailableClients()
        : null;

    this.clearProfile();
    this.beginSession(profile);
    if (occasion === 'sign-in') this.setInternalAdminUserMenuCodesObj(responseProfile.svAdmin);
    if (userType === 'I') {
      this.setLoggedInName(responseProfile.internalUserId ?? '');
    } else {
      this.setIsGswClient(clientProfile?.menuTemplate);
      this.setAvailableClients(JSON.stringify(profile.availableClients ?? []));
      this.setClientMfaFlag(userProfile?.mfaUser);
      this.setLanguage(userProfile?.preferredLanguage || 'ENG');
      const inOnboarding = userType === 'C' && this.getIsGswClient() === 'Yes';
      this.localStorageService.setLocalStorage('isOnboardingDone', inOnboarding ? '' : 'done');
      if (userType === 'C') {
        this.setUserToggleAvailableClients(
          userToggleClients ? JSON.stringify(userToggleClients) : formerToggleClients,
        );
        this.setCSW_EmployeeSearchUserToggleFlag(userProfile?.userToggleFlag);
        this.set_CSW_localStorageVariables(profile);
      } else {
        this.set_ESW_localStorageVariables(profile);
      }
      if (staff) {
        this.setLoggedInName(`${staff} ^ ${this.getLoggedInName()}`);
        if (userType === 'C') this.setLoggedInUser(`${staff} ^ ${this.getLoggedInUser()}`);
      }
    }
    if (occasion === 'switch') this.completeSignIn();
    this.showSession();
    this.resetTimerEvent.next();
    return true;
  }

  /** Staff who acted for a user act for themselves again, in the same session. */
  returnToStaff(): void {
    const staff = this.actingStaff();
    const [token, expiresAt] = [this.getToken(), this.record.read(ownFields.expiresAt)];
    const idleTime = this.getUserIdleTime();
    this.clearProfile();
    this.write(ownFields.token, token);
    this.write(ownFields.expiresAt, expiresAt);
    this.setUserIdleTime(idleTime);
    this.setUserType('I');
    this.setLoggedInName(staff);
    this.completeSignIn();
    this.showSession();
  }

  /** The session alone, for what comes before the profile: a password change, an e-mail validation. */
  storeSession(profile: AcceptedProfile, occasion: 'sign-in' | 'switch'): boolean {
    if (!this.isAwaited(profile)) return false;
    if (occasion === 'sign-in') this.clearProfile();
    this.beginSession(profile);
    this.showSession();
    return true;
  }

  private beginSession({ responseProfile }: AcceptedProfile): void {
    this.setUserType(responseProfile.userType);
    this.write(ownFields.token, responseProfile.sessionToken);
    this.write(ownFields.signInComplete, false);
    this.write(ownFields.expiresAt, new Date(Date.now() + 30 * 60_000).toISOString());
    this.setUserIdleTime((responseProfile.sessionTimeOutSeconds ?? 0) * 1000);
    this.setLastActivity(Date.now());
  }

  /** Nothing stands between the user and the portal any more: from now on its pages open. */
  completeSignIn(): void {
    this.write(ownFields.signInComplete, true);
  }

  set_CSW_localStorageVariables(profile: AcceptedProfile): void {
    const { userProfile: user, clientProfile: client } = profile;
    this.setCommonProfile(profile);
    this.setUserEmailAddress(user?.emailAddress);
    this.setSecurityDetails(JSON.stringify(profile.userSecurityProfile));
    this.setRestrictedUser(user?.restrictedUser);
    this.setClientProcessingLocation(client?.processingLocationCode);
    this.setClientRegionCode(client?.serviceRegionCode);
    this.setCswLoggedInUserEmployeeProfileObj(user?.employeeProfile);
    this.setEmployee1099(user?.employeeProfile?.employee1099);
    this.setShowPayRate(client?.clientShowPayRates && user?.userShowPayRates);
    this.setAdminApprovalFlag(user?.adminApprover);
    this.setTAVendorDetails(client?.availableTAVendors ?? []);
  }

  set_ESW_localStorageVariables(profile: AcceptedProfile): void {
    const { userProfile: user, responseProfile } = profile;
    this.setCommonProfile(profile);
    this.setUserEmailAddress(user?.personalEmailAddress);
    this.setEmployeeId(responseProfile.employeeId);
    this.setUserFirstNameLastName(user?.firstName ?? '', user?.lastName ?? '');
    this.setEswAvailableClientUsersObj(user?.availableCswUsers);
    this.setEmployeeCurrentStatusCode(user?.currentStatusCode);
    this.setControlObjectsForSSO_Arr(responseProfile.objectControls);
    this.setESWFinFitEnabledFlag(user?.finFitEnabled);
  }

  private setCommonProfile({
    userProfile,
    clientProfile,
    menuAccessProfile,
  }: AcceptedProfile): void {
    const name = joined(', ', userProfile?.lastName, userProfile?.firstName) || userProfile?.userId;
    this.setLoggedInName(name);
    this.setUserFullName(name);
    this.setLoggedInUser(userProfile?.userId);
    this.setExternalLoggedInUser(userProfile?.userId);
    this.setMenuData(menuAccessProfile);
    this.setClientId(clientProfile?.clientId);
    this.setClientDbaName(clientProfile?.clientDbaName);
    this.setClientLegalName(clientProfile?.clientLegalName);
    this.setClientTypePeo(clientProfile?.peoType);
    this.setClientTypeAso(clientProfile?.asoType);
    this.set401kContribution(clientProfile?.showEmployer401kContribution);
    this.setTAVendorId(clientProfile?.taTelvaroVendorId ?? '');
    this.setTAVendorUrlShortName(clientProfile?.taTelvaroVendorUrlShortname);
    this.setBridgeLMSSSOFlag(clientProfile?.bridgeLmsSso);
    this.setHasUserWidgetPreferencesBool(userProfile?.hasWidgetPreferences);
    this.setUserWidgetPreferencesArr(
      userProfile?.hasWidgetPreferences ? userProfile.userWidgetPreferences : null,
    );
  }

  /** Whether one of our staff acts for the user; both names are kept then, with " ^ " between them. */
  isStaffActing(): boolean {
    return !!this.getLoggedInName()?.includes(' ^ ');
  }

  /** Staff who act for a user: their name stands before " ^ ", or alone while they act for nobody. */
  private actingStaff(): string {
    const [staff, user] = (this.getLoggedInName() ?? '').split(' ^ ');
    return user || this.getUserType() === 'I' ? staff : '';
  }

  /**
   * Ends the session and leads to the sign-in page, which is loaded anew: callers needn't reload.
   * `keepDeepLink` and `stay` are those of `clearLocalStorage`.
   */
  logout(reason: string, keepDeepLink?: boolean, stay?: boolean): void {
    if (this.isOfOtherSignIn()) return;
    if (this.isLoggedIn()) this.endAtBackOffice(reason);
    this.clearLocalStorage(keepDeepLink, stay);
  }

  private endAtBackOffice(reason: string): void {
    this.logoffSessionService.appLogOffSession(reason).subscribe({
      error: () => console.warn('The back office did not confirm the log-off.'),
    });
  }

  /** Like `logout`; the sign-in page then shows the notice, or that of the back office. */
  logoutWithNotice(reason: string, notice?: string, keepDeepLink?: boolean): void {
    if (this.isOfOtherSignIn()) return;
    if (notice) this.setLoginPageSessionExpireErrorMessage(notice);
    this.localStorageService.setLocalStorage('isSessionExpired', 'Yes');
    this.logout(reason, keepDeepLink);
  }

  /**
   * Forgets the session and leads to the sign-in page. With `keepDeepLink` the link that the user
   * came with waits there; with `stay` the page isn't loaded anew, so that its message stays.
   */
  clearLocalStorage(keepDeepLink?: boolean, stay?: boolean): void {
    const deepLink = this.getDeepLinkValue();
    const query = new URLSearchParams(
      this.getInternalLogin() === 'i'
        ? { loginType: 'i' }
        : keepDeepLink && deepLink
          ? { dlnk: deepLink }
          : {},
    ).toString();

    const isNoticeWaiting = this.localStorageService.getLocalStorage('isSessionExpired') === 'Yes';
    const isOnSignInPage = this.isOnSignInPage();
    const isLeaving = !stay && (!isOnSignInPage || isNoticeWaiting);

    if (isLeaving) this.hidePage();
    this.forgetSession(isLeaving);
    if (keepDeepLink !== undefined) this.setDeepLinkValue(deepLink);

    const page = query ? `/login?${query}` : '/';
    if (isLeaving) {
      // What is still on its way says nothing new about the session.
      this.endedReplies = 1;
      setTimeout(() => this.loadPage(page), 100);
    } else if (!stay || !isOnSignInPage) {
      this.router.navigateByUrl(stay ? '/login' : page);
    }
  }

  isOnSignInPage(): boolean {
    return isSignInPage(this.router.url);
  }

  /** It belongs to no session: whoever signs in or leaves in another tab leaves it alone. */
  isOnRegistration(): boolean {
    return this.router.url.startsWith('/esw-user-registration');
  }

  /** Removes the whole record of the session. The sign-in page needs what it has set when it opened. */
  forgetSession(isLeaving = false): void {
    this.clearProfile();
    for (const field of recordFields) {
      if (!isLeaving && ofSignInPage.includes(field)) continue;
      if (field.scope === 'sign-in') this.record.remove(field);
    }
    localStorage.removeItem('MOBILE:APP_DETAILS');
    for (const name of ['AODSSORedirect', 'ReqSrc']) removeCookie(name);
    this.showSession();
    this.stopTimerEvent.next();
  }

  /** Nobody reads on, however long the next page takes, or when "back" leads here. */
  private hidePage(): void {
    this.leaving.next();
    this.record.isLeft = true;
    this.document.documentElement.hidden = true;
  }

  /** Removes what the browser and this page hold of the user and the company. */
  private clearProfile(): void {
    for (const field of recordFields) {
      if (field.scope === 'profile') this.record.remove(field);
    }
    localStorage.removeItem('isOnboardingDone');
    // A copy of the token, for a time vendor.
    removeCookie('SVSessionID');
    // Caches of payroll screens and news.
    sessionStorage.clear();
    this.cachesDropped.next();
  }

  // --- Tabs share the stored session, but each acts for the user and company that it shows

  /** Whether the session that this page shows has ended: its user may be gone, so nobody may read on. */
  isOver(): boolean {
    const { shownSignIn } = this;
    return this.record.isLeft || (!!shownSignIn && this.getUserUniqueToken() !== shownSignIn);
  }

  /** For a sign-in page: the session is another tab's, and goes on. */
  showNobody(): void {
    this.shownSession = '';
    this.shownSignIn = null;
  }

  /** Hides the page and ends what it does; nothing asks before it goes. */
  giveUp(): void {
    this.hidePage();
    this.stopTimerEvent.next();
    this.cachesDropped.next();
  }

  /** Whether another tab changed the stored user or company. */
  isOutOfDate(): boolean {
    return (this.isLoggedIn() || !!this.shownSignIn) && this.storedSession() !== this.shownSession;
  }

  /**
   * For whatever acts for the company shown: where another tab has changed it, the user is asked to reload.
   * Answers whether that is so.
   */
  askToReload(): boolean {
    const isChanged = this.isOutOfDate();
    if (!this.record.isLeft) this.changedElsewhere.set(isChanged);
    return isChanged;
  }

  /** Whether the stored session began with another sign-in than this page's, which may not end it. */
  isOfOtherSignIn(): boolean {
    return this.storedSignIn() !== this.shownSignIn && this.askToReload();
  }

  private storedSignIn(): string | null {
    return this.getToken() && this.getUserUniqueToken();
  }

  /** What this tab changes of the session, it also shows. */
  protected override write<Input>(field: Field<unknown, Input>, input: Input): void {
    const isOwnSession = this.storedSession() === this.shownSession;
    super.write(field, input);
    if (isOwnSession && this.storedSession() !== this.shownSession) this.showSession();
  }

  private showSession(): void {
    this.shownSession = this.storedSession();
    // A page that is left stays that of the former user, also when "back" leads to it.
    if (!this.record.isLeft) {
      this.shownSignIn = this.storedSignIn();
      this.signInPage = this.getInternalLogin() === 'i' ? '/login?loginType=i' : '/';
    }
    // When the user reloads this tab after such a change, its caches are still the former session's.
    const owner = sessionStorage.getItem('SESSION_OWNER');
    if (owner && this.localStorageService.getDecryptedValue(owner) !== this.shownSession) {
      sessionStorage.clear();
    }
    if (this.getToken()) {
      sessionStorage.setItem(
        'SESSION_OWNER',
        this.localStorageService.setEncryptedValue(this.shownSession),
      );
    }
  }

  private storedSession(): string {
    return untracked(() =>
      JSON.stringify([
        this.getUserUniqueToken(),
        this.getUserType(),
        this.getLoggedInName(),
        this.getExternalLoggedInUser(),
        this.getClientID(),
      ]),
    );
  }

  // --- Calls that belong to the session

  getSessionTokenExtended() {
    return this.backOffice.envelope('getSessionTokenExtended');
  }

  /** The one-time token that partner links carry. */
  getCCAuthToken() {
    return this.backOffice.form<{ authToken: string }>('getCCAuthToken');
  }

  /** Switches between client and employee portal, or enters another client company. */
  callWebAuthPortalToggle(
    userId: string,
    userType: UserType,
    password: string | null,
    clientId: string | null,
    requestType: 'TOGGLE' | 'JOIN',
    dlnk?: string | null,
  ) {
    return this.backOffice.plain<SignInReply>('callWebAuthPortalToggle', {
      userId,
      userType,
      requestType,
      ...(password && { password }),
      ...(clientId && { clientId }),
      ...(dlnk && { dlnk }),
    });
  }

  /** Signs an internal staff member in. */
  getSessionTokenGenerated(email: string, password: string, iEmployee: string, clientId?: string) {
    return this.backOffice.plain<{ JSONOUT: SignInProfile } | null>('getSessionTokenGenerated', {
      JSONIN: { email, password, iEmployee, clientId },
    });
  }

  /** Signs an internal staff member in as the user. */
  getSessionTokenClientJoin(userId: string, clientId: string) {
    return this.backOffice.plain<{ JSONOUT: SignInProfile }>('getSessionTokenClientJoin', {
      JSONIN: { userId, clientId },
    });
  }

  serviceCall_UPDATE_userWidgetpreferences(userWidgetPreferences: {
    cswDashboard?: unknown[];
    eswDashboard?: unknown[];
  }) {
    return this.backOffice.envelope('serviceCall_UPDATE_userWidgetpreferences', {
      userWidgetPreferences,
    });
  }

  setLanguagePreference(preferredLanguage: 'ENG' | 'SPA') {
    return this.backOffice.envelope('setLanguagePreference', { preferredLanguage });
  }
}

/** What the sign-in page sets once, when it opens. */
const ofSignInPage: unknown[] = [sessionFields.UserBrowserFingerPrint, sessionFields.InternalLogin];
