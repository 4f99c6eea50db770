/*
 * Tests who may change direct deposits, and how the dialogs, the list and the service behave when
 * the stored deposits change underneath them. `open` renders a form or a deletion with faked
 * back-office calls and returns `press`, which submits and waits; `openList` renders the list. The
 * checksum `as read` marks the record from the opening and `as now` a later reading, so the
 * arguments a spy received tell which reading a change was built on.
 */
import { HttpErrorResponse, provideHttpClient } from '@angular/common/http';
import { signal, type Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { FieldTree } from '@angular/forms/signals';
import { By } from '@angular/platform-browser';
import { provideRouter } from '@angular/router';
import { defer, firstValueFrom, Observable, of, Subject, throwError } from 'rxjs';
import { MenuAccess } from '../../core/access/menu-access';
import { BackOffice } from '../../core/back-office/back-office';
import { bodyOf } from '../../core/back-office/reply';
import { provideEnglishTexts } from '../../core/i18n/test-texts';
import {
  DisplayAlertMessageService,
  notSentText,
} from '../../core/messages/display-alert-message-service';
import { AuthService } from '../../core/session/auth-service';
import { Dialog, DialogHandle } from '../../core/ui/dialog/dialog';
import { SelectBox } from '../../core/ui/select-box/select-box';
import { WORDS } from '../../core/ui/words';
import { ClientEmployeeService } from '../client-employee-service';
import { ClientDepositService } from './client-deposit-service';
import { DeleteDeposit } from './delete-deposit';
import type { DepositChange } from './deposit-change';
import { DepositForm } from './deposit-form';
import { DepositList } from './deposit-list';
import { depositsIn, newLine, type DepositLine } from './deposits';
import { mayChangeDeposits } from './direct-deposit';

/**
 * A fact left out counts as false, through the defaults in the test's parameters, so `true` is the
 * one value needed.
 */
type Facts = Partial<Record<'multiFactor' | 'right' | 'peo' | 'staff', true>>;

// The third row lacks the right as well as `peo` and still expects true: the right counts only
// where the client is a `peo` one. The fourth expects false because without passcodes the answer
// hangs on `settings.account`, which must not be `demo` here. The last shows that staff acting
// outweighs all the other facts.
it.each<[boolean, string, Facts]>([
  [true, 'with passcodes and the right', { multiFactor: true, right: true, peo: true }],
  [false, 'with passcodes, without the right', { multiFactor: true, peo: true }],
  [true, 'the same at a client that employs alone', { multiFactor: true }],
  [false, 'without passcodes', { right: true, peo: true }],
  [false, 'for whom staff act', { multiFactor: true, right: true, peo: true, staff: true }],
])(
  'may change deposits (%s): a client user %s',
  (expected, _, { multiFactor = false, right = false, peo = false, staff = false }) => {
    const authService = {
      getClientMfaflag: () => multiFactor,
      getClientTypePeo: () => peo,
      isStaffActing: () => staff,
    };
    TestBed.configureTestingModule({
      providers: [
        { provide: AuthService, useValue: authService },
        { provide: MenuAccess, useValue: { isAllowAccessSecondary: () => right } },
      ],
    });
    // `mayChangeDeposits` calls `inject`, which throws outside an injection context.
    expect(TestBed.runInInjectionContext(mayChangeDeposits)).toBe(expected);
  },
);

/**
 * Wraps lines in the shape that `depositsIn` takes apart. The checksum belongs to the whole
 * record, not to a line.
 */
const depositsOf = (lines: readonly DepositLine[], recordChecksum = 'as read') => ({
  employeeDirectDeposit: [{ depositLineItems: [...lines], recordChecksum }],
});

/** `calls.read` tells the deposits as they are by now. */
async function open<C extends DepositChange>(
  content: Type<C>,
  given: object,
  line?: DepositLine,
  more: object = {},
) {
  const dialog = { titleId: 'title', describeBy: vi.fn(), close: vi.fn(), dismiss: vi.fn() };
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideEnglishTexts(),
      provideRouter([]),
      { provide: DialogHandle, useValue: dialog },
      { provide: WORDS, useValue: () => ({}) },
    ],
  });
  const fixture = TestBed.createComponent(content);
  const read = depositsOf(line ? [line] : []);
  // `given` is spread last, so a test's own `prove` or `read` replaces these defaults: a proof
  // that succeeds at once and a reading that stays the same.
  const calls = { prove: () => of(true), read: () => of(read), ...given };
  const latest = signal(depositsIn(read));
  const reply = {
    data: latest,
    known: latest,
    message: () => undefined,
    isLoading: () => false,
    // Asks `calls.read` anew and moves `latest` on, while `record` below keeps the first reading.
    // The two can therefore differ, as they do when others change the deposits while a dialog is
    // open.
    reload: async () => latest.set(depositsIn(await firstValueFrom(calls.read()))),
  };
  const record = latest();
  const inputs = { title: '', calls, reply, record, latest, opened: line, ...more };
  // Inputs are set before the first wait for stability, because reading a required input without a
  // value throws.
  Object.entries(inputs).forEach(([name, value]) => fixture.componentRef.setInput(name, value));
  await fixture.whenStable();
  const page = fixture.nativeElement as HTMLElement;
  // Waits for a timer first, so that the promises started by the click can go on, and then for the
  // rendering that follows from them.
  const press = async () => {
    page.querySelector<HTMLButtonElement>('[type=submit]')!.click();
    await settle();
    await fixture.whenStable();
  };
  return { fixture, dialog, press };
}

