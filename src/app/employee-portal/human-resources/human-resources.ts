/*
 * Lays out up to four cards in a responsive grid. Training and links are always there, while
 * handbooks and reviews each depend on a menu grant.
 */
import { Component, inject } from '@angular/core';
import { granted } from '../../core/access/granted';
import { I18 } from '../../core/i18n/i18';
import { PageHeading } from '../../core/page/page-heading';
import { Handbooks } from './handbooks';
import { HrLinks } from './hr-links';
import { PerformanceManagement } from './performance-management';
import { Training } from './training';

/** Where employees find training, handbooks, their reviews and helpful links. */
@Component({
  selector: 'app-human-resources',
  imports: [Handbooks, HrLinks, PageHeading, PerformanceManagement, Training],
  template: `
    <app-page-heading [text]="texts().title" />
    <div class="row row-cols-1 row-cols-lg-2 row-cols-xl-3 g-3">
      <div class="col d-grid"><app-hr-training /></div>
      @if (hasHandbooks()) {
        <div class="col d-grid"><app-hr-handbooks-documents /></div>
      }
      @if (hasReviews()) {
        <div class="col d-grid"><app-employee-performance-management /></div>
      }
      <div class="col d-grid"><app-links /></div>
    </div>
  `,
})
export class HumanResources {
  /**
   * The function itself is kept, and the template calls it to get the current texts.
   */
  protected readonly texts = inject(I18).comp_hr;
  /**
   * While this is false, the handbooks card is not created at all, so its request for the list is
   * not made either.
   */
  protected readonly hasHandbooks = granted((access) =>
    access.isAllowAccessESWSecondary('HANDBOOKSUB'),
  );
  /**
   * Decides about the performance card, which does no check of its own.
   */
  protected readonly hasReviews = granted((access) =>
    access.isAllowAccessESWSecondary('CLEARCOMPANYSUB'),
  );
}
