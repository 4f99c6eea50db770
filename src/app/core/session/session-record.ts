/*
 * Reads and writes session fields by the rules that each field carries: its key, its text or JSON
 * form, its conversions and whether the tab has a copy of its own. A getter of `SessionAccessors`
 * leads to `SessionRecord.read`, which notes a counter signal for the key, takes the raw text from
 * storage and converts it. A setter leads to `write`, which stores the text and raises that
 * counter if the value is new. The values live in browser storage alone; the counters only make
 * computed signals read again. The loop at the end adds the generated accessors as the module
 * loads, before an instance can need them.
 */
import { inject, Service, signal, type WritableSignal } from '@angular/core';
import { ONBOARDING_MENU_TEMPLATE } from '../access/onboarding';
import { allFilled } from '../back-office/filled';
import { removeCookie, setCookie } from '../storage/cookies';
import { LocalStorageService } from '../storage/local-storage-service';
import {
  ownFields,
  recordFields,
  sessionFields,
  type Field,
  type Getter,
  type SessionMethods,
  type Setter,
} from './session-fields';

/**
 * The record of the session, encrypted in the browser's storage. Screens ask `AuthService`; this is for
 * what `AuthService` itself is built on.
 *
 * Each field is a signal for what this tab changes. What another tab changed is found when the field is
 * read again, but announces itself to nobody: this tab goes on showing its own session.
 */
@Service()
export class SessionRecord {
  private readonly localStorageService = inject(LocalStorageService);
  /** How often this tab changed a field, by key. */
  private readonly changes = new Map<string, WritableSignal<number>>();

  /** Set once the page is about to be loaded anew: what it shows of the session stays until then. */
  isLeft = false;

  /** A new tab takes over what the latest one works on; from then on it has its own, or none. */
  beginTab(): void {
    // The raw text is copied as it stands, without decoding. Where no latest value exists, what
    // the tab's session storage holds is left alone.
    for (const { key, ofTab } of recordFields) {
      const latest = ofTab && localStorage.getItem(key);
      if (latest) sessionStorage.setItem(key, latest);
    }
  }

  /**
   * Goes to storage at each call and keeps no copy, so a plain call also finds what another tab
   * wrote. A computed signal runs again only when the counter of this key goes up.
   */
  read<Value>(field: Field<Value, never>): Value {
    // The number is thrown away: the call is there to make a surrounding computed signal or effect
    // depend on this field. Without it, screens would not follow a later `write`.
    this.changesOf(field)();
    const { localStorageService: storage } = this;
    return field.fromStored(
      field.form === 'text'
        ? storage.getLocalStorage(field.key, stored(field))
        : storage.getJSONLocalStorage(field.key, stored(field)),
    );
  }

  /** Nothing (null, undefined) removes the key. */
  write<Input>(field: Field<unknown, Input>, input: Input): void {
    // The field's own conversion comes first, so it decides what counts as nothing: null given to
    // a flag becomes false and is stored, while an empty text given to a `json` field becomes null
    // and removes the key.
    const value = field.fromInput(input) ?? null;
    if (value === null) return this.remove(field);
    // Text loses its outer blanks: " AB " is stored as "AB". A list of clients is JSON text
    // already and is encoded once more, so that reading gives back a text, not an array.
    const text = field.form === 'text' ? `${value}`.trim() : JSON.stringify(value);
    // Must come before the new text is stored, or the comparison would find the new value on both
    // sides. Setting the same value twice therefore announces one change.
    const isNew = this.localStorageService.getLocalStorage(field.key, stored(field)) !== text;
    this.localStorageService.setLocalStorage(field.key, text);
    // The tab's copy is taken from what the line above has just put under the same key, so both
    // storages hold the same raw text. `read` looks at the tab's copy, a new tab at the other one.
    if (field.ofTab) sessionStorage.setItem(field.key, localStorage.getItem(field.key)!);
    if (isNew) this.announce(field);
  }