/**
 * A timer fires after the pending microtasks, so promise chains that need no further timer have
 * run by then.
 */
const settle = () => new Promise((done) => setTimeout(done));

it.each([
  ['goes out once the user is proven', false, 1, []],
  ['stays when its dialog was left before, and says so', true, 0, [notSentText]],
])('a change %s', async (_, isLeft, expected, told) => {
  // Counts subscriptions, not calls of `remove`: the observable does its work when someone
  // subscribes, as a request of `HttpClient` does.
  let sent = 0;
  // Holds the proof back until the test gives it, which leaves time to press again or to leave the
  // dialog.
  const proof = new Subject<boolean>();
  const change = new Observable<object>((reply) => {
    sent++;
    reply.next({});
  });
  const calls = { prove: () => proof, remove: () => change };
  const { fixture, press } = await open(DeleteDeposit, calls, { ...newLine, accountNumber: null });
  const late = vi.spyOn(TestBed.inject(DisplayAlertMessageService), 'showLate').mockReturnValue();
  await press();
  // The second press comes while the proof is still awaited. The first row expects one sending in
  // spite of it.
  await press();
  // Destroys the dialog before the proof arrives. A change must then not go out, and the user
  // learns so from a late message, since the dialog can't show one any more.
  if (isLeft) fixture.destroy();
  proof.next(true);
  await settle();
  expect(sent).toBe(expected);
  expect(late.mock.calls.map(([{ text }]) => text)).toEqual(told);
});

// The letters are chosen one after the other, beginning from a stored `P` with 50.00 up to 200.00.
// `B` empties both amounts, but with `BP` they are back: passing through another method must not
// lose what was stored for the first.
it.each([
  ['FP', '50.00', '200.00'],
  ['B', '', ''],
  ['BP', '50.00', '200.00'],
])(
  'half the pay, with the methods %s chosen in turn, becomes "%s" up to "%s"',
  async (methods, amount, limit) => {
    const line = {
      ...newLine,
      lineItemIndex: 2,
      transitNumber: '122100024',
      accountNumber: '0017',
      bankAccountTypeCode: 'C',
      depositMethodCode: 'P',
      depositAmount: '50.00',
      depositLimit: '200.00',
      depositLineStatusCode: 'ST-002',
    };
    const send = vi.fn(() => of({}));
    const calls = { save: send };
    const { fixture, press } = await open(DepositForm, calls, line, { choices: {} });
    // The second select box is the one for the method; the first is skipped.
    const [, method] = fixture.debugElement.queryAll(By.directive(SelectBox));
    for (const code of methods) {
      (method.componentInstance as SelectBox<string>).value.set(code);
      // Lets the form react to each choice before the next. Without the wait, `BP` could look like
      // a plain `P` and prove nothing.
      await fixture.whenStable();
    }
    await press();
    expect(send).toHaveBeenCalledExactlyOnceWith(
      {
        ...line,
        depositMethodCode: methods.at(-1),
        depositAmount: amount,
        depositLimit: limit,
      },
      'as read',
    );
  },
);

