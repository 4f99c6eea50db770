/*
 * Turns the inquiry's reply into blocks, each of which pairs one list of the reply with the
 * captions of its fields. The lines are fixed where the fields are the same for each record, and a
 * function of the record where they hang on what was sent, on the state or on the W-4 year. A list
 * that the reply lacks is passed on as undefined and ends as a block without records, so its
 * heading still shows.
 */
import { employeeLines } from './personal-sections';
import type { FieldLine, ReadBlocks, SentRecord } from './record-blocks';
import { federalForm, stateBlock } from './w4-fields';

/** All of the inquiry, in the order of the page. */
export const inquiryBlocks: ReadBlocks = (reply, { showsPay, states2020 }) => {
  return [
    {
      records: reply['employeeGeneralInformation'],
      // The pay rate gets a line of its own below the general ones. Without `showsPay` an empty
      // array is spread, which adds no line at all.
      lines: (record) => [
        ...generalLines(record),
        ...(showsPay ? [{ currentPayRate: 'Current Pay Rate' }] : []),
      ],
    },
    {
      heading: 'Direct Deposit',
      records: reply['directDeposit'],
      lines: [{ type: 'Type', account: 'Account', amount: 'Amount', status: 'Status' }],
    },
    {
      heading: 'State Withholding',
      ...stateBlock(reply['stateGovernment'], stateCaptions, states2020),
    },
    {
      heading: 'Federal Withholding',
      records: reply['federalGovernment'],
      lines: federalLines,
    },
    {
      heading: 'Emergency Contact',
      records: reply['emergencyInformation'],
      lines: [
        {
          contactName: 'Contact Name',
          contactRelationship: 'Relation',
          contactTelephone: 'Telephone',
        },
      ],
    },
    { heading: 'Other Items', records: reply['otherItems'], lines: [otherItems] },
  ];
};

/** The back office doesn't send all that it knows of an employee here. */
function generalLines(record: SentRecord): FieldLine[] {
  // A caption stays when its field is a key of the record, even with an empty value. A record with
  // `city` and `state` but no `zipCode` turns that line of three into one of two, and a line that
  // loses all its captions is dropped.
  return employeeLines
    .map((line) => Object.fromEntries(Object.entries(line).filter(([field]) => field in record)))
    .filter((line) => Object.keys(line).length);
}

/**
 * `stateBlock` puts the state's number for "#" in both name and caption: for the second state
 * `allowances#` is read as `allowances2` and captioned with a 2. It leaves out the names that
 * contain "allow" where the state has the new form, so a renamed key must keep that word.
 */
const stateCaptions: FieldLine = {
  'state#': 'State #',
  'filingStatus#': 'Filing Status #',
  'altCalc#': 'Alt Calc #',
  'allowances#': 'Allowances #',
  'secAllows#': 'Secondary Allowances #',
  'exemption#': 'Exemption #',
  'supplementalExemption#': 'Supplementary Exemption #',
  'nonResidentCertification#': 'Non Res Cert #',
  'stateOverrideType#': 'Override Type #',
  'stateOverrideAmount#': 'Override Number #',
  'stateW4Filed#': 'W4 Filed #',
  'stateW4Year#': 'W4 Year #',
};

/**
 * A `w4year` of 2019 adds four fields to the first line, 2020 adds a fourth line instead, and a
 * missing year adds neither. An empty year counts as 0, and so as old.
 */
function federalLines(record: SentRecord): FieldLine[] {
  const form = federalForm(record);
  return [
    {
      filingStatus: 'Filing Status',
      ...(form === 'before 2020' && {
        withholding: 'Withholding',
        overrideType: 'Override Type',
        overrideAmount: 'Override Amount',
        eicFileStatus: 'EIC File Status',
      }),
    },
    {
      insI9FormCompleted: 'INS I-9 Form Completed',
      ircaIdDocument: 'IRCA ID Document',
      alienRegistrationNumber: 'Alien Registration Number',
      ircaIdDocumentNumber: 'IRCA Document Number',
    },
    {
      w4Filed: 'W-4 Filed',
      w4year: 'W-4 Year',
      w5Filed: 'W-5 Filed',
      w5Year: 'W-5 Year',
      renewDate: 'Renew Date',
      ficaExemptNumber: 'FICA Exempt',
    },
    ...(form === 'since 2020'
      ? [
          {
            federalW4MultiJob: 'W-4 Multi Job',
            federalW4Dependants: 'W-4 Dependents',
            federalW4OtherIncome: 'W-4 Other Income',
            federalW4Deductions: 'W-4 Deductions',
          },
        ]
      : []),
  ];
}

/**
 * All 24 fields form a single line, so only `handicapped` is marked as starting one. The personal
 * record has the same fields in nine lines.
 */
const otherItems: FieldLine = {
  handicapped: 'Handicapped',
  smoker: 'Smoker',
  courtOrderedMedical: 'Court Ordered Medical',
  hawaiiMedicalWaiverYear: 'Hawaii Medical Waiver',
  mailCheckHome: 'Mail Check Home',
  officer: 'Officer',
  citizenship: 'Citizenship',
  licensePlateNumber: 'License Plate Number',
  driverLicenseNumber: 'Driver License Number',
  licenseExpireDate: 'License Expires Date',
  stateIssuingLicense: 'State Issuing License',
  serviceMedalVet: 'Service Medal Vet',
  blind: 'Blind',
  disabledVet: 'Disabled Vet',
  taxCreditEmployee: 'Tax Credit Employee',
  ohioFormC112Signed: 'Ohio Form C112 Signed',
  scorpPrincipal: 'S-Corp Principal',
  vietnamVet: 'Vietnam Vet',
  handBookMailed: 'HandBook Mailed',
  handBookReceived: 'HandBook Received',
  maxGarnishmentPercent: 'Max Garnishment %',
  clockNumber: 'Clock Number',
  newlySeparatedVet: 'Newly Separated Vet',
  activeDutyBadgeVet: 'Active Duty Badge Vet',
};
