/** What the back office sends of a value: any member of a record may be null or left out. */
export type Sparse<Value> = Value extends readonly (infer Row)[]
  ? Sparse<Row>[]
  : Value extends Blob | ((...args: never[]) => unknown)
    ? Value
    : Value extends object
      ? { [Name in keyof Value]?: Sparse<Value[Name]> | null }
      : Value;

/** A record without gaps; those inside it may have some. */
export type Filled<Row> = { [Name in keyof Row]: Sparse<Row[Name]> };

/**
 * The record as the screen reads it: what is null or missing in it is as in `empty`, which stands beside
 * the type. A save sends it back as it came, see `asRead`.
 *
 *     const noPlan: Plan = { code: '', name: '', documents: [] };
 *
 *     const { name, documents } = filled(reply.plan, noPlan);
 */
export function filled<Row extends object>(
  record: Sparse<NoInfer<Row>> | null | undefined,
  empty: Row,
): Filled<Row> {
  const members = Object.entries(record ?? {}).filter(([, value]) => !isMissing(value));
  return { ...empty, ...Object.fromEntries(members) };
}

/** The same for each record of a list: `allFilled(reply.plans, noPlan)`. */
export function allFilled<Row extends object>(
  records: readonly Sparse<NoInfer<Row>>[] | null | undefined,
  empty: Row,
): Filled<Row>[] {
  return (records ?? []).map((record) => filled(record, empty));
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
  return value === '' || isMissing(value);
}

function isMissing(value: unknown): value is null | undefined {
  return value === null || value === undefined;
}
