import { Component, inject, input, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Sending } from '../../back-office/sending';
import { Dialog, DialogFrame, DialogHandle } from './dialog';
import { subjectOf } from './dialog-handle';

@Component({
  selector: 'app-greeting',
  imports: [DialogFrame],
  template: `
    <app-dialog-frame title="Greeting">
      <input aria-label="Name" [value]="name()" />
      <button type="button" (click)="handle.close('Close click')">Done</button>
    </app-dialog-frame>
  `,
})
class Greeting {
  readonly name = input.required<string>();
  readonly handle = inject(DialogHandle);
}

@Component({
  selector: 'app-lines',
  template: `
    @for (line of lines(); track line.key) {
      <p><button type="button" [disabled]="line.isBusy">Edit</button></p>
    }
  `,
})
class Lines {
  readonly lines = signal<{ key: object; isBusy: boolean }[]>([]);
}

@Component({
  selector: 'app-resting',
  template: `<fieldset disabled><input aria-label="Name" /></fieldset>`,
})
class Resting {}

const failsWhenIt = signal('');

@Component({
  selector: 'app-broken',
  imports: [DialogFrame],
  template: ` <app-dialog-frame title="Broken" [closable]="false">{{ text() }}</app-dialog-frame> `,
})
class Broken {
  constructor() {
    inject(DialogHandle).canLeave = () => Promise.resolve(false);
    if (failsWhenIt() === 'opens') throw new Error('No record');
  }

  protected text(): string {
    if (failsWhenIt().startsWith('is drawn')) throw new Error('No title');
    return 'Fine';
  }
}

