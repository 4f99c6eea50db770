/*
 * A dialog form that adds or edits one employee's health plan amount and number of months. The
 * entry held by the base class becomes a draft through changeable, the schema checks that draft,
 * and send turns it into the request. The base class ConsiderationForm supplies entry, stored,
 * reply, save and version, so what is written here is just what differs for this kind of entry.
 */
import { Component, inject } from '@angular/core';
import { form, FormField, max, min, required, validate } from '@angular/forms/signals';
import { draftOf } from '../../core/back-office/draft';
import { readMoney } from '../../core/money/money';
import { FormDialog } from '../../core/ui/dialog/form-dialog';
import { cents } from '../../core/ui/field/cents';
import { NumberField } from '../../core/ui/field/number-field';
import { ReadOnlyField } from '../../core/ui/field/read-only-field';
import {
  ClientYearEndEmployerHealthCoverageService,
  type HealthCoverage,
} from '../client-year-end-employer-health-coverage-service';
import { ConsiderationForm, EntryEmployee } from './consideration-form';

@Component({
  selector: 'app-health-coverage-form',
  imports: [EntryEmployee, FormDialog, FormField, NumberField, ReadOnlyField],
  template: `
    <app-form-dialog
      [title]="(entry() ? 'Edit' : 'Add') + ' - Employer Sponsored Health Plan'"
      [form]="form"
      [record]="reply()"
      [save]="save"
      [isNew]="!entry()"
    >
      <app-entry-employee [of]="this" [field]="form.employeeId" />
      <app-read-only-field label="W-2 Class Medical Only">MED</app-read-only-field>
      <app-number-field
        label="Benefit Amount"
        placeholder="Enter Benefit Amount"
        unit="$"
        [formField]="form.amount"
      />
      <app-number-field
        label="Number of Months with Benefits"
        placeholder="Enter Number of Benefit Months"
        [formField]="form.months"
      />
    </app-form-dialog>
  `,
})
export class HealthCoverageForm extends ConsiderationForm<HealthCoverage> {
  private readonly service = inject(ClientYearEndEmployerHealthCoverageService);

  /**
   * Passed to draftOf without its object, so it must not use `this`. With no entry, the employee
   * id starts as null.
   */
  protected changeable(entry: HealthCoverage | undefined) {
    return {
      employeeId: entry?.employeeId ?? null,
      amount: readMoney(entry?.benefitAmount),
      months: readMoney(entry?.numberOfBenefitMonths),
    };
  }

  protected readonly form = form(draftOf(this.stored, this.changeable), (entry) => {
    // An employee has to be chosen just for a new entry; an existing one already belongs to
    // somebody.
    required(entry.employeeId, { when: () => !this.entry() });
    required(entry.amount);
    min(entry.amount, 0);
    cents(entry.amount);
    required(entry.months);
    min(entry.months, 0);
    max(entry.months, 12);
    // An empty field counts as 0 here, so that required alone reports it. With the limits above, 0
    // to 12 pass, while 2.5 lies within them and is refused here.
    validate(entry.months, ({ value }) =>
      Number.isInteger(value() ?? 0)
        ? undefined
        : { kind: 'whole', message: 'Please enter whole months.' },
    );
  });

  /**
   * The assertions on amount and months rely on the required rules having passed. A new entry has
   * no hcIndex yet and is sent with an empty one, an edited one keeps its own.
   */
  protected send() {
    const { employeeId, amount, months } = this.form().value();
    return this.service.updateEmployerHealthCoverage({
      ...this.version()(),
      employeeId: employeeId!,
      numberOfBenefitMonths: months!,
      hcIndex: this.entry()?.hcIndex ?? '',
      benefitAmount: amount!,
    });
  }
}
