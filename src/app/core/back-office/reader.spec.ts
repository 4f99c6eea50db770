/*
 * Drives `reader` with subjects in place of requests, so that each test picks when and in which
 * order answers come. `open` makes an injector that can be destroyed like a screen, and hands out
 * what was asked, what was taken and what shows. The nth question is answered through `replies[n -
 * 1]`, retries included.
 */
import {
  createEnvironmentInjector,
  EnvironmentInjector,
  runInInjectionContext,
} from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { defaultText } from '../messages/display-alert-message-service';
import { AuthService } from '../session/auth-service';
import { reader } from './reader';

function open() {
  const screen = createEnvironmentInjector([], TestBed.inject(EnvironmentInjector));
  const asked: string[] = [];
  const replies: Subject<object>[] = [];
  const taken: object[] = [];
  const ask = (year: string) => {
    asked.push(year);
    return (replies[replies.length] = new Subject());
  };
  const list = runInInjectionContext(screen, () => reader(ask, (body) => taken.push(body)));
  const shown = () => [list.isLoading(), list.data(), list.message()?.text];
  return { screen, list, asked, replies, taken, shown };
}

it('shows the answer to the latest question alone, or why there is none', () => {
  const { list, asked, replies, taken, shown } = open();
  list.read('2025');
  list.read('2026');
  replies[0].next({ files: ['old'] });
  expect(shown()).toEqual([true, undefined, undefined]);
  replies[1].next({ files: ['new'] });
  expect(shown()).toEqual([false, { files: ['new'] }, undefined]);

  list.read('2027');
  expect(shown()).toEqual([true, undefined, undefined]);
  replies[2].error(new Error('500'));
  expect(shown()).toEqual([false, undefined, defaultText]);
  list.message()!.retry!();
  expect([asked[3], ...shown()]).toEqual(['2027', true, undefined, undefined]);
  replies[3].next({ errorMessage: ['Not now'], files: [] });
  expect(shown()).toEqual([false, undefined, 'Not now']);

  list.read('2028');
  // An information alone hides the data but is no warning, so `take` still gets the body; the
  // refusal before it never reached `take`.
  replies[4].next({ responseInfo: 'None yet' });
  expect(shown()).toEqual([false, undefined, 'None yet']);
  expect(taken).toEqual([{ files: ['new'] }, { responseInfo: 'None yet' }]);
});

it.each(['company', 'screen'])('waits for nothing once the %s was left', async (left) => {
  const { screen, list, replies, taken, shown } = open();
  const reading = list.read('2026');
  if (left === 'screen') screen.destroy();
  else TestBed.inject(AuthService).cachesDropped.next();
  // Unsubscribing runs `finalize(done)`, which settles the promise; without it this line would
  // hang until the timeout.
  await reading;
  replies[0].next({ files: ['late'] });
  expect([taken, ...shown()]).toEqual([[], false, undefined, undefined]);
  list.read('2026');
  // A destroyed screen asks nothing more, while after a change of company the same reader asks
  // anew.
  expect(replies).toHaveLength(left === 'screen' ? 1 : 2);
});
