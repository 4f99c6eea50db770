/*
 * Shows the employees that ClientEmployeeService holds and asks the back office when it holds
 * none. A reply passes through an effect into the service, and the grid's columns, hidden columns
 * and texts are computed from the service's signals and the window width. Filters, sorting, chosen
 * columns and page number live in the service, so they outlast this component. A new choice of
 * status or companies must be stored before the list is cleared, because clearing it starts the
 * search with the values of that moment.
 */
import {
  afterNextRender,
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  type Signal,
  viewChild,
} from '@angular/core';
import { NgbDropdownModule } from '@ng-bootstrap/ng-bootstrap/dropdown';
import { replyTo } from '../../core/back-office/reply';
import { ReplyBox } from '../../core/messages/reply-box';
import { PageHeading } from '../../core/page/page-heading';
import { windowMatches } from '../../core/page/window-matches';
import { AuthService } from '../../core/session/auth-service';
import { ColumnChooser } from '../../core/ui/data-grid/column-chooser';
import type { GridColumn } from '../../core/ui/data-grid/column';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { GridCell } from '../../core/ui/data-grid/templates';
import { codeOptions } from '../../core/ui/select-box/options';
import type { SelectOption } from '../../core/ui/select-box/select-box';
import { ActionsMenu } from '../actions/actions-menu';
import { allowedActions } from '../actions/employee-actions';
import {
  ClientEmployeeService,
  type EmployeeRow,
  type EmployeeSorting,
  type EmployeeStatus,
} from '../client-employee-service';
import { OpenEmployee } from '../open-employee';

/**
 * The name is what the user reads and the key is what sortEmployees takes; they differ for Client
 * ID.
 */
const sortings: { name: string; key: EmployeeSorting }[] = [
  { name: 'Name', key: 'Name' },
  { name: 'Title', key: 'Title' },
  { name: 'Department', key: 'Department' },
  { name: 'Type', key: 'Type' },
  { name: 'Status', key: 'Status' },
  { name: 'Client ID', key: 'ClientID' },
  { name: 'Location', key: 'Location' },
];

/** Finds an employee of one company or of all the user's. The list is kept while the user is away. */
@Component({
  selector: 'app-employee-search',
  imports: [
    ActionsMenu,
    ColumnChooser,
    DataGrid,
    GridCell,
    NgbDropdownModule,
    PageHeading,
    ReplyBox,
  ],
  templateUrl: './employee-search.html',
  styleUrl: './employee-search.scss',
})
export class EmployeeSearch {
  private readonly authService = inject(AuthService);
  protected readonly employees = inject(ClientEmployeeService);
  protected readonly openEmployee = inject(OpenEmployee);

  protected readonly actions = allowedActions();
  protected readonly sortings = sortings;
  /**
   * Read once when the page is created, so a later change in the service does not reach it.
   */
  protected readonly hasSeveralClients = this.employees.isClientUserToggle();

  /**
   * Besides making room for columns, it decides whether columns other than the name offer a
   * filter.
   */
  protected readonly isWide = windowMatches('(min-width: 769px)');
  /** Which columns have room beside the actions, which stay in view; on a phone only the names. */
  private readonly hasRoom: Record<string, Signal<boolean>> = {
    employeeId: this.isWide,
    titleDescription: this.isWide,
    statusDescription: this.isWide,
    homeDepartmentDescription: windowMatches('(min-width: 880px)'),
    birthDate: windowMatches('(min-width: 1000px)'),
    typeDescription: windowMatches('(min-width: 1100px)'),
    clientId: windowMatches('(min-width: 1190px)'),
    homeLocation: windowMatches('(min-width: 1280px)'),
  };

  /**
   * No parameters means no request, so a kept list is shown without asking. An empty array counts
   * as a list too. ownClientOnly is not passed on to the call, but as a parameter it makes a
   * change of that choice a new search.
   */
  protected readonly search = replyTo(
    () =>
      this.employees.employeesList()
        ? undefined
        : {
            status: this.employees.selectedEmployeeStatus().statusCode,
            ownClientOnly: this.employees.selectedUserToggleCheckBoxValue(),
          },
    ({ status }) => this.employees.getEmployeeSearchData(status),
  );

