import { discounts } from './discounts.ts';
import { form, type Area, type Operations } from '../operation.ts';

const operations: Operations = {
  getEmployeeHandbooksList: form(({ origin, session }) => ({
    Table: handbooks.map(([formName, owner, state, language]) => ({
      formName,
      handbookClientId: owner === 'client' ? session.clientId : owner,
      state,
      language,
      handbookLink: `${origin}/partner/handbooks/${formName.replaceAll(' ', '')}.pdf`,
    })),
  })),
};

/** Of the company's states, of everybody, and what was added later. */
const handbooks: [name: string, owner: 'client' | '0' | null, state: string, language: string][] = [
  ['Nevada Employee Handbook', 'client', 'NV', 'English'],
  ['Arizona Employee Handbook', 'client', 'AZ', 'English'],
  ['Manual del empleado de Arizona', 'client', 'AZ', 'Spanish'],
  ['VUM Core Handbook', '0', '', 'English'],
  ['Remote Work Addendum', null, '', 'English'],
];

export const hrResources: Area = {
  rights: {
    employee: { CLEARCOMPANYSUB: [], ELEARNINGSUB: [], HANDBOOKSUB: [] },
    employeeSections: ['Human Resources', 'Perks & Discounts'],
  },
  operations: [operations, discounts],
};
