import type { SelectOption } from './select-box';

/**
 * The records of a code list as options; a list that is missing has none. Where a code has no text, it
 * stands for itself.
 *
 *     codeOptions(reply.availableJobCodes, 'jobCode', 'jobCodeDescription')
 */
export function codeOptions<Row, Code extends keyof Row>(
  rows: readonly Row[] | null | undefined,
  code: Code,
  text: keyof Row = code,
): SelectOption<Row[Code]>[] {
  return (rows ?? []).map((row) => ({
    value: row[code],
    text: String(row[text] || row[code] || ''),
  }));
}

/** Codes that are texts as well. */
export function textOptions<Text extends string = string>(
  texts: readonly NoInfer<Text>[],
): SelectOption<Text>[] {
  return texts.map((text) => ({ value: text, text }));
}