describe('Dialog', () => {
  let dialog: Dialog;
  const settle = () => TestBed.tick();
  const shown = () => [...document.querySelectorAll('ngb-modal-window')];
  const press = (text: string, within: Element = document.body) => {
    const buttons = [...within.querySelectorAll('button')];
    buttons.find((b) => (b.textContent.trim() || b.ariaLabel) === text)!.click();
    settle();
  };
  /** Answers whether the key may do anything. */
  const type = (key: string) => {
    const event = new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true });
    return document.activeElement!.dispatchEvent(event);
  };

  beforeEach(() => {
    dialog = TestBed.inject(Dialog);
  });

  it('shows a component with its inputs and answers with what it was closed with', async () => {
    const { result } = openGreeting();
    const [box] = shown();
    const label = document.getElementById(box.getAttribute('aria-labelledby')!);
    expect(label?.textContent).toBe('Greeting');
    expect(box.querySelector('input')!.value).toBe('Ann');
    press('Done');
    expect(await result).toBe('Close click');
    expect(shown()).toEqual([]);
  });

  it('opens once for two taps in one moment', () => {
    expect(openGreeting()).toBe(openGreeting());
    expect(shown().length).toBe(1);
  });

  it('opens for the last of two records that are chosen in one moment', async () => {
    const [ann, bo] = ['Ann', 'Bo'].map((name) => dialog.open(Greeting, { inputs: { name } }));
    expect(await ann.result).toBeUndefined();
    expect(shown().map((box) => box.querySelector('input')!.value)).toEqual(['Bo']);
    press('Done');
    expect(await bo.result).toBe('Close click');
  });

  it('is about what the dialogs below it are about, too', () => {
    openGreeting();
    settle();
    const line = dialog.open(Broken);
    settle();
    expect(subjectOf(line)).toBe('Greeting · Broken');
  });

  it('stays open while its content may not be given up, unless it is closed', async () => {
    const handle = openGreeting();
    handle.canLeave = vi.fn(() => Promise.resolve(false));
    press('Close');
    await handle.canLeave();
    expect(shown().length).toBe(1);
    press('Done');
    expect(await handle.result).toBe('Close click');
    expect(handle.canLeave).toHaveBeenCalledTimes(2);
  });

  it('answers whoever left while it was sending once the answer is there', async () => {
    const sending = TestBed.inject(Sending);
    const endEarlier = sending.begin();
    const handle = openGreeting();
    const end = sending.begin();
    const answered = vi.fn();
    handle.result.then(answered);
    handle.dismiss();
    await vi.waitFor(() => expect(shown()).toEqual([]));
    await new Promise((done) => setTimeout(done, 20));
    expect(answered).not.toHaveBeenCalled();
    end();
    await vi.waitFor(() => expect(answered).toHaveBeenCalledWith(undefined));
    endEarlier();
  });

  it.each(['opens', 'is drawn', 'is drawn again'])(
    'gives a way out of a dialog that fails when it %s',
    async (moment) => {
      const log = vi.spyOn(console, 'error').mockReturnValue();
      failsWhenIt.set(moment === 'is drawn again' ? '' : moment);
      const handle = dialog.open(Broken);
      settle();
      failsWhenIt.set(moment);
      await vi.waitFor(() => expect(shown()[0].textContent).toContain('Something went wrong'));
      expect(log).toHaveBeenCalled();
      press('Close');
      expect(await handle.result).toBeUndefined();
      expect(shown()).toEqual([]);
    },
  );

  it('leaves two by two quick presses of Escape, though the focus has fallen to the page', async () => {
    const handles = [openGreeting(), dialog.open(Resting)];
    settle();
    for (let presses = 0; presses < 2; presses++) {
      document.body.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true }));
      await Promise.resolve();
    }
    expect(await Promise.all(handles.map(({ result }) => result))).toEqual([undefined, undefined]);
  });

  it('asks above an open dialog and answers with the text of the button', async () => {
    const below = openGreeting();
    const answer = dialog.confirm({ message: 'Submit?', buttons: ['SUBMIT', 'CANCEL'] });
    settle();
    expect(shown().length).toBe(2);
    const label = shown()[1].getAttribute('aria-labelledby')!;
    expect(document.getElementById(label)?.textContent).toBe('Submit?');
    press('CANCEL', shown()[1]);
    expect(await answer).toBe('CANCEL');
    expect(shown().length).toBe(1);
    below.close();
  });

  it('takes the focus from the page also when its first field can’t have it', () => {
    const opener = document.body.appendChild(document.createElement('button'));
    opener.focus();
    dialog.open(Resting);
    settle();
    expect(shown()[0].contains(document.activeElement)).toBe(true);
    opener.remove();
  });

  it.each([
    ['in a field', 'input', [], 'Sure?'],
    ['after a press whose answer is slow', 'button', ['click', '8'], 'Sure?'],
    ['by a press', 'button', ['Enter', 'click'], 'Yes'],
    ['by the tick of a box', 'checkbox', [' ', 'click'], 'Yes'],
  ] as const)('has a message that opens %s answered by no sign', (_, place, acts, focused) => {
    const opener = document.createElement(place === 'button' ? place : 'input');
    if (place === 'checkbox') opener.type = place;
    document.body.append(opener);
    opener.focus();
    for (const act of acts) {
      if (act === 'click') opener.click();
      else type(act);
    }
    dialog.confirm({ message: 'Sure?' });
    settle();
    expect(document.activeElement!.textContent.trim()).toBe(focused);
    [...shown()[0].querySelectorAll('button')].at(-1)!.focus();
    type('4');
    expect(document.activeElement!.textContent).toBe('Sure?');
    press('No');
    opener.remove();
  });

  it('lets an entry be ended before an answer opens', async () => {
    vi.useFakeTimers();
    const [type, isOpening] = [
      (key: string) => document.dispatchEvent(new KeyboardEvent('keydown', { key })),
      vi.fn(),
    ];
    const steps = [
      ['3', 300, false],
      ['8', 600, false],
      ['Enter', 30, true],
    ] as const;
    type('1');
    dialog.afterEntry().then(isOpening);
    for (const [key, wait, isOpen] of steps) {
      type(key);
      await vi.advanceTimersByTimeAsync(wait);
      expect(isOpening.mock.calls.length, key).toBe(Number(isOpen));
    }
    vi.useRealTimers();
  });

  it('lets the second press of Enter answer and send nothing, and press nothing behind an answer, but behind a form', async () => {
    const opener = document.body.appendChild(document.createElement('button'));
    opener.className = 'btn-primary';
    opener.focus();
    type('Tab');
    expect(type('Enter')).toBe(true);
    expect(type('Enter')).toBe(false);
    // Also when the message was long in coming
    for (const key of ['Enter', 'Tab']) {
      type(key);
      const answer = dialog.confirm({ message: 'Sure?' });
      settle();
      expect(type('Enter')).toBe(false);
      type('Tab');
      expect(type('Enter')).toBe(true);
      press('Yes');
      await answer;
      expect(document.activeElement).toBe(opener);
      expect(type('Enter')).toBe(false);
    }

    const form = openGreeting();
    type('Tab');
    expect(type('Enter')).toBe(true);
    form.close();
    await form.closed;
    expect(document.activeElement).toBe(opener);
    expect(type('Enter')).toBe(true);
    opener.remove();
  });

  it.each([
    ['a button', 'button', false],
    ['a message', 'input', true],
  ])('keeps the second press from the field to which %s has led', async (_, from, isMessage) => {
    const [opener, field] = [from, 'input'].map((name) =>
      document.body.appendChild(document.createElement(name)),
    );
    for (const key of ['Enter', ' ']) {
      opener.focus();
      const answer = isMessage && dialog.confirm({ message: 'Sure?' });
      settle();
      type('Tab');
      expect(type(key)).toBe(true);
      if (isMessage) press('Yes');
      await answer;
      field.focus();
      expect([type(key), type('4'), type(key)]).toEqual([false, true, true]);
    }
    opener.remove();
    field.remove();
  });

  it('leaves the focus to a dialog that follows', async () => {
    const opener = document.body.appendChild(document.createElement('button'));
    opener.focus();
    const answer = dialog.confirm({ message: 'Sure?' });
    settle();
    press('Yes');
    await answer;
    const next = openGreeting();
    await new Promise((done) => setTimeout(done));
    expect(shown()[0].contains(document.activeElement)).toBe(true);
    next.close();
    await next.result;
    expect(document.activeElement).toBe(opener);
    opener.remove();
  });

  it.each([
    ['gives the focus back to a line that is read again', false],
    ['leaves the focus to a user who has gone on', true],
  ])('%s', async (_, goesOn) => {
    const { componentInstance, nativeElement } = TestBed.createComponent(Lines);
    document.body.append(nativeElement);
    const read = (isBusy: boolean) => {
      componentInstance.lines.set([1, 2].map(() => ({ key: {}, isBusy })));
      settle();
      return (nativeElement as HTMLElement).querySelectorAll('button')[1];
    };
    read(false).focus();
    const handle = openGreeting();
    handle.dismiss();
    await handle.closed;
    read(true);
    expect(document.activeElement).toBe(nativeElement);
    if (goesOn) document.body.dispatchEvent(new Event('pointerdown', { bubbles: true }));
    const line = read(false);
    expect(document.activeElement).toBe(goesOn ? nativeElement : line);
  });

  it('gives the focus back to a button that still rests when a notice tells why', async () => {
    const { componentInstance, nativeElement } = TestBed.createComponent(Lines);
    document.body.append(nativeElement);
    const draw = (isBusy: boolean) => {
      componentInstance.lines.update((lines) => lines.map((line) => ({ ...line, isBusy })));
      settle();
    };
    componentInstance.lines.set([{ key: {}, isBusy: false }]);
    settle();
    const button = nativeElement.querySelector('button');
    button.focus();
    draw(true);
    button.blur();
    await vi.waitFor(() => expect(document.activeElement).toBe(button.parentElement));
    const read = dialog.notice('Not saved');
    settle();
    press('Close');
    await read;
    draw(false);
    expect(document.activeElement).toBe(button);
  });

  function openGreeting() {
    const handle = dialog.open(Greeting, { inputs: { name: 'Ann' } });
    settle();
    return handle;
  }
});
