import { Directive, effect, ElementRef, inject, input } from '@angular/core';

/**
 * The text of a field, written where another one stands. The browser leaves blanks around an e-mail address out of
 * its `value`: written back, it would move the caret.
 */
@Directive({ selector: '[appShown]' })
export class Shown {
  readonly text = input.required<string>({ alias: 'appShown' });

  constructor() {
    const field = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
    effect(() => {
      if (field.value !== this.text()) field.value = this.text();
    });
  }
}
