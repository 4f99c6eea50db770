import { inject, Service } from '@angular/core';
import { BackOffice } from '../core/back-office/back-office';
import type { InternalClient, SecurityRecord, WebUser } from './records';

/** All fields are sent, the empty ones too. */
export interface EmployeeFilters {
  filterEmployeeId: string;
  filterSSN: string;
  filterFirstName: string;
  filterLastName: string;
  /** "MM/DD/YYYY" */
  filterBirthDate: string;
  filterSSN4: string;
  clientId: string;
}

/** The companies and web users that our staff look up. */
@Service()
export class IEmployeeService {
  private readonly backOffice = inject(BackOffice);

  getInternalEmpClientData(search: { clientId: string; clientName: string }) {
    return this.backOffice.envelope<{ internalClientsList: InternalClient[] }>(
      'getInternalEmpClients',
      search,
    );
  }

  /** The users of a client, or the employees that the filters find. */
  getInternalEmpUsersData(search: { clientId: string; userType: 'C' | 'E' } | EmployeeFilters) {
    return this.backOffice.envelope<{ clientWebUsersList: WebUser[] }>('getInternalEmpUsers', {
      userType: 'E',
      ...search,
    });
  }

  /** Of one user, or of all that the client has. */
  getUserSecurityReportData(clientId: string, webUserId?: string) {
    return this.backOffice.envelope<{ userSecurity: SecurityRecord[] }>('getUserSecurityReport', {
      clientId,
      webUserId,
    });
  }
}
