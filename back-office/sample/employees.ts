/*
 * Makes up full employee records whose parts fit each other: home to worksite, department to job,
 * dates to pay periods. `hire` takes separate dice for each subject of an employee id, so a new
 * draw in one subject leaves the others alone, while within a subject the order of draws decides
 * the result. Dates grow from one chain: today less the days employed, moved to the start of a pay
 * period, and from there to promotion, leave, leaving and reviews. Small helpers fill in reviews,
 * tax states, deposits and a separate W-2 address. `hiredOn` works afterwards, on a finished
 * record, and changes it in place.
 */
import { onOffer } from '../codes.ts';
import { addDays, dayText, readDay, yearsBetween } from '../dates.ts';
import { periodOf, weeksPerPay } from '../ledger/pay-periods.ts';
import type { Client, Department, Deposit, Employee, Employment, Personal } from '../model.ts';
import { banks } from './banks.ts';
import type { World } from '../world.ts';
import type { Dice } from './dice.ts';
import { honolulu, places, streetNames } from './places.ts';

/**
 * Names are drawn by position in the list, so adding, removing or moving one changes who comes up
 * for existing employee ids.
 */
const firstNames = {
  Female:
    'Abigail Aisha Alma Ana Beatriz Bianca Camila Chloe Daria Dina Elsa Farah Flora Grace Hana Ines Jada Julia Karen Lara Lucia Maria Nadia Olga Paula Rosa Sara Tara Uma Wendy Zoe'.split(
      ' ',
    ),
  Male: 'Adam Amir Andre Ben Boris Carl Daniel Diego Eli Emil Felix George Hugo Ivan Jonas Kenji Leo Malik Milo Noah Omar Pedro Ruben Simon Theo Victor Yusuf'.split(
    ' ',
  ),
};
/**
 * Also the source of middle initials.
 */
const lastNames =
  'Abbott Alvarez Anand Baker Banks Becker Bennett Blake Bose Brandt Castillo Chen Cole Cruz Dalton Delgado Diaz Dunn Eriksen Farmer Fischer Flores Fox Garza Gibson Grant Greco Hale Haddad Hart Hayes Ibarra Jensen Kaplan Keller Khan Kim Lane Larsen Lopez Mann Marsh Mendez Meyer Moreno Nash Núñez Okafor Ortiz Park Patel Perry Quiroga Ramos Reyes Rossi Salazar Sato Schmidt Shah Silva Stone Tanaka Torres Tran Vargas Vega Walsh Weber Wong Yilmaz Young Zamora'.split(
    ' ',
  );

/** Of those who get their name from elsewhere; the others are women. */
const men = 'Max Paul Peter Sergio Silas Theo Tom Vic'.split(' ');

/** The departments in which a job is done; others are done everywhere. */
const workplaces: Record<string, string[]> = {
  Baker: ['BAKE'],
  Packer: ['PACK'],
  'Delivery Driver': ['PACK', 'SALE'],
  'Sales Associate': ['BAKE', 'SALE'],
  'Shift Manager': ['BAKE', 'PACK', 'SALE'],
  'Office Clerk': ['ADMN'],
  Barista: ['SERV'],
  Cook: ['KTCH'],
  'Truck Driver': ['TRNS'],
  Loader: ['WHSE'],
  Designer: ['DSGN'],
  Producer: ['PROD'],
  'Fruit Picker': ['FLD1', 'FLD2'],
  Sorter: ['SORT'],
};

/**
 * The I-9 report compares against this text to decide whether to show a registration number.
 */
