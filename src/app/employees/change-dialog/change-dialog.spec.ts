import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { form } from '@angular/forms/signals';
import { provideRouter } from '@angular/router';
import { BehaviorSubject, firstValueFrom, map, of, Subject, type Observable } from 'rxjs';
import { HttpErrorResponse } from '@angular/common/http';
import { BackOffice } from '../../core/back-office/back-office';
import { bodyOf, messageOf } from '../../core/back-office/reply';
import { AuthService } from '../../core/session/auth-service';
import { Dialog, DialogHandle } from '../../core/ui/dialog/dialog';
import { WORDS } from '../../core/ui/words';
import { ClientEmployeeService } from '../client-employee-service';
import { getter, reasonsAsSentences, reasonsJoined } from './change-calls';
import { LineForm, LineFormDialog } from './line-form';
import { defineList, type LineRecord } from './list';
import { ListChange } from './list-change';
import { RecordChange } from './record-change';

const dialog = { titleId: 'title', close: vi.fn(), dismiss: vi.fn() };
const refreshEmployee = vi.fn();
/**
 * Resolves at once, so code that waits for a reload goes on with the data it has.
 */
const reload = vi.fn(async () => undefined);
let approvalTypes: { approvalType: string }[];
/**
 * Emits nothing by itself: until a test calls next or error, the change counts as sent but
 * unanswered.
 */
let answer: Subject<object>;

beforeEach(() => {
  vi.clearAllMocks();
  approvalTypes = [];
  answer = new Subject();
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      { provide: DialogHandle, useValue: dialog },
      { provide: WORDS, useValue: () => ({}) },
      { provide: ClientEmployeeService, useValue: { refreshEmployee } },
    ],
  });
  const authService = TestBed.inject(AuthService);
  // Reads the variable at the time of the call, so a test can assign its own types after this
  // setup.
  vi.spyOn(authService, 'getClientApprovalTypesMenuData').mockImplementation(() => approvalTypes);
});

// The window is appended to the body by hand in open, so it has to be removed by hand, or the next
// test would find it in the document.
afterEach(() => document.querySelector('ngb-modal-window')?.remove());

/**
 * With a message there is no data, as after a refusal; without one the data is an empty object.
 */
function reply(message?: object) {
  return {
    data: () => (message ? undefined : {}),
    known: () => (message ? undefined : {}),
    message: () => message,
    isLoading: () => false,
    reload,
  };
}

/**
 * Creates the dialog inside a modal window element, gives it its inputs and returns what the tests
 * need to use it. Inputs of the caller are spread last and replace the form and save given here.
 */
async function open(component: typeof RecordChange | typeof LineFormDialog, inputs: object) {
  const fixture = TestBed.createComponent<unknown>(component);
  const modal = document.body.appendChild(document.createElement('ngb-modal-window'));
  // Makes the window focusable by code, which the test of the focus relies on.
  modal.tabIndex = -1;
  modal.append(fixture.nativeElement as HTMLElement);
  const model = TestBed.runInInjectionContext(() => form(signal({ name: '' })));
  const given = { form: model, save: () => answer, ...inputs };
  Object.entries(given).forEach(([name, value]) => fixture.componentRef.setInput(name, value));
  await fixture.whenStable();
  // Waits for the component, then for one timer turn, so that promise callbacks can run, then for
  // the rendering they caused.
  const settle = async () => {
    await fixture.whenStable();
    await new Promise((done) => setTimeout(done));
    await fixture.whenStable();
  };
  const element = fixture.nativeElement as HTMLElement;
  const confirm = element.querySelector<HTMLButtonElement>('[type=submit]');
  return {
    element,
    confirm,
    settle,
    // The order is needed: the click must have led to a subscription before give runs, since a
    // subject does not repeat what it sent to nobody.
    answered: async (give: () => void) => {
      confirm!.click();
      await settle();
      give();
      await settle();
    },
  };
}

const saved = { JSONOUT: { responseBody: { recordUpdateStatus: ['Saved.'] } } };
/**
 * The employee belongs to company 9, which the tests compare with the user's own. The key ST links
 * the change to the approval type of the same name, and the small closeAfter keeps the wait for
 * closing short.
 */
