/*
 * Prepares the requests for reports on batches, allocations, ledger codes, invoices and benefits.
 * Simple reports are declared with `report`; those with a sort order go through a method that
 * takes `sorts` out of the filters, spreads the other fields and adds one set of fields per level
 * before calling `send`. Endpoints differ in how they want a level written: as its text, as its
 * text in capitals or as its code. Two reports that can be asked for by batch or by dates, and the
 * ledger details, funnel both ways into one private method.
 */
import { Service } from '@angular/core';
import { ofCompany } from '../../core/session/memory';
import { fourSortLevels, sixSortLevels, type SortLevel } from './sort-levels';
import { ReportData, type Filters } from './report-data';

/*
 * Payroll register, allocation, accounting, invoice and billing reports.
 */

interface Sorts {
  /**
   * The position in the list is the level: the first entry sorts first.
   */
  sorts: readonly SortLevel[];
}

@Service()
export class ClientBatchesByYearsService extends ReportData {
  /**
   * Only a true `includeVoids` is sent. False turns into undefined and drops out, so the request
   * for 2026 without voids holds nothing but `batchYear: '2026'`.
   */
  getBatchesByYear<Reply>({
    batchYear,
    includeVoids,
  }: Filters<'batchYear'> & { includeVoids?: boolean }) {
    return this.send<Reply>('clientBatchsByYear', {
      batchYear,
      includeVoids: includeVoids || undefined,
    });
  }
}

@Service()
export class ClientReportGrossNetLastNameService extends ReportData {
  readonly getGrossToNetBYLastNameData = this.report(
    'clientReportsGrossNetLastName',
    'batchNumber',
  );
}

@Service()
export class ReportsCheckJournalService extends ReportData {
  /**
   * This endpoint gets the visible text in capitals: "Pay method" is sent as `sort1: 'PAY
   * METHOD'`. Rewording a choice on the page therefore changes the request as well.
   */
  getCheckJournalData<Reply>({ sorts, ...filters }: Filters<'batchNumber'> & Sorts) {
    return this.send<Reply>('clientReportsCheckJournal', {
      ...filters,
      ...sixSortLevels(sorts, ({ text }) => text.toUpperCase()),
    });
  }
}

/**
 * The filters that both ways of asking have in common; each public method adds its own period or
 * batch.
 */
type ClientAllocationFilters = Filters<
  'reportType' | 'columnHeaderFormat' | 'suppressMiscBilling' | 'allocationFormat'
> &
  Sorts;

@Service()
export class ReportsClientAllocationService extends ReportData {
  /**
   * Despite its name it takes a batch number and no year.
   */
  getClientAllocationDataByYearValue<Reply>(
    filters: Filters<'batchNumber'> & ClientAllocationFilters,
  ) {
    return this.allocation<Reply>(filters);
  }

  getClientAllocationDataByDateRangeValue<Reply>(
    filters: Filters<'dateStart' | 'dateEnd'> & ClientAllocationFilters,
  ) {
    return this.allocation<Reply>(filters);
  }

  /**
   * The batch number or the dates are missing from this parameter type but still sent, as the rest
   * pattern keeps every property besides `sorts`. The levels go out by code here, such as `sort1:
   * 'PM'`.
   */
  private allocation<Reply>({ sorts, ...filters }: ClientAllocationFilters) {
    return this.send<Reply>('clientReportsClientAllocation', {
      ...filters,
      ...sixSortLevels(sorts, ({ value }) => value),
    });
  }
}

type PayrollAllocationFilters = Filters<'suppressMiscBilling' | 'reportType'> & Sorts;

@Service()
export class ReportsPayrollAllocationService extends ReportData {
  /**
   * The batch is called `batch` here and `batchNumber` in the client allocation above. The name
   * becomes the field of the request, so the two are not interchangeable.
   */
  getPayrollAllocationDataByYearValue<Reply>(filters: Filters<'batch'> & PayrollAllocationFilters) {
    return this.allocation<Reply>(filters);
  }

