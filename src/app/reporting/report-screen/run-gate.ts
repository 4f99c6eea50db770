import { computed, inject, signal } from '@angular/core';
import { Entries } from '../../core/ui/field/entries';
import type { ReportFilter } from './filters/report-filter';

/** Says when a report can be run: all that it needs is chosen and can be read, and there is something new. */
export class RunGate {
  private readonly entries = inject(Entries);
  private readonly choices = computed(() =>
    this.filters().reduce((sum, { choices }) => sum + choices(), 0),
  );
  private readonly seen = signal(0);

  readonly hasNewChoices = computed(() => this.choices() !== this.seen());
  /** Looks at every choice anew: a filter may count as complete only as of the last one. */
  readonly isOpen = computed(() => this.choices() !== this.seen() && this.isComplete());

  constructor(private readonly filters: () => readonly ReportFilter[]) {}

  isComplete(): boolean {
    return (
      this.entries.areReadable() &&
      this.filters().every((filter) => !filter.isOffered() || filter.isComplete())
    );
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
