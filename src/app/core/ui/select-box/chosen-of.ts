import { linkedSignal, type WritableSignal } from '@angular/core';
import { isSame } from '../../back-office/is-same';

/**
 * What is chosen of a list, at first its first entry. When the list is read again the choice stays, as long
 * as it is still there.
 *
 *     protected readonly year = chosenOf(this.years);
 */
export function chosenOf<Entry>(
  list: () => readonly Entry[] | undefined,
): WritableSignal<Entry | null> {
  return linkedSignal<readonly Entry[], Entry | null>({
    source: () => list() ?? [],
    computation: (entries, former) =>
      entries.find((entry) => isSame(entry, former?.value)) ?? entries[0] ?? null,
  });
}
