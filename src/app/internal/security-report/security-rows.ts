import type { ReportColumn } from '../../reporting/export/report';
import type { Entry, InternalClient, SecurityRecord } from '../records';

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
export function securityRows(client: InternalClient, records: SecurityRecord[]) {
  return records.flatMap((record) => {
    // What the record says of its client holds over the list that it was asked from.
    const user = { ...client, ...record };
    const common = {
      'Client ID': user.clientId,
      'Client Name': user.clientName,
      'Client Status': user.clientStatus,
      'User Role': user.userRole ?? '',
      'User ID': user.userId,
      'User Name': user.userName,
      'User Template': user.userTemplate,
      'User Email Address': user.userEmail,
      'User Employee ID': user.userEmployeeId,
      'User Employee Name': user.userEmployeeName,
      'User Employee Status': getUserEmployeeActive(user),
      'Show Pay Rate': user.showPayRate ? 'Yes' : 'No',
      ...restrictionCells(user),
      'Client Join Users': getCompanyCodeStrValue(
        user.clientJoinUsers,
        'clientJoinUser',
        'clientJoinClient',
      ),
    };
    return (user.menuAccess ?? []).map(({ menuName, menuCode, access }) => {
      const item = `${menuName ?? ''}[${menuCode}]`;
      return {
        ...common,
        'Menu Access Allow': access ? item : '',
        'Menu Access Disallow': access ? '' : item,
      };
    });
  });
}

function restrictionCells(user: SecurityRecord): Record<string, string> {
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

function getUserEmployeeActive({ userEmployeeId, userEmployeeActive }: SecurityRecord): string {
  if (!userEmployeeId) return '';
  return userEmployeeActive ? 'Active' : 'In Active';
}

function getCompanyCodeStrValue(entries: Entry[] = [], name: string, code: string): string {
  return entries.map((entry) => `${entry[name]} [${entry[code]}]`).join(', ');
}
