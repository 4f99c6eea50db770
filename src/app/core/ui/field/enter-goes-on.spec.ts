import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { EnterGoesOn } from './enter-goes-on';

@Component({
  selector: 'app-host',
  imports: [EnterGoesOn],
  template: `
    <form appEnterGoesOn>
      <input name="bank" value="021000021" />
      <input name="locked" readonly />
      <input name="account" value="9302811790" />
    </form>
  `,
})
class Host {}

it('leads Enter to the next field, whose text is typed over, and leaves it to the last one', () => {
  const host: HTMLElement = TestBed.createComponent(Host).nativeElement;
  const [bank, , account] = host.querySelectorAll('input');
  const press = (field: HTMLElement) =>
    field.dispatchEvent(
      new KeyboardEvent('keydown', { key: 'Enter', bubbles: true, cancelable: true }),
    );
  expect(press(bank)).toBe(false);
  expect(document.activeElement).toBe(account);
  expect([account.selectionStart, account.selectionEnd]).toEqual([0, account.value.length]);
  expect(press(account)).toBe(true);
});
