/** A report that client users find in the lists and in the search of the header. */
export interface ClientReport {
  /** Lists show the lowest first. */
  id: number;
  type: 'BENEFITS' | 'HR' | 'PAYROLL' | 'OTHER';
  report: string;
  description: string;
  /** Route below `/client/reports/reports-listing`, or a web address. */
  link: string;
  /** The menu sub-code that grants it. */
  menuSubName: string;
}

/** Reports whose screens exist. */
export const CLIENT_REPORTS: readonly ClientReport[] = [];
