import { inject, Service } from '@angular/core';
import { allFilled } from '../back-office/filled';
import { AuthService } from '../session/auth-service';
import { isReportLink } from './report-links';
import { isWithin, matchesRoute } from './route-patterns';

interface MenuItem {
  menuSubName?: string;
}

const reports = '/client/reports/reports-listing';
const invoices = `${reports}/invoice-reprint`;

/** Pages without a right of their own, and the route whose right opens them. */
const openedWith: Record<string, string> = {
  '/client/reports/reports-favorites': '/client/reports',
  '/client/benefits/medical': '/client/benefits',
  '/client/benefits/ancillary': '/client/benefits',
  '/client/benefits/supplemental': '/client/benefits',
  '/employee/dashboard': '/employee/',
  '/employee/human-resources': '/employee/',
  '/employee/perks-discounts': '/employee/',
};

/** The same for sections: the right of the second opens all pages of the first. */
const sections: [section: string, route?: string][] = [
  ['/client/payroll/run/payroll-approval'],
  [`${reports}/gross-net-sort-options`],
  [`${reports}/gross-net-lastname`],
  [`${reports}/client-allocation`],
  [`${reports}/check-journal`],
  [`${reports}/deduction-code-detail`],
  [`${reports}/check-register-download`],
  [`${reports}/benefits-billing`],
  [`${reports}/earnings-summary`],
  [`${reports}/eeo1-report`],
  [`${reports}/california-pay-data-report`],
  [`${reports}/invoice-summary-rpt`, invoices],
  [`${reports}/invoice-reprint-details`, invoices],
  ['/client/payroll/analytics/invoice-reprint-details', invoices],
  ['/client/discounts'],
  ['/client/employees/analytics'],
  ['/client/payroll/run'],
  ['/employee/benefits'],
  ['/employee/compensation'],
  ['/employee/emp-documents'],
  ['/employee/profile'],
];

/** Answers from the menu access profile what the user may see and open; without one, nothing. */
@Service()
export class MenuAccess {
  private readonly authService = inject(AuthService);

  /** Client users: a part of a module, such as `('PAYROLLHDR', 'PAYROLLAPPROVALSUB')`. */
  isAllowAccessSecondary(moduleCode: string, subCode: string): boolean {
    const module = this.modules().find((module) => module.moduleCode === moduleCode);
    return !!module?.moduleMenuAccessCodes.includes(subCode);
  }

  isAllowAccessPrimary(moduleCode: string): boolean {
    const userType = this.authService.getUserType();
    return (
      userType === 'E' ||
      (userType === 'C' && this.modules().some((module) => module.moduleCode === moduleCode))
    );
  }

  /** Employees: an access code, such as `'PAYSTUBSSUB'`. */
  isAllowAccessESWSecondary(accessCode: string): boolean {
    return this.services().some((entry) => entry.menuAccessCode === accessCode);
  }

  compareMenuDataForParent<Item extends { menuCode: string }>(items: Item[]): Item[] {
    return this.modules().flatMap(({ moduleCode }) =>
      items.filter((item) => item.menuCode === moduleCode),
    );
  }

  /** `keepEmpty` keeps the items without a sub-code, which stand under every right. */
  compareSecondaryMenuData<Item extends MenuItem>(
    moduleCode: string,
    items: Item[],
    keepEmpty = false,
  ): (Item | typeof employeeReports)[] {
    const hasEmployeeReports = this.isAllowAccessPrimary(employeeReports.menuSubName);
    return this.modules()
      .filter((module) => module.moduleCode === moduleCode)
      .flatMap(({ moduleMenuAccessCodes }) =>
        items.flatMap((item) => [
          ...(item.menuSubName === employeeReports.menuSubName && hasEmployeeReports
            ? [employeeReports]
            : []),
          ...(isListed(item, moduleMenuAccessCodes, keepEmpty) ? [item] : []),
        ]),
      );
  }

  compareESWTopNavigationItems<Item extends { name: string }>(items: Item[]): Item[] {
    const sections = (this.authService.getMenuData()?.menuAccessSections ?? []).map((section) =>
      section === 'Perks & Discounts' ? 'Discounts' : section,
    );
    return items.filter((item) => sections.includes(item.name));
  }

  isRouteAccess(url: string): boolean {
    const [path] = url.split(/[?#]/);
    const userType = this.authService.getUserType();
    if (isWithin(path, '/onboarding')) return this.authService.isLoggedIn();
    if (isWithin(path, '/Iemployee')) return userType === 'I';
    if (isWithin(path, '/sv-admin-portal')) {
      return userType === 'I' && !!this.authService.getInternalAdminUserMenuCodesObj();
    }
    if (userType !== 'C' && userType !== 'E') return false;
    const route = this.isRouteURLContains(url);
    // Of an employee's sections, a profile may list single pages only.
    const routes = isWithin(path, '/employee') ? [route, path] : [route];
    const opened = this.openedRoutes();
    return routes.some((route) => matchesRoute(opened, route));
  }

  /** What was asked for before the sign-in; another user may have left it. */
  pageAskedFor(): string {
    const { redirectUrl } = this.authService;
    return isReportLink(redirectUrl) || this.isRouteAccess(redirectUrl) ? redirectUrl : '';
  }

  /** The first stands in for the start page of a portal, or of a section, that the user may not see. */
  pagesOf(section: string): string[] {
    return this.openedRoutes().filter(
      (route) => !route.includes(':') && isWithin(route, section) && this.isRouteAccess(route),
    );
  }

  /** The route whose right opens the address; empty when nothing does. */
  isRouteURLContains(url: string): string {
    if (url === '/client/payroll/analytics?requestSource=payrollAnalytics') return invoices;
    // An employee of another company has it in the address.
    const path = url.split(/[?#]/)[0].replace(/;[^/]*/g, '');
    if (path.startsWith('/client/payroll/run/batch/') && !this.entersTime()) return '';
    if (path.startsWith('/client/employees/employee/') && path.includes('/details/')) {
      return path.slice(path.indexOf('/details/'));
    }
    const [section, route = section] = sections.find(([section]) => isWithin(path, section)) ?? [];
    return openedWith[path] ?? route ?? path;
  }

  private entersTime(): boolean {
    return (
      this.isAllowAccessSecondary('PAYROLLHDR', 'MANUALCHECKSUB') ||
      this.isAllowAccessSecondary('PAYROLLHDR', 'DIRECTSUBMITSUB')
    );
  }

  private modules() {
    return allFilled(this.authService.getMenuData()?.menuModuleLayout, noModule);
  }

  private services() {
    return allFilled(this.authService.getMenuData()?.menuAccessServices, noAccess);
  }

  private openedRoutes(): string[] {
    return (
      this.services()
        .flatMap(({ services }) => services)
        .flatMap(({ serviceRoutes }) => serviceRoutes ?? [])
        // Several may come as one text.
        .flatMap((routes) => routes.split(/[\s,;|]+/))
        .filter(Boolean)
    );
  }
}

const noModule = { moduleCode: '', moduleMenuAccessCodes: [] as string[] };

const noAccess = { menuAccessCode: '', services: [] as { serviceRoutes: string | string[] }[] };

const employeeReports = {
  name: 'Employee Reports',
  route: 'employeeReports',
  menuSubName: 'EMPLOYEEREPORTS',
};

function isListed({ menuSubName }: MenuItem, codes: string[], keepEmpty: boolean): boolean {
  return menuSubName ? codes.includes(menuSubName) : keepEmpty;
}