export const residentCard = 'Permanent Resident Card';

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
  world: World,
  { clientId, ...client }: Client,
  number: number,
  name?: { firstName: string; lastName: string },
): Employee {
  // Person 24 of client '1003' becomes 'E30024'. Only the last digit of the client id goes in, so
  // ids stay distinct only while clients differ in that digit.
  const employeeId = `E${clientId.at(-1)}${String(number).padStart(4, '0')}`;
  const { today } = world;
  // The names on the left and the subjects in the list are matched by position. Each subject has
  // its own sequence: one more draw from `pay` leaves name, home and job as they were.
  const [person, home, contact, work, pay, tax] = [
    'person',
    'home',
    'contact',
    'work',
    'pay',
    'tax',
  ].map((subject) => world.dice(employeeId, subject));

  const drawn = person.pick(['Female', 'Male'] as const);
  // A given first name that is not in `men` makes a woman; the drawn gender then goes unused.
  const gender = !name ? drawn : men.includes(name.firstName) ? 'Male' : 'Female';
  const firstName = name?.firstName ?? person.pick(firstNames[gender]);
  const lastName = name?.lastName ?? person.pick(lastNames);
  // NFD splits an accented letter into letter and mark, and the marks are dropped: 'Núñez' becomes
  // 'nunez' in the addresses, while the record keeps the accents.
  const mail = `${firstName}.${lastName}`
    .normalize('NFD')
    .replace(/\p{Mark}/gu, '')
    .toLowerCase();
  const age = person.between(19, 64);
  // Limits the employment to the time since about the 18th birthday: at 20 at most 730 days, from
  // 28 on the full 3600. The lowest age, 19, still allows 365, so the upper end never falls below
  // 20.
  const daysEmployed = work.between(20, Math.min(3600, (age - 18) * 365));
  const payGroup = pay.pick(client.payGroups).code;
  // People come and go with a pay period, so that nobody is paid for other days.
  const hired = periodOf(payGroup, addDays(today, -daysEmployed)).start;
  // People with a name of their own can sign in, so they are still there.
  const gone = !name && work.chance(0.1);
  // One in ten has left, and of the rest one in twenty has one of three other statuses. For a
  // given name both draws are skipped and the status is 'A'.
  const statusCode = gone ? 'TM' : !name && work.chance(0.05) ? work.pick(['F', 'LP', 'LU']) : 'A';
  const fullTime = work.chance(0.8);
  // `pick` on an empty list gives undefined and `job.description` would then fail, so the client
  // needs a job on offer.
  const job = work.pick(onOffer(client.jobs));
  // The draw has a subject of its own, so whether it happens doesn't shift the `work` draws that
  // follow.
  const promoted = daysEmployed > 500 && world.dice(employeeId, 'promotion').chance(0.3);
  // Hours for a whole pay period: with two weeks in it, 80 or 48.
  const hours = (fullTime ? 40 : 24) * weeksPerPay(payGroup);

  // The contact data can't reach anyone: social security numbers beginning with 9 are not issued,
  // numbers 555-0100 to 555-0199 are kept for fiction, and the mail domains are reserved for
  // examples. The birth date lies up to a year further back than `age`, so the person has that age
  // today.
  const personal: Personal = {
    firstName,
    middleName: person.chance(0.4) ? person.pick(lastNames)[0] : '',
    lastName,
    nickName: '',
    birthDate: dayText(addDays(today, -Math.round((age + person.roll()) * 365.25))),
    ssn: `9${person.digits(2)}-${person.digits(2)}-${person.digits(4)}`,
    gender,
    ethnicity: 'Not Specified',
    maritalStatus: person.pick(['Single', 'Married']),
    phone1: `(602) 555-01${contact.digits(2)}`,
    phone2: `(602) 555-01${contact.digits(2)}`,
    email: `${mail}@example.com`,
    workEmail: `${mail}@${client.group.split(' ')[0].toLowerCase()}.example`,
  };

  // May be as short as one day, but `left` below counts at least 14. Since everyone has been
  // employed for 20 days or more, the leaving day can't come before the hire.
  const daysAway = gone ? work.between(1, daysEmployed) : 0;
  // The period of a day two weeks ago is over.
  const left = gone && periodOf(payGroup, addDays(today, -Math.max(daysAway, 14))).end;
  // False or undecided for people who stay: `left` is a date only for those who are gone.
  const isOld = left && yearsBetween(readDay(personal.birthDate), left) >= 60;
  // Someone under 60 can't retire, so the first reason stands in for 'RET'. The list keeps its
  // length, which leaves the other reasons as likely as before and makes the first twice as
  // likely.
  const reasons = client.leavingReasons.map((reason, _, [resigned]) =>
    reason.code === 'RET' && !isOld ? resigned : reason,
  );
  // Some weeks ago, with a pay period.
  const wentOnLeave = () => {
    // The cap keeps the leave from starting before the hire: with 50 days drawn and 20 employed,
    // 20 count. Adding a day to the period's end gives the first day of the next one.
    const daysAgo = Math.min(world.dice(employeeId, 'leave').between(35, 70), daysEmployed);
    return addDays(periodOf(payGroup, addDays(today, -daysAgo)).end, 1);
  };
  const departmentFor = (drawn: Department) => {
    // Looked up by description because codes repeat: 'DRIVER' is a delivery driver at one client
    // and a truck driver at another. A job that isn't in the table keeps any drawn department. One
    // that is must name at least one department of the client, or there is nothing to pick from.
    const codes = workplaces[job.description] ?? [drawn.code];
    const suitable = client.departments.filter(({ code }) => codes.includes(code));
    return suitable.includes(drawn) ? drawn : world.dice(employeeId, 'department').pick(suitable);
  };
  // Fields are evaluated from top to bottom and share the `work` dice, so moving a field that
  // draws changes the ones after it. A promotion falls halfway through the time worked: 1000 days
  // employed and 200 away put `jobDate` 400 days after the hire.
  const employment: Employment = {
    statusCode,
    statusDate: dayText(left || (statusCode === 'A' ? hired : wentOnLeave())),
    typeCode: fullTime ? 'FT' : 'PT',
    typeDate: dayText(hired),
    jobCode: job.code,
    jobDate: dayText(promoted ? addDays(hired, Math.round((daysEmployed - daysAway) / 2)) : hired),
    divisionCode: work.pick(onOffer(client.divisions)).code,
    departmentCode: departmentFor(work.pick(client.departments)).code,
    worksiteCode: work.pick(client.worksites).code,
    projectCode: work.pick(client.projects).code,
    shiftCode: work.pick(client.shifts).code,
    supervisorId: '',
    originalHireDate: dayText(hired),
    lastHireDate: dayText(hired),
    terminationReason: gone ? work.pick(reasons).description : '',
    rehireOkay: gone ? work.pick(['Y', 'N']) : '',
    benefitGroupCode: fullTime ? 'FT' : 'PT',
    employeeNumber: '',
    clockNumber: number === 1 ? '1' : String(number).padStart(5, '0'),
  };

  const { stateCode } = client.worksites.find(({ code }) => code === employment.worksiteCode)!;
  // Homes are in the state of the worksite, so `places` needs at least one town for each such
  // state.
  const usualTown = home.pick(places.filter((place) => place.stateCode === stateCode));
  // The usual town is drawn even for number 24, so the rest of that person's address follows the
  // same sequence.
  const town = number === 24 ? honolulu : usualTown;
  const address = {
    address1: `${home.between(1, 999)} ${home.pick(streetNames)}`,
    address2: '',
    unitNumber: home.chance(0.3) ? String(home.between(1, 40)) : '',
    city: town.city,
    stateCode: town.stateCode,
    zip: town.zip,
    zip4: home.digits(4),
  };

  // Husbands and wives are called Alex, as in the benefits.
  const isMarried = personal.maritalStatus === 'Married';
  const relative = contact.pick(firstNames.Female);
  // Married people get spouse, parent or sibling equally often. For others 'Sibling' is in the
  // list twice and comes up two times in three.
  const relationship = contact.pick([isMarried ? 'Spouse' : 'Sibling', 'Parent', 'Sibling']);
  // Drawn for married people too, so that the later `tax` draws don't depend on marital status.
  const unmarried = tax.pick(['S', 'H']);
  const filingStatusCode = isMarried ? 'M' : unmarried;
  // Numbers 9, 18, 27 and so on hold a resident card, and their citizenship below follows from it.
  const document = number % 9 ? 'Passport' : residentCard;

  // Each address is a copy, so editing one leaves the others alone. In `other`, the values after
  // the spread replace its 'N': numbers 1, 6 and 11 have checks mailed home. Pay moves in
  // quarters: a range of 18 to 27 draws 72 to 108 and divides by 4, so 73 gives 18.25. Filing
  // status 'H' has at least one dependant, which is 2000.
  return {
    employeeId,
    clientId,
    personal,
    homeAddress: { ...address, paperlessW2: home.chance(0.5) },
    mailingAddress: { ...address, isSameAsHomeAddress: true },
    w2Address: ownW2Address(world, employeeId) ?? { ...address, isSameAsHomeAddress: true },
    emergencyContact: {
      name: `${relationship === 'Spouse' ? 'Alex' : relative} ${lastName}`,
      relationship,
      phone: `(602) 555-01${contact.digits(2)}`,
    },
    other: {
      ...Object.fromEntries(yesOrNo.map((name) => [name, 'N'])),
      mailCheckHome: number % 5 === 1 ? 'Y' : 'N',
      smoker: number % 8 === 1 ? 'Y' : 'N',
      citizenship: document === residentCard ? 'MX' : 'US',
      licensePlateNumber: '',
      stateIssuingLicense: '',
      handbookMailedOn: dayText(hired),
      handbookReceivedOn: dayText(addDays(hired, 5)),
      maxGarnishment: number === 1 ? '1' : '25',
    },
    unsubscribe: { unsubscribeFlag: false },
    employment,
    compensation: {
      payMethodCode: job.pay[1] > 35 ? 'S' : 'H',
      payRate: pay.between(job.pay[0] * 4, job.pay[1] * 4) / 4,
      standardHours: hours,
      timeSheetHours: hours,
      payGroup,
      ...reviews(hired, daysEmployed > 365 && addDays(left || today, -pay.between(1, 365))),
    },
    tax: {
      federal: {
        filingStatusCode,
        w4FiledYear: String(hired.getFullYear()),
        multiJob: tax.chance(0.1),
        dependants: tax.between(filingStatusCode === 'H' ? 1 : 0, 3) * 2000,
        otherIncome: 0,
        deductions: 0,
        exemptions: tax.between(0, 4),
        ficaExempt: false,
      },
      states: taxStates(town.stateCode, number).map((stateCode) => ({
        stateCode,
        filingStatusCode,
        allowance: tax.between(0, 2),
      })),
      i9: {
        completed: true,
        documentNumber: tax.digits(9),
        document,
        renewDate: dayText(addDays(today, tax.between(30, 3000))),
      },
    },
    deposits: deposits(world.dice(employeeId, 'deposits')),
    stubs: { unEnrollDirectDeposit: pay.chance(0.4) },
  };
}

