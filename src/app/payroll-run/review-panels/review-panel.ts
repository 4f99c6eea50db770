import { Directive, inject, input } from '@angular/core';
import { AuthService } from '../../core/session/auth-service';
import { joined } from '../../core/ui/text/texts';
import type { ScreenColumn } from '../../reporting/report-screen/report';
import type { TimesheetSelection } from '../run-state/payroll-requests';

/** What all panels share in which open timesheets are reviewed: which ones, and who may see money. */
@Directive()
export abstract class ReviewPanel {
  readonly batchNumber = input('');
  /** Without it, all breaks of the batch. */
  readonly breakTypeCode = input<string>();
  /** Without it, all pay groups of the batch. */
  readonly payGroupCode = input<string>();

  protected readonly money = {
    valueType: 'amount',
    hideColumn: !inject(AuthService).getShowPayRate(),
  } satisfies Partial<ScreenColumn<object>>;

  /** Of the cards that show the rows on a phone, fewer make a page. */
  protected cards(size = 25) {
    const pages = { pageSize: size, pageSizes: [size, 2 * size, 3 * size] };
    return { cards: true, ...(innerWidth < 608 && pages) };
  }

  protected selection(): TimesheetSelection {
    return {
      batchNumber: this.batchNumber(),
      breakTypeValueCode: this.breakTypeCode() ?? '',
      payGroupCode: this.payGroupCode() ?? '',
    };
  }

  /** Tells in the exports what is reported on. */
  protected batchLine(word: 'Batch :' | 'For Batch'): string {
    const codes = joined(' - ', this.batchNumber(), this.payGroupCode(), this.breakTypeCode());
    return `${word} ${codes}\n`;
  }
}
