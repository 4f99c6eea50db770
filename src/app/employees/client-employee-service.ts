import { computed, inject, Service } from '@angular/core';
import { firstValueFrom, Subject, takeUntil } from 'rxjs';
import { BackOffice } from '../core/back-office/back-office';
import { filled, type Sparse } from '../core/back-office/filled';
import { bodyOf } from '../core/back-office/reply';
import { AuthService } from '../core/session/auth-service';
import { ofCompany } from '../core/session/memory';
import type { SelectedEmployee } from '../core/session/session-fields';
import { SvSessionService } from '../core/session/sv-session-service';
import { toldApart } from '../core/ui/select-box/options';
import { joined } from '../core/ui/text/texts';
import { ClientEmployeeActivityService } from './analytics/client-employee-activity-service';

/** An employee as the search finds them. */
const noEmployee = {
  employeeId: '',
  clientId: '',
  firstName: '',
  lastName: '',
  birthDate: '',
  homeDepartment: '',
  homeDepartmentDescription: '',
  homeDivision: '',
  homeDivisionDescription: '',
  homeLocation: '',
  homeLocationDescription: '',
  statusCode: '',
  statusDescription: '',
  typeCode: '',
  typeDescription: '',
  titleCode: '',
  titleDescription: '',
};
type FoundEmployee = typeof noEmployee;

/** A row of the employee search. */
export interface EmployeeRow extends FoundEmployee {
  fullName: string;
  /** Companies may number their employees alike. */
  key: string;
}

export interface EmployeeStatus {
  statusCode: string;
  statusDescription: string;
}

interface EmployeeSearch {
  employeesList: FoundEmployee[];
  availableEmployeeStatus: EmployeeStatus[];
}

const active: EmployeeStatus = { statusCode: 'A', statusDescription: 'Active' };

/** What the list can be sorted by; employees who are alike in it stand in the order of their names. */
const sortFields = {
  Name: 'lastName',
  Title: 'titleDescription',
  Department: 'homeDepartmentDescription',
  Type: 'typeDescription',
  Status: 'statusDescription',
  ClientID: 'clientId',
  Location: 'homeLocation',
} satisfies Record<string, keyof EmployeeRow>;

export type EmployeeSorting = keyof typeof sortFields;

/**
 * Reads and writes one employee's core records in both portals, and keeps the employee search while
 * the user moves between the list, an employee's details and the change dialogs. A caller that reads
 * a record names its members: `getEmployeeDetailData<{ employeeOtherDetails: … }>(…)`.
 */
@Service()
export class ClientEmployeeService {
  private readonly backOffice = inject(BackOffice);
  private readonly authService = inject(AuthService);
  private readonly activity = inject(ClientEmployeeActivityService);

  /** The search as the page shows it; undefined makes the page read it anew. */
  readonly employeesList = ofCompany<EmployeeRow[] | undefined>(undefined);
  readonly employeeStatusDropdown = ofCompany<EmployeeStatus[]>([]);
  readonly selectedEmployeeStatus = ofCompany(active);
  readonly sortedBy = ofCompany<EmployeeSorting>('Name');
  /** How the user has set the list up: filters, columns shown or hidden, and page. */
  readonly filters = ofCompany<Readonly<Record<string, string>>>({});
  readonly chosenColumns = ofCompany<Readonly<Record<string, boolean>>>({});
  readonly page = ofCompany(0);
  /** The search's check box: the signed-in client only. */
  readonly selectedUserToggleCheckBoxValue = ofCompany(false);
  /** The dialog of an action was closed: it may have changed something. */
  readonly actionEnded = new Subject<void>();

  /** What stands beside the names in the list that several employees have, by the keys of its rows. */
  private readonly ownNumbers = computed(() => {
    const rows = this.employeesList() ?? [];
    // Whoever works for two companies may have one number in both.
    const told = toldApart(toldApart(rows, 'fullName', 'employeeId'), 'fullName', 'clientId');
    return new Map(
      rows.map(({ key, fullName }, at) => [key, told[at].fullName.slice(fullName.length)]),
    );
  });

  constructor() {
    inject(SvSessionService).employeesChanged.subscribe(() => {
      this.employeesList.set(undefined);
      this.selectedEmployeeStatus.set(active);
      this.sortedBy.set('Name');
      this.page.set(0);
    });
  }

  getEmployeeSearchData(statusCode?: string | null) {
    return this.backOffice.envelope<EmployeeSearch>('clientEmployeeLstSearch', {
      ...(this.isOwnClientOnly() && { filterClientId: this.authService.getClientID() }),
      filterEmployeeStatus: statusCode || 'A',
    });
  }

  /** Found employees come in the order of their names. */
  keepEmployees(found: readonly Sparse<FoundEmployee>[]): void {
    const rows = found.map(rowOf);
    const by = this.sortedBy();
    this.employeesList.set(by === 'Name' ? rows : sorted(rows, by));
  }

  sortEmployees(by: EmployeeSorting): void {
    this.sortedBy.set(by);
    this.employeesList.update((rows) => rows && sorted(rows, by));
  }

  /** " (1042)" beside a name that another employee has, too, or may have: not everybody is in the list. */
  ownNumber({ employeeId, clientId, firstName, lastName }: SelectedEmployee): string {
    if (!firstName && !lastName) return '';
    return this.ownNumbers().get(`${clientId} ${employeeId}`) ?? ` (${employeeId})`;
  }

