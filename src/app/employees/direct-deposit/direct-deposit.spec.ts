import { provideHttpClient } from '@angular/common/http';
import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { provideRouter } from '@angular/router';
import { firstValueFrom, Observable, of, Subject, throwError } from 'rxjs';
import { MenuAccess } from '../../core/access/menu-access';
import { provideEnglishTexts } from '../../core/i18n/texts-stand-in';
import { AuthService } from '../../core/session/auth-service';
import { Dialog, DialogHandle } from '../../core/ui/dialog/dialog';
import { SelectBox } from '../../core/ui/select-box/select-box';
import { WORDS } from '../../core/ui/words';
import { DeleteDeposit } from './delete-deposit';
import type { DepositChange } from './deposit-change';
import { DepositForm } from './deposit-form';
import { DepositList } from './deposit-list';
import { newLine, noDeposits, type DepositCalls, type DepositLine } from './deposits';
import { mayChangeDeposits } from './direct-deposit';

type Facts = Partial<Record<'multiFactor' | 'right' | 'peo' | 'staff', true>>;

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
    expect(TestBed.runInInjectionContext(mayChangeDeposits)).toBe(expected);
  },
);

async function open<C extends DepositChange>(
  content: Type<C>,
  calls: Partial<DepositCalls>,
  line: DepositLine,
  more: object = {},
) {
  const dialog = { titleId: 'title', close: vi.fn(), dismiss: vi.fn() };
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
  const record = { ...noDeposits, recordChecksum: 'as read' };
  const inputs = { title: '', calls, record, line, ...more };
  Object.entries(inputs).forEach(([name, value]) => fixture.componentRef.setInput(name, value));
  await fixture.whenStable();
  const page = fixture.nativeElement as HTMLElement;
  return { fixture, dialog, save: page.querySelector<HTMLElement>('[type=submit]')! };
}

it.each([
  ['goes out once the user is proven', false, 1],
  ['stays when its dialog was left before', true, 0],
])('a change %s', async (_, isLeft, expected) => {
  let sent = 0;
  const proof = new Subject<boolean>();
  const change = new Observable<object>((reply) => {
    sent++;
    reply.next({});
  });
  const calls = { prove: () => proof, remove: () => change };
  const { fixture, save } = await open(DeleteDeposit, calls, { ...newLine, accountNumber: null });
  save.click();
  save.click();
  await fixture.whenStable();
  if (isLeft) fixture.destroy();
  proof.next(true);
  expect(sent).toBe(expected);
});

it.each([
  ['FP', '50', '200'],
  ['B', '', ''],
  ['BP', '50', '200'],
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
      depositAmount: '50',
      depositLimit: '200',
      depositLineStatusCode: 'ST-002',
    };
    const send = vi.fn(() => of({}));
    const calls = { prove: () => of(true), save: send };
    const { fixture, save } = await open(DepositForm, calls, line, { choices: {} });
    const [, method] = fixture.debugElement.queryAll(By.directive(SelectBox));
    for (const code of methods) {
      (method.componentInstance as SelectBox<string>).value.set(code);
      await fixture.whenStable();
    }
    save.click();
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
  const calls = { prove: () => of(true), save: send };
  const { fixture, save } = await open(DepositForm, calls, line, { choices: {} });
  const [, method] = fixture.debugElement.queryAll(By.directive(SelectBox));
  (method.componentInstance as SelectBox<string>).value.set('P');
  await fixture.whenStable();
  save.click();
  expect(send).not.toHaveBeenCalled();
});

const refused = of({ errorMessage: ['Changed by someone else.'] });
const unanswered = throwError(() => new Error());
const account = { ...newLine, lineItemIndex: 2, accountNumber: '0017' };

it.each([
  ['a refusal', [refused], account, 'as now'],
  [
    'a refusal, with another account in this place',
    [refused],
    { ...account, accountNumber: '0018' },
    'as read',
  ],
  ['a lost answer', [unanswered], account, 'as read'],
  ['a lost answer and a refusal', [unanswered, refused], account, 'as read'],
])('the try after %s', async (_, replies, stored, expected) => {
  const recordChecksum = 'as now';
  const employeeDirectDeposit = [{ ...noDeposits, recordChecksum, depositLineItems: [stored] }];
  const remove = vi.fn((): Observable<unknown> => replies.shift() ?? of({}));
  const calls = { prove: () => of(true), read: () => of({ employeeDirectDeposit }), remove };
  const { fixture, save } = await open(DeleteDeposit, calls as never, account);
  for (let tries = replies.length; tries >= 0; tries--) {
    save.click();
    await fixture.whenStable();
  }
  expect(remove).toHaveBeenLastCalledWith(2, expected);
});