  protected readonly columns = computed((): GridColumn<EmployeeRow>[] => {
    const column = (
      field: keyof EmployeeRow,
      caption: string,
      width: number,
      isFiltered = this.isWide(),
    ) => ({
      field,
      caption,
      width,
      // An empty text, null or undefined is shown as a dash.
      value: (employee: EmployeeRow) => employee[field] || '–',
      filter: isFiltered && { placeholder: caption },
    });
    // The name is pinned and can be filtered at any width. The status has no filter of its own,
    // since chooseStatus picks it for the whole search.
    return [
      { ...column('fullName', 'Employee Name', 180, true), pinned: true },
      column('employeeId', 'Employee ID', 115),
      column('titleDescription', 'Title', 145),
      column('birthDate', 'Birth Date', 120),
      column('homeDepartmentDescription', 'Department', 140),
      column('typeDescription', 'Type', 100),
      column('statusDescription', 'Status', 125, false),
      column('clientId', 'Client ID', 90),
      column('homeLocation', 'Location', 90),
      { id: 'actions', caption: '', width: 115, align: 'right' },
    ];
  });
  /**
   * A choice of the user, even false, goes before the width. At 1000 px birthDate has room and
   * typeDescription has not; with birthDate chosen as false and typeDescription as true, it is the
   * other way round. The name and the actions are not in hasRoom, so they cannot be hidden here.
   */
  protected readonly hiddenColumns = computed(() => {
    const chosen = this.employees.chosenColumns();
    return Object.entries(this.hasRoom).flatMap(([column, hasRoom]) =>
      (chosen[column] ?? hasRoom()) ? [] : [column],
    );
  });
  protected readonly emptyText = computed(() => {
    const { statusCode, statusDescription } = this.employees.selectedEmployeeStatus();
    // The status is named because it may be what hides the person looked for; with ALL it hides
    // nobody, so the sentence is left out.
    const limit =
      statusCode === 'ALL'
        ? ''
        : `Only employees with the status ${statusDescription} were searched. `;
    return `No results found as per request or filter criteria. ${limit}Search for a name with the last name first.`;
  });
  protected readonly showsNumbers = computed(() => !this.hiddenColumns().includes('employeeId'));
  /**
   * A filter that was cleared to an empty text does not count.
   */
  protected readonly isFiltered = computed(() =>
    Object.values(this.employees.filters()).some((text) => text),
  );

  private readonly grid = viewChild<DataGrid<EmployeeRow>>(DataGrid);

  constructor() {
    const { authService, employees } = this;
    authService.setSelectedEmployeeDetailsObj(null);
    authService.setCSW_EmployeeRegistrationFlag(false);
    // A saved false must win over the default, hence ?? and not ||.
    employees.selectedUserToggleCheckBoxValue.set(
      authService.getCSW_EmployeeSavedUserToggle() ??
        authService.getCSW_EmployeeSearchUserToggleFlag(),
    );
    // The grid exists only after rendering, so the remembered page cannot be restored earlier. The
    // counterpart below stores the page when the user leaves, or 0 if no grid was drawn.
    afterNextRender(() => this.grid()?.turnTo(employees.page()));
    inject(DestroyRef).onDestroy(() => employees.page.set(this.grid()?.page() ?? 0));
    effect(() => {
      const found = this.search.data();
      if (!found) return;
      // A reply without a list is kept as an empty array. Undefined would mean that nothing has
      // been asked yet.
      employees.keepEmployees(found.employeesList ?? []);
      const statuses = codeOptions(
        found.availableEmployeeStatus,
        'statusCode',
        'statusDescription',
      );
      // A reply without statuses leaves the present choices in the dropdown.
      if (statuses.length) employees.employeeStatusDropdown.set(statuses.map(statusOf));
    });
  }

  protected sortBy(key: EmployeeSorting): void {
    this.employees.sortEmployees(key);
    // The rows of the current page are others after sorting, so the user starts at the first page.
    this.grid()?.turnTo(0);
  }

  /** What the user chose outlives a change of the window; the others go by its room. */
  protected chooseColumns(hidden: readonly string[]): void {
    // Only columns whose state differs from before are recorded. If a phone hides all eight and
    // the user ticks the title, just titleDescription is stored as true, and the other seven keep
    // following the window.
    const before = this.hiddenColumns();
    const chosen = Object.keys(this.hasRoom)
      .filter((column) => hidden.includes(column) !== before.includes(column))
      .map((column) => [column, !hidden.includes(column)]);
    this.employees.chosenColumns.update((columns) => ({
      ...columns,
      ...Object.fromEntries(chosen),
    }));
  }

  protected chooseStatus(status: EmployeeStatus): void {
    this.employees.selectedEmployeeStatus.set(status);
    this.searchAgain();
  }

  protected chooseClients(ownClientOnly: boolean): void {
    // The constructor reads this saved value at the next visit, before it falls back to the
    // general flag.
    this.authService.setCSW_EmployeeSavedUserToggle(ownClientOnly);
    this.employees.selectedUserToggleCheckBoxValue.set(ownClientOnly);
    this.searchAgain();
  }

  private searchAgain(): void {
    // After a refusal the list is already undefined and the parameters may be the same, so this
    // line alone would not start a search; the reload does.
    this.employees.employeesList.set(undefined);
    // The same choice as before is another try.
    void this.search.reload();
    this.grid()?.turnTo(0);
  }
}

/**
 * Puts the missing apostrophe into two texts: WORKERS COMP becomes WORKERS' COMP, and WORKERS COMP
 * FMLA becomes WORKERS' COMP FMLA. The lookahead has to reach the end of the text, so other texts
 * that begin with WORKERS stay as they are.
 */
function statusOf({ value: statusCode, text }: SelectOption<string>): EmployeeStatus {
  return {
    statusCode,
    statusDescription: text.replace(/^WORKERS(?= COMP( FMLA)?$)/, "WORKERS'"),
  };
}