// The reverse of the case above: here the stored 50 is dollars, so it must not turn into 50
// percent. The amount has to be typed anew, and until then a press sends nothing.
it('asks for the percentage when a deposit of $50 becomes one', async () => {
  const line = {
    ...newLine,
    bankAccountTypeCode: 'C',
    transitNumber: '122100024',
    accountNumber: '0017',
    depositMethodCode: 'F',
    depositAmount: '50',
  };
  const send = vi.fn(() => of({}));
  const calls = { save: send };
  const { fixture, press } = await open(DepositForm, calls, line, { choices: {} });
  const [, method] = fixture.debugElement.queryAll(By.directive(SelectBox));
  (method.componentInstance as SelectBox<string>).value.set('P');
  await fixture.whenStable();
  await press();
  expect(send).not.toHaveBeenCalled();
});

/**
 * An answer did come here, but its `errorMessage` has an entry, so the change counts as refused.
 */
const refused = of({ errorMessage: ['Changed by someone else.'] });
/**
 * With a 504 a gateway gave up waiting, so it stays open whether the back office has made the
 * change.
 */
const unanswered = throwError(() => new HttpErrorResponse({ status: 504 }));
const account = { ...newLine, lineItemIndex: 2, accountNumber: '0017' };
/**
 * Has the same index as `account` but another number, so a deletion that went by the index alone
 * would hit the wrong account.
 */
const other = { ...newLine, lineItemIndex: 2, accountNumber: '0018' };

// Each inner list holds the index and checksum of one sending, for two presses. Even the first has
// `as now`, though the dialog opened with `as read`: the account is looked up in a new reading
// before anything goes out. Moved from 2 to 1, it is deleted as 1; when 0018 has taken its place,
// nothing is sent.
it.each<[string, Observable<object>, DepositLine[], unknown[][]]>([
  [
    'a refusal',
    refused,
    [account],
    [
      [2, 'as now'],
      [2, 'as now'],
    ],
  ],
  [
    'a lost answer',
    unanswered,
    [account],
    [
      [2, 'as now'],
      [2, 'as now'],
    ],
  ],
  [
    'its move to another place',
    refused,
    [{ ...account, lineItemIndex: 1 }],
    [
      [1, 'as now'],
      [1, 'as now'],
    ],
  ],
  ['its deletion, with another one in its place', refused, [other], []],
])(
  'deletes the account that was chosen, and no other, after %s',
  async (_, answer, stored, sent) => {
    const remove = vi.fn(() => answer);
    const calls = { read: () => of(depositsOf(stored, 'as now')), remove };
    const { press } = await open(DeleteDeposit, calls, account);
    await press();
    await press();
    expect(remove.mock.calls).toEqual(sent);
  },
);

it.each([
  ['is gone', [], true],
  ['is there', [account], false],
])('a deletion without an answer is told as made (%s): the account', async (_, stored, isMade) => {
  let now = [account];
  const remove = () =>
    defer(() => {
      now = stored;
      return unanswered;
    });
  const calls = { read: () => of(depositsOf(now)), remove };
  const { press, dialog } = await open(DeleteDeposit, calls, account);
  await press();
  expect(dialog.close).toHaveBeenCalledTimes(isMade ? 1 : 0);
});

