/*
 * Sends the requests for reports on staff, from birthdays and reviews to certified payroll and
 * injuries. Most classes only name an endpoint and its filters through `report`; the others
 * translate what a form holds into the fields of the endpoint before they call `send`. In that
 * translation an empty text and undefined mean different things: the first is sent, the second
 * leaves the field out. The last two classes bypass `send` and call the inherited `backOffice`
 * directly, so they pass the whole body themselves.
 */
import { Service } from '@angular/core';
import { ReportData, type Filters, type StatusList } from './report-data';

/*
 * HR and compliance reports.
 */

@Service()
export class ReportsBirthdayService extends ReportData {
  /** The month "ALL" asks for every birthday. */
  readonly getBirthdayData = this.report('clientReportsGetBirthdays', 'birthMonth');
}

/**
 * The choices as a form holds them, where an empty text means that nothing was chosen.
 * `getCensusData` renames them, so these names are not those of the request.
 */
interface CensusFilters {
  employeeStatus: string;
  /** "00" stands for all months. */
  birthMonth?: string;
  gender?: string;
  /** "00" stands for all months. */
  lastHireMonth?: string;
  jobTitle?: string;
  payMethod?: string;
}

@Service()
export class CensusReportService extends ReportData {
  getCensusData<Reply>(filters: CensusFilters) {
    // Tells three cases apart: "00" becomes an empty text, which is sent; an empty or absent code
    // becomes undefined, which is not; "05" stays "05". The test for "00" has to come first,
    // because "00" is a truthy text and would otherwise go out unchanged.
    const month = (code?: string) => (code === '00' ? '' : code || undefined);
    // The status is the one field passed on untouched, so an empty status would be sent as an
    // empty text, while an empty gender, job title or pay method is left out.
    return this.send<Reply>('clientReportsGetCensusReport', {
      employeeStatus: filters.employeeStatus,
      employeeBirthMonth: month(filters.birthMonth),
      employeeGender: filters.gender || undefined,
      employeeLastHireMonth: month(filters.lastHireMonth),
      employeeJobTitle: filters.jobTitle || undefined,
      employeePayMethod: filters.payMethod || undefined,
    });
  }
}

@Service()
export class ClientReportEmpChange extends ReportData {
  readonly getEmployeeChangeData = this.report(
    'clientReportsGetEmployeeChange',
    'dateStart',
    'dateEnd',
    'dateType',
  );
}

@Service()
export class ClientReportSkillsTrackingService extends ReportData {
  readonly getSkillMaintenanceData = this.report('clientSetupGetSkillMaintenance');

  /**
   * A method rather than a `report` field, since the status here is a `StatusList` and not the
   * plain filter of that name.
   */
  getSkillsTrackingReportData<Reply>(
    filters: Filters<'skillCode' | 'dateStart' | 'dateEnd'> & { employeeStatus: StatusList },
  ) {
    return this.send<Reply>('clientReportsSkillsTracking', filters);
  }
}

@Service()
export class EmployeeListService extends ReportData {
  readonly getEmployeeListingData = this.report(
    'clientReportsGetEmployeeListingReport',
    'statusArr',
    'clientJoin',
  );
  readonly getEmployeeViewInformation = this.report(
    'clientReportsGetEmpViewListingReport',
    'employeeId',
    'clientId',
  );
}

@Service()
export class SupervisorByDepartmentService extends ReportData {
  readonly getSupervisorByDepartment = this.report('clientReportsGetSupervisorDeptReport');
}

@Service()
export class ReportsHRTerminationService extends ReportData {
  /**
   * Both termination calls use one endpoint key and differ only in how they name the period: a
   * range of dates here, a year and a month below.
   */
  readonly getHRTerminationDataDateRange = this.report(
    'clientReportsHRTermination',
    'dateStart',
    'dateEnd',
  );
  readonly getHRTerminationDataYearMonth = this.report(
    'clientReportsHRTermination',
    'year',
    'month',
  );
}

@Service()
export class ClientReportI9VerificationService extends ReportData {
  readonly getI9VerificationData = this.report(
    'clientReportsI9VerificationStatus',
    'location',
    'department',
    'dateRenewal',
  );
}

@Service()
export class ClientReportEventTracking extends ReportData {
  readonly getEventTrackingReportData = this.report(
    'clientReportsEventTracking',
    'eventCode',
    'dateStart',
    'dateEnd',
  );
}

