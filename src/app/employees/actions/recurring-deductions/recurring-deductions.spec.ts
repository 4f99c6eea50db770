import {
  enter,
  expectEmptyWithoutLists,
  expectRefused,
  expectSent,
  onceAdded,
  openLine,
} from '../../change-dialog/test-changes';
import { DeductionForm } from './deduction-form';
import { RecurringDeductions } from './recurring-deductions';

const parking = {
  checksumLine: 'l1',
  deductionCodePosition: '2',
  deductionCode: 'PARK',
  deductionDescription: 'Parking',
  deductionAmount: 12.5,
  deductionPeriods: '135',
  oneTimeDeductionType: false,
  deductionDetailFlag: true,
  limit: 100,
  maximum: null,
  basisCode: 'GRS',
  basisDescription: 'Gross pay',
  trackArrears: true,
  startDate: '',
  stopDate: '03/05/2024',
  glOverrideAccount: '4711',
};
const deductions = {
  lines: [parking],
  recordChecksum: 'c6',
  codes: [{ value: 'TOOL', text: 'Tools' }],
  bases: [],
  periods: [],
};

it('sends the first recurring deduction, without what was left alone', () =>
  expectSent({
    dialog: DeductionForm,
    inputs: { record: { ...deductions, recordChecksum: 0 } },
    enters: { code: 'TOOL', 'share.amount': 20, 'share.periods': ['2', '4'] },
    sends: {
      employeeId: 'E1',
      clientId: '9',
      recordChecksum: '',
      startDate: '',
      stopDate: '',
      limit: undefined,
      deductionDetailFlag: undefined,
      deductionPeriods: '24',
      deductionAmount: '20',
      basisCode: '',
      deductionCodePosition: '',
      oneTimeDeductionType: undefined,
      deductionCode: 'TOOL',
      maximum: undefined,
      trackArrears: undefined,
      glOverrideAccount: undefined,
      checksumLine: undefined,
    },
  }));

it('sends a recurring deduction that is taken once from now on, with the details that were switched off', () =>
  expectSent({
    dialog: DeductionForm,
    inputs: { record: deductions, opened: parking },
    enters: { 'share.isOnce': true, hasDetails: false, limit: null },
    sends: {
      employeeId: 'E1',
      clientId: '9',
      recordChecksum: 'c6',
      startDate: '',
      stopDate: '03/05/2024',
      limit: null,
      deductionDetailFlag: false,
      deductionPeriods: '',
      deductionAmount: 12.5,
      basisCode: '',
      deductionCodePosition: '2',
      oneTimeDeductionType: true,
      deductionCode: 'PARK',
      maximum: null,
      trackArrears: true,
      glOverrideAccount: '4711',
      checksumLine: 'l1',
    },
  }));

it('sends the deletion of a recurring deduction', () =>
  expectSent({
    dialog: RecurringDeductions,
    reply: {
      employeeDeductions: [{ deductionLineItems: [parking], recordChecksum: 'c7' }],
      availableDeductionCodes: [],
      availableBasisCodes: [],
      availableDeductionPeriods: [],
    },
    deletes: true,
    sends: {
      recordChecksum: 'c7',
      employeeId: 'E1',
      clientId: '9',
      deductionCodePosition: '2',
      deductionCode: 'PARK',
      checksumLine: 'l1',
    },
  }));

it('is empty when the reply lacks its lists', () => expectEmptyWithoutLists(RecurringDeductions));

it.each([
  [{ code: 'PARK' }, 'changes theirs'],
  [{ code: 'TOOL' }, 'adds'],
])('with %j, once somebody else has added a line, %s', async (enters, expected) => {
  expect(await onceAdded(DeductionForm, enters, parking)).toBe(expected);
});

it('shows a basis that is no longer offered', async () => {
  const fixture = openLine(DeductionForm, deductions, { opened: parking });
  await fixture.whenStable();
  const labels = (fixture.nativeElement as HTMLElement).querySelectorAll('label');
  const basis = [...labels].find(({ textContent }) => textContent.trim() === 'Basis')!;
  expect((basis.control as HTMLInputElement).value).toBe('Gross pay');
});

it('refuses amounts that nobody can be paid', () => {
  const { componentInstance: screen } = openLine(DeductionForm);
  enter(screen, { hasDetails: true });
  expectRefused(screen.form, ['share.amount', 'limit', 'maximum'], [-5, 12.345]);
});
