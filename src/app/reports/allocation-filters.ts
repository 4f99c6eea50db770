import { isSameText } from '../core/ui/text/texts';
import { Choice } from '../reporting/report-screen/filters/choice';

const reportTypes = [
  { Text: 'Detail Only', reportTypeCode: 'detail' },
  { Text: 'Summary Only', reportTypeCode: 'summary' },
];

/** Whether a report lists every pay or only the totals of the sorts; as the client has stored it. */
export class ReportType extends Choice<(typeof reportTypes)[number], 'reportTypeCode' | 'Text'> {
  readonly isSummary = () => this.value()?.reportTypeCode === 'summary';

  constructor(stored: () => string | null | undefined) {
    super({
      label: 'Report Type',
      placeholder: 'Report Type',
      items: () => reportTypes,
      code: 'reportTypeCode',
      text: 'Text',
      initial: () => storedIn(reportTypes, 'reportTypeCode', stored()),
    });
  }
}

const headerFormats = [
  { Text: 'Code', columnHeaderFormat: 'C' },
  { Text: 'Description', columnHeaderFormat: 'D' },
  { Text: 'Code & Description', columnHeaderFormat: 'CD' },
];

/** What the columns are named by. */
export class HeaderFormat extends Choice<
  (typeof headerFormats)[number],
  'columnHeaderFormat' | 'Text'
> {
  constructor(stored: () => string | null | undefined) {
    super({
      label: 'Column Headers',
      placeholder: 'Column Headers',
      items: () => headerFormats,
      code: 'columnHeaderFormat',
      text: 'Text',
      initial: () => storedIn(headerFormats, 'columnHeaderFormat', stored()),
    });
  }
}

/** The stored code whatever its capitals, else the first one. */
function storedIn<Item>(items: readonly Item[], code: keyof Item, stored?: string | null): unknown {
  const found = items.find((item) => isSameText(String(item[code]), stored));
  return (found ?? items[0])[code];
}
