/*
 * Fills the sample company with people who can sign in, each showing one situation of the portal.
 * A table describes them by how they differ from a plain account. From it `sampleAccounts` makes
 * the accounts, and on the way hires an employee record for everyone who has an employee account.
 * Hiring writes to `world.employees`, while the accounts are only returned. The same table yields
 * the list of user names and passwords, so that list cannot drift from the accounts.
 */
import { dayText, addDays } from '../dates.ts';
import { periodOf } from '../ledger/pay-periods.ts';
import type { Account, Deposit, Employee, Notification } from '../model.ts';
import { hire, hiredOn } from '../sample/employees.ts';
import type { World } from '../world.ts';
import { newAccount } from './accounts.ts';

/**
 * Shared by everyone in the table, and part of the printed list.
 */
const password = 'Portal!2026';

/**
 * One row of the table. What is left out falls back to the defaults in `sampleAccounts`, such as
 * client 1001.
 */
interface SampleUser {
  /**
   * Also the source of the name and the e-mail address: `clara.client` becomes Clara Client. The
   * dot is needed, because first and last name are split there.
   */
  user: string;
  /**
   * Text for the printed list; nothing else depends on it.
   */
  for: string;
  /**
   * Decides what the row turns into: one account for staff, one account with records for an
   * employee, or one account per client for a client user.
   */
  userType: Account['userType'];
  /** Where the person works. */
  clientIds?: string[];
  /**
   * Laid over the common account last, so it wins over the defaults there. It carries over to the
   * employee account too, except for what `asEmployee` sets itself, such as the rights.
   */
  account?: Partial<Account>;
  /** The same person's account in the employee portal, where they work at the same clients. */
  employeeUser?: string;
  /** What sets the employee's record apart. */
  record?: (record: Employee, world: World) => void;
}

