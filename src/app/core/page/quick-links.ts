/*
 * Holds the built-in quick links of both portals and completes them on request. The tables state
 * only what differs from the defaults of their portal, and `defaultQuickLinks` fills in the rest.
 */
import { settings } from '../settings';

/** A link of the left rail's quick links. */
export interface QuickLink {
  /**
   * Not set by the links below, so whoever uses it as a key must cope with its absence.
   */
  id?: number;
  title: string;
  text: string;
  icon: 'paper' | 'cheque' | 'add' | 'folder';
  /** A route of the portal, or a web address. */
  link: string;
  /**
   * Nothing here sorts by it: the links are returned in the order in which they are written, and
   * the numbers may have gaps, as between 4 and 7.
   */
  sortOrder: number;
  target: '_self' | '_blank';
  /** What the search looks through. */
  searchableText?: string;
}

/**
 * What a row must state itself; the compiler lets it leave out the rest. An `icon`, `link` or
 * `target` left out here needs a default in `defaultQuickLinks`.
 */
type Row = Pick<QuickLink, 'sortOrder' | 'title' | 'text'> & Partial<QuickLink>;

/**
 * The addresses from `settings` are read once, when this module loads, so a later change to them
 * doesn't reach these rows.
 */
const clientLinks: Row[] = [
  {
    sortOrder: 1,
    title: 'Process Payroll',
    text: 'Process your next batch',
    icon: 'paper',
    link: '/client/payroll/run',
    target: '_self',
  },
  {
    sortOrder: 2,
    title: 'Manage Direct Deposit',
    text: "Update your employees' bank, checking or savings allocations for payroll direct deposits",
    icon: 'cheque',
    link: settings.corporateSiteUrl,
    target: '_self',
  },
  {
    sortOrder: 3,
    title: 'Add a Dependent',
    text: "Update your employees' dependent details",
    icon: 'add',
    link: settings.corporateSiteUrl,
  },
  { sortOrder: 4, title: 'Get a W-9', text: 'You can view or print your W-9' },
  { sortOrder: 7, title: 'Get SOC Report', text: 'You can request a SOC report' },
  {
    sortOrder: 8,
    title: 'Change Bank - Financial Institution',
    text: 'You can change your bank or financial information',
  },
  {
    sortOrder: 9,
    title: 'Ask About a Fraudulent Check',
    text: 'You can ask about or report a fraudulent check',
  },
  { sortOrder: 10, title: 'Get a 1099', text: 'You can see or print a 1099' },
  { sortOrder: 11, title: 'Ask about an Invoice', text: 'Get answers to your invoice questions' },
  { sortOrder: 12, title: 'Ask about a Payment', text: 'Ask about or report a payment issue' },
  { sortOrder: 13, title: 'Change My Payment Method', text: 'You can change payment method' },
  { sortOrder: 14, title: 'Ask about Taxes', text: 'Get answers or report a tax issue' },
  { sortOrder: 15, title: 'Update W-2', text: 'You can correct or update your W-2' },
  { sortOrder: 16, title: 'Report a Bank Issue', text: 'Ask about or report a banking isssue' },
  {
    sortOrder: 17,
    title: 'Change from Wire to ACH',
    text: 'You can change payment method from Wire to ACH',
  },
  {
    sortOrder: 18,
    title: 'Ask about Collecting COBRA',
    text: 'Get answers to or define my COBRA colllection method',
  },
  { sortOrder: 19, title: 'Do a Wire-Transfer', text: 'You can request a one-time wire transfer' },
  {
    sortOrder: 20,
    title: 'Add a Division Code',
    text: 'Add another Division Code',
    link: '/client/setup/divisions',
    target: '_self',
  },
  {
    sortOrder: 21,
    title: 'Invoice Summary',
    text: 'View my Invoice Summary',
    link: '/client/payroll/analytics',
    target: '_self',
  },
];

/**
 * These state neither icon nor target, so they all get `paper` and `_self`.
 */
const employeeLinks: Row[] = [
  { sortOrder: 1, title: 'Benefits', text: 'Employee benefits', link: '/employee/benefits' },
  {
    sortOrder: 2,
    title: 'Compensation',
    text: 'Employee Compensation',
    link: '/employee/compensation',
  },
  { sortOrder: 3, title: 'Resources', text: 'Employee Resources', link: '/employee/resources' },
  {
    sortOrder: 4,
    title: 'Perks & Discounts',
    text: 'Employee Perks & Discounts',
    link: '/employee/perks-discounts',
  },
];

/** The links of pages that have none of their own. */
export function defaultQuickLinks(portal: 'client' | 'employee'): QuickLink[] {
  // The row is spread last, so its own values win over the defaults. "Get a W-9" states none and
  // becomes a folder that opens `/client/dashboard` in a new tab; "Add a Dependent" keeps its icon
  // and link and takes only `_blank`. A key written out as `undefined` would also win and wipe out
  // the default. Each call builds new objects, so a caller that changes a link leaves the tables
  // as they were.
  return portal === 'client'
    ? clientLinks.map((row) => ({
        icon: 'folder',
        link: '/client/dashboard',
        target: '_blank',
        ...row,
      }))
    : employeeLinks.map((row) => ({ icon: 'paper', link: '/employee', target: '_self', ...row }));
}
