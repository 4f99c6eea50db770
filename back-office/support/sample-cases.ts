/*
 * Describes a support case, names the categories that exist and builds the cases with which a
 * world begins. Each client that isn't in onboarding gets one case for every row of `past`, dated
 * back from the world's own day. Handlers elsewhere add cases to the resulting array and read it
 * again, so they rely on `keep` to hand out the same array for the same world.
 */
import { addDays, dayText } from '../dates.ts';
import { keep, type World } from '../world.ts';

/** What a client has asked the provider's staff. */
export interface SupportCase {
  clientId: string;
  caseNumber: string;
  rowGUID: string;
  category: string;
  caseType: string;
  subject: string;
  priority: string;
  /**
   * Null when nothing was written; the details answer turns that into an empty text.
   */
  caseInfo: string | null;
  files: { fileName: string; contentLength: number }[];
  status: string;
  assignedTo: string;
  /** User name, and days as "MM/DD/YYYY". */
  createdBy: string;
  created: string;
  updatedBy: string;
  updated: string;
  discussion: string;
  resolution: string;
  /** Whether the client may read the discussion. */
  showsDiscussion: boolean;
}

/**
 * The outer key is the category, the inner one the type's id, and the value its title. A new case
 * must name a pair found here. Number-like keys are listed in rising order whatever the order
 * below, so 418 comes before 611.
 */
export const categories: Record<string, Record<string, string>> = {
  'Client Reporting': { '1172': 'Historical Report Request', '1173': 'New Report Request' },
  Payroll: { '1101': 'Payroll Question', '1102': 'Pay Correction' },
  Benefits: { '1120': 'Enrollment Question', '1121': 'Billing Question' },
  'Human Resources': { '1130': 'Policy Question' },
  'Client Data': {
    '203': 'DRUV Users',
    '374': 'Web Access Add/Change/Delete',
    '384': 'Job Codes',
  },
  'WSE Support': { '611': 'Share an Employee', '418': 'Transfer an Employee' },
  Implementation: { '590': 'New Client' },
  Portal: { '1150': 'User Access', '1151': 'Something Does Not Work' },
};

/** Category, type, subject, priority, status, days since it was opened, answer. */
const past = [
  ['Payroll', '1102', 'Overtime missing on a paycheck', 'High', 'New', 1, ''],
  ['Payroll', '1101', 'Pay day before the holiday', 'Medium', 'Pending', 3, 'We ask the bank.'],
  ['Benefits', '1121', 'Premium billed twice', 'High', 'In Progress', 6, 'The carrier checks it.'],
  ['Human Resources', '1130', 'Leave policy for Arizona', 'Low', 'Resolved', 20, 'Sent by e-mail.'],
  ['WSE Support', '418', 'Move an employee to our café', 'Medium', 'Resolved', 34, 'Done.'],
  ['Portal', '1150', 'New user for the warehouse', 'Critical', 'Waiting For Client', 9, ''],
  ['Client Reporting', '1172', 'Payroll of 2023', 'Low', 'Resolved', 61, 'See Published Reports.'],
] as const;

/**
 * Case numbers fall from row to row: for a client id that ends in 1, the seven rows run from
 * 231107 down to 231101. The leading "23" keeps them apart from newly made cases. The last update
 * lies halfway back, rounded towards today: a case opened 3 days ago was updated 1 day ago, one
 * opened yesterday was updated today. Rows at odd positions show their discussion, so both
 * settings occur.
 */
export const supportCases = keep((world: World): SupportCase[] =>
  world.clients
    .filter(({ inOnboarding }) => !inOnboarding)
    .flatMap(({ clientId }) =>
      past.map(([category, caseType, subject, priority, status, age, answer], index) => ({
        clientId,
        caseNumber: `23${clientId.slice(-1)}${String(100 + past.length - index)}`,
        rowGUID: `case-${clientId}-${index + 1}`,
        category,
        caseType,
        subject,
        priority,
        caseInfo: `${subject}. Please have a look.`,
        files: [],
        status,
        assignedTo: 'Paul Payroll',
        // One by a user who sees only their own.
        createdBy: index === 1 ? 'finn.few' : 'clara.client',
        created: dayText(addDays(world.today, -age)),
        updatedBy: 'Paul Payroll',
        updated: dayText(addDays(world.today, -Math.floor(age / 2))),
        discussion: answer,
        resolution: status === 'Resolved' ? answer : '',
        showsDiscussion: index % 2 === 1,
      })),
    ),
);
