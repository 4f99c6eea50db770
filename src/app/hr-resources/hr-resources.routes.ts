/*
 * Maps two paths to their pages, whose code is loaded when a route is first opened.
 */
import { Routes } from '@angular/router';

export default [
  {
    path: '',
    loadComponent: () => import('./human-resources/hr-resources').then((file) => file.HrResources),
  },
  {
    path: 'reorder-form',
    loadComponent: () => import('./forms-order/reorder-forms').then((file) => file.ReorderForms),
  },
] satisfies Routes;
