import { Component, input } from '@angular/core';

/** How far the user has come in something that takes several steps: `<app-steps [names]="…" [step]="2" />`. */
@Component({
  selector: 'app-steps',
  template: `
    <ol aria-label="Steps">
      @for (name of names(); track name; let index = $index) {
        <li
          [class.done]="index + 1 < step()"
          [attr.aria-current]="index + 1 === step() ? 'step' : null"
        >
          <span class="number">{{ index + 1 }}</span>
          <span class="name">{{ name }}</span>
        </li>
      }
    </ol>
  `,
  styleUrl: './steps.scss',
})
export class Steps {
  readonly names = input.required<readonly string[]>();
  /** Counted from 1. */
  readonly step = input.required<number>();
}
