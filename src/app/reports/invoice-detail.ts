/*
 * Shows a single invoice whose number comes from the route. The route parameters are a signal and
 * the report definition is computed from it, so a new number yields a new title, request and
 * export text. The reply is a flat list of lines: the first one supplies the heading details, and
 * all of them become table rows.
 */
import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { filled } from '../core/back-office/filled';
import { readMoney } from '../core/money/money';
import { AuthService } from '../core/session/auth-service';
import { InvoiceReprintDataService } from '../reporting/data/payroll-reports';
import { defineReport } from '../reporting/report-screen/report';
import { ReportScreen } from '../reporting/report-screen/report-screen';

/** Every line says of which invoice it is. */
const noLine = {
  valueDescription: '',
  valueAmount: '',
  batchNumber: '',
  invoiceDate: '',
  periodEndingDate: '',
};

interface Reply {
  invoiceReprint: (typeof noLine)[];
  reportOptions: { useLegalName: boolean }[];
}

const analytics = '/client/payroll/analytics?requestSource=payrollAnalytics';

/** A copy of one invoice, opened from the list in the reports or in the payroll section. */
@Component({
  selector: 'app-invoice-reprint-details',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report()" />`,
})
export class InvoiceDetail {
  private readonly authService = inject(AuthService);
  private readonly invoiceReprintDataService = inject(InvoiceReprintDataService);
  private readonly route = inject(ActivatedRoute);
  /**
   * The router's paramMap has a value as soon as it is subscribed to, which requireSync relies on;
   * the signal is therefore never undefined.
   */
  private readonly parameters = toSignal(this.route.paramMap, { requireSync: true });

  /**
   * Taken from the snapshot once, so the way back stays the same while the invoice number may
   * change.
   */
  private readonly parent =
    this.route.snapshot.data['pageSource'] === 'payrollAnalytics'
      ? { name: 'Invoices', url: analytics, parent: { name: 'Payroll Analytics', url: analytics } }
      : {
          name: 'Invoices',
          url: '/client/reports/reports-listing/invoice-reprint',
          parent: { name: 'Reports', url: '/client/reports' },
        };

  protected readonly report = computed(() => {
    // The route must declare invoiceNumber; without it get returns null, which the exclamation
    // mark hides from the compiler.
    const invoiceNumber = this.parameters().get('invoiceNumber')!;
    return defineReport({
      title: `Invoice: ${invoiceNumber}`,
      parent: this.parent,
      onePage: true,
      search: false,
      filters: {},
      runsWhen: () => true,
      request: () =>
        this.invoiceReprintDataService.getInvoiceReprintDetailData<Reply>({
          clientId: this.authService.getClientID(),
          invoiceNumber,
        }),
      // An empty or missing list gives no first line, and noLine then provides the blanks.
      details: ({ invoiceReprint }) => {
        const invoice = filled(invoiceReprint?.[0], noLine);
        return {
          'Batch Number': invoice.batchNumber,
          'Invoice Date': invoice.invoiceDate,
          'Period Ending': invoice.periodEndingDate,
        };
      },
      // Amounts arrive as text: '1,234.50' is shown as $1,234.50, and an empty text stays blank.
      rows: ({ invoiceReprint }) =>
        invoiceReprint?.map(({ valueDescription, valueAmount }) => ({
          serviceDescription: valueDescription,
          amount: readMoney(valueAmount),
        })),
      columns: [
        { title: 'Description', dataKey: 'serviceDescription' },
        { title: 'Amount', dataKey: 'amount', valueType: 'amount' },
      ],
      // For invoice 92 the title is 'Invoice - 92' in print and 'Invoices - 92' in any other
      // medium. Missing report options count as false for useLegalName.
      exports: (_, { invoiceReprint, reportOptions }, medium) => {
        const { batchNumber, invoiceDate, periodEndingDate } = filled(invoiceReprint?.[0], noLine);
        return {
          title: `${medium === 'print' ? 'Invoice' : 'Invoices'} - ${invoiceNumber}`,
          fontSize: 10,
          filterLineCount: 2,
          filterText:
            `Invoice Number: ${invoiceNumber}  Batch Number: ${batchNumber}\n` +
            `Invoice Date: ${invoiceDate}  Period Ending: ${periodEndingDate}\n`,
          useLegalName: !!reportOptions?.[0]?.useLegalName,
        };
      },
    });
  });
}
