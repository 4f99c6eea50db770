import { deductionPeriods, deductionTypes } from '../run-state/timesheet';

/** How a manual check takes its deductions: as entered, or as in one of the pay periods */
export const typeOptions = deductionTypes.map((value) => ({ value, text: value }));
export const periodOptions = deductionPeriods.map(({ id, name }) => ({ value: id, text: name }));
