import { Component, input } from '@angular/core';
import type { RosterStep } from '../run-state/payroll-service';

/** How far a roster has come */
@Component({
  selector: 'app-payroll-navbar',
  template: `
    <ol aria-label="Steps">
      @for (name of steps; track name; let index = $index) {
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
  styleUrl: './payroll-navbar.scss',
})
export class PayrollNavbar {
  readonly step = input.required<RosterStep>();

  protected readonly steps = ['Hours & Earnings', 'Deductions', 'Review & Submit', 'Confirmation'];
}