  /**
   * A tab's field leaves both storages, so a tab opened later finds no latest value to begin with.
   * Other open tabs keep their own copies.
   */
  remove(field: Field<unknown, never>): void {
    // Asked before the removal, since afterwards there is nothing left to tell. Removing a field
    // that is not set announces nothing.
    const isNew = stored(field) !== null;
    localStorage.removeItem(field.key);
    sessionStorage.removeItem(field.key);
    if (isNew) this.announce(field);
  }

  private announce(field: Field<unknown, never>): void {
    // Once the page is being left, changes still reach storage, but computed signals keep their
    // last results. A fresh `read` gives the new value even then.
    if (!this.isLeft) this.changesOf(field).update((count) => count + 1);
  }

  /**
   * Makes the counter when a key is first read or changed. Reader and writer must get the same
   * signal, hence the map: a second one for the same key would leave earlier readers without news.
   */
  private changesOf({ key }: Field<unknown, never>): WritableSignal<number> {
    const count = this.changes.get(key) ?? signal(0);
    this.changes.set(key, count);
    return count;
  }
}

/**
 * The raw text as the browser holds it, or null when the key is missing. For a tab's field only
 * session storage counts, even if local storage has a later value from another tab.
 */
function stored({ key, ofTab }: Field<unknown, never>): string | null {
  return (ofTab ? sessionStorage : localStorage).getItem(key);
}

/**
 * What the session's record holds: `getX` and `setX` for each field of `sessionFields`, declared here so that
 * editors lead to them, then those with a rule of their own.
 */
