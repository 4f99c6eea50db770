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
    const isLine = field.matches('input');
    effect(() => {
      // A field of one line leaves out the end of each line, and would glue the words beside it.
      const text = isLine ? this.text().replace(/[\r\n]+/g, ' ') : this.text();
      if (field.value !== text) field.value = text;
    });
  }
}
