import { JsonPipe } from '@angular/common';
import { Component } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import { DateField } from '../core/ui/date-field/date-field';
import { SelectBox, SelectOption } from '../core/ui/select-box/select-box';

@Component({
  selector: 'app-fields',
  imports: [DateField, JsonPipe, ReactiveFormsModule, SelectBox],
  template: `
    <h1>Fields</h1>
    <form [formGroup]="form" class="row g-3 my-2">
      <div class="col-sm-6 col-lg-3">
        <label for="start" class="form-label">Start Date</label>
        <app-date-field inputId="start" formControlName="start" [min]="min" [max]="max" />
      </div>
      <div class="col-sm-6 col-lg-3">
        <label for="end" class="form-label">End Date</label>
        <app-date-field inputId="end" formControlName="end" />
      </div>
      <div class="col-sm-6 col-lg-3">
        <label for="posted" class="form-label">Posted (locked)</label>
        <app-date-field inputId="posted" formControlName="posted" />
      </div>
      <div class="col-sm-6 col-lg-3">
        <label for="payCode" class="form-label">Pay Code</label>
        <app-select-box inputId="payCode" formControlName="payCode" [options]="payCodes" />
      </div>
      <div class="col-sm-6 col-lg-3">
        <label for="employee" class="form-label">Employee</label>
        <app-select-box
          inputId="employee"
          placeholder="Select Employee"
          formControlName="employee"
          [options]="employees"
        />
      </div>
      <div class="col-sm-6 col-lg-3">
        <label for="statuses" class="form-label">Statuses</label>
        <app-select-box
          inputId="statuses"
          placeholder="Select Statuses"
          formControlName="statuses"
          allText="All"
          [multiple]="true"
          [options]="statuses"
        />
      </div>
    </form>
    <pre class="card card-body" aria-label="Values">{{ form.value | json }}</pre>
  `,
})
export class Fields {
  protected readonly min = { year: 2026, month: 1, day: 1 };
  protected readonly max = { year: 2028, month: 12, day: 31 };
  protected readonly payCodes: SelectOption<string>[] = [
    { value: 'REG', text: 'Regular', group: 'Hours' },
    { value: 'OT', text: 'Overtime', group: 'Hours' },
    { value: 'HOL', text: 'Holiday', group: 'Hours', disabled: true },
    { value: 'BON', text: 'Bonus', group: 'Amounts' },
    { value: 'COM', text: 'Commission', group: 'Amounts' },
  ];
  protected readonly employees = Array.from({ length: 3000 }, (_, index) => {
    const value = String(index + 1).padStart(5, '0');
    return { value, text: `Employee ${value}` };
  });
  protected readonly statuses = ['Active', 'Leave', 'Seasonal', 'Terminated'].map((text) => ({
    value: text[0],
    text,
  }));
  protected readonly form = new FormGroup({
    start: new FormControl<NgbDateStruct | null>({ year: 2026, month: 3, day: 7 }),
    end: new FormControl<NgbDateStruct | null>(null, Validators.required),
    payCode: new FormControl('REG'),
    employee: new FormControl<string | null>(null, Validators.required),
    statuses: new FormControl<string[]>(['A', 'L']),
    posted: new FormControl({ value: { year: 2026, month: 3, day: 14 }, disabled: true }),
  });
}
