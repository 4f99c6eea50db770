import { allFilled, type Sparse } from '../back-office/filled';
import { byText } from '../ui/text/text-order';
import {
  noClient,
  type BrowserFingerprint,
  type ClientSummary,
  type EmployeeProfile,
  type MenuAccessProfile,
  type PortalUser,
  type SsoControl,
  type TimeVendor,
  type UserType,
  type WidgetPreferences,
} from './sign-in-profile';

/**
 * One value of the session record. `Value` is what its getter gives, `Input` what its setter takes;
 * null means not set.
 */
export interface Field<Value, Input = Value> {
  key: string;
  form: 'text' | 'json';
  fromInput: (input: Input) => unknown;
  fromStored: (stored: unknown) => Value;
  scope: Scope;
  /** Each tab has its own value; a new tab begins with the latest. */
  ofTab?: boolean;
}

/** How long a value stays: until another profile is stored, until log-off, or for good. */
type Scope = 'profile' | 'sign-in' | 'browser';

type Unset = null | undefined;

/** The last change, which was refused or has no answer, or work that had yet to be saved. */
type SessionLoss = 'refused' | 'unanswered' | 'unsaved';

function text<T extends string = string>(key: string): Field<T | null, T | Unset> {
  return {
    key,
    scope: 'profile',
    form: 'text',
    fromInput: same,
    fromStored: (stored) => stored as T | null,
  };
}

/** Some callers still say "true" and "false". */
function flag(key: string): Field<boolean, boolean | string | Unset> {
  return {
    key,
    scope: 'profile',
    form: 'json',
    fromInput: (input) => input === true || input === 'true',
    fromStored: (stored) => stored === true,
  };
}

/** An empty text stands for "none". */
function json<T>(key: string): Field<T | null, T | '' | Unset> {
  return {
    key,
    scope: 'profile',
    form: 'json',
    fromInput: (input) => (input === '' ? null : input),
    fromStored: (stored) => stored as T | null,
  };
}

/** As the back office sent it. */
function sent<T>(key: string) {
  return json<Sparse<T>>(key);
}

/** Set as a value, read as its JSON text. */
function jsonText<T extends object>(key: string): Field<string | null, T | '' | Unset> {
  return {
    key,
    scope: 'profile',
    form: 'text',
    fromInput: (input) => input && JSON.stringify(input),
    fromStored: (stored) => stored as string | null,
  };
}

/** A JSON text of clients, kept in the order in which they are shown. */
function clients(key: string): Field<string | null, string | Unset> {
  return {
    key,
    scope: 'profile',
    form: 'json',
    fromInput: (input) =>
      input &&
      JSON.stringify(
        allFilled(JSON.parse(input), noClient)
          // Some come as numbers.
          .map((client) => ({ ...client, clientId: `${client.clientId}` }))
          .sort(byClient),
      ),
    fromStored: (stored) => stored as string | null,
  };
}

const byName = byText((client: ClientSummary) => client.clientDbaName);
const byId = byText((client: ClientSummary) => client.clientId);

/** The order in which clients are shown. */
export function byClient(a: ClientSummary, b: ClientSummary): number {
  return byName(a, b) || byId(a, b);
}

function until<F extends { scope: Scope }>(scope: Scope, field: F): F {
  return { ...field, scope };
}

function ofTab<F extends { ofTab?: boolean }>(field: F): F {
  return { ...field, ofTab: true };
}

function same<T>(value: T): T {
  return value;
}

/**
 * The session record. `AuthService` gets the methods `setX` and `getX` for each `X` below; the
 * browser keeps the value under the key given.
 */
