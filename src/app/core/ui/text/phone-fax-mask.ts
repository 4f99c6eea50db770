import { Directive, ElementRef, forwardRef, inject } from '@angular/core';
import { ControlValueAccessor, NG_VALUE_ACCESSOR } from '@angular/forms';

/**
 * Writes a phone or fax number as "(212) 555-0100" while it is typed:
 * `<input phoneFaxMask formControlName="phone" />`. A value that the screen sets is shown that way and
 * stays as it is until the user changes it.
 */
@Directive({
  // eslint-disable-next-line @angular-eslint/directive-selector
  selector: 'input[phoneFaxMask]',
  host: { type: 'tel', maxlength: '14', '(input)': 'typed()', '(blur)': 'touched()' },
  providers: [
    { provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => PhoneFaxMask), multi: true },
  ],
})
export class PhoneFaxMask implements ControlValueAccessor {
  private readonly input = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  private changed: (text: string) => void = () => undefined;
  protected touched: () => void = () => undefined;

  writeValue(value: string | null): void {
    this.input.value = masked(value ?? '');
  }

  registerOnChange(changed: (text: string) => void): void {
    this.changed = changed;
  }

  registerOnTouched(touched: () => void): void {
    this.touched = touched;
  }

  setDisabledState(disabled: boolean): void {
    this.input.disabled = disabled;
  }

  protected typed(): void {
    const { value, selectionStart } = this.input;
    const digitsBefore = value.slice(0, selectionStart ?? value.length).replace(/\D/g, '').length;
    const text = masked(value);
    this.input.value = text;
    // The caret stays behind the digit that was typed, also in the middle of the number.
    const caret = text.match(new RegExp(`^(\\D*\\d){${digitsBefore}}`))?.[0].length ?? text.length;
    this.input.setSelectionRange(caret, caret);
    this.changed(text);
  }
}

function masked(text: string): string {
  const digits = text.replace(/\D/g, '');
  const [area, exchange, line] = [digits.slice(0, 3), digits.slice(3, 6), digits.slice(6)];
  if (!area) return '';
  return `(${area}${exchange && `) ${exchange}`}${line && `-${line}`}`;
}
