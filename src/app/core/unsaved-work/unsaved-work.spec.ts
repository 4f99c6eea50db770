/*
 * Checks when a user is asked before unsaved work or an unanswered change is lost: by navigation,
 * in a dialog, at logout, when the tab closes, and on behalf of another tab. Small routed
 * components register with the guard, and a mocked `confirm` gives the reply held in `answer`
 * while recording the questions. `isUnsaved` and `answer` are shared by the tests and set back
 * before each one.
 */
import { provideHttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import {
  Component,
  createEnvironmentInjector,
  EnvironmentInjector,
  inject,
  runInInjectionContext,
  signal,
} from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router, RouterOutlet } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import type { NgbModalRef } from '@ng-bootstrap/ng-bootstrap/modal';
import { defer, of, Subject, type Observable } from 'rxjs';
import { saver } from '../back-office/save';
import { Sequences } from '../back-office/sequences';
import { provideEnglishTexts } from '../i18n/test-texts';
import { DisplayAlertMessageService } from '../messages/display-alert-message-service';
import { Phone } from '../phone/phone';
import { AuthService } from '../session/auth-service';
import { LOAD_PAGE } from '../session/load-page';
import { Dialog, DialogHandle, type Question } from '../ui/dialog/dialog';
import { isUnsavedElsewhere } from './unsaved-elsewhere';
import { askBeforeLeaving, UnsavedWork } from './unsaved-work';

const isUnsaved = signal(true);

@Component({ template: '' })
class Page {}

@Component({ selector: 'app-editor', template: '' })
class Editor {
  constructor() {
    askBeforeLeaving(isUnsaved);
  }
}

@Component({ selector: 'app-batch', imports: [RouterOutlet], template: '<router-outlet />' })
class Batch {
  constructor() {
    askBeforeLeaving(isUnsaved);
  }
}

@Component({ selector: 'app-sender', template: '' })
class Sender {
  readonly saving = saver();
}

/**
 * Keeps the navigation to `/slow` pending until a test calls `showSlowPage`. The promise resolves
 * once for the whole file, so a second test could not make that route wait again.
 */
let showSlowPage: (page: typeof Page) => void;
const slowPage = new Promise<typeof Page>((resolve) => (showSlowPage = resolve));

/**
 * A guard that redirects: the router cancels the first navigation and starts another, which runs
 * the guards for leaving a second time.
 */
const toFirstPage = () => inject(Router).parseUrl('/first');

/**
 * Gives `saver` and `askBeforeLeaving` a `DialogHandle` to inject, which is how they tell a dialog
 * from a page; no dialog has to be opened.
 */
function inDialog(handle: DialogHandle) {
  const providers = [{ provide: DialogHandle, useValue: handle }];
  return createEnvironmentInjector(providers, TestBed.inject(EnvironmentInjector));
}

/**
 * `undefined` stands for a dialog closed without a choice. The guard compares the answer with the
 * label of the leaving button, so that counts as staying, as 'Cancel' does.
 */
let answer: 'Cancel' | 'Exit without saving' | 'Leave' | undefined;
const confirm = vi.fn((_: Question<string>) => Promise.resolve(answer));

async function go(...urls: string[]) {
  const harness = await RouterTestingHarness.create();
  for (const url of urls) await harness.navigateByUrl(url);
  return TestBed.inject(Router).url;
}

beforeEach(() => {
  confirm.mockClear();
  isUnsaved.set(true);
  answer = undefined;
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideEnglishTexts(),
      { provide: Dialog, useValue: { confirm } },
      { provide: LOAD_PAGE, useValue: () => undefined },
      provideRouter([
        {
          path: 'batch/:id',
          component: Batch,
          children: [
            { path: 'hours', component: Editor },
            { path: 'review', component: Page },
          ],
        },
        { path: 'editor', component: Editor },
        { path: 'sender', component: Sender },
        { path: 'slow', loadComponent: () => slowPage },
        { path: 'section', canActivate: [toFirstPage], component: Page },
        { path: '**', component: Page },
      ]),
    ],
  });
});

it('asks once when the wanted page leads on to another one', async () => {
  answer = 'Exit without saving';
  // Leaving `/editor` is agreed to on the way to `/section`, whose guard redirects to `/first`. A
  // cancellation by redirect leaves the agreement standing, so the second navigation passes
  // unasked.
  expect(await go('/editor', '/section')).toBe('/first');
  expect(confirm).toHaveBeenCalledOnce();
});

