/*
 * Renders one roster of a payroll batch as a searchable timesheet grid, under a header with its
 * batch number, its location or frequency, and its pay date. The two route inputs feed the
 * `roster` lookup, and the template draws nothing while that lookup yields nothing. `columns`
 * takes the pay codes from the service and the setting for pay rates from the roster.
 */
import { Component, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { FormatDatePipe } from '../../core/dates/format-date-pipe';
import type { GridColumn } from '../../core/ui/data-grid/column';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { Icon } from '../../core/ui/icon/icon';
import { PayrollService } from '../run-state/payroll-service';
import type { TimesheetRow } from '../run-state/timesheet';

/** What the run state holds of an open roster. */
@Component({
  selector: 'app-roster-overview',
  imports: [DataGrid, FormatDatePipe, Icon, RouterLink],
  template: `
    @if (roster(); as roster) {
      <header class="d-flex align-items-start gap-3 mb-3">
        <div class="d-flex flex-wrap align-items-baseline column-gap-3 flex-grow-1">
          <h1 class="mb-0">Batch: {{ roster.batchNumber }}</h1>
          <p class="mb-0 text-secondary">
            {{ roster.location || roster.frequency }}, paid on {{ roster.checkDate | formatDate }}
          </p>
        </div>
        <a class="btn btn-sm btn-outline-primary text-nowrap" routerLink="/client/payroll/run">
          <app-icon name="arrow-left" /> BACK
        </a>
      </header>
      <app-data-grid
        label="Timesheet"
        rowKey="id"
        virtual
        search
        [rows]="roster.employees"
        [columns]="columns()"
      />
    }
  `,
})
export class RosterOverview {
  private readonly payrollService = inject(PayrollService);

  /** Of the route */
  readonly batchId = input.required<string>();
  /**
   * Roster ids are unique only within a batch, so the lookup needs `batchId` too: batches 7 and 9
   * can each hold a roster "0010".
   */
  readonly rosterId = input.required<string>();

  protected readonly roster = computed(() =>
    this.payrollService.getRoster(this.batchId(), this.rosterId()),
  );

  /**
   * `filter` makes a new array, so sorting in place leaves the service's list as it was;
   * priorities 20, 5, 10 come out as 5, 10, 20. Total stays hidden while `payRateShow` is false or
   * still missing.
   */
  protected readonly columns = computed<GridColumn<TimesheetRow>[]>(() => [
    { field: 'employeeName', caption: 'Employee', width: 200, pinned: true, sort: true },
    ...this.payrollService.columns
      .payCodes()
      .filter(({ isDefault }) => isDefault)
      .sort((a, b) => a.userPayCodePriority - b.userPayCodePriority)
      .map(({ columnMapping, name }) => ({
        field: columnMapping,
        caption: name,
        format: 'fixedPoint' as const,
        total: true,
      })),
    { field: 'hours', caption: 'Hours', align: 'right' },
    { field: 'total', caption: 'Total', align: 'right', visible: !!this.roster()?.payRateShow },
  ]);
}
