import { describe } from '../codes.ts';
import type { Client } from '../model.ts';
import { keepEach } from '../world.ts';

export interface ClientContact {
  /** A code, or several for one person. */
  contactType: string | string[];
  firstName: string;
  lastName: string;
  jobTitle: string;
  primaryEmail: string;
  businessPhone: string;
  mobile: string;
  fax: string;
}

/** Whom the provider's staff turn to about what. */
const contactTypes = ['PDM', 'SDM', 'CFO', 'PPR', 'PBC', 'PHR', 'P401K', 'PWC', 'PSC'];

const newClientContact: ClientContact = {
  contactType: 'PDM',
  firstName: 'Nick',
  lastName: 'Newcomer',
  jobTitle: 'Owner',
  primaryEmail: 'nick.newcomer@example.com',
  businessPhone: '(480) 555-0150 x:21',
  mobile: '(480) 555-0152',
  fax: '(480) 555-0151',
};

export const contactsOf = keepEach((world, { clientId, inOnboarding, jobs }: Client) => {
  if (inOnboarding) return [{ ...newClientContact }];
  return world.employees
    .filter((employee) => employee.clientId === clientId)
    .slice(0, contactTypes.length)
    .map(({ personal, employment: { jobCode } }, index): ClientContact => ({
      contactType: contactTypes[index],
      firstName: personal.firstName,
      lastName: personal.lastName,
      jobTitle: describe(jobs, jobCode),
      primaryEmail: personal.workEmail || personal.email,
      businessPhone: `(602) 555-0100${index ? ` x:${100 + index}` : ''}`,
      mobile: personal.phone2,
      fax: index < 3 ? '(602) 555-0199' : '',
    }));
});
