/** A sample file as the mapping shows it. */
interface SampleTable {
  columns: string[];
  /** Values in the order of the columns; an empty line has none. */
  rows: (string | null)[][];
}

/**
 * A field and what ends it. In quotation marks it may hold commas; several marks in a row end with as
 * many.
 */
const pattern = /[ \t]*("*)(?<value>.*?)\1[ \t]*(?<end>,|$)/g;

/** Such a field may have several lines, as headings often do. */
const quoted = /(^|[,\n])([ \t]*"(?:[^"]|"")*")(?=[ \t]*(?:[,\r\n]|$))/g;

/** Reads comma-separated text whose first line names the columns. */
export function sampleTable(text: string): SampleTable {
  const [head, ...lines] = text
    .replace(quoted, (_, before, field) => before + field.replace(/\r?\n/g, ' '))
    .split('\n')
    .map((line) => line.replace(/\r$/, ''));
  return {
    columns: fieldsOf(head).map(({ written }, index) => {
      const name = written.replaceAll(' ', '').replace(/\.$/, '');
      return name || `Column${index}`;
    }),
    rows: lines.map((line) => (line ? fieldsOf(line).map(({ value }) => value || null) : [])),
  };
}

function fieldsOf(line: string): { written: string; value: string }[] {
  const fields = [...line.matchAll(pattern)].map(({ 0: match, groups }) => ({
    written: match.slice(0, match.length - groups!['end'].length),
    value: groups!['value'],
    isLast: !groups!['end'],
  }));
  return fields.slice(0, fields.findIndex(({ isLast }) => isLast) + 1);
}
