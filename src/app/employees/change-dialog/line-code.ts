import { afterNextRender, Component, computed, inject, Injector, input } from '@angular/core';
import { FormField, type FieldTree } from '@angular/forms/signals';
import { ReadOnlyField } from '../../core/ui/field/read-only-field';
import { SelectBox, type SelectOption } from '../../core/ui/select-box/select-box';

/** A form with such a code, whatever else it has. */
interface CodeFirst {
  (): { focusBoundControl(): void };
  readonly code: FieldTree<string | null>;
}

/**
 * The code of a line, which is chosen first and then stays. The other fields wait for it:
 *
 *     <app-line-code label="Loan Type" codeLabel="Loan Code" [options]="codes()" [form]="form" />
 *     @if (form.code().value()) { … }
 */
@Component({
  selector: 'app-line-code',
  imports: [FormField, ReadOnlyField, SelectBox],
  template: `
    @if (form().code().value(); as code) {
      <div class="vstack gap-3">
        <app-read-only-field [label]="label()">{{ name() }}</app-read-only-field>
        <app-read-only-field [label]="codeLabel()">{{ code }}</app-read-only-field>
      </div>
    } @else {
      <app-select-box
        leadsFirst
        [label]="label()"
        [options]="options()"
        [formField]="form().code"
        (picked)="goOn()"
      />
    }
  `,
})
export class LineCode {
  readonly label = input.required<string>();
  readonly codeLabel = input.required<string>();
  readonly options = input.required<readonly SelectOption<string>[]>();
  readonly form = input.required<CodeFirst>();

  private readonly injector = inject(Injector);
  protected readonly name = computed(
    () => this.options().find(({ value }) => value === this.form().code().value())?.text,
  );

  protected goOn(): void {
    afterNextRender(() => this.form()().focusBoundControl(), { injector: this.injector });
  }
}
