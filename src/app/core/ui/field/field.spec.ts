import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { disabled, form, FormField, max, required } from '@angular/forms/signals';
import { Entries } from './entries';
import { NumberField } from './number-field';
import { patterns } from './patterns';
import { RadioField } from './radio-field';
import { TextField } from './text-field';

@Component({
  imports: [FormField, NumberField, RadioField, TextField],
  template: `
    <app-text-field label="Phone" mask="phone" [formField]="form.phone" />
    <app-text-field label="Account" mask="digits" [formField]="form.account" />
    <app-text-field label="Password" type="password" [formField]="form.password" />
    <app-text-field label="Code" hint="Four letters" [formField]="form.code" />
    <app-number-field label="Rate" unit="$" [decimals]="4" [formField]="form.rate" />
    <app-radio-field label="Retired" [formField]="form.isRetired" />
  `,
})
class Screen {
  readonly form = form(
    signal({
      phone: '212-555-0100',
      account: '',
      password: '',
      code: '',
      rate: 1234.5 as number | null,
      isRetired: null as boolean | null,
    }),
    ({ code, phone, rate, isRetired }) => {
      required(code);
      required(phone);
      disabled(code, { when: ({ valueOf }) => !!valueOf(isRetired) && 'A retired code stays.' });
      max(rate, 2000);
    },
  );
}

async function open() {
  const fixture = TestBed.createComponent(Screen);
  await fixture.whenStable();
  const fields = [...(fixture.nativeElement as HTMLElement).querySelectorAll('app-field-frame')];
  const field = (label: string) => {
    const frame = fields.find((one) => one.textContent.trim().startsWith(label))!;
    return {
      input: frame.querySelector('input')!,
      /** What a screen reader tells after the name. */
      help: () => {
        const id = frame.querySelector('[aria-describedby]')!.getAttribute('aria-describedby');
        return [...document.getElementById(id!)!.querySelectorAll(':scope > :not(.d-none)')]
          .map((text) => text.textContent)
          .join(' ');
      },
    };
  };
  const type = async (label: string, text: string, caret = text.length) => {
    const { input } = field(label);
    input.value = text;
    input.setSelectionRange(caret, caret);
    input.dispatchEvent(new Event('input'));
    input.dispatchEvent(new Event('focusout', { bubbles: true }));
    await fixture.whenStable();
  };
  return { fixture, field, type, form: fixture.componentInstance.form };
}

it('shows a masked value that was set, and leaves it alone', async () => {
  const { field, form } = await open();
  expect(field('Phone').input.value).toBe('(212) 555-0100');
  expect(form.phone().value()).toBe('212-555-0100');
});

it('shows the lines of a stored comment apart, and leaves it alone', async () => {
  const { field, fixture, form } = await open();
  form.code().value.set('8 hours\nsee below');
  await fixture.whenStable();
  expect(field('Code').input.value).toBe('8 hours see below');
  expect(form.code().value()).toBe('8 hours\nsee below');
});

it.each([
  [40, ['40.00', '']],
  [0, ['0.00', '0.00']],
])(
  'selects the amount %s at the first click, also where the focus was before',
  async (amount, selected) => {
    const { field, fixture, form } = await open();
    form.rate().value.set(amount);
    await fixture.whenStable();
    const { input } = field('Rate');
    input.focus();
    const click = () => {
      input.setSelectionRange(1, 1);
      input.dispatchEvent(new Event('mouseup'));
      return input.value.slice(input.selectionStart!, input.selectionEnd!);
    };
    expect([click(), click()]).toEqual(selected);
  },
);

it('writes nothing into an amount that is being typed, and lets the next key replace another', async () => {
  const { field, fixture, form } = await open();
  const { input } = field('Rate');
  const read = async (amount: number) => {
    form.rate().value.set(amount);
    await fixture.whenStable();
  };
  input.focus();
  await read(32);
  expect(input.value.slice(input.selectionStart!, input.selectionEnd!)).toBe('32.00');
  input.value = '3';
  input.dispatchEvent(new Event('input'));
  await read(40);
  expect(input.value).toBe('3');
  input.value = '38';
  for (const event of ['input', 'change']) input.dispatchEvent(new Event(event));
  input.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
  expect(input.value.slice(input.selectionStart!, input.selectionEnd!)).toBe('38');
  input.blur();
  await fixture.whenStable();
  expect([input.value, form.rate().value()]).toEqual(['38', 38]);
});

it.each([
  ['2125550100', 10, '(212) 555-0100', 14],
  ['(2125', 5, '(212) 5', 7],
  ['(212) ', 6, '(212', 4],
  ['(', 1, '', 0],
  ['(2192) 555-0100', 4, '(219) 255-50100', 4, '212-555-0100'],
  ['(121) 255-50100', 15, '(212) 555-0100', 14],
])('turns "%s" into the pattern', async (typed, caret, shown, caretAfter, value = shown) => {
  const { field, form, type } = await open();
  await type('Phone', typed, caret);
  const { input } = field('Phone');
  expect([input.value, form.phone().value()]).toEqual([shown, value]);
  expect(input.selectionStart).toBe(caretAfter);
});

