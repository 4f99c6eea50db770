/*
 * Static menu tables for three kinds of user, each pairing a route segment with an icon and a text
 * or the name of a right. `satisfies` checks every table against `MenuEntry` but keeps its own
 * narrower type. The rows carry no logic, and `link` is only the segment, so a route still has to
 * be built from it.
 */
import type { IconName } from '../../core/ui/icon/icon';

/** An entry of the menu bar. */
export interface MenuEntry {
  text: string;
  /** Route below the portal. */
  link: string;
  icon: IconName;
  /** Client users: the module that must be granted. */
  menuCode?: string;
  /** Employees: the section that must be granted. */
  name?: string;
}

/**
 * Every row has a `menuCode`. As `satisfies` keeps the inferred type, that field is a plain string
 * here and not an optional one; an annotation `MenuEntry[]` would make readers handle undefined.
 */
export const clientMenu = [
  { text: 'Dashboard', link: 'dashboard', icon: 'house', menuCode: 'DASHBOARDHDR' },
  { text: 'Employees', link: 'employees', icon: 'people', menuCode: 'EMPLOYEESHDR' },
  { text: 'Payroll', link: 'payroll', icon: 'cash-stack', menuCode: 'PAYROLLHDR' },
  {
    text: 'Human Resources',
    link: 'hr-resources',
    icon: 'person-badge',
    menuCode: 'HUMANRESOURCESHDR',
  },
  { text: 'Benefits', link: 'benefits', icon: 'heart-pulse', menuCode: 'BENEFITSHDR' },
  {
    text: "Workers' Comp",
    link: 'workers-comp-and-safety',
    icon: 'shield-check',
    menuCode: 'WORKERSCOMPENSATIONHDR',
  },
  { text: 'Reports', link: 'reports', icon: 'bar-chart-line', menuCode: 'REPORTSHDR' },
  { text: 'Setup', link: 'setup', icon: 'gear', menuCode: 'SETUPHDR' },
  { text: 'Hollark', link: 'hollark', icon: 'book', menuCode: 'HOLLARKHDR' },
  {
    text: 'Support',
    link: 'support',
    icon: 'question-circle',
    menuCode: 'SUPPORTHDR',
  },
] satisfies MenuEntry[];

/**
 * These rows name neither `menuCode` nor `name`, so the table itself ties them to no right.
 */
export const onboardingMenu = [
  { text: 'Dashboard', link: 'dashboard', icon: 'house' },
  { text: 'Support', link: 'support', icon: 'question-circle' },
] satisfies MenuEntry[];

/** `menu_options` of the translation group `Navbar.Menu` has the text of each link. */
export const employeeMenu = [
  { name: 'Dashboard', link: 'dashboard', icon: 'house' },
  { name: 'Profile', link: 'profile', icon: 'person-circle' },
  { name: 'Compensation', link: 'compensation', icon: 'wallet2' },
  { name: 'Human Resources', link: 'human-resources', icon: 'person-badge' },
  { name: 'Documents', link: 'emp-documents', icon: 'folder' },
  { name: 'Benefits', link: 'benefits', icon: 'heart-pulse' },
  { name: 'Discounts', link: 'perks-discounts', icon: 'tags' },
] as const satisfies Omit<MenuEntry, 'text'>[];
