/*
 * Shows the earnings lines of one pay stub in a dialog, below the name and address of the company,
 * and offers them for export. The voucher number of the selected stub leads to a call on the
 * source, and its reply feeds both the rows and the company's address. Grid and export are built
 * from the same rows and column definitions, so a change to either reaches both. The source
 * decides on the words, the call and whether pay is shown.
 */
import { Component, computed, inject, input } from '@angular/core';
import { map, of } from 'rxjs';
import type { Envelope } from '../../core/back-office/back-office';
import { emptyRefuses, replyTo } from '../../core/back-office/reply';
import { Loaded } from '../../core/messages/loaded';
import { readMoney } from '../../core/money/money';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { DialogFrame } from '../../core/ui/dialog/dialog';
import { joined } from '../../core/ui/text/texts';
import { gridColumn, type ScreenColumn } from '../../reporting/report-screen/report';
import { TableExports } from '../../reporting/report-screen/table-exports';
import type {
  PayStubCharge,
  PayStubEarningsReply,
  PayStubInfo,
} from './employee-pay-stubs-service';
import { ClientPayStubs, type PayStubSource } from './pay-stub-source';

/** For a pay stub that can't be named. */
const noEarnings: Envelope<PayStubEarningsReply> = {
  JSONOUT: { responseBody: { payStubDetail: [], clientDetail: [] } },
};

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
          [label]="texts().txt_list"
          height="65dvh"
          [rows]="rows()"
          [columns]="gridColumns()"
          [pageSize]="50"
          [pageSizes]="[50, 100, 200]"
        />
      </ng-container>
    </app-dialog-frame>
  `,
  styles: `
    .part {
      white-space: pre-line;
    }
  `,
})
export class PayStubEarnings {
  /**
   * Partial, because an opener may know no more than the voucher number.
   */
  readonly selectedPayStub = input.required<Partial<PayStubInfo>>();
  readonly employeeId = input.required<string>();
  /** For the title, when the pay stub tells none */
  readonly checkNumber = input<string>();
  /**
   * The default is injected while the component is being created, as inject() demands. Another
   * portal passes its own source instead.
   */
  readonly source = input<PayStubSource>(inject(ClientPayStubs));

  protected readonly texts = computed(() => this.source().earningTexts());
  protected readonly title = computed(() => {
    // With || an empty check number also gives way to the input; ?? would keep the empty text.
    const checkNumber = this.selectedPayStub().checkNumber || this.checkNumber();
    return `${this.texts().title}: ${checkNumber ?? ''}`;
  });

  /**
   * An empty voucher number makes no call: noEarnings stands in as a reply with two empty lists,
   * so the dialog opens without rows. Replies to real calls pass through emptyRefuses first.
   */
  protected readonly earnings = replyTo(
    () => this.selectedPayStub().voucherNumber || '',
    (voucherNumber) =>
      voucherNumber
        ? this.source().getEarnings(voucherNumber, this.employeeId()).pipe(map(emptyRefuses))
        : of(noEarnings),
  );

  /**
   * The converted fields come after the spread so that they replace the texts of the reply. For
   * example, hoursUnits 0 or '' turns into null, while the text '0.00' is truthy and still goes to
   * readMoney. Before a reply has come there are simply no rows.
   */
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

  /**
   * Keys are checked against PayStubCharge, but values are unknown because the rows hold converted
   * amounts instead of the texts. Rate and amount are the two columns that depend on showsPay();
   * the hours stay in either case.
   */
  private readonly columns = computed(
    (): ScreenColumn<Partial<Record<keyof PayStubCharge, unknown>>>[] => {
      const texts = this.texts();
      const hideColumn = !this.source().showsPay();
      return [
        { title: texts.txt_date, dataKey: 'chargeDate', grid: { format: 'date' } },
        { title: texts.txt_desc, dataKey: 'payCodeDesc' },
        { title: texts.txt_hrs_unit, dataKey: 'hoursUnits', valueType: 'number' },
        { title: texts.txt_hrs_wrkd, dataKey: 'hoursWorked', valueType: 'number' },
        { title: texts.txt_pay_rate, dataKey: 'payRate', valueType: 'rate', hideColumn },
        { title: texts.txt_pay_amt, dataKey: 'payAmount', valueType: 'amount', hideColumn },
        { title: texts.txt_shift, dataKey: 'shift' },
        { title: texts.txt_job, dataKey: 'job' },
        { title: texts.txt_dep, dataKey: 'department' },
        { title: texts.txt_div, dataKey: 'division' },
        { title: texts.txt_loc, dataKey: 'location' },
        { title: texts.txt_prj, dataKey: 'project' },
      ];
    },
  );
  protected readonly gridColumns = computed(() => this.columns().map(gridColumn));

  /** Name, address and telephone */
  protected readonly companyParts = computed(() => {
    // The reply wraps its single company in a list, which may be missing or empty; then there are
    // no parts at all.
    const company = this.earnings.data()?.clientDetail?.[0];
    if (!company) return [];
    const { clientCity, clientState, clientZipCode } = company;
    const address = [
      company.clientAddress1,
      company.clientAddress2,
      joined(', ', clientCity, clientState, clientZipCode),
    ];
    // Empty address lines are dropped before joining, so a missing second line leaves no gap. The
    // line breaks show on screen because the style of .part is pre-line.
    return [company.clientName, address.filter(Boolean).join('\n'), company.clientTeamPhone];
  });

  protected readonly table = computed(() => {
    // Joins and splits again because the address is one part with several lines. A name, a
    // two-line address and a telephone are three parts but give four lines, and filterLineCount
    // needs the lines.
    const lines = this.companyParts().filter(Boolean).join('\n').split('\n');
    return {
      title: 'Earnings Details',
      filterLineCount: lines.length,
      filterText: lines.join('\n'),
      fontSize: 9,
      rows: this.rows(),
      columns: this.columns(),
    };
  });
}
