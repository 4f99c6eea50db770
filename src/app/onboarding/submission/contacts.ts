import type { ValueOf } from '../definition';
import type { ClientSpaceContact } from '../onboarding-service';
import {
  authorizedContacts,
  type Contact,
  type ContactType,
} from '../sections/authorized-contacts';
import { clientDetails } from '../sections/client-details';

/** Whom the provider's staff turn to about what; the primary decision maker is "PDM". */
const codes: Readonly<Record<ContactType, string>> = {
  Secondary: 'SDM',
  'CFO/Acct': 'CFO',
  Payroll: 'PPR',
  Benefits: 'PBC',
  'Human Resources': 'PHR',
  '401(k)': 'P401K',
  'Safety and W/C Claims': 'PWC',
  Survey: 'PSC',
};

type SentContact = Omit<ClientSpaceContact, 'contactType'> & {
  id: '';
  contactType: string[];
};

/** Everybody whom the client has named, once each, with all that they are asked about. */
export function contactsToSend(valueOf: ValueOf): SentContact[] {
  const primary = {
    firstName: valueOf(clientDetails.firstName),
    lastName: valueOf(clientDetails.lastName),
    title: valueOf(clientDetails.title),
    email: valueOf(clientDetails.email),
    phone1: valueOf(clientDetails.phone1),
    ext1: valueOf(clientDetails.ext1),
    phone2: valueOf(clientDetails.phone2),
    ext2: valueOf(clientDetails.ext2),
    fax: valueOf(clientDetails.fax),
  };
  const people = new Map<string, SentContact>();
  const all = (valueOf(authorizedContacts.list) as readonly Contact[]).map((contact) => ({
    contact,
    type: codes[contact.contactType as ContactType],
  }));
  for (const { contact, type } of [...all, { contact: primary, type: 'PDM' }]) {
    const person = {
      firstName: contact.firstName,
      lastName: contact.lastName,
      jobTitle: contact.title,
      businessPhone: joined(contact.phone1, contact.ext1),
      primaryEmail: contact.email,
      mobile: joined(contact.phone2, contact.ext2),
      fax: contact.fax,
    };
    const key = JSON.stringify(person);
    const known = people.get(key);
    if (known) known.contactType.push(type);
    else people.set(key, { id: '', ...person, contactType: [type] });
  }
  return [...people.values()];
}

function joined(phone: string, extension: string): string {
  return extension ? `${phone} x:${extension}` : phone;
}
