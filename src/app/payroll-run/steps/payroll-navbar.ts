/*
 * Shows the named steps of a payroll run and how far the roster has come, by passing both to the
 * `Steps` component.
 */
import { Component, input } from '@angular/core';
import { Steps } from '../../core/ui/steps/steps';
import type { RosterStep } from '../run-state/payroll-service';

export const stepNames = ['Hours & Earnings', 'Deductions', 'Review & Submit', 'Confirmation'];

/** How far a roster has come */
@Component({
  selector: 'app-payroll-navbar',
  imports: [Steps],
  template: `<app-steps [names]="steps" [step]="step()" />`,
})
export class PayrollNavbar {
  readonly step = input.required<RosterStep>();

  /**
   * Templates reach only members of the class, not constants of the module.
   */
  protected readonly steps = stepNames;
}