  getPayrollAllocationDataByDateRangeValue<Reply>(
    filters: Filters<'dateStart' | 'dateEnd'> & PayrollAllocationFilters,
  ) {
    return this.allocation<Reply>(filters);
  }

  /**
   * Sends the text of a level unchanged, "Pay method" and not "PM" or capitals. `sixSortLevels`
   * uses six levels at most, so a seventh entry is ignored.
   */
  private allocation<Reply>({ sorts, ...filters }: PayrollAllocationFilters) {
    return this.send<Reply>('clientReportsPayrollAllocation', {
      ...filters,
      ...sixSortLevels(sorts, ({ text }) => text),
    });
  }
}

@Service()
export class ReportsPtoAbsenceSummaryService extends ReportData {
  /** The status "ALL" asks for every employee. */
  getPtoAbsenceSummary<Reply>({
    status,
    absenceCode,
    sorts,
  }: Filters<'absenceCode'> & Sorts & { status: string }) {
    // The endpoint takes a list of statuses, so the single one is wrapped: "ALL" becomes `[{
    // status: 'ALL' }]`. An empty `sorts` adds no sort fields.
    return this.send<Reply>('clientReportsPtoAbsenceSummary', {
      statusArr: [{ status }],
      absenceCode,
      ...sixSortLevels(sorts, ({ value }) => value),
    });
  }
}

@Service()
export class ReportsPayrollVoucherDetailService extends ReportData {
  /**
   * One endpoint serves two questions: a single batch here, or below the vouchers of one employee
   * between two dates.
   */
  readonly getVoucherDetailData = this.report('sharedReportsVoucherDetail', 'batchNumber');
  readonly getEmployeeVoucherDetailData = this.report(
    'sharedReportsVoucherDetail',
    'dateStart',
    'dateEnd',
    'clientId',
    'employeeId',
  );
}

@Service()
export class ClientReportsDeductionDetailsService extends ReportData {
  readonly getDeductionDetailsData = this.report(
    'clientReportsDeductionCodeDetails',
    'batchId',
    'division',
    'department',
    'location',
  );
}

@Service()
export class DeductionArrearsReportService extends ReportData {
  readonly getDeductionArrears = this.report('clientReportsDeductionArrears');
}

@Service()
export class LoansService extends ReportData {
  readonly getLoans = this.report('clientReportsLoans');
}

@Service()
export class AccountingDownloadService extends ReportData {
  readonly getAccountingDownload = this.report('clientReportsAccountingDownload', 'invoiceNumber');
}

@Service()
export class AccountingSetupListingService extends ReportData {
  readonly getAccountingSetupListingData = this.report('clientReportsAccountingSetupListing');
}

@Service()
export class CheckRegisterDownloadService extends ReportData {
  /**
   * Picks the batch number out instead of spreading the filters, so nothing else a caller passes
   * can reach the request. The register type is the same for every call.
   */
  getCheckRegisterDownload<Reply>({ batchNumber }: Filters<'batchNumber'>) {
    return this.send<Reply>('reportsCheckRegisterDownload', {
      batchNumber,
      registerType: 'P',
    });
  }
}

/**
 * Endings of the field names, in the order of the levels: this endpoint expects `sortOne` and
 * `subTotalTwo` where others have `sort1` and `subTotal2`.
 */
const glLevels = ['One', 'Two', 'Three', 'Four'];

@Service()
export class ReportsGlCodeDetailsService extends ReportData {
  /**
   * The ledger endpoints spell the filter `clientID`, with a capital D, unlike `clientId`
   * elsewhere. Filter names go out as written, so the spelling must stay.
   */
  readonly getGLBatchesAndSortCodes = this.report('clientReportGLBatchesAndSortCodes', 'clientID');

