import { inject } from '@angular/core';
import { MenuAccess } from '../../core/access/menu-access';
import { isOffCycle, type Roster } from '../run-state/batches';

export type RowActionId = 'Open' | 'Download' | 'CustomDownload' | 'Notes';

export interface RowAction {
  id: RowActionId;
  text: string;
  menuSubName: string;
}

const rowActions: RowAction[] = [
  { id: 'Open', text: 'Open', menuSubName: 'DIRECTSUBMITSUB' },
  { id: 'Download', text: 'Timesheet Export', menuSubName: 'TIMEEXPORTDOWNLOADSUB' },
  { id: 'CustomDownload', text: 'Custom Timesheet Export', menuSubName: 'CUSTOMTIMEEXPORTSUB' },
  { id: 'Notes', text: 'Notes', menuSubName: 'DIRECTSUBMITSUB' },
];

/** Answers what the user may do with a roster. An off-cycle batch has no timesheet exports. */
export function allowedActions(): (roster: Roster) => RowAction[] {
  const menuAccess = inject(MenuAccess);
  const regular = rowActions.filter(({ menuSubName }) =>
    menuAccess.isAllowAccessSecondary('PAYROLLHDR', menuSubName),
  );
  const offCycle = regular.filter(({ id }) => id === 'Open' || id === 'Notes');
  return (roster) => (isOffCycle(roster) ? offCycle : regular);
}
