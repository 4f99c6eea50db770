import { Component, computed, inject, input } from '@angular/core';
import { replyTo } from '../../core/back-office/reply';
import { AlertBox } from '../../core/messages/alert-box';
import { Loaded } from '../../core/messages/loaded';
import { PageHeading } from '../../core/page/page-heading';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { Dialog } from '../../core/ui/dialog/dialog';
import { PrintingReportService } from '../../reporting/export/printing-report-service';
import type { DownloadOption } from '../../reporting/export/report';
import { ExportBar } from '../../reporting/report-screen/export-bar';
import { gridColumn, type ScreenColumn } from '../../reporting/report-screen/report';
import { followActions, shownEmployee } from '../details/shown-employee';
import { ClientEmployeePTOService, type TimeOffRegister } from './client-employee-pto-service';
import { TimeOffDetails } from './time-off-details';

/** In the order in which the PDF prints the fields. */
function registerRow(register: TimeOffRegister) {
  return {
    carryOverHours: register.carryOver,
    carryOverExpirationDate: register.carryOverExpiresDate,
    hoursAccrued: register.hoursAccrued,
    hoursTaken: register.hoursTaken,
    hoursAvailable: register.hoursAvailable,
    maxUseAvailable: register.maxUseAvailable,
    accruedThruDate: register.accruedThruDate,
    yearEndDate: register.yearEndDate,
    ptoType: register.ptoType,
    ptoDescription: register.ptoDescription,
  };
}

type Row = ReturnType<typeof registerRow>;

const balanceColumns: ScreenColumn<Row>[] = [
  { title: 'Carry Over Hours', dataKey: 'carryOverHours', valueType: 'number' },
  {
    title: 'Carry Over Expiration Date',
    dataKey: 'carryOverExpirationDate',
    grid: { caption: 'Carry Over\nExpiration Date' },
  },
  { title: 'Hours Accrued', dataKey: 'hoursAccrued', valueType: 'number' },
  { title: 'Hours Taken', dataKey: 'hoursTaken', valueType: 'number' },
  { title: 'Hours Available', dataKey: 'hoursAvailable', valueType: 'number' },
  {
    title: 'Max Use Available',
    dataKey: 'maxUseAvailable',
    valueType: 'number',
    grid: { caption: 'Max Use\nAvailable' },
  },
  { title: 'Accrued Thru Date', dataKey: 'accruedThruDate' },
  { title: 'Year End Date', dataKey: 'yearEndDate' },
];
const sheetColumns = [{ title: 'PTO Description', dataKey: 'ptoDescription' }, ...balanceColumns];

/** In the order in which the kinds first appear. */
function tables(rows: Row[], key: 'ptoType' | 'ptoDescription') {
  return [...new Set(rows.map((row) => row[key]))].map((kind) => {
    const own = rows.filter((row) => row[key] === kind);
    return { name: own[0].ptoDescription, rows: own, columns: balanceColumns };
  });
}

const noResults =
  'There are no results available for the request per user security or filter criteria.';

/** An employee's time off: a table for each kind, and all entries behind them in a dialog. */
@Component({
  selector: 'app-employee-details-pto',
  imports: [AlertBox, DataGrid, ExportBar, Loaded, PageHeading],
  template: `
    <app-page-heading text="Time Off">
      <app-export-bar
        [rowCount]="rows()?.length"
        (printed)="writePdf(true)"
        (downloaded)="onDownload($event)"
      />
      <button type="button" class="btn btn-sm btn-outline-primary" (click)="openDetails()">
        VIEW DETAILS
      </button>
    </app-page-heading>
    <ng-container *appLoaded="timeOff">
      @for (kind of kinds(); track $index) {
        <section class="mb-4">
          <h2 class="h5">{{ kind.name }}</h2>
          <app-data-grid
            cards="narrow"
            [label]="kind.name"
            [rows]="kind.rows"
            [columns]="gridColumns"
          />
        </section>
      } @empty {
        <app-alert-box type="info" [text]="noResults" />
      }
    </ng-container>
  `,
})
export class TimeOff {
  readonly employeeId = input.required<string>();

  private readonly service = inject(ClientEmployeePTOService);
  private readonly printingReportService = inject(PrintingReportService);
  private readonly dialog = inject(Dialog);

  protected readonly noResults = noResults;
  protected readonly gridColumns = balanceColumns.map(gridColumn);

  protected readonly timeOff = replyTo(shownEmployee(this.employeeId), ({ employeeId, clientId }) =>
    this.service.getEmployeePTOData(employeeId, clientId),
  );
  protected readonly rows = computed(() =>
    this.timeOff.data()?.employeePtoSummary?.map(registerRow),
  );
  protected readonly kinds = computed(() => tables(this.rows() ?? [], 'ptoType'));

  constructor() {
    followActions(this.timeOff);
  }

  protected openDetails(): void {
    this.dialog.open(TimeOffDetails, {
      size: 'xl',
      inputs: { selectedEmployeeId: this.employeeId() },
    });
  }

  /** A table for each description: kinds that read alike share one. */
  protected writePdf(print: boolean): void {
    this.printingReportService.printOrDownloadPDFMultiTable({
      title: 'Time Off',
      print,
      fontSize: 6,
      sections: tables(this.rows()!, 'ptoDescription'),
    });
  }

  protected onDownload(format: DownloadOption): void {
    if (format.bookType === 'pdf') {
      this.writePdf(false);
      return;
    }
    this.printingReportService.onDownload({
      title: 'Time Off',
      // This list has always left as spreadsheet XML.
      format: format.bookType === 'biff8' ? { ...format, bookType: 'xlml' } : format,
      data: this.printingReportService.updateDataProvider(this.rows()!, sheetColumns),
    });
  }
}
