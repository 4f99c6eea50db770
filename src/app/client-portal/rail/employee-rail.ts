/*
 * Stacks the widgets of the rail in a fixed order and asks a right before creating four of them. A
 * widget without its right isn't created, so it sends no request either. The contacts come last
 * and depend on no right.
 */
import { Component } from '@angular/core';
import { DocumentsFormsSearch } from '../../documents/documents-forms-search';
import { AddsCarousel } from './adds-carousel';
import { DashboardContacts } from './dashboard-contacts';
import { DashboardNews } from './dashboard-news';
import { QuickLinks } from './quick-links';
import { employeeRailRights } from './rail-rights';

/** Beside most pages of the employee portal. */
@Component({
  selector: 'app-employee-rail',
  imports: [AddsCarousel, DashboardContacts, DashboardNews, DocumentsFormsSearch, QuickLinks],
  template: `
    @if (shows.carousel()) {
      <app-adds-carousel portal="E" />
    }
    @if (shows.quickLinks()) {
      <app-i-would-like />
    }
    @if (shows.documents()) {
      <app-documents-forms-search />
    }
    @if (shows.news()) {
      <app-dashboard-news />
    }
    <app-dashboard-contacts />
  `,
  host: { class: 'd-grid gap-3' },
})
export class EmployeeRail {
  protected readonly shows = employeeRailRights();
}