it.each([
  ['is gone', [], true],
  ['is there', [account], false],
])('a deletion without an answer is told as made (%s): the account', async (_, stored, isMade) => {
  const employeeDirectDeposit = [{ ...noDeposits, depositLineItems: stored }];
  const calls = {
    prove: () => of(true),
    read: () => of({ employeeDirectDeposit }),
    remove: () => unanswered,
  };
  const record = { ...noDeposits, depositLineItems: [account] };
  const { fixture, save, dialog } = await open(DeleteDeposit, calls as never, account, { record });
  save.click();
  await fixture.whenStable();
  expect(dialog.close).toHaveBeenCalledTimes(isMade ? 1 : 0);
});

it.each([
  ['F', '12.35', true],
  ['F', '12.345', false],
  ['P', '33.333', true],
])('by the method %s, %s can be paid: %s', async (depositMethodCode, depositAmount, expected) => {
  const line = { ...account, bankAccountTypeCode: 'C', transitNumber: '122100024' };
  const send = vi.fn(() => of({}));
  const calls = { prove: () => of(true), save: send };
  const deposit = { ...line, depositMethodCode, depositAmount };
  const { save } = await open(DepositForm, calls, deposit, { choices: {} });
  save.click();
  expect(send).toHaveBeenCalledTimes(expected ? 1 : 0);
});

it.each([
  ['122100024', '122100024', true],
  ['122100024', '122100042', false],
  ['122100042', '122100042', true],
])('in place of the routing number %s, %s is saved: %s', async (stored, typed, expected) => {
  const line = { ...account, bankAccountTypeCode: 'C', depositMethodCode: 'B' };
  const send = vi.fn(() => of({}));
  const calls = { prove: () => of(true), save: send };
  const deposit = { ...line, transitNumber: stored };
  const { fixture, save } = await open(DepositForm, calls, deposit, { choices: {} });
  const field = fixture.nativeElement.querySelector('app-text-field input') as HTMLInputElement;
  field.value = typed;
  field.dispatchEvent(new Event('input'));
  await fixture.whenStable();
  save.click();
  expect(send).toHaveBeenCalledTimes(expected ? 1 : 0);
});

it.each([
  ['another account', '0018', 'as now'],
  ['the same account', '0017', 'as read'],
])(
  'an account is added by the right checksum after others added %s',
  async (_, number, expected) => {
    const line = {
      ...account,
      lineItemIndex: '',
      bankAccountTypeCode: 'C',
      depositMethodCode: 'B',
    };
    const added = { ...line, transitNumber: '122100024' };
    const stored = { ...added, lineItemIndex: 1, accountNumber: number };
    const deposits = { ...noDeposits, recordChecksum: 'as now', depositLineItems: [stored] };
    const send = vi.fn(() => refused);
    const read = () => of({ employeeDirectDeposit: [deposits] });
    const calls = { prove: () => of(true), read, save: send };
    const { fixture, save } = await open(DepositForm, calls as never, added, { choices: {} });
    save.click();
    await fixture.whenStable();
    save.click();
    await fixture.whenStable();
    expect(send).toHaveBeenCalledTimes(2);
    expect(send).toHaveBeenLastCalledWith(added, expected);
    const isAdvised = fixture.nativeElement.textContent.includes('Press Cancel to see');
    expect(isAdvised).toBe(expected === 'as read');
  },
);

it('changes no deposit until the answer to a form that was left is there', async () => {
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideEnglishTexts()] });
  const fixture = TestBed.createComponent(DepositList);
  const employeeDirectDeposit = [
    { ...noDeposits, depositLineItems: [{ ...newLine, lineItemIndex: null }] },
  ];
  const read = () => of({ JSONOUT: { responseBody: { employeeDirectDeposit } } });
  fixture.componentRef.setInput('calls', { read });
  fixture.componentRef.setInput('canChange', true);
  await fixture.whenStable();
  const answer = new Subject<undefined>();
  const left = { closed: Promise.resolve(), result: firstValueFrom(answer) };
  const open = vi.spyOn(TestBed.inject(Dialog), 'open').mockReturnValue(left as never);
  const page = fixture.nativeElement as HTMLElement;
  const edit = [...page.querySelectorAll('button')].find(({ textContent }) =>
    textContent.includes('Edit'),
  )!;
  edit.click();
  await vi.waitFor(() => expect(edit.disabled).toBe(true));
  expect(open.mock.lastCall![1]).toMatchObject({ inputs: { line: { lineItemIndex: 1 } } });
  answer.next(undefined);
  await vi.waitFor(() => expect(edit.disabled).toBe(false));
});
