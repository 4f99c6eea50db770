import {
  afterNextRender,
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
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
import { Icon } from '../../core/ui/icon/icon';
import { ActionsMenu } from '../actions/actions-menu';
import { allowedActions } from '../actions/employee-actions';
import {
  ClientEmployeeService,
  type EmployeeRow,
  type EmployeeSorting,
  type EmployeeStatus,
} from '../client-employee-service';
import { OpenEmployee } from '../open-employee';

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
    Icon,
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
  protected readonly hasSeveralClients = this.employees.isClientUserToggle();

  protected readonly isWide = windowMatches('(min-width: 769px)');
  private readonly hasRoomForAll = windowMatches('(min-width: 1280px)');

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
      value: (employee: EmployeeRow) => employee[field] || '–',
      filter: isFiltered && { placeholder: caption },
    });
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
  /** The actions stay in view: a phone shows only names beside them, until the user chooses. */
  protected readonly hiddenColumns = computed(() => {
    const chosen = this.employees.hiddenColumns();
    if (chosen || this.hasRoomForAll()) return chosen ?? [];
    const first = this.isWide() ? ['employeeId', 'titleDescription', 'statusDescription'] : [];
    return this.columns().flatMap(({ field, pinned }) =>
      field && !pinned && !first.includes(field) ? [field] : [],
    );
  });
  protected readonly isFiltered = computed(() =>
    Object.values(this.employees.filters()).some((text) => text),
  );

  private readonly grid = viewChild<DataGrid<EmployeeRow>>(DataGrid);

  constructor() {
    const { authService, employees } = this;
    authService.setSelectedEmployeeDetailsObj(null);
    authService.setCSW_EmployeeRegistrationFlag(false);
    employees.selectedUserToggleCheckBoxValue.set(
      authService.getCSW_EmployeeSavedUserToggle() ??
        authService.getCSW_EmployeeSearchUserToggleFlag(),
    );
    afterNextRender(() => this.grid()?.turnTo(employees.page()));
    inject(DestroyRef).onDestroy(() => employees.page.set(this.grid()?.page() ?? 0));
    effect(() => {
      const found = this.search.data();
      if (!found) return;
      employees.keepEmployees(found.employeesList ?? []);
      if (found.availableEmployeeStatus) {
        employees.employeeStatusDropdown.set(found.availableEmployeeStatus.map(withApostrophe));
      }
    });
  }

  protected sortBy(key: EmployeeSorting): void {
    this.employees.sortEmployees(key);
    this.grid()?.turnTo(0);
  }

  protected chooseStatus(status: EmployeeStatus): void {
    this.employees.selectedEmployeeStatus.set(status);
    this.searchAgain();
  }

  protected chooseClients(ownClientOnly: boolean): void {
    this.authService.setCSW_EmployeeSavedUserToggle(ownClientOnly);
    this.employees.selectedUserToggleCheckBoxValue.set(ownClientOnly);
    this.searchAgain();
  }

  private searchAgain(): void {
    this.employees.employeesList.set(undefined);
    // The same choice as before is another try.
    void this.search.reload();
    this.grid()?.turnTo(0);
  }
}

function withApostrophe(status: EmployeeStatus): EmployeeStatus {
  const { statusDescription } = status;
  return /^WORKERS COMP( FMLA)?$/.test(statusDescription ?? '')
    ? { ...status, statusDescription: statusDescription.replace('WORKERS', "WORKERS'") }
    : status;
}
