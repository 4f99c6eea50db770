/*
 * Lets the user untick the companies that a report should leave out, for the EEO-1 and the
 * California pay data alike. The list and the choice both live in the shared report service, so a
 * tick here changes what the later steps derive from the chosen companies.
 */
import { Component, inject } from '@angular/core';
import { Loaded } from '../../core/messages/loaded';
import type { GridColumn } from '../../core/ui/data-grid/column';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { GridCell } from '../../core/ui/data-grid/templates';
import { TextField } from '../../core/ui/field/text-field';
import { Eeo1ReportService, type EeoClient } from './eeo1-report-service';

@Component({
  selector: 'app-eeo1-report-step1',
  imports: [DataGrid, GridCell, Loaded, TextField],
  template: `
    <p>
      @if (isForCalifornia) {
        Prepare the pay data that your company reports to the State of California each year.
      } @else {
        Prepare the workforce data that your company reports to the EEOC each year.
      }
    </p>
    <ng-container *appLoaded="report.companies">
      @if (isForCalifornia) {
        <app-text-field class="state mb-3" label="State" value="California" readonly />
      }
      <p>Unselect all Entities that do not apply.</p>
      <app-data-grid
        cards="narrow"
        label="Companies"
        [rows]="report.step1_availableEeoClients()"
        [columns]="columns"
        [pageSize]="150"
      >
        <input
          *appGridCell="let company of report.step1_availableEeoClients(); column: 'selected'"
          type="checkbox"
          class="form-check-input"
          [attr.aria-label]="company.eeoClientLegalName"
          [checked]="chosen().includes(company)"
          (change)="toggle(company)"
        />
      </app-data-grid>
    </ng-container>
  `,
  styles: `
    .state {
      max-width: 12rem;
    }
  `,
})
export class CompanyStep {
  protected readonly report = inject(Eeo1ReportService);
  /**
   * Read once and not as a signal, so the report must have been started before this step is
   * created.
   */
  protected readonly isForCalifornia = this.report.report_source() === 'CA_PAY_DATA_REPORT';
  /**
   * This is the service's own writable signal, not a copy: updating it changes the state of the
   * whole wizard.
   */
  protected readonly chosen = this.report.step1_SELECTED_eeoClients;

  protected readonly columns: GridColumn<EeoClient>[] = [
    { field: 'eeoClientId', caption: 'Client ID' },
    { field: 'eeoClientLegalName', caption: 'Legal Name', wrap: true },
    { field: 'eeoClientDbaName', caption: 'DBA', wrap: true },
    { id: 'selected', caption: '' },
    { field: 'eeoClientFeinNumber', caption: 'FEIN' },
  ];

  /**
   * Builds a new array each time, since a change inside the old one would go unnoticed by the
   * signal. A company ticked again goes to the end: 1, 2, 3 becomes 2, 3 and then 2, 3, 1. The
   * order matters later, because the first company of each number stands for that number in the
   * headquarters step.
   */
  protected toggle(company: EeoClient): void {
    this.chosen.update((chosen) =>
      chosen.includes(company) ? chosen.filter((one) => one !== company) : [...chosen, company],
    );
  }
}
