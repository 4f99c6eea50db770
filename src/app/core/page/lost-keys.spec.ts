import { TestBed } from '@angular/core/testing';
import { DisplayAlertMessageService } from '../messages/display-alert-message-service';
import type { Dialog } from '../ui/dialog/dialog';
import { doubtful } from '../ui/dialog/second-press';
import { LostKeys } from './lost-keys';

const page = `
  <main tabindex="-1"></main>
  <button id="button"></button>
  <input id="field" />
  <input id="locked" readonly />
  <ul role="tree"><li id="row" tabindex="-1"></li></ul>
  <ngb-modal-window><p appReadFirst></p><button id="close"></button></ngb-modal-window>`;

it.each([
  ['a field that takes the focus by itself', '8 field', true],
  ['Enter', '8 Enter', true],
  ['Tab', 'button 8 Tab', true],
  ['Enter on a button', 'button 8 Enter', true],
  ['a blank that would press a button', 'O button Space', true],
  ['a blank between words', 'O Space', false],
  ['a click', '8 click field', false],
  ['Escape', '8 Escape button Enter', false],
  ['a long pause', '8 pause field', false],
  ['what a field takes', 'field 8 Enter button Enter', false],
  ['a locked field', 'locked 8 field', false],
  ['an entry behind an Enter that was held, but may have been meant', 'field Doubt input', true],
  ['such an Enter alone', 'field Doubt button Enter', false],
  ['a letter that leads through a tree', 'row K Enter', false],
  ['quick keys with Ctrl', 'button Control+K Enter', false],
  ['the button of a message that was typed at', 'close 8 Enter', false],
  ['what a program beside the portal may have taken', 'beside 8 Space', false],
])('after lost keys, %s', (_, acts, isTold) => {
  const host = document.body.appendChild(document.createElement('div'));
  host.innerHTML = page;
  host.id = 'beside';
  host.tabIndex = -1;
  const confirm = vi.fn(() => Promise.resolve());
  TestBed.inject(DisplayAlertMessageService).dialog = { confirm } as unknown as Dialog;
  TestBed.inject(LostKeys);
  const now = vi.spyOn(performance, 'now').mockReturnValue(0);

  let isTaken = true;
  for (const act of acts.split(' ')) {
    const place = document.getElementById(act);
    if (place) place.focus();
    else if (act === 'click') document.body.click();
    else if (act === 'pause') now.mockReturnValue(60_000);
    else if (act === 'input')
      document.activeElement!.dispatchEvent(new Event('beforeinput', { bubbles: true }));
    else {
      const [key, ctrlKey] = act.startsWith('Control+') ? [act.slice(8), true] : [act, false];
      const init = { key: key === 'Space' ? ' ' : key, ctrlKey, bubbles: true, cancelable: true };
      const event = new KeyboardEvent('keydown', init);
      if (act === 'Doubt') doubtful.add(event);
      isTaken = document.activeElement!.dispatchEvent(event);
    }
  }
  expect(confirm).toHaveBeenCalledTimes(isTold ? 1 : 0);
  // No button is pressed, and none reached, by the key that brings the notice.
  if (/(Enter|Space|Tab)$/.test(acts)) expect(isTaken).toBe(!isTold);
  host.remove();
});
