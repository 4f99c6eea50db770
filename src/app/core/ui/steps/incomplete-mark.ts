import { Component } from '@angular/core';

/** A red dot beside the name of what still lacks something. */
@Component({
  selector: 'app-incomplete-mark',
  template: `<span class="visually-hidden">(incomplete)</span>`,
  styles: `
    :host {
      display: inline-block;
      flex-shrink: 0;
      width: 0.5rem;
      height: 0.5rem;
      border-radius: 50%;
      background: var(--bs-danger);
      /* Sets it off from the colour of an open menu entry. */
      outline: 1px solid var(--bs-body-bg);
    }
  `,
})
export class IncompleteMark {}
