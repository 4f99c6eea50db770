/*
 * Lets the user choose a year and one of its invoices, and makes a file from the ledger lines of
 * that invoice. The year drives the invoices resource, whose result becomes the items of the
 * second choice. The reply then goes through accountingFile, together with a layout that is
 * remembered for as long as the component lives.
 */
import { Component, inject } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { map } from 'rxjs';
import { DisplayAlertMessageService } from '../core/messages/display-alert-message-service';
import { AuthService } from '../core/session/auth-service';
import { joined } from '../core/ui/text/texts';
import {
  AccountingDownloadService,
  ReportsInvoiceReprintService,
} from '../reporting/data/payroll-reports';
import { Choice } from '../reporting/report-screen/filters/choice';
import { listReader } from '../reporting/report-screen/filters/code-lists';
import { reportYear } from '../reporting/report-screen/filters/report-year';
import { defineFileReport, FileReport } from '../reporting/report-screen/file-report';
import type { Answer } from '../reporting/report-screen/report';
import { accountingFile, type AccountingReply } from './accounting-file';

interface Invoice {
  InvoiceNumber: string;
  InvoiceDate: string;
  BatchNumber: string;
  BatchDescription: string;
}

/** The ledger lines of an invoice as a file for the client's accounting package. */
@Component({
  selector: 'app-reports-payroll-accounting-download',
  imports: [FileReport],
  template: `<app-file-report [report]="report" />`,
})
export class AccountingDownload {
  private readonly authService = inject(AuthService);
  private readonly message = inject(DisplayAlertMessageService);
  private readonly accountingDownloadService = inject(AccountingDownloadService);
  private readonly reportsInvoiceReprintService = inject(ReportsInvoiceReprintService);

  /** The same year again asks again for invoices that couldn't be had. */
  private readonly year = reportYear().onChoice(() => {
    this.message.resetGlobalMessage();
    // The chosen invoice belongs to the list of the former choice, so it is dropped before another
    // list arrives.
    this.invoice.clear();
    // The resource loads by itself when its params change. The same year leaves them equal, so a
    // reload has to be asked for.
    if (!this.invoice.items().length) this.invoices.reload();
  });

  /** Belongs to the client: a later reply may leave it out. */
  private layout: Pick<Answer<AccountingReply>, 'accountingType' | 'columnNameList'> = {};

  private readonly readLists = listReader();
  private readonly invoices = rxResource({
    // Without a year the params are undefined, which keeps the resource idle and sends no request.
    params: () => this.year.value()?.year,
    stream: ({ params: batchYear }) =>
      this.readLists(
        this.reportsInvoiceReprintService.getInvoiceReprint<{ invoicesByYear: Invoice[] }>({
          batchYear,
        }),
      ).pipe(
        map(
          (lists) =>
            lists &&
            (lists.invoicesByYear ?? []).map((invoice) => ({
              ...invoice,
              text: joined(
                ', ',
                joined(' ', invoice.BatchNumber, invoice.BatchDescription),
                invoice.InvoiceDate,
              ),
            })),
        ),
      ),
  });
  private readonly invoice = new Choice({
    label: 'Invoice',
    placeholder: 'Select Batch',
    // Reading the value of a failed resource can throw, so hasValue is asked first.
    items: () => (this.invoices.hasValue() ? this.invoices.value() : undefined),
    code: 'InvoiceNumber',
    text: 'text',
    isWide: true,
    isLocked: () => !this.year.value(),
    emptyText: 'No Invoices Available',
  });

  protected readonly report = defineFileReport({
    title: 'Accounting Download',
    filters: { year: this.year, invoice: this.invoice },
    request: ({ invoice }) =>
      this.accountingDownloadService.getAccountingDownload<AccountingReply>({
        invoiceNumber: invoice?.InvoiceNumber,
      }),
    // Fields that come filled replace the remembered ones, and the spread lays the remembered ones
    // over the reply. If a first reply names CUST and its columns and the next brings nothing but
    // lines, the second file is still laid out as CUST.
    file: (reply) => {
      const { accountingType, columnNameList } = reply;
      if (accountingType?.[0]?.accountingTypeName) this.layout.accountingType = accountingType;
      if (columnNameList?.length) this.layout.columnNameList = columnNameList;
      return accountingFile({ ...reply, ...this.layout }, this.authService.getShowPayRate());
    },
  });
}
