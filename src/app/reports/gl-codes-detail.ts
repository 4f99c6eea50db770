/*
 * Reports a client's general ledger entries, either for a range of dates or for one batch. The
 * batches, the sort codes and the department flag are loaded first, and the report screen takes
 * the place of the bare heading once they are there. The filters act on one another: combining
 * employees depends on associated clients, and ticking the totals rearranges the sorts. A run goes
 * to one of two endpoints, and both answer in the shape that `rows` reads.
 */
import { Component, computed, inject } from '@angular/core';
import { map } from 'rxjs';
import { replyTo, withoutInformation } from '../core/back-office/reply';
import { Loaded } from '../core/messages/loaded';
import { readMoney } from '../core/money/money';
import { AuthService } from '../core/session/auth-service';
import { codeOptions } from '../core/ui/select-box/options';
import { joined } from '../core/ui/text/texts';
import { ReportsGlCodeDetailsService } from '../reporting/data/payroll-reports';
import { CheckBox } from '../reporting/report-screen/filters/check-box';
import { Choice } from '../reporting/report-screen/filters/choice';
import { ClientJoin } from '../reporting/report-screen/filters/client-join';
import { DateRange, dateLine, refuseBeyond } from '../reporting/report-screen/filters/date-range';
import { FreeText } from '../reporting/report-screen/filters/free-text';
import { Modes } from '../reporting/report-screen/filters/modes';
import { defineReport } from '../reporting/report-screen/report';
import { ReportHeading } from '../reporting/report-screen/report-heading';
import { ReportScreen } from '../reporting/report-screen/report-screen';
import { SortBuilder, yesNo } from '../reporting/report-screen/filters/sort-builder';

interface Lists {
  clientGlBatches: { BatchNumber: string; BatchDescription: string }[];
  GlSortCodes: { GlSortCode: string; GlSortCodeDescription: string }[];
  deptDisplayFlag: { deptFlag: boolean }[];
}

interface Reply {
  generalCodesDetailReport: Record<
    | 'department'
    | 'clientNumber'
    | 'employeeName'
    | 'payDate'
    | 'voucherNumber'
    | 'generalLedgerCode'
    | 'debitAmount'
    | 'creditAmount',
    string
  >[];
}

/**
 * Compared exactly in `refusal` and in `sortByGlCode`, so it has to equal a `GlSortCode` of the
 * loaded lists.
 */
const glCode = 'CLIENT.GL.CODE';

@Component({
  selector: 'app-reports-client-gl-codes-detail',
  imports: [Loaded, ReportHeading, ReportScreen],
  template: `
    @if (lists.data()) {
      <app-report-screen [report]="report" />
    } @else {
      <app-report-heading [title]="report.title" />
      <ng-container *appLoaded="lists" />
    }
  `,
})
export class GlCodesDetail {
  private readonly reportsGlCodeDetailsService = inject(ReportsGlCodeDetailsService);
  /**
   * Taken once, when the component is created; the lists and each run of the report use this same
   * value.
   */
  private readonly clientID = inject(AuthService).getClientID();

  /** Without them, nothing could be run rightly. */
  protected readonly lists = replyTo(
    () => this.clientID,
    (clientID) =>
      this.reportsGlCodeDetailsService
        .getGLBatchesAndSortCodes<Lists>({ clientID })
        .pipe(map(withoutInformation)),
  );
  /**
   * Follows the lists, so the sort slots get their options when the reply arrives. It has to stand
   * before `sorts`, which takes hold of it while the fields are being set.
   */
  private readonly sortOptions = computed(() =>
    codeOptions(this.lists.data()?.GlSortCodes, 'GlSortCode', 'GlSortCodeDescription'),
  );

  /**
   * Held in a field, like the filters below, because the same object is listed under a mode and
   * again under its own name in `filters`.
   */
  private readonly dates = new DateRange();
  private readonly batch = new Choice({
    label: 'Batch',
    placeholder: 'Select Batch',
    // Adds a label for the list, such as '120 May' for batch '120' described as 'May'. The batch's
    // own fields are kept, since `BatchNumber` is the code of the choice and goes into the
    // request.
    items: () =>
      this.lists.data()?.clientGlBatches?.map((batch) => ({
        ...batch,
        text: joined(' ', batch.BatchNumber, batch.BatchDescription),
      })),
    code: 'BatchNumber',
    text: 'text',
    isWide: true,
  });
  private readonly associated = new ClientJoin('Include Associated Clients', false).clearing();
  /**
   * Offered only while associated clients are both on offer and chosen. `request` and `exports`
   * test `associated` once more, so a tick left here does not count without it.
   */
  private readonly combined = new CheckBox('Combine Employees Together')
    .when(() => this.associated.isOffered() && !!this.associated.value())
    .clearing();
  private readonly sorts = new SortBuilder({
    options: this.sortOptions,
    slotCount: 4,
    ends: 'subtotals',
  }).clearing();
  /**
   * The callback may name `totalsOnly` inside its own definition because it runs on a later
   * choice, when the field is set. Taking the tick away leaves the sorts as they stand.
   */
  private readonly totalsOnly = new CheckBox('Totals Only').onChoice(() => {
    if (this.totalsOnly.value()) this.sortByGlCode();
  });

