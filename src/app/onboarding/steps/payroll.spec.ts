/*
 * Checks the conditions of three payroll pages through a running onboarding session instead of
 * inspecting the row definitions. The table cases compare the labels asked before and after one
 * answer and expect exactly the newly opened ones. Two further tests cover a requirement that
 * comes and goes, and values loaded from stored data.
 */
import type { Page } from '../definition';
import { payrollCycle } from '../sections/payroll-cycle';
import { payrollStructure } from '../sections/payroll-structure';
import { payrollCyclePage } from './payroll-cycle';
import { payrollProcessingPage } from './payroll-processing';
import { payrollReportsPage } from './payroll-reports';
import { asked, begin, enter } from './test-wizard';

/**
 * Merged so that a table case can name a control of either section by its key alone; the key type
 * then rejects misspelled names.
 */
const controls = { ...payrollCycle, ...payrollStructure };
const weekly = ['Check Day *', 'Work Week Starts On *', 'Work Week Ends On *'];
const firstPayroll = [
  'Tentative First Period Start *',
  'Tentative First Period End *',
  'Tentative First Check Date *',
];

// The last column holds the labels in page order, with ' *' marking a required row. An empty array
// states that the answer opens nothing.
it.each<[Page, keyof typeof controls, string, string[]]>([
  [payrollCyclePage, 'payFrequencyDD', 'WEEKLY', weekly],
  [payrollCyclePage, 'payFrequencyDD', 'BI-WEEKLY', weekly],
  [
    payrollCyclePage,
    'payFrequencyDD',
    'SEMI-MONTHLY',
    ['First Pay Day of the Month *', 'Second Pay Day of the Month *'],
  ],
  [payrollCyclePage, 'payFrequencyDD', 'MONTHLY', ['Pay Day of the Month *']],
  [
    payrollCyclePage,
    'additionalPayCyclesGroup',
    'Y',
    ['Pay Frequency *', ...firstPayroll].map((label) => label.replace('*', '(additional) *')),
  ],
  [payrollCyclePage, 'additionalPayCyclesGroup', 'N', []],
  [
    payrollProcessingPage,
    'preferredProcessingMethod',
    'TIMECLOCKIMPORT',
    ['Time Clock Product *', 'How does your file report overtime hours? *'],
  ],
  [
    payrollProcessingPage,
    'preferredProcessingMethod',
    'FAXTIMESHEET',
    ['How do you want your timesheets sorted? *'],
  ],
  [payrollProcessingPage, 'outofcyclePayrollGroup', 'Y', ['When, and what for? *']],
  [payrollProcessingPage, 'outofcyclePayrollGroup', 'N', []],
  [
    payrollProcessingPage,
    'payOutTipsGroup',
    'Y',
    ['Do your employees receive charge tips? *', 'Do your employees receive cash tips? *'],
  ],
  [payrollReportsPage, 'invoicesSorted', 'OTHER', ['How do you want invoices sorted? *']],
  [payrollReportsPage, 'invoicesSorted', 'TOTALS ONLY', []],
  [
    payrollReportsPage,
    'empPaperlessOption',
    'YES',
    ['Deliver Pay Stubs To *', 'Deliver Pay Stubs By *'],
  ],
  [payrollReportsPage, 'empPaperlessOption', 'NO', []],
])('$title: $1 "$2" opens $3', async (page, name, answer, opened) => {
  const onboarding = await begin();
  // Has to be taken before the answer is entered, as it is the baseline that is subtracted from
  // the later list.
  const before = asked(onboarding, page);
  enter(onboarding, controls[name], answer);
  const after = asked(onboarding, page);
  for (const label of before) {
    // The marker is stripped on both sides, so a row that merely becomes required or optional
    // still counts as the same row and is not reported as opened.
    const at = after.findIndex((other) => other.replace(' *', '') === label.replace(' *', ''));
    // Removes one match per earlier label. A case therefore has to use an answer that closes no
    // row, because each earlier label must still be found for the remainder to be right.
    after.splice(at, 1);
  }
  // What is left are the opened rows, and their order is compared as well.
  expect(after).toEqual(opened);
});

it('needs a name on the package only for a worksite', async () => {
  const onboarding = await begin();
  const name = 'To whom do we address the package?';
  // Both answers are entered in one session, which shows that the requirement is lifted again and
  // not just absent at the start.
  enter(onboarding, payrollStructure.checksDelivered, 'WORKSITE LOCATION');
  expect(onboarding.missing(payrollReportsPage)).toContain(name);
  enter(onboarding, payrollStructure.checksDelivered, 'MAIN LOCATION');
  expect(onboarding.missing(payrollReportsPage)).not.toContain(name);
});

it('knows a method that is stored by its name, and fills the check day of its frequency alone', async () => {
  // The stored method is written with spaces, unlike the option value 'TIMECLOCKIMPORT', and the
  // two check days belong to a semi-monthly frequency.
  const onboarding = await begin({
    gswStep4abNsClImpGetPayrollInformation: {
      clientPayrollTaxesS4PayCycle: [
        { prInfo1PayFrequency: 'SEMI-MONTHLY', prInfo1CheckDay1: '15', prInfo1CheckDay2: '30' },
      ],
      clientPayrollTaxesS4: [{ prInfo2PreferredProcMethod: 'TIME CLOCK IMPORT' }],
    },
  });
  // The product row opens only for 'TIMECLOCKIMPORT', so its presence proves that the stored name
  // was translated to the option value.
  expect(asked(onboarding, payrollProcessingPage)).toContain('Time Clock Product *');
  enter(onboarding, payrollCycle.payFrequencyDD, 'WEEKLY');
  // After the change to weekly the check day is still missing, so the stored '15' did not end up
  // in the weekly control. The label has no ' *' here, since missing gives plain labels.
  expect(onboarding.missing(payrollCyclePage)).toContain('Check Day');
});
