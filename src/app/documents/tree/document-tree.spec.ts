/*
 * Drives the document tree through its page, with a store whose list and reorder are mocks, so
 * each test decides what loads and how a move is answered. Before each test the tree is opened and
 * its category expanded, which means that list has been called once already. Moves are made by
 * keyboard on a row found by its key. The later tests look at the time between a move and its
 * answer, and at what follows a refusal or a failure.
 */
import { provideHttpClient } from '@angular/common/http';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { defer, of, Subject, throwError } from 'rxjs';
import { provideEnglishTexts } from '../../core/i18n/test-texts';
import { DisplayAlertMessageService } from '../../core/messages/display-alert-message-service';
import { AuthService } from '../../core/session/auth-service';
import type { DocumentTreeRow } from '../document-row';
import type { DocumentStore } from '../document-store';
import { DocumentTree } from './document-tree';

const file = (FormId: string, more?: Partial<DocumentTreeRow>): DocumentTreeRow => ({
  ItemType: 'FILE',
  ChildName: 'Review',
  FormId,
  ...more,
});
/**
 * Files 2 and 3 share a name, so only their FormId tells them apart. File 1 has markup in its
 * name, and Z has no name and a source of its own.
 */
const reviews: DocumentTreeRow = {
  ItemType: 'Category',
  ChildName: 'Reviews',
  CategoryId: '7',
  Children: [
    file('1', { ChildName: '<a class="modal" href="https://other.example"><b>Review</b></a>' }),
    file('2'),
    file('3'),
    file('Z', { ChildName: null, FileName: 'Scan.pdf', File_From_Source: 'ZIV' }),
  ],
};
const list = vi.fn();
const reorder = vi.fn();
const store: Partial<DocumentStore> = {
  list,
  reorder,
  canReorder: true,
  isClientView: false,
  mayAdd: () => false,
  mayEdit: () => false,
  changed: vi.fn(),
};
let fixture: ComponentFixture<DocumentTree>;

/**
 * Replaces the shared fixture, so after a second call the helpers act on the new page.
 */
function open() {
  fixture = TestBed.createComponent(DocumentTree);
  fixture.componentRef.setInput('store', store);
  return fixture.whenStable();
}

beforeEach(async () => {
  vi.spyOn(window, 'scrollTo').mockReturnValue();
  TestBed.configureTestingModule({
    providers: [provideEnglishTexts(), provideHttpClient(), provideRouter([])],
  });
  // The mocks are shared by all tests. The reset drops the calls and one-time answers of the test
  // before, which the counts below rely on.
  list.mockReset().mockReturnValue(of({ Forms: [reviews] }));
  reorder.mockReset();
  await open();
  fixture.nativeElement.querySelector('[aria-expanded]').click();
  await fixture.whenStable();
});

/**
 * The event bubbles, so a listener further up in the tree gets it too.
 */
async function move(formId: string, key: 'ArrowUp' | 'ArrowDown') {
  const row = fixture.nativeElement.querySelector(`[data-key="FILE_${formId}"]`);
  row.dispatchEvent(new KeyboardEvent('keydown', { key, altKey: true, bubbles: true }));
  await fixture.whenStable();
}

it('calls a document without a name by its file', () => {
  const name = fixture.nativeElement.querySelector('[data-key=FILE_Z] .name');
  expect([name.textContent.trim(), name.title]).toEqual(['Scan.pdf', 'Scan.pdf']);
});

it('draws a name without what could cover the page, or lead away from it', () => {
  const name = fixture.nativeElement.querySelector('[data-key=FILE_1] .name span');
  // The link loses its class and address, while the a and b elements stay.
  expect(name.innerHTML).toBe('<a><b>Review</b></a>');
});

