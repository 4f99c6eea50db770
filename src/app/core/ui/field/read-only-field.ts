import { Component, input } from '@angular/core';

/** A labelled text among form fields that nobody can change: `<app-read-only-field label="Hired">{{ day }}</…>`. */
@Component({
  selector: 'app-read-only-field',
  template: `
    <dl class="mb-0">
      <dt class="small text-body-secondary">{{ label() }}</dt>
      <dd class="text-break mb-0"><ng-content>–</ng-content></dd>
    </dl>
  `,
  host: { class: 'd-block' },
  styles: `
    dt {
      font-weight: inherit;
    }
  `,
})
export class ReadOnlyField {
  readonly label = input.required<string>();
}