/** A new one goes to the end: those who are employees get their numbers in this order. */
const people: SampleUser[] = [
  { user: 'clara.client', for: 'client user with every right', userType: 'C' },
  {
    user: 'finn.few',
    for: 'client user with few rights, who may not see pay rates',
    userType: 'C',
    account: { rights: 'few', hidesPayRates: true },
  },
  {
    user: 'mona.many',
    for: "client user of three joined companies, Clara's among them",
    userType: 'C',
    clientIds: ['1001', '1002', '1003'],
  },
  {
    user: 'lara.large',
    for: 'client user of a company with 2,000 employees',
    userType: 'C',
    clientIds: ['1006'],
  },
  { user: 'emma.employee', for: 'employee', userType: 'E' },
  {
    user: 'sergio.several',
    for: 'employee of two clients; the first pays by check',
    userType: 'E',
    clientIds: ['1001', '1002'],
  },
  {
    user: 'paula.portals',
    for: 'client user who is an employee too and switches freely; paula.works has a plan without a year and accounts for the next',
    userType: 'C',
    employeeUser: 'paula.works',
  },
  {
    user: 'peter.password',
    for: 'the same, but the other portal asks for its password',
    userType: 'C',
    employeeUser: 'peter.works',
    account: { askPasswordOnToggle: true },
  },
  { user: 'nora.newclient', for: 'client in onboarding', userType: 'C', clientIds: ['1005'] },
  { user: 'stan.staff', for: 'staff, at /login?loginType=i', userType: 'I', clientIds: [] },
  {
    user: 'ada.admin',
    for: 'staff with admin codes, at /login?loginType=i',
    userType: 'I',
    clientIds: [],
    account: { adminCodes: ['INTERNALADMIN-CLEARMFADEVICE', 'INTERNALADMIN-EDITADVERTISEMENTS'] },
  },
  {
    user: 'abe.advertises',
    for: 'staff who only write advertisements, at /login?loginType=i',
    userType: 'I',
    clientIds: [],
    account: { adminCodes: ['INTERNALADMIN-EDITADVERTISEMENTS'] },
  },
  {
    user: 'tom.temporary',
    for: 'temporary password: must change it',
    userType: 'E',
    account: { temporaryPasswordEnds: Infinity },
  },
  {
    user: 'xenia.expired',
    for: 'temporary password that has expired',
    userType: 'E',
    account: { temporaryPasswordEnds: 0 },
  },
  {
    user: 'vera.validate',
    for: 'must confirm the e-mail address',
    userType: 'C',
    account: { emailConfirmed: false },
  },
  {
    user: 'uma.unpaired',
    for: 'multi-factor, no device yet; then changes deposits too',
    userType: 'C',
    clientIds: ['1004'],
    account: { multiFactor: true },
  },
  {
    user: 'pia.paired',
    for: 'multi-factor, passcode to a paired device; may change deposits',
    userType: 'C',
    clientIds: ['1004'],
    account: { multiFactor: true, device: { emailAddress: '', mobilePhone: '+16025550142' } },
  },
  {
    user: 'tess.trusted',
    for: 'multi-factor, trusted browser: no passcode but for changing deposits',
    userType: 'C',
    clientIds: ['1004'],
    account: {
      multiFactor: true,
      trusted: true,
      device: { emailAddress: 'tess.trusted@example.com', mobilePhone: '' },
    },
  },
  { user: 'lou.locked', for: 'locked account', userType: 'C', account: { wrongPasswords: 99 } },
  {
    user: 'ida.idle',
    for: 'idle warning after ten seconds',
    userType: 'C',
    account: { idleSeconds: 310 },
  },
  {
    user: 'tina.timeclock',
    for: 'client user of a company whose hours and courses come from partners',
    userType: 'C',
    clientIds: ['1003'],
  },
  {
    user: 'rhea.rateless',
    for: 'client user who runs payroll, but may not see pay rates',
    userType: 'C',
    account: { hidesPayRates: true },
  },
  {
    user: 'sid.shared',
    for: 'client user of two companies that share a federal number',
    userType: 'C',
    clientIds: ['1001', '1002'],
  },
  {
    user: 'lena.leads',
    for: 'client user who only decides on the time off of her people; as an employee, lena.works',
    userType: 'C',
    clientIds: ['1002'],
    account: { rights: 'few', supervises: true },
    employeeUser: 'lena.works',
    // Assigning into the two parts keeps the rest of what hiring filled in. The hook is for the
    // employee record behind `lena.works`; the rights on the client side come from `account`
    // above.
    record: ({ employment, compensation }) => {
      Object.assign(employment, { jobCode: 'MANAGER', departmentCode: 'ADMN' });
      Object.assign(compensation, { payMethodCode: 'S', payRate: 32 });
    },
  },
  {
    user: 'silas.single',
    for: 'employee without a supervisor, who cannot ask for time off; has a payroll card',
    userType: 'E',
    clientIds: ['1003'],
    // The card goes in front of any other deposits, as a copy, so that changes to this employee's
    // deposits leave the constant as it is. The constant is declared further down, which works
    // because this function runs only after the module has loaded.
    record: ({ deposits }) => deposits.unshift(structuredClone(payrollCard)),
    account: { unsupervised: true },
  },
  {
    user: 'nick.newcomer',
    for: 'client that begins its onboarding',
    userType: 'C',
    clientIds: ['1007'],
  },
  {
    user: 'sue.submitted',
    for: 'client that has submitted its onboarding',
    userType: 'C',
    clientIds: ['1008'],
  },
  {
    user: 'paul.paper',
    for: 'employee who still gets the W-2 on paper, and is asked to do without',
    userType: 'E',
    account: { getsPaperW2: true },
  },
  {
    user: 'connie.contracts',
    for: 'client user who has left the staff, and works as a contractor',
    userType: 'C',
    account: { isContractor: true },
    employeeUser: 'connie.works',
    record: leave,
  },
  {
    user: 'dora.dockets',
    for: 'employee paid by check, from whose pay two garnishments are taken',
    userType: 'E',
    account: { isGarnished: true },
    // The empty deposit list is what makes this a person paid by check. The garnishments hang on
    // `isGarnished` in the account, not on the record.
    record: (record, world) => {
      hiredOn(record, addDays(world.today, -800));
      record.deposits = [];
    },
  },
  {
    user: 'nell.newhire',
    for: 'employee who has not been paid yet',
    userType: 'E',
    // Hired on the world's own today, so the record stays that of a newcomer whenever the sample
    // is built.
    record: (record, world) => hiredOn(record, world.today),
  },
  {
    user: 'theo.gone',
    for: 'employee who has left',
    userType: 'E',
    record: leave,
  },
  {
    user: 'vic.vendor',
    for: 'employee whom the time vendor turns away, with a code',
    userType: 'E',
    account: { timeVendorCode: 'AODSSOSUB' },
  },
  {
    user: 'kit.cookie',
    for: 'employee whose time vendor reads the session from a cookie',
    userType: 'E',
    account: { timeVendorCode: 'AODSSOSUBV3' },
  },
  {
    user: 'toby.token',
    for: 'client user whose time vendor takes a token',
    userType: 'C',
    clientIds: ['1003'],
    account: { timeVendorCode: 'STRATUSTIMESUB' },
  },
  {
    user: 'sima.site',
    for: 'client user whose time vendor stands on the former client site',
    userType: 'C',
    clientIds: ['1003'],
    account: { timeVendorCode: 'SERVICESSOSUB' },
  },
  {
    user: 'hugo.hub',
    for: 'client user who records time behind the sign-on hub',
    userType: 'C',
    clientIds: ['1003'],
    account: { timeVendorCode: 'VUMSSOCSWTIMECAPTURE' },
  },
];

