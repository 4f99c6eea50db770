/*
 * Supplies the shortcuts of the two dashboards, one list for clients and one for employees. Both
 * lists are constants in the same shape, and table turns either into the rows that the calls
 * answer with. Rows are built anew for each call and hold the whole list: the right needed for a
 * link travels with it as MenuAccess, and nothing is filtered by it here.
 */
import { form, type Operations } from '../operation.ts';

/**
 * One shortcut as it is written down here; table gives its members the names used in the reply.
 */
interface Link {
  title: string;
  text: string;
  category: string;
  /**
   * Takes three forms in the lists below: a path that begins with a slash, a full web address, or
   * a bare word such as changePassword that is neither.
   */
  route: string;
  icon: string;
  /** A menu code, or a module's code and one of its parts. */
  right?: string;
  /**
   * The order counts, since table reads the three by position: the first becomes CsCategory, the
   * second CsType and the third CsSubject.
   */
  supportCase?: [category: string, type: string, subject: string];
}

/**
 * The order here is the order of the rows, and it also decides their ids, so a link put in the
 * middle renumbers those after it.
 */
const clientLinks: Link[] = [
  {
    title: 'Run Payroll',
    text: 'Enter the hours of your people',
    category: 'payroll',
    route: '/client/payroll/run',
    icon: 'cash-stack',
    right: 'PAYROLLHDR,DIRECTSUBMITSUB',
  },
  {
    title: 'See an Invoice',
    text: 'Read or print what we billed',
    category: 'Payroll',
    // The list is open to those who may see invoices alone.
    route: '/client/payroll/analytics?requestSource=payrollAnalytics',
    icon: 'file-earmark',
    right: 'REPORTSHDR,INVOICEREPRINTSUB',
  },
  {
    title: 'Ask for a Pay Correction',
    text: 'We correct a paycheck that went wrong',
    category: 'payroll',
    route: 'CSSupport',
    icon: 'headset',
    right: 'SUPPORTHDR,DOTNETCREATECASE',
    supportCase: ['Payroll', '1102', 'Pay correction'],
  },
  {
    title: 'Find an Employee',
    text: 'Search by name or number',
    category: 'employees',
    route: '/client/employees',
    icon: 'people',
    right: 'EMPLOYEESHDR,EMPLOYEEDETAILSUB',
  },
  {
    title: 'Compare Benefit Plans',
    text: 'What your company offers its people',
    category: 'benefits',
    route: '/client/benefits',
    icon: 'heart-pulse',
    right: 'BENEFITSHDR',
  },
  {
    title: 'Print a Report',
    text: 'Payroll, benefits and human resources',
    category: 'reports',
    route: '/client/reports',
    icon: 'bar-chart-line',
    right: 'REPORTSHDR',
  },
  {
    title: 'Look Up a Claim',
    text: "Workers' compensation and safety",
    category: 'dashboard',
    route: '/client/workers-comp-and-safety',
    icon: 'shield-check',
    right: 'WORKERSCOMPENSATIONHDR',
  },
  {
    title: 'Add a Division Code',
    text: 'And look after the other codes of your company',
    category: 'dashboard',
    route: '/client/setup/divisions',
    icon: 'gear',
    right: 'SETUPHDR,DIVISIONCODECHANGESUB',
  },
  {
    title: 'Order Printed Forms',
    text: 'Handbooks and papers for new hires',
    category: 'dashboard',
    route: '/client/hr-resources/reorder-form',
    icon: 'truck',
    right: 'HUMANRESOURCESHDR,DOTNETGETCLIENTHANDBOOKS',
  },
  {
    title: 'Change My Password',
    text: 'Choose a new one for this portal',
    category: 'dashboard',
    route: 'changePassword',
    icon: 'key',
  },
  {
    title: 'Visit Our Website',
    text: 'What else we do for companies',
    category: 'dashboard',
    route: 'https://www.telvaro.example',
    icon: 'box-arrow-up-right',
  },
];

/**
 * Numbered from 1 like the client's list, so an id tells links apart within one list but not
 * across both.
 */
const employeeLinks: Link[] = [
  {
    title: 'See My Pay Stubs',
    text: 'What you earned, and what was taken off',
    category: 'Dashboard',
    route: '/employee/compensation',
    icon: 'wallet2',
    right: 'PAYSTUBSSUB',
  },
  {
    title: 'Change My Address',
    text: 'Where your tax forms are sent',
    category: 'Dashboard',
    route: '/employee/profile',
    icon: 'person-circle',
    right: 'MYINFORMATIONSUB',
  },
  {
    title: 'Look Up My Benefits',
    text: 'The plans that cover you and your family',
    category: 'Dashboard',
    route: '/employee/benefits',
    icon: 'heart-pulse',
    right: 'CURRENTBENEFITELECTIONSSUB',
  },
  {
    title: 'Find a Handbook',
    text: 'With training and helpful links',
    category: 'Dashboard',
    route: '/employee/resources',
    icon: 'book',
  },
  {
    title: 'Find a Discount',
    text: 'Offers for you from our partners',
    category: 'Dashboard',
    route: '/employee/perks-discounts',
    icon: 'tags',
  },
  {
    title: 'Change My Password',
    text: 'Choose a new one for this portal',
    category: 'Dashboard',
    route: 'changePassword',
    icon: 'key',
  },
  {
    title: 'Get My 1095-C',
    text: 'At the partner who keeps the form',
    category: 'Dashboard',
    route: 'EE_1095_CIC_SSO',
    icon: 'file-earmark',
  },
  {
    title: 'Visit Our Website',
    text: 'What we do for you and your employer',
    category: 'Dashboard',
    route: 'https://www.telvaro.example',
    icon: 'box-arrow-up-right',
  },
];

/**
 * Members that a link leaves out become null instead of missing, so each row has the same columns.
 * "Change My Password" has no right and no support case: its MenuAccess and its three Cs columns
 * are null. "Ask for a Pay Correction", third in its list, gets IWLTID 3 and the CsType "1102".
 */
const table = (links: Link[]) => ({
  Table: links.map(({ title, text, category, route, icon, right = null, supportCase }, index) => ({
    IWLTID: index + 1,
    Title: title,
    Description: text,
    Category: category,
    Route: route,
    MenuAccess: right,
    CsCategory: supportCase?.[0] ?? null,
    CsType: supportCase?.[1] ?? null,
    CsSubject: supportCase?.[2] ?? null,
    Img: icon,
  })),
});

/**
 * Neither call looks at its input or at who is asking; the name of the call alone decides which
 * list is sent.
 */
export const quickLinks: Operations = {
  getClientQuickLinks: form(() => table(clientLinks)),
  getEmployeeQuickLinks: form(() => table(employeeLinks)),
};
