/*
 * Shows one view of the company's workforce at a time, chosen by the address. `view` is derived
 * from `navigateTo` and the views that the user may see, and `count` asks again when the view or
 * the category changes. `show` changes the address instead of the view, so the choice comes back
 * in through `navigateTo`.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { Router } from '@angular/router';
import { replyTo } from '../../core/back-office/reply';
import { Loaded } from '../../core/messages/loaded';
import { PageHeading } from '../../core/page/page-heading';
import { TabBar } from '../../core/page/tab-bar';
import { NothingHere } from '../../core/ui/card/nothing-here';
import { BarChart } from '../../core/ui/chart/bar-chart';
import { Icon } from '../../core/ui/icon/icon';
import { textOptions } from '../../core/ui/select-box/options';
import { SelectBox } from '../../core/ui/select-box/select-box';
import { totalsText } from './totals-text';
import { workforceViews } from './workforce-views';

/** Counts the company's people and leads to those behind each count. */
@Component({
  selector: 'app-employee-analytics',
  imports: [BarChart, Icon, Loaded, NothingHere, PageHeading, SelectBox, TabBar],
  templateUrl: './employee-analytics.html',
  styleUrl: './employee-analytics.scss',
})
export class EmployeeAnalytics {
  /** The view that the address asks for. */
  readonly navigateTo = input<string>();

  private readonly router = inject(Router);

  protected readonly views = workforceViews();
  /**
   * An unknown, missing or forbidden route falls back to the first view. With no views at all this
   * is undefined.
   */
  protected readonly view = computed(
    () => this.views.find(({ route }) => route === this.navigateTo()) ?? this.views.at(0),
  );

  protected readonly categories = textOptions(['All', 'Human Resources', 'Benefits', 'Payroll']);
  protected readonly category = signal<string | null>('All');
  protected readonly periods = textOptions(['Yearly', 'Quarterly', 'Monthly']);
  protected readonly period = signal<string | null>('Yearly');

  protected readonly count = replyTo(
    () => {
      const view = this.view();
      // Without a view there is nothing to ask for, so no request goes out.
      return view && { view, category: this.category()!, period: this.period() };
    },
    ({ view, category }) => view.count(category),
  );
  protected readonly totalsText = totalsText;

  /** The address names the view, so that "back" returns to it. */
  protected show(navigateTo?: string): void {
    // The filters return to their first values, so that a choice made for one view does not carry
    // over to the next.
    this.category.set('All');
    this.period.set('Yearly');
    this.router.navigate([], { queryParams: { navigateTo }, replaceUrl: true });
  }
}
