import { Component } from '@angular/core';
import { KeepsRoom } from '../../core/page/keeps-room';
import { DocumentsFormsSearch } from '../../documents/documents-forms-search';
import { AddsCarousel } from './adds-carousel';
import { DashboardContacts } from './dashboard-contacts';
import { DashboardNews } from './dashboard-news';
import { QuickLinks } from './quick-links';
import { railRights } from './rail-rights';

/** Beside most pages of the client portal and of the employee portal. */
@Component({
  selector: 'app-rail',
  imports: [
    AddsCarousel,
    DashboardContacts,
    DashboardNews,
    DocumentsFormsSearch,
    KeepsRoom,
    QuickLinks,
  ],
  template: `
    @if (shows.carousel()) {
      <app-adds-carousel appKeepsRoom="carousel" />
    }
    @if (shows.quickLinks()) {
      <app-i-would-like appKeepsRoom="quickLinks" />
    }
    @if (shows.documents()) {
      <app-documents-forms-search appKeepsRoom="documents" />
    }
    @if (shows.news()) {
      <app-dashboard-news appKeepsRoom="news" />
    }
    @if (shows.contacts()) {
      <app-dashboard-contacts appKeepsRoom="contacts" />
    }
  `,
  host: { class: 'd-grid gap-3' },
})
export class Rail {
  protected readonly shows = railRights();
}
