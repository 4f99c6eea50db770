import type { RecordField } from '../../core/ui/field/record-fields';

/** In the order in which they are shown. In a text, a 1 is a number, not a "yes". */
const kinds = {
  handicapped: 'flag',
  blind: 'flag',
  smoker: 'flag',
  courtOrderedMedical: 'flag',
  hawaiiMedicalWaiver: 'flag',
  mailCheckHome: 'flag',
  officer: 'flag',
  citizenship: 'text',
  licensePlateNumber: 'text',
  stateIssuingLicense: 'text',
  vietnamVet: 'flag',
  serviceMedalVet: 'flag',
  disabledVet: 'flag',
  newlySeparatedVet: 'flag',
  activeDutyVet: 'flag',
  taxCreditEmployee: 'flag',
  scorpPrincipal: 'flag',
  handbookMailedOn: 'text',
  handbookReceivedOn: 'text',
  maxGarnishment: 'text',
  clockNumber: 'text',
} as const;

type Name = keyof typeof kinds;

type OtherDetails = Readonly<Record<string, unknown>>;

/** The back office sends flags in several ways, and takes them back as "YES" and "NO". */
export function withFlagsAsTexts(details: OtherDetails): OtherDetails {
  const text = (field: string, value: unknown) => {
    if (kinds[field as Name] !== 'flag') return value;
    if (value === false) return 'NO';
    return value === true || value === 1 || value === '1' ? 'YES' : value;
  };
  return Object.fromEntries(
    Object.entries(details).map(([field, value]) => [field, text(field, value)]),
  );
}

/** For `app-record-fields`: what the back office knows of the employee, as it is shown. */
export function otherDetails(details: OtherDetails, labels: Record<Name, string>) {
  const record = Object.fromEntries(
    Object.entries(withFlagsAsTexts(details)).map(([field, value]) => [
      field,
      String(value ?? '').toUpperCase(),
    ]),
  );
  const fields = (Object.keys(kinds) as Name[])
    .filter((field) => field in record)
    .map((field): RecordField<typeof record> => ({ field, label: labels[field] }));
  return { record, fields };
}
