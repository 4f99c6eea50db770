type Row = object;

/**
 * Splits a subtotalled report into the groups of rows that each begin a page. Every row is in one
 * group: what follows the last page end joins the last group.
 */
type PageGroups = (
  rows: readonly Row[],
  pageBreaks: readonly string[],
  totalsIn?: string,
) => Row[][];

/** A page ends with the subtotal row of a chosen sort; the totals at the end stay on the last page. */
export const subtotalGroups: PageGroups = (rows, pageBreaks, totalsIn) => {
  const pages = new Pages();
  const isMarker = (text: string) =>
    totalsIn
      ? ['TOTALS: ', 'TOTALS FOR', 'GRAND TOTALS'].some((total) => text.includes(total))
      : isChosenSubtotal(text, pageBreaks) || text.includes('GRAND TOTALS');
  const closingTotals = closingRows(pageBreaks);

  rows.forEach((row, index) => {
    pages.add(row);
    const text = textOf(row, totalsIn ?? 'EmployeeName');
    if (!isMarker(text)) return;
    if (text.includes('GRAND TOTALS') || index >= rows.length - closingTotals) pages.join();
    else pages.end();
  });
  return pages.all();
};

/** A page ends with the grey row that closes the block of a chosen subtotal. */
export const payrollAllocationGroups: PageGroups = (rows, pageBreaks) =>
  blockGroups(
    rows,
    (text) => isChosenSubtotal(text, pageBreaks) || text.includes('BREAK TOTAL:'),
    closingRows(pageBreaks),
  );

/** Here the block of every subtotal ends a page. */
export const checkJournalGroups: PageGroups = (rows) =>
  blockGroups(rows, (text) => text.includes('SUBTOTALS: '), 0);

function blockGroups(
  rows: readonly Row[],
  isSubtotal: (text: string) => boolean,
  closingTotals: number,
): Row[][] {
  const pages = new Pages();
  let inSubtotal = false;
  let inGrandTotal = false;

  rows.forEach((row, index) => {
    pages.add(row);
    const text = textOf(row, 'sortByCriteria');
    inGrandTotal ||= text.includes('GRAND TOTALS');
    if (inGrandTotal) {
      pages.join();
    } else if (isSubtotal(text)) {
      inSubtotal = true;
    } else if (inSubtotal && textOf(row, 'rowBackgroupColor').includes('GREY')) {
      inSubtotal = false;
      if (index >= rows.length - closingTotals) pages.join();
      else pages.end();
    }
  });
  return pages.all();
}

class Pages {
  private readonly ended: Row[][] = [];
  private open: Row[] = [];

  add(row: Row): void {
    this.open.push(row);
  }

  end(): void {
    this.ended.push(this.open);
    this.open = [];
  }

  /** Puts the open rows on the page before. */
  join(): void {
    const last = this.ended.at(-1);
    if (!last) return;
    for (const row of this.open) last.push(row);
    this.open = [];
  }

  all(): Row[][] {
    this.join();
    return this.ended.length ? this.ended : [this.open];
  }
}

function isChosenSubtotal(text: string, pageBreaks: readonly string[]): boolean {
  return pageBreaks.some((name) => text.includes(`SUBTOTALS: ${name.toUpperCase()}`));
}

/** With several levels, the outer subtotals stand together with the grand total at the end. */
function closingRows(pageBreaks: readonly string[]): number {
  return pageBreaks.length > 1 ? pageBreaks.length : 0;
}

function textOf(row: Row, key: string): string {
  return String((row as Record<string, unknown>)[key] ?? '');
}