/** The first one ends the probation, then there is one a year; pay is raised in March. */
function reviews(hired: Date, reviewed: Date | false) {
  // A drawn review that isn't after the hire counts as none, and the next one is then due 90 days
  // after the hire. Month 2 is March: a next review in June puts the pay review on 1 March of the
  // following year.
  const last = reviewed && reviewed > hired && reviewed;
  const next = last ? addDays(last, 365) : addDays(hired, 90);
  return {
    lastReviewDate: last ? dayText(last) : '',
    nextPerformanceReview: dayText(next),
    nextPayReview: dayText(new Date(next.getFullYear() + 1, 2, 1)),
  };
}

/** For who came at another time than the dice say: with the pay period of this day. */
export function hiredOn({ employment, compensation, other, tax }: Employee, hired: Date): void {
  // Uses the record's own pay group, so the new day starts a period just as in `hire`.
  const day = dayText(periodOf(compensation.payGroup, hired).start);
  Object.assign(employment, {
    originalHireDate: day,
    lastHireDate: day,
    statusDate: day,
    typeDate: day,
    jobDate: day,
  });
  // The drawn review could lie before the new hire date.
  compensation.lastReviewDate = '';
  // Counts on the year starting at the seventh character, as in 'MM/DD/YYYY'.
  tax.federal.w4FiledYear = day.slice(6);
  Object.assign(other, { handbookMailedOn: day, handbookReceivedOn: day });
}

