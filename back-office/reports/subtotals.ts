/** The sorts of a call, `sort1` to `sort6`, each with its `subTotal1` to `subTotal6`. */
export type SortFields = Partial<
  Record<`sort${number}`, string> & Record<`subTotal${number}`, boolean>
>;

/** How a report is sorted and totalled, and how its rows are written. */
export interface Layout<Row> {
  /** What it can be sorted by: the name that the subtotals carry, and the value of a row. */
  sorts: Record<string, { name: string; of: (row: Row) => string }>;
  /** Left out where only the totals are asked for. */
  line?: (row: Row) => object | object[];
  totals: (caption: string, rows: Row[]) => object;
}

/**
 * Groups the rows by the chosen sorts and adds the totals as lines of their own. Exports find these
 * by their captions: "SUBTOTALS: DEPARTMENT Bakery" and "GRAND TOTALS".
 */
export function withTotals<Row>(
  rows: Row[],
  chosen: SortFields,
  { sorts, line, totals }: Layout<Row>,
): object[] {
  const levels = [1, 2, 3, 4, 5, 6].flatMap((level) => {
    const sort = sorts[chosen[`sort${level}`] ?? ''];
    return sort ? [{ ...sort, subtotal: chosen[`subTotal${level}`] === true }] : [];
  });
  const grouped = (members: Row[], [level, ...inner]: typeof levels): object[] => {
    if (!level) return line ? members.flatMap(line) : [];
    return [...Map.groupBy(members, level.of)]
      .sort(([a], [b]) => a.localeCompare(b))
      .flatMap(([value, group]) => [
        ...grouped(group, inner),
        ...(level.subtotal
          ? [totals(`SUBTOTALS: ${level.name.toUpperCase()} ${value}`.trim(), group)]
          : []),
      ]);
  };
  return rows.length ? [...grouped(rows, levels), totals('GRAND TOTALS', rows)] : [];
}
