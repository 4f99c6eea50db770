import { computed, inject, Service } from '@angular/core';
import { BehaviorSubject, firstValueFrom } from 'rxjs';
import { BackOffice } from '../core/back-office/back-office';
import { AuthService } from '../core/session/auth-service';
import { ofCompany } from '../core/session/memory';

/** A row of the employee search. */
export interface EmployeeRow {
  employeeId: string;
  clientId: string;
  firstName: string;
  lastName: string;
  birthDate: string;
  homeDepartment: string;
  homeDepartmentDescription: string;
  homeDivision: string;
  homeDivisionDescription: string;
  homeLocation: string;
  homeLocationDescription: string;
  statusCode: string;
  statusDescription: string;
  typeCode: string;
  typeDescription: string;
  titleCode: string;
  titleDescription: string;
}

export interface EmployeeStatus {
  statusCode: string;
  statusDescription: string;
}

interface EmployeeSearch {
  employeesList?: EmployeeRow[];
  availableEmployeeStatus?: EmployeeStatus[];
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

  /** The search as it was last read; undefined makes the search page read it anew. */
  readonly employeesList = ofCompany<EmployeeRow[] | undefined>(undefined);
  readonly employeeStatusDropdown = ofCompany<EmployeeStatus[]>([]);
  readonly selectedEmployeeStatus = ofCompany(active);
  readonly sortedBy = ofCompany<EmployeeSorting>('Name');
  readonly sortedEmployees = computed(() =>
    this.employeesList()
      ?.slice()
      .sort(
        (a, b) =>
          compare(a, b, sortFields[this.sortedBy()]) ||
          compare(a, b, 'lastName') ||
          compare(a, b, 'firstName'),
      ),
  );
  /** The search's check box: the signed-in client only. */
  readonly selectedUserToggleCheckBoxValue = ofCompany(false);
  /** "YES" from the saving of an allocation until the employment tab has read it. */
  readonly isEmployeeAllocationUpdated = new BehaviorSubject<'YES' | 'NO'>('NO');

  constructor() {
    this.authService.cachesDropped.subscribe(() => this.isEmployeeAllocationUpdated.next('NO'));
  }

  getEmployeeSearchData(statusCode?: string | null) {
    const ownClientOnly = this.isClientUserToggle() && this.selectedUserToggleCheckBoxValue();
    return this.backOffice.envelope<EmployeeSearch>('clientEmployeeLstSearch', {
      ...(ownClientOnly && { filterClientId: this.authService.getClientID() }),
      filterEmployeeStatus: statusCode || 'A',
    });
  }

  /** One employee's row, whatever the status, to refresh it in `employeesList`. */
  getEmployeeFilterData(filterEmployeeId: string, clientId?: string) {
    return this.backOffice.envelope<EmployeeSearch>('clientEmployeeLstSearch', {
      filterEmployeeId,
      filterClientId: clientId,
      filterEmployeeStatus: 'ALL',
    });
  }

  /** After a change: reads the employee's row of the kept search again. Who has left, leaves the list. */
  async refreshEmployee({ employeeId, clientId }: Pick<EmployeeRow, 'employeeId' | 'clientId'>) {
    if (!this.employeesList()) return;
    const isSame = (row: EmployeeRow) => row.employeeId === employeeId && row.clientId === clientId;
    try {
      const { JSONOUT } = await firstValueFrom(this.getEmployeeFilterData(employeeId, clientId));
      const current = JSONOUT.responseBody.employeesList?.find(isSame);
      if (!current) return;
      const hasLeft =
        current.statusCode === 'TM' && this.selectedEmployeeStatus().statusCode === 'A';
      this.employeesList.update((rows) =>
        rows?.flatMap((row) => (!isSame(row) ? row : hasLeft ? [] : current)),
      );
    } catch (error) {
      // The row stays as it was, until the next search.
      console.error(error);
    }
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

/** By character codes, as the back office sorts. */
function compare(a: EmployeeRow, b: EmployeeRow, field: keyof EmployeeRow): number {
  const [first, second] = [a[field] ?? '', b[field] ?? ''];
  return first < second ? -1 : first > second ? 1 : 0;
}
