/*
 * Lists the employee's pay stubs for a chosen year and leads from each to its summary, earnings
 * and statement. The report object holds the chosen year, the year shown and the reply; stubs
 * turns that reply into rows with net pay as a number. Clicking the linked column opens the
 * summary, while the actions column offers all three. The width of the window and the kind of
 * device decide which columns are visible and which one is linked.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { map, tap } from 'rxjs';
import { allFilled } from '../../core/back-office/filled';
import { withoutInformation } from '../../core/back-office/reply';
import { I18 } from '../../core/i18n/i18';
import { Loaded } from '../../core/messages/loaded';
import { readMoney } from '../../core/money/money';
import { PageHeading } from '../../core/page/page-heading';
import { windowMatches } from '../../core/page/window-matches';
import { AuthService } from '../../core/session/auth-service';
import { SvSessionService } from '../../core/session/sv-session-service';
import type { GridColumn } from '../../core/ui/data-grid/column';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { GridCell } from '../../core/ui/data-grid/templates';
import { noStubInfo, type PayStubInfo } from '../../employees/pay-stub/employee-pay-stubs-service';
import { PayStubActions, type PayStubAction } from '../../employees/pay-stub/pay-stub-actions';
import { PayStatement } from '../../employees/pay-stub/pay-statement';
import { generatedNow } from '../../reporting/report-screen/report-heading';
import { YearChoice } from '../section/year-choice';
import { yearReport } from '../section/year-report';
import { CompensationService } from './compensation-service';
import { OwnPayStubs } from './own-pay-stubs';

/**
 * The back office sends net pay as text; the grid gets a number, or null where readMoney gives
 * none.
 */
type PayStub = Omit<PayStubInfo, 'netPay'> & { netPay: number | null };

/** The pay stubs of one of the employee's years. */
@Component({
  selector: 'app-compensation-pay-stub-reports',
  imports: [DataGrid, GridCell, Loaded, PageHeading, PayStubActions, YearChoice],
  template: `
    <app-page-heading
      [text]="texts().title"
      [note]="generated() && texts().txt_rep_gen + ' ' + generated()"
    />
    <app-year-choice [report]="report" />
    @if (report.isEmpty()) {
      <p class="text-body-secondary">{{ texts().txt_none }}</p>
    } @else {
      <ng-container *appLoaded="report">
        @if (report.year() !== report.shown()) {
          <p class="mb-2">{{ texts().txt_year }}: {{ report.shown() }}</p>
        }
        <app-data-grid
          rowKey="checkNumber"
          [label]="texts().title"
          [emptyText]="texts().txt_none_year"
          [rows]="stubs()"
          [columns]="columns()"
          (cellClick)="$event.column === linked() && ownPayStubs.openSummary($event.row)"
        >
          <app-pay-stub-actions
            *appGridCell="let stub of stubs(); column: 'actions'"
            [text]="texts().txt_actions"
            [label]="texts().txt_actions + ' ' + stub.checkNumber"
            [stub]="stub"
            [actions]="actions()"
            [isAwaited]="statement.awaited().includes(stub.voucherNumber)"
          />
        </app-data-grid>
      </ng-container>
    }
  `,
})
export class PayStubReports {
  private readonly authService = inject(AuthService);
  private readonly compensationService = inject(CompensationService);
  protected readonly texts = inject(I18).comp_paystub_compensation;
  protected readonly ownPayStubs = inject(OwnPayStubs);
  /**
   * Tracks the statements being fetched by voucher number; the template reads awaited() to mark
   * the stub concerned.
   */
  protected readonly statement = new PayStatement();

  /**
   * Empty until the first reply, which also keeps the note out of the heading.
   */
  protected readonly generated = signal('');
  /**
   * The time is set in tap, so it is when a reply arrived and not when it was asked for. A request
   * that fails leaves the earlier time in place.
   */
  protected readonly report = yearReport({
    years: () => this.compensationService.getEEPayStubYears(),
    yearsOf: ({ payStubYears }) => payStubYears?.map(({ year }) => year),
    ask: (year) =>
      this.compensationService.getPayStubInfo(year).pipe(
        map(withoutInformation),
        tap(() => this.generated.set(generatedNow())),
      ),
  });

  /**
   * The first two entries open dialogs through the shared service; the third downloads through
   * this component's own statement object.
   */
  protected readonly actions = computed((): PayStubAction<PayStub>[] => {
    const { txt_summary, txt_earnings, txt_statement } = this.texts().items;
    return [
      { text: txt_summary, run: (stub) => this.ownPayStubs.openSummary(stub) },
      { text: txt_earnings, run: (stub) => this.ownPayStubs.openEarnings(stub) },
      {
        text: txt_statement,
        // The employee ID is read when the entry is run, not when the list is built.
        run: ({ voucherNumber }) =>
          this.statement.download(voucherNumber, this.authService.getEmployeeID() ?? ''),
      },
    ];
  });
  /**
   * Gaps in a record are filled from noStubInfo first, so readMoney gets a netPay for each stub.
   * The converted netPay has to come after the spread, or the text would overwrite it.
   */
  protected readonly stubs = computed(() =>
    allFilled(this.report.data()?.payStubInfo, noStubInfo).map((stub): PayStub => ({
      ...stub,
      netPay: readMoney(stub.netPay),
    })),
  );

  /**
   * The fraction covers widths between whole pixels: 767.5 still counts as narrow, 768 does not.
   */
  private readonly isNarrow = windowMatches('(max-width: 767.98px)');
  /**
   * A plain value read once, unlike the width, which is a signal and can change while the page is
   * open.
   */
  private readonly isMobileOrTablet = inject(SvSessionService).isMobileOrTablet();
  /** Leads to the pay stub. */
  protected readonly linked = computed(() => (this.isNarrow() ? 'payDate' : 'checkNumber'));
  /**
   * The check number is hidden in a narrow window, so the link moves to the pay date there. The
   * actions need both a wide window and a device that is neither mobile nor tablet, so on a wide
   * tablet the linked check number is the way in.
   */
  protected readonly columns = computed((): GridColumn<PayStub>[] => {
    const [texts, isNarrow, linked] = [this.texts(), this.isNarrow(), this.linked()];
    return [
      { field: 'checkNumber', caption: texts.txt_chk_num, link: true, visible: !isNarrow },
      {
        field: 'payDate',
        caption: texts.txt_pay_dt,
        format: 'date',
        link: linked === 'payDate',
        // In a narrow window a stub without a pay date gives its check number instead, so the
        // linked cell is not blank: with no date and check 1042 it returns 1042 there, and an
        // empty text in a wide window, where the check number has its own column.
        value: ({ payDate, checkNumber }) => payDate || (isNarrow ? checkNumber : ''),
      },
      { field: 'netPay', caption: texts.txt_net_pay, format: 'currency' },
      {
        id: 'actions',
        caption: '',
        align: 'right',
        visible: !isNarrow && !this.isMobileOrTablet,
      },
    ];
  });
}
