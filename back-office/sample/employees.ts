import { addDays, dayText } from '../dates.ts';
import type { Client, Deposit, Employee } from '../model.ts';
import { banks } from './banks.ts';
import type { Dice } from './dice.ts';
import { places, streetNames } from './places.ts';

const firstNames = {
  Female:
    'Abigail Aisha Alma Ana Beatriz Bianca Camila Chloe Daria Dina Elsa Farah Flora Grace Hana Ines Jada Julia Karen Lara Lucia Maria Nadia Olga Paula Rosa Sara Tara Uma Wendy Zoe'.split(
      ' ',
    ),
  Male: 'Adam Amir Andre Ben Boris Carl Daniel Diego Eli Emil Felix George Hugo Ivan Jonas Kenji Leo Malik Milo Noah Omar Pedro Ruben Simon Theo Victor Yusuf'.split(
    ' ',
  ),
};
const lastNames =
  'Abbott Alvarez Anand Baker Banks Becker Bennett Blake Bose Brandt Castillo Chen Cole Cruz Dalton Delgado Diaz Dunn Eriksen Farmer Fischer Flores Fox Garza Gibson Grant Greco Hale Haddad Hart Hayes Ibarra Jensen Kaplan Keller Khan Kim Lane Larsen Lopez Mann Marsh Mendez Meyer Moreno Nash Novak Okafor Ortiz Park Patel Perry Quiroga Ramos Reyes Rossi Salazar Sato Schmidt Shah Silva Stone Tanaka Torres Tran Vargas Vega Walsh Weber Wong Yilmaz Young Zamora'.split(
    ' ',
  );

/** Facts about a person that are mostly not so. */
const yesOrNo = [
  'handicapped',
  'blind',
  'smoker',
  'courtOrderedMedical',
  'hawaiiMedicalWaiver',
  'mailCheckHome',
  'officer',
  'vietnamVet',
  'serviceMedalVet',
  'disabledVet',
  'newlySeparatedVet',
  'activeDutyVet',
  'taxCreditEmployee',
  'scorpPrincipal',
];

