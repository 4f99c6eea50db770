import type { SelectOption } from '../core/ui/select-box/select-box';

/** People to choose from. Those who share a name are told apart by their number. */
export function peopleOptions(
  people: readonly { id: string; name: string }[],
): SelectOption<string>[] {
  const names = new Set<string>();
  const shared = new Set<string>();
  for (const { name } of people) (names.has(name) ? shared : names).add(name);
  return people.map(({ id, name }) => ({
    value: id,
    text: shared.has(name) ? `${name} (${id})` : name,
  }));
}
