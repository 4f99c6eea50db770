import { provideHttpClient } from '@angular/common/http';
import {
  Component,
  createEnvironmentInjector,
  EnvironmentInjector,
  runInInjectionContext,
  signal,
} from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router, RouterOutlet } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { Subject } from 'rxjs';
import { saver } from '../back-office/save';
import { provideEnglishTexts } from '../i18n/texts-stand-in';
import { AuthService } from '../session/auth-service';
import { Dialog, DialogHandle } from '../ui/dialog/dialog';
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

let answer: 'Cancel' | 'Exit without saving' | undefined;
const confirm = vi.fn(() => Promise.resolve(answer));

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
      provideEnglishTexts(),
      { provide: Dialog, useValue: { confirm } },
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
        { path: '**', component: Page },
      ]),
    ],
  });
});

it('keeps the user on the page until they give the work up', async () => {
  answer = 'Cancel';
  expect(await go('/editor', '/home')).toBe('/editor');
  answer = 'Exit without saving';
  await TestBed.inject(Router).navigateByUrl('/home');
  await TestBed.inject(Router).navigateByUrl('/other');
  expect(TestBed.inject(Router).url).toBe('/other');
  expect(confirm).toHaveBeenCalledTimes(2);
});

it('does not call changes lost that are being saved', async () => {
  await go('/editor');
  const answer = new Subject<object>();
  const readAgain = () => new Promise(() => undefined);
  const saving = TestBed.runInInjectionContext(() => saver(readAgain));
  saving.send(answer);
  await TestBed.inject(UnsavedWork).canLeave();
  expect(confirm).toHaveBeenLastCalledWith(
    expect.objectContaining({ title: 'Your changes are being saved' }),
  );
  // It has failed, though the record is still being read.
  answer.error('refused');
  await vi.waitFor(() => expect(saving.message()?.outcome).toBe('failed'));
  await TestBed.inject(UnsavedWork).canLeave();
  expect(confirm).toHaveBeenLastCalledWith(
    expect.objectContaining({ title: 'Alert - Unsaved Changes' }),
  );
});

it.each([
  ['a tab that holds none, within the same page', ['/batch/1/review', '/batch/1'], 0],
  ['page and tab together', ['/batch/1/hours', '/home'], 1],
  ['another record in the same page', ['/batch/1/review', '/batch/2/review'], 1],
])('leaving %s', async (_, urls, questions) => {
  await go(...urls);
  expect(confirm).toHaveBeenCalledTimes(questions);
});

it('asks when the tab is closed, but not once the work is saved or the company has changed', async () => {
  const isHeldBack = () => !window.dispatchEvent(new Event('beforeunload', { cancelable: true }));
  await go('/editor');
  expect(isHeldBack()).toBe(true);
  isUnsaved.set(false);
  expect(isHeldBack()).toBe(false);
  isUnsaved.set(true);
  TestBed.inject(AuthService).cachesDropped.next();
  expect(isHeldBack()).toBe(false);
  expect(await TestBed.inject(UnsavedWork).canLeave()).toBe(true);
});

it('asks a dialog about its own content alone, and its page about both', async () => {
  await go('/editor');
  const handle = new DialogHandle();
  const providers = [{ provide: DialogHandle, useValue: handle }];
  const content = signal(false);
  runInInjectionContext(
    createEnvironmentInjector(providers, TestBed.inject(EnvironmentInjector)),
    () => askBeforeLeaving(content),
  );
  expect(await handle.canLeave!()).toBe(true);
  content.set(true);
  expect(await handle.canLeave!()).toBe(false);
  expect(confirm).toHaveBeenCalledOnce();
  isUnsaved.set(false);
  expect(await TestBed.inject(Router).navigateByUrl('/home')).toBe(false);
});
