/*
 * Checks with fake timers that the wait for a left form ends by itself.
 */
import { leftForms } from './left-forms';

it('lets the user go on when the answer to a form that was left does not come', async () => {
  vi.useFakeTimers();
  const forms = leftForms();
  // `closed` gives undefined, which counts as left, and `result` stays pending, so the time limit
  // has to end the wait.
  const left = { closed: Promise.resolve(), result: new Promise(() => undefined) };
  const result = forms.resultOf(left as never);
  await vi.advanceTimersByTimeAsync(5_000);
  expect(forms.isAwaited()).toBe(true);
  await vi.advanceTimersByTimeAsync(10_000);
  expect(forms.isAwaited()).toBe(false);
  expect(await result).toBeUndefined();
  vi.useRealTimers();
});
