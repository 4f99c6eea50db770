/*
 * Puts together the area for HR resources. It answers the requests for handbooks and law alerts
 * from constant lists, and joins these operations with those for discounts, form orders, products
 * and workers' compensation. The exported area also says which menu codes exist for clients and
 * employees and which pages the codes of clients open.
 */
import { discounts } from './discounts.ts';
import { formsOrder } from './forms-order.ts';
import { products } from './products.ts';
import { workersComp } from './workers-comp.ts';
import { form, type Area, type Operations } from '../operation.ts';

/**
 * One operation for both clients and employees. An owner of 'client' is replaced by the client ID
 * of the session, while '0' and null go out unchanged. The link drops the spaces of the name, so
 * 'Remote Work Addendum' leads to RemoteWorkAddendum.pdf. The list is declared further down, which
 * works because it is read only when a request comes in.
 */
const allHandbooks = form(({ origin, session }) => ({
  Table: handbooks.map(([formName, owner, state, language]) => ({
    formName,
    handbookClientId: owner === 'client' ? session.clientId : owner,
    state,
    language,
    handbookLink: `${origin}/partner/handbooks/${formName.replaceAll(' ', '')}.pdf`,
  })),
}));

/**
 * The alerts share one closing passage after their own sentence. Titles and texts are put into the
 * markup as they are, so an ampersand in them has to be written as an entity, as in the passage
 * itself.
 */
const operations: Operations = {
  getClientHandbooksList: allHandbooks,
  getEmployeeHandbooksList: allHandbooks,
  getThinkHrGetLawAlertsList: form(() => ({
    LawAlerts: lawAlerts.map(([Title, text]) => ({
      Title: `<b>${Title}</b>`,
      Body: `<p>${text} We keep an eye on the rules of every state in which your people work &amp; tell you early what changes. <i>Ask us</i> what your company has to do, which papers it needs and by when they must be ready.</p>`,
    })),
  })),
};

const lawAlerts = [
  [
    'Arizona raises its minimum wage',
    'The new rate holds from January 1 for all hourly employees.',
  ],
  [
    'New poster on overtime',
    'The Department of Labor has a new poster, which every site must show.',
  ],
  ['Sick leave in California', 'Employees may now use it for the care of their families.'],
  ['Form I-9 has a new edition', 'Older editions are accepted for three more months.'],
  [
    'Pay ranges in job postings',
    'California asks for them in every posting, also for remote work.',
  ],
];

/** Of the company's states, of everybody, and what was added later. */
const handbooks: [name: string, owner: 'client' | '0' | null, state: string, language: string][] = [
  ['Arizona Employee Handbook', 'client', 'AZ', 'English'],
  ['Manual del empleado de Arizona', 'client', 'AZ', 'Spanish'],
  ['California Employee Handbook', 'client', 'CA', 'English'],
  ['VUM Core Handbook', '0', '', 'English'],
  ['Remote Work Addendum', null, '', 'English'],
];

const page = '/client/hr-resources';
const claims = '/client/workers-comp-and-safety';
const hollark = '/client/hollark';

/**
 * The rights of clients are grouped by module, and each code lists the pages it opens; one code
 * may open several. The rights of employees are a flat list of codes, here without pages.
 * securityRecord in the internal operations walks through rights of this shape, so a change of the
 * nesting has to be made there too.
 */
export const hrResources: Area = {
  rights: {
    client: {
      HUMANRESOURCESHDR: {
        CLEARCOMPANYSUB: [page],
        DOTNETGETCLIENTHANDBOOKS: [page, `${page}/reorder-form`],
        ELEARNINGCENTERSUB: [page],
        ONBOARDINGEMPLOYEESUB: [page],
        ONBOARDINGMANAGERSUB: [page],
      },
      GENERAL: { ATSSUB: [page] },
      WORKERSCOMPENSATIONHDR: {
        DOTNETGETWCCOMPCLAIMS: [claims],
        DOTNETGETWCSTATEFORMS: [claims],
      },
      HOLLARKHDR: {
        DOTNETGETPRODUCTS: [hollark],
        DOTNETGETDISCOUNTS: [hollark, '/client/discounts'],
      },
    },
    employee: { CLEARCOMPANYSUB: [], ELEARNINGSUB: [], HANDBOOKSUB: [] },
    employeeSections: ['Human Resources', 'Perks & Discounts'],
  },
  operations: [operations, discounts, formsOrder, products, workersComp],
};
