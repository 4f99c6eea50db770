/*
 * Holds the table of setup tabs and narrows it to those that the user's menu allows. The tab bar,
 * the redirect from the area's root and the guard all take their tabs from here, so they agree.
 */
import { inject } from '@angular/core';
import { MenuAccess } from '../core/access/menu-access';

/**
 * The order counts: the first tab that a user may open is also their landing page. Each `route`
 * must equal a path in `setup.routes.ts`, since the guard compares the two.
 */
const tabs = [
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

/** The tabs that the user may open. */
export function setupTabs() {
  // Needs an injection context, which guards, redirect functions and field initializers have.
  return inject(MenuAccess).compareSecondaryMenuData('SETUPHDR', tabs);
}