const change = {
  action: 'Status Change',
  employee: {
    employeeId: 'E1',
    clientId: '9',
    firstName: 'Maximiliana',
    lastName: 'Featherstones',
  },
  record: reply(),
  approvals: { ST: 'Status change' },
  changesSearch: true,
  closeAfter: 20,
};

// PR is no approval of this change, so the search is refreshed. ST is, so it is not. In the last
// row the user works in company 8 while the employee belongs to 9, so approvalTypes returns
// nothing and the change counts as made.
it.each([
  ['shows in the search', [{ approvalType: 'PR' }], '9', 1],
  ['waits for approval', [{ approvalType: 'ST' }], '9', 0],
  ['a joined company may not approve', [{ approvalType: 'ST' }], '8', 1],
])('tells of an accepted change, which %s, then closes', async (_, types, ownClient, refreshed) => {
  approvalTypes = types;
  vi.spyOn(TestBed.inject(AuthService), 'getClientID').mockReturnValue(ownClient);
  const { element, confirm, answered } = await open(RecordChange, change);
  // The full name has 25 characters; the first and last eleven stay, with three dots between them.
  expect(element.querySelector('h1')!.textContent).toBe(
    'Status Change - Maximiliana...atherstones',
  );
  // The approval mark must be there exactly when no refresh is expected.
  expect(!!element.querySelector('[title="Status change approval"]')).toBe(!refreshed);
  await answered(() => answer.next(saved));
  expect(element.querySelector('[role=status]')!.textContent).toContain('Saved.');
  expect(confirm!.disabled).toBe(true);
  expect(refreshEmployee).toHaveBeenCalledTimes(refreshed);
  // The dialog closes after a delay and not with the answer, so the call is waited for.
  await vi.waitFor(() => expect(dialog.close).toHaveBeenCalledOnce());
});

it('shows of a record that was refused only the reason, and takes the focus', async () => {
  const record = reply({ type: 'warning', text: 'No right' });
  const { element, confirm } = await open(RecordChange, { ...change, record });
  expect(element.textContent).toContain('No right');
  expect(confirm).toBeNull();
  // The parent is the window made by open. Without a form to fill in, it takes the focus itself.
  expect(document.activeElement).toBe(element.parentElement);
});

/**
 * Stub of the line form that the dialog asks about its line; a test replaces the answers it is
 * about.
 */
const lineOf = (more: object) => ({
  reading: () => reply(),
  line: () => undefined,
  isOnce: () => false,
  hasAnother: () => false,
  countEntered: () => 0,
  ...more,
});

// After the error the line may or may not have been stored. Where isOnce is true, sending again is
// blocked until a look at the list finds nothing new. Here the count starts at 1, from the other
// person's line, and a rise to 2 shows that the user's own has arrived; in the other case it goes
// from 0 to 1.
it.each([
  ['at once where its list has a checksum', false],
  ['after another look where nothing else keeps it from being stored twice', true],
])('sends a new line again %s, and finds what has arrived late', async (_, isOnce) => {
  // In one of them, somebody else has added the same.
  const others = Number(isOnce);
  const countEntered = vi.fn(() => others);
  const of = lineOf({ isOnce: () => isOnce, countEntered });
  const { element, confirm, answered, settle } = await open(LineFormDialog, { of, item: '- Line' });
  // Clicks the button in the alert that is not its close button, which looks at the list again.
  const look = async () => {
    element.querySelector<HTMLButtonElement>('[role=alert] button:not(.btn-close)')!.click();
    await settle();
  };
  await answered(() => answer.error(new HttpErrorResponse({ status: 504 })));
  expect(confirm!.disabled).toBe(isOnce);
  // The count is unchanged, so the line has not arrived and may be sent again in both cases.
  await look();
  expect(confirm!.disabled).toBe(false);
  countEntered.mockReturnValue(others + 1);
  await look();
  expect(element.textContent).toContain('Your change has been saved.');
});

