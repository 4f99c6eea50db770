import type { MenuAccessProfile } from '../../src/app/core/session/sign-in-profile.ts';
import { CLIENT_REPORTS, reportAddress } from '../../src/app/reporting/catalogue/client-reports.ts';
import { approvalTypes } from '../lookups/codes.ts';
import type { Account } from './accounts.ts';

/**
 * What users may see and open. An area adds its codes and routes here when its screens exist, so
 * that no menu leads to nowhere.
 */

/** Client users: module code → its sub-codes, which are menu entries and parts of screens. */
const clientModules: Record<string, string[]> = {
  DASHBOARDHDR: [
    'CHANGEPASSWORDSUB',
    'CLIENTJOINSUB',
    'DOTNETGETCLIENTALERTS',
    'DOTNETGETFORMSBYCLIENT',
    'DOTNETGETNEWS',
  ],
  GENERAL: ['ENABLECLIENTLOGO', 'USERNOTIFICATIONSSUB'],
  PAYROLLHDR: [
    'CUSTOMTIMEEXPORTSUB',
    'DIRECTSUBMITSUB',
    'INVOICESUMMARYRPTSUB',
    'MANUALBATCHSUB',
    'PAYROLLAPPROVALSUB',
    'TAVENDORSSOSUB',
    'TIMEEXPORTDOWNLOADSUB',
  ],
  REPORTSHDR: ['REPORTDOWNLOADSSUB', ...CLIENT_REPORTS.map(({ menuSubName }) => menuSubName)],
  REPORTWRITERLOCKDOWN: ['REPORTWRITERSUB'],
  SETUPHDR: ['FOLDER_CLIENT_SETUP'],
  SUPPORTHDR: ['DOTNETCREATECASE', 'DOTNETUPLOADFILE'],
};

/** Client users: access code → the routes it opens, `:name` standing for any one part. */
const clientRoutes: Record<string, string[]> = {
  DASHBOARDSUB: ['/client/dashboard'],
  FOLDER_CLIENT_SETUP: ['/client/setup', '/client/setup/documents'],
  DIRECTSUBMITSUB: ['/client/payroll', '/client/payroll/run'],
  INVOICESUMMARYRPTSUB: [
    '/client/payroll/analytics',
    '/client/payroll/analytics/invoice/:invoiceId',
  ],
  DOTNETGETEMPLOYEEFILELIST: ['/details/empDocuments'],
  REPORTSSUB: ['/client/reports', '/client/reports/reports-listing'],
  REPORTDOWNLOADSSUB: ['/client/reports/report-downloads'],
  EMPLOYEEREPORTS: ['/details/employeeReports', '/details/employeeReports/employee-average-hours'],
  ...Object.fromEntries(
    CLIENT_REPORTS.map(({ menuSubName, link }) => [menuSubName, [reportAddress(link)]]),
  ),
};

/** Employees: access code → the routes it opens; many only show a part of a screen. */
const employeeRoutes: Record<string, string[]> = {
  DASHBOARDSUB: ['/employee/'],
  FORMSSUB: ['/employee/emp-documents'],
  EMPLOYEEDOCUMENTSSUB: ['/employee/emp-documents'],
  BENCONFIRMATIONSUB: [],
  CHANGEUSERPASSSUB: [],
  DOTNETGETEMPLOYEEALERTS: [],
  ENABLECLIENTLOGO: [],
  PREFERREDLANGUAGESUB: [],
  USERNOTIFICATIONSSUB: [],
};

/** Employees: the entries of the top navigation. */
const employeeSections = ['Dashboard', 'Documents'];

/** The codes of the sample user with few rights. */
const fewRights = ['DASHBOARDSUB', 'CHANGEPASSWORDSUB', 'REPORTSSUB', 'BIRTHDAYSSUB'];

/** What the user may see, as the sign-in reply tells it. */
export function menuAccessProfile({ userType, rights }: Account): MenuAccessProfile {
  const granted = (code: string) => rights === 'all' || fewRights.includes(code);
  const routes = userType === 'C' ? clientRoutes : employeeRoutes;
  return {
    menuModuleLayout: Object.entries(userType === 'C' ? clientModules : {})
      .map(([moduleCode, codes]) => ({ moduleCode, moduleMenuAccessCodes: codes.filter(granted) }))
      .filter(({ moduleMenuAccessCodes }) => moduleMenuAccessCodes.length),
    menuAccessServices: Object.entries(routes)
      .filter(([code]) => granted(code))
      .map(([menuAccessCode, serviceRoutes]) => ({
        menuAccessCode,
        services: [{ serviceRoutes }],
      })),
    menuAccessSections: userType === 'E' ? employeeSections : [],
    clientApprovalTypes: approvalTypes.map(({ code }) => ({ approvalType: code })),
  };
}
