/**
 * The code lists of a client, as `ClientAvailableCodesService` is answered. A reply holds the lists
 * that were asked for, or none when the back office refuses.
 */
export interface ClientCodes {
  availableCompanyDepartments?: Coded<'department'>[];
  availableCompanyDivisions?: Coded<'division'>[];
  availableCompanyLocations?: Coded<'location'>[];
  availableCompanyProjects?: Coded<'project'>[];
  availableCompanyShifts?: Coded<'shift'>[];
  availableStates?: Coded<'state'>[];
  availableStatusCodes?: Coded<'status'>[];
  /** One record; its list may hold a row "ALL MONTHS". */
  availableMonths?: { monthCodes: Coded<'month'>[] }[];
  /** One record, like the next. */
  availableEmployeeTypes?: { employeeTypeCodes: Coded<'employeeType'>[] }[];
  availableReviewTypes?: { reviewTypeCodes: Coded<'reviewType'>[] }[];
  availableClientYears?: { year: string; yearDescription: string }[];
  availableCompanyJobCodes?: { jobCode: string; jobCodeDescription: string }[];
  availableEventCodes?: Coded<'event'>[];
  availableAbsenceCodes?: Absence[];
  availableTaxStateCodes?: (Coded<'state'> & { taxCode: string })[];
  availablePayGroups?: { payGroup: string; payGroupDescription: string }[];
  availablePayCodes?: { payCode: string; payCodeDescription: string }[];
  availableTimeSheetLayouts?: Coded<'timeSheetLayout'>[];
  availableDeductionCodes?: { deductionCode: string; deductionCodeDescription: string }[];
  availableTimeSheetImportLayouts?: (Coded<'timeSheetImportLayout'> & {
    timeSheetImportLayoutDelimiter: string;
  })[];
  availableStatusTypes?: { statusType: string; statusDescription: string }[];
  /** One record. */
  PeriodData?: { periodCodes: { periodCode: string; periodValue: string }[] }[];
  clientAllocationFormats?: { allocationFormat: string }[];
  clientAllocationDefaults?: SortDefault[];
  availableClientAllocationSortCodes?: {
    clientAllocationSortCode: string;
    clientAllocationSortDesc: string;
  }[];
  /** Only the first counts, also below. */
  clientAllocationReportDefaults?: (ReportDefault & { allocationColumnDisplay: string })[];
  availableAbsenceTypeCodes?: Absence[];
  availableApprovalStatusCodes?: Coded<'approvalStatus'>[];
  availableApprovalTypeCodes?: Coded<'approvalType'>[];
  payrollAllocationDefaults?: SortDefault[];
  payrollAllocationReportDefaults?: ReportDefault[];
  checkJournalDefaults?: SortDefault[];
  availableClientEquivalentHoursWorked?: {
    jobCode: string;
    payCodes: { payCode: string; equivalentHours: string }[];
  }[];
  availablePropertyAssignments?: Coded<'property'>[];
  /** One record. */
  benefitGroups?: { benefitGroupCodes: Coded<'benefitGroup'>[] }[];
}

/** `Coded<'shift'>` has `shiftCode` and `shiftDescription`. */
type Coded<Name extends string> = Record<`${Name}Code` | `${Name}Description`, string>;

interface Absence {
  absenceCode: string;
  absenceCodeDescription: string;
}

interface ReportDefault {
  reportType: string;
  suppressMiscBilling: boolean;
}

export interface SortDefault {
  /** Position, counted from 1. */
  sortNumber: number;
  sortField: string;
  subTotal: boolean;
}
