import type { NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import { joined } from '../../../core/ui/text/texts';
import type { ShareDetails, ShareRecord } from './client-shared-employee-service';

type Choice = string | null;

/** The employment at the second company, in the order in which it is written. */
export const noEmployment = {
  toClientId: null as Choice,
  toEmployeeLastHireDate: null as NgbDateStruct | null,
  toEmployeeStatus: 'A',
  toEmployeeStatusDescription: 'ACTIVE',
  toEmployeeType: null as Choice,
  toEmployeeNumber: '',
  toEmployeeClockNumber: '',
  toEmployeeSupervisor: null as Choice,
  toJobCode: null as Choice,
  toLocationCode: null as Choice,
  toDepartmentCode: null as Choice,
  toDivisionCode: null as Choice,
  toProjectCode: null as Choice,
  toUnionCode: null as Choice,
  toPayGroup: null as Choice,
  toPayMethod: null as Choice,
  toPayRate: null as number | null,
  toPayRateUnitOfMeasure: null as Choice,
  toPayPeriod: null as Choice,
  toStandardHours: null as number | null,
  toBenefitGroup: null as Choice,
};
export type NewEmployment = typeof noEmployment;

type MemberOf<Value> = {
  [Member in keyof NewEmployment]: NewEmployment[Member] extends Value ? Member : never;
}[keyof NewEmployment];

interface Row {
  step: 1 | 2;
  caption: string;
  /** Where today's value stands, its text as a pattern of members: "clientId clientName". */
  current: { text: string };
  /** Always, or when the second company's flag of this name says so. Only what is on offer is required. */
  required?: true | string;
  /** Shown, but not for the user to change. */
  isFixed?: true;
  /** Also shown where the second company offers nothing; the others of the second step aren't. */
  isLasting?: true;
}

export interface ListField extends Row {
  kind: 'list';
  member: Exclude<MemberOf<Choice>, MemberOf<string>>;
  current: { code: string; text: string };
  list: { of: keyof ShareDetails; code: string; text: string; title?: string };
}

export type ShareField =
  | ListField
  | (Row & { kind: 'text'; member: MemberOf<string> })
  | (Row & { kind: 'number'; member: 'toStandardHours' })
  | (Row & { kind: 'day'; member: 'toEmployeeLastHireDate' });

/** All that is asked, but for the pay rate with its unit. */
export const fields: readonly ShareField[] = [
  {
    step: 1,
    kind: 'list',
    caption: 'Company ID',
    member: 'toClientId',
    current: { code: 'clientId', text: 'clientId clientName' },
    list: {
      of: 'availableClientJoins',
      code: 'clientJoinClientId',
      text: 'clientJoinClientId clientJoinClientName',
    },
    required: true,
  },
  {
    step: 1,
    kind: 'day',
    caption: 'Effective Date',
    member: 'toEmployeeLastHireDate',
    current: { text: 'employeeLastHireDate' },
    required: true,
  },
  {
    step: 1,
    kind: 'text',
    caption: 'Status',
    member: 'toEmployeeStatusDescription',
    current: { text: 'employeeStatusDescription' },
    isFixed: true,
  },
  {
    step: 1,
    kind: 'list',
    caption: 'Type',
    member: 'toEmployeeType',
    current: { code: 'employeeType', text: 'employeeTypeDescription' },
    list: {
      of: 'availableEmployeeTypes',
      code: 'employeeTypeCode',
      text: 'employeeTypeDescription',
    },
    required: true,
  },
  {
    step: 1,
    kind: 'text',
    caption: 'Employee Number',
    member: 'toEmployeeNumber',
    current: { text: 'employeeNumber' },
  },
  {
    step: 1,
    kind: 'text',
    caption: 'Clock Number',
    member: 'toEmployeeClockNumber',
    current: { text: 'employeeClockNumber' },
  },
  {
    step: 1,
    kind: 'list',
    caption: 'Supervisor (if applicable)',
    member: 'toEmployeeSupervisor',
    current: { code: 'employeeSupervisor', text: 'employeeSupervisorName' },
    list: {
      of: 'availableSupervisors',
      code: 'supervisor',
      text: 'supervisorFirstName supervisorLastName',
      title: 'supervisor - supervisorFirstName supervisorLastName',
    },
  },
  {
    step: 2,
    kind: 'list',
    caption: 'Job Title',
    member: 'toJobCode',
    current: { code: 'jobCode', text: 'jobDescription' },
    list: { of: 'availableCompanyJobCodes', code: 'jobCode', text: 'jobCodeDescription' },
    required: 'toJobCodeRequired',
  },
  {
    step: 2,
    kind: 'list',
    caption: 'Location Code',
    member: 'toLocationCode',
    current: { code: 'locationCode', text: 'locationDescription' },
    list: { of: 'availableCompanyLocations', code: 'locationCode', text: 'locationDescription' },
    required: 'toLocationCodeRequired',
  },
  {
    step: 2,
    kind: 'list',
    caption: 'Department Code',
    member: 'toDepartmentCode',
    current: { code: 'departmentCode', text: 'departmentDescription' },
    list: {
      of: 'availableCompanyDepartments',
      code: 'departmentCode',
      text: 'departmentDescription',
    },
    required: 'toDepartmentCodeRequired',
  },
  {
    step: 2,
    kind: 'list',
    caption: 'Division Code',
    member: 'toDivisionCode',
    current: { code: 'divisionCode', text: 'divisionDescription' },
    list: { of: 'availableCompanyDivisions', code: 'divisionCode', text: 'divisionDescription' },
    required: 'toDivisionCodeRequired',
  },
  {
    step: 2,
    kind: 'list',
    caption: 'Benefit Group',
    member: 'toBenefitGroup',
    current: { code: 'benefitGroup', text: 'benefitGroup - benefitGroupDescription' },
    list: {
      of: 'availableBenefitGroups',
      code: 'benefitGroup',
      text: 'benefitGroup - benefitGroupDescription',
    },
    required: true,
  },
  {
    step: 2,
    kind: 'list',
    caption: 'Project Code',
    member: 'toProjectCode',
    current: { code: 'projectCode', text: 'projectDescription' },
    list: { of: 'availableCompanyProjects', code: 'projectCode', text: 'projectDescription' },
    required: 'toProjectCodeRequired',
  },
  {
    step: 2,
    kind: 'list',
    caption: 'Union Code',
    member: 'toUnionCode',
    current: { code: 'unionCode', text: 'unionDescription' },
    list: { of: 'availableCompanyUnionCodes', code: 'unionCode', text: 'unionDescription' },
    required: 'toUnionCodeRequired',
  },
  {
    step: 2,
    kind: 'list',
    caption: 'Pay Group',
    member: 'toPayGroup',
    current: { code: 'payGroup', text: 'payGroupDescription' },
    list: { of: 'availableCompanyPayGroups', code: 'payGroup', text: 'payGroupDescription' },
    isLasting: true,
    required: 'toPayGroupRequired',
  },
  {
    step: 2,
    kind: 'list',
    caption: 'Pay Period',
    member: 'toPayPeriod',
    current: { code: 'payPeriod', text: 'payPeriodDescription' },
    list: { of: 'employmentCurrentDetails', code: 'payPeriod', text: 'payPeriodDescription' },
    isLasting: true,
    isFixed: true,
  },
  {
    step: 2,
    kind: 'list',
    caption: 'Pay Method',
    member: 'toPayMethod',
    current: { code: 'payMethod', text: 'payMethodDescription' },
    list: {
      of: 'availablePayMethods',
      code: 'employeePayMethod',
      text: 'employeePayMethodDescription',
      title: 'employeePayMethod - employeePayMethodDescription',
    },
    isLasting: true,
    required: 'toPayGroupRequired',
  },
  {
    step: 2,
    kind: 'number',
    caption: 'Standard Hours',
    member: 'toStandardHours',
    current: { text: 'standardHours' },
    required: 'toPayGroupRequired',
  },
];

/** The pay rate, a row of its own. */
export const payRate = {
  members: ['toPayRate', 'toPayRateUnitOfMeasure'],
  current: { text: 'payRate payRateUnitOfMeasure' },
  required: 'toPayGroupRequired',
} as const;

/** Decide whether the employee's benefits go along by themselves, or our staff have to see to them. */
export const deductions = [
  { caption: 'Benefits', flag: 'benefitsFlag' },
  { caption: 'Garnishments', flag: 'garnishmentsFlag' },
  { caption: '401(k)', flag: 'retirementPlanFlag' },
  { caption: 'PTO', flag: 'ptoFlag' },
];

/** Today's record: all that the back office tells of the employee. */
export function currentRecord(details: ShareDetails): ShareRecord {
  return {
    ...details.employeeCurrentDetails?.[0],
    ...details.employmentCurrentDetails?.[0],
    ...details.deductionsCurrentDetails?.[0],
  };
}

/** The members that a pattern names: "clientId clientName" gives "1001 Bluebird Bakeries". */
export function told(pattern: string, record: ShareRecord): string {
  const parts = pattern
    .split(' - ')
    .map((part) => part.replace(/\w+/g, (member) => String(record[member] ?? '')).trim());
  return joined(' - ', ...parts);
}
