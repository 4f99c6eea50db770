import type { BodyOf } from '../../core/back-office/reply';
import type { Envelope } from '../../core/back-office/back-office';
import { asRead, type Sparse } from '../../core/back-office/filled';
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

/** Every section is a list of one record with a checksum of its own, which goes back with a save. */
export interface DetailsReply {
  employeePersonalDetails: PersonalSection[];
  employeeHomeAddress: (Address & { paperlessW2: boolean })[];
  employeeMailingAddress: Address[];
  employeeW2Address: Address[];
  employeeEmergencyContact: Texts<'name' | 'relationship' | 'phone'>[];
  employeeOtherDetails: Record<string, unknown>[];
  employeeUnsubscribe: { unsubscribeFlag: boolean }[];
  /** For client users: whether the employee can sign in. */
  employeeEsw: { eswFlag: boolean }[];
}

type DetailsRecord = BodyOf<Envelope<DetailsReply>>;

/**
 * What can be changed. An address that is the same as home follows it; its own one stays beside, for
 * when it is not the same any more.
 */
export function changeable(record: DetailsRecord | undefined) {
  const personal = record?.employeePersonalDetails?.[0];
  const contact = record?.employeeEmergencyContact?.[0];
  const home = addressOf(record?.employeeHomeAddress?.[0]);
  const mailing = addressOf(record?.employeeMailingAddress?.[0]);
  const w2 = addressOf(record?.employeeW2Address?.[0]);
  return {
    nickName: personal?.nickName ?? '',
    phone1: personal?.phone1 ?? '',
    phone2: personal?.phone2 ?? '',
    email: personal?.email ?? '',
    workEmail: personal?.workEmail ?? '',
    home,
    paperlessW2: !!record?.employeeHomeAddress?.[0]?.paperlessW2,
    mailing,
    isMailingHome: isSameAsHome(home, mailing, true),
    w2,
    isW2Home: isSameAsHome(home, w2, false),
    contactName: contact?.name ?? '',
    relationship: contact?.relationship ?? '',
    contactPhone: contact?.phone ?? '',
    unsubscribeFlag: !!record?.employeeUnsubscribe?.[0]?.unsubscribeFlag,
  };
}

type Changeable = ReturnType<typeof changeable>;

function sectionsOf(edited: Changeable, record: DetailsRecord) {
  const { home, mailing, w2, isMailingHome, isW2Home } = edited;
  const { nickName, phone1, phone2, email, workEmail } = edited;
  const { contactName: name, relationship, contactPhone: phone } = edited;
  const paperlessW2 = flagOf(edited.paperlessW2, record.employeeHomeAddress?.[0]?.paperlessW2);
  const unsubscribeFlag = flagOf(
    edited.unsubscribeFlag,
    record.employeeUnsubscribe?.[0]?.unsubscribeFlag,
  );
  const besideHome = (own: Address, isSameAsHomeAddress: boolean) => {
    const { county, schoolDistrictId, ...address } = isSameAsHomeAddress ? home : own;
    return { ...address, isSameAsHomeAddress };
  };
  return {
    employeePersonalDetails: { nickName, phone1, phone2, email, workEmail },
    employeeHomeAddress: { ...home, paperlessW2 },
    employeeMailingAddress: besideHome(mailing, isMailingHome),
    employeeW2Address: besideHome(w2, isW2Home),
    employeeEmergencyContact: { name, relationship, phone },
    employeeUnsubscribe: { unsubscribeFlag },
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
    // A section that didn't come is no reason to store an empty one.
    if (!stored && isSame(fields, before[section])) return [];
    return [[section, [{ ...stored, ...asRead(fields, stored) }]]];
  });
  const [other] = record.employeeOtherDetails ?? [];
  return {
    ...record,
    ...Object.fromEntries(changes),
    ...(other && { employeeOtherDetails: [withFlagsAsTexts(other)] }),
    ...(recommended && { employeeRecomendedAddress: recommended }),
  };
}
