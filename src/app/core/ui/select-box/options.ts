import type { SelectOption } from './select-box';

/**
 * The records of a code list as options; a list that is missing has none. Where a code has no text, it
 * stands for itself; a text without a code can't be chosen.
 *
 *     codeOptions(reply.availableJobCodes, 'jobCode', 'jobCodeDescription')
 */
export function codeOptions<Row, Code extends keyof Row>(
  rows: readonly Row[] | null | undefined,
  code: Code,
  text: keyof Row = code,
): SelectOption<NonNullable<Row[Code]>>[] {
  return (rows ?? []).flatMap((row) => {
    const value = row[code];
    return value == null ? [] : [{ value, text: String(row[text] || value) }];
  });
}

/** The same for codes that users know by heart: "12 - Night Shift". */
export function codeAndTextOptions<Row, Code extends keyof Row>(
  rows: readonly Row[] | null | undefined,
  code: Code,
  text: keyof Row,
): SelectOption<NonNullable<Row[Code]>>[] {
  return codeOptions(rows, code, text).map(({ value, text }) => ({
    value,
    text: text === String(value) ? text : `${value} - ${text}`,
  }));
}

/**
 * People, codes or whatever else may share a name, told apart by their codes: "Ann Reed (1042)". Those that aren't
 * options name the fields of both.
 *
 *     toldApart(rows, 'employeeName', 'id')
 */
export function toldApart<Row extends object>(
  rows: readonly Row[],
  text = 'text' as keyof Row,
  code = 'value' as keyof Row,
): Row[] {
  const codes = new Map<unknown, unknown>();
  const shared = new Set<unknown>();
  for (const row of rows) {
    if (!row[text] || !isCode(row[code])) continue;
    if (!codes.has(row[text])) codes.set(row[text], row[code]);
    // The same entry may come twice.
    else if (codes.get(row[text]) !== row[code]) shared.add(row[text]);
  }
  return rows.map((row) =>
    shared.has(row[text]) && isCode(row[code])
      ? { ...row, [text]: `${row[text]} (${row[code]})` }
      : row,
  );
}

/** Not a record, nor the empty code of "All" */
function isCode(value: unknown): boolean {
  return typeof value === 'number' || (typeof value === 'string' && !!value);
}

/** The options for a code that an old line may have though it is no longer offered. */
export function withOwn(
  options: readonly SelectOption<string>[],
  code: string | null | undefined,
  text?: string | null,
): readonly SelectOption<string>[] {
  const isOffered = !code || options.some(({ value }) => value === code);
  return isOffered ? options : [{ value: code, text: text || code }, ...options];
}

/** Codes that are texts as well. */
export function textOptions<Text extends string = string>(
  texts: readonly NoInfer<Text>[],
): SelectOption<Text>[] {
  return texts.map((text) => ({ value: text, text }));
}
