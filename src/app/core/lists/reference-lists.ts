/*
 * Holds the choices that ship with the program: the tabs of two sub-navigations and a list of
 * relationships. The tables are built once, when the module loads, and gathered under the keys of
 * `referenceLists`. Report tabs get their shared fields from a `map`, where the empty
 * `menuSubName` stands before the spread so that a tab's own value wins, as with Report Downloads,
 * whose `sortOrder` becomes 3.
 */
import type { Tab } from '../page/subnav-service';

const setupTabs: Tab[] = [
  { name: 'Profile', route: 'profile', menuSubName: 'SETUPCLIENTPROFILE' },
  { name: 'Worksite Update', route: 'worksite-update', menuSubName: 'WORKSITEUPDATESUB' },
  { name: 'Divisions', route: 'divisions', menuSubName: 'DIVISIONCODECHANGESUB' },
  { name: 'Departments', route: 'departments', menuSubName: 'DEPARTMENTCODESUB' },
  { name: 'Projects', route: 'projects', menuSubName: 'PROJECTCODESUB' },
  { name: 'Jobs', route: 'job-codes', menuSubName: 'JOBCODEPEOSUB' },
  { name: 'General Ledger', route: 'general-ledger', menuSubName: 'GENERALLEDGERSUB' },
  { name: 'Events', route: 'events', menuSubName: 'EVENTSUB' },
  { name: 'Skill Maintenance', route: 'skill-maintenance', menuSubName: 'SKILLCODEMAINTSUB' },
  { name: 'Property', route: 'property-codes', menuSubName: 'PROPERTYSUB' },
  { name: 'Documents', route: 'documents', menuSubName: 'FOLDER_CLIENT_SETUP' },
];

/** An empty sub-code: whoever has the module sees the tab. */
const reportTabs: Tab[] = [
  { name: 'All Reports', route: 'reports-listing' },
  { name: 'Favorites', route: 'reports-favorites' },
  { name: 'Report Downloads', route: 'report-downloads', menuSubName: 'REPORTDOWNLOADSSUB' },
].map((tab, index) => ({
  menuSubName: '',
  ...tab,
  menuName: 'REPORTSHDR',
  sortOrder: index + 1,
}));

/** What screens offer to choose from in every deployment. */
export const referenceLists = {
  InterRelationshipList: named(
    'Spouse',
    'Partner',
    'Parent',
    'Child',
    'Sibling',
    'Friend',
    'Other',
  ),
  subnav: { subMenuOptions: setupTabs },
  subnavForReports: { subMenuOptions: reportTabs },
};

/**
 * Numbers the names by position from 1, so 'Spouse' is 1 and 'Other' is 7; a name put in between
 * shifts the ids after it. It has to stay a function declaration, because `referenceLists` calls
 * it further up while the module loads.
 */
function named(...names: string[]): { id: number; name: string }[] {
  return names.map((name, index) => ({ id: index + 1, name }));
}
