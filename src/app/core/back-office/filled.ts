/** A record as it may come: each of its texts can be null. */
export type Sparse<Row> = {
  [Name in keyof Row]: Row[Name] extends string | undefined ? Row[Name] | null : Row[Name];
};

/** The record to be shown, with empty texts in place of null. A save sends it back as it came. */
export function filled<Row extends object>(record: Sparse<Row>): Row {
  const members = Object.entries(record).map(([name, value]) => [name, value ?? '']);
  return Object.fromEntries(members) as Row;
}
