/*
 * Lists the sample pages once and uses the list twice: as child routes here and as the links in
 * the frame's navigation. Pages are imported on demand, so opening one loads its code and not that
 * of the others. Two more routes sit beside the list and therefore get no link. The bare address
 * leads to the dialogs page.
 */
import { inject } from '@angular/core';
import { Routes } from '@angular/router';
import { I18 } from '../core/i18n/i18';

/** Every control of the kit with sample data. A page's `title` is its entry in the list at the top. */
export const controlPages: Routes = [
  {
    path: 'data-grid',
    title: 'Data grid',
    // The router also uses a route's title as the title of the browser page.
    loadComponent: () => import('./data-grid/plain-grid').then((m) => m.PlainGrid),
  },
  {
    path: 'data-grid-editing',
    title: 'Data grid with editors',
    loadComponent: () => import('./data-grid/editing-grid').then((m) => m.EditingGrid),
  },
  {
    path: 'data-grid-cells',
    title: 'Data grid with dates and lists',
    loadComponent: () => import('./data-grid/assignment-grid').then((m) => m.AssignmentGrid),
  },
  {
    path: 'data-grid-groups',
    title: 'Data grid with groups',
    loadComponent: () => import('./data-grid/grouped-grid').then((m) => m.GroupedGrid),
  },
  {
    path: 'cards',
    title: 'Cards',
    loadComponent: () => import('./cards').then((m) => m.Cards),
  },
  {
    path: 'dialogs',
    title: 'Dialogs',
    loadComponent: () => import('./dialogs').then((m) => m.Dialogs),
  },
  {
    path: 'messages',
    title: 'Messages',
    loadComponent: () => import('./messages').then((m) => m.Messages),
  },
  {
    path: 'fields',
    title: 'Fields',
    loadComponent: () => import('./fields').then((m) => m.Fields),
  },
  {
    path: 'tree',
    title: 'Tree',
    loadComponent: () => import('./trees').then((m) => m.Trees),
  },
  {
    path: 'files',
    title: 'File chooser',
    loadComponent: () => import('./files').then((m) => m.Files),
  },
  {
    path: 'exports',
    title: 'Exports',
    loadComponent: () => import('./export/exports').then((m) => m.Exports),
  },
  {
    path: 'export-speed',
    title: 'Export speed',
    loadComponent: () => import('./export/export-speed').then((m) => m.ExportSpeed),
  },
  {
    path: 'hr-cards',
    title: 'Human resources cards',
    resolve: { texts: () => inject(I18).load_CSW_Language('lang_client') },
    // Navigation waits for the resolver above, so the component is created only after the texts
    // have been delivered. The resolver may call inject because the router runs it in an injection
    // context.
    loadComponent: () => import('./hr/hr-cards').then((m) => m.HrCards),
  },
  {
    path: 'check-memo',
    title: 'Check memo',
    loadComponent: () => import('./check-memo-page').then((m) => m.CheckMemoPage),
  },
  {
    path: 'employer-copies',
    title: 'Employer copies',
    loadComponent: () => import('./employer-copies').then((m) => m.EmployerCopiesPage),
  },
];

export const developmentRoutes: Routes = [
  {
    path: 'development',
    // The frame imports controlPages from here, so the two depend on each other. Importing it on
    // demand lets this list exist before the frame reads it; a plain import at the top would tie
    // both modules together at load time.
    loadComponent: () => import('./control-kit').then((m) => m.ControlKit),
    children: [
      ...controlPages,
      {
        path: 'data-grid-comparison',
        // Stands outside controlPages, so it is reached by its address. The redirect below needs
        // the full match, since an empty path is a prefix of every address.
        loadComponent: () => import('./data-grid/comparison').then((m) => m.Comparison),
      },
      { path: 'pages', loadComponent: () => import('./pages').then((m) => m.Pages) },
      { path: '', pathMatch: 'full', redirectTo: 'dialogs' },
    ],
  },
];
