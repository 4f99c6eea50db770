import {
  expectEmptyWithoutLists,
  expectRefused,
  expectSent,
  march5,
  onceAdded,
  openLine,
} from '../../change-dialog/test-changes';
import { PlanLoanForm } from './plan-loan-form';
import { PlanLoans } from './plan-loans';

const planLoan = {
  loanDate: '',
  loanStartDate: '03/05/2024',
  overrideFromPayDate: '04/01/2024',
  overrideToPayDate: '',
  loanNumber: '2',
  originalLoanAmount: '1234.50',
  loanBalanceDueAmount: '1100.00',
  loanPaybackAmount: '1300.00',
  loanRepaidAmount: '200.00',
  loanPaymentAmount: '50.00',
  overridePaymentAmount: null,
  retirementPlanId: 'P0',
  tpaLoanIdentifier: 'T7',
  loanRecordChecksum: 'l2',
};

it('sends a new 401(k) loan', () =>
  expectSent({
    dialog: PlanLoanForm,
    inputs: { record: { lines: [], clientPlan: 'P1' } },
    enters: { date: march5, amount: 1000, payment: 50, startDate: march5, payback: 1080.5 },
    sends: {
      employeeId: 'E1',
      clientId: '9',
      employeeRetirementLoans: [
        {
          loanDate: '03/05/2024',
          loanStartDate: '03/05/2024',
          overrideFromPayDate: '',
          overrideToPayDate: '',
          originalLoanAmount: '1000.00',
          loanBalanceDueAmount: '',
          loanPaybackAmount: '1080.50',
          loanRepaidAmount: 0,
          loanPaymentAmount: '50.00',
          overridePaymentAmount: '',
          retirementPlanId: 'P1',
          tpaLoanIdentifier: '',
          loanRecordChecksum: '0',
          loanUpdateAction: '',
        },
      ],
    },
  }));

it('sends a 401(k) loan whose override was cleared', () =>
  expectSent({
    dialog: PlanLoanForm,
    inputs: { record: { lines: [planLoan], clientPlan: 'P1' }, opened: planLoan },
    enters: { 'override.from': null },
    sends: {
      employeeId: 'E1',
      clientId: '9',
      employeeRetirementLoans: [
        {
          ...planLoan,
          overrideFromPayDate: '',
          overridePaymentAmount: '',
          loanUpdateAction: '',
        },
      ],
    },
  }));

it('sends the deletion of a 401(k) loan of which little is known', () =>
  expectSent({
    dialog: PlanLoans,
    reply: { employeeRetirementLoans: [{ ...planLoan, originalLoanAmount: null }] },
    deletes: true,
    sends: {
      employeeId: 'E1',
      clientId: '9',
      employeeRetirementLoans: [
        {
          ...planLoan,
          originalLoanAmount: '',
          overridePaymentAmount: '',
          loanUpdateAction: 'delete',
        },
      ],
    },
  }));

it('is empty when the reply lacks its lists', () => expectEmptyWithoutLists(PlanLoans));

it('asks before it adds what somebody else has added, too', async () => {
  expect(await onceAdded(PlanLoanForm, {}, planLoan)).toBe('asks');
});

it('refuses amounts that nobody can be paid', () => {
  const { componentInstance: screen } = openLine(PlanLoanForm);
  expectRefused(screen.form, ['amount', 'payment', 'payback', 'override.payment'], [-5, 12.345]);
});
