/*
 * Lets the employee choose a year and shows what it came to, one list at a time under four tabs.
 * The reply for a year holds all four lists, so changing tabs picks another of them without asking
 * again. Lines of different shapes are first made alike, which lets one grid with one set of
 * columns show them all.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { I18 } from '../../core/i18n/i18';
import { Loaded } from '../../core/messages/loaded';
import { readMoney } from '../../core/money/money';
import { PageHeading } from '../../core/page/page-heading';
import { TabBar } from '../../core/page/tab-bar';
import type { GridColumn } from '../../core/ui/data-grid/column';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { YearChoice } from '../section/year-choice';
import { yearReport } from '../section/year-report';
import { AnnualPayService } from './annual-pay-service';

/**
 * Taken from lineOf, so the columns below are checked against what it really returns.
 */
type Line = ReturnType<typeof lineOf>;

/** What one of the employee's years came to: earnings, deductions and taxes. */
@Component({
  selector: 'app-compensation-annual-pay-summary',
  imports: [DataGrid, Loaded, PageHeading, TabBar, YearChoice],
  template: `
    <app-page-heading [text]="texts().title" />
    <app-year-choice [report]="report" />
    @if (report.isEmpty()) {
      <p class="text-body-secondary">{{ texts().txt_none }}</p>
    } @else {
      <ng-container *appLoaded="report">
        @if (report.year() !== report.shown()) {
          <p class="mb-2">{{ i18.comp_paystub_compensation().txt_year }}: {{ report.shown() }}</p>
        }
        <app-tab-bar [label]="texts().title" [tabs]="tabs()" [(selected)]="tab" />
        <app-data-grid
          class="list"
          [headings]="false"
          [label]="texts().title"
          [emptyText]="texts().txt_none_year"
          [rows]="lines()"
          [columns]="columns()"
        />
      </ng-container>
    }
  `,
  styles: `
    .list {
      display: block;
      max-width: 40rem;
      margin-top: 0.75rem;
    }
  `,
})
export class AnnualPaySummary {
  private readonly annualPayService = inject(AnnualPayService);
  protected readonly i18 = inject(I18);
  protected readonly texts = this.i18.comp_annual_paysum;

  /**
   * The years come from one request and the chosen year's pay from another. A reply without the
   * list gives undefined here and doesn't throw.
   */
  protected readonly report = yearReport({
    years: () => this.annualPayService.getAnnualPayYears(),
    yearsOf: ({ availableEmployeeYears }) =>
      availableEmployeeYears?.map(({ employeeYear }) => employeeYear),
    ask: (year) => this.annualPayService.getAnnualPaySummary(year),
  });

  /**
   * Has to be one of the routes in tabs, which are also the keys in lines.
   */
  protected readonly tab = signal('tab-earning');
  protected readonly tabs = computed(() => {
    const texts = this.texts();
    return [
      { route: 'tab-earning', name: texts.tab_earning_sum },
      { route: 'tab-deduction', name: texts.tab_ded },
      { route: 'tab-earning-detail', name: texts.tab_earning_det },
      { route: 'tab-tax-detail', name: texts.tab_tax },
    ];
  });
  /**
   * Depends on the data and on the tab, so it is worked out again when either changes.
   */
  protected readonly lines = computed((): readonly Line[] => {
    const pay = this.report.data();
    // The keys repeat the routes of the tabs; rename them together, or the tab shows an empty list
    // without any error.
    const lists: Record<string, Line[] | undefined> = {
      'tab-earning': pay?.employeeAnnualPaySummary?.map((each) =>
        lineOf(each.employeeSummaryDescription, each.employeeSummaryAmount),
      ),
      'tab-deduction': pay?.employeeDeductionsSummary?.map((each) =>
        lineOf(each.employeeDeductionsDescription, each.employeeDeductionsAmount),
      ),
      'tab-earning-detail': pay?.employeeEarningsSummary?.map((each) =>
        lineOf(each.employeeEarningsDescription, each.employeeEarningsAmount),
      ),
      'tab-tax-detail': pay?.employeeTaxSummary?.map((each) =>
        lineOf(each.employeeTaxDescription, each.employeeTaxAmount),
      ),
    };
    // A year may come with some of its lists. If it has employeeEarningsSummary alone,
    // 'tab-earning-detail' has lines, while the others end as [] and the grid shows its text for
    // an empty year.
    return lists[this.tab()] ?? [];
  });
  /**
   * The captions are borrowed from the texts of the pay stub. The grid has its headings turned off
   * in the template.
   */
  protected readonly columns = computed((): GridColumn<Line>[] => {
    const { CEarnings, txt_amnt } = this.i18.comp_pay_stub_det();
    return [
      { field: 'description', caption: CEarnings.txt_desc, wrap: true },
      { field: 'amount', caption: txt_amnt, format: 'currency' },
    ];
  });
}

/**
 * '1,234.5' becomes the number 1234.5, which the currency column shows as $1,234.50. No 0 is put
 * in for an amount that can't be read, unlike in balanceOf, so it isn't passed off as a real zero.
 */
function lineOf(description: string | null | undefined, amount: string | null | undefined) {
  return { description, amount: readMoney(amount) };
}
