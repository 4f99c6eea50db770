/*
 * Binds report endpoints to the filters that they take. A class either declares its calls with
 * `report`, which ties an endpoint key to filter names, or has a method that reshapes its input
 * and passes finished fields to `send`. Where a report has both a client-wide and an employee
 * call, the two share one endpoint key, so the fields alone decide the scope. Callers hand over
 * one object of named filters, and a field whose value is undefined drops out of the JSON. The
 * classes here keep no state between calls.
 */
import { Service } from '@angular/core';
import { ReportData, type Filters } from './report-data';
import { fourSortLevels, type SortLevel } from './sort-levels';

/*
 * Earnings, deductions and time-off history: most of these run for the whole client or, with the
 * client and the id of an employee, for that employee alone.
 */

@Service()
export class Reports401kSummaryReportService extends ReportData {
  /**
   * This pair asks by year and the pair below by a range of dates. The two use different endpoint
   * keys, so swapping the filters alone would not turn one into the other.
   */
  readonly getClient401kSummaryData = this.report('clientReportsGet401KSummary', 'requestYear');
  readonly getEmployee401kSummary = this.report(
    'clientReportsGet401KSummary',
    'requestYear',
    'clientId',
    'employeeId',
  );
  readonly getClient401kSummaryDateData = this.report(
    'clientReportsGet401KSummaryByDate',
    'dateStart',
    'dateEnd',
  );
  readonly getEmployee401kSummaryDateData = this.report(
    'clientReportsGet401KSummaryByDate',
    'dateStart',
    'dateEnd',
    'clientId',
    'employeeId',
  );
}

@Service()
export class ClientEmpPersonalChange extends ReportData {
  /**
   * Field initialisers of a subclass run after the constructor of its base class, so `report` can
   * be called here without a constructor of its own.
   */
  readonly getClientPersonalChangeData = this.report(
    'clientReportsGetEmployeePersonalChange',
    'dateStart',
    'dateEnd',
  );
  readonly getEmployeePersonalChangeData = this.report(
    'clientReportsGetEmployeePersonalChange',
    'dateStart',
    'dateEnd',
    'clientId',
    'employeeId',
  );
}

@Service()
export class AverageHoursReportService extends ReportData {
  /**
   * Status and `clientJoin` are for the caller to choose only here; the employee call below offers
   * neither.
   */
  readonly getClientAverageHoursReportData = this.report(
    'clientReportsAverageHours',
    'dateStart',
    'dateEnd',
    'employeeStatus',
    'clientJoin',
  );

  /**
   * Written out as a method because it adds a field that the caller does not supply. For client
   * "7" and employee "31" the body holds the two dates, `employeeStatus: 'All'`, `clientId: '7'`
   * and `employeeId: '31'`.
   */
  getEmployeeAverageHoursReportData<Reply>({
    dateStart,
    dateEnd,
    ...employee
  }: Filters<'dateStart' | 'dateEnd' | 'clientId' | 'employeeId'>) {
    // The status is fixed so that the employee is found whatever their status. It stands before
    // the spread, so a status that slipped into `employee` would win over it; the parameter type
    // keeps one out.
    return this.send<Reply>('clientReportsAverageHours', {
      dateStart,
      dateEnd,
      employeeStatus: 'All',
      ...employee,
    });
  }
}

@Service()
export class ReportsWagesEarningsService extends ReportData {
  readonly getWagesEarningsSummary = this.report(
    'sharedReportsWagesAndEarnings',
    'payCode',
    'location',
    'division',
    'department',
    'dateStart',
    'dateEnd',
    'totalsOnly',
  );
  /**
   * Takes the same seven filters as the client-wide call and adds the two ids, so a filter added
   * to one call usually belongs in the other.
   */
  readonly getEmployeeWagesEarningsSummary = this.report(
    'sharedReportsWagesAndEarnings',
    'payCode',
    'location',
    'division',
    'department',
    'dateStart',
    'dateEnd',
    'totalsOnly',
    'clientId',
    'employeeId',
  );
}

@Service()
export class ReportsEarningsSummaryService extends ReportData {
  /** Without an employee it runs for the whole client. */
  readonly getEarningsSummary = this.report(
    'clientReportsEarningsSummary',
    'payCode',
    'location',
    'division',
    'department',
    'detailSummary',
    'employeeId',
    'dateStart',
    'dateEnd',
    'batchNumber',
  );
  /**
   * Differs from the call above in two filters: it takes the client's id and has no batch number.
   */
  readonly getEmployeeEarningsSummary = this.report(
    'clientReportsEarningsSummary',
    'payCode',
    'location',
    'division',
    'department',
    'detailSummary',
    'employeeId',
    'dateStart',
    'dateEnd',
    'clientId',
  );
}

/**
 * The sort levels stand apart from the named filters because they are not sent as they are:
 * `grossNet` turns them into numbered fields first.
 */
type GrossNetFilters = Filters<'clientId' | 'batchNumber' | 'zeroPay'> & {
  sorts: readonly SortLevel[];
};

@Service()
export class ReportsClientGrossNetSortService extends ReportData {
  getClientGrossNetSortData<Reply>(filters: GrossNetFilters) {
    return this.grossNet<Reply>(filters);
  }

  /**
   * The employee's id is not part of the parameter type of `grossNet`, yet it reaches the request,
   * since the rest pattern there gathers every property except `sorts`.
   */
  getEmployeeReportGrossNetSortData<Reply>(filters: GrossNetFilters & Filters<'employeeId'>) {
    return this.grossNet<Reply>(filters);
  }

