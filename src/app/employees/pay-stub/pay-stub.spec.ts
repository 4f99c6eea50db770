/*
 * Checks which sections and columns payStubSections makes of a reply. The sample reply has all
 * flags on, and each case switches off a single one, so a difference in the result comes from that
 * flag. Titles are compared in order, which also pins the sequence of the sections.
 */
import { columnId } from '../../core/ui/data-grid/column';
import { payStubSections, type PayStubReply } from './pay-stub';
import { payStubTexts } from './pay-stub-source';

const header = { clientName: 'A', payStubAvailable: true, showYtd: true, showHoursWorked: true };
const details = {
  checkNumber: '1',
  payDate: '',
  periodStart: '',
  periodEnd: '',
  netPay: '',
  earningsTotal: '',
  deductionsTotal: '',
  taxesTotal: '',
  showErContributions: true,
  showPto: true,
  showYtdEarnings: true,
  showYtdDeductions: true,
  showYtdTaxes: true,
  showYtdErContributions: true,
};
/**
 * The rate is the number 0 and the amount the text '0.00', to tell "none" from a real zero. The
 * empty deductions must yield no section.
 */
const stub = {
  stubHeader: [header],
  stubDetails: [details],
  stubEarnings: [
    {
      earningDescription: 'Regular',
      earningRate: 0,
      earningHours: '8.00',
      earningHoursWorked: '8.00',
      earningAmount: '0.00',
      earningJobDescription: '',
    },
  ],
  stubDeductions: [],
  stubEmployerContributions: [{ erDescription: 'FICA', erAmount: '1.00' }],
  stubYtdTaxes: [{ ytdTaxDescription: 'FICA', ytdTaxAmount: '1.00' }],
} satisfies PayStubReply;

it.each<[string, PayStubReply, string[]]>([
  ['all that has lines', stub, ['Current Earnings', 'Current ER Contributions', 'YTD Taxes']],
  [
    'no year to date when the stub hides it',
    { ...stub, stubHeader: [{ ...header, showYtd: false }] },
    ['Current Earnings', 'Current ER Contributions'],
  ],
  [
    'no contributions when the stub hides them',
    { ...stub, stubDetails: [{ ...details, showErContributions: false }] },
    ['Current Earnings', 'YTD Taxes'],
  ],
])('A pay stub shows %s', (_, reply, titles) =>
  expect(payStubSections(reply, payStubTexts).map(({ title }) => title)).toEqual(titles),
);

it('A pay stub leaves out columns without meaning, and amounts that are "none"', () => {
  // Earnings come first here, as the sample has neither direct deposits nor tax withholding.
  const [{ rows, columns }] = payStubSections(
    {
      ...stub,
      stubHeader: [{ ...header, showHoursWorked: false }],
    },
    payStubTexts,
  );
  // A column without visible counts as shown; only false hides it. The job column goes too, its
  // text being empty.
  const shown = columns.filter(({ visible }) => visible !== false);
  expect(shown.map(columnId)).toEqual([
    'earningDescription',
    'earningRate',
    'earningHours',
    'earningAmount',
  ]);
  // Indexes count hidden columns as well: 3 is the hidden hours worked, so 4 is the amount.
  expect([columns[1].value?.(rows[0]), columns[4].value?.(rows[0])]).toEqual([null, '0.00']);
});
