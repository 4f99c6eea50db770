/*
 * Builds made-up rows for the development screens and gathers them in `sampleLists` by list name.
 * Small builders such as `company`, `contribution` and `recurringDeduction` turn a few arguments
 * into full records. Everything is computed once while the module loads, so each later read of a
 * key finds the same objects. Several fields are derived from a row's position, which makes the
 * order of the source arrays matter.
 */
import type { Lists } from './application-lists-interceptor';
import { states } from './reference-lists';

/** Content for screens whose real source isn't connected, so that they can be worked on. */

const supplementalForms = ['1A', '1B', '2C', '2D', '4A', '4B', '5C', '5D'].map((form, index) => ({
  ID: String(index + 1),
  Text: `Supplemental Form ${form}`,
}));

/**
 * The forms of each state are a random tail of `supplementalForms`. With eight forms the start is
 * 0 to 7, so at least the last one, '5D', remains. The draw happens when the module loads, so it
 * differs between loads but stays the same within one.
 */
const company = (
  text: string,
  id: number,
  stateIds: number[],
  elearning: boolean,
  recruitment: boolean,
) => {
  // Ids count from 1 and stand for the position in `states`: id 34 reads index 33. An id beyond
  // the end of that list would put `undefined` among the company's states.
  const ownStates = stateIds.map((stateId) => states[stateId - 1]);
  return {
    text,
    id,
    states: ownStates,
    stateComplianceDocumentRepo: {
      stateCollection: ownStates.map((state) => ({
        state,
        forms: supplementalForms.slice(Math.floor(Math.random() * supplementalForms.length)),
      })),
    },
    hrCardsAvailable: [
      { hrCardName: 'elearning', hrCardStatus: elearning },
      { hrCardName: 'Recruitment', hrCardStatus: recruitment },
    ],
  };
};

/**
 * One object that `sampleLists` offers under three keys, so an edit here shows in all three
 * headers.
 */
const header = {
  showResponsiveLogo: false,
  showResponsiveHorizontalMenu: true,
  companies: [
    company('Bluebird Bakeries', 0, [34, 2], true, true),
    company('Bluebird Cafés', 1, [10, 11], false, true),
    company('Bluebird Logistics', 2, [14, 17], false, false),
    company('Copperline Studios', 3, [19, 29], true, true),
  ],
  menuOptions: [
    { text: 'Dashboard', link: 'dashboard', active: true },
    { text: 'Employees', link: 'employees' },
    { text: 'Payroll', link: 'payroll' },
    { text: 'Human Resources', link: 'hr-resources' },
    { text: 'Benefits', link: 'benefits' },
    { text: "Workers' Comp", link: 'workers-comp-and-safety' },
    { text: 'Reports', link: 'reports' },
    { text: 'Setup', link: 'setup' },
    {
      text: 'Getting Started',
      link: 'onboarding',
      enableOnFirstTimeLoging: true,
      visibleOnlyOnFirstTimeLoging: true,
    },
    { text: 'Hollark', link: 'hollark' },
    { text: 'Support', link: 'support', enableOnFirstTimeLoging: true },
  ],
  profileOptions: [{ text: 'Switch to Employee', link: '/employee/dashboard' }],
};

/**
 * Each entry must be a first and a last name with one space between them: `employeeHours` splits
 * there and takes just the first two parts.
 */
const people = [
  'Avery Lane',
  'Jordan Reed',
  'Morgan Hale',
  'Riley Stone',
  'Casey Wells',
  'Drew Park',
];

/**
 * The order counts: `deductionDetails` gives a benefit plan to the first four and none to the
 * rest, and derives amount, periods and basis from the index.
 */
const deductions = ['Medical', 'Dental', 'Vision', 'Life', 'Parking', 'Uniform'];

/**
 * The amounts are fixed shares of the earnings, which rise by 150 with each index. Index 0 earns
 * 1800, which gives 90 before tax, 18 for Roth and 54 as the employer's match. `iD` comes from the
 * index alone, so the same person has the same `iD` in every year.
 */
function contribution(name: string, index: number, year: number) {
  const base401kEarnings = 1800 + 150 * index;
  return {
    iD: String(index + 1),
    name,
    year: String(year),
    payDate: `12/15/${year}`,
    base401kEarnings,
    eeContributionPreTax: base401kEarnings * 0.05,
    eeContributionPostTax: 0,
    employerNonElectedContrib: 0,
    rothDeduction: base401kEarnings * 0.01,
    rothCatchup: 0,
    catchupContrib: 0,
    loanPayments: 0,
    employerMatchConditions: base401kEarnings * 0.03,
    peoMatchContributions: 0,
  };
}

/**
 * The `id` serves both the record and its deduction type, and the code is the start of the name:
 * 'Parking' gives 'PAR'. Start and end dates each appear twice, as text and as the parts for a
 * date picker, and have to be changed together.
 */
function recurringDeduction(id: number, name: string, amount: number) {
  return {
    id,
    deductionType: { id, code: name.slice(0, 3).toUpperCase(), name },
    amount,
    periods: [1, 2, 3, 4].map((period) => ({ id: period, name: String(period) })),
    hasDetails: true,
    oneTimeDeductionType: '',
    limit: 0,
    maximum: 1000,
    basis: { id: 1, name: 'M-Monthly' },
    trackArrears: true,
    startDate: '01/01/2018',
    startDatePicker: { year: 2018, month: 1, day: 1 },
    endDate: '12/31/2018',
    endDatePicker: { year: 2018, month: 12, day: 31 },
    GLOverrideAccount: '',
  };
}

/**
 * In `deductionDetails`, Parking has index 4: code 'PAR', amount 50, periods '12345' because 4 % 3
 * is 1, no benefit plan, and a monthly basis because 4 is even. `contributions401kByYear` holds
 * twelve rows, four people for each of three years, the latest year first.
 */
export const sampleLists: Lists = {
  supplementalForms,
  header,
  header_client: header,
  header_internal_employee: header,
  recurringDeductions: [recurringDeduction(1, 'Parking', 25), recurringDeduction(2, 'Uniform', 10)],
  deductionDetails: deductions.map((description, index) => ({
    deductionCode: description.slice(0, 3).toUpperCase(),
    description,
    amount: 10 * (index + 1),
    periods: index % 3 ? '12345' : 'O',
    benefitPlan: index < 4 ? description : '',
    limit: 0,
    maximum: 1000,
    basis: index % 2 ? 'Q - Quarterly' : 'M - Monthly',
    trackArrears: 'Y',
    startDate: '01/01/2018',
    stopDate: '12/31/2018',
    glOverrideAcct: '',
  })),
  contributions401k: people.map((name, index) => contribution(name, index, 2018)),
  contributions401kByYear: [2018, 2017, 2016].flatMap((year) =>
    people.slice(0, 4).map((name, index) => contribution(name, index, year)),
  ),
  employeeHours: people.slice(0, 2).map((name, index) => ({
    employeeId: String(index + 1),
    lastName: name.split(' ')[1],
    firstName: name.split(' ')[0],
    statusName: 'ACTIVE',
    statusID: '0',
    type: 'FULL TIME',
    originalHireDate: '03/01/2015',
    payDate: '12/15/2018',
    weeksWorked: 50,
    hoursWorked: 2000,
    averageHours: 40,
  })),
  messages: [{ subject: 'Sample message', body: 'Messages to employees appear in this place.' }],
  myTasks: [{ title: 'Sample task', dueDate: '12/31/2018' }],
};
