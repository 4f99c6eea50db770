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
  // Who may open no tab still has the buttons above them.
  { path: '', pathMatch: 'full', canMatch: [() => !setupTabs().length], children: [] },
  { path: '', pathMatch: 'full', redirectTo: () => setupTabs()[0].route },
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

/** An address may be open to users who don't have its tab: they get the first of theirs, if any. */
const hasTab: CanActivateChildFn = ({ routeConfig }) =>
  !routeConfig?.path ||
  setupTabs().some(({ route }) => route === routeConfig.path) ||
  inject(Router).parseUrl('/client/setup');

export default [
  {
    path: '',
    component: Setup,
    canActivateChild: [hasTab],
    children: tabPages(pages),
  },
] satisfies Routes;
