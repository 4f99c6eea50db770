import type { BodyOf } from '../../core/back-office/reply';
import type { Envelope } from '../../core/back-office/back-office';
import { asRead } from '../../core/back-office/filled';
import { addressOf, isSameAsHome, type Address, type RecommendedAddress } from './addresses';
import { withFlagsAsTexts } from './other-details';

type Texts<Field extends string> = Record<Field, string>;

export type PersonalSection = Texts<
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
> & { age: string | number; readOnlyEmailAddress: boolean };

/** Every section is a list of one record with a checksum of its own, which goes back with a save. */
export interface DetailsReply {
  employeePersonalDetails: PersonalSection[];
  employeeHomeAddress: (Partial<Address> & { paperlessW2: boolean })[];
  employeeMailingAddress: Partial<Address>[];
  employeeW2Address: Partial<Address>[];
  employeeEmergencyContact: Texts<'name' | 'relationship' | 'phone'>[];
  employeeOtherDetails: Record<string, unknown>[];
  employeeUnsubscribe: { unsubscribeFlag: boolean }[];
  /** For client users: whether the employee can sign in. */
  employeeEsw?: { eswFlag: boolean }[];
}

type DetailsRecord = BodyOf<Envelope<DetailsReply>>;

/**
 * What can be changed. An address that is the same as home follows it; its own one stays beside, for
 * when it is not the same any more.
 */
export function changeable(record: DetailsRecord | undefined) {
  const personal = record?.employeePersonalDetails[0];
  const contact = record?.employeeEmergencyContact[0];
  const home = addressOf(record?.employeeHomeAddress[0]);
  const mailing = addressOf(record?.employeeMailingAddress[0]);
  const w2 = addressOf(record?.employeeW2Address[0]);
  return {
    nickName: personal?.nickName ?? '',
    phone1: personal?.phone1 ?? '',
    phone2: personal?.phone2 ?? '',
    email: personal?.email ?? '',
    workEmail: personal?.workEmail ?? '',
    home,
    paperlessW2: !!record?.employeeHomeAddress[0]?.paperlessW2,
    mailing,
    isMailingHome: isSameAsHome(home, mailing, true),
    w2,
    isW2Home: isSameAsHome(home, w2, false),
    contactName: contact?.name ?? '',
    relationship: contact?.relationship ?? '',
    contactPhone: contact?.phone ?? '',
    unsubscribeFlag: !!record?.employeeUnsubscribe[0]?.unsubscribeFlag,
  };
}

type Changeable = ReturnType<typeof changeable>;

/** The whole record as it was read, with the changes. */
export function changed(
  record: DetailsRecord,
  edited: Changeable,
  recommended: RecommendedAddress | undefined,
) {
  const { home, mailing, w2, isMailingHome, isW2Home } = edited;
  const { nickName, phone1, phone2, email, workEmail } = edited;
  const { contactName: name, relationship, contactPhone: phone } = edited;
  const { paperlessW2, unsubscribeFlag } = edited;
  const besideHome = (own: Address, isSameAsHomeAddress: boolean) => {
    const { county, schoolDistrictId, ...address } = isSameAsHomeAddress ? home : own;
    return { ...address, isSameAsHomeAddress };
  };
  const changes = {
    employeePersonalDetails: { nickName, phone1, phone2, email, workEmail },
    employeeHomeAddress: { ...home, paperlessW2 },
    employeeMailingAddress: besideHome(mailing, isMailingHome),
    employeeW2Address: besideHome(w2, isW2Home),
    employeeEmergencyContact: { name, relationship, phone },
    employeeOtherDetails: withFlagsAsTexts(record.employeeOtherDetails[0]),
    employeeUnsubscribe: { unsubscribeFlag },
  };
  return {
    ...record,
    ...Object.fromEntries(
      Object.entries(changes).map(([section, fields]) => {
        const [stored] = record[section as keyof typeof changes];
        return [section, [{ ...stored, ...asRead(fields, stored) }]];
      }),
    ),
    ...(recommended && { employeeRecomendedAddress: recommended }),
  };
}
