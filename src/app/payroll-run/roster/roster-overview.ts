import { Component, computed, inject, input } from '@angular/core';
import { PayrollService } from '../run-state/payroll-service';

/** What the run state holds of an open roster. */
@Component({
  selector: 'app-roster-overview',
  template: `<h1>Batch: {{ batchId() }}</h1>`,
})
export class RosterOverview {
  private readonly payrollService = inject(PayrollService);

  /** Of the route */
  readonly batchId = input.required<string>();
  readonly rosterId = input.required<string>();

  protected readonly roster = computed(() =>
    this.payrollService.getRoster(this.batchId(), this.rosterId()),
  );
}