// Since hasAnother is true, the dialog asks first. Whether save was subscribed to tells if the
// line was sent: yes after Add, no after Cancel.
it.each(['Add', 'Cancel'])('asks whether a line is meant twice: %s', async (choice) => {
  vi.spyOn(TestBed.inject(Dialog), 'confirm').mockResolvedValue(choice);
  const of = lineOf({ hasAnother: () => true });
  const { answered } = await open(LineFormDialog, { of, item: '- Line' });
  await answered(() => expect(answer.observed).toBe(choice === 'Add'));
});

/**
 * A line of the test list; the index is its place counted from 1, as bonuses sets it.
 */
interface Bonus {
  index: number;
  code: string;
  amount: string;
}

/**
 * The smallest form for a line: it edits the code alone, and names the code and the index as what
 * a line is recognised by. The amount is no part of the draft, so it can change without the user's
 * doing.
 */
@Component({ template: '' })
class BonusForm extends LineForm<Bonus, LineRecord<Bonus>> {
  readonly model = this.draft((line) => ({ code: line?.code ?? '' }), {
    code: ({ code }) => code,
    place: 'index',
  });
}

/**
 * Writes a list as short text: "BON$1 TIP$2" gives a line with index 1, code BON and amount "1",
 * and one with index 2, code TIP and amount "2".
 */
const bonuses = (list: string): Bonus[] =>
  list.split(' ').map((line, place) => {
    const [code, amount] = line.split('$');
    return { index: place + 1, code, amount };
  });

// The expected number is the index in the new list, or undefined where the line cannot be told for
// certain. After "BON$1 BON$2 BON$3" has become "BON$2 BON$3", the second line is the first, so 1.
// With "BON$1 BON$9" it could be either a changed or a deleted line, so it is not found.
it.each([
  ['nothing', 'BON$1 BON$2 BON$3', 'BON$1 BON$2 BON$3', 2],
  ['its amount', 'BON$1 BON$2 BON$3', 'BON$1 BON$9 BON$3', 2],
  ['its code, as the user did without an answer', 'BON$1 BON$2', 'BON$1 TIP$2', 2],
  ['its code otherwise', 'BON$1 BON$2', 'BON$1 AWD$2', undefined],
  ['its place', 'BON$1 BON$2 BON$3', 'BON$2 BON$3', 1],
  ['its place and its amount, where the code stands once', 'BON$1 AWD$2', 'AWD$9', 1],
  ['the list by its deletion', 'BON$1 BON$2 BON$3', 'BON$1 BON$3', undefined],
  ['the list by its deletion, and the next line', 'BON$1 BON$2 BON$3', 'BON$1 BON$9', undefined],
  ['the same, and added one', 'BON$1 BON$2 BON$3', 'BON$1 BON$9 AWD$4', undefined],
])('finds the second line after others have changed %s', async (_, before, now, expected) => {
  const { componentRef } = TestBed.createComponent(BonusForm);
  const record = { lines: bonuses(before) };
  const latest = () => ({ lines: bonuses(now) });
  // The record is the list as it was when the form opened, latest the list as it is now, and the
  // line being edited is the second.
  const inputs = { reply: reply(), record, latest, opened: record.lines[1] };
  Object.entries(inputs).forEach(([name, value]) => componentRef.setInput(name, value));
  // TIP is what the user has entered. It explains why a second line that now has the code TIP
  // counts as found, while one with AWD does not.
  componentRef.instance.model.set({ code: 'TIP' });
  // The list is read again before the line is looked for, so stored answers from the new state.
  await componentRef.instance.reading().reload();
  expect(componentRef.instance.stored()?.index).toBe(expected);
});

/**
 * Opens a list whose stored events a test controls. The list has no lines or columns; what matters
 * is the checksum.
 */
function openList(stored: Observable<{ recordChecksum: string }[]>) {
  const list = defineList({
    title: 'Events',
    read: () => stored.pipe(map((events) => ({ JSONOUT: { responseBody: { events } } }))),
    // The checksum stands on the events themselves, so an empty list brings none and the value is
    // undefined here.
    record: ({ events }) => ({ lines: [], recordChecksum: events?.[0]?.recordChecksum }),
    columns: [],
    addText: '',
    form: BonusForm,
  });
  const fixture = TestBed.createComponent(ListChange);
  fixture.componentRef.setInput('list', list);
  fixture.componentRef.setInput('employee', change.employee);
  return fixture;
}

