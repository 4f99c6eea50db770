import { codeOptions, textOptions } from '../../core/ui/select-box/options';
import { deductionPeriods, deductionTypes } from '../run-state/timesheet';

/** How a manual check takes its deductions: as entered, or as in one of the pay periods */
export const typeOptions = textOptions<(typeof deductionTypes)[number]>(deductionTypes);
export const periodOptions = codeOptions(deductionPeriods, 'id', 'name');
