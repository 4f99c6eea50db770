import type { BodyOf } from '../../core/back-office/reply';
import type { Envelope } from '../../core/back-office/back-office';
import { asRead, filled, type Sparse } from '../../core/back-office/filled';
import { isSame } from '../../core/back-office/is-same';
import { addressOf, isSameAsHome, type Address, type RecommendedAddress } from './addresses';
import { withFlagsAsTexts } from './other-details';

type Texts<Field extends string> = Record<Field, string>;

export type PersonalSection = Sparse<
  Texts<
    | 'firstName'
    | 'middleName'
    | 'lastName'
    | 'nickName'
    | 'birthDate'
    | 'employeeId'
    | 'ssn'
    | 'gender'
    | 'ethnicity'
    | 'maritalStatus'
    | 'titleDescription'
    | 'phone1'
    | 'phone2'
    | 'email'
    | 'workEmail'
  > & { age: string | number; readOnlyEmailAddress: boolean }
>;

type AddressBesideHome = Address & { isSameAsHomeAddress: boolean };

/** Every section is a list of one record with a checksum of its own, which goes back with a save. */
export interface DetailsReply {
  employeePersonalDetails: PersonalSection[];
  employeeHomeAddress: (Address & { paperlessW2: boolean })[];
  employeeMailingAddress: AddressBesideHome[];
  employeeW2Address: AddressBesideHome[];
  employeeEmergencyContact: Texts<'name' | 'relationship' | 'phone'>[];
  employeeOtherDetails: Record<string, unknown>[];
  employeeUnsubscribe: { unsubscribeFlag: boolean }[];
  /** For client users: whether the employee can sign in. */
  employeeEsw: { eswFlag: boolean }[];
}

type DetailsRecord = BodyOf<Envelope<DetailsReply>>;

/**
 * What can be changed. An address that is the same as home follows it; its own one stays beside, for
 * when it is not the same any more. What belongs together is one member: somebody else may change it, too.
 */
export function changeable(record: DetailsRecord | undefined) {
  const personal = record?.employeePersonalDetails?.[0];
  const contact = record?.employeeEmergencyContact?.[0];
  const storedHome = record?.employeeHomeAddress?.[0];
  const home = addressOf(storedHome);
  const besideHome = (section: Sparse<AddressBesideHome> | undefined, hasZip4: boolean) => {
    const own = addressOf(section);
    const isHome = section?.isSameAsHomeAddress
      ? // What one of them lacks says nothing against it.
        isSameAsHome(filled(storedHome, own), filled(section, home), hasZip4)
      : isSameAsHome(home, own, hasZip4);
    return { own, isHome };
  };
  return {
    nickName: personal?.nickName ?? '',
    phone1: personal?.phone1 ?? '',
    phone2: personal?.phone2 ?? '',
    email: personal?.email ?? '',
    workEmail: personal?.workEmail ?? '',
    home,
    paperlessW2: !!record?.employeeHomeAddress?.[0]?.paperlessW2,
    mailing: besideHome(record?.employeeMailingAddress?.[0], true),
    w2: besideHome(record?.employeeW2Address?.[0], false),
    contact: {
      name: contact?.name ?? '',
      relationship: contact?.relationship ?? '',
      phone: contact?.phone ?? '',
    },
    unsubscribeFlag: !!record?.employeeUnsubscribe?.[0]?.unsubscribeFlag,
  };
}

type Changeable = ReturnType<typeof changeable>;

function sectionsOf(edited: Changeable, record: DetailsRecord) {
  const { home, paperlessW2, mailing, w2, contact, unsubscribeFlag, ...personal } = edited;
  const storedHome = record.employeeHomeAddress?.[0] ?? {};
  const before = changeable(record);
  const besideHome = ({ own, isHome }: Changeable['mailing'], stored: Changeable['mailing']) => {
    // What the home address came without stays as it is stored here, unless either is another one now.
    const isLeftAlone = stored.isHome && isSame(home, before.home);
    const sameAsHome = isLeftAlone ? filled(asRead(home, storedHome), stored.own) : home;
    const address = isHome ? sameAsHome : own;
    const { county, schoolDistrictId, ...rest } = address;
    return { ...rest, isSameAsHomeAddress: isHome };
  };
  return {
    employeePersonalDetails: personal,
    employeeHomeAddress: {
      ...home,
      paperlessW2: flagOf(paperlessW2, record.employeeHomeAddress?.[0]?.paperlessW2),
    },
    employeeMailingAddress: besideHome(mailing, before.mailing),
    employeeW2Address: besideHome(w2, before.w2),
    employeeEmergencyContact: contact,
    employeeUnsubscribe: {
      unsubscribeFlag: flagOf(unsubscribeFlag, record.employeeUnsubscribe?.[0]?.unsubscribeFlag),
    },
  };
}

/** An empty box is a "no" only of those who had said "yes". */
function flagOf(isOn: boolean, stored: boolean | null | undefined) {
  return isOn || (stored ? false : stored);
}

/** The whole record as it was read, with the changes. */
export function changed(
  record: DetailsRecord,
  edited: Changeable,
  recommended: RecommendedAddress | undefined,
) {
  const before = sectionsOf(changeable(record), record);
  const changes = Object.entries(sectionsOf(edited, record)).flatMap(([name, fields]) => {
    const section = name as keyof typeof before;
    const [stored] = record[section] ?? [];
    // Of a section that didn't come, only what was entered is stored.
    if (!stored && isSame(fields, before[section])) return [];
    return [[section, [{ ...stored, ...asRead(fields, stored ?? {}) }]]];
  });
  const [other] = record.employeeOtherDetails ?? [];
  return {
    ...record,
    ...Object.fromEntries(changes),
    ...(other && { employeeOtherDetails: [withFlagsAsTexts(other)] }),
    ...(recommended && { employeeRecomendedAddress: recommended }),
  };
}