/** Some have their tax forms sent to their parents. */
function ownW2Address(world: World, employeeId: string): Employee['w2Address'] | undefined {
  // Has its own dice and gives undefined for the others, for whom `hire` copies the home address
  // and sets the flag that keeps them out of the W-2 address report.
  const dice = world.dice(employeeId, 'W-2 address');
  if (!dice.chance(0.06)) return undefined;
  const { city, stateCode, zip } = dice.pick(places);
  const address1 = `${dice.between(1, 999)} ${dice.pick(streetNames)}`;
  return {
    address1,
    address2: '',
    unitNumber: '',
    city,
    stateCode,
    zip,
    zip4: '',
    isSameAsHomeAddress: false,
  };
}

/** At home; the first one works in two more states, too. */
function taxStates(home: string, number: number): string[] {
  // The set drops a repeated home state before the cut to three: 'AZ' gives AZ, NJ, CO and 'CA'
  // gives CA, AZ, NJ.
  return number === 1 ? [...new Set([home, 'AZ', 'NJ', 'CO'])].slice(0, 3) : [home];
}

/** Some are paid by check. The balance goes to a checking account; some put a fixed amount aside first. */
function deposits(dice: Dice): Deposit[] {
  // In all, 20% have no deposit, 56% only the balance and 24% both lines. Both lines use the same
  // bank.
  if (dice.chance(0.2)) return [];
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
  // Between 25 and 200, in steps of 25; the amount of the balance stays empty because it takes
  // what remains.
  const aside = {
    ...line,
    accountNumber: dice.digits(10),
    bankAccountTypeCode: 'S',
    depositMethodCode: 'F',
    depositAmount: String(dice.between(1, 8) * 25),
  };
  return [aside, balance];
}
