import { inject, Service } from '@angular/core';
import { BehaviorSubject } from 'rxjs';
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

/**
 * Reads and writes one employee's core records in both portals, and keeps the employee search while
 * the user moves between the list, an employee's details and the change dialogs. A caller that reads
 * a record names its members: `getEmployeeDetailData<{ employeeOtherDetails: … }>(…)`.
 */
@Service()
export class ClientEmployeeService {
  private readonly backOffice = inject(BackOffice);
  private readonly authService = inject(AuthService);

  readonly employeesList = ofCompany<EmployeeRow[]>([]);
  readonly employeeStatusDropdown = ofCompany<EmployeeStatus[]>([]);
  readonly selectedEmployeeStatus = ofCompany(active);
  readonly sortedBy = ofCompany('Name');
  readonly isLoading = ofCompany(false);
  /** The search's check box: the signed-in client only. */
  readonly selectedUserToggleCheckBoxValue = ofCompany(false);
  /** "YES" from the saving of an allocation until the employment tab has read it. */
  readonly isEmployeeAllocationUpdated = new BehaviorSubject<'YES' | 'NO'>('NO');

  constructor() {
    this.authService.cachesDropped.subscribe(() => this.isEmployeeAllocationUpdated.next('NO'));
  }

  getEmployeeSearchData(sessionToken: string | null, statusCode?: string | null) {
    const ownClientOnly = this.isClientUserToggle() && this.selectedUserToggleCheckBoxValue();
    return this.backOffice.envelope<EmployeeSearch>('clientEmployeeLstSearch', {
      sessionToken,
      ...(ownClientOnly && { filterClientId: this.authService.getClientID() }),
      filterEmployeeStatus: statusCode || 'A',
    });
  }

  /** One employee's row, whatever the status, to refresh it in `employeesList`. */
  getEmployeeFilterData(sessionToken: string | null, filterEmployeeId: string, clientId?: string) {
    return this.backOffice.envelope<EmployeeSearch>('clientEmployeeLstSearch', {
      sessionToken,
      filterEmployeeId,
      filterClientId: clientId,
      filterEmployeeStatus: 'ALL',
    });
  }

  getEmployeeDetailData<T>(sessionToken: string | null, employeeId: string, clientId: string) {
    const request = { sessionToken, employeeId, clientId };
    return this.backOffice.envelope<T>('clientEmployeeDetail', request);
  }

  getESWEmployeeDetailData<T>(sessionToken: string | null, employeeId: string) {
    return this.backOffice.envelope<T>('profileGetEEPersonalDetails', { sessionToken, employeeId });
  }

  /** The places of a ZIP code; with an address, the address as the post office writes it. */
  getEmployeeZipcodeData<T>(
    sessionToken: string | null,
    zipCode: string,
    address1?: string,
    address2?: string,
  ) {
    return this.backOffice.envelope<T>('clientEmployeeZipcode', {
      sessionToken,
      zipCode,
      ...(address1 && { address1 }),
      ...(address2 && { address2 }),
    });
  }

  getClientEmployeeTaxWithHoldingData<T>(
    sessionToken: string | null,
    employeeId: string,
    clientId: string,
  ) {
    const request = { sessionToken, employeeId, clientId };
    return this.backOffice.envelope<T>('clientEmployeeTaxWithHolding', request);
  }

  getEmployeeTaxWithHoldingData<T>(sessionToken: string | null, employeeId: string) {
    return this.backOffice.envelope<T>('employeeTaxWithholding', { sessionToken, employeeId });
  }

  /** States that accept the W-4 of 2020. */
  getSolvTax2020W4States(sessionToken: string | null, clientId: string) {
    const request = { sessionToken, clientId };
    return this.backOffice.form<{ Table: { stateDesc: string }[] }>(
      'clientSolvTax2020W4States',
      request,
    );
  }

  getEmployeeEmploymentData<T>(sessionToken: string | null, employeeId: string, clientId: string) {
    const request = { sessionToken, employeeId, clientId };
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