@Service()
export class ReportsW2AddressChangeService extends ReportData {
  readonly getW2AddressChange = this.report('clientReportsW2AddressChange');
}

@Service()
export class EmployeeStatisticsService extends ReportData {
  readonly getEmployeeStatistics = this.report('clientReportsEmployeeStatistics');
}

/**
 * The fields allow undefined but are not optional, so a caller has to name each one even when
 * nothing was chosen for it.
 */
interface ReviewFilters extends Filters<'month' | 'year' | 'division' | 'department'> {
  employeeType: string | undefined;
  reviewType: string | undefined;
  openReview: 'YES' | 'NO' | undefined;
  lowAnnual: number | undefined;
  highAnnual: number | undefined;
}

@Service()
export class ClientReportsReviewsService extends ReportData {
  /**
   * The salary limits pass through without a test for truthiness, so a lower limit of 0 is sent as
   * 0 and not dropped.
   */
  getReviewsData<Reply>(filters: ReviewFilters) {
    // The flag follows the spread in order to replace the text of the same name. "YES" gives true;
    // "NO" and undefined both give false, so the field is sent in every case.
    return this.send<Reply>('clientReportsReviews', {
      ...filters,
      openReview: filters.openReview === 'YES',
    });
  }
}

@Service()
export class TurnOverReportService extends ReportData {
  readonly getClientTurnOverReportData = this.report(
    'clientReportTurnOver',
    'dateStart',
    'dateEnd',
    'reportType',
  );
}

/**
 * Holds one pair of dates for two possible meanings; `dateKind` decides under which names the pair
 * is sent.
 */
interface PropertyFilters {
  status: string | undefined;
  propertyCode: string | undefined;
  beginDate: string;
  endDate: string;
  /** Which dates the two are; without it none are sent. */
  dateKind: string | undefined;
  /** Empty for the order of the employees. */
  sort: string | undefined;
}

@Service()
export class ClientReportPropertyTracking extends ReportData {
  getPropertyTrackingReportData<Reply>({
    status,
    propertyCode,
    sort,
    dateKind,
    beginDate,
    endDate,
  }: PropertyFilters) {
    // Spreading false adds nothing, so at most one pair of dates goes out. "Return Date" gives
    // `returnBeginDate` and `returnEndDate`; any other text than the two compared here sends no
    // dates, even though both are filled in. The comparison is exact, so these texts must match
    // the values of the choice.
    return this.send<Reply>('clientPropertyTrackingRpt', {
      status,
      propertyCode,
      sort,
      ...(dateKind === 'Issue Date' && { issueBeginDate: beginDate, issueEndDate: endDate }),
      ...(dateKind === 'Return Date' && { returnBeginDate: beginDate, returnEndDate: endDate }),
    });
  }
}

/**
 * Sent as it stands, so the property names are the field names of the request.
 */
export interface CertifiedPayrollRequest {
  clientId: string | null;
  /** "MM-DD-YYYY" */
  workWeekEndingDate: string;
  processInitializedVouchers: boolean;
  allocateByProject: boolean;
  projectsPayNumbersEntry: { projectCode: string; payrollNumber: string }[];
}

/**
 * A reply can lack a document without being a failed request, so a caller has to look at
 * `response` and `errorMessage` before it decodes anything.
 */
export interface CertifiedPayrollReply {
  errorMessage?: { message: string }[];
  responseInfo?: string;
  /** The PDF as Base64; null when there is nothing to report. */
  response: string | null;
}

@Service()
export class ReportsWh347Service extends ReportData {
  /**
   * Goes through `plain`, which puts the fields beside the session token and not inside `JSONIN`.
   */
  getClientWH347ReportData(body: CertifiedPayrollRequest) {
    return this.backOffice.plain<CertifiedPayrollReply>('getCertifiedReportData', body);
  }
}

interface InjuryClaim {
  claimNo: string;
  claimName: string;
  /** With or without a time; may be empty. */
  claimDate: string;
  claimDescription: string;
}

/** Work-related injuries and illnesses of a year. */
@Service()
export class Osha300LogService extends ReportData {
  /**
   * Uses `form`, the only call here that does. `Table` is optional in the reply, so a caller must
   * be ready for it to be absent, not just empty.
   */
  getOsha300LogData(clientId: string | null, year: string | undefined) {
    return this.backOffice.form<{ Table?: InjuryClaim[] }>('clientSOAPOshaLogRpt', {
      clientId,
      year,
    });
  }
}
