/*
 * Shows the benefit plans of an employee as cards and offers the same plans as a table for export.
 * The reply goes through plans, which blanks the amounts that may not be seen, and cards and table
 * both read the result. Two things decide on amounts: the user's right to see pay, and for the
 * employer's share also the flag of the plan.
 */
import { Component, computed, inject, input } from '@angular/core';
import { allFilled } from '../../core/back-office/filled';
import { replyTo } from '../../core/back-office/reply';
import { Loaded } from '../../core/messages/loaded';
import { PageHeading } from '../../core/page/page-heading';
import { AuthService } from '../../core/session/auth-service';
import { NothingHere } from '../../core/ui/card/nothing-here';
import { RecordFields, type RecordField } from '../../core/ui/field/record-fields';
import type { ReportColumn } from '../../reporting/export/report';
import { TableExports, type TableExport } from '../../reporting/report-screen/table-exports';
import { followActions, shownEmployee } from '../details/shown-employee';
import {
  ClientEmployeeDetailBenifitService,
  noPlan,
  type BenefitPlan,
} from './client-employee-detail-benifit-service';

/** The benefit plans of an employee. Who may not see pay, sees no amounts. */
@Component({
  selector: 'app-employee-details-benefits',
  imports: [Loaded, NothingHere, PageHeading, RecordFields, TableExports],
  template: `
    <app-page-heading text="Benefits Summary">
      <app-table-exports [table]="table()" />
    </app-page-heading>
    <ng-container *appLoaded="benefits">
      @for (plan of plans(); track $index) {
        <section class="card card-body mb-3">
          <h2 class="h5">Plan Name: {{ plan.planName || '–' }}</h2>
          <app-record-fields [record]="plan" [fields]="fieldsOf(plan)" />
        </section>
      } @empty {
        <app-nothing-here text="This employee has no benefit plans." />
      }
    </ng-container>
  `,
})
export class BenefitsSummary {
  readonly employeeId = input.required<string>();

  private readonly service = inject(ClientEmployeeDetailBenifitService);
  /**
   * Read once when the component is created; a right that changes later has no effect on a page
   * that is already open.
   */
  private readonly showsPay = inject(AuthService).getShowPayRate();

  /**
   * The service needs the company as well as the employee, so the pair comes from shownEmployee
   * and not from the input alone.
   */
  protected readonly benefits = replyTo(
    shownEmployee(this.employeeId),
    ({ employeeId, clientId }) => this.service.getEmployeeBenefitsData(employeeId, clientId),
  );
  /**
   * Section 125 may come as a boolean or a text: true and "true" give YES, anything else, an empty
   * text included, gives NO. The employer's share is blanked in the data itself, because the table
   * may show that column for the sake of another plan.
   */
  protected readonly plans = computed(() =>
    allFilled(this.benefits.data()?.employeeBenefitsSummary, noPlan).map((plan) => ({
      ...plan,
      section125: String(plan.section125) === 'true' ? 'YES' : 'NO',
      ...(!this.showsEmployerShare(plan) && { employerContribution: '', totalPremium: '' }),
    })),
  );

  protected readonly table = computed((): TableExport | undefined => {
    // Tells a reply that is not there from one without plans: plans gives an empty list for both,
    // but a table is offered just for the second.
    if (!this.benefits.data()) return undefined;
    const rows = this.plans();
    // The columns stay if a single plan may show the share. With one plan that may and one that
    // may not, both columns are there and the second row has blanks in them.
    const share = {
      valueType: 'number',
      hideColumn: !rows.some((plan) => this.showsEmployerShare(plan)),
    } as const;
    // The employee's own contribution depends on the right to see pay alone, while the two columns
    // with the share also look at the plans.
    const columns: ReportColumn[] = [
      { title: 'Plan Name', dataKey: 'planName' },
      { title: 'Plan Type', dataKey: 'planType' },
      { title: 'Plan Status', dataKey: 'planStatus' },
      { title: 'Section 125', dataKey: 'section125' },
      { title: 'Plan Effective Date', dataKey: 'effectiveDate' },
      { title: 'Coverage Start Date', dataKey: 'coverageStartDate' },
      { title: 'Coverage End Date', dataKey: 'coverageEndDate' },
      {
        title: 'Employee Contribution',
        dataKey: 'employeeContribution',
        valueType: 'number',
        hideColumn: !this.showsPay,
      },
      { title: 'Company Contribution', dataKey: 'employerContribution', ...share },
      { title: 'Total Premium', dataKey: 'totalPremium', ...share },
    ];
    return { title: 'Benefits Summary', rows, columns, fontSize: 7, filterLineCount: 1 };
  });

  constructor() {
    followActions(this.benefits);
  }

  /**
   * The fields are listed in threes, with total premium and company contribution closing the first
   * two. When these are hidden, plan status and section 125 have to start a new line, or they
   * would move up into the gap. The employee contribution comes last, so hiding it moves nothing.
   */
  protected fieldsOf(plan: BenefitPlan): RecordField<BenefitPlan>[] {
    const visible = this.showsEmployerShare(plan);
    const format = 'currency';
    // Without that share, the others stay where they stand in the plans above.
    const startsLine = !visible;
    return [
      { label: 'Plan Type', field: 'planType' },
      { label: 'Plan Effective Date', field: 'effectiveDate' },
      { label: 'Total Premium', field: 'totalPremium', format, visible },
      { label: 'Plan Status', field: 'planStatus', startsLine },
      { label: 'Coverage Start Date', field: 'coverageStartDate' },
      { label: 'Company Contribution', field: 'employerContribution', format, visible },
      { label: 'Section 125', field: 'section125', startsLine },
      { label: 'Coverage End Date', field: 'coverageEndDate' },
      {
        label: 'Employee Contribution',
        field: 'employeeContribution',
        format,
        visible: this.showsPay,
      },
    ];
  }

  /**
   * The flag of a plan cannot replace the right to see pay; both must hold. Cards, blanked amounts
   * and table columns all ask here, which keeps them in agreement.
   */
  private showsEmployerShare({ showEmployerContribution }: BenefitPlan): boolean {
    return this.showsPay && showEmployerContribution;
  }
}
