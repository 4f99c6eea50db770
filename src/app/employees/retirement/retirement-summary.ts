/*
 * Shows what went into the 401(k) plan of an employee in a chosen year, as a table that can also
 * be exported. The year and the employee form the request, so a change of either loads the savings
 * again. The reply becomes rows with numbers in place of texts, and the same rows and columns go
 * to the grid and to the exports, which keeps the two alike.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { replyTo } from '../../core/back-office/reply';
import { Loaded } from '../../core/messages/loaded';
import { PageHeading } from '../../core/page/page-heading';
import { AuthService } from '../../core/session/auth-service';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { SelectBox } from '../../core/ui/select-box/select-box';
import { FilterBar } from '../../reporting/report-screen/filter-bar';
import { gridColumn } from '../../reporting/report-screen/report';
import { TableExports } from '../../reporting/report-screen/table-exports';
import { shownEmployee } from '../details/shown-employee';
import { ClientEmployee401kService } from './client-employee-401k-service';
import { savingsColumns, savingsRow } from './savings';

/** What went into an employee's 401(k) plan in one of the last three years. */
@Component({
  selector: 'app-employee-details-401k',
  imports: [DataGrid, FilterBar, Loaded, PageHeading, SelectBox, TableExports],
  template: `
    <app-page-heading text="Employee 401(k) Summary">
      <app-table-exports [table]="table()" />
    </app-page-heading>
    <app-filter-bar>
      <app-select-box leadsFirst label="Year" [options]="years" [(value)]="year" />
    </app-filter-bar>
    <app-data-grid
      *appLoaded="savings"
      search
      cards="narrow"
      label="Employee 401(k) Summary"
      emptyText="There were no 401(k) contributions in this year."
      [rows]="rows()"
      [columns]="gridColumns"
    />
  `,
  styles: `
    app-select-box {
      width: 10rem;
    }
  `,
})
export class RetirementSummary {
  readonly employeeId = input.required<string>();

  private readonly service = inject(ClientEmployee401kService);
  private readonly employee = shownEmployee(this.employeeId);

  /**
   * This year and the two before it, newest first: in 2024 these are 2024, 2023 and 2022. They are
   * worked out once, when the component is created.
   */
  protected readonly years = [0, 1, 2].map((ago) => {
    const year = String(new Date().getFullYear() - ago);
    return { value: year, text: year };
  });
  /**
   * The type allows null for the select box; the request counts on a year, and the newest is set
   * from the start.
   */
  protected readonly year = signal<string | null>(this.years[0].value);

  /**
   * Both signals are read inside the first function, so that `replyTo` sees them change.
   */
  protected readonly savings = replyTo(
    () => ({ year: this.year()!, ...this.employee() }),
    (request) => this.service.getEmployee401kSummary(request),
  );
  /**
   * Undefined while there is no reply, but an empty list when the reply has no summary; the grid
   * can then say that there were no contributions.
   */
  protected readonly rows = computed(() => {
    const savings = this.savings.data();
    return savings && (savings.employee401kSummary ?? []).map(savingsRow);
  });

  /**
   * Whether the match is told is read once, on creation. This field has to stay above
   * `gridColumns`, which is made from it.
   */
  private readonly columns = savingsColumns(inject(AuthService).get401kContribution());
  protected readonly gridColumns = this.columns.map(gridColumn);
  /**
   * There is nothing to export until the rows are there. The chosen year goes along as the filter
   * text, for example "Year: 2024".
   */
  protected readonly table = computed(() => {
    const rows = this.rows();
    return (
      rows && {
        title: 'Employee 401K Summary',
        filterText: `Year: ${this.year()}`,
        rows,
        columns: this.columns,
        fontSize: 6,
      }
    );
  });
}
