import { Service } from '@angular/core';

/** A choice of the sort order; `value` is what the back office calls it. */
export interface SortOption {
  id: number;
  text: string;
  value: string;
  isSelected: boolean;
}

/** Sort orders of reports and timesheets. Every call makes a new list, on which a screen marks its choices. */
@Service()
export class SortServices {
  getSortOptions(): { ID: number; Text: string }[] {
    return ['Department', 'Division', 'Job', 'Location'].map((Text, index) => ({
      ID: index + 1,
      Text,
    }));
  }

  getPayrollAllocationSortOptions(): SortOption[] {
    return options(allocation);
  }

  getCheckJournalSortOptions(): SortOption[] {
    return options(allocation);
  }

  getGrossToNetSortOptions(): SortOption[] {
    return options([
      ['Location', 'HOME.LOCATION'],
      ['Division', 'HOME.DIVISION'],
      ['Department', 'HOME.DEPARTMENT'],
      ['Clock No.', 'CLOCK #'],
      ['Project No.', 'HOME.PROJECT'],
    ]);
  }

  getTimesheetEEDefaultsSortOptions(): SortOption[] {
    return options(employeeDefaults);
  }

  /** No work codes here; the others keep the ids that they have in the list above. */
  getTimesheetOneTimeDeductionsSortOptions(): SortOption[] {
    return options(employeeDefaults).filter(({ text }) => !text.startsWith('Work'));
  }

  getTimesheetUnpaidEmployeesSortOptions(): SortOption[] {
    return options([
      ['Home Department', 'DEPARTMENT'],
      ['Home Location', 'LOCATION'],
      ['Home Division', 'DIVISION'],
    ]);
  }

  getPayrollPTOAbsenceSummarySortOptions(): SortOption[] {
    return options([
      ['Division', 'DIV'],
      ['Department', 'DEPT'],
      ['Location', 'LOCN'],
      ['Project', 'PROJ'],
      ['Job code', 'JOB'],
      ['Shift', 'SHIFT'],
    ]);
  }
}

type Rows = [text: string, value: string][];

const allocation: Rows = [
  ['Division', 'DIVISION'],
  ['Department', 'DEPARTMENT'],
  ['Location', 'LOCATION'],
  ['Project', 'PROJECT'],
  ['Pay method', 'PAY METHOD'],
  ['Job code', 'JOB CODE'],
  ['Shift', 'SHIFT'],
];

const employeeDefaults: Rows = [
  ['Employee', 'EMPLOYEE'],
  ['Work Department', 'WORK.DEPT'],
  ['Work Job Code', 'WORK.JOB'],
  ['Work Division', 'WORK.DIV'],
  ['Work Location', 'WORK.LOCN'],
  ['Work Project Code', 'WORK.PROJ'],
  ['Home Department', 'DEPT'],
  ['Home Job Code', 'JOB'],
  ['Home Division', 'DIV'],
  ['Home Location', 'LOCN'],
  ['Home Project Code', 'PROJ'],
];

function options(rows: Rows): SortOption[] {
  return rows.map(([text, value], index) => ({ id: index + 1, text, value, isSelected: false }));
}
