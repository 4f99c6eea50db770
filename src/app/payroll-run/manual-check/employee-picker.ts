import {
  Component,
  computed,
  effect,
  inject,
  linkedSignal,
  signal,
  untracked,
} from '@angular/core';
import type { Sparse } from '../../core/back-office/filled';
import { replyTo, type ReplyMessage } from '../../core/back-office/reply';
import { ClientAvailableCodesService } from '../../core/lookups/client-available-codes-service';
import { defaultText } from '../../core/messages/display-alert-message-service';
import { ReplyBox } from '../../core/messages/reply-box';
import { AuthService } from '../../core/session/auth-service';
import type { GridColumn } from '../../core/ui/data-grid/column';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { codeOptions, toldApart } from '../../core/ui/select-box/options';
import { SelectBox } from '../../core/ui/select-box/select-box';
import {
  ClientEmployeePayrateService,
  type AvailableEmployee,
} from '../../employees/client-employee-payrate-service';
import { PayrollRequests } from '../run-state/payroll-requests';
import type { OpenedRoster } from '../run-state/timesheet-columns';
import { ManualCheckSheet } from './manual-check-sheet';

/** Asks which employee gets a manual check. */
@Component({
  selector: 'app-manual-check-employee-picker',
  imports: [DataGrid, ReplyBox, SelectBox],
  template: `
    <app-reply-box [of]="manualCheckEmployeeStatusDD.message()" />
    <app-reply-box [of]="employees.message()" />
    <app-reply-box [of]="refusal()" />
    <app-select-box
      class="status mb-3"
      label="Employee Status"
      [options]="statusOptions()"
      [(value)]="selectedManualCheckEmployeeStatusOption"
    />
    <app-data-grid
      label="Employees"
      rowKey="employeeId"
      [rows]="rows()"
      [columns]="columns"
      [pageSize]="10"
      [loading]="
        manualCheckEmployeeStatusDD.isLoading() || employees.isLoading() || entry.isLoading()
      "
      (cellClick)="chosen.set({ ...$event.row })"
    />
  `,
  styles: `
    @media (min-width: 576px) {
      .status {
        max-width: 20rem;
      }
    }
  `,
})
export class EmployeePicker {
  private readonly employeeService = inject(ClientEmployeePayrateService);
  private readonly requests = inject(PayrollRequests);
  private readonly sheet = inject(ManualCheckSheet);
  private readonly clientId = inject(AuthService).getClientID();

  protected readonly manualCheckEmployeeStatusDD = replyTo(
    () => true,
    inject(ClientAvailableCodesService).getClientEmployeeStatus,
  );
  protected readonly statusOptions = computed(() => {
    const reply = this.manualCheckEmployeeStatusDD.data();
    return reply && codeOptions(reply.availableStatusCodes, 'statusCode', 'statusDescription');
  });
  protected readonly selectedManualCheckEmployeeStatusOption = linkedSignal(
    () => this.statusOptions()?.[0]?.value ?? null,
  );
  protected readonly employees = replyTo(
    () => this.selectedManualCheckEmployeeStatusOption() ?? undefined,
    (status) => this.employeeService.getEmployeeListDetails(status),
  );
  /** Absent when a message stands in their place */
  protected readonly rows = computed(() => {
    const replies = [this.manualCheckEmployeeStatusDD, this.employees];
    const isMissing = replies.some((reply) => reply.message() && !reply.data());
    if (isMissing) return undefined;
    return toldApart(this.employees.data()?.availableEmployees ?? [], 'employeeName', 'employeeId');
  });
  protected readonly columns: GridColumn<Sparse<AvailableEmployee>>[] = [
    {
      field: 'employeeName',
      caption: 'Employee Name',
      link: true,
      filter: { placeholder: 'Filter Employee Name' },
    },
    { field: 'employeeId', caption: 'Employee ID', filter: { placeholder: 'Employee ID' } },
    { field: 'jobTitleDescription', caption: 'Title', filter: { placeholder: 'Title' } },
  ];

  protected readonly chosen = signal<Sparse<AvailableEmployee> | undefined>(undefined);
  protected readonly entry = replyTo(
    () => this.chosen(),
    ({ employeeId }) =>
      this.requests.getPayrollSelectedManualCheckData({ clientId: this.clientId, employeeId }),
  );
  private readonly opened = computed((): OpenedRoster | undefined => {
    const { batchTimeSheetProfile, batchEmployeesTimeSheet } = this.entry.data() ?? {};
    return batchTimeSheetProfile?.length && batchEmployeesTimeSheet?.length
      ? {
          batchTimeSheetProfile,
          // Nobody stands beside them who could have the same name.
          batchEmployeesTimeSheet: batchEmployeesTimeSheet.map((employee) => ({
            ...employee,
            employeeSortName: this.chosen()?.employeeName || employee.employeeSortName,
          })),
        }
      : undefined;
  });
  protected readonly refusal = computed((): ReplyMessage | undefined =>
    this.entry.data() && !this.opened()
      ? { type: 'warning', text: defaultText }
      : this.entry.message(),
  );

  constructor() {
    effect(() => {
      const opened = this.opened();
      if (opened) untracked(() => this.sheet.getManualCheckData(opened));
    });
  }
}
