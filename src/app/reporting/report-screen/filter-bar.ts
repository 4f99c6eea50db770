/*
 * Lays out a report's filters in a wrapping row: first those without ownRow, then what the page
 * projects into the element, then those with ownRow, each on a full line. A filter names its own
 * control component and is handed to it as the input `filter`, so the bar needs to know no kind of
 * filter. If lists couldn't be had, a reply box closes the bar with their texts and a retry.
 */
import { NgComponentOutlet } from '@angular/common';
import { Component, inject, input } from '@angular/core';
import { ReplyBox } from '../../core/messages/reply-box';
import { SAY } from '../../core/ui/words';
import { FilterLists } from './filters/filter-lists';
import type { ReportFilter } from './filters/report-filter';

/** What a page of rows asks the user, and beside it the button that shows them. */
@Component({
  selector: 'app-filter-bar',
  imports: [NgComponentOutlet, ReplyBox],
  template: `
    @for (filter of filters(); track filter) {
      @if (!filter.ownRow) {
        <ng-container *ngComponentOutlet="filter.control; inputs: { filter }" />
      }
    }
    <ng-content />
    @for (filter of filters(); track filter) {
      @if (filter.ownRow) {
        <div class="own-row">
          <ng-container *ngComponentOutlet="filter.control; inputs: { filter }" />
        </div>
      }
    }
    @if (lists.failure(); as failure) {
      <app-reply-box class="own-row" [of]="failure" />
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      align-items: flex-end;
      gap: 0.625rem 0.75rem;
      margin-bottom: 0.75rem;
      padding: 0.625rem 0.75rem 0.75rem;
      border: 1px solid var(--bs-border-color);
      border-radius: var(--bs-border-radius);
      background: var(--bs-white);
      font-size: 0.8125rem;
    }

    /* A line for each, where two would hardly fit. */
    @media (max-width: 439.98px) {
      :host {
        --filter-width: 100%;
      }
    }

    .own-row {
      flex-basis: 100%;
    }

    app-reply-box ::ng-deep .alert {
      margin: 0;
    }

    /* What is wrong with a date stands below it, and moves nothing beside it. */
    @media (min-width: 440px) {
      :host(:has(.invalid-feedback)) ::ng-deep > :not(.own-row, :has(.invalid-feedback)) {
        margin-bottom: 1.3125rem;
      }
    }
  `,
  host: { role: 'group', '[attr.aria-label]': 'say(label())' },
})
export class FilterBar {
  /** Others stand inside the element. */
  readonly filters = input<readonly ReportFilter[]>([]);
  /**
   * Read only for the aria-label of the group; it isn't shown.
   */
  readonly label = input('Filters');

  /**
   * The list readers report to this service too, so the failure shown here can come from lists
   * that the page itself reads.
   */
  protected readonly lists = inject(FilterLists);
  protected readonly say = inject(SAY);
}
