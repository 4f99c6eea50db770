import { Routes } from '@angular/router';

export default [
  { path: '', pathMatch: 'full', redirectTo: 'documents' },
  {
    path: 'documents',
    loadComponent: () => import('./documents/setup-documents').then((file) => file.SetupDocuments),
  },
] satisfies Routes;