  protected readonly report = defineReport({
    title: 'Client GL Codes Detail Report',
    filters: {
      mode: new Modes({
        'By Date Range': [this.dates, this.associated, this.combined],
        'By Batch': [this.batch],
      }),
      dates: this.dates,
      batch: this.batch,
      generalLedgerCode: new FreeText('GL Code'),
      totalsOnly: this.totalsOnly,
      associated: this.associated,
      combined: this.combined,
      sorts: this.sorts,
    },
    // The sort is checked although ticking the box chooses it, because the slots can be changed
    // afterwards and the lists may not hold the code. This warning comes before the check of the
    // dates, so one refusal is given at a time.
    refusal: ({ dates, totalsOnly, sorts }) =>
      totalsOnly && !sorts.some(({ value }) => value === glCode)
        ? { title: 'Warning', text: 'GL Code should be selected in sort options', isNoRun: true }
        : refuseBeyond('one quarter', dates),
    // The presence of a batch picks the endpoint. The dates and the two client flags go only with
    // the range of dates, and combining is sent as true only together with associated clients.
    request: ({ batch, dates, associated, combined, totalsOnly, generalLedgerCode, sorts }) => {
      const options = {
        clientID: this.clientID,
        totalsOnly: !!totalsOnly,
        generalLedgerCode,
        sorts,
      };
      return batch
        ? this.reportsGlCodeDetailsService.getGlCodeDetailsByBatch<Reply>({
            ...options,
            batchNumber: batch.BatchNumber,
          })
        : this.reportsGlCodeDetailsService.getGlCodeDetailsDataByDateRange<Reply>({
            ...options,
            ...dates,
            includeAssociatedClients: !!associated,
            combineEmployeesTogether: !!associated && !!combined,
          });
    },
    rows: ({ generalCodesDetailReport }) =>
      generalCodesDetailReport?.map((row) => ({
        department: row.department,
        client: row.clientNumber,
        name: row.employeeName,
        payDate: row.payDate,
        voucher: row.voucherNumber,
        clientGlCodes: row.generalLedgerCode,
        dbAmount: readMoney(row.debitAmount),
        crAmount: readMoney(row.creditAmount),
      })),
    // A function, because the department flag comes with the lists, which are not there when this
    // field is set. A missing flag hides the column.
    columns: () => [
      {
        title: 'Department',
        dataKey: 'department',
        hideColumn: !this.lists.data()?.deptDisplayFlag?.[0]?.deptFlag,
      },
      { title: 'Client', dataKey: 'client' },
      { title: 'Employee Name', dataKey: 'name' },
      { title: 'Pay Date', dataKey: 'payDate' },
      { title: 'Voucher', dataKey: 'voucher' },
      { title: 'Client GL Codes', dataKey: 'clientGlCodes' },
      { title: 'Client DB Amount', dataKey: 'dbAmount', valueType: 'amount' },
      { title: 'Client CR Amount', dataKey: 'crAmount', valueType: 'amount' },
    ],
    // Allows a line for each sort and four for the rest: two sorts give 6. The four are filled by
    // a range of dates with associated clients, namely the dates, the client ids, the two answers
    // about clients and the totals. Positions count from zero, hence the 1 added to each.
    exports: ({ batch, dates, associated, combined, totalsOnly, generalLedgerCode, sorts }) => ({
      title: 'Client GL Codes Detail',
      fontSize: 7.5,
      filterLineCount: sorts.length + 4,
      filterText:
        (batch
          ? `Batch: ${batch.BatchNumber}\n`
          : dateLine(dates) +
            (associated ? `Clients: ${this.associated.clientIds}\n` : '') +
            `Include Associated Client?  ${yesNo(associated)}` +
            `  Combine Employees Together?  ${yesNo(associated && combined)}\n`) +
        `Totals Only: ${yesNo(totalsOnly)}  GL Code: ${generalLedgerCode}\n` +
        sorts
          .map(
            ({ position, text, subtotal }) =>
              `Sort Option ${position + 1}: ${text}    Subtotal: ${yesNo(subtotal)}\n`,
          )
          .join(''),
    }),
  });

  /** Totals are made for each GL code, so it comes first. */
  private sortByGlCode(): void {
    // Undefined when the lists do not offer the code. The first slot is then emptied without a
    // subtotal, and `refusal` stops the run.
    const option = this.sortOptions().find(({ value }) => value === glCode);
    // A slot holds the text of its option, not the code, so the texts are compared; empty slots
    // are passed over.
    const former = this.sorts.slots().findIndex(({ sort }) => sort && sort === option?.text);
    // Frees the slot further down before the first one is filled, so that the code does not stand
    // in two. If it was in slot 2, slot 2 is emptied and slot 0 takes it, replacing what was
    // there. At 0 or -1 there is nothing to free.
    if (former > 0) this.sorts.choose(former, { sort: '', subtotal: false });
    this.sorts.choose(0, { sort: option?.text ?? '', subtotal: !!option });
  }
}
