import { Component, computed, inject, input } from '@angular/core';
import { cellText } from '../data-grid/cell-text';
import type { GridFormat } from '../data-grid/column';
import { SAY } from '../words';

/** One labelled value of a record. */
export interface RecordField<Row> {
  label: string;
  field: keyof Row & string;
  format?: GridFormat;
  /** Left out when false. */
  visible?: boolean;
  /** Begins a new line, but for phones, where there is no room to leave. */
  startsLine?: boolean;
}

/** Records may come with gaps. */
type Shown<Row> = { [Name in keyof Row]?: unknown };

/**
 * A record to read: each value below its label, beside each other as far as there is room. Long texts
 * wrap.
 *
 * ```html
 * <app-record-fields [record]="plan" [fields]="[{ label: 'Plan Type', field: 'planType' }]" />
 * ```
 */
@Component({
  selector: 'app-record-fields',
  template: `
    <dl>
      @for (line of lines(); track $index) {
        <div [class.starts-line]="line.startsLine" [class.address]="line.text?.includes('@')">
          <dt>{{ line.label }}</dt>
          <dd>{{ line.text || '–' }}</dd>
        </div>
      }
    </dl>
  `,
  host: { class: 'd-block' },
  styles: `
    :host {
      container-type: inline-size;
    }

    dl {
      display: grid;
      /* Two values stand beside each other even on a phone. */
      grid-template-columns: repeat(auto-fill, minmax(min(45%, 16rem), 1fr));
      gap: 0.75rem 1rem;
      margin: 0;
    }

    /* Half the width of a phone would break it. */
    .address {
      grid-column: 1 / -1;
    }

    @container (min-width: 36rem) {
      .address {
        grid-column: auto;
      }

      .starts-line {
        grid-column-start: 1;
      }
    }

    dt {
      color: var(--bs-secondary-color);
      font-weight: 400;
      font-size: 0.8125rem;
    }

    dd {
      margin: 0;
      overflow-wrap: anywhere;
      white-space: pre-line;
    }
  `,
})
export class RecordFields<Row> {
  /** Without one, the labels stand alone. */
  readonly record = input.required<Shown<Row> | undefined>();
  readonly fields = input.required<readonly RecordField<Row>[]>();

  private readonly say = inject(SAY);
  protected readonly lines = computed(() => {
    const record = this.record();
    return this.fields()
      .filter(({ visible }) => visible !== false)
      .map((field) => ({
        label: this.say(field.label),
        text: record && cellText<Shown<Row>>(field, record),
        startsLine: field.startsLine,
      }));
  });
}
