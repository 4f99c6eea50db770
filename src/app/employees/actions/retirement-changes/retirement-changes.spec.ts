import { signal, type Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { FieldTree } from '@angular/forms/signals';
import { provideRouter } from '@angular/router';
import { of } from 'rxjs';
import { Dialog, DialogHandle } from '../../../core/ui/dialog/dialog';
import { WORDS } from '../../../core/ui/words';
import { ClientEmployee401kDeferralsService } from './client-employee-401k-deferrals-service';
import { ClientEmployee401kLoansService } from './client-employee-401k-loans-service';
import { DeferralForm } from './deferral-form';
import { Deferrals } from './deferrals';
import { MatchForm } from './match-form';
import { PlanLoans } from './plan-loans';

const confirm = vi.fn();
const update = vi.fn();
let reply: object;

beforeEach(() => {
  vi.resetAllMocks();
  const read = () => of({ JSONOUT: { responseBody: reply } });
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      { provide: DialogHandle, useValue: { titleId: 'title', close: vi.fn() } },
      { provide: WORDS, useValue: () => ({}) },
      { provide: Dialog, useValue: { confirm } },
      {
        provide: ClientEmployee401kDeferralsService,
        useValue: {
          getEmployee401kDeferralsGetData: read,
          setEmployee401kDeferralsUpdateData: update,
        },
      },
      {
        provide: ClientEmployee401kLoansService,
        useValue: { getEmployee401kLoansGetData: read, setEmployee401kLoansUpdateData: update },
      },
    ],
  });
});

async function open(dialog: Type<unknown>, inputs: object) {
  const fixture = TestBed.createComponent(dialog);
  Object.entries(inputs).forEach(([name, value]) => fixture.componentRef.setInput(name, value));
  await fixture.whenStable();
  return { fixture, element: fixture.nativeElement as HTMLElement };
}

const clientEmployee = { employeeId: 'E1', clientId: '9', firstName: 'Ann', lastName: 'Lee' };

function greyRows(element: HTMLElement): string[] {
  return [...element.querySelectorAll('tbody tr.text-body-secondary')].map(
    (row) => /\d\d\/\d\d\/\d{4}|loan \d/.exec(row.textContent)![0],
  );
}

it.each([
  ['the newest first', ['01/01/2999', '02/01/2024', '01/01/2020'], ['01/01/2999', '01/01/2020']],
  ['the oldest first', ['01/01/2020', '02/01/2024', '01/01/2999'], ['02/01/2024', '01/01/2999']],
])('greys of deferrals that came %s all but the current ones', async (_, dates, grey) => {
  const lines = dates.map((detailEffectiveDate) => ({ detailEffectiveDate, allowEditFlag: false }));
  reply = { employee401kPlans: lines, clientSponsoredRetirementPlan: [{ clientPlan: 'P1' }] };
  const { element } = await open(Deferrals, { clientEmployee });
  expect(greyRows(element)).toEqual(grey);
  const buttons = [...element.querySelectorAll('tbody button')];
  expect(buttons.map((button) => button.textContent.trim())).toEqual(dates.map(() => 'Edit'));
});

const read = (record: object, reload = vi.fn()) => ({
  employee: clientEmployee,
  reply: {
    data: () => ({}),
    known: () => ({}),
    message: () => undefined,
    isLoading: () => false,
    reload: async () => reload(),
  },
  record,
  latest: () => record,
});

async function openDeferral() {
  const line = { detailEffectiveDate: '', deferralRecordChecksum: 'd1' };
  const record = { lines: [line], plan: { clientPlan: 'P1' } };
  const { fixture, element } = await open(DeferralForm, { ...read(record), opened: line });
  const { form } = fixture.componentInstance as unknown as {
    form: { shares: Record<string, FieldTree<number | null>> };
  };
  return { fixture, element, form: form.shares };
}

it.each([
  [40, false],
  [41, true],
])('beside 60 % of the pay, another %s % are too much: %s', async (rothPercent, isTooMuch) => {
  const { fixture, element, form } = await openDeferral();
  form['electivePercent']().value.set(60);
  form['rothPercent']().value.set(rothPercent);
  await fixture.whenStable();
  expect(element.textContent.includes('more than 100')).toBe(isTooMuch);
});