  getGlCodeDetailsByBatch<Reply>(
    filters: Filters<'clientID' | 'batchNumber' | 'totalsOnly' | 'generalLedgerCode'> & Sorts,
  ) {
    return this.details<Reply>(filters);
  }

  getGlCodeDetailsDataByDateRange<Reply>(
    filters: Filters<
      | 'clientID'
      | 'dateStart'
      | 'dateEnd'
      | 'includeAssociatedClients'
      | 'combineEmployeesTogether'
      | 'totalsOnly'
      | 'generalLedgerCode'
    > &
      Sorts,
  ) {
    return this.details<Reply>(filters);
  }

  /**
   * The parameter type names only `sorts`, yet the filters of both callers arrive through the rest
   * pattern and are sent. "PM" without and "DV" with a subtotal give `sortOne: 'PM'`, `sortTwo:
   * 'DV'` and `subTotalTwo: true`.
   */
  private details<Reply>({ sorts, ...filters }: Sorts) {
    return this.send<Reply>('clientReportGLCodesDetail', {
      ...filters,
      ...fourSortLevels(sorts, glLevels),
    });
  }
}

@Service()
export class ReportsInvoiceReprintService extends ReportData {
  /** The year that the invoice list last showed, so that the user comes back to it. */
  readonly selectedYear = ofCompany<{ year: string; yearDescription: string } | null>(null);

  readonly getInvoiceReprint = this.report('clientReportsInvoicesByYear', 'batchYear');
}

@Service()
export class InvoiceReprintDataService extends ReportData {
  /**
   * Needs the client named as well as the invoice, whereas the accounting download above takes the
   * invoice number alone.
   */
  readonly getInvoiceReprintDetailData = this.report(
    'clientReportsInvoiceReprintDetail',
    'clientId',
    'invoiceNumber',
  );
}

@Service()
export class ReportsPayrollInvoiceSummaryRptService extends ReportData {
  readonly getInvoiceSummaryData = this.report('clientPayrollInvoiceSummaryRpt', 'batchNumber');
}

@Service()
export class ReportsPayrollBenefitsBillingService extends ReportData {
  readonly getBenefitsBillingData = this.report(
    'clientReportsBenefitsBilling',
    'dateStart',
    'dateEnd',
  );
}

@Service()
export class ReportWcBillingHistoryService extends ReportData {
  readonly getWCBillingHistoryData = this.report(
    'clientReportsWCBillingHistoryReport',
    'dateStart',
    'dateEnd',
  );
}

@Service()
export class ClientBenefitSummaryReportService extends ReportData {
  /**
   * The filter name is also the name of the field that is sent, so its spelling is part of the
   * request.
   */
  readonly getClientBenefitSummaryData = this.report(
    'clientReportsGetBenifitSummary',
    'effectivdate',
  );
}

@Service()
export class ReportsEmployeeBenefitRegisterReportService extends ReportData {
  readonly getEmployeeBenefitsRegister = this.report('clientReportsGetEmployeeBenifitRegister');
}

@Service()
export class ClientBenefitsPayrollregister extends ReportData {
  readonly getEmployeeBenefitsPayrollListingData = this.report(
    'clientReportsGetBenefitsPayrollRegisterReport',
    'dateStart',
    'dateEnd',
    'sortType',
    'showSubTotals',
    'clientJoin',
  );
}

@Service()
export class ReportsCovidWshePppService extends ReportData {
  /** Dates are "M/D/YYYY" here; `d` of the reply is a JSON text. */
  getCovidWhsePppReportData(body: {
    dataIn: {
      startDate: string;
      endDate: string;
      clientIds: string[];
    };
  }) {
    // Sent through `plain`, so `dataIn` stands beside the session token and is not wrapped in
    // `JSONIN`. The reply needs a second parse, of the text in `d`.
    return this.backOffice.plain<{ d: string }>('clientCovidWhsePppRpt', body);
  }
}
