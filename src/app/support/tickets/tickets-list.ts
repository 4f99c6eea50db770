/*
 * Narrows the company's cases by priority, then hands them to a data grid that searches, filters
 * and sorts them further. Priority is applied here, in `shown`; search text, column filters and
 * sorting are signals shared with the grid in both directions, so either side can change them. The
 * width of the window decides between a table with filters in its columns and cards with a
 * separate choice of order. `restart` puts all of this back to its start, for the page to call
 * after a new case.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { windowMatches } from '../../core/page/window-matches';
import { NothingHere } from '../../core/ui/card/nothing-here';
import type { GridColumn, GridSorting } from '../../core/ui/data-grid/column';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { GridCell } from '../../core/ui/data-grid/templates';
import { Dialog } from '../../core/ui/dialog/dialog';
import { OpenTicket } from './open-ticket';
import type { SupportCaseRow } from './support-tickets-service';

const newestFirst: GridSorting = { column: 'caseNumber', descending: true };
/**
 * Lower case throughout, because the status is lowered before it is looked up here.
 */
const known = ['new', 'open', 'pending', 'resolved', 'in progress'];

/** The company's cases, to search and to open. */
@Component({
  selector: 'app-support-tickets-list',
  imports: [DataGrid, GridCell, NothingHere],
  template: `
    <div class="d-flex flex-wrap gap-3 mb-3">
      <label class="d-flex align-items-center gap-2 text-nowrap">
        Priority
        <select #choice class="form-select form-select-sm" (change)="priority.set(choice.value)">
          @for (one of priorities; track one) {
            <option [value]="one" [selected]="one === priority()">{{ one }}</option>
          }
        </select>
      </label>
      @if (!isWide() && shown().length) {
        <label class="d-flex align-items-center gap-2 text-nowrap">
          Sort By
          <select
            #order
            class="form-select form-select-sm"
            (change)="sortSupportListBy(order.value)"
          >
            @for (column of sortColumns; track column.field) {
              <option [value]="column.field" [selected]="column.field === sorting()?.column">
                {{ column.caption }}
              </option>
            }
          </select>
        </label>
      }
    </div>
    @if (shown().length) {
      <app-data-grid
        search
        cards="narrow"
        label="Support cases"
        rowKey="caseNumber"
        pager="both"
        [pageSize]="shown().length > 100 ? 100 : undefined"
        [(sorting)]="sorting"
        [rows]="shown()"
        [columns]="columns()"
        [hiddenColumns]="isTight() ? ['open'] : []"
        [(filters)]="filters"
        [(searchText)]="searchText"
        (cellClick)="openSupportTicketDetails($event.row)"
      >
        <button
          type="button"
          gridTools
          class="btn btn-sm btn-outline-primary"
          [disabled]="!isFiltered()"
          (click)="clearSupportListSearchFilters()"
        >
          Clear Filters
        </button>
        <!-- The click on its cell opens the case. -->
        <button
          *appGridCell="let row of shown(); column: 'open'; let name = name"
          type="button"
          class="btn btn-sm btn-outline-primary"
          [attr.aria-label]="'Open ' + name"
        >
          Open
        </button>
      </app-data-grid>
    } @else {
      <app-nothing-here text="No cases found." />
    }
  `,
  styles: `
    /* Leaves room for the buttons on a tablet. */
    :host {
      --grid-wrap-width: 9em;
    }
  `,
})
export class TicketsList {
  private readonly dialog = inject(Dialog);

  readonly listOfCases = input.required<readonly SupportCaseRow[]>();

  protected readonly priorities = ['All', 'Critical', 'High', 'Medium', 'Low'];
  protected readonly priority = signal('All');
  /** The newest first, also among those that another order takes for equal. */
  protected readonly shown = computed(() => {
    const priority = this.priority();
    // `filter` makes a new array, so the sort in place leaves the input's own array untouched. The
    // numbers are compared as numbers: as text, "9" would count as newer than "10".
    return this.listOfCases()
      .filter((row) => priority === 'All' || row.priority === priority)
      .sort((one, other) => Number(other.caseNumber) - Number(one.caseNumber));
  });

  protected readonly searchText = signal('');
  protected readonly filters = signal<Readonly<Record<string, string>>>({});
  /**
   * A filter that was emptied may remain as a key with an empty text, and that doesn't count: `{
   * status: '' }` leaves the button disabled, `{ status: 'new' }` enables it.
   */
  protected readonly isFiltered = computed(
    () => !!this.searchText() || Object.values(this.filters()).some(Boolean),
  );

  /** A narrow window shows cards, without headings to sort by; one search box does for all columns. */
  protected readonly isWide = windowMatches('(min-width: 992px)');
  /** Beside the rail, the buttons would cover another column. */
  protected readonly isTight = windowMatches('(min-width: 992px) and (max-width: 1099.98px)');
  /**
   * Cards get copies with the filter switched off, so the full definitions are still there when
   * the window grows wide again. `allColumns` may be declared further down because a computed
   * first runs when it is read, after all fields are set.
   */
  protected readonly columns = computed(() =>
    this.isWide()
      ? this.allColumns
      : this.allColumns.map((column) => ({ ...column, filter: false })),
  );
  /**
   * May be undefined, as the grid writes to it too; the choice of order then marks none of its
   * options as selected.
   */
  protected readonly sorting = signal<GridSorting | undefined>(newestFirst);
  protected readonly sortColumns = [
    { field: 'caseNumber', caption: 'Case Number' },
    { field: 'status', caption: 'Status' },
    { field: 'subject', caption: 'Subject' },
    { field: 'assignedTo', caption: 'Assigned To' },
  ];

  /**
   * The filter on status takes part of a word in either case, so "prog" finds "In Progress". The
   * whole word "other" is the exception: it finds the statuses that aren't in `known`, so "Closed"
   * matches and "Pending" doesn't. A status that merely contains "other" is found by it only if it
   * isn't in that list.
   */
  private readonly allColumns: GridColumn<SupportCaseRow>[] = [
    {
      field: 'caseNumber',
      caption: 'Case Number',
      names: true,
      link: true,
      sort: true,
      // The field holds text, which would put "10" before "9".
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
    { id: 'open', caption: '' },
  ];

  protected sortSupportListBy(column: string): void {
    // Case numbers start with the highest, the other columns from A to Z.
    this.sorting.set({ column, descending: column === 'caseNumber' });
  }

  /** Shows all cases, the newest first. */
  restart(): void {
    // The priority has to go back as well, since clearing the filters leaves it alone and a new
    // case of low priority would stay hidden under "Critical".
    this.priority.set('All');
    this.sorting.set(newestFirst);
    this.clearSupportListSearchFilters();
  }

  protected clearSupportListSearchFilters(): void {
    // Touches only what the grid's own button stands for; priority and order remain.
    this.searchText.set('');
    this.filters.set({});
  }

  /**
   * Reached by a click on a cell of the row, so a case can still be opened when a tight window
   * hides the column with the button.
   */
  protected openSupportTicketDetails({ caseNumber, caseGUID }: SupportCaseRow): void {
    this.dialog.open(OpenTicket, { size: 'lg', inputs: { caseNumber, caseGUID } });
  }
}
