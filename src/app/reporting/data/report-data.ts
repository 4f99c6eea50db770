import { inject } from '@angular/core';
import type { Observable } from 'rxjs';
import { BackOffice, type Envelope } from '../../core/back-office/back-office';
import type { EndpointKey } from '../../core/back-office/endpoints';

/** What reports are asked for, under the names that the back office knows. Dates are "MM/DD/YYYY". */
export interface ReportFilters {
  absenceCode: string;
  allocationFormat: string;
  batch: string;
  batchId: string;
  batchNumber: string;
  batchYear: string;
  birthMonth: string;
  clientID: string;
  clientId: string;
  /** Includes the associated clients. */
  clientJoin: boolean;
  columnHeaderFormat: string;
  combineEmployeesTogether: boolean;
  dateEnd: string;
  dateRenewal: string;
  dateStart: string;
  /** True for effective dates, false for entry dates. */
  dateType: boolean;
  deductionCode: string;
  department: string;
  detailSummary: boolean;
  division: string;
  docketNumber: string;
  effectivdate: string;
  employeeId: string;
  employeeStatus: string;
  eventCode: string;
  generalLedgerCode: string;
  includeAssociatedClients: boolean;
  invoiceNumber: string;
  lastHireBeginDate: string;
  lastHireEndDate: string;
  location: string;
  month: string;
  originalHireBeginDate: string;
  originalHireEndDate: string;
  payCode: string;
  period: string;
  reportType: string;
  requestYear: string;
  showSubTotals: boolean;
  skillCode: string;
  sortType: string;
  statusArr: StatusList;
  suppressMiscBilling: boolean;
  taxCode: string;
  totalsOnly: boolean;
  year: string;
  /** Leaves out employees without pay. */
  zeroPay: boolean;
}

export type StatusList = { status: string }[];

/** Each filter has to be named, so that none is forgotten; one without a value is not sent. */
export type Filters<Name extends keyof ReportFilters> = {
  [Each in Name]: ReportFilters[Each] | null | undefined;
};

/**
 * What the report data services are made of. An operation is an endpoint and the filters it takes, in
 * the order in which they are sent; the reply comes back as it is, and the report names its type:
 *
 *     readonly getLoans = this.report('clientReportsLoans');
 *
 *     protected readonly report = defineReport({
 *       request: () => this.loansService.getLoans<{ employeeLoans: Loan[] }>(),
 *       …
 *     });
 */
export abstract class ReportData {
  protected readonly backOffice = inject(BackOffice);

  protected report<Name extends keyof ReportFilters = never>(key: EndpointKey, ...names: Name[]) {
    return <Reply>(
      ...[filters]: [Name] extends [never] ? [] : [Filters<Name>]
    ): Observable<Envelope<Reply>> =>
      this.send(key, Object.fromEntries(names.map((name) => [name, filters?.[name]])));
  }

  /** For operations whose fields follow a rule of their own. */
  protected send<Reply>(
    key: EndpointKey,
    fields: Record<string, unknown>,
  ): Observable<Envelope<Reply>> {
    const given = Object.entries(fields).filter(
      ([, value]) => value !== null && value !== undefined,
    );
    return this.backOffice.envelope(key, Object.fromEntries(given));
  }
}