// Leaving a form does not stop the change it has sent. Until that has an answer, a further edit
// would start from an old list, so the list stays busy.
it('keeps its lines from being edited until the answer to a form that was left is there', async () => {
  const fixture = openList(of([{ recordChecksum: 'c1' }]));
  await fixture.whenStable();
  const list = fixture.componentInstance;
  const answers = new Subject<undefined>();
  // The form has already closed, but its result is pending until answers emits.
  const left = { closed: Promise.resolve(undefined), result: firstValueFrom(answers) };
  vi.spyOn(TestBed.inject(Dialog), 'open').mockReturnValue(left as never);
  const ended = list.open(BonusForm as never);
  // The list becomes busy after the promise of closed has been handled, so the state is waited
  // for.
  await vi.waitFor(() => expect(list.isBusy()).toBe(true));
  answers.next(undefined);
  await ended;
  await fixture.whenStable();
  expect(list.isBusy()).toBe(false);
});

// An empty list carries no checksum, but adding to it needs one. Before any is known it is 0;
// after c1 has been seen, the empty reply that follows keeps c1.
it('goes on with the checksum of a list whose last line was deleted', async () => {
  const stored = new BehaviorSubject<{ recordChecksum: string }[]>([]);
  const fixture = openList(stored);
  const checksums = [];
  for (const reply of [[], [{ recordChecksum: 'c1' }], []]) {
    stored.next(reply);
    await fixture.whenStable();
    checksums.push(fixture.componentInstance.record()!.recordChecksum);
  }
  expect(checksums).toEqual([0, 'c1', 'c1']);
});

// Without an answer the user may send a change again, as the button stays enabled. For one that
// waits for approval it is disabled.
it.each([
  ['again', [], false],
  ['not again where it waits for approval', [{ approvalType: 'ST' }], true],
])('sends a change without an answer %s', async (_, types, isOff) => {
  approvalTypes = types;
  vi.spyOn(TestBed.inject(AuthService), 'getClientID').mockReturnValue('9');
  const { confirm, answered } = await open(RecordChange, change);
  await answered(() => answer.error(new HttpErrorResponse({ status: 504 })));
  expect(confirm!.disabled).toBe(isOff);
});

// The first way joins the reasons with a comma as they stand. The second ends each with a full
// stop and joins them with spaces; "No date." already has one and gets no second.
it.each([
  [reasonsJoined, 'No code,No date.'],
  [reasonsAsSentences, 'No code. No date.'],
])(
  'puts the reasons for a refusal in one line, and leaves other replies alone',
  async (join, line) => {
    const refused = { JSONOUT: { responseBody: { errorMessage: ['No code', 'No date.'] } } };
    const shown = (reply: object) => firstValueFrom(of(reply).pipe(join));
    expect(await shown(refused)).toEqual({ errorMessage: line });
    // Compared with toBe: a reply without reasons must come through as the same object, not as a
    // copy.
    expect(await shown(saved)).toBe(saved);
  },
);

// The same information is dropped beside an empty list and told where the list is null.
it.each([
  ['beside a list that is empty', { loans: [] }, undefined],
  ['in place of one', { loans: null }, 'No records found.'],
])('tells an information only where it stands %s', async (_, data, told) => {
  const JSONOUT = { responseBody: { responseInfo: 'No records found.', ...data } };
  vi.spyOn(TestBed.inject(BackOffice), 'envelope').mockReturnValue(of({ JSONOUT }));
  // The getter injects the back office when it is made, so that needs the injection context; the
  // function it returns can be called outside.
  const read = TestBed.runInInjectionContext(() => getter('clientEmployeeGetLoans'));
  expect(messageOf(bodyOf(await firstValueFrom(read('E1', '9'))))?.text).toBe(told);
});
