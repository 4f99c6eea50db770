/*
 * Works out whom to turn to at a client, as a list of contacts that is built from the sample
 * world. A client in onboarding gets one fixed contact; any other gets its owner followed by
 * active office employees. The operations in profile.ts read this list and replace its content in
 * place.
 */
import { ownerOf } from '../client-users.ts';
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

/** Whom the provider's staff turn to about what, besides the owner. */
const officeTypes = ['SDM', 'PPR', 'PBC', 'PHR', 'P401K', 'PWC', 'PSC'];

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

/**
 * Copies the fixed contact, so that a change to one client's entry does not reach the constant.
 */
export const contactsOf = keepEach((world, client: Client) => {
  const { clientId, inOnboarding, jobs } = client;
  if (inOnboarding) return [{ ...newClientContact }];
  const owner = ownerOf(world, client);
  const telephone = '(602) 555-0100';
  const fax = '(602) 555-0199';
  const office = world.employees.filter(
    (employee) =>
      employee.clientId === clientId &&
      employee.employment.departmentCode === 'ADMN' &&
      employee.employment.statusCode === 'A',
  );
  // Pairs the office employees with `officeTypes` by position. Three employees get SDM, PPR and
  // PBC with extensions 101, 102 and 103, and the other types have nobody; an eighth employee is
  // left out.
  return [
    {
      contactType: ['PDM', 'CFO'],
      firstName: owner.firstName,
      lastName: owner.lastName,
      jobTitle: 'Owner',
      primaryEmail: owner.emailAddress,
      businessPhone: telephone,
      mobile: '(623) 555-0152',
      fax,
    },
    ...office
      .slice(0, officeTypes.length)
      .map(({ personal, employment: { jobCode } }, index): ClientContact => ({
        contactType: officeTypes[index],
        firstName: personal.firstName,
        lastName: personal.lastName,
        jobTitle: describe(jobs, jobCode),
        primaryEmail: personal.workEmail || personal.email,
        businessPhone: `${telephone} x:${101 + index}`,
        mobile: personal.phone2,
        fax: index < 2 ? fax : '',
      })),
  ];
});
