import { Component, computed, inject, signal } from '@angular/core';
import { NgbDropdownModule } from '@ng-bootstrap/ng-bootstrap/dropdown';
import { map, tap } from 'rxjs';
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
import { Icon } from '../../core/ui/icon/icon';
import type { PayStubInfo } from '../../employees/pay-stub/employee-pay-stubs-service';
import { PayStatement } from '../../employees/pay-stub/pay-statement';
import { generatedNow } from '../../reporting/report-screen/report-heading';
import { ReportChoice } from '../section/report-choice';
import { withoutInformation, yearReport } from '../section/year-report';
import { CompensationService } from './compensation-service';
import { OwnPayStubs } from './own-pay-stubs';

type PayStub = Omit<PayStubInfo, 'netPay'> & { netPay: number | null };

/** The pay stubs of one of the employee's years. */
@Component({
  selector: 'app-compensation-pay-stub-reports',
  imports: [DataGrid, GridCell, Icon, Loaded, NgbDropdownModule, PageHeading, ReportChoice],
  template: `
    <app-page-heading
      [text]="texts().title"
      [note]="generated() && texts().txt_rep_gen + ' ' + generated()"
    />
    <app-report-choice
      [label]="texts().txt_year"
      [placeholder]="i18.comp_common().txt_sel_yr"
      [options]="report.years()"
      [(value)]="report.year"
      [canRun]="report.canRun()"
      (run)="report.run()"
    />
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
          <div
            *appGridCell="let stub of stubs(); column: 'actions'"
            ngbDropdown
            container="body"
            placement="bottom-end"
          >
            @let isAwaited = statement.awaited().includes(stub.voucherNumber);
            <button
              #toggle
              type="button"
              class="btn btn-sm btn-outline-primary"
              ngbDropdownToggle
              [disabled]="isAwaited"
              [attr.aria-label]="texts().txt_actions + ' ' + stub.checkNumber"
            >
              @if (isAwaited) {
                <span class="spinner-border spinner-border-sm" aria-hidden="true"></span>
              }
              {{ texts().txt_actions }} <app-icon name="chevron-down" />
            </button>
            <!-- The focus returns to where it was: the item will be gone. -->
            <div ngbDropdownMenu>
              @for (action of actions; track $index) {
                <button type="button" ngbDropdownItem (click)="toggle.focus(); action(stub)">
                  {{ texts().items[$index].name }}
                </button>
              }
            </div>
          </div>
        </app-data-grid>
      </ng-container>
    }
  `,
  styles: `
    .dropdown-toggle::after {
      content: none;
    }
  `,
})
export class PayStubReports {
  private readonly authService = inject(AuthService);
  private readonly compensationService = inject(CompensationService);
  protected readonly i18 = inject(I18);
  protected readonly texts = this.i18.comp_paystub_compensation;
  protected readonly ownPayStubs = inject(OwnPayStubs);
  protected readonly statement = new PayStatement();

  protected readonly generated = signal('');
  protected readonly report = yearReport({
    years: () => this.compensationService.getEEPayStubYears(),
    yearsOf: ({ payStubYears }) => payStubYears?.map(({ year }) => year),
    ask: (year) =>
      this.compensationService.getPayStubInfo(year).pipe(
        map(withoutInformation),
        tap(() => this.generated.set(generatedNow())),
      ),
  });

  /** In the order of their texts. */
  protected readonly actions: readonly ((stub: PayStub) => void)[] = [
    (stub) => this.ownPayStubs.openSummary(stub),
    (stub) => this.ownPayStubs.openEarnings(stub),
    ({ voucherNumber }) =>
      this.statement.download(voucherNumber, this.authService.getEmployeeID() ?? ''),
  ];
  protected readonly stubs = computed(() =>
    this.report
      .data()
      ?.payStubInfo?.map((stub): PayStub => ({ ...stub, netPay: readMoney(stub.netPay) })),
  );

  private readonly isNarrow = windowMatches('(max-width: 767.98px)');
  private readonly isMobileOrTablet = inject(SvSessionService).isMobileOrTablet();
  /** Leads to the pay stub. */
  protected readonly linked = computed(() => (this.isNarrow() ? 'payDate' : 'checkNumber'));
  protected readonly columns = computed((): GridColumn<PayStub>[] => {
    const [texts, isNarrow, linked] = [this.texts(), this.isNarrow(), this.linked()];
    return [
      { field: 'checkNumber', caption: texts.txt_chk_num, link: true, visible: !isNarrow },
      {
        field: 'payDate',
        caption: texts.txt_pay_dt,
        format: 'date',
        link: linked === 'payDate',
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
