/** A record as it may come: each of its texts can be null. */
export type Sparse<Row> = {
  [Name in keyof Row]: Row[Name] extends string | undefined ? Row[Name] | null : Row[Name];
};

/** The record to be shown, with empty texts in place of null. A save sends it back as it came. */
export function filled<Row extends object>(record: Sparse<Row>): Row {
  const members = Object.entries(record).map(([name, value]) => [name, value ?? '']);
  return Object.fromEntries(members) as Row;
}

/** What a form sends back of a record: a member that was missing, and still is, goes back as it came. */
export function asRead<Entered extends object>(entered: Entered, record?: object | null): Entered {
  const members = Object.entries(entered).map(([name, value]) => {
    const before = (record as Record<string, unknown> | undefined)?.[name];
    const isStillEmpty =
      isEmpty(before) && (isEmpty(value) || (before === null && value === false));
    return [name, record && isStillEmpty ? before : value];
  });
  return Object.fromEntries(members) as Entered;
}

function isEmpty(value: unknown): boolean {
  return value === '' || value === null || value === undefined;
}
