/*
 * Turns the contacts in the form into the list for the back office. Entries that agree in all
 * fields sent become one person with several type codes. The listed contacts come first and the
 * primary contact last, and a person keeps the place of the first appearance.
 */
import {
  contactCodes,
  type ClientContact,
} from '../../setup/contacts/setup-client-contacts-service';
import type { ValueOf } from '../definition';
import {
  authorizedContacts,
  type Contact,
  type ContactType,
} from '../sections/authorized-contacts';
import { clientDetails } from '../sections/client-details';

type SentContact = Omit<ClientContact, 'contactType'> & {
  id: '';
  contactType: string[];
};

/** Everybody whom the client has named, once each, with all that they are asked about. */
export function contactsToSend(valueOf: ValueOf): SentContact[] {
  // Takes the field names of a listed contact, so that both kinds pass through the same loop.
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
    type: contactCodes[contact.contactType as ContactType],
  }));
  for (const { contact, type } of [...all, { contact: primary, type: contactCodes.Primary }]) {
    const person = {
      firstName: contact.firstName,
      lastName: contact.lastName,
      jobTitle: contact.title,
      businessPhone: joined(contact.phone1, contact.ext1),
      primaryEmail: contact.email,
      mobile: joined(contact.phone2, contact.ext2),
      fax: contact.fax,
    };
    // The type stays out of the key, or nobody would be merged; a different title or extension is
    // enough for a second person.
    const key = JSON.stringify(person);
    const known = people.get(key);
    if (known) known.contactType.push(type);
    else people.set(key, { id: '', ...person, contactType: [type] });
  }
  return [...people.values()];
}

/**
 * '(602) 555-0199' with '12' gives '(602) 555-0199 x:12'; without an extension the phone stays as
 * it is.
 */
function joined(phone: string, extension: string): string {
  return extension ? `${phone} x:${extension}` : phone;
}
