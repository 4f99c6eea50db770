/*
 * Adds a pay code override or changes the rate of one. A new override picks its code from the
 * record's options, while an opened one offers just its own code and keeps that field disabled.
 * Saving sends the code and the rate together with the index of the line, which tells a change
 * from an addition. The multiplier is shown for reading and isn't sent.
 */
import { Component, computed, inject } from '@angular/core';
import { disabled, form, FormField, min, required } from '@angular/forms/signals';
import type { Sparse } from '../../../core/back-office/filled';
import { NumberField } from '../../../core/ui/field/number-field';
import { ReadOnlyField } from '../../../core/ui/field/read-only-field';
import { codeAndTextOptions } from '../../../core/ui/select-box/options';
import { SelectBox, type SelectOption } from '../../../core/ui/select-box/select-box';
import { LineForm, LineFormDialog } from '../../change-dialog/line-form';
import type { LineRecord } from '../../change-dialog/list';
import { PayCodeService } from './pay-code-service';

/** A line as it comes. */
export type Override = Sparse<{
  payCodeIndex: string;
  payCode: string;
  payCodeDescription: string;
  /**
   * Null where there is no rate; PayCodeOverrides turns a rate of 0 into null before the line gets
   * here.
   */
  payRate: number | null;
  multiplier: number | string;
  /** The rate times the multiplier; the back office works it out. */
  actualPayRate: number | string;
}>;

interface OverrideRecord extends LineRecord<Override> {
  codes: SelectOption<string>[];
}

@Component({
  selector: 'app-pay-code-form',
  imports: [FormField, LineFormDialog, NumberField, ReadOnlyField, SelectBox],
  template: `
    <app-line-form item="Pay Code" [closeAfter]="0" [of]="this" [form]="form" [save]="save">
      <app-select-box
        label="Description"
        placeholder="Select Pay Code"
        [options]="codes()"
        [formField]="form.code"
      />
      <app-number-field
        label="Pay Rate"
        unit="per hour"
        placeholder="Enter Pay Rate"
        [formField]="form.rate"
      />
      @if (line(); as line) {
        <app-read-only-field label="Multiplier">{{ line.multiplier }}</app-read-only-field>
      }
    </app-line-form>
  `,
})
export class PayCodeForm extends LineForm<Override, OverrideRecord> {
  private readonly service = inject(PayCodeService);

  /**
   * An opened override brings its own option, so its code can be shown even when the record's
   * options don't include it.
   */
  protected readonly codes = computed(() => {
    const line = this.opened();
    const own = codeAndTextOptions(line && [line], 'payCode', 'payCodeDescription');
    return own.length ? own : this.record().codes;
  });

  protected readonly form = form(
    this.draft((line) => ({ code: line?.payCode ?? null, rate: line?.payRate ?? null }), {
      // Names the pay code as what identifies an override, so a line that somebody else has added
      // for the same code can be found.
      code: ({ code }) => code,
    }),
    (override) => {
      required(override.code);
      // Changing the code would turn the override into one for other pay. A disabled field keeps
      // its value, so save still sends the code.
      disabled(override.code, { when: () => !!this.opened()?.payCode });
      required(override.rate);
      // Zero itself passes; -5 doesn't.
      min(override.rate, 0);
    },
  );

  /**
   * A line that is already stored sends its index, such as '1', and a new one sends an empty
   * index. The checksum belongs to the whole record, not to the single line.
   */
  protected readonly save = () => {
    const { employeeId, clientId, recordChecksum } = this.keys();
    const { code, rate } = this.form().value();
    return this.service.setEmployeePaycodeOverrides({
      employeeId,
      clientId,
      recordChecksum,
      overrideLineItems: [
        { payRate: rate, payCode: code, payCodeIndex: this.line()?.payCodeIndex ?? '' },
      ],
    });
  };
}
