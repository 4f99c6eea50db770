/*
 * Ties each kind of employee HR change to the back-office endpoints it reads from, saves to and
 * deletes through. The fields are built while Angular creates each service, and a caller picks the
 * reply type when it uses a read. The PTO service differs: it leaves the endpoint to its caller
 * and sends through the injected back office.
 */
import { inject, Service } from '@angular/core';
import { BackOffice } from '../../../core/back-office/back-office';
import type { EndpointKey } from '../../../core/back-office/endpoints';
import { getter, setter } from '../../change-dialog/change-calls';

@Service()
export class StatusChangeService {
  readonly getEmployeeStatusChangeData = getter('clientEmployeeGetStatusChange');
  readonly setEmployeeStatusChangeData = setter('clientEmployeeSetStatusChange');
}

@Service()
export class TerminationService {
  readonly getEmployeeTerminationData = getter('clientEmployeeGetTermination');
  readonly setEmployeeTerminationData = setter('clientEmployeeSetTermination');
}

@Service()
export class SupervisorChangeService {
  readonly getEmployeeSupervisorChangeData = getter('clientEmployeeGetSupervisorChange');
  readonly setEmployeeSupervisorChangeData = setter('clientEmployeeSetSupervisorChange');
}

@Service()
export class ClientEmployeeHrEventAssignmentService {
  readonly getEmployeeHrEventAssignmentData = getter('clientEmployeeEventsAssignment');
  readonly setEmployeeHrEventsData = setter('clientEmployeeSetEventsAssignment');
  readonly deleteEmployeeHrEventsData = setter('clientEmployeeDeleteEventsAssignment');
}

@Service()
export class ClientEmployeeHrPropertyAssignmentService {
  readonly getEmployeeHrPropertyAssignmentData = getter('clientEmployeePropertyAssignment');
  readonly setEmployeeHrPropertyData = setter('clientEmployeeSetPropertyAssignment');
  /**
   * Built with setter like the save, because a deletion also sends a request object: the
   * employee's keys, the checksum and the index of the line.
   */
  readonly deleteEmployeeHrPropertyData = setter('clientEmployeeDeletePropertyAssignment');
}

@Service()
export class ClientEmployeeSkillCodeAssignmentService {
  readonly getEmployeeSkillData = getter('clientEmployeeSkillCodeData');
  readonly setEmployeeSkillData = setter('clientEmployeeSetSkillCodeData');
  readonly deleteEmployeeSkillData = setter('clientEmployeeDeleteSkillCodeData');
}

@Service()
export class ClientEmployeePTOEnrollmentService {
  private readonly backOffice = inject(BackOffice);

  /**
   * Reply is only a compile-time claim by the caller; nothing here checks the answer against it.
   * Note the order: request comes first here, the key first in envelope.
   */
  makeServiceCall<Reply>(request: object, key: EndpointKey) {
    return this.backOffice.envelope<Reply>(key, request);
  }
}
