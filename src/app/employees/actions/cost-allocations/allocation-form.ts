/*
 * Adds or edits one line that assigns a percentage of the cost to up to five codes. The form
 * starts from the given line, or blank without one, and needs at least one code and a percentage.
 * Saving calls no service: it lays the entries over the line and returns the result in an
 * observable that emits at once.
 */
import { Component, computed, input, linkedSignal } from '@angular/core';
import { form, FormField, max, min, required, validate } from '@angular/forms/signals';
import { of } from 'rxjs';
import type { Sparse } from '../../../core/back-office/filled';
import { AlertBox } from '../../../core/messages/alert-box';
import { readMoney } from '../../../core/money/money';
import { FormDialog } from '../../../core/ui/dialog/form-dialog';
import { NumberField } from '../../../core/ui/field/number-field';
import { withOwn } from '../../../core/ui/select-box/options';
import { SelectBox, type SelectOption } from '../../../core/ui/select-box/select-box';

/**
 * Each name serves as form field, as key of the options and as prefix of the line's properties,
 * such as jobCode and jobDescription. The three must stay in step.
 */
export type Cost = 'location' | 'division' | 'department' | 'project' | 'job';

/** A line as it comes, or as it is entered. */
export type Allocation = Sparse<
  Record<`${Cost}Code` | `${Cost}Description`, string> & {
    /** In percent. */
    allocationPercentage: number;
  }
>;

const costs: { name: Cost; label: string }[] = [
  { name: 'location', label: 'Location' },
  { name: 'division', label: 'Division' },
  { name: 'department', label: 'Department' },
  { name: 'project', label: 'Project' },
  { name: 'job', label: 'Job Code' },
];

/** Closes with the line: the dialog below sends the list as a whole. */
@Component({
  selector: 'app-allocation-form',
  imports: [AlertBox, FormDialog, FormField, NumberField, SelectBox],
  template: `
    <app-form-dialog
      saveText="Submit"
      [title]="title()"
      [form]="form"
      [record]="null"
      [save]="save"
    >
      @for (cost of costs; track cost.name) {
        <app-select-box
          placeholder="Select..."
          [label]="cost.label"
          [options]="optionsOf(cost.name)"
          [formField]="form[cost.name]"
        />
      }
      <app-number-field label="Percent" unit="%" [formField]="form.percentage" />
      @if (!hasCode()) {
        <app-alert-box type="info" text="Choose at least one code that bears the cost." />
      }
    </app-form-dialog>
  `,
})
export class AllocationForm {
  /**
   * Without a line the form adds a new one.
   */
  readonly line = input<Allocation>();
  readonly options = input.required<Record<Cost, readonly SelectOption<string>[]>>();

  protected readonly costs = costs;
  protected readonly title = computed(
    () => `${this.line() ? 'Edit' : 'Add'} Cost Allocation Defaults`,
  );

  /**
   * The line's own code and description go along, so that a code missing from the list can still
   * be shown.
   */
  protected optionsOf(name: Cost): readonly SelectOption<string>[] {
    const line = this.line();
    return withOwn(this.options()[name], line?.[`${name}Code`], line?.[`${name}Description`]);
  }

  /**
   * The linked signal can be written by the form, yet starts over from the line when that input
   * changes.
   */
  protected readonly form = form(
    linkedSignal(() => {
      const line = this.line();
      return {
        location: line?.locationCode ?? null,
        division: line?.divisionCode ?? null,
        department: line?.departmentCode ?? null,
        project: line?.projectCode ?? null,
        job: line?.jobCode ?? null,
        percentage: readMoney(line?.allocationPercentage),
      };
    }),
    (allocation) => {
      // Applies to the form as a whole, as no single code is required. The error has no text; the
      // template explains it in a box.
      validate(allocation, () => (this.hasCode() ? undefined : { kind: 'required' }));
      required(allocation.percentage);
      min(allocation.percentage, 0.01);
      max(allocation.percentage, 100);
    },
  );
  /**
   * Reads the form declared above, while the rule in that form reads this signal. That works
   * because the rule is evaluated only later, when both exist.
   */
  protected readonly hasCode = computed(() => costs.some(({ name }) => this.form[name]().value()));

  protected readonly save = () => {
    const line = this.line();
    const entries = this.form().value();
    // When editing, only codes the user has touched are rewritten. Changing just the percentage
    // from 50 to 60 leaves the codes and descriptions as they came; a new line gets all five.
    const entered = costs.filter(({ name }) => !line || this.form[name]().dirty());
    const codes = entered.flatMap(({ name }) => {
      const code = entries[name] ?? undefined;
      // Testing `value` first keeps a blank option from lending its text as a description. A
      // cleared code thus ends up undefined, with a blank description.
      const chosen = this.optionsOf(name).find(({ value }) => value && value === code);
      return [
        [`${name}Code`, code],
        [`${name}Description`, chosen?.text ?? ''],
      ];
    });
    // The order matters: the rewritten codes must follow the line to replace its old ones, and a
    // cleared code overrides with undefined.
    return of({
      ...line,
      ...Object.fromEntries(codes),
      allocationPercentage: entries.percentage!,
    });
  };
}
