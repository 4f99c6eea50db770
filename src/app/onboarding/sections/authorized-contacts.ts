import { isSameText } from '../../core/ui/text/texts';
import type { Entry, Rule } from './rules';
import { section } from './section';

/** The kinds of contacts in the order in which they are shown, with the names under which they are saved. */
const savedTypes = {
  Secondary: 'Secondary Decision Maker',
  'CFO/Acct': 'CFO/Acct',
  Payroll: 'Payroll',
  Benefits: 'Benefits',
  'Human Resources': 'Human Resources',
  '401(k)': '401(k)',
  'Safety and W/C Claims': 'Safety and W/C Claims',
  Survey: 'Survey',
};
type ContactType = keyof typeof savedTypes;

const fields = {
  contactLastName: 'lastName',
  contactEmail: 'email',
  contactExt2: 'ext2',
  contactExt1: 'ext1',
  contactTitle: 'title',
  contactFirstName: 'firstName',
  contactPhone1: 'phone1',
  contactType: 'contactType',
  contactFax: 'fax',
  /** "NONE", "FULL" or "RESTRICTED" */
  contactWebAccess: 'webAccess',
  contactPhone2: 'phone2',
  /** "Y", "N" or "" */
  contactWebReview: 'contactWebReview',
} as const;

export type ContactColumn = (typeof fields)[keyof typeof fields];
export type Contact = Entry<ContactColumn>;

const blankContact = Object.fromEntries(
  Object.values(fields).map((column) => [column, '']),
) as Contact;

const contactOf = (type: string, stored: Readonly<Record<string, string>> = {}): Contact => {
  const known = Object.entries(fields).map(([field, column]) => [column, stored[field] ?? '']);
  return { ...(Object.fromEntries(known) as Contact), contactType: type };
};

/** Always one contact of each kind. */
const contacts: Rule<{ list: readonly Contact[] }> = {
  blank: {
    list: Object.keys(savedTypes).map((contactType) => ({ ...blankContact, contactType })),
  },
  read: (stored) => ({
    list: Object.entries(savedTypes).map(([type, savedType]) =>
      contactOf(
        type,
        // Read in capitals, saved otherwise.
        ((stored || []) as Record<string, string>[]).find(({ contactType }) =>
          isSameText(contactType, savedType),
        ),
      ),
    ),
  }),
  write: ({ list }) =>
    (list as readonly Contact[]).map((contact) => ({
      ...Object.fromEntries(
        Object.entries(fields).map(([field, column]) => [field, contact[column]]),
      ),
      contactType: savedTypes[contact.contactType as ContactType],
    })),
};

export const authorizedContacts = section({
  get: 'gswStep1NsClImpGetAuthContacts',
  set: 'gswSetStep1NsClImpGetAuthContacts',
  stored: { clientAuthContacts: contacts },
});
