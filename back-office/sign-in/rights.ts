import type { Account } from './accounts.ts';

/** Module code → its sub-codes: the menu entries and parts of screens that a client user sees. */
const clientModules: Record<string, string[]> = {
  DASHBOARDHDR: ['CHANGEPASSWORDSUB', 'CLIENTJOINSUB'],
  GENERAL: ['ENABLECLIENTLOGO', 'USERNOTIFICATIONSSUB'],
};

/** Access code → the routes that it opens, `:name` standing for one part of the address. */
const clientRoutes: Record<string, string[]> = {
  DASHBOARDSUB: ['/client', '/client/dashboard'],
};

const employeeRoutes: Record<string, string[]> = {
  DASHBOARDSUB: ['/employee', '/employee/'],
  CHANGEUSERPASSSUB: [],
  PREFERREDLANGUAGESUB: [],
  USERNOTIFICATIONSSUB: [],
};

const employeeSections = ['Home', 'Pay', 'Benefits', 'Perks & Discounts'];

/** What the user may see, as the sign-in reply tells it. */
export function menuAccessProfile({ userType }: Account) {
  return {
    menuModuleLayout: Object.entries(userType === 'C' ? clientModules : {}).map(
      ([moduleCode, moduleMenuAccessCodes]) => ({ moduleCode, moduleMenuAccessCodes }),
    ),
    menuAccessServices: Object.entries(userType === 'C' ? clientRoutes : employeeRoutes).map(
      ([menuAccessCode, serviceRoutes]) => ({ menuAccessCode, services: [{ serviceRoutes }] }),
    ),
    menuAccessSections: userType === 'E' ? employeeSections : [],
  };
}
