/*
 * Turns an employee's stored data into the text records that the personal information and the info
 * report show. One operation answers with a single section, chosen by a flag in the request; the
 * other puts several of the same sections together in one reply. The section functions only read:
 * they replace codes by descriptions, turn numbers into text and fill what is not kept with fixed
 * values. They can be called alike with employee, client and world, and each declares just the
 * parameters it needs.
 */
import { clientEnvelope } from '../client-users.ts';
import { describe } from '../codes.ts';
import { readDay, yearsBetween } from '../dates.ts';
import { annualPay } from '../ledger/pay-periods.ts';
import {
  bankAccountTypes,
  employeeStatuses,
  employeeTypes,
  filingStatuses,
  payMethods,
} from '../lookups/codes.ts';
import type { Address, Client, Employee, Tax } from '../model.ts';
import type { Operations } from '../operation.ts';
import { stateName } from '../sample/places.ts';
import type { World } from '../world.ts';
import { employeeOf, maskedSsn, type Named, rateText } from './find.ts';

/** Each section by the flag that asks for it: the name of its list, and its record. */
const sections = {
  employeeInfo: ['employeeGeneralInformation', general],
  employmentInfo: ['employeeEmploymentInformation', employment],
  addressInfo: ['employeeAddressInformation', addresses],
  compensationInfo: ['employeeCompensationInformation', compensation],
  taxInfo: [
    'employeeTaxInformation',
    ({ tax }: Employee) => ({ ...federal(tax), ...states(tax, 'state') }),
  ],
  otherInfo: ['employeeOtherInformation', others],
} satisfies Record<string, [string, (employee: Employee, client: Client, world: World) => object]>;

/**
 * The table uses satisfies instead of a type annotation, so its keys stay known and this is the
 * union of the six flags rather than plain string.
 */
type Section = keyof typeof sections;

export const recordOperations: Operations = {
  employeePersonalInformation: clientEnvelope<Named & Partial<Record<Section, boolean>>>((call) => {
    const employee = employeeOf(call);
    // The first flag set wins, in the order of the table: with both addressInfo and taxInfo set,
    // only the addresses are sent. The request has to set at least one, since the cast hides the
    // undefined that find gives otherwise.
    const asked = Object.keys(sections).find((flag) => call.input[flag as Section]) as Section;
    const [list, read] = sections[asked];
    // The name of the list becomes the key of the reply, and the single record is wrapped in an
    // array.
    return { [list]: [read(employee, call.world.client(employee.clientId), call.world)] };
  }),

  employeeReportsInfoInquiry: clientEnvelope<Named>((call) => {
    const employee = employeeOf(call);
    const { deposits, tax } = employee;
    // The contact is split off here so that it appears under emergencyInformation only and not a
    // second time among the general data.
    const { contactName, contactRelationship, contactTelephone, ...person } = general(
      employee,
      call.world.client(employee.clientId),
      call.world,
    );
    // An account shows its last four digits behind six X's whatever its length, so 12345678
    // becomes XXXXXX5678. A deposit with method B has no amount of its own to show and reads
    // Balance.
    return {
      employeeGeneralInformation: [
        { ...person, currentPayRate: rateText(employee.compensation.payRate) },
      ],
      directDeposit: deposits.map((line) => ({
        type: describe(bankAccountTypes, line.bankAccountTypeCode),
        account: `XXXXXX${line.accountNumber.slice(-4)}`,
        amount: line.depositMethodCode === 'B' ? 'Balance' : line.depositAmount,
        status: line.depositLineStatusCode === 'ST-001' ? 'Active' : 'Inactive',
      })),
      stateGovernment: [states(tax, '')],
      federalGovernment: [federal(tax)],
      emergencyInformation: [{ contactName, contactRelationship, contactTelephone }],
      otherItems: [others(employee)],
    };
  }),
};

/**
 * The client is not needed, but its place must be kept because the world comes third in every
 * call. The keys are the names in the reply, so addreess1 has to keep its spelling.
 */
