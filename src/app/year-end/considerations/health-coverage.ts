/*
 * Shows the year's health coverage entries in the shared consideration editor and tells it how to
 * work with them. The editor gets the columns, the form for one entry and the object calls, whose
 * functions read, remove, submit and update the status through two services. The reply is reshaped
 * on its way in, so that the header's fields and the list of entries lie side by side in one
 * object.
 */
import { Component, inject, input } from '@angular/core';
import { map } from 'rxjs';
import { allFilled } from '../../core/back-office/filled';
import { bodyOf } from '../../core/back-office/reply';
import type { GridColumn } from '../../core/ui/data-grid/column';
import {
  ClientYearEndEmployerHealthCoverageService,
  noHealthCoverage,
  type HealthCoverage,
} from '../client-year-end-employer-health-coverage-service';
import { YearEndService } from '../year-end-service';
import { ConsiderationEditor, type ConsiderationCalls } from './consideration-editor';
import { HealthCoverageForm } from './health-coverage-form';

/** Premiums of the company's own health plan, which the W-2s name with the code DD. */
@Component({
  selector: 'app-year-end-employer-sponsored-health-coverage',
  imports: [ConsiderationEditor],
  template: `
    <app-consideration-editor
      title="Employer-Sponsored Health Coverage (Code DD)"
      addText="Add ER Sponsored Health Plan"
      deleteText="Are you sure you want to Delete this Employer-Sponsored Health Coverage?"
      [columns]="columns"
      [year]="year()"
      [calls]="calls"
      [form]="form"
    >
      <p>
        Do not use this form if Mirandel administers your company health plan. This form is used to
        report Employer and Employee paid contributions for health insurance only if your company
        has a non-Mirandel health plan that must be reported in Box 12 (coded as DD) on the
        employees W-2 form.
      </p>
      <p>
        <strong>Employer Sponsored Health Coverage</strong> - This value includes both employer and
        employee paid health insurance premiums, excluding premiums paid for dental, vision and
        other ancillary plans. It is for informational use only; it is not taxable to the employee
        under current IRS guidelines.
      </p>
    </app-consideration-editor>
  `,
})
export class YearEndEmployerSponsoredHealthCoverage {
  readonly year = input.required<number>();

  private readonly service = inject(ClientYearEndEmployerHealthCoverageService);
  private readonly yearEndService = inject(YearEndService);
  /**
   * The class itself, not an instance; it is handed on to the editor as an input.
   */
  protected readonly form = HealthCoverageForm;

  /**
   * The first, third and fourth of the values come from the draft's counterpart in the reply,
   * while the date and time of the last update are shown just here and cannot be edited in the
   * form.
   */
  protected readonly columns: GridColumn<HealthCoverage>[] = [
    { field: 'employeeName', wrap: true },
    { field: 'employeeId', caption: 'EE ID' },
    { field: 'benefitAmount', format: 'currency' },
    { field: 'numberOfBenefitMonths', caption: 'Number of Months with Benefits', align: 'right' },
    { field: 'updateDate', caption: 'Date' },
    { field: 'updateTime', caption: 'Time' },
  ];

  /**
   * These are arrow functions, so `this` stays this component although the editor receives them as
   * plain properties.
   */
  protected readonly calls: ConsiderationCalls<HealthCoverage> = {
    index: 'hcIndex',
    // The header arrives as a list, of which the first element is spread into the result; with no
    // header, nothing is added. As it is spread after errorMessage, a field of that name in the
    // header would win. The entries come last and therefore cannot be replaced by the header.
    // allFilled gets noHealthCoverage as the pattern for its entries.
    read: (year) =>
      this.service.getEmployerHealthCoverage(year).pipe(
        map(bodyOf),
        map((reply) => ({
          errorMessage: reply.errorMessage,
          ...reply.EmployerSponsoredHealthCareHeader?.[0],
          entries: allFilled(reply.EmployerSponsoredHealthCare, noHealthCoverage),
        })),
      ),
    // The entry's own ids are written after the spread of set, so they win over fields of the same
    // name in it. Both the employee and the index are sent.
    remove: ({ employeeId, hcIndex }, set) =>
      this.service.deleteEmployerHealthCoverage({ ...set, employeeId, hcIndex }),
    submit: (set) => this.service.submitEmployerHealthCoverage(set),
    // The status goes through YearEndService, unlike the other calls here, which use the service
    // for health coverage.
    updateStatus: (change) => this.yearEndService.updYEEmployerSponsoredHealthCareStatus(change),
  };
}
