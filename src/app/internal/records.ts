/** What our staff find, as it travels. */

export interface InternalClient {
  clientId: string;
  clientName: string;
  clientStatus: string;
  clientType: string;
}

export interface WebUser {
  /** What the user signs in with; "" for an employee without a web user. */
  userId: string;
  userName: string;
  employeeId: string;
  employeeName: string;
  employeeStatus: string;
  /** The name of the web template. */
  userTemplate: string;
  clientId: string;
  clientName: string;
  clientStatus: string;
  clientXANPlatform: string;
  registeredWebStatus: string;
}

/** What one user may see and do. */
export interface SecurityRecord {
  userRole?: string;
  userId: string;
  userName: string;
  userTemplate: string;
  userEmail: string;
  /** "" when the user is no employee. */
  userEmployeeId: string;
  userEmployeeName: string;
  userEmployeeActive: boolean;
  showPayRate: boolean;
  clientJoinUsers?: Entry[];
  /** "Allow" or "Disallow": what the restricted lists mean. */
  restrictionType: string;
  restrictedDepartments?: Entry[];
  restrictedDivisions?: Entry[];
  restrictedLocations?: Entry[];
  restrictedShifts?: Entry[];
  restrictedPayGroups?: Entry[];
  restrictedPayMethods?: Entry[];
  restrictedWorkGroups?: Entry[];
  menuAccess?: { menuName: string; menuCode: string; access: boolean }[];
}

export type Entry = Record<string, string>;
