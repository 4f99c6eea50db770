/*
 * Describes the tabs of an employee's record as data: for each, the call that fetches it and a
 * function that lays out the reply. RecordSection makes the call by its key and passes `blocks` on
 * to RecordBlocks, which runs it with the reply and with what decides on the fields. The blocks of
 * one section share a single list of the reply, so they show different fields of the same records.
 * Where a value is rewritten for display, that happens on a copy, and the other blocks still see
 * what was sent.
 */
import type { FieldLine, ReadBlocks, SentRecord } from './record-blocks';
import type { ReportsEmployeeInformationService } from './record-services';
import { federalForm, stateBlock } from './w4-fields';

/**
 * An entry added to `personalSections` gets a tab and a place in the last tab without further
 * changes, as both are built from that list.
 */
export interface PersonalSection {
  /** Tells the tabs apart. */
  route: string;
  name: string;
  /**
   * The key of a call and not the call itself, so the list can stand outside any component; the
   * section looks the key up on the service it injects. Private members are no part of `keyof`, so
   * only the six calls fit.
   */
  operation: keyof ReportsEmployeeInformationService;
  /**
   * Runs inside a `computed`, again whenever the reply or the states change, so it must only read
   * its arguments and return new blocks.
   */
  blocks: ReadBlocks;
}

/**
 * The inquiry uses these lines too, less the fields that its record lacks, so a caption changed
 * here changes on both pages. `addreess1` has to keep its spelling, as the value is looked up by
 * it.
 */
export const employeeLines: FieldLine[] = [
  { ssn: 'Social Security Number', employeeId: 'Employee ID' },
  { firstName: 'First Name', lastName: 'Last Name', middleInitial: 'Middle Initial' },
  { emailAddress: 'Email Address', homePhone: 'Home Phone' },
  { addreess1: 'Home Address', address2: 'Apt/Suite' },
  { zipCode: 'Zip Code', city: 'City', state: 'State' },
  { nickName: 'Nickname', birthDate: 'Date of Birth', age: 'Age' },
  { ethnicity: 'Ethnicity', gender: 'Gender', maritalStatus: 'Marital Status' },
];

/**
 * The order is that of the tabs and of the sections on the last tab, and the page opens with the
 * first entry. The route `tax` is also what makes RecordSection ask for the states, so it can't be
 * renamed here alone.
 */
