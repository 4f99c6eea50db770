import { Component, computed, inject, input, signal } from '@angular/core';
import { AlertBox } from '../../core/messages/alert-box';
import type { GridColumn } from '../../core/ui/data-grid/column';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { Dialog } from '../../core/ui/dialog/dialog';
import { OpenTicket } from './open-ticket';
import type { SupportCaseRow } from './support-tickets-service';

const known = ['new', 'open', 'pending', 'resolved', 'in progress'];

/** The company's cases, to search and to open. */
@Component({
  selector: 'app-support-tickets-list',
  imports: [AlertBox, DataGrid],
  template: `
    <div class="d-flex flex-wrap gap-3 mb-3">
      <label class="d-flex align-items-center gap-2">
        Priority
        <select #choice class="form-select form-select-sm" (change)="priority.set(choice.value)">
          @for (priority of priorities; track priority) {
            <option>{{ priority }}</option>
          }
        </select>
      </label>
    </div>
    @if (shown().length) {
      <app-data-grid
        search
        cards="narrow"
        label="Support cases"
        rowKey="caseGUID"
        pager="both"
        [pageSize]="shown().length > 100 ? 100 : undefined"
        [sorting]="{ column: 'caseNumber', descending: true }"
        [rows]="shown()"
        [columns]="columns"
        (cellClick)="openSupportTicketDetails($event.row)"
      />
    } @else {
      <app-alert-box type="info" text="No cases found." />
    }
  `,
})
export class TicketsList {
  private readonly dialog = inject(Dialog);

  readonly listOfCases = input.required<readonly SupportCaseRow[]>();

  protected readonly priorities = ['All', 'Critical', 'High', 'Medium', 'Low'];
  protected readonly priority = signal('All');
  protected readonly shown = computed(() => {
    const priority = this.priority();
    return this.listOfCases().filter((row) => priority === 'All' || row.priority === priority);
  });

  protected readonly columns: GridColumn<SupportCaseRow>[] = [
    {
      field: 'caseNumber',
      caption: 'Case Number',
      link: true,
      sort: true,
      sortBy: ({ caseNumber }) => Number(caseNumber),
      filter: true,
    },
    {
      field: 'status',
      sort: true,
      filter: {
        // "Other" is what the chart calls the rest.
        matches: ({ status }, text) =>
          text.toLowerCase() === 'other'
            ? !known.includes(status.toLowerCase())
            : status.toLowerCase().includes(text.toLowerCase()),
      },
    },
    { field: 'subject', sort: true, wrap: true, filter: true },
    { field: 'assignedTo', caption: 'Assigned To', sort: true, filter: true },
    { field: 'priority', filter: true },
  ];

  protected openSupportTicketDetails({ caseNumber, caseGUID }: SupportCaseRow): void {
    this.dialog.open(OpenTicket, { size: 'lg', inputs: { caseNumber, caseGUID } });
  }
}
