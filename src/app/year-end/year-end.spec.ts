import { computed, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { firstValueFrom, Observable, of, Subject } from 'rxjs';
import { MenuAccess } from '../core/access/menu-access';
import { BackOffice } from '../core/back-office/back-office';
import { AuthService } from '../core/session/auth-service';
import { Dialog, DialogHandle } from '../core/ui/dialog/dialog';
import { WORDS } from '../core/ui/words';
import { keyed } from './considerations/consideration-form';
import { W2ConsiderationForm } from './considerations/w2-consideration-form';
import { YearEndW2Considerations } from './considerations/w2-considerations';
import { CopyOrderForm } from './copy-order/copy-order';
import { DashboardYearEnd } from './dashboard-year-end';
import { copyTypes } from './employer-copies/copy-types';
import { EmployerCopyTaxStatements } from './employer-copies/employer-copy-tax-statements';
import { w2sOnOffer } from './tax-statements/tax-statements';
import { YearEndService } from './year-end-service';

/**
 * By endpoint key. A key without a reply is answered with an empty object, not with an error.
 */
let replies: Record<string, object>;
/**
 * Holds calls made through `plain` and `plainFile`, in their order. Calls through `envelope` are
 * not recorded.
 */
let asked: [key: string, fields: object][];
let rights: string[];

beforeEach(() => {
  // New objects for each test, so that no reply, call or right carries over from the one before.
  [replies, asked, rights] = [{}, [], []];
  // The call is recorded when it is made, not when somebody subscribes.
  const ask = (key: string, fields: object): Observable<unknown> => {
    asked.push([key, fields]);
    return of(replies[key] ?? {});
  };
  // Wraps the reply as the back office does for these calls, so tests can state the bare body.
  const envelope = (key: string) => of({ JSONOUT: { responseBody: replies[key] ?? {} } });
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      { provide: BackOffice, useValue: { plain: ask, plainFile: ask, envelope } },
      { provide: DialogHandle, useValue: { titleId: 'title', close: vi.fn() } },
      { provide: WORDS, useValue: () => ({}) },
      {
        provide: MenuAccess,
        useValue: { isAllowAccessSecondary: (_: string, code: string) => rights.includes(code) },
      },
    ],
  });
  // Gives a fixed client id, which the expected requests below contain.
  vi.spyOn(TestBed.inject(AuthService), 'getClientID').mockReturnValue('9');
});

// A "c" marks a corrected form. The cases cover a year in both lists, numbers instead of text, a
// repeated year with a missing list, and no reply at all.
it.each([
  [{ w2Years: ['2023', '2022'], w2cYears: ['2022'] }, '2023, 2022c'],
  [{ w2Years: [2022], w2cYears: [2023] }, '2023c, 2022'],
  [{ w2Years: ['2022', '2022'], w2cYears: null }, '2022'],
  [undefined, ''],
])('the W-2s of %j are %s', (years, forms) => {
  const offered = w2sOnOffer(years).map(({ fYear, w2cFlag }) => `${fYear}${w2cFlag ? 'c' : ''}`);
  expect(offered.join(', ')).toBe(forms);
});

// The offered types follow the order in the component, W-2 before health forms, and an empty list
// must bring up the warning.
it.each([
  [
    ['DYNAMICW2SUB', 'W2EMPLOYERSLINKSUB'],
    ['W-2s', 'W-2Cs', '1095-Cs', '1094-Cs'],
  ],
  [['W2EMPLOYERSLINKSUB'], ['1095-Cs', '1094-Cs']],
  [[], []],
])('with %j the employer may have copies of %j', async (granted, offered) => {
  // Has to be set before the component is created, as that is when it reads the rights.
  rights = granted;
  const dialog = TestBed.createComponent(EmployerCopyTaxStatements);
  await dialog.whenStable();
  const element = dialog.nativeElement as HTMLElement;
  // The member is protected, so the test reaches it through a cast.
  const { copyTypes } = dialog.componentInstance as unknown as {
    copyTypes: { typeDescription: string }[];
  };
  expect(copyTypes.map(({ typeDescription }) => typeDescription)).toEqual(offered);
  expect(element.textContent.includes('User restricted access.')).toBe(!offered.length);
});