/** With a pay period, some weeks ago. */
function leave(record: Employee, world: World): void {
  // As a function declaration, `leave` can be named in the table above before this point is
  // reached; a constant could not.
  const { today } = world;
  // Hired well before the leaving date below, which lies around 30 days ago.
  hiredOn(record, addDays(today, -500));
  // The leaving date is the end of the pay period found for the day 30 days ago, in the employee's
  // own pay group, so the work ends with a period and not in its middle. The client must have at
  // least one leaving reason, or reading the description throws.
  Object.assign(record.employment, {
    statusCode: 'TM',
    statusDate: dayText(periodOf(record.compensation.payGroup, addDays(today, -30)).end),
    terminationReason: world.client(record.clientId).leavingReasons[0].description,
    rehireOkay: 'Y',
  });
}

/**
 * Used as a pattern only: whoever takes it clones it first. The amounts are text, not numbers.
 */
const payrollCard: Deposit = {
  transitNumber: '122100024',
  accountNumber: '4400017725',
  bankAccountTypeCode: 'D',
  depositMethodCode: 'P',
  depositAmount: '10',
  depositLimit: '100',
  depositLineStatusCode: 'ST-001',
};

/** Who can sign in to the sample company; `npm start` prints this list. */
export const sampleUsers = people.map((person) => ({
  user: person.user,
  password,
  for: person.for,
}));

/** Employees without an account, for trying the registration. The second must pair a device. */
export const sampleRegistrants = [
  {
    firstName: 'Rita',
    lastName: 'Register',
    clientId: '1001',
    birthDate: '02/14/1990',
    last4Ssn: '1234',
  },
  {
    firstName: 'Max',
    lastName: 'Multifactor',
    clientId: '1004',
    birthDate: '07/04/1985',
    last4Ssn: '5678',
  },
];

/**
 * Call it once for each world, after the employees who should have the lower numbers are in: every
 * call hires its people anew and numbers them after those already there. The registrants come
 * first, then the table in its order.
 */