export class SessionAccessors implements SessionMethods {
  /**
   * `declare` only tells the type and creates no property. A real class field could be set to
   * undefined on each instance and so hide the method of the same name on the prototype.
   */
  declare getUserType: Getter<'UserType'>;
  declare setUserType: Setter<'UserType'>;
  declare getUserIdleTime: Getter<'UserIdleTime'>;
  declare setUserIdleTime: Setter<'UserIdleTime'>;
  declare getLastActivity: Getter<'LastActivity'>;
  declare setLastActivity: Setter<'LastActivity'>;
  declare getUserUniqueToken: Getter<'UserUniqueToken'>;
  declare setUserUniqueToken: Setter<'UserUniqueToken'>;
  declare getLoggedInName: Getter<'LoggedInName'>;
  declare setLoggedInName: Setter<'LoggedInName'>;
  declare getLoggedInUser: Getter<'LoggedInUser'>;
  declare setLoggedInUser: Setter<'LoggedInUser'>;
  declare getExternalLoggedInUser: Getter<'ExternalLoggedInUser'>;
  declare setExternalLoggedInUser: Setter<'ExternalLoggedInUser'>;
  declare getUserFullName: Getter<'UserFullName'>;
  declare setUserFullName: Setter<'UserFullName'>;
  declare getUserEmailAddress: Getter<'UserEmailAddress'>;
  declare setUserEmailAddress: Setter<'UserEmailAddress'>;
  declare getMenuData: Getter<'MenuData'>;
  declare setMenuData: Setter<'MenuData'>;
  declare getSecurityDetails: Getter<'SecurityDetails'>;
  declare setSecurityDetails: Setter<'SecurityDetails'>;
  declare getRestrictedUser: Getter<'RestrictedUser'>;
  declare setRestrictedUser: Setter<'RestrictedUser'>;
  declare getAdminApprovalFlag: Getter<'AdminApprovalFlag'>;
  declare setAdminApprovalFlag: Setter<'AdminApprovalFlag'>;
  declare getLanguage: Getter<'Language'>;
  declare setLanguage: Setter<'Language'>;
  declare getUserBrowserFingerPrint: Getter<'UserBrowserFingerPrint'>;
  declare setUserBrowserFingerPrint: Setter<'UserBrowserFingerPrint'>;
  declare getDeepLinkValue: Getter<'DeepLinkValue'>;
  declare setDeepLinkValue: Setter<'DeepLinkValue'>;
  declare getLoginPageSessionExpireErrorMessage: Getter<'LoginPageSessionExpireErrorMessage'>;
  declare setLoginPageSessionExpireErrorMessage: Setter<'LoginPageSessionExpireErrorMessage'>;
  declare getSessionLoss: Getter<'SessionLoss'>;
  declare setSessionLoss: Setter<'SessionLoss'>;
  declare getInternalLogin: Getter<'InternalLogin'>;
  declare setInternalLogin: Setter<'InternalLogin'>;
  declare getInternalAdminUserMenuCodesObj: Getter<'InternalAdminUserMenuCodesObj'>;
  declare setInternalAdminUserMenuCodesObj: Setter<'InternalAdminUserMenuCodesObj'>;
  declare getAvailableClients: Getter<'AvailableClients'>;
  declare setAvailableClients: Setter<'AvailableClients'>;
  declare getUserToggleAvailableClients: Getter<'UserToggleAvailableClients'>;
  declare setUserToggleAvailableClients: Setter<'UserToggleAvailableClients'>;
  declare getClientDbaName: Getter<'ClientDbaName'>;
  declare setClientDbaName: Setter<'ClientDbaName'>;
  declare getClientLegalName: Getter<'ClientLegalName'>;
  declare setClientLegalName: Setter<'ClientLegalName'>;
  declare getClientTypePeo: Getter<'ClientTypePeo'>;
  declare setClientTypePeo: Setter<'ClientTypePeo'>;
  declare getClientTypeAso: Getter<'ClientTypeAso'>;
  declare setClientTypeAso: Setter<'ClientTypeAso'>;
  declare getClientProcessingLocation: Getter<'ClientProcessingLocation'>;
  declare setClientProcessingLocation: Setter<'ClientProcessingLocation'>;
  declare getClientRegionCode: Getter<'ClientRegionCode'>;
  declare setClientRegionCode: Setter<'ClientRegionCode'>;
  declare getShowPayRate: Getter<'ShowPayRate'>;
  declare setShowPayRate: Setter<'ShowPayRate'>;
  declare get401kContribution: Getter<'401kContribution'>;
  declare set401kContribution: Setter<'401kContribution'>;
  declare getTAVendorDetails: Getter<'TAVendorDetails'>;
  declare setTAVendorDetails: Setter<'TAVendorDetails'>;
  declare getTAVendorUrlShortName: Getter<'TAVendorUrlShortName'>;
  declare setTAVendorUrlShortName: Setter<'TAVendorUrlShortName'>;
  declare getBridgeLMSSSOFlag: Getter<'BridgeLMSSSOFlag'>;
  declare setBridgeLMSSSOFlag: Setter<'BridgeLMSSSOFlag'>;
  declare getCswLoggedInUserEmployeeProfileObj: Getter<'CswLoggedInUserEmployeeProfileObj'>;
  declare setCswLoggedInUserEmployeeProfileObj: Setter<'CswLoggedInUserEmployeeProfileObj'>;
  declare getEswAvailableClientUsersObj: Getter<'EswAvailableClientUsersObj'>;
  declare setEswAvailableClientUsersObj: Setter<'EswAvailableClientUsersObj'>;
  declare getEmployee1099: Getter<'Employee1099'>;
  declare setEmployee1099: Setter<'Employee1099'>;
  declare getEmployeeCurrentStatusCode: Getter<'EmployeeCurrentStatusCode'>;
  declare setEmployeeCurrentStatusCode: Setter<'EmployeeCurrentStatusCode'>;
  declare getControlObjectsForSSO_Arr: Getter<'ControlObjectsForSSO_Arr'>;
  declare setControlObjectsForSSO_Arr: Setter<'ControlObjectsForSSO_Arr'>;
  declare getESWFinFitEnabledFlag: Getter<'ESWFinFitEnabledFlag'>;
  declare setESWFinFitEnabledFlag: Setter<'ESWFinFitEnabledFlag'>;
  declare getHasUserWidgetPreferencesBool: Getter<'HasUserWidgetPreferencesBool'>;
  declare setHasUserWidgetPreferencesBool: Setter<'HasUserWidgetPreferencesBool'>;
  declare getUserWidgetPreferencesArr: Getter<'UserWidgetPreferencesArr'>;
  declare setUserWidgetPreferencesArr: Setter<'UserWidgetPreferencesArr'>;
  declare getCurrentUserDocFormStatus: Getter<'CurrentUserDocFormStatus'>;
  declare setCurrentUserDocFormStatus: Setter<'CurrentUserDocFormStatus'>;
  declare getESW_paperlessW2Prompt_DoNotShowForSession: Getter<'ESW_paperlessW2Prompt_DoNotShowForSession'>;
  declare setESW_paperlessW2Prompt_DoNotShowForSession: Setter<'ESW_paperlessW2Prompt_DoNotShowForSession'>;
  declare getESW_paperlessW2Prompt_DoNotShow: Getter<'ESW_paperlessW2Prompt_DoNotShow'>;
  declare setESW_paperlessW2Prompt_DoNotShow: Setter<'ESW_paperlessW2Prompt_DoNotShow'>;
  declare getEmployeeNameandId: Getter<'EmployeeNameandId'>;
  declare setEmployeeNameandId: Setter<'EmployeeNameandId'>;
  declare getSelectedEmployeeDetailsObj: Getter<'SelectedEmployeeDetailsObj'>;
  declare setSelectedEmployeeDetailsObj: Setter<'SelectedEmployeeDetailsObj'>;
  declare getEmp_FN_LN_DOB: Getter<'Emp_FN_LN_DOB'>;
  declare setEmp_FN_LN_DOB: Setter<'Emp_FN_LN_DOB'>;
  declare getCSW_EmployeeSearchUserToggleFlag: Getter<'CSW_EmployeeSearchUserToggleFlag'>;
  declare setCSW_EmployeeSearchUserToggleFlag: Setter<'CSW_EmployeeSearchUserToggleFlag'>;
  declare getCSW_EmployeeSavedUserToggle: Getter<'CSW_EmployeeSavedUserToggle'>;
  declare setCSW_EmployeeSavedUserToggle: Setter<'CSW_EmployeeSavedUserToggle'>;
  declare getCSW_EmployeeRegistrationFlag: Getter<'CSW_EmployeeRegistrationFlag'>;
  declare setCSW_EmployeeRegistrationFlag: Setter<'CSW_EmployeeRegistrationFlag'>;
  declare getSelectedPayrollApprovalBatchNum: Getter<'SelectedPayrollApprovalBatchNum'>;
  declare setSelectedPayrollApprovalBatchNum: Setter<'SelectedPayrollApprovalBatchNum'>;

