/*
 * Fetches the invoice summary of a payroll batch and the pay statement of a voucher, and remembers
 * which batch was picked. Both requests go through `BackOffice`, but the summary uses `envelope`
 * and the statement `plain`, so their bodies are built differently. The remembered batch is
 * independent of the requests: no method here reads or sets it.
 */
import { inject, Service } from '@angular/core';
import { BackOffice } from '../../core/back-office/back-office';
import type { EndpointKey } from '../../core/back-office/endpoints';
import { ofCompany } from '../../core/session/memory';

/** What a batch costs the client for one employee. */
interface InvoiceSummaryRow {
  employeeName: string;
  employeeId: string;
  voucherNumber: string;
  grossPayroll: string;
  administrationFee: string;
  netBenefits: string;
  deductions: string;
  workersCompensation: string;
  comTaxes: string;
  totalInvoice: string;
}

/**
 * The totals are texts like the amounts in the rows, so they need converting before any sum: "10"
 * + "5" would give "105".
 */
export interface InvoiceSummaryTotal {
  grossPayrollTotal: string;
  administrationFeeTotal: string;
  netBenefitsTotal: string;
  deductionsTotal: string;
  workersCompensationTotal: string;
  comTaxesTotal: string;
  totalInvoiceTotal: string;
  salesTaxTotal: string;
  unbilledGrossTotal: string;
}

/**
 * The totals come as a list too, so a caller has to take an entry out of it and allow for an empty
 * one.
 */
export interface InvoiceSummary {
  invoiceSummary: InvoiceSummaryRow[];
  invoiceSummaryTotal: InvoiceSummaryTotal[];
  reportOptions: { useLegalName: boolean }[];
}

interface PayStatementRequest {
  clientId: string | null;
  batchNumber: string;
  voucherNumber: string;
  employeeId?: string | null;
}

/** With an employee id, the PDF as Base64; without one, an envelope that names the document. */
export interface PayStatementReply {
  response?: string | null;
  errorMessage?: { message: string }[];
  JSONOUT?: {
    responseBody: {
      generatedDocumentsInfo?: { docFileName: string }[];
      errorMessage?: string[];
      responseInfo?: string;
    };
  };
}

@Service()
export class PayrollAnalyticsService {
  private readonly backOffice = inject(BackOffice);

  /** The batch whose invoice was chosen from a list; the page that opens it takes its date. */
  readonly payrollAnalyticsSelectedBatchData = ofCompany<{ invoiceDate: string } | null>(null);

  getPayrollInvoiceSummaryDetails(clientId: string | null, batchNumber: string) {
    return this.backOffice.envelope<InvoiceSummary>('clientPayrollInvoiceSummaryDetail', {
      clientId,
      batchNumber,
    });
  }

  /**
   * Takes the id out of the rest so that it can be left out when empty. Spreading an empty text,
   * null or undefined adds no property; "123" adds `employeeId: '123'`. This matters because the
   * id decides which of the two forms of reply comes back.
   */
  getElectronicPayStatement({ employeeId, ...voucher }: PayStatementRequest) {
    return this.backOffice.plain<PayStatementReply>('getElectronicPayStubPDF', {
      ...voucher,
      ...(employeeId && { employeeId }),
    });
  }

  /**
   * The caller picks both the endpoint and `T`. Nothing compares the reply with `T` at run time,
   * so the two have to be kept in step by hand.
   */
  getConciseShippingData<T>(body: object, key: EndpointKey) {
    return this.backOffice.plain<T>(key, body);
  }
}
