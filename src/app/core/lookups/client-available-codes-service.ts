/*
 * Asks the back office for code tables by sending an object of named flags. The operations are
 * fields, made while the service is constructed by `general` or `only`, which prepare the request
 * and return a function. Nothing goes out until a screen calls that function, and all of them end
 * in `getTsImportGetCodes`. The order of `selectors` is part of the contract, since `general` cuts
 * the list off by count.
 */
import { inject, Service } from '@angular/core';
import { Observable } from 'rxjs';
import { BackOffice, Envelope } from '../back-office/back-office';
import { ClientCodes } from './client-codes';

/** The lists of the general request, in its order. */
const selectors = [
  'department',
  'division',
  'location',
  'project',
  'shift',
  'states',
  'employeeStatus',
  'monthCodes',
  'employeeType',
  'reviewType',
  'clientYears',
  'jobCodes',
  'eventCodes',
  'absenceCodes',
  'taxStateCodes',
  'payGroups',
  'payCodes',
  'timeSheetLayouts',
  'deductionCodes',
  'timeSheetImportLayouts',
  'statusTypes',
  'period',
  'clientAllocationFormats',
  'absenceTypeCodes',
  'approvalStatusCodes',
  'approvalTypeCodes',
] as const;

/**
 * Derived from the array, so a misspelt name in a call of `general` doesn't compile, and a new
 * entry is accepted at once.
 */
type Selector = (typeof selectors)[number];

/** These have a request of their own. */
type OtherSelector =
  | 'payrollAllocationFormats'
  | 'checkJournalFormats'
  | 'jobCodesEquiv'
  | 'propertyCodes'
  | 'benefitGroups';

/**
 * The reply comes wrapped in an `Envelope`, and the lists of `ClientCodes` are optional, so
 * callers have to expect missing ones.
 */
type Codes = Observable<Envelope<ClientCodes>>;
type Operation = () => Codes;

/**
 * The client's code tables, which fill the drop-down lists of most screens. Each operation asks for
 * the lists named beside it.
 */
@Service()
export class ClientAvailableCodesService {
  private readonly backOffice = inject(BackOffice);

  /**
   * Without a second argument the request covers the first 25 selectors, up to
   * `approvalStatusCodes`.
   */
  readonly getClientDepartments = this.general(['department']);
  readonly getClientDivisions = this.general(['division']);
  readonly getClientLocations = this.general(['location']);
  readonly getClientProjects = this.general(['project']);
  readonly getClientShifts = this.general(['shift']);
  readonly getClientStates = this.general(['states']);
  readonly getClientEmployeeStatus = this.general(['employeeStatus']);
  readonly getMonthCodes = this.general(['monthCodes']);
  readonly getClientYears = this.general(['clientYears']);
  readonly getClientJobCodes = this.general(['jobCodes']);
  readonly getClientEventCodes = this.general(['eventCodes']);
  readonly getClientAbsenceCodes = this.general(['absenceCodes']);
  readonly getClientStateTaxCodes = this.general(['taxStateCodes']);
  readonly getClientPayGroups = this.general(['payGroups']);
  readonly getClientPayCodes = this.general(['payCodes']);
  readonly getClientDeductionCodes = this.general(['deductionCodes']);
  readonly getClientStatusTypes = this.general(['statusTypes']);
  readonly getClientPeriods = this.general(['period']);
  /**
   * `clientAllocationFormats` is the 23rd selector, so 23 is the smallest count that still
   * includes it.
   */
  readonly getClientAllocationFormat = this.general(['clientAllocationFormats'], 23);
  readonly getApprovalStatusCodes = this.general(['approvalStatusCodes'], 26);
  /**
   * `approvalTypeCodes` is the 26th and last selector. With the default of 25 it would be cut off,
   * and the request would say no to everything.
   */
  readonly getApprovalTypeCodes = this.general(['approvalTypeCodes'], 26);

  /**
   * The lists wanted here end with the 11th selector; the count of 23 adds an explicit no for the
   * others up to `clientAllocationFormats`.
   */
  readonly getHRReviewDropdownData = this.general(
    [
      'department',
      'division',
      'location',
      'monthCodes',
      'employeeType',
      'reviewType',
      'clientYears',
    ],
    23,
  );
  readonly getPayrollCustomTimesheetExportDropdownData = this.general(
    ['payCodes', 'timeSheetLayouts'],
    23,
  );
  readonly getDeductionCodeDetailsDropdownData = this.general(
    ['department', 'division', 'location', 'clientYears'],
    23,
  );
  readonly getPayrollSummaryDropdownData = this.general(
    ['department', 'division', 'location', 'project', 'jobCodes'],
    23,
  );
  readonly getPayrollEarningsSummaryDropdownData = this.general(
    ['department', 'division', 'location', 'payCodes'],
    23,
  );
  /**
   * One more than its neighbours, because `absenceTypeCodes` is the 24th selector.
   */
  readonly getPTOAbsenceSummaryRptDropDownsData = this.general(
    ['employeeStatus', 'absenceTypeCodes'],
    24,
  );

  /**
   * From here on the requests name just what they want, without a no for the rest.
   */
  readonly getClientAllocationRpt_Years_AllocationFormat = this.only(
    'clientAllocationFormats',
    'clientYears',
  );
  readonly getPayrollAllocationFormat = this.only('payrollAllocationFormats');
  readonly getCheckJournalDefaultsFormat = this.only('checkJournalFormats');
  readonly getEquivalentHoursWorked = this.only('jobCodesEquiv');
  readonly getPropertTrackingReportDD_Status_Property = this.only(
    'employeeStatus',
    'propertyCodes',
  );
  readonly getCensusDropdownData = this.only('monthCodes', 'jobCodes');
  readonly getBenefitGroupCodes = this.only('benefitGroups');

  /** Takes the whole request; which lists the timesheet import needs depends on the user's rights. */
  getTsImportGetCodes(request: object): Codes {
    return this.backOffice.envelope('clientAvailableCodes', request);
  }

  /** The general request says yes or no to each list; older operations know only the first ones. */
  private general(wanted: readonly Selector[], known = 25): Operation {
    // The keys follow the order of `selectors`, not that of `wanted`. A wanted list beyond `known`
    // is dropped without an error, so `known` must reach at least the last one wanted. For
    // `['clientYears']` and 25, the result is one `true` and 24 `false`.
    const request = Object.fromEntries(
      selectors.slice(0, known).map((selector) => [selector, wanted.includes(selector)]),
    );
    // The request is built once per operation, and every call passes the same object on.
    return () => this.getTsImportGetCodes(request);
  }

  /**
   * Also accepts the names outside the general request, which `general` can't send. Keys keep the
   * order of the arguments: the census call sends `monthCodes` and then `jobCodes`, both `true`.
   */
  private only(...wanted: (Selector | OtherSelector)[]): Operation {
    const request = Object.fromEntries(wanted.map((selector) => [selector, true]));
    return () => this.getTsImportGetCodes(request);
  }
}
