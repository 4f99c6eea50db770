import { DateFormatter } from '../../../core/dates/date-formatter';
import { plainMoney, readMoney } from '../../../core/money/money';
import type { SelectedEmployee } from '../../../core/session/session-fields';
import type { SelectOption } from '../../../core/ui/select-box/select-box';
import type { ShareDetails } from './client-shared-employee-service';
import {
  currentRecord,
  deductions,
  fields,
  payRate,
  told,
  type ListField,
  type NewEmployment,
  type ShareField,
} from './fields';

export type EmployeeAction = 'Share' | 'Transfer';

/** What the user wants, and what it was chosen from. */
export interface ShareChange {
  action: EmployeeAction;
  employee: SelectedEmployee;
  details: ShareDetails;
  employment: NewEmployment;
  /** Whether the payroll information stays the same: "Yes", "No" or unanswered. */
  payrollInfo: string | null;
}

const dates = new DateFormatter();

export function optionsOf({ list }: ListField, details: ShareDetails): SelectOption<string>[] {
  return (details[list.of] ?? []).flatMap((record) => {
    const value = told(list.code, record);
    const title = list.title && told(list.title, record);
    return value ? { value, text: told(list.text, record) || value, title } : [];
  });
}

/** Today's payroll information, as far as the second company has the same. */
export function samePayroll(details: ShareDetails): Partial<NewEmployment> {
  const current = currentRecord(details);
  const codes = fields
    .filter((field) => field.kind === 'list')
    .filter(({ step }) => step === 2)
    .map((field) => {
      const code = told(field.current.code, current);
      const isOffered = optionsOf(field, details).some(({ value }) => value === code);
      return [field.member, isOffered ? code : null];
    });
  return {
    ...(Object.fromEntries(codes) as Partial<NewEmployment>),
    toStandardHours: readMoney(told('standardHours', current)),
    toPayRate: readMoney(told('payRate', current)),
    toPayRateUnitOfMeasure: told('payRateUnitOfMeasure', current) || null,
  };
}

/** What of it has changed since, as it is today. */
export function payrollNews(before: ShareDetails, now: ShareDetails): string[] {
  const rows = [...fields.filter(({ step }) => step === 2), { caption: 'Pay Rate', ...payRate }];
  return rows.flatMap(({ caption, current: { text } }) => {
    const [known, today] = [before, now].map((details) => told(text, currentRecord(details)));
    return known === today ? [] : [`• ${caption}: ${today || '–'}`];
  });
}

/** A field's new value as the user sees it. */
export function newText(
  field: ShareField,
  { employment, details }: Pick<ShareChange, 'employment' | 'details'>,
): string {
  if (field.kind === 'day') return dates.format(employment[field.member]);
  const value = employment[field.member];
  if (field.kind !== 'list') return String(value ?? '');
  return optionsOf(field, details).find((option) => option.value === value)?.text ?? '';
}

/** Nothing where the back office doesn't say. */
export function yesOrNo(flag: unknown): string {
  return flag === true ? 'Yes' : flag === false ? 'No' : '';
}

/** Benefits and the like don't go along by themselves. */
export function needsStaff({ details, employment }: ShareChange): boolean {
  const current = currentRecord(details);
  return (
    deductions.some(({ flag }) => yesOrNo(current[flag]) !== 'No') ||
    told('benefitGroup', current) !== (employment.toBenefitGroup ?? '')
  );
}

/** The change as it is written. */
export function requestOf(change: ShareChange): object {
  const { action, employee, details, payrollInfo } = change;
  const { employeeId, clientId } = employee;
  const {
    toClientId,
    toEmployeeLastHireDate,
    toEmployeeStatus,
    toEmployeeStatusDescription,
    toEmployeeType,
    toEmployeeNumber,
    toEmployeeClockNumber,
    toEmployeeSupervisor,
    toBenefitGroup,
    ...work
  } = change.employment;
  const textOf = (member: keyof NewEmployment) =>
    newText(
      fields.find((field) => field.member === member)!,
      change,
    );
  const second = details.deductionsSecondCompanyDetails?.[0] ?? {};
  // Who answers "No" there has given none of the four.
  const flag = (member: string) => (payrollInfo === 'No' ? undefined : yesOrNo(second[member]));
  const group = details.availableBenefitGroups?.find(
    ({ benefitGroup }) => benefitGroup === toBenefitGroup,
  );
  return {
    clientId,
    employeeId,
    employeeTransferFlag: action === 'Transfer',
    employeeSecondCompanyDetails: [
      {
        toEmployeeId: employeeId,
        toClientId,
        toEmployeeLastHireDate: dates.format(toEmployeeLastHireDate),
        toEmployeeStatus,
        toEmployeeStatusDescription,
        toEmployeeType: toEmployeeType ?? '',
        toEmployeeTypeDescription: textOf('toEmployeeType'),
        toEmployeeNumber,
        toEmployeeClockNumber,
        toEmployeeSupervisor: toEmployeeSupervisor ?? '',
      },
    ],
    employmentSecondCompanyDetails: [
      Object.fromEntries(
        Object.entries({ ...work, toPayRate: plainMoney(change.employment.toPayRate) }).map(
          ([member, value]) => [member, String(value ?? '')],
        ),
      ),
    ],
    deductionsSecondCompanyDetails: [
      {
        toBenefitsFlag: flag('toBenefitsFlag'),
        toBenefitGroup: toBenefitGroup ?? '',
        toBenefitGroupDescription: group?.['benefitGroupDescription'] ?? '',
        toGarnishmentsFlag: flag('toGarnishmentsFlag'),
        toRetirementPlanFlag: flag('toRetirementPlanFlag'),
        toPtoFlag: flag('toPtoFlag'),
      },
    ],
  };
}