  /**
   * Injected as the instance is built, so a subclass has to be created by Angular or within an
   * injection context.
   */
  protected readonly record = inject(SessionRecord);

  /**
   * Setters here, written out or generated, all store through this method, so a subclass that
   * overrides it sees each of those writes.
   */
  protected write<Input>(field: Field<unknown, Input>, input: Input): void {
    this.record.write(field, input);
  }

  // --- Fields with a rule of their own

  getToken(): string | null {
    return this.record.read(ownFields.token);
  }

  /** Whether there is a session, be it one that still waits for a passcode, a password or a consent. */
  isLoggedIn(): boolean {
    return !!this.getToken();
  }

  /**
   * A flag that is still stored without a token does not count. As long as there is no token the
   * flag is not even read; a computed signal then waits for the token alone.
   */
  isSignInComplete(): boolean {
    return this.isLoggedIn() && this.record.read(ownFields.signInComplete);
  }

  getClientID(): string | null {
    return this.record.read(ownFields.clientId);
  }

  /**
   * Null or undefined removes the client, after which `getEmployeeClientId` has nothing to fall
   * back on.
   */
  setClientId(clientId: string | null | undefined): void {
    this.write(ownFields.clientId, clientId);
  }

  getEmployeeID(): string | null {
    return this.record.read(ownFields.employeeId);
  }

