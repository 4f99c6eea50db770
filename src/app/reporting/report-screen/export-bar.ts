/*
 * Offers printing and downloading for a report, but writes no file itself: it emits an event and
 * leaves the work to the parent. The formats input decides which buttons appear, and rowCount
 * whether they can be pressed. For PRINT and the single PDF button, the bar finds out which
 * exports its event started by looking at ExportProgress before and after. Those buttons stay
 * disabled until these exports are no longer running.
 */
import { Component, computed, inject, input, output, signal } from '@angular/core';
import { NgbDropdownModule } from '@ng-bootstrap/ng-bootstrap/dropdown';
import { Icon } from '../../core/ui/icon/icon';
import { SAY } from '../../core/ui/words';
import { downloadOptions } from '../download-options';
import type { RunningExport } from '../export/export-notice';
import { ExportProgress } from '../export/export-progress';
import type { DownloadOption } from '../export/report';

/**
 * The assertion relies on downloadOptions having a PDF entry; without one, reading pdf.id in the
 * options filter would fail.
 */
const pdf = downloadOptions.find(({ bookType }) => bookType === 'pdf')!;

/** PRINT, which rests until its file is written, and the download menu. */
@Component({
  selector: 'app-export-bar',
  imports: [Icon, NgbDropdownModule],
  template: `
    @if (formats() !== 'sheets') {
      <button
        type="button"
        class="btn btn-sm btn-outline-primary"
        [disabled]="!rowCount() || isWriting()"
        (click)="print()"
      >
        <app-icon name="printer" /> {{ say('PRINT') }}
      </button>
    }
    @if (formats() === 'pdf') {
      <button
        type="button"
        class="btn btn-sm btn-outline-primary"
        [disabled]="!rowCount() || isWriting()"
        (click)="downloadPdf()"
      >
        <app-icon name="download" /> {{ say('DOWNLOAD') }}
      </button>
    } @else if (formats() !== 'print') {
      <div ngbDropdown placement="bottom-end top-end">
        <button
          type="button"
          class="btn btn-sm btn-outline-primary"
          ngbDropdownToggle
          [disabled]="rowCount() === undefined"
        >
          <app-icon name="download" /> {{ say('Download') }}
        </button>
        <div ngbDropdownMenu>
          @for (option of options(); track option.id) {
            <button
              type="button"
              ngbDropdownItem
              [disabled]="option.bookType === 'pdf' && !rowCount()"
              (click)="downloaded.emit(option)"
            >
              {{ say(option.name) }}
            </button>
          }
        </div>
      </div>
    }
  `,
  styles: `
    :host {
      display: flex;
      gap: 0.5rem;
    }
  `,
})
export class ExportBar {
  /** Undefined until there is a report; a PDF needs at least one row. */
  readonly rowCount = input.required<number | undefined>();
  /** Every format when absent. */
  readonly formats = input<'print' | 'pdf' | 'sheets'>();
  readonly printed = output();
  readonly downloaded = output<DownloadOption>();

  protected readonly say = inject(SAY);
  /**
   * Only 'sheets' leaves the PDF out. With 'print' or 'pdf' the menu isn't rendered, so this list
   * goes unused there.
   */
  protected readonly options = computed(() =>
    downloadOptions.filter(({ id }) => this.formats() !== 'sheets' || id !== pdf.id),
  );

  private readonly progress = inject(ExportProgress);
  /**
   * Holds the exports begun by the last press, not those of other parts of the page, which
   * therefore don't disable this bar.
   */
  private readonly begun = signal<readonly RunningExport[]>([]);
  /** The picture of a long record takes seconds. */
  protected readonly isWriting = computed(() =>
    this.begun().some((item) => this.progress.running().includes(item)),
  );

  protected print(): void {
    this.follow(() => this.printed.emit());
  }

  protected downloadPdf(): void {
    this.follow(() => this.downloaded.emit(pdf));
  }

  /**
   * Works only if the parent registers its export while the event is being emitted, since emit
   * calls its listeners synchronously; one registered after an await would be missed. If A is
   * running before and A and B after, begun holds just B, and the buttons rest until B is gone.
   * Items are compared by identity, so ExportProgress has to keep the same objects.
   */
  private follow(begin: () => void): void {
    const before = this.progress.running();
    begin();
    this.begun.set(this.progress.running().filter((item) => !before.includes(item)));
  }
}
