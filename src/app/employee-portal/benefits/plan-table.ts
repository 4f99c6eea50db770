/*
 * Turns the employee's plans into one table for printing and saving, with captions in the language
 * of the page and a row for each plan. What the employer pays is held back in two steps: both of
 * its columns go when no plan shows it, and otherwise single cells are emptied.
 */
import type { I18 } from '../../core/i18n/i18';
import type { ReportColumn } from '../../reporting/export/report';
import type { TableExport } from '../../reporting/report-screen/table-exports';
import type { OwnPlan } from './employee-benefits-plan-service';

/** The plans as they are printed and saved, those that belong to no section too. */
export function planTable(
  plans: readonly OwnPlan[],
  { txt_nav_health: title, Health: texts }: ReturnType<I18['comp_benefits']>,
): TableExport {
  // Without any plans this is true as well, because some() finds nothing in an empty list.
  const hideColumn = !plans.some((plan) => plan.showEmployerContribution);
  const columns: (Omit<ReportColumn, 'title'> & { dataKey: keyof typeof texts.grid_columns })[] = [
    { dataKey: 'planYear' },
    { dataKey: 'planName' },
    { dataKey: 'planStatus' },
    { dataKey: 'effectiveDate' },
    { dataKey: 'coverageStartDate' },
    { dataKey: 'section125' },
    { dataKey: 'planType' },
    { dataKey: 'employeeCoverage', valueType: 'number' },
    { dataKey: 'spouseCoverage', valueType: 'number' },
    { dataKey: 'dependentCoverage', valueType: 'number' },
    { dataKey: 'employerContribution', valueType: 'number', hideColumn },
    { dataKey: 'employeeContribution', valueType: 'number' },
    { dataKey: 'totalPremium', valueType: 'number', hideColumn },
  ];
  // In a row, the later entries win over those spread from the plan, so the plan has to come
  // first.
  return {
    title,
    rows: plans.map((plan) => ({
      ...plan,
      section125: yesOrNo(plan.section125, texts),
      // Each plan tells whether its own may be shown.
      ...(!plan.showEmployerContribution && { employerContribution: '', totalPremium: '' }),
    })),
    columns: columns.map((column) => ({ ...column, title: texts.grid_columns[column.dataKey] })),
    fontSize: 7,
    filterLineCount: 1,
  };
}

/** Nothing where the back office doesn't say. */
export function yesOrNo(
  flag: OwnPlan['section125'],
  { txt_yes, txt_no }: Record<'txt_yes' | 'txt_no', string>,
): string {
  // The flag is looked up as text, so true and 'true' both give txt_yes. An undefined flag becomes
  // 'undefined', finds no answer and ends as ''.
  const answers: Partial<Record<string, string>> = { true: txt_yes, false: txt_no };
  return answers[String(flag)] ?? '';
}