it('reads the match, which has no checksum, again before it is saved', async () => {
  const plan = { clientPlan: 'P1', eligibleForMatch: true, matchStartsOn: '01/01/2026' };
  const latest = signal({ lines: [], plan });
  const others = vi.fn(() =>
    latest.set({ lines: [], plan: { ...plan, matchStartsOn: '02/01/2026' } }),
  );
  const inputs = { ...read(latest(), others), latest };
  const { fixture, element } = await open(MatchForm, inputs);
  const { form } = fixture.componentInstance as unknown as {
    form: { matchStartsOn: FieldTree<object> };
  };
  form.matchStartsOn().value.set({ year: 2026, month: 3, day: 1 });
  update.mockReturnValue(of({}));
  const submit = async () => {
    element.querySelector<HTMLButtonElement>('[type=submit]')!.click();
    await fixture.whenStable();
  };
  await submit();
  expect(element.textContent).toContain('Match Starts On: 02/01/2026');
  expect(update).not.toHaveBeenCalled();
  await submit();
  expect(update.mock.lastCall![0]).toMatchObject({ matchStartsOn: '03/01/2026' });
});

it('sends deferrals that have a value, once the user takes the responsibility', async () => {
  const { fixture, element, form } = await openDeferral();
  const send = async (rothAmount: number | null, answer: string) => {
    form['rothAmount']().controlValue.set(rothAmount);
    confirm.mockResolvedValue(answer);
    update.mockReturnValue(of({ JSONOUT: { responseBody: {} } }));
    await fixture.whenStable();
    element.querySelector<HTMLButtonElement>('[type=submit]')!.click();
    await new Promise((done) => setTimeout(done));
    await fixture.whenStable();
    return [confirm.mock.calls.length, update.mock.calls.length];
  };
  expect(await send(-0.5, 'Confirm')).toEqual([0, 0]);
  expect(await send(null, 'Confirm')).toEqual([0, 0]);
  expect(await send(0, 'Cancel')).toEqual([1, 0]);
  expect(await send(0, 'Confirm')).toEqual([2, 1]);
  expect(confirm.mock.lastCall![0]).toMatchObject({ title: 'Confirm - Edit 401k Deferrals' });
});

it('asks with what a new line ends by now, as somebody else has added one before it', async () => {
  const latest = signal<object>({ lines: [] });
  const others = () =>
    latest.set({ lines: [{ detailEffectiveDate: '01/01/2026', electiveAmount: '77.00' }] });
  const inputs = { ...read({ lines: [] }, vi.fn(others)), latest };
  const { fixture, element } = await open(DeferralForm, inputs);
  const { form } = fixture.componentInstance as unknown as {
    form: { date: FieldTree<object>; shares: Record<string, FieldTree<number>> };
  };
  form.date().value.set({ year: 2026, month: 3, day: 1 });
  form.shares['rothPercent']().controlValue.set(3);
  await fixture.whenStable();
  element.querySelector<HTMLButtonElement>('[type=submit]')!.click();
  await new Promise((done) => setTimeout(done));
  const [{ message }] = confirm.mock.lastCall as [{ message: string }];
  expect(message).toMatch(/^Ends on this date: Traditional \$ \(77\)\..*\n\nYou are responsible/);
});

it('lists what is still due first, and says why a loan was not stopped', async () => {
  const loan = (loanNumber: number, loanBalanceDueAmount: string) => ({
    loanNumber,
    loanBalanceDueAmount,
    tpaLoanIdentifier: `loan ${loanNumber}`,
  });
  reply = {
    employeeRetirementLoans: [
      loan(1, '0.00'),
      loan(2, '1,500.00'),
      loan(3, '1,500.00'),
      loan(4, '100'),
    ],
  };
  const { fixture, element } = await open(PlanLoans, { clientEmployee });
  const listed = [...element.querySelectorAll('tbody tr')].map(
    (row) => /loan \d/.exec(row.textContent)![0],
  );
  expect(listed).toEqual(['loan 3', 'loan 2', 'loan 4', 'loan 1']);
  expect(greyRows(element)).toEqual(['loan 1']);

  confirm.mockResolvedValue('Confirm');
  update.mockReturnValue(of({ JSONOUT: { responseBody: { errorMessage: ['Still due'] } } }));
  const stop = [...element.querySelectorAll('button')].find((one) => /Stop/.test(one.textContent))!;
  stop.click();
  await new Promise((done) => setTimeout(done));
  await fixture.whenStable();
  expect(element.querySelector('[role=alert]')!.textContent).toContain('Still due');
  const [{ employeeRetirementLoans }] = update.mock.lastCall as [
    { employeeRetirementLoans: object[] },
  ];
  expect(employeeRetirementLoans).toMatchObject([
    { loanNumber: 3, loanBalanceDueAmount: '1500.00', loanUpdateAction: 'stop' },
  ]);
});
