/*
 * Tests with faked timers which clicks reach a button inside `appUnread`: what counts is when the
 * press began, not when its click arrives.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Unread } from './unread';

const submit = vi.fn();

@Component({
  imports: [Unread],
  template: '<div appUnread><button (click)="submit()">SUBMIT</button></div>',
})
class Review {
  protected readonly submit = submit;
}

it('takes no press that began before the buttons could be read, however late it comes', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'requestAnimationFrame', 'performance'] });
  onTestFinished(() => void vi.useRealTimers());
  const fixture = TestBed.createComponent(Review);
  fixture.detectChanges();
  const button: HTMLElement = fixture.nativeElement.querySelector('button');
  // A click needs a detail of 1 to pass for a press. An event's `timeStamp` is read-only, so it is
  // redefined.
  const tap = (timeStamp: number) => {
    const down = new Event('pointerdown', { bubbles: true });
    button.dispatchEvent(Object.defineProperty(down, 'timeStamp', { value: timeStamp }));
    button.dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 1 }));
    return submit.mock.calls.length;
  };
  const shown = performance.now();
  vi.advanceTimersByTime(2000);
  // The buttons count as read a little over 500 ms after `shown`, so a press at 300 is dropped
  // though 2000 have passed.
  expect(tap(shown + 300)).toBe(0);
  // By the keyboard
  button.click();
  expect(tap(shown + 1000)).toBe(2);
  // In a browser that dates it otherwise, a press that follows counts.
  vi.advanceTimersByTime(500);
  expect(tap(0)).toBe(3);
});
