/*
 * Shows one confirmed statement in a dialog and prints it on request. The record is a loose set of
 * named values, so the computed fields pick lines out of it by name, turn missing ones into empty
 * text and give the template lists. Printing tries a window of its own first and falls back to an
 * image of the same section.
 */
import { Component, computed, ElementRef, inject, Injector, input, viewChild } from '@angular/core';
import { OwnWindows } from '../../core/page/own-windows';
import { Phone } from '../../core/phone/phone';
import { DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { SafeHtml } from '../../core/ui/text/safe-html';
import { TextLinks } from '../../core/ui/text/text-links';
import { SAY } from '../../core/ui/words';
import type { OfferGrid, StatementRecord } from '../doc-forms-search-service';
import { printPage } from './print-page';
import { offerCells, statementHtml } from './statement-text';

/** What an employee confirmed when they chose their benefits. */
@Component({
  selector: 'app-benefit-statement',
  imports: [DialogFrame, SafeHtml, TextLinks],
  templateUrl: './benefit-statement.html',
})
export class BenefitStatement {
  readonly statement = input.required<StatementRecord>();
  readonly offers = input<OfferGrid[]>([]);

  protected readonly dialog = inject(DialogHandle);
  protected readonly say = inject(SAY);
  private readonly injector = inject(Injector);
  private readonly ownWindows = inject(OwnWindows);
  private readonly phone = inject(Phone);
  private readonly section = viewChild.required<ElementRef<HTMLElement>>('section');

  protected readonly header = this.texts(
    'employeeName',
    'confirmNumberText',
    'employeeAddress',
    'employeeIdText',
    'employeeCityStateZip',
    'confirmedDateTimeText',
  );
  protected readonly proxy = this.texts(
    'proxyText',
    'proxyExecutorText',
    'proxyViaText',
    'proxyDateText',
    'proxyReasonText',
  );
  /**
   * The record may hold one value, a list or nothing, and flat() makes a list of each: 'a' becomes
   * ['a'], and a missing value becomes [].
   */
  protected readonly lifeEventDocuments = computed(() =>
    [this.statement()['lifeEventDocuments'] ?? []].flat(),
  );
  protected readonly grids = computed(() =>
    this.offers().map((offer) => ({
      head: offerCells(offer, 'header'),
      data: offerCells(offer, 'data'),
      message: String(offer['giOverLimitMessage'] ?? ''),
    })),
  );

  protected text(name: string): string {
    return String(this.statement()[name] ?? '');
  }

  protected html(name: string): string {
    return statementHtml(this.text(name));
  }

  protected async print(): Promise<void> {
    const section = this.section().nativeElement;
    // Nothing is awaited before this call, since browsers may refuse a window that doesn't follow
    // directly from a click.
    if (!this.phone.isNative && printPage(this.ownWindows, section)) return;
    // Without a second window, as on the phone, it becomes a file, as reports do.
    const { PrintingReportService } =
      await import('../../reporting/export/printing-report-service');
    // The service is given an id instead of the element, so the section needs one in the template.
    await this.injector.get(PrintingReportService).printAsImage({
      elementId: section.id,
      title: this.say('Benefit Confirmation Statement'),
      print: true,
      width: 1000,
    });
  }

  /**
   * Keeps the order of the names but drops empty lines, so a line's position doesn't tell which
   * name it came from.
   */
  private texts(...names: string[]) {
    return computed(() => names.map((name) => this.text(name)).filter(Boolean));
  }
}
