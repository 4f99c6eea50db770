import { HttpErrorResponse } from '@angular/common/http';
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { of, Subject, throwError } from 'rxjs';
import { Sending } from '../../back-office/sending';
import { DisplayAlertMessageService } from '../../messages/display-alert-message-service';
import { AuthService } from '../../session/auth-service';
import { WORDS } from '../words';
import { FileChooser } from './file-chooser';

function create() {
  const words = signal({ txt_files_again: 'Choose again' });
  TestBed.configureTestingModule({ providers: [{ provide: WORDS, useValue: words }] });
  const fixture = TestBed.createComponent(FileChooser);
  const page = fixture.nativeElement as HTMLElement;
  const chooser = fixture.componentInstance;
  const chosen = () => chooser.files().map((file) => file.name);
  return { fixture, page, chooser, chosen };
}

it('keeps and names the files that were not stored, and holds back those that may be or have changed', async () => {
  const { fixture, page, chooser, chosen } = create();
  chooser.files.set(['a.pdf', 'b.pdf', 'c.pdf', 'd.pdf'].map((name) => new File(['x'], name)));
  const moved = new File(['x'], 'e.pdf');
  moved.arrayBuffer = () => Promise.reject(new Error('moved'));
  // As Firefox reads it
  const savedAgain = new File(['x'], 'f.pdf');
  savedAgain.arrayBuffer = () => new Blob(['longer']).arrayBuffer();
  chooser.files.update((files) => [...files, moved, savedAgain]);
  const allStored = await chooser.upload((file) => {
    if (file.name === 'c.pdf') return throwError(() => new Error('offline'));
    if (file.name === 'd.pdf') return throwError(() => new HttpErrorResponse({ status: 504 }));
    return of(file.name === 'a.pdf');
  });
  await fixture.whenStable();
  expect(allStored).toBe(false);
  expect(chosen()).toEqual(['b.pdf', 'c.pdf']);
  const alerts = [...page.querySelectorAll('[role=alert]')].map((alert) => alert.textContent);
  expect(alerts[0]).toContain('did not upload: b.pdf, c.pdf');
  expect(alerts[0]).toContain('choose them again: e.pdf, f.pdf');
  expect(alerts[1]).toContain('we do not know whether these files were saved: d.pdf');

  const { changes } = TestBed.inject(Sending);
  const isOnItsWay = vi.fn(async () => changes.size === 1);
  expect(await chooser.upload(isOnItsWay)).toBe(false);
  expect(isOnItsWay).toHaveBeenCalledTimes(2);
  expect(changes.size).toBe(0);
  await fixture.whenStable();
  const buttons = [...page.querySelectorAll('button')];
  buttons.find(({ textContent }) => textContent.includes('Choose again'))!.click();
  expect(chosen()).toEqual(['d.pdf']);
  expect(await chooser.upload(isOnItsWay)).toBe(true);
});

/** Begins to upload a.pdf. */
async function begin(chooser: FileChooser) {
  chooser.files.set([new File(['x'], 'a.pdf')]);
  const answer = new Subject<boolean>();
  const areStored = chooser.upload(() => answer);
  await vi.waitFor(() => expect(answer.observed).toBe(true));
  return { answer, areStored };
}

it.each([
  ['b.pdf', ['b.pdf'], ''],
  ['b#.pdf', [], 'invalid characters'],
])(
  'has stored the first file, and is not done, when %s is dropped during an upload',
  async (name, left, refusal) => {
    const { fixture, page, chooser, chosen } = create();
    const { answer, areStored } = await begin(chooser);
    const dataTransfer = { files: [new File(['x'], name)] };
    const drop = Object.assign(new Event('drop'), { dataTransfer });
    page.querySelector('.drop-zone')!.dispatchEvent(drop);
    await fixture.whenStable();
    expect(chosen()).toEqual(['a.pdf', ...left]);
    answer.next(true);
    expect([await areStored, chooser.isDone()]).toEqual([true, false]);
    expect(chosen()).toEqual(left);
    await fixture.whenStable();
    expect(page.querySelector('[role=alert]')?.textContent ?? '').toContain(refusal);
  },
);

it.each<[string, (answer: Subject<boolean>) => void, string[]]>([
  ['a failure', (answer) => answer.next(false), ['did not upload: a.pdf']],
  [
    'a lost answer',
    (answer) => answer.error(new HttpErrorResponse({ status: 504 })),
    ['we do not know whether these files were saved: a.pdf'],
  ],
  ['nothing of a success', (answer) => answer.next(true), []],
  [
    'nothing once another company is shown',
    (answer) => {
      TestBed.inject(AuthService).cachesDropped.next();
      answer.next(false);
    },
    [],
  ],
])('tells who has left meanwhile %s', async (_, end, texts) => {
  const { fixture, chooser } = create();
  const showLate = vi.spyOn(TestBed.inject(DisplayAlertMessageService), 'showLate');
  showLate.mockReturnValue();
  const { answer, areStored } = await begin(chooser);
  fixture.destroy();
  end(answer);
  await areStored;
  expect(showLate.mock.calls.map(([{ text }]) => text)).toEqual(
    texts.map((text) => expect.stringContaining(text)),
  );
});

it.each([
  ['Files', true],
  ['text/plain', false],
])('keeps the portal open when %s are dropped beside the box: %s', (type, isRefused) => {
  create();
  for (const name of ['dragover', 'drop']) {
    const dataTransfer = { types: [type] };
    const event = Object.assign(new Event(name, { bubbles: true, cancelable: true }), {
      dataTransfer,
    });
    document.body.dispatchEvent(event);
    expect(event.defaultPrevented).toBe(isRefused);
  }
});
