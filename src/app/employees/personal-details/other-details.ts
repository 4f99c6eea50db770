import type { RecordField } from '../../core/ui/field/record-fields';

/**
 * In the order in which they are shown, which is that of their labels among the texts. Among the texts, a
 * 1 is a number, not a "yes".
 */
const kinds: Record<string, 'flag' | 'text'> = {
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
};

type OtherDetails = Readonly<Record<string, unknown>>;

/** The back office sends flags in several ways, and takes them back as "YES" and "NO". */
export function withFlagsAsTexts(details: OtherDetails): OtherDetails {
  const text = (field: string, value: unknown) => {
    if (kinds[field] !== 'flag') return value;
    if (value === false) return 'NO';
    return value === true || value === 1 || value === '1' ? 'YES' : value;
  };
  return Object.fromEntries(
    Object.entries(details).map(([field, value]) => [field, text(field, value)]),
  );
}

/** For `app-record-fields`: what the back office knows of the employee, as it is shown. */
export function otherDetails(details: OtherDetails, labels: readonly { dataPoint: string }[]) {
  const record = Object.fromEntries(
    Object.entries(withFlagsAsTexts(details)).map(([field, value]) => [
      field,
      String(value ?? '').toUpperCase(),
    ]),
  );
  const fields = Object.keys(kinds)
    .map((field, index): RecordField<typeof record> => ({ field, label: labels[index].dataPoint }))
    .filter(({ field }) => field in record);
  return { record, fields };
}
