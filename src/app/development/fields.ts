import { JsonPipe } from '@angular/common';
import { Component } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import { DateField } from '../core/ui/date-field/date-field';

@Component({
  selector: 'app-fields',
  imports: [DateField, JsonPipe, ReactiveFormsModule],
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
    </form>
    <pre class="card card-body" aria-label="Values">{{ form.value | json }}</pre>
  `,
})
export class Fields {
  protected readonly min = { year: 2026, month: 1, day: 1 };
  protected readonly max = { year: 2028, month: 12, day: 31 };
  protected readonly form = new FormGroup({
    start: new FormControl<NgbDateStruct | null>({ year: 2026, month: 3, day: 7 }),
    end: new FormControl<NgbDateStruct | null>(null, Validators.required),
    posted: new FormControl({ value: { year: 2026, month: 3, day: 14 }, disabled: true }),
  });
}