export function sampleAccounts(world: World): Account[] {
  // The rest pattern leaves just the first and last name in `name`, which is what hiring takes.
  for (const { clientId, birthDate, last4Ssn, ...name } of sampleRegistrants) {
    const { personal } = join(world, clientId, name);
    // Registration looks people up by birthday and by the end of this number, so both must agree
    // with the list of registrants.
    Object.assign(personal, { birthDate, ssn: `900-00-${last4Ssn}` });
  }
  // A row can give several accounts. `mona.many` with three clients becomes `mona.many`,
  // `mona.many.1002` and `mona.many.1003`; `paula.portals` becomes a client account and
  // `paula.works`; `sergio.several` stays one account with two clients.
  return people.flatMap((person) => {
    // The default applies only when `clientIds` is missing, so the empty list of staff stays
    // empty.
    const { user, userType, clientIds = ['1001'], account = {}, employeeUser } = person;
    const [firstName, lastName] = user
      .split('.')
      .map((name) => name[0].toUpperCase() + name.slice(1));
    // The defaults are cloned so that no row shares nested values with another or with
    // `newAccount`. `person` keeps the row's user name in every account made from it, which ties
    // together accounts with different user names.
    const common: Account = {
      ...structuredClone(newAccount),
      userId: user,
      person: user,
      userType,
      firstName,
      lastName,
      emailAddress: `${user}@example.com`,
      password,
      clientIds,
      notifications: notifications(world.today),
      ...account,
    };
    // Hires the person at each client and makes the one account that covers them all. Each call
    // adds records, so a row calls it once at most. The account gets a notification list of its
    // own; otherwise a message read in the client portal would be marked as read here too.
    const asEmployee = (userId: string): Account => {
      const records = clientIds.map((clientId) => join(world, clientId, { firstName, lastName }));
      // The first client's record is the model for the others.
      const [first] = records;
      const { employeeId, personal, emergencyContact, tax } = first;
      const { homeAddress, mailingAddress, w2Address } = first;
      const addresses = { homeAddress, mailingAddress, w2Address };
      // Joined companies number a person alike, and know the same of them.
      for (const record of records) {
        // Replaces the number that the other client would have given, so `employeeIds` below can
        // map every client to the same one.
        record.employeeId = employeeId;
        // Cloned anew for each record: an address changed at one client must not change in the
        // record of the other.
        Object.assign(record, structuredClone({ personal, emergencyContact, tax, ...addresses }));
        // Has to follow the copying, which replaces `homeAddress`. Everyone does without paper
        // unless the row asks for it.
        record.homeAddress.paperlessW2 = !account.getsPaperW2;
        // Comes last so that nothing overwrites what the row sets, and runs for the record at each
        // client.
        person.record?.(record, world);
      }
      // Lena, for instance, has few rights as a client user but all of them as `lena.works`. The
      // clients come unchanged from the common account.
      return {
        ...common,
        userId,
        userType: 'E',
        // What one may do for the company says nothing of one's own pay and records.
        rights: userType === 'E' ? common.rights : 'all',
        notifications: notifications(world.today),
        employeeIds: Object.fromEntries(clientIds.map((clientId) => [clientId, employeeId])),
      };
    };
    // Staff are not hired and belong to no client.
    if (userType === 'I') return [common];
    if (userType === 'E') return [asEmployee(user)];
    // A client user has an account for each client; the first carries the plain name.
    return [
      ...clientIds.map((clientId, index) => ({
        ...common,
        userId: index ? `${user}.${clientId}` : user,
        clientIds: [clientId],
      })),
      ...(employeeUser ? [asEmployee(employeeUser)] : []),
    ];
  });
}

/**
 * The number is the count at this client plus one: after 20 employees the next is 21. The record
 * must be added before the next call, or two people would get the same number.
 */
function join(world: World, clientId: string, name: { firstName: string; lastName: string }) {
  const number = world.employees.filter((employee) => employee.clientId === clientId).length + 1;
  const employee = hire(world, world.client(clientId), number, name);
  world.employees.push(employee);
  return employee;
}

/** The newest first. */
function notifications(today: Date): Notification[] {
  // The last value is the age in days and must grow down the list to keep its order. Only the
  // third message starts as read, so a new account has two unread ones.
  return [
    ['Your profile', 'Please check that your address and phone number are right.', 1],
    ['Bank holidays', 'When pay day is a bank holiday, payments arrive the day before.', 3],
    ['Welcome to the portal', 'Here you find what we have to tell you.', 12],
  ].map(([subject, text, daysAgo], index) => ({
    userMessageId: String(index + 1),
    messageSubject: String(subject),
    messageFromId: 'Service Center',
    messageSentDate: dayText(addDays(today, -Number(daysAgo))),
    messageSentTime: '09:00 AM',
    messageBodyHtml: `<p>${text}</p>`,
    readFlag: index === 2,
  }));
}
