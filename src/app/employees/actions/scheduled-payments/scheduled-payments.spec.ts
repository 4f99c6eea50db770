import {
  expectEmptyWithoutLists,
  expectRefused,
  expectSent,
  march5,
  onceAdded,
  openLine,
} from '../../change-dialog/test-changes';
import { PaymentForm } from './payment-form';
import { ScheduledPayments } from './scheduled-payments';

const payment = {
  paymentsIndex: '3',
  payCode: 'BON',
  payDescription: 'Bonus',
  payStartDate: '',
  payStopDate: '03/05/2024',
  payAmount: 50,
  payDeductionPeriod: '24',
  paymentActiveStatusCode: 'A',
};

it('sends a new scheduled payment', () =>
  expectSent({
    dialog: PaymentForm,
    inputs: {
      record: { lines: [], recordChecksum: 'c4', codes: [{ value: 'BON', text: 'Bonus' }] },
    },
    enters: {
      code: 'BON',
      startDate: march5,
      'pay.periods': ['1', '3'],
      status: 'A',
      'pay.amount': 75,
    },
    sends: {
      employeeId: 'E1',
      clientId: '9',
      recordChecksum: 'c4',
      paymentLineItems: [
        {
          payStartDate: '03/05/2024',
          payStopDate: '',
          payAmount: 75,
          payDescription: 'Bonus',
          payCode: 'BON',
          paymentsIndex: '',
          payDeductionPeriod: '13',
          paymentActiveStatusCode: 'A',
        },
      ],
    },
  }));

it('sends a scheduled payment whose pay code is no longer offered', () =>
  expectSent({
    dialog: PaymentForm,
    inputs: {
      record: { lines: [payment], recordChecksum: 'c4', codes: [], statuses: [] },
      opened: payment,
    },
    enters: { status: 'I' },
    sends: {
      employeeId: 'E1',
      clientId: '9',
      recordChecksum: 'c4',
      paymentLineItems: [{ ...payment, paymentActiveStatusCode: 'I' }],
    },
  }));

it('sends the deletion of a scheduled payment', () =>
  expectSent({
    dialog: ScheduledPayments,
    reply: {
      scheduledPaymentItems: [{ paymentLineItems: [payment], recordChecksum: 'c5' }],
      availableClientPayCodes: [],
      availablePaymentStatusCodes: [],
      availablePaymentDeductionPeriods: [],
    },
    deletes: true,
    sends: {
      recordChecksum: 'c5',
      employeeId: 'E1',
      clientId: '9',
      paymentLineItems: [{ paymentsIndex: '3' }],
    },
  }));

it('is empty when the reply lacks its lists', () => expectEmptyWithoutLists(ScheduledPayments));

it('asks before it adds what somebody else has added, too', async () => {
  expect(await onceAdded(PaymentForm, { code: 'BON' }, payment)).toBe('asks');
});

it('takes payments below zero, which take back others, but no part of a cent', () => {
  const { componentInstance: screen } = openLine(PaymentForm);
  expectRefused(screen.form, ['pay.amount'], [12.345]);
});
