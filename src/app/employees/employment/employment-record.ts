/*
 * Describes the reply that holds an employee's job and pay, and turns it into what the employment
 * tab edits and shows. One function picks the values the form starts from, the other merges and
 * formats fields into two flat records, and the field lists then label the keys of those records.
 * Nothing here keeps state, and the reply that is passed in is left unchanged.
 */
import type { BodyOf } from '../../core/back-office/reply';
import type { Envelope } from '../../core/back-office/back-office';
import { formatMoney } from '../../core/money/money';
import type { RecordField } from '../../core/ui/field/record-fields';
import type { SelectOption } from '../../core/ui/select-box/select-box';
import { joined } from '../../core/ui/text/texts';

/**
 * Dates and codes are all plain text here; only the two flags added below are booleans.
 */
interface EmploymentDetails extends Record<
  | 'titleDescription'
  | 'titleCodeDate'
  | 'employmentStatus'
  | 'employmentStatusDate'
  | 'employmentType'
  | 'typeDate'
  | 'benefitGroupCode'
  | 'benefitThruDate'
  | 'workShift'
  | 'unionCode'
  | 'employeeNumber'
  | 'payGroupDescription'
  | 'workersCompClass'
  | 'clockNumber'
  | 'employerName'
  | 'projectCode'
  | 'clientName'
  | 'homeDepartmentDescription'
  | 'homeDivisionDescription'
  | 'homeLocationDescription'
  | 'peoStartDate'
  | 'clientStartDate'
  | 'empSupervisorName'
  | 'rehireOkay',
  string
> {
  benefitGroupsEditable: boolean;
  rehireOkayEditable: boolean;
}

/**
 * Rates and hours come as text too, so the pay rate has to be formatted before it is shown.
 */
type CompensationDetails = Record<
  | 'currentPayRate'
  | 'payPeriod'
  | 'currentAnnualizedPay'
  | 'standardHours'
  | 'defaultTsHours'
  | 'lastHireDate'
  | 'originalHireDate'
  | 'seniorityDate'
  | 'peoStartDate'
  | 'lastPerformanceReviewDate'
  | 'reasonTerminatedDescription'
  | 'autoAcceptTS'
  | 'dailyTimeSheets',
  string
>;

/**
 * Each section is a list, but this code reads only its first element.
 */
export interface EmploymentReply {
  employmentDetailsSection: EmploymentDetails[];
  compensationDetailsSection: CompensationDetails[];
  additionalCompensationDetailsSection: {
    /**
     * Both checksums go back unchanged with a save, so they have to come from the same reading as
     * each other.
     */
    currentEmployeeDetailsChecksum: string;
    currentEmployeeCompensationChecksum: string;
    currentPayMethodCode: string;
    currentPayMethodDescription: string;
    flsaExempt: boolean;
  }[];
  availablePayMethods: { payMethodCode: string; payMethodDescription: string }[];
}

/**
 * The empty value is an entry of its own, so that a missing answer reads as Not Specified and not
 * as a blank.
 */
export const rehireOkayArr = [
  { value: '', text: 'Not Specified' },
  { value: 'Y', text: 'Yes' },
  { value: 'N', text: 'No' },
];

type Reply = BodyOf<Envelope<EmploymentReply>>;

/** What this tab changes. */
export function changeable(reply: Reply | undefined) {
  // Each step may be missing: with no reply or an empty section every value becomes an empty
  // string, so the form has a defined value for each key.
  const details = reply?.employmentDetailsSection?.[0];
  return {
    employeeNumber: details?.employeeNumber ?? '',
    clockNumber: details?.clockNumber ?? '',
    benefitGroupCode: details?.benefitGroupCode ?? '',
    rehireOkay: details?.rehireOkay ?? '',
    payMethodCode: reply?.additionalCompensationDetailsSection?.[0]?.currentPayMethodCode ?? '',
  };
}