  /**
   * Takes `sorts` out of the filters so that the list itself is not sent next to the fields made
   * from it.
   */
  private grossNet<Reply>({ sorts, ...filters }: GrossNetFilters) {
    // The four texts are the endings of the field names. Levels "PM" without and "DV" with a
    // subtotal give `sort1: 'PM'`, `sort2: 'DV'` and `subTotal2: true`; the first level sends no
    // subtotal field at all.
    return this.send<Reply>('clientReportsGrossToNetSortOptions', {
      ...filters,
      ...fourSortLevels(sorts, ['1', '2', '3', '4']),
    });
  }
}

@Service()
export class ReportsPayrollVoucherSummaryService extends ReportData {
  readonly getVoucherSummary = this.report(
    'clientReportsGetVoucherSummaryReport',
    'dateStart',
    'dateEnd',
  );
  readonly getEmployeeVoucherSummary = this.report(
    'clientReportsGetVoucherSummaryReport',
    'dateStart',
    'dateEnd',
    'clientId',
    'employeeId',
  );
}

@Service()
export class ReportsPayrollStatusDownloadService extends ReportData {
  readonly getClientStatusDownload = this.report(
    'sharedReportsStatusDownload',
    'employeeStatus',
    'originalHireBeginDate',
    'originalHireEndDate',
    'lastHireBeginDate',
    'lastHireEndDate',
  );
  /**
   * The status comes after the dates here and before them in the client-wide call. Callers pass
   * filters by name, so the difference does not concern them.
   */
  readonly getEmployeeStatusDownload = this.report(
    'sharedReportsStatusDownload',
    'originalHireBeginDate',
    'originalHireEndDate',
    'lastHireBeginDate',
    'lastHireEndDate',
    'employeeStatus',
    'clientId',
    'employeeId',
  );
}

@Service()
export class PayJobcodeOverridesService extends ReportData {
  /**
   * Without filter names the call takes no argument, and the request then carries no employee or
   * client.
   */
  readonly getClientPayJobOverrides = this.report('sharedReportsPayJobOverrides');
  readonly getEmployeePayJobOverrides = this.report(
    'sharedReportsPayJobOverrides',
    'employeeId',
    'clientId',
  );
}

@Service()
export class ClientUnemployementWagesService extends ReportData {
  readonly getClientUnemployementWagesReportData = this.report(
    'clientReportsUnemployementWages',
    'dateStart',
    'dateEnd',
    'taxCode',
  );
  readonly getEmployeeUnemployementWagesReportData = this.report(
    'clientReportsUnemployementWages',
    'dateStart',
    'dateEnd',
    'taxCode',
    'clientId',
    'employeeId',
  );
}

@Service()
export class ReportsPayrollGarnishmentsService extends ReportData {
  readonly getDocketDowpdownData = this.report('clientGetGarnishmentDropdown');
  readonly getEmployeeDocketDowpdownData = this.report(
    'clientGetGarnishmentDropdown',
    'employeeId',
    'clientId',
  );
  /**
   * The docket calls have no client-wide form: this one and the history below both name the
   * docket, the employee and the client.
   */
  readonly getGarnishmentDocketInfo = this.report(
    'clientReportsGarnishmentsDocketInfo',
    'docketNumber',
    'employeeId',
    'clientId',
  );
  readonly getGarnishmentHistoryInfo = this.report(
    'clientReportsGarnishmentsHistoryInfo',
    'docketNumber',
    'employeeId',
    'clientId',
  );
}

@Service()
export class ReportsPtoHoursTakenService extends ReportData {
  readonly getClientPtoHoursTakenData = this.report(
    'sharedReportsPtoHoursTaken',
    'absenceCode',
    'dateStart',
    'dateEnd',
  );
  readonly getEmployeePtoHoursTakenData = this.report(
    'sharedReportsPtoHoursTaken',
    'absenceCode',
    'dateStart',
    'dateEnd',
    'clientId',
    'employeeId',
  );
}

@Service()
export class ClientDeductionSummaryService extends ReportData {
  readonly getClientDeductionSummaryReportData = this.report(
    'clientReportsDeductionCodeSummary',
    'deductionCode',
    'dateStart',
    'dateEnd',
    'clientJoin',
  );
  /**
   * Unlike the employee call for average hours, this one keeps `clientJoin` beside the two ids.
   */
  readonly getEmployeeDeductionSummaryReportData = this.report(
    'clientReportsDeductionCodeSummary',
    'deductionCode',
    'dateStart',
    'dateEnd',
    'clientId',
    'employeeId',
    'clientJoin',
  );
}

@Service()
export class WebChangesReportService extends ReportData {
  readonly getClientWebChangesReportData = this.report(
    'sharedReportsWebChanges',
    'employeeStatus',
    'dateStart',
    'dateEnd',
  );
  readonly getEmployeeWebChangesReportData = this.report(
    'sharedReportsWebChanges',
    'employeeStatus',
    'dateStart',
    'dateEnd',
    'clientId',
    'employeeId',
  );
}

@Service()
export class InformationDownloadService extends ReportData {
  /**
   * The default object lets a caller leave the argument out altogether, which has the same effect
   * as passing `clientJoin: false`.
   */
  getInformationDownload<Reply>({ clientJoin }: Partial<Filters<'clientJoin'>> = {}) {
    // False becomes undefined and so vanishes from the JSON: the field is sent when it is true and
    // otherwise not at all.
    return this.send<Reply>('clientReportsInformationDownload', {
      clientJoin: clientJoin || undefined,
    });
  }
}