it('keeps the user on the page until they give the work up', async () => {
  answer = 'Cancel';
  expect(await go('/editor', '/home')).toBe('/editor');
  answer = 'Exit without saving';
  await TestBed.inject(Router).navigateByUrl('/home');
  // `Editor` was destroyed on leaving, and its holder went with it: going on to `/other` asks
  // nothing, which leaves two questions.
  await TestBed.inject(Router).navigateByUrl('/other');
  expect(TestBed.inject(Router).url).toBe('/other');
  expect(confirm).toHaveBeenCalledTimes(2);
});

describe('while a change is on its way', () => {
  const titles = () => confirm.mock.calls.map(([{ title }]) => title);
  const sending = 'Your changes are being saved';
  const unsaved = 'Alert - Unsaved Changes';

  it('asks whoever leaves its screen, or the company, but nobody else', async () => {
    isUnsaved.set(false);
    const harness = await RouterTestingHarness.create('/sender');
    const page = harness.routeDebugElement!.componentInstance as Sender;
    const unsavedWork = TestBed.inject(UnsavedWork);
    const reply = new Subject<object>();
    page.saving.send(reply);
    expect(await TestBed.inject(Router).navigateByUrl('/home')).toBe(false);
    answer = 'Leave';
    expect(await TestBed.inject(Router).navigateByUrl('/home')).toBe(true);
    // The change is still unanswered, but it belongs to the screen that was left, not to `/home`.
    expect(await TestBed.inject(Router).navigateByUrl('/other')).toBe(true);
    expect(titles()).toEqual([sending, sending]);
    answer = undefined;
    // Without a place, what was sent from closed screens counts too, so this asks although
    // `/other` holds nothing.
    expect(await unsavedWork.canLeave()).toBe(false);
    reply.next({});
    await vi.waitFor(async () => expect(await unsavedWork.canLeave()).toBe(true));
  });

  it('tells a refusal on the next page when it comes while that loads', async () => {
    const harness = await RouterTestingHarness.create('/sender');
    const page = harness.routeDebugElement!.componentInstance as Sender;
    const late = vi.spyOn(TestBed.inject(DisplayAlertMessageService), 'showLate');
    late.mockReturnValue();
    const reply = new Subject<object>();
    page.saving.send(reply);
    answer = 'Leave';
    const arrived = TestBed.inject(Router).navigateByUrl('/slow');
    await new Promise((resolve) => setTimeout(resolve));
    reply.next({ errorMessage: ['Too late in the day.'] });
    await new Promise((resolve) => setTimeout(resolve));
    expect(late).not.toHaveBeenCalled();
    showSlowPage(Page);
    await arrived;
    await vi.waitFor(() =>
      expect(late).toHaveBeenCalledWith(expect.objectContaining({ text: 'Too late in the day.' })),
    );
  });

  it('asks in a dialog that has no form of its own', async () => {
    const handle = new DialogHandle();
    const saving = runInInjectionContext(inDialog(handle), () => saver());
    expect(await handle.canLeave!()).toBe(true);
    saving.send(new Subject());
    expect(await handle.canLeave!()).toBe(false);
    expect(titles()).toEqual([sending]);
  });

  it('tells a refusal on the page when it comes while the dialog that was left still fades', async () => {
    const handle = new DialogHandle();
    // A rejected `result` is how ng-bootstrap reports a dismissed dialog, so the answer comes to a
    // dialog already left.
    handle.attach({ result: Promise.reject(new Error('left')) } as NgbModalRef);
    const saving = runInInjectionContext(inDialog(handle), () => saver());
    const late = vi.spyOn(TestBed.inject(DisplayAlertMessageService), 'showLate');
    late.mockReturnValue();
    await saving.send(of({ errorMessage: ['Too late in the day.'] }));
    expect(late).toHaveBeenCalledWith(expect.objectContaining({ text: 'Too late in the day.' }));
  });

  it('takes the question back with the answer', async () => {
    const reply = new Subject<object>();
    const saving = TestBed.runInInjectionContext(() => saver());
    saving.send(reply);
    const isOver = vi.fn();
    confirm.mockImplementationOnce(async ({ about }) => {
      // `about.closed` settles with the replies to what is on its way: still open after a turn of
      // the event loop, settled after `next`. Otherwise the question would stay up with nothing
      // left to decide.
      about!.closed.then(isOver);
      await new Promise((resolve) => setTimeout(resolve));
      expect(isOver).not.toHaveBeenCalled();
      reply.next({});
      await about!.closed;
      return undefined;
    });
    // Taking the question back is no consent: `confirm` gives `undefined`, so the caller is told
    // to stay.
    expect(await TestBed.inject(UnsavedWork).canLeave()).toBe(false);
    expect(isOver).toHaveBeenCalledOnce();
  });

  it('lets whoever logs out choose, also once the answer is there', async () => {
    TestBed.runInInjectionContext(() => saver()).send(new Subject());
    await TestBed.inject(UnsavedWork).logOut('navbar - logout');
    // `logOut` asks with `mustChoose`, so no `about` is handed over that could close the question.
    expect(confirm).toHaveBeenCalledExactlyOnceWith(
      expect.objectContaining({ title: sending, about: undefined }),
    );
  });

  it('asks again when it was refused before the user chose to leave', async () => {
    await go('/editor');
    const reply = new Subject<object>();
    const readAgain = () => new Promise(() => undefined);
    const saving = TestBed.runInInjectionContext(() => saver(readAgain));
    saving.send(reply);
    confirm.mockImplementationOnce(async () => {
      reply.error('refused');
      // It has failed, though the record is still being read.
      await vi.waitFor(() => expect(saving.message()?.outcome).toBe('failed'));
      return 'Leave';
    });
    // What is on its way is asked about before what is unsaved. After 'Leave' the work is looked
    // at again, and as something is now merely unsaved, a second question follows.
    expect(await TestBed.inject(UnsavedWork).canLeave()).toBe(false);
    expect(titles()).toEqual([sending, unsaved]);
  });
});