function general(
  { employeeId, personal, homeAddress, emergencyContact }: Employee,
  _: Client,
  { today }: World,
) {
  // The age is counted up to the world's today, not the computer's clock, so it moves with the
  // sample world.
  return {
    ssn: maskedSsn({ personal }),
    employeeId,
    firstName: personal.firstName,
    lastName: personal.lastName,
    middleInitial: personal.middleName.slice(0, 1),
    emailAddress: personal.email,
    homePhone: personal.phone1,
    addreess1: homeAddress.address1,
    address2: secondLine(homeAddress),
    zipCode: homeAddress.zip,
    city: homeAddress.city,
    state: homeAddress.stateCode,
    nickName: personal.nickName,
    birthDate: personal.birthDate,
    age: String(yearsBetween(readDay(personal.birthDate), today)),
    ethnicity: personal.ethnicity,
    gender: personal.gender,
    maritalStatus: personal.maritalStatus,
    contactName: emergencyContact.name,
    contactRelationship: emergencyContact.relationship,
    contactTelephone: emergencyContact.phone,
  };
}

function employment({ employment, compensation }: Employee, client: Client) {
  // The job may be missing from the client's list; title and class are then empty, while the code
  // is still shown as stored.
  const job = client.jobs.find(({ code }) => code === employment.jobCode);
  return {
    clientName: client.dbaName,
    jobTitle: job?.description ?? '',
    jobCode: employment.jobCode,
    jobCodeDate: employment.jobDate,
    employeeStatus: describe(employeeStatuses, employment.statusCode),
    employeeStatusDate: employment.statusDate,
    employeeType: describe(employeeTypes, employment.typeCode),
    employeeTypeDate: employment.typeDate,
    benefitGroup: describe(client.benefitGroups, employment.benefitGroupCode),
    benefitEndDate: '',
    workShift: describe(client.shifts, employment.shiftCode),
    projectCode: employment.projectCode,
    department: describe(client.departments, employment.departmentCode),
    division: describe(client.divisions, employment.divisionCode),
    location: describe(client.worksites, employment.worksiteCode),
    unionCode: '',
    employeeClockNumber: employment.clockNumber,
    payGroup: describe(client.payGroups, compensation.payGroup),
    payMethod: describe(payMethods, compensation.payMethodCode),
    wCClassCode: job?.workersCompClass ?? '',
    peoStartDate: employment.originalHireDate,
    clientStart: employment.lastHireDate,
    employerId: client.clientId,
  };
}

/**
 * Three addresses fit into one flat record because each gets its own prefix: homeCity,
 * mailingCity, w2City.
 */
function addresses({ personal, homeAddress, mailingAddress, w2Address }: Employee) {
  return {
    emailAddress: personal.email,
    ...address('home', homeAddress),
    ...address('mailing', mailingAddress),
    ...address('w2', w2Address),
  };
}

function address(kind: string, place: Address) {
  return {
    [`${kind}Addreess1`]: place.address1,
    [`${kind}Address2`]: secondLine(place),
    [`${kind}City`]: place.city,
    [`${kind}State`]: place.stateCode,
    [`${kind}ZipCode`]: place.zip,
  };
}

/**
 * The unit number steps in only when the second line is empty: '' with 'Apt 4' gives 'Apt 4', but
 * if both are filled the unit number is not shown.
 */
function secondLine({ address2, unitNumber }: Address): string {
  return address2 || unitNumber;
}

/**
 * The original hire date serves three fields here, seniority and peoStartDate included, so
 * changing it in the employment moves all of them.
 */
function compensation({ compensation, employment }: Employee, client: Client) {
  const { payRate, payGroup, standardHours, timeSheetHours, lastReviewDate } = compensation;
  return {
    currentPayRate: rateText(payRate),
    currentPayPeriod: describe(client.payGroups, payGroup),
    currentAnnualizedPay: annualPay(compensation).toFixed(2),
    standardHours: String(standardHours),
    autoAcceptTS: 'NO',
    defaultTS: String(timeSheetHours),
    dailyTimesheets: 'NO',
    lastHireDate: employment.lastHireDate,
    originalHireDate: employment.originalHireDate,
    seniorityDate: employment.originalHireDate,
    peoStartDate: employment.originalHireDate,
    lastPerformanceReviewDate: lastReviewDate,
    leaveReturnDate: '',
    termReason: employment.terminationReason,
  };
}

/**
 * Numbers are sent as text, so zero dependants read '0' and not an empty field. Empty strings and
 * the fixed YES and NO stand for values that do not come from the employee's tax data.
 */
