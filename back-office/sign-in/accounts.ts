/** Someone who can sign in. A person with two portals has an account for each, linked by `otherUserId`. */
export interface Account {
  userId: string;
  password: string;
  /** A temporary password must be changed at the next sign-in; an expired one no longer opens the door. */
  passwordState: 'own' | 'temporary' | 'expired';
  /** "C" client user, "E" employee, "I" internal staff. */
  userType: 'C' | 'E' | 'I';
  firstName: string;
  lastName: string;
  emailAddress: string;
  /** Clients that the user works for; the first is the one entered at sign-in. */
  clientIds: string[];
  /** The employee record at each client, for an employee's account. */
  employeeIds: Record<string, string>;
  rights: 'all' | 'few';
  preferredLanguage: 'ENG' | 'SPA';
}
