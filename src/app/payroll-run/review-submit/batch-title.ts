import type { Roster } from '../run-state/batches';

export function makeBatchTitle({ batchNumber, frequency, location }: Roster): string {
  const name = [batchNumber, frequency, location].filter(Boolean).join(' - ');
  return `batch ${location ? 'break ' : ''}${name}`;
}

export function makeBatchTitlePostSubmission(roster: Roster): string {
  return `Congratulations, your payroll submission is complete for ${makeBatchTitle(roster)}`;
}