function federal({ federal, i9 }: Tax) {
  return {
    filingStatus: describe(filingStatuses, federal.filingStatusCode),
    withholding: String(federal.exemptions),
    overrideType: '',
    overrideAmount: '',
    eicFileStatus: '',
    w4Filed: 'YES',
    w4year: federal.w4FiledYear,
    w5Filed: 'NO',
    w5Year: '',
    federalW4MultiJob: yesOrNo(federal.multiJob),
    federalW4Dependants: String(federal.dependants),
    federalW4OtherIncome: String(federal.otherIncome),
    federalW4Deductions: String(federal.deductions),
    insI9FormCompleted: yesOrNo(i9.completed),
    ircaIdDocument: i9.document,
    ircaIdDocumentNumber: i9.documentNumber,
    alienRegistrationNumber: '',
    renewDate: i9.renewDate,
    ficaExemptNumber: yesOrNo(federal.ficaExempt),
  };
}

/** The first two states in one record, by number. Some names begin with `state` in one reply only. */
function states({ states, federal }: Tax, start: 'state' | '') {
  // With 'state' as start, filingStatus1 becomes stateFilingStatus1; with '' the name stays as it
  // is. Keys below that do not go through here are the same in both replies.
  const named = (name: string) => (start ? start + name[0].toUpperCase() + name.slice(1) : name);
  // The two numbered records have no key in common, so merging them loses nothing. A third state
  // is not shown.
  return Object.assign(
    {},
    ...['1', '2'].map((number, index) => {
      const state = states[index];
      // The W-4 amounts carry no number for the first state and a 2 for the second:
      // stateW4Deductions, then stateW4Deductions2.
      const end = index ? number : '';
      // Leaves the fields of a missing state empty. The text is worked out before the call even
      // then, which is why the allowance is read with ?. and the resulting 'undefined' is dropped
      // here.
      const ifAny = (text: string) => (state ? text : '');
      // Both states repeat the W-4 figures of the federal record. The non-resident certification
      // depends on position alone: NO for the first state, YES for the second.
      return {
        [`state${number}`]: state ? stateName(state.stateCode).toUpperCase() : '',
        [named(`filingStatus${number}`)]: describe(filingStatuses, state?.filingStatusCode),
        [named(`altCalc${number}`)]: ifAny('NO'),
        [named(`allowances${number}`)]: ifAny(String(state?.allowance)),
        [named(`secAllows${number}`)]: ifAny('0'),
        [named(`exemption${number}`)]: ifAny('0'),
        [named(`supplementalExemption${number}`)]: ifAny('0'),
        [named(`nonResidentCertification${number}`)]: ifAny(yesOrNo(index > 0)),
        [`stateOverrideType${number}`]: '',
        [`stateOverrideAmount${number}`]: '',
        [`stateW4Filed${number}`]: ifAny('YES'),
        [`stateW4Year${number}`]: ifAny(federal.w4FiledYear),
        [`stateW4MultiJob${end}`]: ifAny(yesOrNo(federal.multiJob)),
        [`stateW4Dependants${end}`]: ifAny(String(federal.dependants)),
        [`stateW4OtherIncome${end}`]: ifAny(String(federal.otherIncome)),
        [`stateW4Deductions${end}`]: ifAny(String(federal.deductions)),
      };
    }),
  );
}

function others({ other, employment }: Employee) {
  // Only a stored 'Y' counts as YES; a missing entry or any other text gives NO. The name is the
  // stored one, which can differ from the key in the reply, as with activeDutyVet.
  const flag = (name: string) => yesOrNo(other[name] === 'Y');
  return {
    handicapped: flag('handicapped'),
    smoker: flag('smoker'),
    courtOrderedMedical: flag('courtOrderedMedical'),
    hawaiiMedicalWaiverYear: '',
    mailCheckHome: flag('mailCheckHome'),
    officer: flag('officer'),
    citizenship: other['citizenship'],
    licensePlateNumber: other['licensePlateNumber'],
    driverLicenseNumber: '',
    licenseExpireDate: '',
    stateIssuingLicense: other['stateIssuingLicense'],
    serviceMedalVet: flag('serviceMedalVet'),
    blind: flag('blind'),
    disabledVet: flag('disabledVet'),
    taxCreditEmployee: flag('taxCreditEmployee'),
    ohioFormC112Signed: 'NO',
    scorpPrincipal: flag('scorpPrincipal'),
    vietnamVet: flag('vietnamVet'),
    handBookMailed: other['handbookMailedOn'],
    handBookReceived: other['handbookReceivedOn'],
    maxGarnishmentPercent: other['maxGarnishment'],
    clockNumber: employment.clockNumber,
    newlySeparatedVet: flag('newlySeparatedVet'),
    activeDutyBadgeVet: flag('activeDutyVet'),
  };
}

function yesOrNo(value: boolean): string {
  return value ? 'YES' : 'NO';
}
