import {
  booleanAttribute,
  Directive,
  effect,
  ElementRef,
  inject,
  input,
  signal,
} from '@angular/core';

/**
 * Who marks several numbers with the mouse would drag the first one into the next. All of it is selected again at
 * the end of the press: a hand that moves a little has clicked.
 */
export function keepInPlace(event: Event): void {
  event.preventDefault();
  const field = event.target as HTMLInputElement;
  const press = new AbortController();
  document.addEventListener('mouseup', () => field.select(), { once: true, signal: press.signal });
  // A finger that rests on a field has no mouse to let go: what comes next is a tap elsewhere.
  document.addEventListener('pointerdown', () => press.abort(), { once: true, capture: true });
}

/**
 * Who writes with a pen, or speaks, presses no key, and the caret stands where they have pointed: 38 would make 380
 * of 0. The first text since a field was entered replaces all of it, as the first key does.
 */
export function takeWhole(host: HTMLElement, fields: string, signal?: AbortSignal): void {
  let isFirst = false;
  host.addEventListener('focusin', () => (isFirst = true), { signal });
  host.addEventListener('keydown', () => (isFirst = false), { signal });
  const replace = (event: Event) => {
    const { inputType, data } = event as InputEvent;
    const field = event.target as HTMLInputElement;
    if (isFirst && inputType === 'insertText' && data && field.matches(fields)) field.value = data;
    isFirst = false;
  };
  // Before others read the field
  host.addEventListener('input', replace, { capture: true, signal });
}

/**
 * For an `<input>` with a short value, which it shows: the key that leads into it and the first click select all,
 * so that 38 takes the place of 40; the next click places the caret. While the user types, nothing else is written.
 */
@Directive({
  selector: 'input[appTypedOver]',
  host: {
    '(mouseup)': 'release($event)',
    '(focus)': 'isClicked = false; select()',
    '(input)': 'typing.set({ isOn: true })',
    '(change)': 'typing.set({ isOn: false })',
    '(focusout)': 'leave()',
    '(dragstart)': 'keepInPlace($event)',
  },
})
export class TypedOver {
  readonly text = input.required<string>({ alias: 'appTypedOver' });
  /** A value that nobody changes digit by digit: every click selects it. */
  readonly asOne = input(false, { transform: booleanAttribute });

  /** A new object each time: what was typed and taken back between two drawings has to go as well. */
  protected readonly typing = signal({ isOn: false });
  private readonly field = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  /** The focus may have come before the user, as in a dialog that opens. */
  protected isClicked = false;
  protected readonly keepInPlace = keepInPlace;

  constructor() {
    takeWhole(this.field, 'input');
    effect(() => {
      if (this.isOfUser() || this.field.value === this.text()) return;
      this.field.value = this.text();
      if (this.isFocused()) this.select();
    });
  }

  private isOfUser(): boolean {
    return this.typing().isOn && !this.asOne();
  }

  private isFocused(): boolean {
    return document.activeElement === this.field;
  }

  protected release(event: MouseEvent): void {
    if (this.isOfUser() || (this.isClicked && !this.asOne())) return;
    this.isClicked = true;
    // Safari would drop the selection.
    event.preventDefault();
    if (this.field.selectionStart === this.field.selectionEnd) this.select();
  }

  protected leave(): void {
    this.typing.set({ isOn: false });
    // A double click that ends in an empty field leaves the selection here: Chromium then drops each key.
    getSelection()?.removeAllRanges();
  }

  /** The beginning of a long text stays in view. */
  protected select(): void {
    this.field.select();
    this.field.scrollLeft = 0;
  }
}
