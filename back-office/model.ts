/** A code table entry of a client company. */
export interface Code {
  code: string;
  description: string;
}

/** Codes that the client keeps itself. A retired one is no longer on offer; who has it keeps it. */
export interface Division extends Code {
  glSegmentCode1: string;
  obsolete: boolean;
}

export interface Department extends Code {
  perDiem: string | null;
  glSegmentCode1: string;
  glSegmentCode2: string;
  obsolete: boolean;
}

export interface PayCode extends Code {
  obsolete?: boolean;
}

export interface Project extends Code {
  certifiedPayroll: boolean;
  projectLocation: string;
  projectContractNumber: string;
  obsolete: boolean;
}

export interface Address {
  address1: string;
  address2: string;
  unitNumber: string;
  city: string;
  stateCode: string;
  zip: string;
  zip4: string;
}

/** A company that the provider serves. */
export interface Client {
  clientId: string;
  dbaName: string;
  legalName: string;
  /** Companies of one owner; their users change between them without a new sign-in. */
  group: string;
  type: 'PEO' | 'ASO';
  /** Federal number of the employer. Joined companies may share one. */
  fein: string;
  /** Where the company itself is; others are at their first worksite. */
  office?: Omit<Address, 'unitNumber' | 'zip4'> & { telephone: string };
  inOnboarding: boolean;
  /** Employees prove themselves with a passcode. */
  multiFactor: boolean;
  /** The changes of employees that somebody approves before they are made. */
  approvalTypes: string[];
  /** A media type and the picture in Base64. */
  logo?: { logoType: string; data: string };
  timeVendor?: { id: string; name: string; shortName: string };
  divisions: Division[];
  departments: Department[];
  worksites: Worksite[];
  projects: Project[];
  shifts: Code[];
  jobs: Job[];
  payGroups: Code[];
  payCodes: PayCode[];
  deductionCodes: Code[];
  benefitGroups: Code[];
  leavingReasons: LeavingReason[];
  events: Code[];
  properties: Code[];
  skills: Code[];
}

interface LeavingReason extends Code {
  /** The employee wanted it. */
  voluntary: boolean;
}

export interface Worksite extends Code, Address {}

export interface Job extends Code {
  workersCompClass: string;
  /** Usual hourly pay, from and to. */
  pay: [number, number];
  obsolete: boolean;
}

/** Someone's employment at one client. Whoever works for two clients has two of these. */
export interface Employee {
  employeeId: string;
  clientId: string;
  personal: Personal;
  homeAddress: Address & { paperlessW2: boolean };
  mailingAddress: Address & { isSameAsHomeAddress: boolean };
  w2Address: Address & { isSameAsHomeAddress: boolean };
  emergencyContact: { name: string; relationship: string; phone: string };
  other: Record<string, string>;
  unsubscribe: { unsubscribeFlag: boolean };
  employment: Employment;
  compensation: Compensation;
  tax: Tax;
  deposits: Deposit[];
  stubs: { unEnrollDirectDeposit: boolean };
  /** A change of job on a later day. */
  pendingJob?: { jobCode: string; jobDate: string };
}

/** One line of the pay history, as it travels. */
export interface PayChange {
  reason: string;
  effectiveDate: string;
  rateOfPayBefore: string;
  payPerBefore: string;
  rateOfPay: string;
  payPer: string;
  standardHoursBefore: string;
  standardHours: string;
  changePercent: string;
  changeAmount: string;
}

/** All dates are "MM/DD/YYYY" texts, "" when there is none. */
export interface Personal {
  firstName: string;
  middleName: string;
  lastName: string;
  nickName: string;
  birthDate: string;
  ssn: string;
  gender: string;
  ethnicity: string;
  maritalStatus: string;
  /** Home */
  phone1: string;
  /** Mobile */
  phone2: string;
  email: string;
  workEmail: string;
}

export interface Employment {
  statusCode: string;
  statusDate: string;
  typeCode: string;
  typeDate: string;
  jobCode: string;
  jobDate: string;
  divisionCode: string;
  departmentCode: string;
  worksiteCode: string;
  projectCode: string;
  shiftCode: string;
  supervisorId: string;
  originalHireDate: string;
  lastHireDate: string;
  terminationReason: string;
  rehireOkay: '' | 'Y' | 'N';
  benefitGroupCode: string;
  employeeNumber: string;
  clockNumber: string;
}

