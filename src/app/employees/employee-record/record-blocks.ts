import { Component, computed, inject, input } from '@angular/core';
import type { Sparse } from '../../core/back-office/filled';
import { AuthService } from '../../core/session/auth-service';
import { RecordFields } from '../../core/ui/field/record-fields';

/** A record as the back office sends it: all values are texts. */
export type SentRecord = Sparse<Record<string, string>>;

/** Lists of records by name. */
export type RecordReply = Partial<Record<string, SentRecord[]>>;

/** Fields that stand in one line where there is room: the caption of each, by its name. */
export type FieldLine = Partial<Record<string, string>>;

/** Some fields of records that are alike, each record below the one before. */
export interface RecordBlock {
  heading?: string;
  records: readonly SentRecord[] | undefined;
  /** A function where they depend on the record. */
  lines: readonly FieldLine[] | ((record: SentRecord) => readonly FieldLine[]);
}

/** Finds the blocks in a reply. */
export type ReadBlocks = (reply: RecordReply, shown: ShownFields) => RecordBlock[];

/** What decides on the fields besides the record itself. */
interface ShownFields {
  showsPay: boolean;
  /** The states that take the W-4 of 2020. */
  states2020: readonly string[];
}

/**
 * A long record to read, a card for each part.
 *
 * ```html
 * <app-record-blocks [reply]="reply" [blocks]="addressBlocks" />
 * ```
 */
@Component({
  selector: 'app-record-blocks',
  imports: [RecordFields],
  template: `
    @for (block of shown(); track $index) {
      <section class="card card-body">
        @if (block.heading) {
          <h3 class="h6">{{ block.heading }}</h3>
        }
        @for (record of block.records; track $index) {
          <app-record-fields [record]="record.record" [fields]="record.fields" />
        } @empty {
          <p class="text-body-secondary mb-0">No data</p>
        }
      </section>
    }
  `,
  styles: `
    app-record-fields + app-record-fields {
      margin-top: 1.5rem;
    }
  `,
  host: { class: 'vstack gap-3' },
})
export class RecordBlocks {
  readonly reply = input.required<RecordReply>();
  readonly blocks = input.required<ReadBlocks>();
  /** Absent while they aren't known. */
  readonly states2020 = input<readonly string[]>();

  private readonly showsPay = inject(AuthService).getShowPayRate();
  private readonly read = computed(() =>
    this.blocks()(this.reply(), {
      showsPay: this.showsPay,
      states2020: this.states2020() ?? [],
    }),
  );
  protected readonly shown = computed(() =>
    this.read().map(({ heading, records = [], lines }) => ({
      heading,
      records: records.map((record) => ({
        record,
        fields: (typeof lines === 'function' ? lines(record) : lines).flatMap(fieldsOf),
      })),
    })),
  );
}

function fieldsOf(line: FieldLine) {
  return Object.entries(line).map(([field, label = ''], index) => ({
    field,
    label,
    startsLine: !index,
  }));
}