describe('at the end of the session', () => {
  const auth = () => TestBed.inject(AuthService);
  // Shared by the rows. It never completes, so a row that sends it gets the reply emitted during
  // its own test.
  const ended = new Subject<object>();

  beforeEach(() =>
    auth().storeSession({ responseProfile: { userType: 'C', sessionToken: 't1' } }, 'sign-in'),
  );

  // `defer` puts off the injection until the change is sent, because the rows are built before
  // `beforeEach` has set up the injector. The last promise never settles, which keeps the sequence
  // open.
  const inSequence = (...calls: Observable<object>[]) =>
    defer(() =>
      TestBed.inject(Sequences).of(async (answered) => {
        for (const call of calls) await answered(call);
        return new Promise<object>(() => undefined);
      }),
    );

  // The loss is first noted at logout: 'unsaved' if nothing has been sent yet, as with the
  // function whose promise never settles, otherwise 'unanswered'. A change that then turns out
  // refused overwrites it. In the last row `of({})` was answered before `ended`, so it stays
  // 'unanswered'.
  it.each([
    ['unsaved', '/editor', undefined],
    ['unanswered', '/home', new Subject<object>()],
    ['unsaved', '/home', () => new Promise<undefined>(() => undefined)],
    ['refused', '/home', ended],
    [null, '/home', undefined],
    // Whether it had got further than that, or its first call found the session over.
    ['refused', '/home', inSequence()],
    ['refused', '/home', inSequence(ended)],
    ['unanswered', '/home', inSequence(new Subject())],
    ['unanswered', '/home', inSequence(of({}), ended)],
  ])('notes what was lost: %s', async (loss, page, reply) => {
    await go(page);
    if (reply) TestBed.runInInjectionContext(() => saver()).send(reply);
    await new Promise((resolve) => setTimeout(resolve));
    auth().logout('Timer - timed out');
    ended.next({ JSONOUT: { responseBody: { errorMessage: ['You are signed out.'] } } });
    await new Promise((resolve) => setTimeout(resolve));
    expect(auth().getSessionLoss()).toBe(loss);
  });

  it('asks who logs out, and then has nothing to tell', async () => {
    await go('/editor');
    const unsavedWork = TestBed.inject(UnsavedWork);
    await unsavedWork.logOut('navbar - logout');
    expect(auth().isLoggedIn()).toBe(true);
    answer = 'Exit without saving';
    await unsavedWork.logOut('navbar - logout');
    expect(auth().isLoggedIn()).toBe(false);
    // The holders are cleared before the session ends, so no loss is noted.
    expect(auth().getSessionLoss()).toBeNull();
  });
});

