/** Breaks a text for a narrow report cell: `separator` after every word, or between pairs of words. */
export function wrapData(text: string, wordsPerLine: number, separator: string): string {
  if (!text) return '';
  return text
    .split(' ')
    .map((word, i, { length }) => {
      const endsLine = wordsPerLine === 1 || (i % wordsPerLine !== 0 && i < length - 1);
      return endsLine ? word && word + separator : `${word} `;
    })
    .join('');
}
