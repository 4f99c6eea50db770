import type { Signal } from '@angular/core';
import type { Observable } from 'rxjs';
import type { Envelope, ReplyMessages } from '../../core/back-office/back-office';
import type { BodyOf, ReplyMessage } from '../../core/back-office/reply';
import { defaultText } from '../../core/messages/display-alert-message-service';
import type { GridColumn } from '../../core/ui/data-grid/column';
import type {
  BookType,
  CaptionedTable,
  PdfPageBreakReport,
  ReportColumn,
  SheetReport,
} from '../export/report';
import type { ReportFilter } from './filters/report-filter';

/**
 * What one report asks for, how it gets its rows and what it shows of them; `app-report-screen` does
 * the rest, or `app-report-panel` within another screen. The functions are given the filters of the run, so an export always describes its rows.
 *
 *     protected readonly report = defineReport({
 *       title: 'Loans by Date',
 *       filters: { dates: new DateRange() },
 *       request: ({ dates }) => this.loansService.getLoans<Loans>(dates),
 *       rows: ({ loans }) => loans?.map((loan) => ({ ...loan, balance: readMoney(loan.balance) })),
 *       columns: [
 *         { title: 'Employee Name', dataKey: 'employeeName' },
 *         { title: 'Balance', dataKey: 'balance', valueType: 'amount' },
 *       ],
 *       exports: ({ dates }) => ({ fontSize: 8, filterText: dateLine(dates) }),
 *     });
 */
export interface ReportDefinition<Filters extends FilterSet, Reply, Row extends object> {
  title: string;
  /**
   * Where BACK leads: usually to the page before, from a report about an employee to the list of theirs.
   * Null for a report that has no BACK.
   */
  parent?: ReportParent | 'the page before' | null;
  /** Explains the figures, above them; may hold several paragraphs. */
  note?: string;
  /** In the order of the screen; without any, there is nothing to press. */
  filters: Filters;
  /** Why it won't run with these filters, told when the user asks for it. */
  refusal?: (filters: Values<Filters>) => string | Refusal | undefined;
  /** The report runs by itself as soon as this holds, and again for another employee. */
  runsWhen?: () => boolean;
  /** When "Report generated on" shows before the first run, or not at all. */
  stamp?: 'from the start' | 'never';
  request: (filters: Values<Filters>, caller: Caller) => Observable<Envelope<Reply>>;
  /** What the reply is about, named, in a line above the rows. */
  details?: (reply: Answer<Reply>, filters: Values<Filters>) => Record<string, string | undefined>;
  rows: (reply: Answer<Reply>, filters: Values<Filters>) => Row[] | undefined;
  /** How it can be saved, where not every format makes sense. */
  formats?: 'pdf' | 'sheets';
  /**
   * For the screen and the exports. A function where they depend on the run; there is no reply before it.
   * None for a report that shows a result of its own, see `ReportResult`.
   */
  columns?:
    | readonly ScreenColumn<Row>[]
    | ((
        filters: Values<Filters>,
        reply: Answer<Reply> | undefined,
      ) => readonly ScreenColumn<Row>[]);
  exports?: (filters: Values<Filters>, reply: Answer<Reply>, medium: Medium) => ExportSettings;
  /** Lines below the rows, on the screen and in the exports. */
  footer?: (reply: Answer<Reply>) => string | undefined;
  /** False where there is little to search in. */
  search?: boolean;
  /** Where the grid is narrow, each row is a card. */
  cards?: boolean;
  /** All rows stand on one page, with the totals below them in reach. */
  onePage?: boolean;
  /** Rows on a page at first: 50 when absent. */
  pageSize?: number;
  /** What the user may choose from: 50, 100 and 200 when absent. */
  pageSizes?: readonly number[];
}

/** What the reply to a report holds. */
export type Answer<Reply> = BodyOf<Envelope<Reply>>;

/** The answer of a request that has read the replies itself: what it made of them comes whole. */
export function alreadyRead<Read>(read: Read): Envelope<{ read: () => Read }> {
  return { JSONOUT: { responseBody: { read: () => read } } };
}

