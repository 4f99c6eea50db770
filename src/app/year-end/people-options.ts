import type { Sparse } from '../core/back-office/filled';
import { codeOptions } from '../core/ui/select-box/options';
import type { SelectOption } from '../core/ui/select-box/select-box';

/** People to choose from. Those who share a name are told apart by their number. */
export function peopleOptions(
  people: readonly Sparse<{ id: string; name: string }>[] | null | undefined,
): SelectOption<string>[] {
  const options = codeOptions(people, 'id', 'name');
  const names = new Set<string>();
  const shared = new Set<string>();
  for (const { text } of options) (names.has(text) ? shared : names).add(text);
  return options.map(({ value, text }) => ({
    value,
    text: shared.has(text) ? `${text} (${value})` : text,
  }));
}
