import { JsonPipe } from '@angular/common';
import { Component, signal } from '@angular/core';
import { disabled, email, form, FormField, max, min, required } from '@angular/forms/signals';
import { NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import { ChoiceMenu } from '../core/ui/choice-menu';
import { DateField } from '../core/ui/date-field/date-field';
import { days } from '../core/ui/date-field/days';
import { FoldingSection } from '../core/ui/field/folding-section';
import { NumberField } from '../core/ui/field/number-field';
import { RadioField } from '../core/ui/field/radio-field';
import { ReadOnlyField } from '../core/ui/field/read-only-field';
import { RecordFields } from '../core/ui/field/record-fields';
import { TextField } from '../core/ui/field/text-field';
import { SelectBox, SelectOption } from '../core/ui/select-box/select-box';

@Component({
  selector: 'app-fields',
  imports: [
    ChoiceMenu,
    DateField,
    FoldingSection,
    FormField,
    JsonPipe,
    NumberField,
    RadioField,
    ReadOnlyField,
    RecordFields,
    SelectBox,
    TextField,
  ],
  template: `
    <h1>Fields</h1>
    <label class="form-check my-3">
      <input type="checkbox" class="form-check-input" [formField]="form.isEdited" />
      Edit an existing line
    </label>
    <form class="row row-cols-1 row-cols-sm-2 row-cols-lg-4 g-3 mb-3">
      <app-text-field label="Code" hint="Up to four letters" [formField]="form.code" />
      <app-text-field label="E-mail Address" type="email" [formField]="form.email" />
      <app-text-field label="Phone" mask="phone" type="tel" [formField]="form.phone" />
      <app-text-field label="Social Security Number" mask="ssn" [formField]="form.ssn" />
      <app-text-field label="ZIP Code" mask="zip" [formField]="form.zip" />
      <app-number-field label="Amount" unit="$" [formField]="form.amount" />
      <app-number-field label="Percentage" unit="%" [formField]="form.percentage" />
      <app-number-field label="Rate" unit="per hour" [formField]="form.rate" />
      <app-date-field label="Start Date" [formField]="form.start" />
      <app-date-field label="End Date" [formField]="form.end" />
      <app-select-box label="Pay Code" [formField]="form.payCode" [options]="payCodes" />
      <app-select-box
        label="Employee"
        placeholder="Select Employee"
        [formField]="form.employee"
        [options]="employees()"
      />
      <app-select-box
        label="Statuses"
        allText="All"
        multiple
        [formField]="form.statuses"
        [options]="statuses"
      />
      <app-radio-field label="Has Details" [formField]="form.hasDetails" />
      <app-text-field label="Details" [formField]="form.details" />
      <app-read-only-field label="Hired">03/14/2019</app-read-only-field>
      <app-text-field class="w-100" label="Comment" [rows]="3" [formField]="form.comment" />
    </form>
    <div class="d-flex gap-2 mb-3">
      <button type="button" class="btn btn-outline-primary" (click)="form().markAsTouched()">
        Show Reasons
      </button>
      <app-choice-menu label="Sort By" icon="sort-down" [choices]="orders" />
    </div>
    <p>
      {{ form().valid() ? 'Complete' : 'Incomplete' }},
      {{ form().dirty() ? 'changed' : 'as it was' }}
    </p>
    <pre class="card card-body" aria-label="Values">{{ line() | json }}</pre>
    <h2>A record to read</h2>
    <app-folding-section class="mb-3" heading="Folded">
      <app-text-field label="Code" [formField]="form.code" />
    </app-folding-section>
    <app-record-fields
      [record]="line()"
      [fields]="[
        { label: 'Phone', field: 'phone' },
        { label: 'Amount', field: 'amount', format: 'currency' },
        { label: 'Comment', field: 'comment' },
      ]"
    />
  `,
})
export class Fields {
  protected readonly payCodes: SelectOption<string>[] = [
    { value: 'REG', text: 'Regular', group: 'Hours' },
    { value: 'OT', text: 'Overtime', group: 'Hours' },
    { value: 'HOL', text: 'Holiday', group: 'Hours', disabled: true },
    { value: 'BON', text: 'Bonus', group: 'Amounts' },
    { value: 'COM', text: 'Commission', group: 'Amounts' },
  ];
  protected readonly statuses = ['Active', 'Leave', 'Seasonal', 'Terminated'].map((text) => ({
    value: text[0],
    text,
  }));
  protected readonly orders = [
    { id: 'name', text: 'Name' },
    { id: 'day', text: 'Start Date' },
  ];
  protected readonly employees = signal<SelectOption<string>[] | undefined>(undefined);

  protected readonly line = signal({
    isEdited: false,
    code: '',
    email: '',
    phone: '212-555-0100',
    ssn: '',
    zip: '',
    amount: 1234.5 as number | null,
    percentage: null as number | null,
    rate: null as number | null,
    start: { year: 2026, month: 3, day: 7 } as NgbDateStruct | null,
    end: null as NgbDateStruct | null,
    payCode: 'REG' as string | null,
    employee: null as string | null,
    statuses: ['A', 'L'],
    hasDetails: null as boolean | null,
    details: '',
    comment: '',
  });
  protected readonly form = form(this.line, (line) => {
    required(line.code);
    disabled(line.code, { when: ({ valueOf }) => valueOf(line.isEdited) && 'A saved code stays.' });
    email(line.email);
    min(line.percentage, 0);
    max(line.percentage, 100);
    required(line.end);
    days(line.end, { first: ({ valueOf }) => valueOf(line.start) });
    disabled(line.payCode, { when: ({ valueOf }) => valueOf(line.isEdited) });
    required(line.employee);
    required(line.hasDetails);
    disabled(line.details, { when: ({ valueOf }) => !valueOf(line.hasDetails) });
  });

  constructor() {
    // As a list that comes after the form.
    setTimeout(() =>
      this.employees.set(
        Array.from({ length: 3000 }, (_, index) => {
          const value = String(index + 1).padStart(5, '0');
          return { value, text: `Employee ${value}` };
        }),
      ),
    );
  }
}