it('takes blanks in a required field for nothing, and none around a text', async () => {
  const { form, field, type } = await open();
  await type('Code', '  ');
  expect(form.code().valid()).toBe(false);
  await type('Code', ' AB C ');
  field('Code').input.dispatchEvent(new Event('change'));
  expect(form.code().value()).toBe('AB C');
});

it.each([
  ['0017-4455 21', '0017445521'],
  ['0017x', '0017'],
  ['00x17', '0017', 3],
  ['00.17', '0017', 3],
])('takes "%s" for an account number', async (typed, value, caret?) => {
  const { field, form, type } = await open();
  await type('Account', typed, caret);
  const { input, help } = field('Account');
  expect([input.value, form.account().value(), help()]).toEqual([value, value, '']);
});

it.each([
  // As a spreadsheet shows a long number, and then without the signs that are deleted one by one.
  [['1.23457E+11', '1.23457+11', '1.2345711'], '123457'],
  [['123456789012.00'], '123456789012'],
  // Two cells at once
  [['12345678\t1500.00', '12345678 1500'], '12345678'],
  [['0017445521 0017445522', '0017445521 0017445'], '0017445521'],
  [['122100024/0017445521', '122100024-0017445521'], '0017445521'],
])('takes no account number while %j holds other signs', async (pasted, mended) => {
  const { field, form, type } = await open();
  const { input, help } = field('Account');
  for (const typed of pasted) {
    await type('Account', typed);
    expect([input.value, form.account().value(), help()]).toEqual([
      typed,
      '',
      'Enter digits only. A spreadsheet may have shortened this number.',
    ]);
  }
  await type('Account', mended);
  expect([form.account().value(), help()]).toEqual([mended, '']);
});

it('takes the number that is pasted in place of one with other signs', async () => {
  const { field, form, type } = await open();
  await type('Account', '1.23457E+11');
  const { input } = field('Account');
  input.value = '0017-4455 21';
  input.dispatchEvent(new InputEvent('input', { data: input.value }));
  expect([input.value, form.account().value()]).toEqual(['0017445521', '0017445521']);
});

it('writes no pattern into a number that is being dictated', async () => {
  const { field, fixture, form } = await open();
  for (const [label, dictated, shown] of [
    ['Phone', '212 555 0100', '(212) 555-0100'],
    ['Account', '0017 4455', '00174455'],
  ]) {
    const { input } = field(label);
    for (const { length } of [dictated.slice(0, 4), dictated]) {
      input.value = dictated.slice(0, length);
      input.dispatchEvent(new InputEvent('input', { isComposing: true }));
      await fixture.whenStable();
      expect(input.value).toBe(dictated.slice(0, length));
    }
    input.dispatchEvent(new CompositionEvent('compositionend'));
    await fixture.whenStable();
    expect(input.value).toBe(shown);
  }
  expect([form.phone().value(), form.account().value()]).toEqual(['(212) 555-0100', '00174455']);
});

it('sends the signs of a keyboard for those that phones write by themselves, but not in a password', async () => {
  const { form, type } = await open();
  const typed = '“Doctor’s” – 9\u202fAM…';
  for (const label of ['Code', 'Password']) await type(label, typed);
  expect(form.code().value()).toBe('"Doctor\'s" - 9 AM...');
  expect(form.password().value()).toBe(typed);
});

it.each([
  ['+1 (480) 555-0123', '(480) 555-0123', '(480) 555-0123', ''],
  ['+52 55 1234 5678', '(525) 512-345678', '212-555-0100', 'At most 10 digits'],
])('cuts nothing off "%s"', async (typed, shown, value, reason) => {
  const { field, form, type } = await open();
  await type('Phone', typed);
  const { input, help } = field('Phone');
  expect([input.value, form.phone().value(), help()]).toEqual([shown, value, reason]);
  expect([input.maxLength, form.phone().valid()]).toEqual([-1, !reason]);
  expect(TestBed.inject(Entries).areReadable()).toBe(!reason);
});

it('takes no beginning of a number with surplus digits, and names them before another fault', async () => {
  const { field, fixture, form } = await open();
  form.phone().value.set('');
  await fixture.whenStable();
  const { input, help } = field('Phone');
  input.focus();
  for (const typed of ['6025550145', '(602) 555-01456']) {
    input.value = typed;
    input.dispatchEvent(new Event('input'));
  }
  form.phone().focusBoundControl();
  expect(input.selectionStart, 'one sign can be taken back').toBe(input.value.length);
  input.blur();
  await fixture.whenStable();
  expect([form.phone().value(), help()]).toEqual(['', 'At most 10 digits']);
});

