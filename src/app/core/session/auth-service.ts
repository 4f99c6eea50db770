import { inject, Injectable, signal } from '@angular/core';
import { Subject } from 'rxjs';
import { ONBOARDING_MENU_TEMPLATE } from '../access/onboarding';
import { BackOffice } from '../back-office/back-office';
import { settings } from '../settings';
import { ownFields, type BrowserType } from './session-fields';
import { SessionRecord } from './session-record';
import type { SignInProfile, SignInReply, UserType } from './sign-in-profile';

/**
 * The session of the signed-in user. The record itself (`getUserType`, `setUserType` and the many
 * others) is a table in `session-fields.ts`; here is what follows a rule of its own.
 */
@Injectable({ providedIn: 'root' })
export class AuthService extends SessionRecord {
  private readonly backOffice = inject(BackOffice);

  /** Address to open after the next sign-in. */
  redirectUrl = '';
  firstTimeLogin = false;
  /** User id of the internal staff member. */
  username = '';
  /** The open idle dialog. */
  actionModalHandle: { close(result?: unknown): void } | null = null;

  /** Employees changed in the timesheet grid and not saved; while there are any, leaving asks first. */
  selectedEmployeeData: unknown[] = [];
  payrollErrorEmployeeData: unknown[] = [];
  actionsClientId = '';
  actionsEmployeeId = '';
  readonly leftRailSecurityFlags = {
    isIwouldLike: true,
    isFormsandDocs: true,
    isNews: true,
    isContacts: true,
    carousel: true,
    isGSWFeaturedLinks: false,
    isGSWClientOrientation: false,
  };

  readonly sessionTimeoutModalEvent = new Subject<boolean>();
  readonly stopTimerEvent = new Subject<boolean>();
  readonly resetTimerEvent = new Subject<boolean>();

  private interceptorCounter = 0;
  getNotificationsDataTimeIntervalRef: ReturnType<typeof setInterval> | undefined;
  readonly analyticsNavBarUnReadAnnouncementCount = signal(0);
  analyticsAnnouncementCountResetInterval: ReturnType<typeof setInterval> | undefined;

  constructor() {
    super();
    this.setBrowserType(browserType(navigator.userAgent));
  }

  // --- Session record: fields with a rule of their own

  getToken(): string | null {
    return this.read(ownFields.token);
  }

  isLoggedIn(): boolean {
    return !!this.getToken();
  }

  getClientID(): string | null {
    return this.read(ownFields.clientId);
  }

  setClientId(clientId: string | null): void {
    this.write(ownFields.clientId, clientId);
  }

  getEmployeeID(): string | null {
    return this.read(ownFields.employeeId);
  }

  setEmployeeId(employeeId: string | null | undefined): void {
    this.write(ownFields.employeeId, employeeId);
  }

  /** The client of the employee being shown; the signed-in client when none was chosen. */
  getEmployeeClientId(): string | null {
    return this.read(ownFields.employeeClientId) || this.getClientID();
  }

  setEmployeeClientId(clientId: string | null): void {
    this.write(ownFields.employeeClientId, clientId);
  }

  /** JSON text of `firstName` and `lastName`, or "". */
  getUserFirstNameLastNameObjStr(): string {
    return this.read(ownFields.userName) ?? '';
  }

  setUserFirstNameLastName(firstName: string, lastName: string): void {
    this.write(ownFields.userName, { firstName, lastName });
  }

  /** "Yes" while the client is in onboarding. */
  getIsGswClient(): 'Yes' | 'No' | null {
    return this.read(ownFields.inOnboarding);
  }

  setIsGswClient(menuTemplate: string | undefined): void {
    this.write(ownFields.inOnboarding, menuTemplate === ONBOARDING_MENU_TEMPLATE ? 'Yes' : 'No');
  }

  getClientMfaflag(): boolean {
    return this.read(ownFields.mfaUser);
  }

  setClientMfaFlag(mfaUser: boolean | undefined): void {
    this.write(ownFields.mfaUser, mfaUser);
  }

