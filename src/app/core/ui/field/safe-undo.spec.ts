import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideSafeUndo } from './safe-undo';

@Component({
  selector: 'app-host',
  template: `
    <div data-grid><input /></div>
    <div aria-hidden="true"><input /></div>
    <input />
    <input />
    <input role="combobox" aria-controls="list" aria-expanded="true" />
  `,
})
class Host {}

const send = (field: HTMLElement, type: string, inputType: string) =>
  field.dispatchEvent(new InputEvent(type, { inputType, bubbles: true, cancelable: true }));
/** Answers whether the browser may undo what was typed in the field. */
const mayUndo = (field: HTMLElement) => send(field, 'beforeinput', 'historyUndo');

function type(field: HTMLInputElement, text: string) {
  field.focus();
  send(field, 'beforeinput', 'insertText');
  field.value = text;
  send(field, 'input', 'insertText');
}

it('lets undo change only what its user sees and has typed', () => {
  TestBed.configureTestingModule({ providers: [provideSafeUndo()] });
  const host: HTMLElement = TestBed.createComponent(Host).nativeElement;
  const [listed, behind, rate, other, choice] = host.querySelectorAll('input');
  for (const field of [listed, behind, rate]) {
    type(field, '40');
    expect(mayUndo(field)).toBe(true);
  }
  other.focus();
  expect(mayUndo(behind)).toBe(false);
  expect(document.activeElement).toBe(other);
  for (const left of [rate, listed]) {
    type(left, '41');
    other.focus();
    expect(mayUndo(left), 'only its last digit would go').toBe(false);
    expect(document.activeElement, 'the right number can follow').toBe(left);
  }
  type(rate, '42');
  listed.focus();
  expect(mayUndo(rate), 'it would lead out of the list').toBe(false);
  expect(document.activeElement).toBe(listed);

  for (const press of [new MouseEvent('click'), new KeyboardEvent('keydown', { key: 'Enter' })]) {
    type(rate, '40');
    choice.focus();
    choice.dispatchEvent(press);
    expect(mayUndo(rate), 'the choice was meant').toBe(false);
    expect(document.activeElement).toBe(choice);
  }

  rate.focus();
  rate.value = '12';
  expect(mayUndo(rate), 'it would become 1240').toBe(false);
  type(rate, '125');
  type(rate, '12');
  expect(mayUndo(rate), 'what was deleted may come back').toBe(true);

  type(other, '38');
  expect(mayUndo(rate), 'the next digits are meant for the other').toBe(false);
  expect(document.activeElement).toBe(other);

  const hear = vi.fn();
  rate.addEventListener('input', hear);
  // Chrome 109 names the field that has the focus, and changes another one.
  for (const named of [rate, other]) {
    mayUndo(named);
    rate.value = '1240';
    send(rate, 'input', 'historyUndo');
    expect(rate.value).toBe('12');
  }
  expect(hear).not.toHaveBeenCalled();
});