it('each type of copy has its own requests', () => {
  const types = TestBed.runInInjectionContext(() => copyTypes());
  // Skips the first W-2 type: the corrected one stands for both here.
  const [, corrected] = types.w2;
  const [health, company] = types.health;
  for (const type of [corrected, health, company]) {
    type.years().subscribe();
    // The company's own form has no holders, so it asks for no list of employees.
    type.holders?.(2025).subscribe();
    type.file(2025, ['A', 'B']).subscribe();
  }
  const w2c = { clientId: '9', taxYear: 2025, w2cFlag: true };
  const copies = { clientId: '9', year: 2025 };
  // Eight calls: three each for the corrected W-2 and the 1095-C, and two for the 1094-C. The
  // comparison includes their order. The user type is null because nobody is signed in.
  expect(asked).toEqual([
    ['getDynamicW2EmpYears', { clientId: '9', action: 'getW2Years', portalType: null }],
    ['getDynamicW2EmpYears', { ...w2c, action: 'getW2EEs' }],
    ['getDynamicW2EmpPDFFormData', { ...w2c, employeeIds: ['A', 'B'] }],
    ['svYE1095EmployersCopyGetYears', { clientId: '9' }],
    ['svYE1095EmployersCopyGetEmployeeList', { clientId: '9', formYear: 2025 }],
    ['svYeDownloadCopies', { ...copies, requestType: '1095', employeeFormIds: 'A,B' }],
    ['svYE1094EmployersCopyGetYears', { clientId: '9' }],
    ['svYeDownloadCopies', { ...copies, requestType: '1094' }],
  ]);
});

/**
 * Two headers that differ in `submitAllowed` alone, each in a list as the reply has it.
 */
const [open, closed] = [true, false].map((submitAllowed) => [
  { recordChecksum: 'c', submitAllowed },
]);
const entries = [{ w2Index: '1', itemCode: 2, employeeId: 'E1', employeeName: 'Ann Reed' }];
/**
 * The texts of the buttons, by which the tests below find them.
 */
const [nothing, add, edit, remove, submit] = [
  'Nothing to Report',
  'Add W-2 Consideration',
  'Edit',
  'Delete',
  'Submit',
];

// Which buttons are enabled depends on the header and the entries. A blank index or a null in the
// list counts as no entry, so "Nothing to Report" is offered. A null index marks an entry that
// exists but can't be addressed: it can be neither edited nor deleted, and it rules out "Nothing
// to Report".
it.each([
  ['refused', { errorMessage: ['Closed'] }, []],
  ['new', { responseInfo: 'None yet' }, [nothing, add, submit]],
  [
    'empty',
    { w2ConsiderationsHeader: open, w2Considerations: [{ ...entries[0], w2Index: '' }, null] },
    [nothing, add, submit],
  ],
  [
    'open',
    { w2ConsiderationsHeader: open, w2Considerations: entries },
    [add, edit, remove, submit],
  ],
  [
    'stored without their index',
    { w2ConsiderationsHeader: open, w2Considerations: [{ ...entries[0], w2Index: null }] },
    [add, submit],
  ],
  ['submitted', { w2ConsiderationsHeader: closed, w2Considerations: entries }, ['Close']],
])('considerations that are %s can be changed accordingly', async (_, reply, expected) => {
  replies['getW2Considerations'] = reply;
  const editor = TestBed.createComponent(YearEndW2Considerations);
  editor.componentRef.setInput('year', 2026);
  await editor.whenStable();
  // Disabled buttons are left out, so a button that is present but disabled counts as missing
  // here.
  const buttons = (editor.nativeElement as HTMLElement).querySelectorAll<HTMLButtonElement>(
    'button.btn:enabled',
  );
  expect([...buttons].map((button) => button.textContent.trim())).toEqual(expected);
});

