/** "C" client user, "E" employee, "I" internal staff. */
export type UserType = 'C' | 'E' | 'I';

/** Answer of the web-auth sign-in, of a portal switch and of a company join. */
export interface SignInReply {
  errorMsg?: string;
  errorMessage?: string;
  telvaroresponse: SignInProfile;
  pingresponse?: PingResponse;
}

/** What the multi-factor provider says. */
export interface PingResponse {
  status?: string;
  responseInfo?: string;
  sessionId?: string;
  errorMessage?: string;
  mfaEmailVal?: string;
  mfaPhVal?: string;
}

export interface SignInProfile {
  errorMessage?: string;
  validateTogglePassword?: boolean;
  responseProfile: {
    userType: UserType;
    sessionToken: string;
    sessionTimeOutSeconds: number;
    activeSession?: boolean;
    resetPassword?: boolean;
    expiredTempPassword?: boolean;
    verifyAccount?: boolean;
    deepLink?: DeepLinkTarget;
    mobileRequest?: boolean;
    internalUserId?: string;
    svAdmin?: unknown;
    employeeId?: string;
    objectControls?: SsoControl[];
  };
  /** Absent for internal staff, like the client's profile. */
  userProfile?: {
    userId: string;
    userType?: UserType;
    firstName: string;
    lastName: string;
    /** Client users */
    emailAddress?: string;
    /** Employees */
    personalEmailAddress?: string;
    mfaUser?: boolean;
    preferredLanguage?: string;
    userToggleFlag?: boolean;
    employeeProfile?: EmployeeProfile;
    restrictedUser?: boolean;
    userShowPayRates?: boolean;
    adminApprover?: boolean;
    hasWidgetPreferences?: boolean;
    userWidgetPreferences?: WidgetPreferences[];
    availableCswUsers?: PortalUser[];
    currentStatusCode?: string;
    finFitEnabled?: boolean;
  };
  clientProfile?: {
    clientId: string;
    clientDbaName: string;
    clientLegalName: string;
    menuTemplate?: string;
    peoType?: boolean;
    asoType?: boolean;
    processingLocationCode?: string;
    serviceRegionCode?: string;
    clientShowPayRates?: boolean;
    showEmployer401kContribution?: boolean;
    availableTAVendors?: TimeVendor[];
    taTelvaroVendorId?: string;
    taTelvaroVendorUrlShortname?: string;
    bridgeLmsSso?: boolean;
  };
  availableClients?: ClientSummary[];
  userToggleClients?: ClientSummary[];
  menuAccessProfile?: MenuAccessProfile;
  userSecurityProfile?: unknown;
}

export interface SsoControl {
  ssoDisableMenuCode: string;
  ssoDisableMsg: string;
}

export interface DeepLinkTarget {
  deepLink: string;
  clientId?: string | number;
  batchNumber?: string;
  dlUserId?: string;
}

export interface ClientSummary {
  clientId: string;
  clientDbaName: string;
  /** Of the person's account there. */
  userId?: string;
}

export const noClient: ClientSummary = { clientDbaName: '', clientId: '' };

/** The employee record that a client user has as well. */
export interface EmployeeProfile {
  eswUserId: string;
  employeeId: string;
  employee1099?: boolean;
  availableClients?: ClientSummary[];
}

/** A client-portal user of an employee. */
export interface PortalUser extends ClientSummary {
  cswUserId: string;
}

export interface TimeVendor {
  taVendorId: string;
  [member: string]: unknown;
}

/** References of the dashboard widgets in the order that the user chose. */
export interface WidgetPreferences {
  cswDashboard?: unknown[];
  eswDashboard?: unknown[];
}

/** What the user may see and open. */
export interface MenuAccessProfile {
  menuModuleLayout?: { moduleCode: string; moduleMenuAccessCodes: string[] }[];
  menuAccessServices?: {
    menuAccessCode: string;
    services?: { serviceRoutes: string | string[]; serviceNames?: string | string[] }[];
  }[];
  menuAccessSections?: string[];
  /** Changes that need the client's approval: "PR", "PC", "ST", "TE", "LR". */
  clientApprovalTypes?: { approvalType: string }[];
}

/** What the sign-in page tells the back office about the browser. */
export interface BrowserFingerprint {
  userAgent: string;
  touchSupport: unknown[];
  [member: string]: unknown;
}
