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
  document.addEventListener('mouseup', () => field.select(), { once: true });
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
