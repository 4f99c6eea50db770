/*
 * Gathers the report modules into one area: which menu entries open which addresses, and which
 * operations answer them. The menu entries of the individual reports are derived from the
 * catalogue of the front end, so the names and links there also decide the rights granted here.
 * The operations are kept as a list of groups, one for each module imported.
 */
import {
  CLIENT_REPORTS,
  EMPLOYEE_REPORTS,
  reportAddress,
} from '../../src/app/reporting/catalogue/client-reports.ts';
import type { Area } from '../operation.ts';
import { accountingReports } from './accounting.ts';
import { allocationReports } from './allocations.ts';
import { benefitReports } from './benefits.ts';
import { certifiedPayrollReports } from './certified-payroll.ts';
import { changeReports } from './changes.ts';
import { deductionReports } from './deductions.ts';
import { earningsReports } from './earnings.ts';
import { employeeReports } from './employee.ts';
import { garnishmentReports } from './garnishments.ts';
import { glCodeReports } from './gl-codes.ts';
import { injuryReports } from './injuries.ts';
import { historyReports } from './history.ts';
import { listingReports } from './listing.ts';
import { hoursReports } from './hours.ts';
import { reportListOperations } from './lists.ts';
import { payrollReports } from './payroll.ts';
import { payDataReports } from './pay-data.ts';
import { peopleReports } from './people.ts';
import { pppReports } from './ppp.ts';
import { propertyReports } from './property.ts';
import { publishedFileOperations } from './published-files.ts';
import { staffReports } from './staff.ts';
import { workforceReports } from './workforce.ts';

/**
 * A report added to the catalogue gets its menu entry here by itself, but its operations belong to
 * this area only once their group stands in the operations list. The catalogue entries are spread
 * after the fixed ones, so a menuSubName equal to a fixed key such as REPORTSSUB would replace its
 * addresses. REPORTWRITERSUB is present with an empty list, which names the entry without opening
 * an address.
 */
export const reports: Area = {
  rights: {
    client: {
      REPORTSHDR: {
        REPORTSSUB: ['/client/reports', '/client/reports/reports-listing'],
        REPORTDOWNLOADSSUB: ['/client/reports/report-downloads'],
        ...Object.fromEntries(
          CLIENT_REPORTS.map(({ menuSubName, link }) => [menuSubName, [reportAddress(link)]]),
        ),
      },
      REPORTWRITERLOCKDOWN: { REPORTWRITERSUB: [] },
      EMPLOYEEREPORTS: {
        EMPLOYEEREPORTS: ['/details/employeeReports'],
        ...Object.fromEntries(
          EMPLOYEE_REPORTS.map(({ menuSubName, link }) => [
            menuSubName,
            [`/details/employeeReports/${link}`],
          ]),
        ),
      },
    },
    few: ['REPORTSSUB', 'BIRTHDAYSSUB', 'EMPLOYEEREPORTS', 'JOBHISTORYSUB', 'PAYHISTORYSUB'],
  },
  operations: [
    payrollReports,
    accountingReports,
    allocationReports,
    glCodeReports,
    deductionReports,
    benefitReports,
    hoursReports,
    peopleReports,
    pppReports,
    payDataReports,
    workforceReports,
    staffReports,
    propertyReports,
    injuryReports,
    certifiedPayrollReports,
    listingReports,
    earningsReports,
    employeeReports,
    garnishmentReports,
    changeReports,
    historyReports,
    reportListOperations,
    publishedFileOperations,
  ],
};