it.each([
  ['(212 555-0100', 4, '(212) 550-100'],
  ['212) 555-0100', 0, '(125) 550-100'],
  ['(21) 555-0100', 3, '(215) 550-100'],
  // Three digits were selected, with their signs.
  ['555-0100', 0, '(555) 010-0'],
])(
  'takes a digit with each Delete, also before a sign of the pattern, or what is selected: "%s"',
  async (left, caret, shown) => {
    const { field } = await open();
    const { input } = field('Phone');
    input.value = left;
    input.setSelectionRange(caret, caret);
    input.dispatchEvent(new InputEvent('input', { inputType: 'deleteContentForward' }));
    expect(input.value).toBe(shown);
  },
);

it.each([
  ['phone', '+1 480.555.0123', '(480) 555-0123'],
  ['phone', '525512345678'],
  ['phone', '212-555-0100 x12'],
  ['phone', '+47 22 12 34 56'],
  ['phone', '555-0100'],
  ['account', 'K1A 0B1'],
] as const)(
  'shows the stored %s "%s", which stops nothing',
  async (name, stored, shown: string = stored) => {
    const { fixture, field, form } = await open();
    form[name]().value.set(stored);
    await fixture.whenStable();
    const { input } = field(name === 'phone' ? 'Phone' : 'Account');
    input.dispatchEvent(new Event('focusout', { bubbles: true }));
    await fixture.whenStable();
    expect([input.value, form[name]().value(), form().valid()]).toEqual([
      shown,
      stored,
      form.code().valid(),
    ]);
    expect(TestBed.inject(Entries).areReadable()).toBe(true);
  },
);

it.each([
  ['1,500.25', 1500.25, ''],
  ['', null, ''],
  ['2001', 2001, 'At most 2000'],
  ['12x', 1234.5, 'Enter a number, such as 8.5.'],
  ['12.34567', 12.3457, '', '12.3457'],
])('reads the amount "%s"', async (typed, value, reason, shown = typed) => {
  const { field, form, type } = await open();
  expect(field('Rate').input.value).toBe('1,234.50');
  await type('Rate', typed);
  expect([field('Rate').input.value, form.rate().value()]).toEqual([shown, value]);
  expect(field('Rate').help()).toBe(reason);
  expect(form.rate().valid()).toBe(!reason);
});

it('shows an amount that came as a text', async () => {
  const { fixture, field, form } = await open();
  form.rate().value.set('1,250.0000' as never);
  await fixture.whenStable();
  expect(field('Rate').input.value).toBe('1,250.00');
});

it('says below a field what it wants, what is wrong, and why it is locked', async () => {
  const { fixture, field, type } = await open();
  const { input, help } = field('Code');
  expect(help()).toBe('Four letters');
  await type('Code', '');
  expect(help()).toBe('This field is required. Four letters');
  expect(input.getAttribute('aria-invalid')).toBe('true');
  field('Retired').input.click();
  await fixture.whenStable();
  expect([input.disabled, help()]).toEqual([true, 'A retired code stays.']);
});

it('leaves the button in its place that is pressed instead of filling in a field', async () => {
  const { fixture, field, type } = await open();
  document.dispatchEvent(new Event('pointerdown'));
  await type('Code', '');
  expect(field('Code').help()).toBe('Four letters');
  document.dispatchEvent(new Event('pointerup'));
  await new Promise((done) => setTimeout(done));
  await fixture.whenStable();
  expect(field('Code').help()).toBe('This field is required. Four letters');
});

it('is left by a click once it shows what the click has changed', async () => {
  @Component({
    imports: [NumberField],
    template: `<app-number-field
      #field
      [value]="days()"
      (touch)="left = field.value()"
      label="Days"
    />`,
  })
  class Period {
    readonly days = signal(56);
    left?: number | null;
  }
  const fixture = TestBed.createComponent(Period);
  await fixture.whenStable();
  const { componentInstance: period, nativeElement: page } = fixture;
  document.dispatchEvent(new Event('pointerdown'));
  page.querySelector('input').dispatchEvent(new Event('focusout', { bubbles: true }));
  // A press takes its time.
  await new Promise((done) => setTimeout(done, 20));
  document.dispatchEvent(new Event('pointerup'));
  period.days.set(168);
  await vi.waitUntil(() => period.left);
  expect(period.left).toBe(168);
});

it.each([
  [
    'phone',
    ['2125550100', '212-555-0100', '(212) 555-0100', '+1212.555.0100'],
    ['5550100', '212555010012', '(160) 255-5014'],
  ],
  ['zip', ['10001'], ['1000', '100011']],
] as const)('tells a %s number from other texts', (name, valid, invalid) => {
  expect([...valid, ...invalid].filter((text) => patterns[name].test(text))).toEqual(valid);
});