it('moves the document itself, not its namesake, and leaves out what lies in another store', async () => {
  reorder.mockReturnValue(of(''));
  await move('3', 'ArrowUp');
  const [category, documents] = reorder.mock.lastCall as [DocumentTreeRow, DocumentTreeRow[]];
  expect(category.CategoryId).toBe('7');
  // Moving 3 up puts it before 2, and Z isn't part of what is sent.
  expect(documents.map(({ FormId }) => FormId)).toEqual(['1', '3', '2']);
  // The one call is that of the opening: an accepted move doesn't read the list again.
  expect(list).toHaveBeenCalledTimes(1);
});

it('is read again only once a move has its answer, as the next move saves what was read', async () => {
  const answer = new Subject<string>();
  reorder.mockReturnValue(answer);
  await move('3', 'ArrowUp');
  fixture.destroy();
  const reading = new Subject();
  list.mockReturnValue(reading);
  await open();
  // The new page is open but hasn't subscribed to its list yet. A reading taken before the answer
  // could still bring the old order, and the next move would then save it.
  expect(reading.observed).toBe(false);
  answer.next('');
  await vi.waitFor(() => expect(reading.observed).toBe(true));
});

// A refusal arrives as a text in a normal answer, a failure as an error; both must lead to a new
// reading and an alert.
it.each([
  ['refused', () => of('The category is locked.'), 'The category is locked.'],
  ['failed', () => throwError(() => new Error()), 'Something went wrong'],
])('shows the stored order again, and why, after a move that %s', async (_, reply, text) => {
  reorder.mockReturnValue(reply());
  await move('3', 'ArrowUp');
  // The first call was the opening, the second follows the unsuccessful move.
  await vi.waitFor(() => expect(list).toHaveBeenCalledTimes(2));
  await fixture.whenStable();
  const rows = [...fixture.nativeElement.querySelectorAll('[data-key^=FILE]')];
  expect(rows.map((row: HTMLElement) => row.dataset['key'])).toEqual([
    ...['FILE_1', 'FILE_2', 'FILE_3', 'FILE_Z'],
  ]);
  expect(fixture.nativeElement.querySelector('[role=alert]').textContent).toContain(text);
});

// Each example gives how the page is left, how many moves have been sent after the first answer,
// and what the alert says.
it.each([
  ['goes on, and tells a refusal, once the page has closed', () => fixture.destroy(), 2, 'Locked.'],
  [
    'ends with the company',
    () => (fixture.destroy(), TestBed.inject(AuthService).cachesDropped.next()),
    ...([1, ''] as const),
  ],
])('a queue of moves %s', async (_, leave, sent, told) => {
  const answers = [new Subject<string>(), new Subject<string>()];
  reorder.mockReturnValueOnce(answers[0]).mockReturnValueOnce(answers[1]);
  await move('3', 'ArrowUp');
  await move('3', 'ArrowUp');
  // The second move waits for the answer to the first.
  expect(reorder).toHaveBeenCalledTimes(1);
  leave();
  // What was sent isn't called off.
  expect(answers[0].observed).toBe(true);
  answers[0].next('');
  // Lets waiting promises run first, so a second move that is due has been sent before the count.
  await new Promise((resolve) => setTimeout(resolve));
  expect(reorder).toHaveBeenCalledTimes(sent);
  const alert = TestBed.inject(DisplayAlertMessageService);
  alert.addDisplay(() => true);
  answers[1].next('Locked.');
  await vi.waitFor(() => expect(alert.displayMessage()).toContain(told));
});

it('asks again for documents that failed to load', async () => {
  // Only the next reading fails, and later ones get the reviews again. With defer, the promise is
  // rejected only once somebody subscribes, so the rejection doesn't go unhandled before that.
  list.mockReturnValueOnce(defer(() => Promise.reject(new Error())));
  reorder.mockReturnValue(of('Locked.'));
  await move('3', 'ArrowUp');
  // The refused move led to the failing reading, so no rows are left until the button in the alert
  // asks again.
  expect(fixture.nativeElement.querySelector('[data-key]')).toBeNull();
  fixture.nativeElement.querySelector('[role=alert] button').click();
  await fixture.whenStable();
  expect(fixture.nativeElement.querySelector('[data-key]')).not.toBeNull();
});
