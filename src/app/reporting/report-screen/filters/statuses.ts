/*
 * Lets the user pick several employee statuses and gives the report both the codes to send and the
 * names that exports write. The control passes the picked codes to choose(), which stores them and
 * tells the base class whether the shown rows must go. The rest is computed from these codes and
 * the options, which are undefined until the lists are there.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { ClientAvailableCodesService } from '../../../core/lookups/client-available-codes-service';
import { codeOptions } from '../../../core/ui/select-box/options';
import { SelectBox } from '../../../core/ui/select-box/select-box';
import type { StatusList } from '../../data/report-data';
import { codeLists } from './code-lists';
import { nothingToChoose, ReportFilter } from './report-filter';

/** Employees of these statuses. Rows of a narrower choice stay in view once all are chosen. */
export class Statuses extends ReportFilter<{ sent: StatusList; names: string }> {
  private readonly lists = codeLists(inject(ClientAvailableCodesService).getClientEmployeeStatus);

  readonly control = StatusesControl;
  readonly label = 'Employee Status';
  readonly options = computed(() => {
    const lists = this.lists();
    return lists && codeOptions(lists.availableStatusCodes, 'statusCode', 'statusDescription');
  });
  readonly codes = signal<string[]>([]);
  /**
   * The names follow the order of the options, not of the picks. The control's summary compares
   * them with "ALL", so that word must stay the same in both places.
   */
  readonly value = computed(() => ({
    sent: this.codes().map((status) => ({ status })),
    /** As exports write them. */
    names: this.hasAll()
      ? 'ALL'
      : (this.options() ?? [])
          .filter(({ value }) => this.codes().includes(value))
          .map(({ text }) => text)
          .join(','),
  }));

  constructor(private readonly isRequired = true) {
    super();
  }

  choose(codes: string[]): void {
    this.codes.set(codes);
    // Decides this without regard to clearing(): 2 of 3 statuses, or none, empty the report, and 3
    // of 3 keep it. The codes must be set first, since hasAll() reads them.
    this.chosen(!this.hasAll());
  }

  override isComplete(): boolean {
    return !this.isRequired || !!this.codes().length;
  }

  override lack(): string | undefined {
    return this.options()?.length ? undefined : nothingToChoose;
  }

  override emptyField(): string {
    return this.label;
  }

  /**
   * Compares only the counts, so it relies on distinct codes taken from the options. Without the
   * first test, no choice from an empty list would pass as all.
   */
  private hasAll(): boolean {
    return !!this.codes().length && this.codes().length === this.options()?.length;
  }
}

@Component({
  selector: 'app-statuses-control',
  imports: [SelectBox],
  template: `
    <app-select-box
      [label]="filter().label"
      placeholder="Select status"
      allText="All"
      multiple
      [options]="filter().options()"
      [summary]="filter().value().names === 'ALL' ? 'All' : ''"
      [value]="filter().codes()"
      (valueChange)="filter().choose($event)"
    />
  `,
  styles: `
    :host {
      width: var(--filter-width, 16rem);
    }
  `,
})
export class StatusesControl {
  readonly filter = input.required<Statuses>();
}
