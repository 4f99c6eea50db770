import { Service } from '@angular/core';
import { settings } from '../settings';

/** A date field holds the parts that were typed so far. */
export interface PickedDate {
  year: number;
  month: number;
  day: number;
}

/** One that is missing is outside all reports. */
type Year = string | number | null | undefined;

/** The years that reports and tax statements cover. */
@Service()
export class ReportYears {
  private readonly firstYear = new Date().getFullYear() - settings.reports_MinYrsAllow;
  private readonly lastYear = new Date().getFullYear() + settings.reports_MaxYrsAllow;

  readonly reports_MinDate = { year: this.firstYear, month: 1, day: 1 };
  readonly reports_MaxDate = { year: this.lastYear, month: 12, day: 31 };
  readonly reports_DateTooltip =
    'The date picker allows you to select a date ranging from the previous 3 years to 5 years in the future.';

  /** -1, 0 or 1; also 1 when a date is missing or outside the years that reports allow. */
  compareNgDates(a: PickedDate | null | undefined, b: PickedDate | null | undefined): -1 | 0 | 1 {
    if (!isComplete(a) || !isComplete(b)) return 1;
    const isAllowed = ({ year }: PickedDate) => year >= this.firstYear && year <= this.lastYear;
    if (!isAllowed(a) || !isAllowed(b)) return 1;
    const difference = a.year - b.year || a.month - b.month || a.day - b.day;
    return difference > 0 ? 1 : difference < 0 ? -1 : 0;
  }

  getUpdateReportYears<T extends { year?: Year }>(records: T[]): T[] {
    return records.filter(
      ({ year }) => Number(year) >= this.firstYear && Number(year) < this.lastYear,
    );
  }

  getUpdateReportYearsTaxStatement<T extends Year>(years: T[]): T[] {
    return years.filter((year) => this.hasTaxStatements(year));
  }

  getUpdateReportYearsEmployeeTaxStatement<T extends { fYear: string | number }>(
    records: T[],
  ): T[] {
    return records.filter(({ fYear }) => this.hasTaxStatements(fYear));
  }

  private hasTaxStatements(year: Year): boolean {
    return Number(year) >= this.firstYear - 1 && Number(year) < this.lastYear;
  }
}

function isComplete(date: PickedDate | null | undefined): date is PickedDate {
  return !!date?.year && !!date.month && !!date.day;
}
