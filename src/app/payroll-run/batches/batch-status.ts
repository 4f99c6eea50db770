import { Component, input } from '@angular/core';
import { isPastDue, type Roster } from '../run-state/batches';

export type StatusMark =
  | 'status-batch-init'
  | 'status-batch-progress'
  | 'status-batch-past-due'
  | 'status-inprogress-batch'
  | 'status-batch-payroll-review'
  | 'status-batch-completed'
  | '';

/** The status of a batch or roster, in the colour of its stage. */
@Component({
  selector: 'app-batch-status',
  template: `<span class="badge" [class]="mark()">{{ text() }}</span>`,
  styles: `
    .badge {
      color: var(--bs-secondary-text-emphasis);
      background: var(--bs-secondary-bg-subtle);
      font-size: max(0.75rem, 0.8667em);
      white-space: normal;
      text-align: left;
    }
    /* A card gives it the room it needs. */
    @container (max-width: 36rem) {
      .badge {
        white-space: nowrap;
      }
    }
    .status-batch-init,
    .status-batch-completed {
      color: var(--bs-success-text-emphasis);
      background: var(--bs-success-bg-subtle);
    }
    .status-batch-progress,
    .status-inprogress-batch {
      color: var(--bs-primary-text-emphasis);
      background: var(--bs-primary-bg-subtle);
    }
    .status-batch-payroll-review {
      color: var(--bs-warning-text-emphasis);
      background: var(--bs-warning-bg-subtle);
    }
    .status-batch-past-due {
      color: var(--bs-danger-text-emphasis);
      background: var(--bs-danger-bg-subtle);
    }
  `,
})
export class BatchStatus {
  readonly text = input.required<string>();
  readonly mark = input<StatusMark>('');
}

const marks: Partial<Record<string, StatusMark>> = {
  'TS.READY': 'status-batch-init',
  'TS.REMOTE': 'status-batch-progress',
};

export function markOf(roster: Roster): StatusMark {
  const mark = marks[roster.statusCode] ?? '';
  return mark && isPastDue(roster) ? 'status-batch-past-due' : mark;
}
