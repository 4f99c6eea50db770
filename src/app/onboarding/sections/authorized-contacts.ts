/*
 * Reads and saves the client's contacts as a fixed set, one for each kind in `savedTypes`. Reading
 * looks up the stored row of a kind and fills its columns, or leaves them empty if there is none.
 * Saving looks up the same row again, gives it to `asRead` beside what was entered, and puts the
 * saved name of the kind on the result. In the wizard a contact goes by its short key, such as
 * "Secondary"; the long name is for stored rows.
 */
import { asRead } from '../../core/back-office/filled';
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
export type ContactType = keyof typeof savedTypes;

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

type StoredContact = Readonly<Partial<Record<string, string | null>>>;

/** Types are read in capitals, saved otherwise. A contact without one is known by its place. */
function storedAs(type: string, stored: unknown): StoredContact | undefined {
  const rows = (stored || []) as StoredContact[];
  // An untyped row at index 2, for example, is taken for "Payroll", the third key. If the row
  // there has a type of its own, it belongs elsewhere and the result is `undefined`. So the order
  // of `savedTypes` matters for stored data, not just for display.
  const inPlace = rows[Object.keys(savedTypes).indexOf(type)];
  return (
    rows.find((row) => isSameText(row['contactType'], savedTypes[type as ContactType])) ??
    (inPlace?.['contactType'] ? undefined : inPlace)
  );
}

/** Always one contact of each kind. */
const contacts: Rule<{ list: readonly Contact[] }> = {
  keys: { list: ['contactType'] },
  blank: {
    list: Object.keys(savedTypes).map((contactType) => ({ ...blankContact, contactType })),
  },
  read: (stored) => ({
    list: Object.keys(savedTypes).map((contactType) => {
      const known = storedAs(contactType, stored) ?? {};
      const contact = Object.entries(fields).map(([field, column]) => [column, known[field] ?? '']);
      // The key comes last to replace the stored spelling, by which `write` couldn't look up the
      // kind in `savedTypes`.
      return { ...(Object.fromEntries(contact) as Contact), contactType };
    }),
  }),
  write: ({ list }, stored) =>
    (list as readonly Contact[]).map((contact) => {
      const entered = Object.entries(fields).map(([field, column]) => [field, contact[column]]);
      return {
        ...asRead(Object.fromEntries(entered), storedAs(contact.contactType, stored)),
        contactType: savedTypes[contact.contactType as ContactType],
      };
    }),
};

export const authorizedContacts = section({
  get: 'gswStep1NsClImpGetAuthContacts',
  set: 'gswSetStep1NsClImpGetAuthContacts',
  together: [
    ['firstName', 'lastName', 'title', 'email', 'phone1', 'ext1', 'phone2', 'ext2', 'fax'],
  ],
  stored: { clientAuthContacts: contacts },
});
