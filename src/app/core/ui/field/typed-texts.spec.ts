import { Component, inject, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { form, FormField } from '@angular/forms/signals';
import type { NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import { DateField } from '../date-field/date-field';
import { Dialog } from '../dialog/dialog';
import { textOptions } from '../select-box/options';
import { SelectBox } from '../select-box/select-box';
import { Entries } from './entries';
import { NumberField } from './number-field';

@Component({
  imports: [DateField, FormField, NumberField, SelectBox],
  template: `
    @if (isOpen()) {
      <app-number-field label="Number" inputId="number" [decimals]="2" [formField]="form.number" />
      <app-number-field label="Amount" inputId="amount" unit="$" [formField]="form.amount" />
      <app-number-field label="Percent" inputId="percent" unit="%" [(value)]="percent" />
      <app-date-field label="Date" inputId="date" [formField]="form.date" />
      <app-select-box
        label="Choice"
        inputId="choice"
        [options]="choices"
        [formField]="form.choice"
      />
    }
  `,
})
class Screen {
  readonly choices = textOptions([
    '10 - Day',
    '110 - Night',
    'Overtime',
    'Regular',
    'Regular Sick',
  ]);
  readonly isOpen = signal(true);
  readonly percent = signal<number | null>(10);
  readonly form = form(
    signal({
      number: 40 as number | null,
      amount: 1234.5 as number | null,
      date: { year: 2026, month: 3, day: 7 } as NgbDateStruct | null,
      choice: 'Regular' as string | null,
    }),
  );
  private readonly entries = inject(Entries);

  /** What a press would send. */
  send() {
    const isStopped = this.entries.leadToUnreadable();
    return isStopped ? undefined : { ...this.form().value(), percent: this.percent() };
  }
}

async function open(name: string) {
  const fixture = TestBed.createComponent(Screen);
  await fixture.whenStable();
  const field = document.getElementById(name) as HTMLInputElement;
  field.focus();
  return { fixture, field };
}

function enter(field: HTMLInputElement, typed: string, ...events: string[]) {
  field.value = typed;
  for (const event of events) field.dispatchEvent(new Event(event, { bubbles: true }));
}

async function type(name: string, typed: string) {
  const { fixture, field } = await open(name);
  enter(field, typed, 'input', 'change');
  field.blur();
  await fixture.whenStable();
  return { fixture, field };
}

it.each([
  ['number', '38', '38', 38],
  ['number', '7.256', '7.26', 7.26],
  ['number', '', '', null],
  ['number', '\u202d−1,500.5\u202c', '-1,500.5', -1500.5],
  ['number', '12a', '12a', undefined],
  ['number', '40,5', '40,5', undefined],
  ['amount', '$1,500.5', '$1,500.5', 1500.5],
  ['amount', '21.123456', '21.1235', 21.1235],
  ['amount', '100,00', '100,00', undefined],
  ['amount', '40k', '40k', undefined],
  ['amount', '99999999999999999999999', '99999999999999999999999', undefined],
  ['percent', '12.5', '12.5', 12.5],
  ['percent', 'twelve', 'twelve', undefined],
  ['date', '1/5/2026', '01/05/2026', { year: 2026, month: 1, day: 5 }],
  ['date', '\u200e1/\u200e5/\u200e2026', '01/05/2026', { year: 2026, month: 1, day: 5 }],
  ['date', '01052026', '01/05/2026', { year: 2026, month: 1, day: 5 }],
  ['date', '01/15/2O27', '01/15/2O27', undefined],
  ['date', '12/3 1/2026', '12/3 1/2026', undefined],
  ['date', '01/15/0026', '01/15/0026', undefined],
  ['choice', 'over', 'Overtime', 'Overtime'],
  ['choice', 'regular', 'Regular', 'Regular'],
  ['choice', '10', '10 - Day', '10 - Day'],
  ['choice', '11', '110 - Night', '110 - Night'],
  ['choice', 'reg', 'reg', undefined],
  ['choice', 'me', 'me', undefined],
  ['choice', 'quarterly', 'quarterly', undefined],
] as const)('%s: "%s" shows "%s" and sends %j', async (name, typed, shown, sent) => {
  const { fixture, field } = await type(name, typed);
  expect(field.value).toBe(shown);
  expect(fixture.componentInstance.send()?.[name]).toEqual(sent);
  expect(document.activeElement === field).toBe(sent === undefined);
});

it.each([
  ['number', '40,5', 'Number', 40],
  ['date', '01/15/2O27', 'Date', { year: 2026, month: 3, day: 7 }],
  ['choice', 'quarterly', 'Choice', 'Regular'],
] as const)(
  '%s: "%s" stops one press when its field has gone',
  async (name, typed, label, stored) => {
    const notice = vi.spyOn(TestBed.inject(Dialog), 'notice').mockResolvedValue();
    const { fixture } = await type(name, typed);
    const screen = fixture.componentInstance;
    screen.isOpen.set(false);
    await fixture.whenStable();
    expect(screen.send()).toBeUndefined();
    expect(notice).toHaveBeenCalledWith(expect.stringContaining(`${label}: "${typed}"`));
    expect(screen.send()?.[name]).toEqual(stored);
  },
);

it('stops the press that leaves the field: a tap does both at once', async () => {
  const { fixture, field } = await open('choice');
  enter(field, 'quarterly', 'input');
  field.blur();
  expect(fixture.componentInstance.send()).toBeUndefined();
});

it('names an entry whose place another value has taken, until the user types there again', async () => {
  const notice = vi.spyOn(TestBed.inject(Dialog), 'notice').mockResolvedValue();
  const { fixture, field } = await type('number', '40,5');
  const screen = fixture.componentInstance;
  const takeOver = (hours: number) => {
    screen.form.number().value.set(hours);
    return fixture.whenStable();
  };
  await takeOver(33);
  expect(screen.send()).toBeUndefined();
  expect(notice).toHaveBeenCalledWith(expect.stringContaining('Number: "40,5"'));
  expect(screen.send()?.number).toBe(33);

  enter(field, '40,5', 'input', 'change');
  await takeOver(34);
  enter(field, '40.5', 'input', 'change');
  expect(screen.send()?.number).toBe(40.5);
});

it('keeps a wrong date where the same day is read again', async () => {
  const { fixture, field } = await type('date', '13-1');
  const screen = fixture.componentInstance;
  const day = screen.form.date().value;
  day.set({ ...day()! });
  await fixture.whenStable();
  expect(field.value).toBe('13-1');
  expect(screen.send()).toBeUndefined();
});

it('puts no former number back over one that came while the user typed', async () => {
  const { fixture, field } = await open('number');
  enter(field, '41', 'input');
  enter(field, '41,', 'input');
  fixture.componentInstance.form.number().value.set(33);
  await fixture.whenStable();
  enter(field, '41,5', 'input', 'change');
  expect(fixture.componentInstance.form.number().value()).toBe(33);
});

it('brings back no number of the record that was shown before', async () => {
  const { fixture, field } = await type('number', '38');
  const screen = fixture.componentInstance;
  screen.form().reset({ ...screen.form().value(), number: null });
  await fixture.whenStable();
  for (const typed of ['7', '7,']) enter(field, typed, 'input');
  expect(screen.form.number().value()).toBe(null);
});

it('forgets an entry with the form that was given up', async () => {
  const { fixture } = await type('date', '13-1');
  const screen = fixture.componentInstance;
  screen.form().reset({ ...screen.form().value(), date: null });
  await fixture.whenStable();
  screen.isOpen.set(false);
  await fixture.whenStable();
  expect(screen.send()?.date).toBe(null);
});

it('stops no press for an entry that the user has cleared with its field', async () => {
  const { fixture } = await type('number', '40,5');
  const screen = fixture.componentInstance;
  screen.isOpen.set(false);
  TestBed.inject(Entries).forgetCleared();
  await fixture.whenStable();
  expect(screen.send()?.number).toBe(40);
});