// Dollars take two decimals, so 12.345 is refused, while a percentage of 33.333 passes. In the
// third row nothing is typed, and the stored 50.005 is saved in spite of its three decimals: an
// amount the user left alone must not block other changes.
it.each([
  ['F', '12.35', true],
  ['F', '12.345', false],
  ['F', undefined, true],
  ['P', '33.333', true],
])('by the method %s, %s in place of 50.005 is saved: %s', async (method, typed, expected) => {
  const line = { ...account, bankAccountTypeCode: 'C', transitNumber: '122100024' };
  const send = vi.fn(() => of({}));
  const calls = { save: send };
  const deposit = { ...line, depositMethodCode: method, depositAmount: '50.005' };
  const { fixture, press } = await open(DepositForm, calls, deposit, { choices: {} });
  const field = fixture.nativeElement.querySelector('app-number-field input') as HTMLInputElement;
  if (typed) {
    field.value = typed;
    // Setting `value` by script fires no event, so the form would not notice the new text without
    // this.
    field.dispatchEvent(new Event('input'));
    await fixture.whenStable();
  }
  await press();
  expect(send).toHaveBeenCalledTimes(expected ? 1 : 0);
});

// With the usual weights 3, 7 and 1 for routing numbers, 122100024 adds up to 6 + 28 + 6 = 40, a
// multiple of ten. With its last digits swapped it gives 6 + 42 + 4 = 52 and is refused. The last
// two rows also give 52, yet are saved, because they equal what is already stored.
it.each([
  ['122100024', '122100024', true],
  ['122100024', '122100042', false],
  ['122100042', '122100042', true],
  ['522100024', '522100024', true],
])('in place of the routing number %s, %s is saved: %s', async (stored, typed, expected) => {
  const line = { ...account, bankAccountTypeCode: 'C', depositMethodCode: 'B' };
  const send = vi.fn(() => of({}));
  const calls = { save: send };
  const deposit = { ...line, transitNumber: stored };
  const { fixture, press } = await open(DepositForm, calls, deposit, { choices: {} });
  const field = fixture.nativeElement.querySelector('app-text-field input') as HTMLInputElement;
  field.value = typed;
  field.dispatchEvent(new Event('input'));
  await fixture.whenStable();
  await press();
  expect(send).toHaveBeenCalledTimes(expected ? 1 : 0);
});

// The form opens without deposits, and by the time of sending others have added one. If theirs is
// another account, both presses send a new line with a blank index. If it is the same account, a
// single sending goes out in two presses, and it carries index 1, the place of the existing line.
it.each([
  ['another account', '0018', ['', '']],
  ['the same account', '0017', [1]],
])('after others have added %s, an account is not added twice', async (_, accountNumber, sent) => {
  const theirs = { ...newLine, transitNumber: '122100024', accountNumber, depositMethodCode: 'B' };
  const read = () => of(depositsOf([{ ...theirs, lineItemIndex: 1 }], 'as now'));
  // Refuses each sending, so that the dialog stays and the second press has something to try
  // again.
  const save = vi.fn((_line: DepositLine, _checksum: string) => refused);
  const { fixture, press } = await open(DepositForm, { read, save }, undefined, {
    choices: {},
  });
  // The form is not public in the component, hence the cast. Its amount is the number 50, which is
  // sent as the text `50`.
  const { form } = fixture.componentInstance as unknown as { form: FieldTree<object> };
  form().value.set({
    type: 'C',
    transitNumber: '122100024',
    accountNumber: '0017',
    share: { method: 'F', amount: 50, limit: null },
  });
  await press();
  await press();
  expect(save.mock.calls.map(([line]) => line.lineItemIndex)).toEqual(sent);
  expect(save).toHaveBeenLastCalledWith(expect.objectContaining({ depositAmount: '50' }), 'as now');
});

