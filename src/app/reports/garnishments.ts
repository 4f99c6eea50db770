/*
 * Shows one garnishment docket at a time: the terms of the order on one tab, the payments made
 * under it on the other. The list of dockets loads first, and the chosen entry supplies the docket
 * number and employee id for the report. Two requests then run side by side, their answers are
 * merged into a single reply, and `rows` turns that reply into an array of exactly one record,
 * which the template reads as `garnishments[0]`. A refusal of the history is kept inside that
 * record, so the terms can still be read when the payments cannot.
 */
import { Component, inject, signal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { forkJoin, map } from 'rxjs';
import type { Sparse } from '../core/back-office/filled';
import { bodyOf, emptyRefuses, messageOf } from '../core/back-office/reply';
import { ReplyBox } from '../core/messages/reply-box';
import { readMoney } from '../core/money/money';
import { TabBar } from '../core/page/tab-bar';
import { AuthService } from '../core/session/auth-service';
import { NothingHere } from '../core/ui/card/nothing-here';
import { DataGrid } from '../core/ui/data-grid/data-grid';
import { RecordFields } from '../core/ui/field/record-fields';
import { byText } from '../core/ui/text/text-order';
import { joined } from '../core/ui/text/texts';
import { ReportsPayrollGarnishmentsService } from '../reporting/data/history-reports';
import { PrintingReportService } from '../reporting/export/printing-report-service';
import { Choice } from '../reporting/report-screen/filters/choice';
import { listReader } from '../reporting/report-screen/filters/code-lists';
import { ExportBar } from '../reporting/report-screen/export-bar';
import {
  asReceived,
  defineReport,
  gridColumn,
  type ScreenColumn,
} from '../reporting/report-screen/report';
import { ReportEntry } from '../reporting/report-screen/report-entry';
import { ReportResult } from '../reporting/report-screen/report-result';
import { ReportScreen } from '../reporting/report-screen/report-screen';
import { TableExports } from '../reporting/report-screen/table-exports';

type Docket = Record<'docket' | 'employeeId' | 'employeeName', string>;

/**
 * The field names are drawn from `terms`, so a term added there is part of the reply's type at
 * once. `garnishmentType` is added by hand because it steers the formatting in `fieldsOf` and has
 * no line of its own on the tab.
 */
interface DocketInformation {
  DocketInformation: Record<(typeof terms)[number]['field'] | 'garnishmentType', string>[];
}

type Payment = Record<
  | 'voucherNumber'
  | 'voucherDate'
  | 'voucherDue'
  | 'payeeId'
  | 'checkDate'
  | 'checkNumber'
  | 'checkAmount',
  string
>;

interface History {
  garnishmentHistory: Payment[];
}

/**
 * `as const` keeps each `field` a literal, which the type above needs to build its keys. Two
 * entries share the label Annotation, so go by the `field`, not the label, when looking for one.
 */
const terms = [
  { label: 'Employee Docket Number', field: 'docketNumber' },
  { label: 'Receipt Date', field: 'receiptDate' },
  { label: 'Issuing Authority', field: 'issuingAuthority' },
  { label: 'Category', field: 'category' },
  { label: 'Garnishment Limit', field: 'garnishmentLimit' },
  { label: 'Flat Amount', field: 'garnishmentTypeAmount' },
  { label: 'Start Date', field: 'startDate' },
  { label: 'End Date', field: 'stopDate' },
  { label: 'Pay Period Limit', field: 'payPeriodLimit' },
  { label: 'Payee ID', field: 'payeeId' },
  { label: 'Deduction Code', field: 'deductionCode' },
  { label: 'Garnishment Fee', field: 'garnishmentFee' },
  { label: 'Maximum Garnishment %', field: 'maximumGarnishment' },
  { label: 'Maximum Basis', field: 'maximumBasis' },
  { label: 'Suppress Pay Types', field: 'suppressPayTypes' },
  { label: 'Annotation', field: 'annotation1' },
  { label: 'Annotation', field: 'annotation2' },
  { label: 'Override Amount', field: 'overrideAmount' },
  { label: 'Override Start Date', field: 'overrideStartDate' },
  { label: 'Override Stop Date', field: 'overrideStopDate' },
] as const;

/** With the sign of money, but for what is a percentage of the pay. */
function fieldsOf(garnishmentType?: string | null) {
  // The limit and the fee are money whatever the type. The flat amount and the override join them
  // only when the type is exactly 'FLAT AMOUNT'; with another type, null or undefined they are
  // shown without a format.
  const amounts = ['garnishmentLimit', 'garnishmentFee'];
  if (garnishmentType === 'FLAT AMOUNT') amounts.push('garnishmentTypeAmount', 'overrideAmount');
  // A term that needs the format is copied, not changed, because `terms` is one list shared by
  // each call.
  return terms.map((term) =>
    amounts.includes(term.field) ? { ...term, format: 'currency' as const } : term,
  );
}

/** What an authority orders to be withheld from an employee's pay, and what was withheld and paid. */
@Component({
  selector: 'app-reports-payroll-garnishments',
  imports: [
    DataGrid,
    ExportBar,
    NothingHere,
    RecordFields,
    ReplyBox,
    ReportResult,
    ReportScreen,
    TabBar,
    TableExports,
  ],
  template: `
    <app-report-screen [report]="report">
      <ng-container *appReportResult="report; let garnishments">
        @let garnishment = garnishments[0];
        <app-tab-bar label="Garnishment" [tabs]="tabs" [(selected)]="tab" />
        @if (tab() === 'history') {
          @if (garnishment.refusal) {
            <app-reply-box [of]="garnishment.refusal" />
          } @else {
            <div class="history">
              <app-table-exports [table]="garnishment.history" />
              <app-data-grid
                search
                label="History"
                [rows]="garnishment.history.rows"
                [columns]="gridColumns"
              />
            </div>
          }
        } @else if (garnishment.terms) {
          <app-export-bar
            class="justify-content-end mb-2"
            formats="print"
            [rowCount]="1"
            (printed)="print(garnishment.history.filterText)"
          />
          <div class="card card-body">
            <app-record-fields
              id="docketTerms"
              [record]="garnishment.terms"
              [fields]="garnishment.fields"
            />
          </div>
        } @else {
          <app-nothing-here text="No data" />
        }
      </ng-container>
    </app-report-screen>
  `,
  styles: `
    app-tab-bar {
      display: block;
      margin-bottom: 0.75rem;
    }

    .history {
      --grid-cell-padding: 0.375rem 0.75rem;
      position: relative;
      font-size: 0.875rem;
    }

    app-table-exports {
      display: block;
      margin-bottom: 0.5rem;
    }

    /* Beside the grid's search box, where there is room. */
    @media (min-width: 440px) {
      app-table-exports {
        position: absolute;
        right: calc(180px + 0.75rem);
      }
    }
  `,
})
export class Garnishments {
  private readonly garnishmentsService = inject(ReportsPayrollGarnishmentsService);
  private readonly printingReportService = inject(PrintingReportService);
  private readonly entry = new ReportEntry();
  private readonly readLists = listReader();

  /**
   * The template compares `tab()` with 'history' and shows the terms for any other value, so a new
   * name for that route has to be changed there as well.
   */
  protected readonly tabs = [
    { name: 'Docket Information', route: 'docketInformation' },
    { name: 'History', route: 'history' },
  ];
  protected readonly tab = signal('docketInformation');

  /**
   * Loads again when the caller changes: the dockets of one employee if there is one, else those
   * of the whole client. If the reader hands on no lists, that empty value is passed through; an
   * answer without dockets becomes an empty array instead, so the two stay distinct.
   */
  private readonly dockets = rxResource({
    params: () => this.entry.caller(),
    stream: ({ params: { employee } }) =>
      this.readLists(
        employee
          ? this.garnishmentsService.getEmployeeDocketDowpdownData<Dockets>(employee)
          : this.garnishmentsService.getDocketDowpdownData<Dockets>(),
      ).pipe(map((lists) => lists && (lists.availableDockets ?? []).map(named).sort(byName))),
  });

  /**
   * Has to stand before `gridColumns`, which maps it while the instance is being built, since
   * class fields are set from top to bottom. `rows` gives the same array to the table for export,
   * so grid and export share their columns. Whether the check amount is hidden is settled once,
   * when the component is created.
   */
  private readonly columns: ScreenColumn<ReturnType<typeof rowOf>>[] = [
    { title: 'Voucher Number', dataKey: 'voucherNumber', dataType: 'number' },
    { title: 'Voucher Date', dataKey: 'voucherDate' },
    {
      title: 'Voucher Due',
      dataKey: 'voucherDue',
      dataType: 'number',
      ...asReceived,
    },
    { title: 'Payee ID', dataKey: 'payeeId' },
    { title: 'Paid On', dataKey: 'paidOn' },
    { title: 'Paid Check', dataKey: 'paidCheck' },
    {
      title: 'Check Amount',
      dataKey: 'checkAmount',
      valueType: 'amount',
      hideColumn: !inject(AuthService).getShowPayRate(),
    },
  ];
  protected readonly gridColumns = this.columns.map(gridColumn);

  protected readonly report = defineReport({
    title: 'Garnishments',
    parent: 'the page before',
    filters: {
      docket: new Choice({
        label: 'Docket',
        placeholder: 'Select Docket',
        // A function, because the dockets have not arrived when this field is set; the choice
        // reads them from the resource later.
        items: () => this.dockets.value(),
        code: 'id',
        text: 'text',
        isWide: true,
        emptyText: 'No Dockets Available',
      }),
    },
    // The client id is filled only when the report is opened for an employee; otherwise it goes
    // out as undefined.
    request: ({ docket }, { employee }) => {
      const asked = {
        docketNumber: docket?.docket,
        employeeId: docket?.employeeId,
        clientId: employee?.clientId,
      };
      // `forkJoin` waits until both requests are complete, and an error in either one fails the
      // pair. The answers are put back into one envelope, whose `responseBody` members are what
      // `rows` receives. The history is nested under its own name so that its message can be read
      // apart from the docket's.
      return forkJoin([
        this.garnishmentsService.getGarnishmentDocketInfo<DocketInformation>(asked),
        this.garnishmentsService.getGarnishmentHistoryInfo<History>(asked),
      ]).pipe(
        map(([information, history]) => ({
          JSONOUT: {
            responseBody: { ...bodyOf(emptyRefuses(information)), history: bodyOf(history) },
          },
        })),
      );
    },
    // Gives one record even when neither the docket information nor the history holds anything:
    // `terms` is then undefined and the table has no rows. The template depends on this, as it
    // reads element 0 without a check. The filter text has two lines, in step with
    // `filterLineCount`.
    rows: ({ DocketInformation, history }, { docket }) => [
      {
        terms: DocketInformation?.[0],
        fields: fieldsOf(DocketInformation?.[0]?.garnishmentType),
        refusal: messageOf(history),
        history: {
          title: 'Garnishments History',
          rows: (history?.garnishmentHistory ?? []).map(rowOf),
          columns: this.columns,
          fontSize: 8,
          filterLineCount: 2,
          filterText:
            `${joined(' - ', docket?.employeeName, docket?.employeeId)}\n` +
            `Docket Number: ${docket?.docket}\n`,
        },
      },
    ],
  });

  /**
   * Prints the element with the id `docketTerms`, which the template gives to the record fields.
   * The print button stands in the same branch as that element, so it is on the page when this
   * runs. The id is written in both places and has to stay the same.
   */
  protected print(filterText: string): void {
    this.printingReportService.printAsMultiImage({
      elementId: 'docketTerms',
      title: this.report.title,
      width: 1250,
      filterText,
      print: true,
    });
  }
}

interface Dockets {
  availableDockets: Docket[];
}

/**
 * The key joins employee and docket: employee '31' with docket '9' gets the id '31 9', so equal
 * docket numbers of two employees stay apart. Without a docket number the id is null. The docket's
 * own fields are kept, because `request` and the filter text read them from the chosen entry.
 */
function named(docket: Sparse<Docket>) {
  return {
    ...docket,
    id: docket.docket ? `${docket.employeeId} ${docket.docket}` : null,
    text: joined(' ', docket.employeeName, `(${docket.docket})`),
  };
}

const byName = byText<Sparse<Docket>>(({ employeeName }) => employeeName);

/**
 * The keys made here are the ones that `columns` may name, since its type is taken from this
 * function's result. The check's date and number become `paidOn` and `paidCheck`; the amount is
 * read as money, while the rest is passed on as received.
 */
function rowOf(payment: Sparse<Payment>) {
  return {
    voucherNumber: payment.voucherNumber,
    voucherDate: payment.voucherDate,
    voucherDue: payment.voucherDue,
    payeeId: payment.payeeId,
    paidOn: payment.checkDate,
    paidCheck: payment.checkNumber,
    checkAmount: readMoney(payment.checkAmount),
  };
}
