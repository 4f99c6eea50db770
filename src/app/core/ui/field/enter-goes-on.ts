import { Directive } from '@angular/core';
import { focusFirst } from './focus-first';

/**
 * Enter leads to the next field of the form, as phones offer it. For entries that belong together: who changes the
 * first one and presses Enter would else store it with the others as they were.
 */
@Directive({ selector: '[appEnterGoesOn]', host: { '(keydown.enter)': 'goOn($event)' } })
export class EnterGoesOn {
  protected goOn(event: Event): void {
    const field = event.target as HTMLInputElement;
    if (event.defaultPrevented || !field.matches('input')) return;
    const fields = [...field.form!.elements] as HTMLElement[];
    const next = fields
      .slice(fields.indexOf(field) + 1)
      .filter((next) => next.matches(':is(input, select, textarea):not([readonly])'));
    if (focusFirst(next)) event.preventDefault();
  }
}
