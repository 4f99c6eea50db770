/** A chosen sort of a report, with its subtotal box. Empty slots are left out of the list. */
export interface SortLevel {
  text: string;
  value: string;
  subtotal: boolean;
}

/** `sort1` to `sort6`, each with its `subTotal`; reports differ in what they call a sort. */
export function sixSortLevels(
  sorts: readonly SortLevel[],
  name: (sort: SortLevel) => string,
): Record<string, string | boolean> {
  const levels = sorts.slice(0, 6).map((sort, index) => ({ sort, level: index + 1 }));
  return Object.fromEntries([
    ...levels.map(({ sort, level }) => [`sort${level}`, name(sort)]),
    ...levels.map(({ sort, level }) => [`subTotal${level}`, sort.subtotal]),
  ]);
}

/** Four levels, numbered in words or figures; only a ticked subtotal is sent, with its own sort. */
export function fourSortLevels(
  sorts: readonly SortLevel[],
  levels: readonly string[],
  name = 'sort',
): Record<string, string | boolean> {
  const sent = sorts.slice(0, 4).map((sort, index) => ({ sort, level: levels[index] }));
  return Object.fromEntries([
    ...sent.map(({ sort, level }) => [`${name}${level}`, sort.value]),
    ...sent.filter(({ sort }) => sort.subtotal).map(({ level }) => [`subTotal${level}`, true]),
  ]);
}
