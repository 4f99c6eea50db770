import { leftForms } from './left-forms';

it('lets the user go on when the answer to a form that was left is late, and reads again when it comes', async () => {
  vi.useFakeTimers();
  const readAgain = vi.fn();
  const forms = leftForms(readAgain);
  const answer = new Promise((resolve) => setTimeout(resolve, 20_000));
  const left = { closed: Promise.resolve(), result: answer };
  const result = forms.resultOf(left as never);
  await vi.advanceTimersByTimeAsync(5_000);
  expect(forms.isAwaited()).toBe(true);
  await vi.advanceTimersByTimeAsync(10_000);
  expect(forms.isAwaited()).toBe(false);
  expect(await result).toBeUndefined();
  expect(readAgain).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(10_000);
  expect(readAgain).toHaveBeenCalledOnce();
  vi.useRealTimers();
});
