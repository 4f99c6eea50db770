/*
 * Checks what the loan dialog sends for a new and for a stored loan, and what it does with
 * incomplete replies, with a loan added by somebody else and with impossible amounts. The shared
 * helpers open the dialog, enter the values and compare the request, so each test lists just its
 * inputs and the expected result.
 */
import {
  expectEmptyWithoutLists,
  expectRefused,
  expectSent,
  march5,
  onceAdded,
  openLine,
} from '../../change-dialog/test-changes';
import { LoanForm } from './loan-form';
import { Loans } from './loans';

/**
 * Its frequency '3' is deliberately absent from the options below, and its repaid amount isn't
 * zero, so that losing either on saving would show.
 */
const loan = {
  loanId: '7',
  loanDate: '03/05/2024',
  loanStartDate: '03/12/2024',
  loanStopDate: '',
  loanAmount: 500,
  loanPaymentAmount: 50,
  loanPaybackAmount: 525,
  loanRepaidAmount: 100,
  loanReason: 'Car',
  loanPaymentFrequencyCode: '3',
  loanPaymentFrequencyDescription: 'QUARTERLY',
  recordChecksum: 'l7',
};
const frequencies = [
  { value: 1, text: 'PERIOD' },
  { value: 2, text: 'MONTHLY' },
];

// No frequency is entered, yet 1 is expected: a new loan starts with the first option.
it('sends a new loan', () =>
  expectSent({
    dialog: LoanForm,
    inputs: { record: { lines: [], frequencies } },
    enters: {
      date: march5,
      reason: 'Car',
      'terms.amount': 500,
      'terms.payment': 50,
      'terms.payback': 525,
    },
    sends: {
      employeeId: 'E1',
      clientId: '9',
      recordChecksum: '0',
      loanStopDate: '',
      loanDate: '03/05/2024',
      loanStartDate: '',
      loanAmount: 500,
      loanRepaidAmount: 0,
      loanPaymentAmount: 50,
      loanPaybackAmount: 525,
      loanReason: 'Car',
      loanPaymentFrequencyCode: 1,
      loanId: '',
    },
  }));

// Clearing the start date has to send an empty text and not the date that was read. The frequency
// '3' survives because the form puts the loan's own option before the offered ones.
it('sends a loan without its start date, at a frequency that is no longer offered', () =>
  expectSent({
    dialog: LoanForm,
    inputs: { record: { lines: [loan], frequencies }, opened: loan },
    enters: { startDate: null },
    sends: {
      employeeId: 'E1',
      clientId: '9',
      recordChecksum: 'l7',
      loanStopDate: '',
      loanDate: '03/05/2024',
      loanStartDate: '',
      loanAmount: 500,
      loanRepaidAmount: 100,
      loanPaymentAmount: 50,
      loanPaybackAmount: 525,
      loanReason: 'Car',
      loanPaymentFrequencyCode: '3',
      loanId: '7',
    },
  }));

it('is empty when the reply lacks its lists', () => expectEmptyWithoutLists(Loans));

it('asks before it adds what somebody else has added, too', async () => {
  expect(await onceAdded(LoanForm, {}, loan)).toBe('asks');
});

// The two values break different rules: -5 is below the minimum of 1, and 12.345 has a fraction of
// a cent.
it('refuses amounts that nobody can be paid', () => {
  const { componentInstance: screen } = openLine(LoanForm);
  expectRefused(screen.form, ['terms.amount', 'terms.payment', 'terms.payback'], [-5, 12.345]);
});
