import { describe } from '../codes.ts';
import { employeeStatuses, employeeTypes } from '../lookups/codes.ts';
import type { Employee } from '../model.ts';
import { envelope, type Operations } from '../operation.ts';
import type { World } from '../world.ts';
import { fullName, visibleClients } from './find.ts';

export const employeeSearchOperations: Operations = {
  clientEmployeeLstSearch: envelope<{
    filterClientId?: string;
    filterEmployeeId?: string;
    filterEmployeeStatus?: string;
  }>(({ input, world, session }) => {
    const clientIds = visibleClients(world, session)
      .map((client) => client.clientId)
      .filter((clientId) => !input.filterClientId || clientId === input.filterClientId);
    const status = input.filterEmployeeStatus || 'A';
    const found = world.employees.filter(
      ({ clientId, employeeId, employment }) =>
        clientIds.includes(clientId) &&
        (!input.filterEmployeeId || employeeId === input.filterEmployeeId) &&
        (status === 'ALL' || employment.statusCode === status),
    );
    return {
      employeesList: found.map((employee) => searchRow(world, employee)).sort(byName),
      availableEmployeeStatus: [
        { statusCode: 'ALL', statusDescription: 'All' },
        ...employeeStatuses.map(({ code, description }) => ({
          statusCode: code,
          statusDescription: description,
        })),
      ],
    };
  }),

  clientEmployeeGetSupervisorDetails: envelope<{
    clientId?: string;
    filterEmployeeStatus?: string;
  }>(({ input, world, session, client }) => {
    const visible = visibleClients(world, session).map(({ clientId }) => clientId);
    const clientId = input.clientId || client.clientId;
    return {
      availableEmployees: world.employees
        .filter(
          (employee) =>
            employee.clientId === clientId &&
            visible.includes(clientId) &&
            (!input.filterEmployeeStatus ||
              (input.filterEmployeeStatus === 'W2'
                ? worksIn(world.today.getFullYear(), employee)
                : employee.employment.statusCode === input.filterEmployeeStatus)),
        )
        .map((employee) => ({
          employeeId: employee.employeeId,
          employeeName: fullName(employee),
          employeeFirstName: employee.personal.firstName,
          employeeLastName: employee.personal.lastName,
          jobTitleDescription: describe(world.client(clientId).jobs, employee.employment.jobCode),
        }))
        .sort((a, b) => a.employeeName.localeCompare(b.employeeName)),
    };
  }),
};

/** Whoever does will get a W-2. */
function worksIn(year: number, { employment }: Employee): boolean {
  return employment.statusCode !== 'TM' || employment.statusDate.endsWith(`${year}`);
}

function searchRow(world: World, employee: Employee) {
  const { clientId, employeeId, personal, employment } = employee;
  const client = world.client(clientId);
  return {
    employeeId,
    // Here it is a number, as in some other replies.
    clientId: Number(clientId),
    birthDate: personal.birthDate,
    firstName: personal.firstName,
    lastName: personal.lastName,
    sortName: fullName(employee).toUpperCase(),
    homeDepartment: employment.departmentCode,
    homeDepartmentDescription: describe(client.departments, employment.departmentCode),
    homeDivision: employment.divisionCode,
    homeDivisionDescription: describe(client.divisions, employment.divisionCode),
    homeLocation: employment.worksiteCode,
    homeLocationDescription: describe(client.worksites, employment.worksiteCode),
    statusCode: employment.statusCode,
    statusDescription: describe(employeeStatuses, employment.statusCode),
    titleCode: employment.jobCode,
    titleDescription: describe(client.jobs, employment.jobCode),
    typeCode: employment.typeCode,
    typeDescription: describe(employeeTypes, employment.typeCode),
  };
}

function byName(a: { sortName: string }, b: { sortName: string }): number {
  return a.sortName.localeCompare(b.sortName);
}