/** Usually the former rows stay, and View Report rests as after a run. */
export interface Refusal {
  text: string;
  /** Of the dialog that tells it, in place of "Notice". */
  title?: string;
  /** For rows that could pass for those of the refused filters. */
  emptiesReport?: boolean;
  /** View Report can be pressed again, and the time of the last run stays. */
  isNoRun?: boolean;
}

export interface ReportParent {
  name: string;
  url: string;
  parent?: { name: string; url: string };
}

export type FilterSet = Record<string, ReportFilter>;

/** What the filters held when the report was run. */
export type Values<Filters extends FilterSet> = {
  [Name in keyof Filters]: Filters[Name] extends { value: Signal<infer Value> } ? Value : never;
};

export function chosenIn<Filters extends FilterSet>(filters: Filters): Values<Filters> {
  return Object.fromEntries(
    Object.entries(filters).map(([name, filter]) => [name, filter.value()]),
  ) as Values<Filters>;
}

/** What the back office sent in place of the report. */
export function messageIn({ errorMessage, responseInfo }: ReplyMessages): ReplyMessage | undefined {
  if (errorMessage) return { type: 'warning', text: errorMessage[0] || defaultText };
  return responseInfo ? { type: 'info', text: responseInfo } : undefined;
}

export interface Caller {
  /** Set when the report is about one employee. */
  employee?: { clientId: string | null; employeeId: string };
}

export interface ScreenColumn<Row> extends ReportColumn {
  dataKey: keyof Row & string;
  /** Where the screen differs from the exports; a `total` closes the exports as well. */
  grid?: Omit<GridColumn<Row>, 'field' | 'id'>;
}

/** What an export makes; sizes, titles and what stands above the rows may depend on it. */
export type Medium = 'print' | 'pdf' | 'sheet';

/** How files differ from the usual ones. */
export interface ExportSettings
  extends
    Partial<Omit<PdfPageBreakReport, 'print' | 'rows' | 'columns'>>,
    Pick<SheetReport, 'footerText' | 'columnWidths' | 'useLegalName'> {
  /** What "Download XLS" writes. */
  xls?: BookType;
  /** Where its rows are too wide for some formats. */
  formats?: 'pdf' | 'sheets';
  /** Too wide to be read on the screen: the rows are saved as XLSX when they arrive. */
  savesAtOnce?: boolean;
  /** Printed below the rows, under its caption. */
  second?: CaptionedTable;
  /** Writes the PDF where its pages don't look or end as usual. */
  pdf?:
    | 'printOrDownloadPPPReport_PDF'
    | 'printOrDownloadCheckJournalPDFMultiplePageBreak'
    | 'printOrDownloadPayrollAllocationPDFMultiplePageBreak';
}

/** Returns the definition as it is: the compiler learns the types of filters, reply and rows from it. */
export function defineReport<Filters extends FilterSet, Reply, Row extends object>(
  report: ReportDefinition<Filters, Reply, Row>,
): ReportDefinition<Filters, Reply, Row> {
  return report;
}

/** For numbers that stand on the screen as they come, and in print with two decimals. */
export const asReceived = {
  valueType: 'number',
  grid: { format: undefined, align: 'right' },
} as const;

const gridFormats = {
  amount: { format: 'currency' },
  rate: { format: 'currency', decimals: 4 },
  number: { format: 'fixedPoint' },
  count: { format: 'fixedPoint', decimals: 0 },
  percent: { align: 'right' },
  align: { align: 'right' },
} as const;

/** How the screen shows a column of an export. */
export function gridColumn<Row>(column: ScreenColumn<Row>): GridColumn<Row> {
  return {
    field: column.dataKey,
    caption: column.title,
    visible: !column.hideColumn,
    // Whom a row is about stays in view in wide reports.
    pinned: /^\s*Employee\s+Name$/.test(column.title),
    ...(column.valueType && gridFormats[column.valueType]),
    ...column.grid,
  };
}