async function openList(...lines: object[]) {
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideEnglishTexts()] });
  const fixture = TestBed.createComponent(DepositList);
  const employeeDirectDeposit = [{ depositLineItems: lines }];
  // Clones at each reading, so the list holds a copy. When a test alters a line afterwards, the
  // page shows it only after reading again.
  const read = () => of({ JSONOUT: { responseBody: structuredClone({ employeeDirectDeposit }) } });
  fixture.componentRef.setInput('calls', { read });
  fixture.componentRef.setInput('canChange', true);
  await fixture.whenStable();
  return fixture;
}

it('shows the deposits as an action has left them', async () => {
  const line = { ...newLine, depositLineStatusDescription: 'Deposit Active' };
  const fixture = await openList(line);
  line.depositLineStatusDescription = 'Deposit Inactive';
  TestBed.inject(ClientEmployeeService).actionEnded.next();
  await fixture.whenStable();
  expect((fixture.nativeElement as HTMLElement).textContent).toContain('Deposit Inactive');
});

it.each([
  ['E', 'Receive pay stubs on paper'],
  ['C', 'Un-enroll in paperless pay stubs'],
] as const)('says to users of type %s beside the tick for paper: %s', async (userType, label) => {
  // Spied on the prototype before the list exists, so that the service answers with this type from
  // its first use.
  vi.spyOn(AuthService.prototype, 'getUserType').mockReturnValue(userType);
  const fixture = await openList();
  const closed = Promise.resolve();
  const handle = { closed, result: closed } as never;
  const open = vi.spyOn(TestBed.inject(Dialog), 'open').mockReturnValue(handle);
  const page = fixture.nativeElement as HTMLElement;
  [...page.querySelectorAll('button')]
    .find(({ textContent }) => textContent.includes('Paperless'))!
    .click();
  expect(open.mock.lastCall![1]).toMatchObject({ inputs: { label } });
});

it('changes no deposit until the answer to a form that was left is there', async () => {
  const fixture = await openList({ ...newLine, lineItemIndex: null });
  const answer = new Subject<undefined>();
  // The dialog is closed at once, but its result stays open until `answer` emits. That is the span
  // in which another edit could start from deposits about to change.
  const left = { closed: Promise.resolve(), result: firstValueFrom(answer) };
  const open = vi.spyOn(TestBed.inject(Dialog), 'open').mockReturnValue(left as never);
  const page = fixture.nativeElement as HTMLElement;
  // Looks the button up at each use, as rendering may have replaced it.
  const edit = () =>
    [...page.querySelectorAll('button')].find(({ textContent }) => textContent.includes('Edit'))!;
  edit().click();
  await vi.waitFor(() => expect(edit().disabled).toBe(true));
  // The line came with a null index and is opened with 1, its place in the list.
  expect(open.mock.lastCall![1]).toMatchObject({ inputs: { opened: { lineItemIndex: 1 } } });
  answer.next(undefined);
  await vi.waitFor(() => expect(edit().disabled).toBe(false));
});

// Null for the types means the defaults `C` and `S`, but with a `responseInfo` the same null must
// become an empty list. Leaving it null would fail the second row too, as `codes` would be
// undefined.
it.each([
  ['offers the usual types of accounts where the back office names none', {}, ['C', 'S']],
  ['offers none where an information stands in place of deposits', { responseInfo: 'No.' }, []],
])('%s', async (_, body, offered) => {
  const reply = { JSONOUT: { responseBody: { availableBankAccountTypes: null, ...body } } };
  const backOffice = { envelope: () => of(reply) };
  TestBed.configureTestingModule({ providers: [{ provide: BackOffice, useValue: backOffice }] });
  const read = TestBed.inject(ClientDepositService).getDepositsData('E1', '9');
  const { availableBankAccountTypes } = bodyOf(await firstValueFrom(read));
  const codes = availableBankAccountTypes?.map((type) => type.depositBankAccountTypeCode);
  expect(codes).toEqual(offered);
});
