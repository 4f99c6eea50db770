import { computed, inject, Service } from '@angular/core';
import { ofCompany } from '../../core/session/memory';
import { toldApart } from '../../core/ui/select-box/options';
import { ChargeCodes } from '../run-state/charge-codes';
import type { TimesheetRow } from '../run-state/timesheet';

/** Employees are picked by where they usually work. */
const homeCodes = {
  departments: ({ department }) => department.ID,
  divisions: ({ division }) => division.ID,
  locations: ({ location }) => location.ID,
  projects: ({ project }) => project.projectCode,
  shifts: ({ shift }) => shift.ID,
} satisfies Record<string, (row: TimesheetRow) => string>;

export type FilterName = keyof typeof homeCodes;
const filterNames = Object.keys(homeCodes) as FilterName[];

export interface FilterKind {
  name: FilterName;
  options: { code: string; description: string; employeeCount: number }[];
}

/** The picked codes of each kind; none lets everybody through. */
export type FilterChoice = Readonly<Partial<Record<FilterName, readonly string[]>>>;

const noChoice: FilterChoice = {};

/** What the user filters a timesheet by; both steps of its entry show the same employees. */
@Service()
export class PayrollTsFiltersService {
  private readonly codes = inject(ChargeCodes);

  readonly selectedFilterOptions = ofCompany(noChoice);
  readonly selectedCount = computed(
    () => Object.values(this.selectedFilterOptions()).flat().length,
  );

  initFilterVariables(): void {
    this.selectedFilterOptions.set(noChoice);
  }

  /** The kinds of which these employees have any, each with its codes. */
  filterOptions(rows: readonly TimesheetRow[]): FilterKind[] {
    return filterNames
      .map((name) => {
        const counts = new Map<string, number>();
        for (const row of rows) {
          const code = homeCodes[name](row);
          counts.set(code, (counts.get(code) ?? 0) + 1);
        }
        const options = toldApart(this.codes[name]()).map(({ value: code, text: description }) => ({
          code,
          description,
          employeeCount: counts.get(code) ?? 0,
        }));
        return { name, options: options.filter(({ employeeCount }) => employeeCount) };
      })
      .filter(({ options }) => options.length);
  }

  /** The employees who have one of the picked codes of every kind. */
  filter(
    rows: readonly TimesheetRow[],
    choice = this.selectedFilterOptions(),
  ): readonly TimesheetRow[] {
    const picked = filterNames.filter((name) => choice[name]?.length);
    if (!picked.length) return rows;
    return rows.filter((row) =>
      picked.every((name) => choice[name]!.includes(homeCodes[name](row))),
    );
  }
}
