/** One entry of each list, where the list reaches this far. */
type Line<Lists> = {
  [Name in keyof Lists]?: NonNullable<Lists[Name]> extends readonly (infer Entry)[] ? Entry : never;
};

/**
 * Lays the lists of each record side by side, line by line, and ends the record with an empty grey
 * row, which screens and PDFs shade:
 *
 *     rows: ({ checkJournal }) =>
 *       separatedRows(checkJournal, ({ payDetail, deductionDetail }) => ({
 *         payDesc: payDetail?.payDescription,
 *         deductionAmount: readMoney(deductionDetail?.deductionAmount),
 *       })),
 */
export function separatedRows<Lists extends object, Row extends object>(
  records: readonly (Lists | null)[] | undefined,
  toRow: (line: Line<Lists>, record: Lists) => Row,
): (Row & { rowBackgroupColor: 'WHITE' | 'GREY' })[] {
  return (records ?? []).flatMap((record) => {
    if (!record) return [];
    const lists = Object.entries(record).filter(([, list]) => Array.isArray(list));
    const lineCount = Math.max(0, ...lists.map(([, { length }]) => length));
    const lines = Array.from({ length: lineCount }, (_, line) => ({
      ...toRow(
        Object.fromEntries(lists.map(([name, list]) => [name, list[line]])) as Line<Lists>,
        record,
      ),
      rowBackgroupColor: 'WHITE' as const,
    }));
    return [...lines, { ...toRow({}, record), rowBackgroupColor: 'GREY' as const }];
  });
}
