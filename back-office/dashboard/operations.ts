/*
 * Answers the first page of both portals with alerts, contacts, news and advertisements, and
 * declares the rights that open it. Most texts are constants below, which the handlers choose by
 * the kind of call or the kind of user and wrap in markup. Advertisements come from the world
 * instead and pass through `isDue` unless staff ask for them. The payroll history and the quick
 * links have their own tables, joined to the area at the end.
 */
import { reportAddress } from '../../src/app/reporting/catalogue/client-reports.ts';
import { addDays, readDay } from '../dates.ts';
import { dataIn, envelope, form, type Area, type Operations } from '../operation.ts';
import { staffOf } from '../sign-in/accounts.ts';
import type { World } from '../world.ts';
import { advertisements, type Advertisement } from './advertisements.ts';
import { payrollHistory } from './payroll-history.ts';
import { quickLinks } from './quick-links.ts';

/**
 * For alerts, any `callType` other than EeMrkNws gets those for clients. News goes by the
 * session's user type, so the caller has no say in it. Contact addresses are made from the names:
 * Rosa Relation becomes rosa.relation, and as `replace` changes just the first space, a name of
 * three words would keep one. Somebody who asks for ADMIN without being staff falls through to the
 * filter, where no sample slide has that portal, and gets an empty list. Filtering makes a new
 * array, so sorting leaves the stored one alone.
 */
const operations: Operations = {
  clientDashboardAlerts: envelope<{ callType: string }>(({ input }) => ({
    alertMsgs: (input.callType === 'EeMrkNws' ? employeeAlerts : clientAlerts).map(
      ([message, detail], index) => ({
        anchorID: `alert${index}`,
        message,
        // The newest comes as it was typed.
        messageDetail: index ? encodeURIComponent(`<p>${detail}</p>`) : `<p>${detail}</p>`,
      }),
    ),
  })),

  getClientContacts: envelope(() => ({
    depts: [
      { person: 'Rosa Relation', desc: 'RELATIONSHIP MANAGER', line: '0151' },
      { person: 'Paul Payroll', desc: 'PAYROLL ACCOUNT MANAGER', line: '0152' },
      { person: 'Hannah Human', desc: 'HUMAN RESOURCES SPECIALIST', line: '0153' },
    ].map(({ person, desc, line }) => ({
      person,
      desc,
      phone: `(602) 555-${line}`,
      email: `${person.toLowerCase().replace(' ', '.')}@telvaro.example`,
    })),
    other: [
      {
        title: 'Phoenix Service Office',
        address1: '100 Saguaro Way',
        address2: '',
        city: 'Phoenix',
        state: 'AZ',
        zip: '85001',
        phone: '(602) 555-0150',
        fax: '(602) 555-0159',
      },
    ],
  })),

  getNewsForms: form(({ session }) => ({
    Table: news
      .filter(({ userType }) => userType === session.account.userType)
      .map(({ title, text }) => ({ Title: title, Content: `<p>${text}</p>` })),
  })),

  /** Staff who look after the advertisements ask for the portal "ADMIN" and get all of them. */
  getProductAdvtData: dataIn<{ portal: string }>(({ input: { portal }, world, session }) => ({
    content:
      portal === 'ADMIN' && staffOf(session)
        ? advertisements(world)
        : advertisements(world)
            .filter((slide) => slide.portal === portal && isDue(slide, world))
            .sort((a, b) => Number(a.sortOrder) - Number(b.sortOrder)),
  })),
};

/** A period may be open at either end; its last day belongs to it. */
function isDue({ startDate, endDate }: Advertisement, { today }: World): boolean {
  // An empty date leaves that end open. The end is moved by one day because `today` may carry a
  // time: a slide that ends on 12/31 is compared with 1/1 and so still shows on the afternoon of
  // its last day.
  return (
    (!startDate || readDay(startDate) <= today) &&
    (!endDate || addDays(readDay(endDate), 1) > today)
  );
}

/**
 * Pairs of headline and detail, with the newest first: position 0 is sent as it stands and the
 * others are encoded. A new alert on top therefore changes how the former first one travels.
 * Encoding also covers the percent sign in the second detail, which becomes %25. Links to reports
 * go through `reportAddress`, so that they follow the catalogue.
 */
const clientAlerts = [
  [
    'Payroll may close earlier around bank holidays',
    'Run Payroll shows by when to submit your timesheets.',
  ],
  [
    'New rates for unemployment insurance',
    'Arizona has lowered its rate for most companies by 2%. Your payrolls use the new rate by themselves; you need not do anything.',
  ],
  [
    'Have your Paycheck Protection Program loan forgiven',
    `Find out how much may be forgiven with our <a href="${reportAddress('ppp-loan-forgiveness-estimator')}">estimator</a>. It knows your payrolls, and asks for the rent, the interest and the utilities that you have paid. You can stop at any time: what you have entered stays until you go on. For a new loan, your lender needs the <a href="${reportAddress('covid-wshe-ppp')}">payroll cost report</a>.`,
  ],
];

/**
 * With a single entry, employees get just the unencoded form; a second one would arrive encoded.
 */
const employeeAlerts = [
  [
    'Check your address for the next tax forms',
    'You find it in your <a href="/employee/profile">profile</a>.',
  ],
];

/**
 * Plain texts without a paragraph around them, as `getNewsForms` adds it. An entry is for one user
 * type, so news for both kinds of user needs two entries.
 */
const news = [
  {
    userType: 'C',
    title: 'Holiday payroll deadlines',
    text: 'Bank holidays move pay days and deadlines. You find them in your payroll calendar.',
  },
  {
    userType: 'C',
    title: 'Review your benefit plans with us',
    text: 'We show you what other companies offer their employees.',
  },
  {
    userType: 'E',
    title: 'Go paperless',
    text: 'Read your pay statements and tax forms here instead of waiting for the mail.',
  },
];

/**
 * Client rights are grouped by header, employee rights are a flat list. Codes with an empty list
 * open no page here. PAYREPORTS stands beside the dashboard's own header, so this area also grants
 * two invoice codes. An operation name used in one of the three tables must not return in another,
 * or `served` throws.
 */
export const dashboard: Area = {
  rights: {
    client: {
      DASHBOARDHDR: {
        DASHBOARDSUB: ['/client/dashboard'],
        DOTNETGETCLIENTALERTS: [],
        DOTNETGETNEWS: [],
        DOTNETGETLIST: [],
        DASHBOARDGETCONTACTTELVARO: [],
        ONBOARDINGMANAGERSUB: [],
        DIRECTSUBMITSUB: [],
        SHIPMENTSSUB: [],
        DOTNETGETCLIENTACTIVITY: [],
        DOTNETCSWPRODUCTADS: [],
      },
      PAYREPORTS: { INVOICEREPRINTSUB: [], INVOICESUMMARYRPTSUB: [] },
    },
    employee: {
      DASHBOARDSUB: ['/employee/'],
      DOTNETESWPRODUCTADS: [],
      DOTNETGETEMPLOYEEALERTS: [],
      DOTNETIWLKLIST: [],
    },
    employeeSections: ['Dashboard'],
    few: ['DASHBOARDSUB'],
  },
  operations: [operations, payrollHistory, quickLinks],
};