it('a long list of considerations keeps its page while it is read again', async () => {
  // Sixty entries with the indexes 0 to 59 take more than one page; the page that the test turns
  // to holds the last ten.
  const many = Array.from({ length: 60 }, (_, at) => ({ ...entries[0], w2Index: String(at) }));
  replies['getW2Considerations'] = { w2ConsiderationsHeader: open, w2Considerations: many };
  const editor = TestBed.createComponent(YearEndW2Considerations);
  editor.componentRef.setInput('year', 2026);
  await editor.whenStable();
  const element = editor.nativeElement as HTMLElement;
  const edits = () =>
    [...element.querySelectorAll('button')].filter((button) => button.textContent.trim() === edit);
  element.querySelector<HTMLButtonElement>('app-grid-pager button:last-of-type')!.click();
  await editor.whenStable();
  const [first] = edits();
  // Stands for a dialog that is closed and answered at once, so the editor goes straight on to
  // read again.
  const closed = { closed: Promise.resolve(), result: Promise.resolve() };
  vi.spyOn(TestBed.inject(Dialog), 'open').mockReturnValue(closed as never);
  // Set up after the first reading, so that it notices the second one alone.
  const read = vi.spyOn(TestBed.inject(YearEndService), 'getW2Considerations');
  replies['getW2Considerations'] = {
    w2ConsiderationsHeader: open,
    w2Considerations: many.with(50, { ...many[50], itemCode: 3 }),
  };
  first.click();
  await vi.waitFor(() => expect(read).toHaveBeenCalled());
  await editor.whenStable();
  expect(edits()).toHaveLength(10);
  // The very same button element, not just one like it: the row was updated in place and not built
  // anew, which would also lose the focus.
  expect(edits()[0]).toBe(first);
});

it('considerations are not submitted before the answer to an entry that was left', async () => {
  replies['getW2Considerations'] = { w2ConsiderationsHeader: open, w2Considerations: entries };
  const editor = TestBed.createComponent(YearEndW2Considerations);
  editor.componentRef.setInput('year', 2026);
  await editor.whenStable();
  const answer = new Subject<undefined>();
  // The dialog is closed, but its result stays open until `answer` emits. This is the state after
  // a user leaves while a save is still under way.
  const left = { closed: Promise.resolve(), result: firstValueFrom(answer) };
  vi.spyOn(TestBed.inject(Dialog), 'open').mockReturnValue(left as never);
  const buttons = [...(editor.nativeElement as HTMLElement).querySelectorAll('button')];
  const buttonOf = (text: string) =>
    buttons.find(({ textContent }) => textContent.trim() === text)!;
  buttonOf(add).click();
  // Submitting now could miss the entry whose answer is still to come.
  await vi.waitFor(() => expect(buttonOf(submit).disabled).toBe(true));
  answer.next(undefined);
  await vi.waitFor(() => expect(buttonOf(submit).disabled).toBe(false));
});

/**
 * Sets up the form for an existing entry, with signals that a test can change to play another
 * user. With `isSecond`, another entry with the same index but item 3 comes first, and the form is
 * opened for the last one.
 */
function editEntry(isSecond = false) {
  const entry = {
    w2Index: '1',
    itemCode: 2,
    employeeId: 'E1',
    employeeName: 'Ann Reed',
    description: '',
    amountPaid: '50',
    payableFlag: true,
  };
  const entries = signal(isSecond ? [{ ...entry, itemCode: 3 }, entry] : [entry]);
  const rows = computed(() => keyed(entries(), 'w2Index'));
  // `data` and `known` are the same signal, so setting `entries` changes both at once.
  const reply = { data: entries, known: entries, message: () => undefined, isLoading: () => false };
  const version = () => ({ year: 2026, recordChecksum: 'c' });
  const fixture = TestBed.createComponent(W2ConsiderationForm);
  // Inputs are set by name, and `entries` gets the signal itself, so later changes reach the form
  // without setting the input again.
  Object.entries({ reply, version, entries: rows, entry: rows().at(-1) }).forEach(([name, value]) =>
    fixture.componentRef.setInput(name, value),
  );
  const page = fixture.nativeElement as HTMLElement;
  // The brackets get past the access modifier of `form`, which the tests need in order to type
  // into it.
  return { entry, entries, fixture, page, form: fixture.componentInstance['form'] };
}

it('an entry that somebody else has changed, too, stays as the user typed it, item and all', async () => {
  const { entry, entries, fixture, page, form } = editEntry();
  const update = vi.spyOn(TestBed.inject(YearEndService), 'updateW2Considerations');
  await fixture.whenStable();
  // The user goes from item 2 and $50 to item 5 and $75, while the next line has somebody else
  // store item 3 and $60.
  form.item().value.set({ code: 5, amount: 75, choice: 'P' });
  entries.set([{ ...entry, itemCode: 3, amountPaid: '60' }]);
  const save = page.querySelector<HTMLButtonElement>('[type=submit]')!;
  save.click();
  await fixture.whenStable();
  expect(page.textContent).toContain('Item #: 3 - Moving Expenses Taxable');
  expect(page.textContent).toContain('Amount Paid: $60.00');
  // The first press shows the other user's values and sends nothing.
  expect(update).not.toHaveBeenCalled();
  // The second press confirms, and what the user typed is sent: item 5 and 75, not the 3 and 60
  // that were stored in between.
  save.click();
  await vi.waitFor(() =>
    expect(update.mock.lastCall).toMatchObject([{ itemCode: 5, amountPaid: 75 }]),
  );
});

