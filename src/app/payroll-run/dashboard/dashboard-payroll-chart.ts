/*
 * Draws the card's bar or line chart from one reply of the back office. The selected tab and
 * period decide which history is asked for; the reply becomes `months`, and labels, series,
 * tooltip and summary are all computed from that list, so index `point` means the same month in
 * each of them. The period lives in the service and the tab in the component, which is why a new
 * card starts at the costs but keeps the chosen period. A change of period has to go through
 * `choose`, which also drops the answers kept so far.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { allFilled } from '../../core/back-office/filled';
import { replyTo } from '../../core/back-office/reply';
import { Loaded } from '../../core/messages/loaded';
import { readMoney } from '../../core/money/money';
import { TabBar } from '../../core/page/tab-bar';
import { Card } from '../../core/ui/card/card';
import { NothingHere } from '../../core/ui/card/nothing-here';
import { SeriesChart, type Series } from '../../core/ui/chart/series-chart';
import { joined } from '../../core/ui/text/texts';
import { noMonth, PayrollChartsService, type PaidMonth } from './payroll-charts-service';

/** The dashboard's card of what payroll cost, and how wages compare with the year before. */
@Component({
  selector: 'app-dashboard-payroll-chart',
  imports: [Card, Loaded, NothingHere, SeriesChart, TabBar],
  template: `
    <app-card heading="Payroll History" [isInWidgetReorderMode]="isInWidgetReorderMode()">
      @if (tabSelected() === 'cost') {
        <select
          #choice
          cardAction
          class="form-select form-select-sm w-auto"
          aria-label="Date Range"
          (change)="choose(choice.value)"
        >
          @for (option of filterOptionsArr; track option.Value) {
            <option
              [value]="option.Value"
              [selected]="option.Value === service.selectedFilterOption()"
            >
              {{ option.Text }}
            </option>
          }
        </select>
      }
      <app-tab-bar label="Payroll History" [tabs]="tabs" [(selected)]="tabSelected" />
      <ng-container *appLoaded="history">
        @if (months().length) {
          @defer (on immediate) {
            <app-series-chart
              [type]="tabSelected() === 'cost' ? 'bar' : 'line'"
              [label]="summary()"
              [labels]="labels()"
              [series]="series()"
              [tooltip]="tooltip()"
            />
          } @placeholder {
            <div style="height: 260px"></div>
          }
          @if (tabSelected() === 'wages') {
            <p class="small text-center mb-0">Gross Wages</p>
          }
        } @else {
          <app-nothing-here text="No payroll was paid in this period." />
        }
      </ng-container>
    </app-card>
  `,
})
export class DashboardPayrollChart {
  protected readonly service = inject(PayrollChartsService);

  readonly isInWidgetReorderMode = input(false);

  /**
   * `route` is the value that `tabSelected` takes, and the template, `history`, `series` and
   * `tooltip` compare it with these exact words.
   */
  protected readonly tabs = [
    { name: 'Payroll Cost History', route: 'cost' },
    { name: 'Wage History', route: 'wages' },
  ];
  protected readonly tabSelected = signal<string | undefined>('cost');
  protected readonly filterOptionsArr = [
    { Text: 'Previous 12 Months', Value: '12' },
    { Text: 'Previous 6 Months', Value: '6' },
    { Text: 'Previous 3 Months', Value: '3' },
    { Text: 'Previous 60 Days', Value: '2' },
    { Text: 'Year to Date', Value: '' },
  ];