  setEmployeeId(employeeId: string | null | undefined): void {
    this.write(ownFields.employeeId, employeeId);
  }

  /** The client of the employee being shown; the signed-in client when none was chosen. */
  getEmployeeClientId(): string | null {
    // `||` also passes over an empty text, not just null. The first value belongs to this tab, the
    // second is shared by all tabs.
    return this.record.read(ownFields.employeeClientId) || this.getClientID();
  }

  setEmployeeClientId(clientId: string | null): void {
    this.write(ownFields.employeeClientId, clientId);
  }

  /** JSON text of `firstName` and `lastName`, or "". */
  getUserFirstNameLastNameObjStr(): string {
    // The field has the form of text, so the stored JSON comes back unparsed: the caller has to
    // parse it, and to check for "" first.
    return this.record.read(ownFields.userName) ?? '';
  }

  /**
   * Both names are stored as one value, so neither can be changed without giving the other.
   */
  setUserFirstNameLastName(firstName: string, lastName: string): void {
    this.write(ownFields.userName, { firstName, lastName });
  }

  /** "Yes" while the client is in onboarding. */
  getIsGswClient(): 'Yes' | 'No' | null {
    return this.record.read(ownFields.inOnboarding);
  }

  /**
   * Any other template, and a missing one too, is stored as "No". The getter gives null only while
   * nothing is stored.
   */
  setIsGswClient(menuTemplate: string | null | undefined): void {
    this.write(ownFields.inOnboarding, menuTemplate === ONBOARDING_MENU_TEMPLATE ? 'Yes' : 'No');
  }

  getClientMfaflag(): boolean {
    return this.record.read(ownFields.mfaUser);
  }

  /**
   * Null and undefined are stored as false, so this call does not remove the key.
   */
  setClientMfaFlag(mfaUser: boolean | null | undefined): void {
    this.write(ownFields.mfaUser, mfaUser);
  }

  /** One vendor's sign-on reads the session token from a cookie. */
  setTAVendorId(vendorId: string): void {
    this.write(ownFields.timeVendorId, vendorId);
    // Goes first for whichever vendor comes, so that no cookie is left over from the one before.
    removeCookie('SVSessionID');
    if (vendorId === 'ccmr1') {
      // Copies the token as it is at this moment: the token has to be stored earlier, and a later
      // one does not reach the cookie until this method runs again.
      setCookie('SVSessionID', this.getToken() ?? '');
    }
  }

  /**
   * Without stored menu data `allFilled` is given undefined. The menu is read through the record,
   * so a computed signal that calls this follows its changes.
   */
  getClientApprovalTypesMenuData(): { approvalType: string }[] {
    return allFilled(this.getMenuData()?.clientApprovalTypes, { approvalType: '' });
  }
}

// Puts two methods on the prototype for each entry: `UserType` becomes `getUserType` and
// `setUserType`, both working on the key USER_TYPE. A new field needs its two `declare` lines
// above as well, or `implements SessionMethods` no longer compiles.
for (const [name, field] of Object.entries(sessionFields) as [string, Field<unknown, unknown>][]) {
  Object.assign(SessionAccessors.prototype, {
    // An ordinary method, not an arrow function, since `this` must be the instance it is called
    // on; passed on by itself, it would lose the record.
    [`get${name}`](this: SessionAccessors) {
      // The brackets let code outside the class reach a protected member, with its type still
      // checked.
      return this['record'].read(field);
    },
    [`set${name}`](this: SessionAccessors, value: unknown) {
      this['write'](field, value);
    },
  });
}
