/*
 * Determines the one payroll batch that a report is about. Normally the user picks a year, which
 * makes the resource load the batches of that year, and then one of these. When payroll approval
 * hands the batch over, its number comes from the query, no list is requested and the control
 * shows it read-only. The year drives the rest: changing it reloads the batches and resets the
 * batch number, and the value joins the number with the details found in the list.
 */
import {
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  signal,
  type Signal,
} from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { map } from 'rxjs';
import { allFilled, type Sparse } from '../../../core/back-office/filled';
import { ReportYears } from '../../../core/dates/report-years';
import type { ClientCodes } from '../../../core/lookups/client-codes';
import { ClientAvailableCodesService } from '../../../core/lookups/client-available-codes-service';
import { DisplayAlertMessageService } from '../../../core/messages/display-alert-message-service';
import { TextField } from '../../../core/ui/field/text-field';
import { codeOptions } from '../../../core/ui/select-box/options';
import { SelectBox, type SelectOption } from '../../../core/ui/select-box/select-box';
import { joined } from '../../../core/ui/text/texts';
import { ClientBatchesByYearsService } from '../../data/payroll-reports';
import { codeLists, listReader } from './code-lists';
import { ReportFilter } from './report-filter';
import { ReportEntry } from '../report-entry';

const noBatch = {
  BatchNumber: '',
  /** Pay date, "MM/DD/YYYY"; payroll approval tells the number only. */
  BatchDate: '',
  BatchDescription: '',
};
export type Batch = typeof noBatch;

const noBatches = 'No Batches Available';

interface YearAndBatchSettings {
  /** Where the report reads the years together with lists of its own. */
  codes?: Signal<Sparse<ClientCodes> | undefined>;
  includeVoids?: boolean;
}

/** The usual lines of a chosen batch in an export. */
export function batchLines(batch: Batch & { yearDescription: string }): string {
  return (
    `Year: ${batch.yearDescription}   Batch: ${batch.BatchNumber}\n` +
    `Pay Date: ${batch.BatchDate}  Batch Description: ${batch.BatchDescription}\n`
  );
}

/** One payroll batch: chosen by its year, or handed over by payroll approval. */
export class YearAndBatch extends ReportFilter<Batch & { yearDescription: string }> {
  /**
   * Must be declared before isHandedOver and year, which read it while they are initialized.
   */
  private readonly entry = new ReportEntry();
  private readonly reportYears = inject(ReportYears);
  private readonly clientBatchesByYearsService = inject(ClientBatchesByYearsService);

  private readonly message = inject(DisplayAlertMessageService);
  private readonly readLists = listReader();
  private readonly includeVoids: boolean;

  readonly control = YearAndBatchControl;
  readonly isHandedOver = this.entry.isPayrollApproval;

  private readonly codes: Signal<Sparse<ClientCodes> | undefined>;
  readonly years = computed(() =>
    this.reportYears.getUpdateReportYears(this.codes()?.availableClientYears ?? []),
  );
  readonly year = signal(this.entry.query.get('batchYear') ?? '');

  private readonly reply = rxResource({
    // An undefined parameter keeps the resource idle: no request goes out for a batch handed over,
    // nor before a year is chosen.
    params: () => (this.isHandedOver ? undefined : this.year() || undefined),
    stream: ({ params: batchYear }) =>
      this.readLists(
        this.clientBatchesByYearsService.getBatchesByYear<{ clientBatchesByYear: Batch[] }>({
          batchYear,
          includeVoids: this.includeVoids,
        }),
      ).pipe(map((lists) => lists && allFilled(lists.clientBatchesByYear, noBatch))),
  });
  /**
   * Tells a loaded but empty list from one that is still on its way or has failed; batches() is
   * empty in all these cases.
   */
  readonly hasBatchList = computed(() => this.reply.hasValue());
  readonly batches = computed(() => (this.reply.hasValue() ? this.reply.value() : []));
  /**
   * Every change of the year drops the chosen number, so a batch of the former year can't stay
   * behind. Setting the same year again changes no signal and keeps it.
   */
  readonly batchNumber = linkedSignal({
    source: this.year,
    computation: () => (this.isHandedOver ? (this.entry.query.get('batchId') ?? '') : ''),
  });

