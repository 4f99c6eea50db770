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

/** People or whatever else may share a name, told apart by their codes: "Ann Reed (1042)". */
export function toldApart<V>(options: readonly SelectOption<V>[]): SelectOption<V>[] {
  const texts = new Set<string>();
  const shared = new Set<string>();
  for (const { text } of options) (texts.has(text) ? shared : texts).add(text);
  return options.map((option) =>
    shared.has(option.text) ? { ...option, text: `${option.text} (${option.value})` } : option,
  );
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
