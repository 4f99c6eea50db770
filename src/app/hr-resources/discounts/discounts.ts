/*
 * Puts a heading above the list of discounts and, for those of employees, a menu of categories.
 * The query parameter `discountType` drives the title, the menu and the reset of the filter, while
 * the list below reads the same parameter itself and gets only the chosen filter from here.
 */
import { Component, computed, inject, linkedSignal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { map } from 'rxjs';
import { PageHeading } from '../../core/page/page-heading';
import { ChoiceMenu } from '../../core/ui/choice-menu';
import type { DiscountFilter } from './discount';
import { PerksDiscountsList } from './perks-discounts-list';

const titles: Record<string, string> = {
  client: 'Client Discounts',
  employee: 'Employee Discounts',
  'partnered-products': 'Vendor Products',
};

/**
 * The id is the text in upper case, because `inCategory` compares it with the heading in upper
 * case: `Pet Programs` becomes `PET PROGRAMS`. The cast checks nothing, so a text changed here
 * must still match an entry of `discountCategories`.
 */
const filters = [
  'All',
  'Cell Phones',
  'Education/Financial Services',
  'Health and Wellness',
  'Pet Programs',
  'Retailers/Gifts/Workplace Apparel',
  'Travel and Entertainment',
].map((text) => ({ id: text.toUpperCase() as DiscountFilter, text }));

/** What a company, or its employees, get cheaper; `?discountType` tells which, as for the list. */
@Component({
  selector: 'app-discounts',
  imports: [ChoiceMenu, PageHeading, PerksDiscountsList],
  template: `
    <app-page-heading [text]="pageTitle()" [parent]="{ name: 'Hollark', url: '/client/hollark' }">
      @if (discountType() === 'employee') {
        <app-choice-menu
          label="Filter By"
          icon="funnel"
          [choices]="filters"
          [(chosen)]="selectedFilter"
        />
      }
    </app-page-heading>
    <app-perks-discounts-list [selectedFilter]="selectedFilter()" />
  `,
})
export class Discounts {
  protected readonly filters = filters;
  /**
   * The route emits its current parameters on subscription, which `requireSync` relies on.
   */
  protected readonly discountType = toSignal(
    inject(ActivatedRoute).queryParamMap.pipe(map((query) => query.get('discountType') ?? '')),
    { requireSync: true },
  );
  protected readonly pageTitle = computed(() => titles[this.discountType()] ?? 'Perks & Discounts');
  /** Begins anew with other discounts. */
  protected readonly selectedFilter = linkedSignal<string, DiscountFilter>({
    source: this.discountType,
    computation: () => 'ALL',
  });
}