/** Hires someone: a full record, as it would stand after some time with the client. */
export function hire(
  dice: Dice,
  today: Date,
  { clientId, ...client }: Client,
  number: number,
  name?: { firstName: string; lastName: string },
): Employee {
  const gender = dice.pick(['Female', 'Male'] as const);
  const firstName = name?.firstName ?? dice.pick(firstNames[gender]);
  const lastName = name?.lastName ?? dice.pick(lastNames);
  const mail = `${firstName}.${lastName}`.toLowerCase();
  const home = dice.pick(places);
  const address = {
    address1: `${dice.between(1, 999)} ${dice.pick(streetNames)}`,
    address2: '',
    unitNumber: dice.chance(0.3) ? String(dice.between(1, 40)) : '',
    city: home.city,
    stateCode: home.stateCode,
    zip: home.zip,
    zip4: dice.digits(4),
  };

  const age = dice.between(19, 64);
  const daysEmployed = dice.between(20, Math.min(3600, (age - 18) * 365));
  const hired = addDays(today, -daysEmployed);
  // People with a name of their own can sign in, so they are still there.
  const gone = !name && dice.chance(0.1);
  const statusCode = gone ? 'TM' : !name && dice.chance(0.05) ? dice.pick(['F', 'LP', 'LU']) : 'A';
  const fullTime = dice.chance(0.8);
  const job = dice.pick(client.jobs);
  const salaried = job.pay[1] > 35;
  const payGroup = dice.pick(client.payGroups).code;

  return {
    employeeId: `E${clientId.at(-1)}${String(number).padStart(4, '0')}`,
    clientId,
    personal: {
      firstName,
      middleName: dice.chance(0.4) ? dice.pick(lastNames)[0] : '',
      lastName,
      nickName: '',
      birthDate: dayText(addDays(today, -Math.round((age + dice.roll()) * 365.25))),
      ssn: `9${dice.digits(2)}-${dice.digits(2)}-${dice.digits(4)}`,
      gender,
      ethnicity: 'Not Specified',
      maritalStatus: dice.pick(['Single', 'Married']),
      phone1: `(602) 555-01${dice.digits(2)}`,
      phone2: `(602) 555-01${dice.digits(2)}`,
      email: `${mail}@example.com`,
      workEmail: `${mail}@${client.group.split(' ')[0].toLowerCase()}.example`,
    },
    homeAddress: { ...address, paperlessW2: dice.chance(0.5) },
    mailingAddress: { ...address, isSameAsHomeAddress: true },
    w2Address: { ...address, isSameAsHomeAddress: true },
    emergencyContact: {
      name: `${dice.pick(firstNames.Female)} ${lastName}`,
      relationship: dice.pick(['Spouse', 'Parent', 'Sibling']),
      phone: `(602) 555-01${dice.digits(2)}`,
    },
    other: {
      ...Object.fromEntries(yesOrNo.map((name) => [name, 'N'])),
      citizenship: 'US',
      licensePlateNumber: '',
      stateIssuingLicense: '',
      handbookMailedOn: dayText(hired),
      handbookReceivedOn: dayText(addDays(hired, 5)),
      maxGarnishment: '25',
    },
    unsubscribe: { unsubscribeFlag: false },
    employment: {
      statusCode,
      statusDate: dayText(gone ? addDays(today, -dice.between(1, daysEmployed)) : hired),
      typeCode: fullTime ? 'FT' : 'PT',
      typeDate: dayText(hired),
      jobCode: job.code,
      jobDate: dayText(hired),
      divisionCode: dice.pick(client.divisions).code,
      departmentCode: dice.pick(client.departments).code,
      worksiteCode: dice.pick(client.worksites).code,
      projectCode: dice.pick(client.projects).code,
      shiftCode: dice.pick(client.shifts).code,
      // The first to be hired leads the others.
      supervisorId: number === 1 ? '' : `E${clientId.at(-1)}0001`,
      originalHireDate: dayText(hired),
      lastHireDate: dayText(hired),
      terminationReason: gone ? dice.pick(['Resigned', 'Moved away', 'End of season']) : '',
      rehireOkay: gone ? dice.pick(['Y', 'N']) : '',
      benefitGroupCode: fullTime ? 'FT' : 'PT',
      employeeNumber: '',
      clockNumber: String(number).padStart(5, '0'),
    },
    compensation: {
      payMethodCode: salaried ? 'S' : 'H',
      payRate: dice.between(job.pay[0] * 4, job.pay[1] * 4) / 4,
      standardHours: (fullTime ? 40 : 24) * (payGroup === 'BW' ? 2 : 1),
      payGroup,
      lastReviewDate: daysEmployed > 365 ? dayText(addDays(today, -dice.between(1, 365))) : '',
      nextPayReview: '',
      nextPerformanceReview: '',
    },
    tax: {
      federal: {
        filingStatusCode: dice.pick(['S', 'M', 'H']),
        w4FiledYear: String(hired.getFullYear()),
        multiJob: dice.chance(0.1),
        dependants: dice.between(0, 3) * 2000,
        otherIncome: 0,
        deductions: 0,
        exemptions: dice.between(0, 4),
        ficaExempt: false,
      },
      states: [{ stateCode: home.stateCode, filingStatusCode: 'S', allowance: dice.between(0, 2) }],
      i9: {
        completed: true,
        documentNumber: dice.digits(9),
        document: 'Passport',
        renewDate: dayText(addDays(today, dice.between(30, 3000))),
      },
    },
    deposits: dice.chance(0.8) ? deposits(dice) : [],
    stubs: { unEnrollDirectDeposit: dice.chance(0.4) },
    payHistory: [],
  };
}

/** The balance goes to a checking account; some put a fixed amount aside first. */
function deposits(dice: Dice): Deposit[] {
  const transitNumber = dice.pick(Object.keys(banks));
  const line = { transitNumber, depositLimit: '', depositLineStatusCode: 'ST-001' };
  const balance = {
    ...line,
    accountNumber: dice.digits(10),
    bankAccountTypeCode: 'C',
    depositMethodCode: 'B',
    depositAmount: '',
  };
  if (dice.chance(0.7)) return [balance];
  const aside = {
    ...line,
    accountNumber: dice.digits(10),
    bankAccountTypeCode: 'S',
    depositMethodCode: 'F',
    depositAmount: String(dice.between(1, 8) * 25),
  };
  return [aside, balance];
}
