import { Component, computed, input, model } from '@angular/core';
import type { FormValueControl } from '@angular/forms/signals';
import { Field } from './field';
import { ControlOf, FieldFrame } from './field-frame';
import { Mask, masked, masks, writeMasked } from './masks';

/**
 * A text of one line, or of several with `rows`. With a `mask`, digits are written in its pattern while
 * they are typed; a value that the form sets is shown that way, and stays as it is until the user changes it.
 */
@Component({
  selector: 'app-text-field',
  imports: [ControlOf, FieldFrame],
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
          [value]="value() ?? ''"
          (input)="typed(area)"
        ></textarea>
      } @else {
        <input
          #line
          class="form-control"
          [appControlOf]="this"
          [type]="type()"
          [autocomplete]="autocomplete()"
          [attr.autocapitalize]="autocomplete() === 'username' ? 'none' : null"
          [attr.inputmode]="mask() ? 'numeric' : null"
          [attr.maxlength]="longest()"
          [placeholder]="placeholder()"
          [disabled]="disabled()"
          [readOnly]="readonly()"
          [value]="text()"
          (beforeinput)="goOn($event, line)"
          (input)="typed(line)"
          (change)="leaveBlanks(line)"
          (paste)="paste($event, line)"
        />
      }
    </app-field-frame>
  `,
})
export class TextField<Value extends string | null = string>
  extends Field
  implements FormValueControl<Value>
{
  readonly value = model<Value>('' as Value);
  readonly rows = input(1);
  readonly unit = input('');
  readonly type = input<'text' | 'email' | 'password' | 'tel' | 'url'>('text');
  readonly autocomplete = input<AutoFill>('off');
  readonly mask = input<Mask>();
  readonly maxLength = input<number>();
  readonly placeholder = input('');

  protected readonly text = computed(() => this.textOf(this.value()));

  protected readonly longest = computed(() => {
    const mask = this.mask();
    return this.maxLength() ?? ((mask && masks[mask].length) || undefined);
  });

  override textOf(value: unknown): string {
    const [text, mask] = [super.textOf(value), this.mask()];
    return mask ? masked(text, mask) : text;
  }

  protected typed(field: HTMLInputElement | HTMLTextAreaElement): void {
    const mask = this.mask();
    if (mask) writeMasked(field, mask);
    // Blanks alone fill in nothing.
    const isEmpty = this.required() && !field.value.trim();
    this.value.set((isEmpty ? '' : field.value) as Value & string);
  }

  /** Those around a text come with pasting, and from the keyboards of phones; nobody sees them. */
  protected leaveBlanks(field: HTMLInputElement): void {
    const text = field.value.trim();
    if (text === field.value || this.type() === 'password') return;
    field.value = text;
    this.typed(field);
  }

  /** The pattern is full, but what was typed first is the "1" of "1 212 555 0100". */
  protected goOn(event: InputEvent, field: HTMLInputElement): void {
    const whole = `${field.value}${event.data ?? ''}`;
    const isAtEnd = field.selectionStart === field.value.length;
    if (this.mask() !== 'phone' || !event.data || !isAtEnd) return;
    if (!/^1\d{10}$/.test(whole.replace(/\D/g, ''))) return;
    event.preventDefault();
    field.value = whole;
    this.typed(field);
  }

  /** The browser would cut "+1 (212) 555-0100" at the length of the pattern. */
  protected paste(event: ClipboardEvent, field: HTMLInputElement): void {
    const mask = this.mask();
    if (!mask) return;
    event.preventDefault();
    const number = masked(event.clipboardData!.getData('text'), mask).replace(/\D/g, '');
    field.setRangeText(number, field.selectionStart!, field.selectionEnd!, 'end');
    field.value = field.value.slice(0, this.longest());
    this.typed(field);
  }
}
