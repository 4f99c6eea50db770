/*
 * Gives each code table a service with one function that reads the table and one that sends a row.
 * Both are made from an endpoint key by getter and setter. They are closures over the injected
 * BackOffice and don't use this, so a kind can take them off the service and pass them on as plain
 * values.
 */
import { inject, Service } from '@angular/core';
import type { Observable } from 'rxjs';
import { BackOffice, type Envelope } from '../../core/back-office/back-office';
import type { EndpointKey } from '../../core/back-office/endpoints';
import type { CodeRecord } from './code-kinds';

/** Each call names its list, and its own fields after it: `divisionCode`. */
export type CodesReply = Envelope<Record<string, CodeRow[]>>;

/**
 * The three common names are allowed only with something before them, as in divisionCode or
 * eventDescription.
 */
type CodeRow = Omit<CodeRecord, 'code' | 'description' | 'obsolete'> & {
  [own: `${string}Code` | `${string}Description`]: string;
  [own: `${string}Obsolete`]: boolean;
};

/**
 * Injects at once, so it has to be called while a service is being created, as the field
 * initializers below do.
 */
function getter(key: EndpointKey) {
  const backOffice = inject(BackOffice);
  return (): Observable<CodesReply> => backOffice.envelope(key);
}

/**
 * Any object is accepted as a row, so the compiler doesn't check the names that a kind sends.
 */
function setter(key: EndpointKey) {
  const backOffice = inject(BackOffice);
  return (row: object) => backOffice.envelope(key, row);
}

@Service()
export class ClientSetupDivisionService {
  readonly getDivisionsData = getter('clientSetupGetDivision');
  readonly setDivisionsData = setter('clientSetupSetDivision');
}

@Service()
export class DepartmentService {
  readonly getDepartmentsData = getter('clientSetupGetDepartments');
  readonly setDepartmentsData = setter('clientSetupSetDepartments');
}

@Service()
export class ProjectService {
  readonly getProjectsData = getter('clientSetupGetProjects');
  readonly setProjectsData = setter('clientSetupSetProjects');
}

@Service()
export class ClientSetupEventsService {
  readonly getEventsData = getter('clientSetupGetEvents');
  readonly setEventsData = setter('clientSetupSetEvents');
}

@Service()
export class SkillService {
  readonly getSkillMaintenanceData = getter('clientSetupGetSkillMaintenance');
  readonly setSkillMaintenanceData = setter('clientSetupSetSkillMaintenance');
}

@Service()
export class PropertyService {
  readonly getPropertyData = getter('clientSetupGetProperty');
  readonly setPropertyData = setter('clientSetupSetProperty');
}