export const personalSections: PersonalSection[] = [
  {
    route: 'eeInfo',
    name: 'Employee',
    operation: 'getEmployeeEEInformation',
    // Only the first block needs the rewritten birth date; the contact reads the records as they
    // were sent. The `?.` leaves an absent list undefined, which shows as a block with no data.
    blocks: ({ employeeGeneralInformation: records }) => [
      { records: records?.map(withShownBirthDate), lines: employeeLines },
      {
        heading: 'Emergency Contact',
        records,
        lines: [
          {
            contactName: 'Contact Name',
            contactRelationship: 'Relationship',
            contactTelephone: 'Contact Phone',
          },
        ],
      },
    ],
  },
  {
    route: 'employmentInfo',
    name: 'Employment',
    operation: 'getEmployeeEmployementInfo',
    // The joined text takes the place of `payGroup` on a copy, so the caption for group and method
    // needs only that one field. The spread has to come first, or the value as sent would win over
    // the joined one.
    blocks: ({ employeeEmploymentInformation: records }) => [
      {
        records: records?.map((record) => ({ ...record, payGroup: getPayGroupMethod(record) })),
        lines: [
          { clientName: 'Client Name', jobTitle: 'Job Title' },
          { jobCode: 'Job Code', jobCodeDate: 'Job Date' },
          { employeeStatus: 'Status', employeeStatusDate: 'Status Date' },
          { employeeType: 'Type', employeeTypeDate: 'Type Date' },
          {
            benefitGroup: 'Benefit Group',
            benefitEndDate: 'Benefits Thru Date',
            workShift: 'Work Shift',
          },
          { projectCode: 'Project Code', department: 'Department', division: 'Division' },
          {
            location: 'Location',
            unionCode: 'Union Code',
            employeeClockNumber: 'Employee/Clock #',
          },
          { payGroup: 'Pay Group/ Method', wCClassCode: 'W/C Class Code' },
        ],
      },
      {
        heading: 'Client Info',
        records,
        lines: [
          {
            peoStartDate: 'PEO Start Date',
            clientStart: 'Client Start Date',
            employerId: 'Employer ID',
          },
        ],
      },
    ],
  },
  {
    route: 'address',
    name: 'Address',
    operation: 'getEmployeeAddressInfo',
    // All three addresses are fields of the same record and differ only in their prefix, so one
    // record appears once in each block.
    blocks: ({ employeeAddressInformation: records }) => [
      {
        records,
        lines: [...addressLines('home', 'Home Address'), { emailAddress: 'Email' }],
      },
      {
        heading: 'Mailing Address',
        records,
        lines: addressLines('mailing', 'Mailing Address'),
      },
      { heading: 'W-2 Address', records, lines: addressLines('w2', 'Mailing Address') },
    ],
  },
  {
    route: 'compensation',
    name: 'Compensation',
    operation: 'getEmployeeCompensationInfo',
    // The two pay fields are spread in on either side of the pay period to keep their places. When
    // `showsPay` is false, spreading `false` adds nothing, and the pay period stands alone in its
    // line.
    blocks: ({ employeeCompensationInformation: records }, { showsPay }) => [
      {
        records,
        lines: [
          {
            ...(showsPay && { currentPayRate: 'Current Pay Rate' }),
            currentPayPeriod: 'Pay Period',
            ...(showsPay && { currentAnnualizedPay: 'Current Annualized Pay' }),
          },
          {
            standardHours: 'Standard Hours',
            autoAcceptTS: 'Auto Accept T/S',
            defaultTS: 'Default T/S Hours',
          },
          { dailyTimesheets: 'Daily Timesheets' },
        ],
      },
      {
        heading: 'Work History',
        records,
        lines: [
          {
            lastHireDate: 'Last Hire Date',
            originalHireDate: 'Orig Hire Date',
            seniorityDate: 'Seniority Date',
          },
          {
            peoStartDate: 'PEO Start Date',
            lastPerformanceReviewDate: 'Last Performance Review',
            leaveReturnDate: 'Leave Return Date',
          },
          { termReason: 'Reason Terminated' },
        ],
      },
    ],
  },
  {
    route: 'tax',
    name: 'Tax',
    operation: 'getEmployeeTaxInfo',
    // `federalLines` is passed uncalled, since the form is chosen for each record. `stateBlock`
    // brings records of its own, two for each one given: a single record fills one entry in the
    // first two blocks and two in the last. Its field names aren't those of the inquiry, which has
    // `filingStatus#` where this reply has `stateFilingStatus#`, so the two sets of captions can't
    // be exchanged.
    blocks: ({ employeeTaxInformation: records }, { states2020 }) => [
      { records, lines: federalLines },
      {
        heading: 'I-9 Form Information',
        records,
        lines: [
          { insI9FormCompleted: 'Completed INS Form', ircaIdDocument: 'IRCA ID Document' },
          {
            ircaIdDocumentNumber: 'IRCA Document Number',
            alienRegistrationNumber: 'Alien Registration #',
            renewDate: 'Renew Date',
            ficaExemptNumber: 'FICA Exempt',
          },
        ],
      },
      {
        heading: 'State Government',
        ...stateBlock(
          records,
          {
            'state#': 'State #',
            'stateFilingStatus#': 'Filing Status #',
            'stateAltCalc#': 'Alt Calc #',
            'stateAllowances#': 'Allowance #',
            'stateSecAllows#': 'Sec Allowance #',
            'stateExemption#': 'Exemption #',
            'stateSupplementalExemption#': 'Supp Exemption #',
            'stateNonResidentCertification#': 'Non-res Cert #',
            'stateOverrideType#': 'Over Type #',
            'stateOverrideAmount#': 'Over Amount #',
          },
          states2020,
        ),
      },
    ],
  },
  {
    route: 'other',
    name: 'Other',
    operation: 'getEmployeeOtherInfo',
    // Lines of at most three fields, of which the first in each is marked as starting a line;
    // moving a field to another line changes the layout and not the value.
    blocks: ({ employeeOtherInformation: records }) => [
      {
        records,
        lines: [
          {
            handicapped: 'Handicapped',
            smoker: 'Smoker',
            courtOrderedMedical: 'Court Ordered Medical',
          },
          {
            hawaiiMedicalWaiverYear: 'Hawaii Medical Waiver',
            mailCheckHome: 'Mail Check Home',
            officer: 'Officer',
          },
          { citizenship: 'Citizenship', licensePlateNumber: 'License Plate #' },
          {
            driverLicenseNumber: 'Drivers License #',
            licenseExpireDate: 'License Expiration Date',
            stateIssuingLicense: 'State Issuing License',
          },
          {
            serviceMedalVet: 'Service Medal Vet',
            blind: 'Blind',
            disabledVet: 'Disabled Vet',
          },
          {
            taxCreditEmployee: 'Tax Credit Employee',
            ohioFormC112Signed: 'Ohio Form C112 Signed',
            scorpPrincipal: 'S-Corp Principal',
          },
          {
            vietnamVet: 'Vietnam Vet',
            handBookMailed: 'Handbook Mailed',
            handBookReceived: 'Handbook Received',
          },
          {
            maxGarnishmentPercent: 'Max Garnishment %',
            clockNumber: 'Clock Number',
            newlySeparatedVet: 'Newly Separated Vet',
          },
          { activeDutyBadgeVet: 'Active Duty Badge Vet' },
        ],
      },
    ],
  },
];

