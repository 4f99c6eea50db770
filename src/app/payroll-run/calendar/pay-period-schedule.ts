import { afterNextRender, Component, computed, ElementRef, inject, input } from '@angular/core';
import { cellText } from '../../core/ui/data-grid/cell-text';
import type { GridColumn } from '../../core/ui/data-grid/column';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { DialogFrame } from '../../core/ui/dialog/dialog';
import { PrintingReportService } from '../../reporting/export/printing-report-service';
import { ExportBar } from '../../reporting/report-screen/export-bar';
import { readDay } from '../../core/dates/calendar-day';
import type { PayPeriod } from './client-payroll-calendar-service';

/** All pay periods of a pay group, to read, print and keep. */
@Component({
  selector: 'app-pay-period-schedule',
  imports: [DataGrid, DialogFrame, ExportBar],
  template: `
    <app-dialog-frame title="Pay Period Schedule">
      <app-data-grid
        label="Pay periods"
        cards="narrow"
        height="max(20rem, 100dvh - 13rem)"
        [rows]="schedule()"
        [columns]="columns"
        [rowClass]="rowClass"
      />
      <ng-container dialogFooter>
        <app-export-bar
          formats="pdf"
          [rowCount]="schedule().length"
          (printed)="write(true)"
          (downloaded)="write(false)"
        />
      </ng-container>
    </app-dialog-frame>
  `,
})
export class PayPeriodSchedule {
  private readonly printingReportService = inject(PrintingReportService);

  readonly schedule = input.required<readonly PayPeriod[]>();

  protected readonly columns: (GridColumn<PayPeriod> & { field: string; caption: string })[] = [
    { field: 'payDate', caption: 'Pay Date', format: 'date' },
    { field: 'payDay', caption: 'Pay Day' },
    { field: 'payPeriodStart', caption: 'Period Start', format: 'date' },
    { field: 'payPeriodEnd', caption: 'Period End', format: 'date' },
    { field: 'callInDate', caption: 'Call In', format: 'date' },
    { field: 'deliverOnDate', caption: 'Deliver On', align: 'right' },
  ];

  private readonly current = computed(() => {
    const today = new Date().setHours(0, 0, 0, 0);
    return this.schedule().find(({ payPeriodEnd }) => +(readDay(payPeriodEnd) ?? 0) >= today);
  });
  protected readonly rowClass = (period: PayPeriod) =>
    period === this.current() ? 'current bg-primary-subtle fw-semibold' : '';

  constructor() {
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    afterNextRender(() =>
      nativeElement.querySelector('.current')?.scrollIntoView({ block: 'center' }),
    );
  }

  protected write(print: boolean): void {
    this.printingReportService.printOrDownloadPDF({
      title: 'Pay Period Schedule',
      print,
      rows: this.schedule().map((period) =>
        Object.fromEntries(this.columns.map((column) => [column.field, cellText(column, period)])),
      ),
      columns: this.columns.map(({ field, caption }) => ({ title: caption, dataKey: field })),
    });
  }
}
