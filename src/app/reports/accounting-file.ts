/*
 * Turns ledger lines into a table whose columns depend on the first accounting type of the reply,
 * or into a warning where no layout fits. Some layouts split account numbers: withParts adds the
 * fields and accountColumns the columns that read them, so both must build the same keys. The
 * custom layout takes its columns from the reply instead.
 */
import type { Sparse } from '../core/back-office/filled';
import type { ReplyMessage } from '../core/back-office/reply';
import { defaultText } from '../core/messages/display-alert-message-service';
import type { ReportColumn } from '../reporting/export/report';
import { textColumns, type FileTable } from '../reporting/report-screen/file-report';
import { columnsInOrder, type NamedColumn } from './columns-in-order';

type LedgerLine = Sparse<AccountingReply['downloadData'][number]>;

export interface AccountingReply {
  /** The layout that the client's accounting package reads. */
  accountingType: { accountingTypeName: string }[];
  /** Of a layout that is the client's own. */
  columnNameList: NamedColumn[];
  downloadData: Record<string, string>[];
}

/** The ledger lines as the client's accounting package reads them. */
export function accountingFile(
  { accountingType, columnNameList, downloadData: lines }: Sparse<AccountingReply>,
  showsAmounts: boolean,
): FileTable | ReplyMessage {
  // Comes before the choice of a layout, so a reply without lines gives an empty table and no
  // warning, even if its type is missing.
  if (!lines?.length) return { rows: [], columns: [] };
  const amount: ReportColumn = { title: 'Amount', dataKey: 'amount' };
  const hidable = { ...amount, hideColumn: !showsAmounts };
  switch (accountingType?.[0]?.accountingTypeName) {
    case 'GE':
    case 'PT':
      return file(lines.map(withParts), [
        ...textColumns({
          transactionDate: 'Trans Date',
          reference: 'Reference',
          description: 'Description',
        }),
        { title: 'Account Count', dataKey: 'accountCount', dataType: 'number' },
        ...accountColumns(lines),
        amount,
      ]);
    case 'QB':
      return file(lines.map(withParts), [
        ...accountColumns(lines),
        ...textColumns({
          transactionDate: 'Trans Date',
          oTransactionDate: 'O Trans Date',
          journalType: 'Journal Type',
          reference: 'Reference',
          description: 'Description',
          journalRef: 'Journal Ref',
          transactionNumber: 'Trans No',
        }),
        hidable,
      ]);
    case 'GP':
      return file(lines, [
        ...textColumns({
          batchId: 'Batch ID',
          payPeriodEndDate: 'PayPeriodEndDate',
          glAccount: 'G/L Account',
        }),
        hidable,
        ...textColumns({ company: 'Company', description: 'Description' }),
      ]);
    case 'CUST':
      return columnNameList?.length
        ? file(lines, customColumns(columnNameList))
        : { type: 'warning', text: 'Custom column names are not defined.' };
    // Also reached when the reply names no type at all.
    default:
      return { type: 'warning', text: defaultText };
  }
}

/**
 * Gives one width for each column, in the same order.
 */
function file(rows: readonly LedgerLine[], columns: ReportColumn[]): FileTable {
  return { rows, columns, columnWidths: columns.map(() => ({ wch: 20 })) };
}

/**
 * A missing number has no parts, but an empty one has a single empty part, because split returns
 * [''] for it.
 */
function partsOf({ accountNumber }: LedgerLine): string[] {
  return accountNumber?.split(',') ?? [];
}

/** An account number such as "10,WAGES" fills a column with each of its parts. */
function withParts(line: LedgerLine): LedgerLine {
  // Parts count from 1: "10,WAGES" adds accountNumberPart1 with "10" and accountNumberPart2 with
  // "WAGES".
  const parts = partsOf(line).map((part, index) => [`accountNumberPart${index + 1}`, part]);
  return { ...line, ...Object.fromEntries(parts) };
}

/**
 * The line with the most parts sets the number of columns, and shorter lines leave the last ones
 * unfilled. Three parts give the titles Acct No, Acct No2 and Acct No3; the first goes without a
 * number.
 */
function accountColumns(lines: readonly LedgerLine[]): ReportColumn[] {
  const count = Math.max(0, ...lines.map((line) => partsOf(line).length));
  return Array.from({ length: count }, (_, index) => ({
    title: `Acct No${index ? index + 1 : ''}`,
    dataKey: `accountNumberPart${index + 1}`,
  }));
}

/**
 * The whole format has to match, in capitals or not: "Amount" makes a number column, "Amounts"
 * doesn't.
 */
function customColumns(list: readonly Sparse<NamedColumn>[]): ReportColumn[] {
  return columnsInOrder(list).map(({ columnId, columnName, columnFormat }) => ({
    title: columnName,
    dataKey: columnId,
    dataType: /^(amount|number)$/i.test(columnFormat) ? 'number' : undefined,
  }));
}
