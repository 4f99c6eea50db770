/*
 * Checks the requests for adding, changing and deleting a pay code override, and how the dialog
 * deals with missing lists, a line added by somebody else and a negative rate. The first two
 * requests come from the form and the deletion from the list, yet all carry the checksum 'c9' of
 * the record.
 */
import {
  expectEmptyWithoutLists,
  expectRefused,
  expectSent,
  onceAdded,
  openLine,
} from '../../change-dialog/test-changes';
import { PayCodeForm } from './pay-code-form';
import { PayCodeOverrides } from './pay-code-overrides';

const holiday = {
  payCodeIndex: '1',
  payCode: 'HOL',
  payCodeDescription: 'Holiday',
  payRate: 21,
  multiplier: 1,
  actualPayRate: 21,
};

// The empty index is what marks the override as new.
it('sends a new pay code override', () =>
  expectSent({
    dialog: PayCodeForm,
    inputs: {
      record: { lines: [], recordChecksum: 'c9', codes: [{ value: 'HOL', text: 'Holiday' }] },
    },
    enters: { code: 'HOL', rate: 22.5 },
    sends: {
      employeeId: 'E1',
      clientId: '9',
      recordChecksum: 'c9',
      overrideLineItems: [{ payRate: 22.5, payCode: 'HOL', payCodeIndex: '' }],
    },
  }));

// The record offers no codes at all here, so the code can come just from the opened line. It has
// to be sent although its field is disabled.
it('sends another rate of a pay code', () =>
  expectSent({
    dialog: PayCodeForm,
    inputs: { record: { lines: [holiday], recordChecksum: 'c9', codes: [] }, opened: holiday },
    enters: { rate: 23 },
    sends: {
      employeeId: 'E1',
      clientId: '9',
      recordChecksum: 'c9',
      overrideLineItems: [{ payRate: 23, payCode: 'HOL', payCodeIndex: '1' }],
    },
  }));

// The deletion names the line by its index and leaves out the code and the rate.
it('sends the deletion of a pay code override', () =>
  expectSent({
    dialog: PayCodeOverrides,
    reply: {
      employeePayCodeOverrides: [{ overrideLineItems: [holiday], recordChecksum: 'c9' }],
      availableEarningCodes: [],
    },
    deletes: true,
    sends: {
      employeeId: 'E1',
      clientId: '9',
      recordChecksum: 'c9',
      overrideLineItems: [{ payCodeIndex: '1' }],
    },
  }));

it('is empty when the reply lacks its lists', () => expectEmptyWithoutLists(PayCodeOverrides));

// Unlike a loan, an override is identified by its pay code, so the same code entered twice means
// the same line and the dialog changes that one.
it('goes on with the line that somebody else has added meanwhile', async () => {
  expect(await onceAdded(PayCodeForm, { code: 'HOL' }, holiday)).toBe('changes theirs');
});

it('refuses amounts that nobody can be paid', () => {
  const { componentInstance: screen } = openLine(PayCodeForm);
  expectRefused(screen.form, ['rate'], [-5]);
});
