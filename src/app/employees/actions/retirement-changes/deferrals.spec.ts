import {
  enter,
  expectEmptyWithoutLists,
  expectOtherCode,
  expectRefused,
  expectSent,
  march5,
  onceAdded,
  openLine,
} from '../../change-dialog/test-changes';
import { DeferralForm } from './deferral-form';
import { Deferrals } from './deferrals';
import { MatchForm } from './match-form';

const deferral = {
  detailEffectiveDate: '03/05/2024',
  electivePercent: '5.00',
  rothAmount: '',
  allowEditFlag: true,
  deferralRecordChecksum: 'd1',
};
const plan = {
  clientPlan: 'P1',
  allowNewDeferrals: true,
  eligibleForMatch: true,
  matchStartsOn: '',
  catchUpStartsAtLimit: false,
};

it('sends new 401(k) deferrals', () =>
  expectSent({
    dialog: DeferralForm,
    inputs: { record: { lines: [], plan } },
    enters: { date: march5, 'shares.electiveAmount': 0 },
    sends: {
      employeeId: 'E1',
      clientId: '9',
      detailEffectiveDate: '03/05/2024',
      clientPlan: 'P1',
      electivePercent: null,
      catchUpPercent: null,
      electiveAmount: 0,
      catchUpAmount: null,
      rothCatchUpPercent: null,
      rothAmount: null,
      rothPercent: null,
      rothCatchUpAmount: null,
      postTaxAmount: null,
      postTaxPercent: null,
      deferralRecordChecksum: 'null',
    },
  }));

it('sends other 401(k) deferrals, with all else as it was read', () =>
  expectSent({
    dialog: DeferralForm,
    inputs: { record: { lines: [deferral], plan }, opened: deferral },
    enters: { 'shares.rothPercent': 2 },
    sends: {
      employeeId: 'E1',
      clientId: '9',
      detailEffectiveDate: '03/05/2024',
      clientPlan: 'P1',
      electivePercent: '5.00',
      catchUpPercent: '',
      electiveAmount: '',
      catchUpAmount: '',
      rothCatchUpPercent: '',
      rothAmount: '',
      rothPercent: 2,
      rothCatchUpAmount: '',
      postTaxAmount: '',
      postTaxPercent: '',
      deferralRecordChecksum: 'd1',
    },
  }));

it('sends when the 401(k) match starts', () =>
  expectSent({
    dialog: MatchForm,
    inputs: { record: { lines: [], plan }, opened: plan },
    enters: { matchStartsOn: march5 },
    sends: {
      employeeId: 'E1',
      clientId: '9',
      matchStartsOn: '03/05/2024',
      eligibleForMatch: true,
      catchUpStartsAtLimit: false,
      updateMatchStatus: true,
      clientPlan: 'P1',
    },
  }));

it('is empty when the reply lacks its lists', () => expectEmptyWithoutLists(Deferrals));

it('tells which deferrals a new line ends by leaving them empty', async () => {
  const lines = [
    { detailEffectiveDate: '04/01/2024', rothPercent: '9.00' },
    { detailEffectiveDate: '01/01/2023', rothPercent: '7.00' },
    {
      detailEffectiveDate: '01/01/2024',
      electivePercent: '5.00',
      catchUpPercent: 2,
      rothAmount: 0,
    },
  ];
  const fixture = openLine(DeferralForm, { lines, plan });
  const told = async (entries: object) => {
    enter(fixture.componentInstance, entries);
    await fixture.whenStable();
    return (fixture.nativeElement as HTMLElement).querySelector('.alert-warning')?.textContent;
  };
  expect(await told({ date: march5, 'shares.electivePercent': 8 })).toContain(
    'Ends on this date: Traditional % Catch-Up (2). Enter again',
  );
  expect(await told({ 'shares.catchUpPercent': 0 })).toBeUndefined();
});

it('goes on with the line that somebody else has added meanwhile', async () => {
  expect(await onceAdded(DeferralForm, { date: march5 }, deferral)).toBe('changes theirs');
});

it('takes another code for a new line once somebody else has added the same', () =>
  expectOtherCode(DeferralForm, { date: march5, 'shares.rothPercent': 3 }, deferral, {
    date: { ...march5, day: 6 },
  }));

it.each([
  ['amounts', ['shares.electiveAmount', 'shares.rothAmount'], [-5, 12.345]],
  ['shares of the pay', ['shares.electivePercent'], [-5, 101]],
])('refuses %s that nobody can be paid', (_, paths, refused) => {
  expectRefused(openLine(DeferralForm).componentInstance.form, paths, refused);
});
