import type { SelectOption } from '../../core/ui/select-box/select-box';

/** The options for a code that an old line may have though it is no longer offered. */
export function withOwn(
  options: readonly SelectOption<string>[],
  code: string | null | undefined,
  text?: string | null,
): readonly SelectOption<string>[] {
  const isOffered = !code || options.some(({ value }) => value === code);
  return isOffered ? options : [{ value: code, text: text || code }, ...options];
}
