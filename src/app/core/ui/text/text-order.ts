/** For `sort`: by character codes, not by the browser's language. Capitals stand before small letters. */
export function byText<Row>(textOf: (row: Row) => string | null | undefined) {
  return (a: Row, b: Row): number => {
    const [one, other] = [textOf(a) ?? '', textOf(b) ?? ''];
    return one < other ? -1 : Number(one > other);
  };
}
