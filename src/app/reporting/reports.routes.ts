/*
 * Builds the child routes of the Reports component from the catalogue's tables, where each key
 * becomes a path under reports-listing. A dialog has no page of its own: its path redirects to the
 * listing with the key in the open parameter. Wizards load child routes, and screens load one
 * component.
 */
import { Routes } from '@angular/router';
import {
  linkedReportScreens,
  reportDialogs,
  reportScreens,
  reportWizards,
} from './catalogue/report-screens';
import { Reports } from './landing/reports';
import { ReportsListing } from './reports-listing/reports-listing';

/**
 * The router takes the first match, so a key in several tables opens as a dialog before a wizard,
 * and as a wizard before a screen.
 */
export default [
  {
    path: '',
    component: Reports,
    children: [
      { path: '', pathMatch: 'full', redirectTo: 'reports-listing' },
      {
        path: 'reports-listing',
        component: ReportsListing,
        // A link can't give the page another heading.
        data: { title: 'All Reports', tabSubTitle: undefined },
      },
      { path: 'reports-favorites', component: ReportsListing, data: { title: 'favorites' } },
      {
        path: 'report-downloads',
        // Fetched when the path is first opened.
        loadComponent: () =>
          import('./published-files/reports-telvaro').then((m) => m.ReportsTelvaro),
      },
      ...Object.keys(reportDialogs).map((link) => ({
        path: `reports-listing/${link}`,
        redirectTo: `/client/reports/reports-listing?open=${link}`,
      })),
      ...Object.entries(reportWizards).map(([link, loadChildren]) => ({
        path: `reports-listing/${link}`,
        loadChildren,
      })),
      ...Object.entries({ ...reportScreens, ...linkedReportScreens }).map(
        ([link, loadComponent]) => ({
          path: `reports-listing/${link}`,
          loadComponent,
        }),
      ),
    ],
  },
] satisfies Routes;