export interface Compensation {
  payMethodCode: 'H' | 'S';
  /** Dollars an hour. */
  payRate: number;
  /** Hours of a pay period. */
  standardHours: number;
  /** Hours that a timesheet starts with. */
  timeSheetHours: number;
  payGroup: string;
  lastReviewDate: string;
  nextPayReview: string;
  nextPerformanceReview: string;
}

export interface Tax {
  federal: {
    filingStatusCode: string;
    w4FiledYear: string;
    multiJob: boolean;
    dependants: number;
    otherIncome: number;
    deductions: number;
    /** Exemptions of the form before 2020. */
    exemptions: number;
    ficaExempt: boolean;
  };
  states: { stateCode: string; filingStatusCode: string; allowance: number }[];
  i9: { completed: boolean; documentNumber: string; document: string; renewDate: string };
}

/** One line of an employee's direct deposit, in the order in which pay is split. */
export interface Deposit {
  transitNumber: string;
  accountNumber: string;
  /** "C" checking, "S" saving, "D" the payroll card */
  bankAccountTypeCode: string;
  /** "F" fixed amount, "P" percentage, "B" the balance */
  depositMethodCode: string;
  depositAmount: string;
  depositLimit: string;
  depositLineStatusCode: string;
}

/**
 * Someone's way into one portal. A client user's account belongs to one client, an employee's to all
 * clients that employ them; `person` ties the accounts of one person together.
 */
export interface Account {
  userId: string;
  person: string;
  /** "C" client user, "E" employee, "I" internal staff. */
  userType: 'C' | 'E' | 'I';
  firstName: string;
  lastName: string;
  emailAddress: string;
  password: string;
  /** Set while the password is one that was sent: when it stops working. */
  temporaryPasswordEnds?: number;
  /** Entering from the person's other portal needs this account's password. */
  askPasswordOnToggle: boolean;
  wrongPasswords: number;
  emailConfirmed: boolean;
  multiFactor: boolean;
  /** Where passcodes go, once paired. */
  device?: { emailAddress: string; mobilePhone: string };
  /** The provider has forgotten the device; the back office still has it on file. */
  isDeviceCleared?: boolean;
  /** Registered, but the device is still to be paired: that is done without a session. */
  awaitsDevice?: boolean;
  /** The user's browser is trusted: no passcode for now. */
  trusted: boolean;
  idleSeconds: number;
  /** Where the user works: one client for a client user, the employers of an employee. */
  clientIds: string[];
  /** An employee's record at each client. */
  employeeIds: Record<string, string>;
  rights: 'all' | 'few';
  hidesPayRates?: boolean;
  /** Leads others, and decides about their time off. */
  supervises?: boolean;
  /** Nobody is on file to whom they report. */
  unsupervised?: boolean;
  getsPaperW2?: boolean;
  /** The right that leads to a time vendor: the usual one unless named here. */
  timeVendorCode?: string;
  /** Two garnishments are taken from the pay. */
  isGarnished?: boolean;
  /** A client user whom the company pays as a contractor. */
  isContractor?: boolean;
  adminCodes: string[];
  preferredLanguage: 'ENG' | 'SPA';
  /** Order of the dashboard widgets, as the portal saved it. */
  widgetPreferences?: object;
  notifications: Notification[];
}

export interface Notification {
  userMessageId: string;
  messageSubject: string;
  messageFromId: string;
  messageSentDate: string;
  messageSentTime: string;
  messageBodyHtml: string;
  readFlag: boolean;
}

/** What the sample users may see and open of an area, so that no menu leads to nowhere. */
export interface Rights {
  /**
   * Client users: module code → sub-code, a menu entry or a part of a screen → the routes that it
   * opens, `:name` standing for any one part.
   */
  client?: Record<string, Record<string, string[]>>;
  /** Employees: access code → the routes that it opens; many only show a part of a screen. */
  employee?: Record<string, string[]>;
  /** Employees: access code → the site of others that it names. */
  employeeSites?: Record<string, string>;
  /** Employees: entries of the top navigation. */
  employeeSections?: string[];
  /** The codes that the sample user with few rights has as well. */
  few?: string[];
  /** The codes that users have who lead others; of employees, only they do. */
  supervisors?: string[];
}
