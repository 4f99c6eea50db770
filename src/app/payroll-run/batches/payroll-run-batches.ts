import { Component } from '@angular/core';

/** The entry of a payroll run: the client's batches and their rosters. */
@Component({
  selector: 'app-payroll-run-batches',
  template: `<h1>Scheduled Payroll</h1>`,
})
export class PayrollRunBatches {}