  /**
   * The first function gives the key of the request and the second sends it. On the wages tab the
   * key is the fixed word 'wages', so the selected period plays no part there: that tab asks for
   * '12' months together with the previous year.
   */
  protected readonly history = replyTo(
    () => (this.tabSelected() === 'cost' ? this.service.selectedFilterOption() : 'wages'),
    (period) =>
      period === 'wages' ? this.service.history.get('12', true) : this.service.history.get(period),
  );
  /**
   * Until a reply is there, `data()` has no value, and the optional chaining lets everything below
   * compute without one.
   */
  protected readonly months = computed(() =>
    allFilled(this.history.data()?.payrollCostByMonth, noMonth),
  );
  /**
   * Three letters keep the axis short: "September" becomes "Sep". The tooltip and the summary use
   * the full name.
   */
  protected readonly labels = computed(() => this.months().map(({ month }) => month.slice(0, 3)));
  /** For each month shown, that of the year before. */
  private readonly monthsBefore = computed(() => {
    const before = allFilled(this.history.data()?.payrollCostByMonthPrevious, noMonth);
    // Months are paired by name and not by position, since the earlier year may lack some. The
    // result has the length and order of `months`, with undefined where nothing matches; a blank
    // month name matches nothing, so two incomplete records are never paired.
    return this.months().map(({ month }) =>
      before.find((other) => !!month && other.month === month),
    );
  });

  /**
   * The order of the two series matters on the wages tab: `tooltip` takes index 0 for the current
   * year and index 1 for the prior one.
   */
  protected readonly series = computed((): Series[] =>
    this.tabSelected() === 'cost'
      ? [
          { name: 'Gross Wages', colour: '#0059a2', values: this.months().map(grossWages) },
          { name: 'Invoice', colour: '#66B1C7', values: this.months().map(invoiceAmount) },
        ]
      : [
          { name: 'Current Year', colour: '#0059a2', values: this.months().map(grossWages) },
          { name: 'Prior Year', colour: '#18A3A5', values: this.monthsBefore().map(grossWages) },
        ],
  );

  /**
   * Gives the chart a function that returns the lines of text for one point.
   */
  protected readonly tooltip = computed(() => {
    // Both lists are read here, outside the returned functions, so that a new reply makes a new
    // tooltip function and the function keeps to the lists it was made for.
    const [months, before] = [this.months(), this.monthsBefore()];
    if (this.tabSelected() === 'cost') {
      // Costs show both amounts of the month whichever bar is pointed at, so the index of the
      // series isn't needed.
      return (point: number) => [
        nameOf(months[point]),
        `Invoice $${text(invoiceAmount(months[point]))}`,
        `Gross $${text(grossWages(months[point]))}`,
      ];
    }
    return (point: number, series: number) => {
      // Index 0 is the current year; any other index takes the month from the year before, with
      // its own year in the heading.
      const month = series ? before[point]! : months[point];
      return [nameOf(month), `$${text(grossWages(month))}`];
    };
  });

  /** Each choice shows what was paid until now. */
  protected choose(period: string): void {
    // The kept answers have to go as well as the period: otherwise a change from 12 months back to
    // 6 would show the earlier answer for 6 again.
    this.service.history.forget();
    this.service.selectedFilterOption.set(period);
  }

  /** The chart in words. */
  protected readonly summary = computed(() =>
    this.months()
      .map((month, point) =>
        this.series()
          .filter(({ values }) => values[point] !== null)
          .map(({ name, values }) => `${nameOf(month)}, ${name}: $${text(values[point])}`)
          .join('; '),
      )
      .join('. '),
  );
}

/**
 * An amount of 0, or one that can't be read as a number, becomes null, which the summary leaves
 * out. The parameter is optional because `monthsBefore` has gaps. These constants stand below the
 * class, which works because they are first called when a computed value is read, after the module
 * has loaded.
 */
const grossWages = (month?: PaidMonth) => readMoney(month?.grossWages) || null;
const invoiceAmount = (month?: PaidMonth) => readMoney(month?.invoiceAmount) || null;
const nameOf = ({ month, year }: PaidMonth) => joined(' ', month, year);
/**
 * Null is written as 0, and thousands are grouped: 1234.5 becomes "1,234.5".
 */
const text = (amount: number | null) => (amount ?? 0).toLocaleString('en-US');
