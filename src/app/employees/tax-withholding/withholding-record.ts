/*
 * Shows a withholding that its parent hands in, without any request of its own. The year in the
 * federal record and the parent's list of states decide which labelled fields each record gets,
 * and computed signals redo this whenever an input changes.
 */
import { Component, computed, input } from '@angular/core';
import { RecordFields } from '../../core/ui/field/record-fields';
import { federalFields, stateFields, type Withholding, type WithholdingTexts } from './withholding';

/** The federal and the state withholding of an employee, with the fields of the W-4 that was filed. */
@Component({
  selector: 'app-withholding-record',
  imports: [RecordFields],
  template: `
    @if (texts().federalTitle; as title) {
      <h2 class="h5">{{ title }}</h2>
    }
    <app-record-fields [record]="federal()" [fields]="federalFields()" />
    @if (texts().statesTitle; as title) {
      <hr />
      <h2 class="h5">{{ title }}</h2>
    }
    <div class="row row-cols-1 row-cols-lg-2 g-3 mt-0">
      @for (state of states(); track $index) {
        <section>
          <div class="card card-body h-100">
            <h3 class="h6">{{ texts().stateTitle }} {{ $index + 1 }}</h3>
            <app-record-fields [record]="state.record" [fields]="state.fields" />
          </div>
        </section>
      }
    </div>
  `,
})
export class WithholdingRecord {
  readonly withholding = input.required<Withholding>();
  /** The names of the states that take the W-4 of 2020. */
  readonly states2020 = input.required<readonly string[]>();
  /**
   * An empty federalTitle or statesTitle removes its heading, and for the states the rule above it
   * too.
   */
  readonly texts = input.required<WithholdingTexts>();

  /**
   * Works on a copy, so the parent's record stays as it was. Code 'S' with description 'Single'
   * reads 'S - Single'.
   */
  protected readonly federal = computed(() => {
    const federal = this.withholding().federalTax?.[0];
    if (!federal) return undefined;
    const { fedFilingStatusCode: code, fedFilingStatusDescription: description } = federal;
    return { ...federal, fedFilingStatusDescription: `${code} - ${description}` };
  });
  /**
   * Without a federal record the year is missing, which counts as a form from before 2020.
   */
  protected readonly federalFields = computed(() =>
    federalFields(this.federal(), this.texts().federal),
  );
  /**
   * A missing list of states gives no cards. Names are compared exactly, capitals included.
   */
  protected readonly states = computed(() =>
    (this.withholding().stateTax ?? []).map((record) => ({
      record,
      fields: stateFields(record, this.states2020(), this.texts().state),
    })),
  );
}
