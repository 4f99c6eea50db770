import { Component, computed, input, model } from '@angular/core';
import type { FormValueControl, ParseResult } from '@angular/forms/signals';
import { plainSigns, seenSigns } from '../text/texts';
import { Field } from './field';
import { ControlOf, FieldFrame } from './field-frame';
import {
  exceeded,
  isSurplus,
  isUnmasked,
  Mask,
  pastedDigits,
  storedAs,
  writeMasked,
} from './masks';
import { Shown } from './shown';
import { typedValue } from './typed-value';

type Text = string | null;

/**
 * A text of one line, or of several with `rows`. With a `mask`, digits are written in its pattern while
 * they are typed; surplus ones stay in sight and stop the press. A value that the form sets is shown that way, if
 * the pattern can hold it, and stays as it is until the user changes it.
 */
@Component({
  selector: 'app-text-field',
  imports: [ControlOf, FieldFrame, Shown],
  template: `
    <app-field-frame [of]="this" [unit]="unit()">
      @if (rows() > 1) {
        <textarea
          #area
          class="form-control"
          [appControlOf]="this"
          [rows]="rows()"
          [attr.maxlength]="maxLength()"
          [placeholder]="placeholder()"
          [disabled]="disabled()"
          [readOnly]="readonly()"
          [appShown]="typed()"
          (input)="take(area, $event)"
        ></textarea>
      } @else {
        <input
          #line
          class="form-control"
          [appControlOf]="this"
          [type]="type()"
          [autocomplete]="autocomplete()"
          [attr.autocapitalize]="isUserName() ? 'none' : null"
          [attr.autocorrect]="isUserName() ? 'off' : null"
          [attr.spellcheck]="isUserName() ? false : null"
          [attr.inputmode]="mask() ? 'numeric' : null"
          [attr.maxlength]="mask() ? null : maxLength()"
          [placeholder]="placeholder()"
          [disabled]="disabled()"
          [readOnly]="readonly()"
          [appShown]="typed()"
          (beforeinput)="keepOut($event)"
          (input)="take(line, $event)"
          (change)="leaveBlanks(line)"
        />
      }
    </app-field-frame>
  `,
})
export class TextField<Value = string> extends Field implements FormValueControl<Value & Text> {
  readonly value = model<Value & Text>('' as Value & Text);
  readonly rows = input(1);
  readonly unit = input('');
  readonly type = input<'text' | 'email' | 'password' | 'tel' | 'url'>('text');
  readonly autocomplete = input<AutoFill>('off');
  readonly mask = input<Mask>();
  readonly maxLength = input<number>();
  readonly placeholder = input('');
  /** Phones would make a word of it. */
  protected readonly isUserName = computed(() => this.autocomplete() === 'username');

  protected readonly typed = typedValue(
    this,
    (text: string) => this.read(text),
    (value) => this.textOf(value),
  );
  override readonly unreadable: Field['unreadable'] = this.typed.parseErrors;

  override textOf(value: unknown): string {
    const [text, mask] = [super.textOf(value), this.mask()];
    return mask ? storedAs(text, mask) : text;
  }

  private read(text: string): ParseResult<Value & Text> {
    const mask = this.mask();
    if (mask && isUnmasked(text, mask)) return { error: { kind: 'letter' } };
    const digits = mask && exceeded(text, mask);
    const error = { kind: 'digits', digits };
    if (digits) return { error };
    // Blanks alone fill in nothing.
    return { value: (this.required() && !text.trim() ? '' : this.written(text)) as Value & string };
  }

  /** With another dash, a web address leads nowhere. */
  private written(text: string): string {
    if (this.type() === 'password') return text;
    return this.type() === 'url' ? seenSigns(text) : plainSigns(text);
  }

  protected keepOut(event: InputEvent): void {
    if (isSurplus(event, this.mask(), this.typed())) event.preventDefault();
    const digits = pastedDigits(event, this.mask(), this.typed());
    if (!digits) return;
    const field = event.target as HTMLInputElement;
    // Undo would take back what was typed before and after as well, and show the former number.
    const part = () => field.setSelectionRange(field.selectionStart, field.selectionEnd);
    part();
    // The only way to write that undo takes back
    if (document.execCommand('insertText', false, digits)) event.preventDefault();
    part();
  }

  protected take(field: HTMLInputElement | HTMLTextAreaElement, event?: Event): void {
    const mask = this.mask();
    if (mask) writeMasked(field, mask, this.typed(), event);
    this.typed.set(field.value);
  }

  /** Those around a text come with pasting, and from the keyboards of phones; nobody sees them. */
  protected leaveBlanks(field: HTMLInputElement): void {
    const text = field.value.trim();
    if (text === field.value || this.type() === 'password') return;
    field.value = text;
    this.take(field);
  }
}
