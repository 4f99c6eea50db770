/*
 * Drives the date field through a host form as a user would, with texts, keys and clicks, and
 * checks the input, the form's value and the message shown. Each test starts from 7 March 2026
 * without a first day. Rendering runs later, so the tests wait for `whenStable` or poll before
 * they check.
 */
import { Component, signal } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { form, FormField } from '@angular/forms/signals';
import { NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import { DateField } from './date-field';
import { days } from './days';

@Component({
  selector: 'app-host',
  imports: [DateField, FormField],
  template: `<app-date-field label="Start" [formField]="form.start" />`,
})
class Host {
  readonly min = signal<NgbDateStruct | null>(null);
  readonly period = signal({ start: { year: 2026, month: 3, day: 7 } as NgbDateStruct | null });
  /**
   * `min` is read inside the function, so the rule follows the signal when a test sets it later.
   */
  readonly form = form(this.period, (period) => days(period.start, { first: () => this.min() }));
}

describe('DateField', () => {
  let fixture: ComponentFixture<Host>;
  let host: Host;
  let field: HTMLInputElement;

  beforeEach(async () => {
    fixture = TestBed.createComponent(Host);
    await fixture.whenStable();
    host = fixture.componentInstance;
    field = fixture.nativeElement.querySelector('input');
  });

  const type = async (text: string) => {
    // Setting `value` fires no event, so those of typing and leaving are sent by hand.
    field.value = text;
    for (const event of ['input', 'change', 'focusout']) {
      field.dispatchEvent(new Event(event, { bubbles: true }));
    }
    await fixture.whenStable();
  };
  const reason = () => fixture.nativeElement.querySelector('.invalid-feedback')?.textContent;

  it('shows its value', () => expect(field.value).toBe('03/07/2026'));

  it.each([
    ['12312025', { year: 2025, month: 12, day: 31 }, '12/31/2025'],
    ['2/29/2024', { year: 2024, month: 2, day: 29 }, '02/29/2024'],
    ['', null, ''],
    [' ', null, ' '],
  ])('reads %j', async (typed, value, shown) => {
    await type(typed);
    expect(host.period().start).toEqual(value);
    // A good date is rewritten with leading zeros, while the single blank stays as typed, though
    // it counts as empty.
    expect(field.value).toBe(shown);
    expect(host.form().valid()).toBe(true);
  });

  it.each([
    ['02/30/2026', 'There is no such day.'],
    ['soon', 'Enter a date as MM/DD/YYYY.'],
    ['12/3', 'Enter a date as MM/DD/YYYY.'],
  ])('keeps the wrong text %j and says why', async (typed, why) => {
    await type(typed);
    expect(field.value).toBe(typed);
    // The form keeps its last good day and is invalid all the same, as the fault comes from the
    // text.
    expect(host.period().start).toEqual({ year: 2026, month: 3, day: 7 });
    expect([host.form().valid(), host.form().dirty()]).toEqual([false, true]);
    expect(reason()).toBe(why);
    expect(field.getAttribute('aria-invalid')).toBe('true');
  });

  it('refuses a day before its first one, also when that changes', async () => {
    await type('03/07/2026');
    // The day passed while there was no limit; now 20260307 is less than 20260308, without a key
    // pressed.
    host.min.set({ year: 2026, month: 3, day: 8 });
    await fixture.whenStable();
    expect(host.form().valid()).toBe(false);
    expect(reason()).toBe('Not before 03/08/2026');
    await type('03/08/2026');
    expect(host.form().valid()).toBe(true);
  });

  it('forgets a wrong text when the form is set anew', async () => {
    await type('soon');
    host.form().reset({ start: null });
    await fixture.whenStable();
    expect(field.value).toBe('');
    expect(host.form().valid()).toBe(true);
  });

  // The first Enter opens the calendar unless the text is wrong, and a second one right after it
  // only closes it. An arrow key in between uses up that one-time guard: from 5 January it moves
  // to the 6th, which Enter or the space bar then chooses.
  it.each([
    ['1/5/27', ['Enter', 'Enter'], '1/5/27', 'Enter a date as MM/DD/YYYY.'],
    ['1/5/2027', ['Enter', 'Enter'], '1/5/2027', undefined],
    ['', ['Enter', 'Enter'], '', undefined],
    ['1/5/2027', ['Enter', 'ArrowRight', 'Enter'], '01/06/2027', undefined],
    ['1/5/2027', ['ArrowDown', 'ArrowRight', ' '], '01/06/2027', undefined],
  ])('after "%s" and the keys %j holds "%s"', async (typed, keys, shown, why) => {
    field.focus();
    field.value = typed;
    field.dispatchEvent(new Event('input', { bubbles: true }));
    for (const key of keys) {
      const init = { key, bubbles: true, cancelable: true };
      // Keys go to whatever has the focus: the input at first, the calendar once it is open.
      document.activeElement!.dispatchEvent(new KeyboardEvent('keydown', init));
      // The calendar takes the focus a moment later.
      await new Promise((done) => setTimeout(done));
      await fixture.whenStable();
    }
    expect([field.value, reason()]).toEqual([shown, why]);
    expect([document.activeElement, document.querySelector('ngb-datepicker')]).toEqual([
      field,
      null,
    ]);
  });

  it('leaves the focus to the field whose click closes the calendar', async () => {
    field.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true }));
    // The calendar takes the focus a moment later.
    await vi.waitFor(() => expect(document.activeElement!.closest('ngb-datepicker')).toBeTruthy());
    const next = document.body.appendChild(document.createElement('input'));
    next.focus();
    // The calendar closes on a press and release outside it. Events sent by hand don't move the
    // focus, hence the `focus()` before.
    for (const type of ['mousedown', 'mouseup']) {
      next.dispatchEvent(new MouseEvent(type, { bubbles: true }));
    }
    await vi.waitFor(() => expect(document.querySelector('ngb-datepicker')).toBeNull());
    expect(document.activeElement).toBe(next);
    next.remove();
  });

  it('chooses no day by the second click on its button, which the calendar may cover', async () => {
    const click = (target: Element, clientX: number, detail = 1) =>
      target.dispatchEvent(new MouseEvent('click', { bubbles: true, clientX, detail }));
    const calendar = () => document.querySelector('ngb-datepicker');
    click(fixture.nativeElement.querySelector('button'), 100);
    await fixture.whenStable();
    const day = () => calendar()!.querySelector('.ngb-dp-day:nth-child(4)')!;
    // Two pixels from the first click and right after it, this is taken for the second of a pair,
    // so 4 March isn't chosen.
    click(day(), 102);
    await fixture.whenStable();
    expect([field.value, !!calendar()]).toEqual(['03/07/2026', true]);
    // By the keyboard
    click(calendar()!.querySelector('[aria-label="Next month"]')!, 100, 0);
    await fixture.whenStable();
    // A hundred pixels away, so it counts. April 2026 begins on a Wednesday, the fourth day of a
    // week that starts on Sunday.
    click(day(), 200);
    await fixture.whenStable();
    expect([field.value, !!calendar()]).toEqual(['04/01/2026', false]);
  });
});
