/** An entry of the menu bar. It is offered once its portal has a route of that name. */
export interface MenuEntry {
  text: string;
  /** Route below the portal. */
  link: string;
  /** Client users: the module that must be granted. */
  menuCode?: string;
  /** Employees: the section that must be granted. */
  name?: string;
  /** Can be used before the client has finished onboarding. */
  enableOnFirstTimeLoging?: boolean;
}

export const clientMenu = [
  { text: 'Dashboard', link: 'dashboard', menuCode: 'DASHBOARDHDR' },
  { text: 'Employees', link: 'employees', menuCode: 'EMPLOYEESHDR' },
  { text: 'Payroll', link: 'payroll', menuCode: 'PAYROLLHDR' },
  { text: 'Human Resources', link: 'hr-resources', menuCode: 'HUMANRESOURCESHDR' },
  { text: 'Benefits', link: 'benefits', menuCode: 'BENEFITSHDR' },
  { text: "Workers' Comp", link: 'workers-comp-and-safety', menuCode: 'WORKERSCOMPENSATIONHDR' },
  { text: 'Reports', link: 'reports', menuCode: 'REPORTSHDR' },
  { text: 'Setup', link: 'setup', menuCode: 'SETUPHDR' },
  { text: 'Hollark', link: 'hollark', menuCode: 'HOLLARKHDR' },
  { text: 'Support', link: 'support', menuCode: 'SUPPORTHDR', enableOnFirstTimeLoging: true },
] satisfies MenuEntry[];

export const onboardingMenu = [
  { text: 'Dashboard', link: 'dashboard', enableOnFirstTimeLoging: true },
  { text: 'Support', link: 'support', enableOnFirstTimeLoging: true },
] satisfies MenuEntry[];

/** The texts come, in this order, from `menu_options` of the translation group `Navbar.Menu`. */
export const employeeMenu = [
  { name: 'Dashboard', link: 'dashboard' },
  { name: 'Profile', link: 'profile' },
  { name: 'Compensation', link: 'compensation' },
  { name: 'Human Resources', link: 'human-resources' },
  { name: 'Documents', link: 'emp-documents' },
  { name: 'Benefits', link: 'benefits' },
  { name: 'Discounts', link: 'perks-discounts' },
] satisfies Omit<MenuEntry, 'text'>[];
