import { inject } from '@angular/core';
import { CanActivateChildFn, Route, Router, Routes } from '@angular/router';
import { tabPages } from '../core/page/page-heading';
import { Setup } from './setup';
import { setupTabs } from './tabs';

const codeTable = (path: string): Route => ({
  path,
  loadComponent: () => import('./code-table/code-table').then((file) => file.CodeTable),
});

/** The pages of the area, each with a tab in `tabs.ts`. */
const pages: Routes = [
  // The first tab that the user may open.
  {
    path: '',
    pathMatch: 'full',
    redirectTo: () => setupTabs()[0]?.route ?? 'profile',
  },
  {
    path: 'profile',
    loadComponent: () => import('./profile/client-profile').then((file) => file.SetupClientProfile),
  },
  {
    path: 'worksite-update',
    loadComponent: () => import('./worksites/worksite-update').then((file) => file.WorksiteUpdate),
  },
  {
    path: 'job-codes',
    loadComponent: () => import('./job-codes/job-codes').then((file) => file.JobCodes),
  },
  {
    path: 'general-ledger',
    loadComponent: () =>
      import('./general-ledger/general-ledger').then((file) => file.GeneralLedger),
  },
  codeTable('divisions'),
  codeTable('departments'),
  codeTable('projects'),
  codeTable('events'),
  codeTable('skill-maintenance'),
  codeTable('property-codes'),
  {
    path: 'documents',
    loadComponent: () => import('./documents/setup-documents').then((file) => file.SetupDocuments),
  },
];

/** An address may be open to users who don't have its tab: they get the first of theirs. */
const hasTab: CanActivateChildFn = ({ routeConfig }) => {
  const tabs = setupTabs();
  return (
    tabs.some(({ route }) => route === routeConfig?.path) ||
    inject(Router).parseUrl(tabs.length ? '/client/setup' : '/**')
  );
};

export default [
  {
    path: '',
    component: Setup,
    canActivateChild: [hasTab],
    children: tabPages(pages),
  },
] satisfies Routes;
