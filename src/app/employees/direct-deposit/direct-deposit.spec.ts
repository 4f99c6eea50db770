import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { Observable, Subject } from 'rxjs';
import { MenuAccess } from '../../core/access/menu-access';
import { AuthService } from '../../core/session/auth-service';
import { DialogHandle } from '../../core/ui/dialog/dialog';
import { WORDS } from '../../core/ui/words';
import { DeleteDeposit } from './delete-deposit';
import { depositTexts, newLine, noDeposits, type DepositCalls } from './deposits';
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
  const calls: Partial<DepositCalls> = { prove: () => proof, remove: () => change };
  const dialog = { titleId: 'title', close: vi.fn(), dismiss: vi.fn() };
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      { provide: DialogHandle, useValue: dialog },
      { provide: WORDS, useValue: () => ({}) },
    ],
  });
  const fixture = TestBed.createComponent(DeleteDeposit);
  const inputs = { title: 'Delete', texts: depositTexts, calls, record: noDeposits, line: newLine };
  Object.entries(inputs).forEach(([name, value]) => fixture.componentRef.setInput(name, value));
  await fixture.whenStable();
  const confirm = (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>(
    '[type=submit]',
  );
  confirm!.click();
  confirm!.click();
  await fixture.whenStable();
  if (isLeft) fixture.destroy();
  proof.next(true);
  expect(sent).toBe(expected);
});
