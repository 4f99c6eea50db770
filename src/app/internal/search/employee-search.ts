/*
 * Lets staff describe an employee by ID, by SSN or by two other fields, and emits the filters once
 * they make a valid search. All input lives in one signal that the form writes to; the locks, the
 * fault shown under the fields and the submit button all follow from it. The fault is both the
 * message and the gate: while it is not empty, nothing is emitted.
 */
import { Component, computed, inject, output, signal } from '@angular/core';
import { disabled, form, FormField } from '@angular/forms/signals';
import { DateFormatter } from '../../core/dates/date-formatter';
import { Card } from '../../core/ui/card/card';
import { DateField } from '../../core/ui/date-field/date-field';
import { TextField } from '../../core/ui/field/text-field';
import type { EmployeeFilters } from '../i-employee-service';
import { badLast4ssn, checkInternalEmployeeSearchFields, noFields } from './employee-fields';

@Component({
  selector: 'app-employee-search',
  imports: [Card, DateField, FormField, TextField],
  template: `
    <form novalidate (submit)="$event.preventDefault(); search()">
      <app-card heading="Find Employees in ESW">
        <div class="row g-3">
          <app-text-field class="col-sm-6" label="Employee ID" [formField]="form.employeeId" />
          <app-text-field
            class="col-sm-6"
            label="or Social Security Number"
            [formField]="form.ssn"
          />
        </div>
        <fieldset class="mt-4">
          <legend class="h3">or: Two Fields Required</legend>
          <div class="row g-3">
            <app-text-field class="col-sm-6" label="First Name" [formField]="form.two.firstName" />
            <app-text-field class="col-sm-6" label="Last Name" [formField]="form.two.lastName" />
            <app-date-field
              class="col-sm-6"
              label="Date of Birth"
              [formField]="form.two.dateOfBirth"
            />
            <app-text-field
              class="col-sm-6"
              label="Last 4 of SSN"
              mask="digits"
              [formField]="form.two.last4ssn"
            />
            <app-text-field class="col-sm-6" label="Client ID" [formField]="form.two.clientId" />
          </div>
        </fieldset>
        <p class="text-body-secondary mt-3 mb-0" role="status">{{ fault() }}</p>
        <button cardButton type="submit" class="btn btn-primary" [disabled]="!!fault()">
          Submit
        </button>
      </app-card>
    </form>
  `,
})
export class EmployeeSearch {
  readonly searched = output<EmployeeFilters>();

  private readonly dates = inject(DateFormatter);
  private readonly fields = signal(noFields);

  /** Each way of searching locks the others. */
  protected readonly form = form(this.fields, ({ employeeId, ssn, two }) => {
    // Read inside the `when` functions, so the locks follow the signal as the user types. An ID of
    // "7" locks the SSN and the whole group; clearing it opens both again.
    const isNamed = () => Object.values(this.fields().two).some(Boolean);
    disabled(employeeId, { when: () => !!this.fields().ssn || isNamed() });
    disabled(ssn, { when: () => !!this.fields().employeeId || isNamed() });
    // Locks the group as a whole, so its five fields need no rules of their own. They don't lock
    // each other, as two of them have to be filled together.
    disabled(two, { when: () => !!this.fields().employeeId || !!this.fields().ssn });
  });

  /** Why there is nothing to search for yet. */
  protected readonly fault = computed(() => {
    // What can't be read is in no field yet.
    const { last4ssn, dateOfBirth } = this.form.two;
    // Has to come before the general check. With a first name and an unreadable birthday only one
    // field holds a value, so that check would ask for two fields and hide the real reason.
    if (last4ssn().invalid()) return badLast4ssn;
    if (dateOfBirth().invalid()) return 'Please enter a valid date of birth.';
    return checkInternalEmployeeSearchFields(this.fields());
  });

  protected search(): void {
    // Keeps the rule here too, so that it doesn't hang on the disabled state of the button alone.
    if (this.fault()) return;
    const { employeeId, ssn, two } = this.fields();
    // Renames the fields to what the back office request expects. As the locks allow one way at a
    // time, a search by ID "7" carries an empty SSN and empty names.
    this.searched.emit({
      filterEmployeeId: employeeId,
      filterSSN: ssn,
      filterFirstName: two.firstName,
      filterLastName: two.lastName,
      filterBirthDate: this.dates.format(two.dateOfBirth),
      filterSSN4: two.last4ssn,
      clientId: two.clientId,
    });
  }
}
