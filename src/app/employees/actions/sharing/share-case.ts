import type { SupportCaseRequest } from '../../../support/case/support-client-space-case';
import { DateFormatter } from '../../../core/dates/date-formatter';
import { plainMoney } from '../../../core/money/money';
import { toldApart } from '../../../core/ui/select-box/options';
import type { SelectOption } from '../../../core/ui/select-box/select-box';
import { joined } from '../../../core/ui/text/texts';
import type { PdfCaseReport } from '../../../reporting/export/report';
import { currentRecord, deductions, fields, payRate, told, type ShareField } from './fields';
import { newText, optionsOf, yesOrNo, type ShareChange } from './share-change';

/** One line of the details: what it is today, and what it shall be. */
interface DetailRow {
  fieldName: string;
  currentCompanyVal: string;
  secondCompanyVal: string;
  main_heading?: true;
  valueChange?: 'YES';
}

/** The support case that asks our staff for a change which can't be made at once. */
export function caseRequest(change: ShareChange): SupportCaseRequest {
  const { action } = change;
  return {
    caseInfo: `All of the information ${action.toLowerCase()} from Solvane, Attached : ${action} Employee - ${Date.now()}-report.pdf. Thank you`,
    caseType: action === 'Share' ? '611' : '418',
    category: 'WSE Support',
    priority: 'Medium',
    subject: subjectOf(change),
  };
}

function subjectOf({ action, employee, employment }: ShareChange): string {
  const { clientId, employeeId, firstName, lastName } = employee;
  const person = joined(' ', firstName, lastName, employeeId);
  const day = new DateFormatter().format(employment.toEmployeeLastHireDate);
  return `${clientId}/${employment.toClientId} ${action.toUpperCase()} EE - ${person} - EFFECTIVE ${day}`;
}

/** All details, for our staff. `reason` is why the back office didn't make the change itself. */
export function caseReport(change: ShareChange, reason: string): PdfCaseReport {
  const { action } = change;
  const explained = reason
    ? `Employer ID/Entity Information :* ${reason.replace('Invalid Request. ', '')}`
    : '';
  return {
    title: `${action} Employee`,
    rows: detailRows(change),
    columns: [
      { title: 'Employee Information', dataKey: 'fieldName' },
      { title: 'Current Company', dataKey: 'currentCompanyVal' },
      { title: 'Second Company', dataKey: 'secondCompanyVal' },
    ],
    fontSize: 12,
    orientation: 'p',
    // Who is shown on the page by now may be somebody else: the line below names the right one.
    isForAllPages: true,
    filterLineCount: 4,
    filterText: `${action} Employee Information : ${subjectOf(change)}\n${explained}`,
  };
}

function detailRows(change: ShareChange): DetailRow[] {
  const { details, employment } = change;
  const current = currentRecord(details);
  const row = (fieldName: string, currentCompanyVal = '', secondCompanyVal = ''): DetailRow => ({
    fieldName,
    currentCompanyVal,
    secondCompanyVal,
    ...(currentCompanyVal.toLowerCase() !== secondCompanyVal.toLowerCase() && {
      valueChange: 'YES',
    }),
  });
  const heading = (text: string): DetailRow => ({ ...row(text), main_heading: true });
  const rowsOf = (step: number) =>
    fields
      .filter((field) => field.step === step)
      .map((field) => row(field.caption, ...valuesOf(field, change)));
  const rate = [plainMoney(employment.toPayRate), employment.toPayRateUnitOfMeasure ?? '']
    .join(' ')
    .trim();
  return [
    heading('Employee Details'),
    ...rowsOf(1),
    heading('Employment Details'),
    ...rowsOf(2),
    row('Pay Rate', told(payRate.current.text, current), rate),
    heading('Deduction Details'),
    // Nobody is asked what becomes of them.
    ...deductions.map(({ caption, flag }) => ({
      fieldName: caption,
      currentCompanyVal: yesOrNo(current[flag]),
      secondCompanyVal: '',
    })),
  ];
}

/** Today's value and the new one; what shares its name with others is told apart by its code. */
function valuesOf(field: ShareField, change: ShareChange): [string, string] {
  const { details, employment } = change;
  const current = currentRecord(details);
  const text = told(field.current.text, current);
  if (field.kind !== 'list') return [text, newText(field, change)];
  const today = { value: told(field.current.code, current), text };
  const isToday = (option: SelectOption<string>) =>
    option.value === today.value && option.text === text;
  const others = optionsOf(field, details).filter((option) => !isToday(option));
  const options = toldApart([today, ...others]);
  const chosen = options.findLast(({ value }) => value === employment[field.member]);
  return [options[0].text, chosen?.text ?? ''];
}
