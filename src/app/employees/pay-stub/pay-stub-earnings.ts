import { Component, computed, inject, input } from '@angular/core';
import { replyTo } from '../../core/back-office/reply';
import { Loaded } from '../../core/messages/loaded';
import { readMoney } from '../../core/money/money';
import { AuthService } from '../../core/session/auth-service';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { gridColumn, type ScreenColumn } from '../../reporting/report-screen/report';
import { TableExports } from '../../reporting/report-screen/table-exports';
import {
  EmployeePayStubsService,
  type PayStubCharge,
  type PayStubInfo,
} from './employee-pay-stubs-service';

/** What a pay stub pays for, charge by charge, to read, print and keep. */
@Component({
  selector: 'app-employee-reports-paystub-earnings-details',
  imports: [DataGrid, DialogFrame, Loaded, TableExports],
  template: `
    <app-dialog-frame [title]="title()">
      <ng-container *appLoaded="earnings">
        <div class="d-flex flex-wrap align-items-start gap-3 mb-3">
          <address class="d-flex flex-wrap column-gap-5 flex-grow-1 mb-0">
            @for (part of companyParts(); track $index) {
              <span class="part">{{ part }}</span>
            }
          </address>
          <app-table-exports [table]="table()" />
        </div>
        <app-data-grid
          cards="narrow"
          label="Earnings"
          height="65dvh"
          [rows]="rows()"
          [columns]="gridColumns"
          [pageSize]="50"
          [pageSizes]="[50, 100, 200]"
        />
      </ng-container>
      <button
        dialogFooter
        type="button"
        class="btn btn-primary"
        (click)="dialog.dismiss('Cross click')"
      >
        Close
      </button>
    </app-dialog-frame>
  `,
  styles: `
    .part {
      white-space: pre-line;
    }
  `,
})
export class PayStubEarnings {
  private readonly authService = inject(AuthService);
  private readonly employeePayStubsService = inject(EmployeePayStubsService);
  protected readonly dialog = inject(DialogHandle);

  readonly selectedPayStub = input.required<
    Pick<PayStubInfo, 'voucherNumber'> & Partial<PayStubInfo>
  >();
  readonly employeeId = input.required<string>();
  /** For the title, when the pay stub tells none */
  readonly checkNumber = input<string>();

  protected readonly title = computed(() => {
    const checkNumber = this.selectedPayStub().checkNumber || this.checkNumber();
    return `Earning Details - Check Number: ${checkNumber ?? ''}`;
  });

  protected readonly earnings = replyTo(
    () => this.selectedPayStub().voucherNumber || undefined,
    (voucherNumber) =>
      this.employeePayStubsService.getPayStubEarnings(
        voucherNumber,
        this.employeeId(),
        this.authService.getEmployeeClientId(),
      ),
  );

  protected readonly rows = computed(() =>
    (this.earnings.data()?.payStubDetail ?? []).map((charge) => ({
      ...charge,
      // A number zero stands for "none" and stays empty.
      hoursUnits: readMoney(charge.hoursUnits || null),
      hoursWorked: readMoney(charge.hoursWorked || null),
      payRate: readMoney(charge.payRate || null),
      payAmount: readMoney(charge.payAmount || null),
    })),
  );

  private readonly hidesPay = !this.authService.getShowPayRate();
  private readonly columns: ScreenColumn<Record<keyof PayStubCharge, unknown>>[] = [
    { title: 'Date', dataKey: 'chargeDate', grid: { format: 'date' } },
    { title: 'Description', dataKey: 'payCodeDesc' },
    { title: 'Hrs/Units', dataKey: 'hoursUnits', valueType: 'number' },
    { title: 'Hrs Worked', dataKey: 'hoursWorked', valueType: 'number' },
    { title: 'Pay Rate', dataKey: 'payRate', valueType: 'rate', hideColumn: this.hidesPay },
    { title: 'Pay Amount', dataKey: 'payAmount', valueType: 'amount', hideColumn: this.hidesPay },
    { title: 'Shift', dataKey: 'shift' },
    { title: 'Job', dataKey: 'job' },
    { title: 'Department', dataKey: 'department' },
    { title: 'Division', dataKey: 'division' },
    { title: 'Location', dataKey: 'location' },
    { title: 'Project', dataKey: 'project' },
  ];
  protected readonly gridColumns = this.columns.map(gridColumn);

  /** Name, address and telephone */
  protected readonly companyParts = computed(() => {
    const company = this.earnings.data()?.clientDetail?.[0];
    if (!company) return [];
    const { clientCity, clientState, clientZipCode } = company;
    const address = [
      company.clientAddress1,
      company.clientAddress2,
      `${clientCity}, ${clientState}, ${clientZipCode}`,
    ];
    return [company.clientName, address.filter(Boolean).join('\n'), company.clientTeamPhone];
  });

  protected readonly table = computed(() => {
    const lines = this.companyParts().filter(Boolean).join('\n').split('\n');
    return {
      title: 'Earnings Details',
      filterLineCount: lines.length,
      filterText: lines.join('\n'),
      fontSize: 9,
      rows: this.rows(),
      columns: this.columns,
    };
  });
}
