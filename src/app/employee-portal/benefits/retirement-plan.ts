/*
 * Brings together two sources: the payroll summary of a chosen year, and the balance at the
 * record-keeper, which depends on a right and on no year. The summary is asked for through a year
 * report, whose data become rows for a grid and, from the same columns, labelled fields. On phones
 * and tablets the two parts share the page through tabs, but only if both have something to show.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { MenuAccess } from '../../core/access/menu-access';
import { replyTo } from '../../core/back-office/reply';
import { I18 } from '../../core/i18n/i18';
import { Loaded } from '../../core/messages/loaded';
import { PageHeading } from '../../core/page/page-heading';
import { TabBar } from '../../core/page/tab-bar';
import { AuthService } from '../../core/session/auth-service';
import { SvSessionService } from '../../core/session/sv-session-service';
import { NothingHere } from '../../core/ui/card/nothing-here';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { RecordFields } from '../../core/ui/field/record-fields';
import { savingsColumns, savingsRow } from '../../employees/retirement/savings';
import { gridColumn } from '../../reporting/report-screen/report';
import { AnnualPayService } from '../compensation/annual-pay-service';
import { YearChoice } from '../section/year-choice';
import { yearReport } from '../section/year-report';
import { balanceFields, balanceOf, savingsCaptionsOf } from './retirement-fields';
import { RetirementButtons, retirementPlans } from './retirement-buttons';
import { RetirementService } from './retirement-service';

/** What payroll put into the employee's 401(k), and what the outside record-keeper holds of it. */
@Component({
  selector: 'app-benefits-401',
  imports: [
    DataGrid,
    Loaded,
    NothingHere,
    PageHeading,
    RecordFields,
    RetirementButtons,
    TabBar,
    YearChoice,
  ],
  templateUrl: './retirement-plan.html',
  styles: `
    section {
      margin-bottom: 1.5rem;
    }

    app-tab-bar {
      display: block;
      margin-bottom: 1rem;
    }
  `,
})
export class RetirementPlan {
  private readonly annualPayService = inject(AnnualPayService);
  private readonly authService = inject(AuthService);
  private readonly service = inject(RetirementService);
  protected readonly i18 = inject(I18);
  protected readonly texts = this.i18.comp_benefits_401k;

  protected readonly plans = retirementPlans();
  /**
   * Unlike plans.slavic, this doesn't ask whether the employee has left: who has left loses the
   * button but may still see a balance.
   */
  private readonly hasBalance = inject(MenuAccess).isAllowAccessESWSecondary('SLAVICSUB');

  /**
   * Of the two lists of years in the reply, this takes those with 401(k) savings.
   */
  protected readonly report = yearReport({
    years: () => this.annualPayService.getAnnualPayYears(),
    yearsOf: ({ available401kEmployeeYears }) =>
      available401kEmployeeYears?.map(({ employee401kYear }) => employee401kYear),
    ask: (year) => this.service.getEmployeeBenefits401kSummaryData(year),
  });
  /** Savings change with each payroll: the year on show may be chosen again. */
  protected readonly isPicked = signal(false);
  /**
   * The report with two of its members replaced. They have to follow the spread, or the report's
   * own would win.
   */
  protected readonly choice = {
    ...this.report,
    canRun: computed(() => this.isPicked() || this.report.canRun()),
    // The pick is used up by the run. After it, canRun rests on the report's own answer until a
    // year is picked again.
    run: () => {
      this.isPicked.set(false);
      this.report.run();
    },
  };
  protected readonly rows = computed(() =>
    (this.report.data()?.employee401kSummary ?? []).map(savingsRow),
  );
  /**
   * Being computed, the captions change with the language. The name of the employee is the column
   * that stays in place.
   */
  protected readonly columns = computed(() =>
    savingsColumns(this.authService.get401kContribution(), savingsCaptionsOf(this.texts())).map(
      (column) => ({ ...gridColumn(column), pinned: column.dataKey === 'employeeName' }),
    ),
  );
  /**
   * Made from the grid's columns, so that what is hidden there is hidden here too. Each column
   * must have a caption and a field, as the types alone don't promise it.
   */
  protected readonly savingsFields = computed(() =>
    this.columns().map(({ caption, field, format, visible }) => ({
      label: caption!,
      field: field!,
      format,
      visible,
    })),
  );

  protected readonly balance = replyTo(
    () => this.hasBalance || undefined,
    () => this.service.getEmployeeBenefitsSlavic401kData(),
  );
  protected readonly balanceRow = computed(() => balanceOf(this.balance.data()));
  protected readonly balanceFields = computed(() => balanceFields(this.texts()));
  /**
   * A balance of zeros is left out if the employee has left or payroll has no savings either;
   * otherwise the zeros are shown.
   */
  protected readonly showsBalance = computed(() => {
    const hasLeft = this.authService.getEmployeeCurrentStatusCode() === 'TM';
    // Zeros count as empty only once a reply is there, since balanceRow is all zeros before that
    // too. An accountBalance of 250 with no loan isn't empty: one amount other than 0 is enough.
    const isEmpty = !!this.balance.data() && !Object.values(this.balanceRow()).some(Boolean);
    return this.hasBalance && !(isEmpty && (hasLeft || this.report.isEmpty()));
  });

  /** A phone shows one of the two at a time. */
  protected readonly isMobileOrTablet = inject(SvSessionService).isMobileOrTablet();
  /**
   * Must be the route of one of the views below, or a phone would begin with neither part.
   */
  protected readonly view = signal('summary');
  protected readonly views = computed(() =>
    this.isMobileOrTablet && this.showsBalance() && !this.report.isEmpty()
      ? [
          { route: 'summary', name: this.texts().txt_401k_paysum },
          { route: 'balance', name: this.texts().txt_balance },
        ]
      : [],
  );

  /**
   * Without tabs both parts show, whatever was selected before.
   */
  protected shows(view: string): boolean {
    return !this.views().length || this.view() === view;
  }
}