function withShownBirthDate(record: SentRecord): SentRecord {
  // `replaceAll` changes each slash, so `a/b/c` becomes `a-b-c`. Without a birth date the value
  // stays undefined, though the copy then has the key.
  return { ...record, birthDate: record['birthDate']?.replaceAll('/', '-') };
}

function getPayGroupMethod({ payGroup, payMethod }: SentRecord): string {
  // Absent and empty parts go before the join, so no stray dash is left: `A` and `B` give `A - B`,
  // `A` alone gives `A`, and neither gives an empty text.
  return [payGroup, payMethod].filter(Boolean).join(' - ');
}

/** The first line is misspelt in all three addresses. */
function addressLines(kind: string, caption: string): FieldLine[] {
  // For `home` the names come out as `homeAddreess1`, `homeAddress2`, `homeCity`, `homeState` and
  // `homeZipCode`. A new kind works only if its fields follow this pattern, misspelling included.
  return [
    { [`${kind}Addreess1`]: caption, [`${kind}Address2`]: 'Apt/Suite' },
    { [`${kind}City`]: 'City', [`${kind}State`]: 'State', [`${kind}ZipCode`]: 'Zip Code' },
  ];
}

/**
 * Filing status and the two years belong to each of the three layouts; the form only decides what
 * stands with them. With 2019 the years share a line with the EIC status, with 2020 they follow
 * the filing status and the four newer fields get a line below.
 */
function federalLines(record: SentRecord): FieldLine[] {
  const filingStatus = { filingStatus: 'Filing Status' };
  const years = { w4year: 'W-4 Filed Year', w5Year: 'W-5 Filed Year' };
  switch (federalForm(record)) {
    case 'before 2020':
      return [
        {
          ...filingStatus,
          withholding: 'Withholding',
          overrideType: 'Override Type',
          overrideAmount: 'Override Amount',
        },
        { eicFileStatus: 'EIC File Status', ...years },
      ];
    case 'since 2020':
      return [
        { ...filingStatus, ...years },
        {
          federalW4MultiJob: 'W4 Multi-Job',
          federalW4Dependants: 'W4 Dependents',
          federalW4OtherIncome: 'W4 Other Income',
          federalW4Deductions: 'W4 Deductions',
        },
      ];
    default:
      // Reached when `w4year` is missing or isn't a number: it becomes NaN, for which both
      // comparisons in `federalForm` are false. Only the fields common to both forms are shown
      // then.
      return [{ ...filingStatus, ...years }];
  }
}