it('an entry is not saved over that of somebody else who got its key', async () => {
  const { entry, entries, fixture, page, form } = editEntry();
  await fixture.whenStable();
  // The index is still 1, but the entry now belongs to employee E2. The index alone therefore
  // can't prove that it is the same entry.
  entries.set([{ ...entry, employeeId: 'E2', amountPaid: '60' }]);
  await fixture.whenStable();
  // The form keeps the amount it was opened with, as a number although the entry has it as text,
  // and saving is blocked.
  expect(form.item.amount().value()).toBe(50);
  expect(page.querySelector<HTMLButtonElement>('[type=submit]')!.disabled).toBe(true);
});

it('of two entries that nothing else tells apart, the one that was chosen opens', async () => {
  const { entry, fixture, form } = editEntry(true);
  await fixture.whenStable();
  // Both entries have the index 1. A lookup by index alone would find the first, with item 3,
  // instead of the chosen one with item 2.
  expect(form.item.code().value()).toBe(entry.itemCode);
});

it('an entry that somebody else has added, too, is not added twice', async () => {
  const { entry, entries, fixture, form } = editEntry();
  const update = vi.spyOn(TestBed.inject(YearEndService), 'updateW2Considerations');
  // Without an entry the form adds a new one instead of editing.
  fixture.componentRef.setInput('entry', undefined);
  // The same employee and item as the entry that is already listed, so the first save is held
  // back.
  form().value.set({ employeeId: 'E1', item: { code: 2, amount: 50, choice: 'P' } });
  fixture.componentInstance['save']();
  expect(update).not.toHaveBeenCalled();
  entries.set([{ ...entry, amountPaid: '60' }]);
  // The listed entry has changed to 60 in the meantime, and this second save is sent.
  fixture.componentInstance['save']();
  expect(update).toHaveBeenCalled();
});

it('another item asks for its own amount and choice', async () => {
  const { fixture, page, form } = editEntry();
  await fixture.whenStable();
  page.querySelector<HTMLElement>('[role=combobox]')!.click();
  await fixture.whenStable();
  // The fourth option, which has code 4. The amount of 50 and the choice belonged to item 2 and
  // must not be carried over.
  page.querySelectorAll<HTMLElement>('[role=option]')[3].click();
  expect(form.item().value()).toEqual({ code: 4, amount: null, choice: null });
});

it('a card that is open over midnight hands its year on', async () => {
  // Only `Date` is faked. Real timers keep running, which `vi.waitFor` and Angular need. Months
  // count from 0, so 11 is December.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2027, 11, 31, 23, 59) });
  replies['clientYEConsiderationStatus'] = {
    yeConsiderations: [{ widgetName: 'W-2 Considerations', status: 'PAST DUE' }],
  };
  const card = TestBed.createComponent(DashboardYearEnd);
  await card.whenStable();
  // The clock passes into 2028 while the card stays as it was drawn for 2027.
  vi.setSystemTime(new Date(2028, 0, 1));
  const page = card.nativeElement as HTMLElement;
  expect(page.textContent).toContain('December 29, 2027');
  const open = vi.spyOn(TestBed.inject(Dialog), 'open');
  open.mockReturnValue({ result: Promise.resolve() } as never);
  page.querySelector<HTMLButtonElement>('tbody button')!.click();
  // The dialog must get the year that the card shows. Reading the clock again at the click would
  // hand on 2028.
  await vi.waitFor(() => expect(open.mock.lastCall![1]).toMatchObject({ inputs: { year: 2027 } }));
  vi.useRealTimers();
});

// The text "2" and the number 2 must lead to the same order; a strict comparison without
// conversion would miss one of them.
it.each(['2', 2])(
  'an order is known by its code, be it a text or a number: %j',
  async (copyCode) => {
    replies['getW2OrderEmployerCopies'] = { w2EmployerCopies: [{ copyCode }] };
    const form = TestBed.createComponent(CopyOrderForm);
    await form.whenStable();
    expect((form.nativeElement as HTMLElement).textContent).toContain('An order for PDF copies');
  },
);
