import { allFilled, type Sparse } from '../core/back-office/filled';

/** A column that the reply names for its rows. */
export interface NamedColumn {
  /** The field of the rows. */
  columnId: string;
  columnName: string;
  columnOrder: number | string;
  /** "Text", "Date", "Dollars", "Amount", or a number of some kind. */
  columnFormat: string;
}

/** One without a place comes last. */
const noColumn: NamedColumn = {
  columnId: '',
  columnName: '',
  columnOrder: Number.MAX_SAFE_INTEGER,
  columnFormat: 'Text',
};

export function columnsInOrder(list: readonly Sparse<NamedColumn>[]): NamedColumn[] {
  return allFilled(list, noColumn)
    .map((column) => ({ ...column, columnName: column.columnName || column.columnId }))
    .sort((a, b) => Number(a.columnOrder) - Number(b.columnOrder));
}
