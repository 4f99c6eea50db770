import { computed, signal } from '@angular/core';
import type { ReportFilter } from './filters/report-filter';

/** Says when a report can be run: all is chosen that it needs, and something since the last run. */
export class RunGate {
  private readonly choices = computed(() =>
    this.filters().reduce((sum, { choices }) => sum + choices(), 0),
  );
  private readonly seen = signal(0);

  readonly hasNewChoices = computed(() => this.choices() !== this.seen());
  /** Looks at every choice anew: a filter may count as complete only as of the last one. */
  readonly isOpen = computed(() => this.choices() !== this.seen() && this.isComplete());

  constructor(private readonly filters: () => readonly ReportFilter[]) {}

  isComplete(): boolean {
    return this.filters().every((filter) => !filter.isOffered() || filter.isComplete());
  }

  /** Whether the last run followed a choice of the user. */
  get hasSeenChoices(): boolean {
    return this.seen() > 0;
  }

  /** Until there is another choice. */
  close(): void {
    this.seen.set(this.choices());
  }

  reset(): void {
    this.seen.set(0);
  }
}