/** The records as they are shown: some fields hold two values, or a text for a code. */
export function shownRecords(reply: Reply, benefitGroups: readonly SelectOption<string>[] = []) {
  // The two defaults cover different cases: the right-hand one a missing section, the one in the
  // brackets an empty list. Either way the fields below read as undefined and nothing throws.
  const [details = {}] = reply.employmentDetailsSection ?? [];
  const [compensation = {}] = reply.compensationDetailsSection ?? [];
  const [more = {}] = reply.additionalCompensationDetailsSection ?? [];
  // A code that is not among the options is shown as it is: FT stays FT while no groups are
  // loaded, whereas Y in rehireOkayArr gives Yes. A null or undefined code is looked up as an
  // empty string, which gives Not Specified for the rehire answer.
  const textOf = (options: readonly SelectOption<string>[], code?: string | null) =>
    options.find(({ value }) => value === (code ?? ''))?.text ?? code;
  // The derived keys stand after the spreads, so the formatted currentPayRate replaces the raw
  // one. With four decimals 17.75 becomes $17.7500 and loses its last two zeros, while 17.755
  // becomes $17.7550 and stays whole. The rehire answer comes from the employment section but is
  // shown with the compensation.
  return {
    employment: {
      ...details,
      status: joined(' - ', details.employmentStatus, details.employmentStatusDate),
      type: joined(' - ', details.employmentType, details.typeDate),
      benefitGroup: textOf(benefitGroups, details.benefitGroupCode),
    },
    compensation: {
      ...compensation,
      // Parts of a cent show where there are any.
      currentPayRate: formatMoney(compensation.currentPayRate, 4).replace(/00$/, ''),
      payMethodDescription: more.currentPayMethodDescription,
      flsaExempt: more.flsaExempt ? 'YES' : 'NO',
      rehireOkay: textOf(rehireOkayArr, details.rehireOkay),
    },
  };
}

/**
 * Derived from the function, so that the lists below follow the keys it returns.
 */
type Shown = ReturnType<typeof shownRecords>;

/**
 * The keys status, type and benefitGroup are made by shownRecords; the others come straight from
 * the reply.
 */
export const employmentFields: RecordField<Shown['employment']>[] = [
  { field: 'titleDescription', label: 'Title Description' },
  { field: 'titleCodeDate', label: 'Job Code Date' },
  { field: 'status', label: 'Status - Date' },
  { field: 'type', label: 'Type - Date' },
  { field: 'benefitGroup', label: 'Benefit Group' },
  { field: 'benefitThruDate', label: 'Benefits Thru Date' },
  { field: 'workShift', label: 'Work Shift' },
  { field: 'unionCode', label: 'Union Code' },
  { field: 'employeeNumber', label: 'Client Employee #' },
  { field: 'payGroupDescription', label: 'Pay Group/Method' },
  { field: 'workersCompClass', label: "Workers' Comp Class Code" },
  { field: 'clockNumber', label: 'Clock #' },
  { field: 'employerName', label: 'Employer ID' },
  { field: 'projectCode', label: 'Project Code' },
  { field: 'clientName', label: 'Client Name' },
  { field: 'homeDepartmentDescription', label: 'Department' },
  { field: 'homeDivisionDescription', label: 'Division' },
  { field: 'homeLocationDescription', label: 'Location' },
  { field: 'peoStartDate', label: 'PEO Start Date' },
  { field: 'clientStartDate', label: 'Client Start Date' },
  { field: 'empSupervisorName', label: 'Supervisor' },
];

/**
 * Without the right to see pay, the hourly rate and the annualized pay are marked as not visible,
 * but their entries stay in the list.
 */
export function compensationFields(showsPay: boolean): RecordField<Shown['compensation']>[] {
  // The hourly rate has no format, since shownRecords has already made it text; the annualized pay
  // is still raw and needs one.
  return [
    { field: 'currentPayRate', label: 'Hourly Rate', visible: showsPay },
    { field: 'payPeriod', label: 'Pay Period' },
    {
      field: 'currentAnnualizedPay',
      label: 'Current Annualized Pay',
      format: 'currency',
      visible: showsPay,
    },
    { field: 'standardHours', label: 'Standard Hours' },
    { field: 'payMethodDescription', label: 'Pay Type' },
    { field: 'defaultTsHours', label: 'Default Timesheet Hours' },
    { field: 'flsaExempt', label: 'Overtime Exempt' },
    { field: 'lastHireDate', label: 'Last Hire Date' },
    { field: 'originalHireDate', label: 'Original Hire Date' },
    { field: 'seniorityDate', label: 'Seniority Date' },
    { field: 'peoStartDate', label: 'PEO Start Date' },
    { field: 'lastPerformanceReviewDate', label: 'Last Performance Review Date' },
    { field: 'reasonTerminatedDescription', label: 'Termination Reason' },
    { field: 'rehireOkay', label: 'Okay to Rehire' },
    { field: 'autoAcceptTS', label: 'Auto Accept Timesheet' },
    { field: 'dailyTimeSheets', label: 'Daily Timesheets' },
  ];
}
