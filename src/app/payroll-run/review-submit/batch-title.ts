/*
 * Words a batch for prompts and thanks; a roster with a location is called a "batch break", one
 * without it just a "batch".
 */
import { joined } from '../../core/ui/text/texts';
import type { Roster } from '../run-state/batches';

export function makeBatchTitle({ batchNumber, frequency, location }: Roster): string {
  const name = joined(' - ', batchNumber, frequency, location);
  return `batch ${location ? 'break ' : ''}${name}`;
}

export function makeBatchTitlePostSubmission(roster: Roster): string {
  return `Congratulations, your payroll submission is complete for ${makeBatchTitle(roster)}`;
}
