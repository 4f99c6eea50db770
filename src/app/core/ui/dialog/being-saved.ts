import { Component, inject, input } from '@angular/core';
import { WORDS } from '../words';
import type { leftForms } from './left-forms';

/** Says why nothing can be changed while the answer to a form that was left is awaited. */
@Component({
  selector: 'app-being-saved',
  template: `
    @if (of().isAwaited()) {
      <p role="status">
        <span class="spinner-border spinner-border-sm" aria-hidden="true"></span>
        {{ words().txt_sending }}
      </p>
    }
  `,
})
export class BeingSaved {
  readonly of = input.required<ReturnType<typeof leftForms>>();

  protected readonly words = inject(WORDS);
}
