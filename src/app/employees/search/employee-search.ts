import { BreakpointObserver } from '@angular/cdk/layout';
import { Component, computed, effect, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NgbDropdownModule } from '@ng-bootstrap/ng-bootstrap/dropdown';
import { map } from 'rxjs';
import { replyTo } from '../../core/back-office/reply';
import { AlertBox } from '../../core/messages/alert-box';
import { PageHeading } from '../../core/page/page-heading';
import { AuthService } from '../../core/session/auth-service';
import { type GridCellClick, type GridColumn } from '../../core/ui/data-grid/column';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { GridCell } from '../../core/ui/data-grid/templates';
import { Icon } from '../../core/ui/icon/icon';
import { ActionsMenu } from '../actions/actions-menu';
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
  imports: [ActionsMenu, AlertBox, DataGrid, GridCell, Icon, NgbDropdownModule, PageHeading],
  templateUrl: './employee-search.html',
  styleUrl: './employee-search.scss',
})
export class EmployeeSearch {
  private readonly authService = inject(AuthService);
  protected readonly employees = inject(ClientEmployeeService);
  private readonly openEmployee = inject(OpenEmployee);

  protected readonly sortings = sortings;
  protected readonly hasSeveralClients = this.employees.isClientUserToggle();

  private readonly isWide = toSignal(
    inject(BreakpointObserver)
      .observe('(min-width: 769px)')
      .pipe(map(({ matches }) => matches)),
    { requireSync: true },
  );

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
    const visible = this.isWide();
    return [
      {
        id: 'fullName',
        value: ({ lastName, firstName }) => `${lastName}, ${firstName}`,
        caption: 'Employee Name',
        link: true,
        pinned: true,
        filter: { placeholder: 'Employee Name' },
      },
      { field: 'employeeId', caption: 'Employee ID', filter: true, visible },
      { field: 'titleDescription', caption: 'Title', filter: true },
      { field: 'birthDate', caption: 'Birth Date', filter: true, visible },
      { field: 'homeDepartmentDescription', caption: 'Department', filter: true, visible },
      { field: 'typeDescription', caption: 'Type', filter: true, visible },
      { field: 'statusDescription', caption: 'Status', visible },
      {
        field: 'clientId',
        caption: 'Client ID',
        filter: true,
        visible: visible && this.hasSeveralClients,
      },
      { field: 'homeLocation', caption: 'Location', filter: true, visible },
      { id: 'actions', caption: '', align: 'right' },
    ];
  });

  constructor() {
    const { authService, employees } = this;
    authService.setSelectedEmployeeDetailsObj(null);
    authService.setCSW_EmployeeRegistrationFlag(false);
    employees.selectedUserToggleCheckBoxValue.set(
      authService.getCSW_EmployeeSavedUserToggle() ??
        authService.getCSW_EmployeeSearchUserToggleFlag(),
    );
    effect(() => {
      const found = this.search.data();
      if (!found) return;
      employees.employeesList.set(found.employeesList ?? []);
      if (found.availableEmployeeStatus) {
        employees.employeeStatusDropdown.set(found.availableEmployeeStatus.map(withApostrophe));
      }
    });
  }

  protected chooseStatus(status: EmployeeStatus): void {
    this.employees.selectedEmployeeStatus.set(status);
    this.employees.employeesList.set(undefined);
  }

  protected chooseClients(ownClientOnly: boolean): void {
    this.authService.setCSW_EmployeeSavedUserToggle(ownClientOnly);
    this.employees.selectedUserToggleCheckBoxValue.set(ownClientOnly);
    this.employees.employeesList.set(undefined);
  }

  protected open({ row, column }: GridCellClick<EmployeeRow>): void {
    if (column === 'fullName') this.openEmployee.open(row);
  }
}

function withApostrophe(status: EmployeeStatus): EmployeeStatus {
  const { statusDescription } = status;
  return /^WORKERS COMP( FMLA)?$/.test(statusDescription)
    ? { ...status, statusDescription: statusDescription.replace('WORKERS', "WORKERS'") }
    : status;
}
