/** What our staff find, as it travels. */

export const noClient = { clientId: '', clientName: '', clientStatus: '', clientType: '' };
export type InternalClient = typeof noClient;

export const noUser = {
  /** What the user signs in with; "" for an employee without a web user. */
  userId: '',
  userName: '',
  employeeId: '',
  employeeName: '',
  employeeStatus: '',
  /** The name of the web template. */
  userTemplate: '',
  clientId: '',
  clientName: '',
  clientStatus: '',
  clientXANPlatform: '',
  registeredWebStatus: '',
};
export type WebUser = typeof noUser;

/** What one user may see and do. */
export interface SecurityRecord {
  userRole: string;
  userId: string;
  userName: string;
  userTemplate: string;
  userEmail: string;
  /** "" when the user is no employee. */
  userEmployeeId: string;
  userEmployeeName: string;
  /** Flags are null where nobody knows. */
  userEmployeeActive: boolean | null;
  showPayRate: boolean | null;
  clientJoinUsers: Entry[];
  /** "Allow" or "Disallow": what the restricted lists mean. */
  restrictionType: string;
  restrictedDepartments: Entry[];
  restrictedDivisions: Entry[];
  restrictedLocations: Entry[];
  restrictedShifts: Entry[];
  restrictedPayGroups: Entry[];
  restrictedPayMethods: Entry[];
  restrictedWorkGroups: Entry[];
  menuAccess: { menuName: string; menuCode: string; access: boolean }[];
}

export const noSecurity: SecurityRecord = {
  userRole: '',
  userId: '',
  userName: '',
  userTemplate: '',
  userEmail: '',
  userEmployeeId: '',
  userEmployeeName: '',
  userEmployeeActive: null,
  showPayRate: null,
  clientJoinUsers: [],
  restrictionType: '',
  restrictedDepartments: [],
  restrictedDivisions: [],
  restrictedLocations: [],
  restrictedShifts: [],
  restrictedPayGroups: [],
  restrictedPayMethods: [],
  restrictedWorkGroups: [],
  menuAccess: [],
};

export type Entry = Record<string, string>;