// `/batch/1` keeps `Batch` and ends just the child, which holds nothing. Going to `/home` ends two
// holders, but both guards share the pending question. From record 1 to 2 the router reuses
// `Batch`, yet runs its guard because the parameter changed.
it.each([
  ['a tab that holds none, within the same page', ['/batch/1/review', '/batch/1'], 0],
  ['page and tab together', ['/batch/1/hours', '/home'], 1],
  ['another record in the same page', ['/batch/1/review', '/batch/2/review'], 1],
])('leaving %s', async (_, urls, questions) => {
  await go(...urls);
  expect(confirm).toHaveBeenCalledTimes(questions);
});

it('asks when the tab is closed, but not once the work is saved or the company has changed', async () => {
  // `dispatchEvent` returns false once a listener has called `preventDefault`, which is what makes
  // a browser ask.
  const isHeldBack = () => !window.dispatchEvent(new Event('beforeunload', { cancelable: true }));
  await go('/editor');
  expect(isHeldBack()).toBe(true);
  isUnsaved.set(false);
  expect(isHeldBack()).toBe(false);
  isUnsaved.set(true);
  // The signal still says unsaved, but the holders are dropped with the company they belonged to.
  TestBed.inject(AuthService).cachesDropped.next();
  expect(isHeldBack()).toBe(false);
  expect(await TestBed.inject(UnsavedWork).canLeave()).toBe(true);
});

// The targets are those seen during the click, and the booleans tell whether `beforeunload` is
// then held back, both in the order of `addresses`.
it.each([
  // A web page may be the browser's program for it.
  [
    'beside the page that holds unsaved work',
    false,
    ['tab', '_blank', '_blank'],
    [true, true, true],
  ],
  [
    'in the phone shell, which leaves the page open',
    true,
    ['tab', 'tab', 'tab'],
    [true, false, false],
  ],
])('lets links call the phone or the mail program %s', async (_, isNative, targets, questions) => {
  TestBed.overrideProvider(Phone, { useValue: { isNative } });
  await go('/editor');
  const link = document.body.appendChild(document.createElement('a'));
  link.innerHTML = '<b>Contact</b>';
  link.target = 'tab';
  const follow = async (address: string) => {
    let target = '';
    link.href = address;
    // Runs after the capturing listener on the document, and so sees the changed target; returning
    // false keeps the test page from following the link.
    link.onclick = () => {
      ({ target } = link);
      return false;
    };
    link.querySelector('b')!.click();
    const isHeldBack = !window.dispatchEvent(new Event('beforeunload', { cancelable: true }));
    await new Promise((resolve) => setTimeout(resolve));
    expect(link.target).toBe('tab');
    return [target, isHeldBack];
  };
  const addresses = ['https://partner.example', 'tel:520-555-0100', 'mailto:help@portal.example'];
  for (const [index, address] of addresses.entries()) {
    expect(await follow(address)).toEqual([targets[index], questions[index]]);
  }
  isUnsaved.set(false);
  expect(await follow(addresses[1])).toEqual(['tab', false]);
  link.remove();
});

it('answers another tab while it holds unsaved work', async () => {
  await go('/editor');
  // The default argument opens a second channel of the same name, which the service hears as it
  // would another tab. Once nothing is unsaved no reply comes, and the result is false after 500
  // ms.
  expect(await isUnsavedElsewhere()).toBe(true);
  isUnsaved.set(false);
  expect(await isUnsavedElsewhere()).toBe(false);
});

it('asks a dialog about its own content alone, and its page about both', async () => {
  await go('/editor');
  const handle = new DialogHandle();
  const content = signal(false);
  runInInjectionContext(inDialog(handle), () => askBeforeLeaving(content));
  expect(await handle.canLeave!()).toBe(true);
  content.set(true);
  expect(await handle.canLeave!()).toBe(false);
  expect(confirm).toHaveBeenCalledOnce();
  isUnsaved.set(false);
  // The dialog's content was registered with the route of its page as well, so it still holds the
  // page after the editor's work is saved.
  expect(await TestBed.inject(Router).navigateByUrl('/home')).toBe(false);
});