  getClientApprovalTypesMenuData(): { approvalType: string }[] | null {
    return this.getMenuData()?.clientApprovalTypes ?? null;
  }

  call_removeEmpSearchServiceFlag(): void {
    this.setCSW_EmployeeSearch(null);
  }

  call_removeEmpSearchToggleFlag(): void {
    this.setCSW_EmployeeSearchUserToggleFlag(null);
    this.setCSW_EmployeeSavedUserToggle(null);
  }

  // --- State of this page load

  setFirstTimeLogin(): void {
    this.firstTimeLogin = true;
  }

  getInterceptorCounter(): number {
    return this.interceptorCounter;
  }

  setInterceptorCounter(count: number): void {
    this.interceptorCounter = count;
  }

  clearGetNotificationsTimeIntervalRef(): void {
    clearInterval(this.getNotificationsDataTimeIntervalRef);
    this.getNotificationsDataTimeIntervalRef = undefined;
  }

  // --- Calls that belong to the session

  getSessionTokenExtended(sessionToken: string | null) {
    return this.backOffice.envelope('getSessionTokenExtended', { sessionToken });
  }

  /** The one-time token that partner links carry. */
  getCCAuthToken(sessionToken: string | null) {
    return this.backOffice.form<{ authToken: string }>('getCCAuthToken', { sessionToken });
  }

  /** Switches between client and employee portal, or enters another client company. */
  callWebAuthPortalToggle(
    userId: string,
    sessionToken: string | null,
    userType: UserType,
    password: string | null,
    clientId: string | null,
    requestType: 'TOGGLE' | 'JOIN',
    dlnk?: string | null,
  ) {
    return this.backOffice.plain<SignInReply>('callWebAuthPortalToggle', {
      userId,
      sessionToken,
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
  getSessionTokenClientJoin(userId: string, sessionToken: string | null, clientId: string) {
    return this.backOffice.plain<{ JSONOUT: SignInProfile }>('getSessionTokenClientJoin', {
      JSONIN: { sessionToken, userId, clientId },
    });
  }

  serviceCall_UPDATE_userWidgetpreferences(preferences: {
    sessionToken: string | null;
    userWidgetPreferences: { cswDashboard?: unknown[]; eswDashboard?: unknown[] };
  }) {
    return this.backOffice.envelope('serviceCall_UPDATE_userWidgetpreferences', preferences);
  }

  setLanguagePreference(preference: {
    sessionToken: string | null;
    preferredLanguage: 'ENG' | 'SPA';
  }) {
    return this.backOffice.envelope('setLanguagePreference', preference);
  }

  // --- Dates

  /** -1, 0 or 1; also 1 when a date is missing or outside the years that reports allow. */
  compareNgDates(a: PickedDate | null | undefined, b: PickedDate | null | undefined): -1 | 0 | 1 {
    if (!a?.year || !b?.year) return 1;
    const thisYear = new Date().getFullYear();
    const allowed = ({ year }: PickedDate) =>
      year >= thisYear - settings.reports_MinYrsAllow &&
      year <= thisYear + settings.reports_MaxYrsAllow;
    if (!allowed(a) || !allowed(b)) return 1;
    return order(a.year - b.year || a.month - b.month || a.day - b.day);
  }

  compareNgYears(a: PickedDate | null | undefined, b: PickedDate | null | undefined): -1 | 0 | 1 {
    return a && b ? order(a.year - b.year) : 1;
  }

  getReportsGenDateMMDDYYYY(): string {
    return new Date().toLocaleDateString('en-US', {
      year: 'numeric',
      month: '2-digit',
      day: '2-digit',
    });
  }
}

export interface PickedDate {
  year: number;
  month: number;
  day: number;
}

function order(difference: number): -1 | 0 | 1 {
  return difference > 0 ? 1 : difference < 0 ? -1 : 0;
}

/** Grids and date pickers treat "IE" apart. */
function browserType(userAgent: string): BrowserType {
  if (userAgent.includes('Chrome')) return 'Chrome / Other';
  return userAgent.includes('Firefox') ? 'Firefox' : 'IE';
}