export const sessionFields = {
  // The session and its user
  UserType: text<UserType>('USER_TYPE'),
  UserIdleTime: json<number>('IDLE_TIME'),
  /** When the user last did something, in whichever tab. */
  LastActivity: until('sign-in', json<number>('LAST_ACTIVITY')),
  UserUniqueToken: until('sign-in', text('USER_UNIQUE_TOKEN')),
  LoggedInName: text('LOGGED_IN'),
  LoggedInUser: text('LOGGED_IN_USER'),
  ExternalLoggedInUser: text('EXTERNAL_LOGGED_IN_USER'),
  UserFullName: text('userFullName'),
  UserEmailAddress: text('userEmailAddress'),
  MenuData: sent<MenuAccessProfile>('menuInfo'),
  SecurityDetails: text('SECURITY_DETAILS'),
  RestrictedUser: flag('RESTRICTED_USER'),
  AdminApprovalFlag: flag('ADMIN_APPROVAL_FLAG'),
  Language: text('PREFERRED_LANGUAGE'),
  UserBrowserFingerPrint: until(
    'sign-in',
    jsonText<BrowserFingerprint>('USER_BROWSER_FINGERPRINT'),
  ),
  DeepLinkValue: until('sign-in', text('DEEP_LINK_UPON_LOGIN')),
  LoginPageSessionExpireErrorMessage: until(
    'browser',
    text('LOGIN_PAGE_SESSION_EXPIRE_ERROR_MESSAGE'),
  ),
  /** What the end of the session cost its user. */
  SessionLoss: until('browser', text<SessionLoss>('SESSION_LOSS')),

  // Internal staff
  InternalLogin: until('sign-in', text('INTERNAL_LOGIN')),
  InternalAdminUserMenuCodesObj: until('sign-in', json<unknown>('INTERNAL_LOGIN_ADMIN_MENU_CODES')),

  // The client
  AvailableClients: clients('AVAILABLE_CLIENTS'),
  UserToggleAvailableClients: clients('USER_TOGGLE_AVAILABLE_CLIENTS'),
  ClientDbaName: text('clientDbaName'),
  ClientLegalName: text('clientLegalName'),
  ClientTypePeo: flag('CLIENT_TYPE_PEO'),
  ClientTypeAso: flag('CLIENT_TYPE_ASO'),
  ClientProcessingLocation: text('CLIENT_PROCESSING_LOCATION'),
  ClientRegionCode: text('CLIENT_REGION_CODE'),
  ShowPayRate: flag('SHOW_PAY_RATE'),
  '401kContribution': flag('SHOW_401K_CONTRIBUTION'),
  TAVendorDetails: sent<TimeVendor[]>('TIME_VENDOR_DETAILS'),
  TAVendorUrlShortName: text('TIME_VENDOR_URL_SHORT_NAME'),
  BridgeLMSSSOFlag: flag('BRIDGE_LMS_SSO_FLAG'),

  // The user's other portal, and the employee's own record
  CswLoggedInUserEmployeeProfileObj: sent<EmployeeProfile>('CSW_LOGGED_IN_EMP_PROFILE'),
  EswAvailableClientUsersObj: sent<PortalUser[]>('ESW_AVAIL_CLIENT_USERS'),
  Employee1099: flag('CLIENT_TYPE_1099'),
  EmployeeCurrentStatusCode: text('ESW_CURR_EMP_STATUS_CODE'),
  ControlObjectsForSSO_Arr: sent<SsoControl[]>('CONTROL_OBJECTS_SSO_ARR'),
  ESWFinFitEnabledFlag: flag('ESW_FINFIT_ENABLED'),

  // Dashboards
  HasUserWidgetPreferencesBool: flag('USER_WIDGET_PREFERENCES_BOOL'),
  UserWidgetPreferencesArr: sent<WidgetPreferences[]>('USER_WIDGET_PREFERENCES_ARR'),
  CurrentUserDocFormStatus: flag('IS_USER_DOCSIN'),
  ESW_paperlessW2Prompt_DoNotShowForSession: until(
    'sign-in',
    flag('EMP_PAPERLESS_W2_NOTSHOW_PROMPT_SESSION'),
  ),
  ESW_paperlessW2Prompt_DoNotShow: until(
    'browser',
    json<{ userId: string; notShow: true }[]>('EMP_PAPERLESS_W2_NOTSHOW_PROMPT'),
  ),

  // What the client portal is working on
  EmployeeNameandId: ofTab(text('EMPLOYEE_NAME_ID')),
  SelectedEmployeeDetailsObj: ofTab(json<SelectedEmployee>('SEL_EMP_DET')),
  Emp_FN_LN_DOB: jsonText<EmployeeIdentity>('EMP_FN_LN_DOB'),
  CSW_EmployeeSearchUserToggleFlag: flag('CSW_EMP_SEARCH_TOGGLE_FLAG'),
  CSW_EmployeeSavedUserToggle: json<boolean>('CSW_EMP_SEARCH_SAVED_TOGGLE'),
  CSW_EmployeeRegistrationFlag: ofTab(flag('CSW_EMP_ESW_REG_FLAG')),
  SelectedPayrollApprovalBatchNum: ofTab(text('SELECTED_PAYROLL_APPROVAL_BATCH')),
};

/** Fields whose methods `AuthService` writes out, since they follow a rule of their own. */
export const ownFields = {
  token: text('ID_TOKEN'),
  expiresAt: json<string>('EXPIRES_AT'),
  signInComplete: flag('SIGN_IN_COMPLETE'),
  clientId: text('CLIENT_ID'),
  employeeId: text('EMPLOYEE_ID'),
  employeeClientId: ofTab(text('EMP_CLIENT_ID')),
  userName: jsonText<{ firstName: string; lastName: string }>('USER_FNAME_LNAME'),
  inOnboarding: text<'Yes' | 'No'>('isGswClient'),
  mfaUser: flag('CLIENT_MFA_FLAG'),
  timeVendorId: json<string>('TIME_VENDOR_ID'),
};

export const recordFields = [...Object.values(sessionFields), ...Object.values(ownFields)];

export interface SelectedEmployee {
  employeeId: string;
  clientId: string;
  firstName: string;
  lastName: string;
  titleDescription: string;
}

export interface EmployeeIdentity {
  birthDate: string;
  firstName: string;
  middleName: string;
  lastName: string;
}

type Fields = typeof sessionFields;

export type Getter<Name extends keyof Fields> = () => ReturnType<Fields[Name]['fromStored']>;
export type Setter<Name extends keyof Fields> = (
  value: Parameters<Fields[Name]['fromInput']>[0],
) => void;

export type SessionMethods = { [Name in keyof Fields as `get${Name}`]: Getter<Name> } & {
  [Name in keyof Fields as `set${Name}`]: Setter<Name>;
};