  /** One employee's row, whatever the status, to refresh it in `employeesList`. */
  getEmployeeFilterData(filterEmployeeId: string, clientId?: string) {
    return this.backOffice.envelope<EmployeeSearch>('clientEmployeeLstSearch', {
      filterEmployeeId,
      filterClientId: clientId,
      filterEmployeeStatus: 'ALL',
    });
  }

  /** After a change: reads the employee's row again, which joins the kept search or leaves it as its filters say. */
  async refreshEmployee({ employeeId, clientId }: Pick<EmployeeRow, 'employeeId' | 'clientId'>) {
    this.activity.types.forget();
    if (!this.employeesList()) return;
    const isSame = (row: EmployeeRow) => row.employeeId === employeeId && row.clientId === clientId;
    try {
      const reading = this.getEmployeeFilterData(employeeId, clientId);
      const reply = await firstValueFrom(reading.pipe(takeUntil(this.authService.cachesDropped)));
      const row = bodyOf(reply).employeesList?.map(rowOf).find(isSame);
      const shown = this.employeesList();
      // A search that has begun meanwhile finds everybody.
      if (!row || !shown) return;
      const rows = [...shown];
      let place = rows.findIndex(isSame);
      if (place < 0)
        place = rows.filter(({ fullName }) => fullName.localeCompare(row.fullName) < 0).length;
      else rows.splice(place, 1);
      if (this.isSearched(row)) rows.splice(place, 0, row);
      this.keepEmployees(rows);
    } catch (error) {
      // The row stays as it was, until the next search.
      console.error(error);
    }
  }

  private isSearched({ statusCode, clientId }: EmployeeRow): boolean {
    const wanted = this.selectedEmployeeStatus().statusCode;
    return (
      (!statusCode || ['ALL', statusCode].includes(wanted)) &&
      (!this.isOwnClientOnly() || clientId === this.authService.getClientID())
    );
  }

  private isOwnClientOnly(): boolean {
    return this.isClientUserToggle() && this.selectedUserToggleCheckBoxValue();
  }

  getEmployeeDetailData<T>(employeeId: string, clientId: string) {
    const request = { employeeId, clientId };
    return this.backOffice.envelope<T>('clientEmployeeDetail', request);
  }

  getESWEmployeeDetailData<T>(employeeId: string) {
    return this.backOffice.envelope<T>('profileGetEEPersonalDetails', { employeeId });
  }

  /** The places of a ZIP code; with an address, the address as the post office writes it. */
  getEmployeeZipcodeData<T>(zipCode: string, address1?: string, address2?: string) {
    return this.backOffice.envelope<T>('clientEmployeeZipcode', {
      zipCode,
      ...(address1 && { address1 }),
      ...(address2 && { address2 }),
    });
  }

  getClientEmployeeTaxWithHoldingData<T>(employeeId: string, clientId: string) {
    const request = { employeeId, clientId };
    return this.backOffice.envelope<T>('clientEmployeeTaxWithHolding', request);
  }

  getEmployeeTaxWithHoldingData<T>(employeeId: string) {
    return this.backOffice.envelope<T>('employeeTaxWithholding', { employeeId });
  }

  /** States that accept the W-4 of 2020. */
  getSolvTax2020W4States(clientId: string) {
    const request = { clientId };
    return this.backOffice.form<{ Table: { stateDesc: string }[] }>(
      'clientSolvTax2020W4States',
      request,
    );
  }

  getEmployeeEmploymentData<T>(employeeId: string, clientId: string) {
    const request = { employeeId, clientId };
    return this.backOffice.envelope<T>('clientEmployeeEmployment', request);
  }

  setEmployeeEmploymentData(record: object) {
    return this.backOffice.envelope('clientEmployeeEmploymentUpdate', record);
  }

  setCSWEmployeeUpdateData(record: object) {
    return this.backOffice.envelope('clientEmployeeDetailUpdate', record);
  }

  setESWEmployeeUpdateData(record: object) {
    return this.backOffice.envelope('profileUpdEEPersonalDetails', record);
  }

  /** Whether the signed-in user has more than one client. */
  isClientUserToggle(): boolean {
    const clients = JSON.parse(this.authService.getAvailableClients() ?? '[]') as unknown[];
    return clients.length > 1;
  }
}

function rowOf(found: Sparse<FoundEmployee>): EmployeeRow {
  const row = filled(found, noEmployee);
  const { lastName, firstName } = row;
  // Some come as numbers.
  const [clientId, employeeId] = [`${row.clientId}`, `${row.employeeId}`];
  return {
    ...row,
    clientId,
    employeeId,
    fullName: joined(', ', lastName, firstName) || employeeId,
    key: `${clientId} ${employeeId}`,
  };
}

function sorted(rows: EmployeeRow[], by: EmployeeSorting): EmployeeRow[] {
  const fields = [sortFields[by], 'lastName', 'firstName'] as const;
  return rows.toSorted((a, b) => fields.reduce((order, field) => order || compare(a, b, field), 0));
}

/** By character codes, as the back office sorts. */
function compare(a: EmployeeRow, b: EmployeeRow, field: keyof EmployeeRow): number {
  return a[field] < b[field] ? -1 : a[field] > b[field] ? 1 : 0;
}
