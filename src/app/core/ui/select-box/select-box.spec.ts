import { Component, signal } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { codeOptions } from './options';
import { SelectBox, SelectOption } from './select-box';

const disabled = 150;

@Component({
  selector: 'app-host',
  imports: [SelectBox],
  template: `<app-select-box
    label="Codes"
    [(value)]="value"
    [allText]="multiple() ? 'All' : ''"
    [multiple]="multiple()"
    [options]="options()"
    [summary]="summary()"
    [counts]="counts()"
  />`,
})
class Host {
  readonly value = signal<number | number[] | null>(null);
  readonly multiple = signal(false);
  readonly summary = signal('');
  readonly counts = signal(false);
  readonly options = signal<SelectOption<number>[]>(
    Array.from({ length: 200 }, (_, value) => ({
      value,
      text: `Pay code ${value}`,
      disabled: value === disabled,
    })),
  );
}

describe('SelectBox', () => {
  let fixture: ComponentFixture<Host>;
  let host: Host;
  let field: HTMLInputElement;

  beforeEach(async () => {
    fixture = TestBed.createComponent(Host);
    host = fixture.componentInstance;
    await fixture.whenStable();
    field = fixture.nativeElement.querySelector('input');
  });

  const offered = () => [...document.querySelectorAll<HTMLElement>('[role=option]')];
  const pick = async (text: string) => {
    offered()
      .find((option) => option.textContent.trim() === text)!
      .click();
    await fixture.whenStable();
  };
  const type = async (text: string) => {
    field.value = text;
    field.dispatchEvent(new Event('input'));
    await fixture.whenStable();
  };

  it('narrows the list to what is typed and holds the chosen value', async () => {
    await type('CODE 19');
    expect(offered().length).toBe(11);
    await pick('Pay code 195');
    expect(host.value()).toBe(195);
    expect(field.value).toBe('Pay code 195');
    expect(offered()).toEqual([]);
  });

  it.each([
    ['code 7x', 'No matches'],
    ['', 'No data'],
  ])('tells after "%s" why nothing is offered: %s', async (text, told) => {
    host.multiple.set(true);
    if (!text) host.options.set([]);
    await type(text);
    expect(document.querySelector('[role=listbox]')!.textContent.trim()).toBe(told);
  });

  it('shows the code of an option whose text is missing', async () => {
    host.options.set([{ value: 7, text: null! }]);
    await type('7');
    await pick('7');
    expect([host.value(), field.value]).toEqual([7, '7']);
  });

  it('tells options of one name apart by their codes, and takes none for the other', async () => {
    const names = ['Packing', 'Sales', 'Packing'];
    host.options.set(names.map((text, value) => ({ value, text })));
    field.click();
    await fixture.whenStable();
    expect(offered().map(({ textContent }) => textContent.trim())).toEqual([
      'Packing (0)',
      'Sales',
      'Packing (2)',
    ]);
    await type('Packing');
    field.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
    field.dispatchEvent(new Event('focusout', { bubbles: true }));
    await fixture.whenStable();
    expect([host.value(), field.value]).toEqual([null, 'Packing']);
    await type('2');
    await pick('Packing (2)');
    expect([host.value(), field.value]).toEqual([2, 'Packing (2)']);

    const people = ['CLERK', 'COOK', '1042', '104'].map((title) => `Ann (${title})`);
    const alike = [...people, 'PACK - Packing', 'PCKS - Packing'];
    host.options.set(alike.map((text, value) => ({ value, text })));
    for (const [typed, value] of [
      ['ann', 2],
      ['ann (co', 1],
      ['10', 1],
      ['104', 3],
      ['packing', 3],
      ['pcks', 5],
    ] as const) {
      await type(typed);
      field.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
      expect(host.value()).toBe(value);
    }
  });

  it.each([
    [null, ['Enter', 'ArrowDown', 'Enter'], 1],
    [7, ['Enter', 'ArrowDown', 'Enter'], 8],
    [null, ['ArrowDown', 'ArrowDown', 'ArrowDown', 'Enter'], 2],
    [7, ['code 195', 'Enter'], 195],
    [7, ['code 195', 'Enter', 'code 19', 'Enter', 'pay code 1'], 1],
    [disabled, ['Enter', 'ArrowDown', 'Enter'], disabled + 1],
  ])('with %j chosen loses no key of the burst %j', async (before, keys, value) => {
    const failure = vi.spyOn(console, 'error');
    host.value.set(before);
    await fixture.whenStable();
    field.focus();
    for (const key of keys) {
      if (key.includes('code')) {
        field.value = key;
        field.dispatchEvent(new Event('input'));
      } else {
        field.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true }));
      }
    }
    field.blur();
    await fixture.whenStable();
    expect(host.value()).toBe(value);
    expect(field.value).toBe(`Pay code ${value}`);
    expect(failure).not.toHaveBeenCalled();
  });

  it.each(['code 7x', `code ${disabled}`, ' '])(
    'keeps the choice when "%s" is left, and says what is wrong',
    async (text) => {
      host.value.set(7);
      field.focus();
      await type(text);
      field.blur();
      await fixture.whenStable();
      expect([host.value(), field.value]).toEqual([7, text.trim() || 'Pay code 7']);
      const fault = () => fixture.nativeElement.querySelector('.invalid-feedback')?.textContent;
      expect(fault()).toBe(text.trim() ? 'Choose an entry from the list.' : undefined);
      field.focus();
      field.click();
      field.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape' }));
      await fixture.whenStable();
      expect([field.value, fault()]).toEqual(['Pay code 7', undefined]);
    },
  );

  it.each([
    ['nunez', 'Núñez, Ana'],
    ['bose simon', 'Bose, Simon'],
    ['OT', 'Overtime'],
    ['mo', 'Missouri'],
    ['other', 'Other Earnings'],
    ['holiday', 'Holiday'],
    ['sales', 'Sales Support'],
    ['sick', 'Sick Pay'],
    ['south', 'STH - South'],
  ])('takes "%s" for "%s", with Enter and when the field is left', async (typed, text) => {
    host.options.set([
      { value: 'XO', text: 'Other Earnings' },
      { value: 'OT', text: 'Overtime' },
      { value: 'MT', text: 'Montana' },
      { value: 'MO', text: 'Missouri' },
      { value: '7', text: 'Núñez, Ana' },
      { value: '8', text: 'Bose, Simon' },
      { value: 'HW', text: 'Holiday - Worked' },
      { value: 'H', text: 'Holiday' },
      { value: 'SALES', text: 'Outside Staff' },
      { value: 'SUP', text: 'Sales Support' },
      { value: 'FAM', text: 'Sick Family Member' },
      { value: 'SICK', text: 'Sick Pay' },
      { value: 'STH', text: 'STH - South' },
    ] as never);
    for (const event of [
      new KeyboardEvent('keydown', { key: 'Enter' }),
      new Event('focusout', { bubbles: true }),
    ]) {
      host.value.set(null);
      await type(typed);
      field.dispatchEvent(event);
      await fixture.whenStable();
      expect(field.value).toBe(text);
    }
  });

  it('takes neither the entry with that code nor the one with that word when the field is left', async () => {
    host.options.set([
      { value: 'SUPPORT', text: 'Outside Staff' },
      { value: 'SUP', text: 'Sales Support' },
    ] as never);
    await type('support');
    field.dispatchEvent(new Event('focusout', { bubbles: true }));
    await fixture.whenStable();
    expect([host.value(), field.value]).toEqual([null, 'support']);
  });

  it.each([
    ["a phone's Enter amid a word", 13, 195],
    ['the Enter that ends the word of an input method', 229, null],
  ])('%s', async (_, keyCode, value) => {
    await type('code 195');
    const composing = { key: 'Enter', keyCode, isComposing: true, cancelable: true };
    const isTaken = !field.dispatchEvent(new KeyboardEvent('keydown', composing));
    expect([isTaken, host.value()]).toEqual([value !== null, value]);
  });

  it('shows what follows from a typed choice at Tab, before the browser looks for the next field', async () => {
    await type('pay code 195');
    field.dispatchEvent(new KeyboardEvent('keydown', { key: 'Tab' }));
    expect([host.value(), field.value]).toEqual([195, 'Pay code 195']);
  });

  it('takes what the browser fills in while its user is in another field', async () => {
    const other = document.createElement('input');
    fixture.nativeElement.append(other);
    other.focus();
    await type('pay code 195');
    field.dispatchEvent(new Event('change', { bubbles: true }));
    await fixture.whenStable();
    expect([host.value(), offered()]).toEqual([195, []]);
  });

  it('takes what was typed before the list came', async () => {
    const options = host.options();
    host.options.set(undefined!);
    await type('pay code 12');
    field.dispatchEvent(new Event('focusout', { bubbles: true }));
    await fixture.whenStable();
    expect([host.value(), field.value]).toEqual([null, 'pay code 12']);
    host.options.set(options);
    await fixture.whenStable();
    expect([host.value(), field.value]).toEqual([12, 'Pay code 12']);
  });

  it('replaces what is shown with what is typed next', async () => {
    field.focus();
    await type('code 3');
    await pick('Pay code 3');
    expect(field.value.slice(field.selectionStart!, field.selectionEnd!)).toBe('Pay code 3');
  });

  it('keeps the choice when it is picked again', async () => {
    host.value.set(3);
    field.click();
    await fixture.whenStable();
    await pick('Pay code 3');
    expect(host.value()).toBe(3);
    expect(offered()).toEqual([]);
  });

  it('keeps chosen values that the list does not show', async () => {
    host.multiple.set(true);
    host.value.set([2, 199]);
    await type('code 1');
    await pick('Pay code 1');
    expect(host.value()).toEqual([1, 2, 199]);
    await pick('Pay code 2');
    expect(host.value()).toEqual([1, 199]);
    expect(field.value).toBe('Pay code 1, Pay code 199');
  });

  it.each([
    ['2 Enter', '2'],
    ['2 Tab', '2'],
    ['2 Enter 4 Enter', '2, 4'],
    ['2 Enter 4 Tab', '2, 4'],
    ['2 Enter 2 Enter', '2'],
    ['2 Enter Tab 4 Enter', '4'],
    ['1,3 Enter', '1, 3'],
    ['4,2, Tab', '2, 4'],
    ['2 Enter 9 Tab 4 Tab', '2, 4'],
    ['9 Enter Tab 4 Tab', '4'],
    ['24 Enter Tab', '24'],
    ['ArrowDown ArrowDown Enter', '1, 3, 4, 5'],
    ['ArrowDown ArrowDown Enter Enter', '1, 3, 4, 5'],
    ['1,3 Enter Enter', '1, 3'],
    ['Enter Enter', '1, 2, 3, 4, 5'],
    [', Enter', '1, 2, 3, 4, 5'],
    ['ArrowDown Home Enter 2 Enter', '2'],
    ['2 Enter Home Enter 1,3 Tab', '1, 2, 3, 4, 5'],
    ['2 Enter Home Enter Tab 2 Enter 4 Enter', '2, 4'],
  ])('with several chosen, the keys %j leave "%s"', async (keys, shown) => {
    host.multiple.set(true);
    host.options.set([1, 2, 3, 4, 5].map((value) => ({ value, text: `${value}` })));
    host.value.set([1, 2, 3, 4, 5]);
    await fixture.whenStable();
    for (const key of keys.split(' ')) {
      field.focus();
      if (/[\d,]/.test(key)) {
        field.setRangeText(key, field.selectionStart!, field.selectionEnd!, 'end');
        await type(field.value);
      } else if (key === 'Tab') field.blur();
      else field.dispatchEvent(new KeyboardEvent('keydown', { key, cancelable: true }));
      await fixture.whenStable();
    }
    field.blur();
    await fixture.whenStable();
    expect(field.value).toBe(shown);
  });

  it('adds a typed name to those for which a number stands, and puts it in the place of "All"', async () => {
    host.multiple.set(true);
    host.options.set(['Ann', 'Bo', 'Cy'].map((text, value) => ({ value, text })));
    for (const [before, after] of [
      [[0], [0, 1]],
      [[0, 1, 2], [1]],
    ]) {
      host.value.set(before);
      host.summary.set(`${before.length} People`);
      await fixture.whenStable();
      field.focus();
      await type('bo');
      field.blur();
      await fixture.whenStable();
      expect(host.value()).toEqual(after);
    }
  });

  it('takes out whom the user names after "All", also once they come back to the number of the others', async () => {
    host.multiple.set(true);
    host.options.set(['Ann', 'Bo', 'Cy', 'Di'].map((text, value) => ({ value, text })));
    host.summary.set('Everybody');
    host.counts.set(true);
    field.focus();
    field.click();
    await fixture.whenStable();
    await pick('All');
    const takenIn = async (...names: string[]) => {
      for (const name of names) {
        field.focus();
        await type(name);
        field.blur();
        await fixture.whenStable();
      }
      return host.value();
    };
    expect(await takenIn('bo,bo', 'cy')).toEqual([0, 3]);
    expect(await takenIn('ann,bo')).toEqual([1, 3]);
    // A button beside the field may have emptied it.
    host.value.set([]);
    field.click();
    await fixture.whenStable();
    await pick('Bo');
    expect(await takenIn('cy', 'bo')).toEqual([1, 2]);
    // Other summaries are typed over: they don't say that a name takes somebody out.
    host.counts.set(false);
    host.summary.set('All 4');
    field.click();
    await fixture.whenStable();
    await pick('All');
    expect(await takenIn('cy')).toContain(2);
  });

  it('chooses everything that can be chosen, or nothing', async () => {
    host.multiple.set(true);
    host.options.update((options) => [...options.slice(0, 3), { ...options[3], disabled: true }]);
    field.click();
    await fixture.whenStable();
    await pick('All');
    expect(host.value()).toEqual([0, 1, 2]);
    await pick('Pay code 1');
    expect(host.value()).toEqual([0, 2]);
    await pick('All');
    await pick('All');
    expect(host.value()).toEqual([]);
  });
});

it('offers a code without a text as it is, and nothing of a list that is missing', () => {
  const codes = [
    { code: 'REG', name: 'Regular' },
    { code: 'OT', name: null },
  ];
  expect(codeOptions(codes, 'code', 'name').map(({ text }) => text)).toEqual(['Regular', 'OT']);
  expect(codeOptions<{ code: string }, 'code'>(null, 'code')).toEqual([]);
});