  /**
   * The order of the spreads matters: blanks first, then the number, then the batch from the list
   * if it is there. A handed-over batch 123 has no list, so it comes out with its number and an
   * empty date and description.
   */
  readonly value = computed(() => ({
    ...noBatch,
    BatchNumber: this.batchNumber(),
    ...this.batches().find(({ BatchNumber }) => BatchNumber === this.batchNumber()),
    yearDescription: this.years().find(({ year }) => year === this.year())?.yearDescription ?? '',
  }));

  /**
   * The fields above read includeVoids and codes only when a signal or request is evaluated, so it
   * is enough to assign them here.
   */
  constructor({ codes, includeVoids = true }: YearAndBatchSettings = {}) {
    super();
    this.includeVoids = includeVoids;
    // The client's year lists are read only if the report gives no codes of its own and no batch
    // was handed over. This may inject, so the filter has to be created in an injection context.
    this.codes =
      codes ??
      (this.isHandedOver
        ? signal({})
        : codeLists(inject(ClientAvailableCodesService).getClientYears));
  }

  /** The same year again asks again for batches that couldn't be had. */
  chooseYear(year: string): void {
    this.message.resetGlobalMessage();
    // A new year starts its request through the resource's parameters, but the same year changes
    // nothing there and needs an explicit reload. The test has to come before the year is set,
    // while year() is still the former one.
    if (year === this.year() && !this.batches().length) this.reply.reload();
    this.year.set(year);
    this.chosen();
  }

  chooseBatch(batchNumber: string): void {
    this.batchNumber.set(batchNumber);
    this.chosen();
  }

  /**
   * The batch number follows by itself, and the batch list is dropped. Unlike chooseYear(), this
   * doesn't count as a choice, so no onChoice action runs.
   */
  clear(): void {
    this.year.set('');
  }

  override isChoosable(): boolean {
    return !this.isHandedOver;
  }

  override isComplete(): boolean {
    return !!this.batchNumber();
  }

  override lack(): string | undefined {
    // Looks at the list the user has to choose from next: the years at first, then the batches of
    // the chosen year.
    const choices = this.year() ? this.batches() : this.years();
    return choices.length ? undefined : noBatches;
  }

  override emptyField(): string {
    return this.year() ? 'Batch' : 'Year';
  }
}

@Component({
  selector: 'app-year-and-batch-control',
  imports: [SelectBox, TextField],
  template: `
    @let filter = this.filter();
    @if (filter.isHandedOver) {
      <app-text-field label="Batch" readonly [value]="filter.batchNumber()" />
    } @else {
      <app-select-box
        label="Year"
        placeholder="Select Year"
        [options]="years()"
        [value]="filter.year()"
        (picked)="filter.chooseYear($event)"
      />
      <app-select-box
        class="batch"
        label="Batch"
        placeholder="Select Batch"
        [options]="batches()"
        [disabled]="!filter.year()"
        [value]="filter.batchNumber()"
        (picked)="filter.chooseBatch($event)"
      />
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: inherit;
      width: var(--filter-width, auto);
      max-width: 100%;
    }
    app-select-box,
    app-text-field {
      width: var(--filter-width, 9.5rem);
    }
    .batch {
      width: var(--filter-width, 22rem);
      max-width: 100%;
    }
  `,
})
export class YearAndBatchControl {
  readonly filter = input.required<YearAndBatch>();

  protected readonly years = computed(() =>
    codeOptions(this.filter().years(), 'year', 'yearDescription'),
  );
  protected readonly batches = computed((): SelectOption<string>[] => {
    const batches = this.filter().batches();
    // Only a loaded list may say that there are no batches; until then the box has no options. The
    // entry is disabled, so "none" can't be picked as a batch number.
    if (!batches.length && this.filter().hasBatchList()) {
      return [{ value: 'none', text: noBatches, disabled: true }];
    }
    return batches.map(({ BatchNumber, BatchDate, BatchDescription }) => ({
      value: BatchNumber,
      text: joined(' ', BatchNumber, BatchDate, BatchDescription),
    }));
  });
}
