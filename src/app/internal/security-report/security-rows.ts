import { filled, type Filled, type Sparse } from '../../core/back-office/filled';
import { joined } from '../../core/ui/text/texts';
import type { ReportColumn } from '../../reporting/export/report';
import { noSecurity, type Entry, type InternalClient, type SecurityRecord } from '../records';

/** The restricted lists, and how the fields of their entries begin. */
const restrictions = [
  ['Departments', 'dept'],
  ['Divisions', 'div'],
  ['Locations', 'loc'],
  ['Shifts', 'shift'],
  ['Pay Groups', 'pg'],
  ['Pay Methods', 'pm'],
  ['Work Groups', 'wg'],
] as const;

export const gridColumns: ReportColumn[] = [
  'Client ID',
  'Client Name',
  'Client Status',
  'User Role',
  'User ID',
  'User Name',
  'User Template',
  'User Email Address',
  'User Employee ID',
  'User Employee Name',
  'User Employee Status',
  'Menu Access Allow',
  'Menu Access Disallow',
  'Show Pay Rate',
  ...restrictions.flatMap(([list]) => [`Allow ${list}`, `Disallow ${list}`]),
  'Client Join Users',
].map((title) => ({ title, dataKey: title }));

/** A row for each menu item of each user. */
export function securityRows(client: InternalClient, records: readonly Sparse<SecurityRecord>[]) {
  return records.flatMap((record) => {
    // What the record says of its client holds over the list that it was asked from.
    const user = filled(record, { ...noSecurity, ...client });
    const common = {
      'Client ID': user.clientId,
      'Client Name': user.clientName,
      'Client Status': user.clientStatus,
      'User Role': user.userRole,
      'User ID': user.userId,
      'User Name': user.userName,
      'User Template': user.userTemplate,
      'User Email Address': user.userEmail,
      'User Employee ID': user.userEmployeeId,
      'User Employee Name': user.userEmployeeName,
      'User Employee Status':
        user.userEmployeeId && told(user.userEmployeeActive, 'Active', 'In Active'),
      'Show Pay Rate': told(user.showPayRate, 'Yes', 'No'),
      ...restrictionCells(user),
      'Client Join Users': getCompanyCodeStrValue(
        user.clientJoinUsers,
        'clientJoinUser',
        'clientJoinClient',
      ),
    };
    return user.menuAccess.map(({ menuName, menuCode, access }) => {
      const item = joined('', menuName, menuCode && `[${menuCode}]`);
      return {
        ...common,
        'Menu Access Allow': access ? item : '',
        'Menu Access Disallow': access ? '' : item,
      };
    });
  });
}

function restrictionCells(user: Filled<SecurityRecord>): Record<string, string> {
  const cells = restrictions.map(([list, prefix]) => {
    const entries = user[`restricted${list.replace(' ', '') as 'Departments'}`];
    const text = getCompanyCodeStrValue(entries, `${prefix}Name`, `${prefix}Code`);
    return {
      [`Allow ${list}`]: user.restrictionType === 'Allow' ? text : '',
      [`Disallow ${list}`]: user.restrictionType === 'Disallow' ? text : '',
    };
  });
  return Object.assign({}, ...cells);
}

/** Nobody may take a missing flag for a "No". */
function told(flag: boolean | null, yes: string, no: string): string {
  if (flag === null) return '';
  return flag ? yes : no;
}

function getCompanyCodeStrValue(entries: Sparse<Entry>[], name: string, code: string): string {
  const texts = entries.map((entry) => joined(' ', entry[name], entry[code] && `[${entry[code]}]`));
  let length = 0;
  // A cell of a spreadsheet holds 32,767 characters.
  const end = texts.findIndex((text) => (length += text.length + 2) > 32_700);
  if (end < 0) return texts.join(', ');
  return `${texts.slice(0, end).join(', ')} … and ${texts.length - end} more`;
}
