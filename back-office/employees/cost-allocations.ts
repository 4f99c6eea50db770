import { clientEnvelope } from '../client-users.ts';
import { describe, onOffer } from '../codes.ts';
import type { Client, Code, Employee } from '../model.ts';
import { Refusal, type Operations } from '../operation.ts';
import { change, checksum } from '../records.ts';
import { keepEach, type World } from '../world.ts';
import { changeEmployee } from './change-log.ts';
import { employeeOf, type Named } from './find.ts';

interface Allocation {
  locationCode: string;
  divisionCode: string;
  departmentCode: string;
  projectCode: string;
  jobCode: string;
  allocationPercentage: number;
}

/** Half of the people cost the place where they work; nothing is said about the others. */
const costAllocations = keepEach((world: World, { employeeId, employment }: Employee) => {
  const home: Allocation = {
    locationCode: employment.worksiteCode,
    divisionCode: employment.divisionCode,
    departmentCode: employment.departmentCode,
    projectCode: '',
    jobCode: employment.jobCode,
    allocationPercentage: 100,
  };
  return { costAllocations: world.dice(employeeId, 'cost allocations').chance(0.5) ? [home] : [] };
});

export const costAllocationOperations: Operations = {
  clientEmployeeGetCostAllocations: clientEnvelope<Named>((call) => {
    const employee = employeeOf(call);
    const client = call.world.client(employee.clientId);
    const stored = costAllocations(call.world, employee);
    return {
      availableCompanyLocations: offered(client.worksites, 'location'),
      availableCompanyDivisions: offered(client.divisions, 'division'),
      availableCompanyDepartments: offered(client.departments, 'department'),
      availableCompanyProjects: offered(client.projects, 'project'),
      availableCompanyJobCodes: offered(client.jobs, 'job'),
      employeeCostAllocations: [
        {
          allocationLineItems: stored.costAllocations.map((line, index) => ({
            lineItemsIndex: String(index + 1),
            ...line,
            ...descriptions(client, line),
          })),
          recordChecksum: checksum(stored),
        },
      ],
    };
  }),

  clientEmployeeSetCostAllocations: clientEnvelope<
    Named & { recordChecksum: string; allocationLineItems: Partial<Allocation>[] }
  >((call) => {
    const { allocationLineItems, recordChecksum } = call.input;
    const employee = employeeOf(call);
    const lines = allocationLineItems.map((line) => ({
      locationCode: line.locationCode ?? '',
      divisionCode: line.divisionCode ?? '',
      departmentCode: line.departmentCode ?? '',
      projectCode: line.projectCode ?? '',
      jobCode: line.jobCode ?? '',
      allocationPercentage: Number(line.allocationPercentage),
    }));
    const total = lines.reduce((sum, line) => sum + line.allocationPercentage, 0);
    if (lines.length && !(Math.abs(total - 100) < 1e-8)) {
      throw new Refusal('The percentages must add up to 100.');
    }
    const stored = costAllocations(call.world, employee);
    const write = () => change(stored, { costAllocations: lines, recordChecksum });
    changeEmployee(call, employee, write, { kept: stored });
    return { recordUpdateStatus: ['The cost allocation defaults have been saved.'] };
  }),
};

function offered(entries: Code[], name: string) {
  return onOffer(entries).map(({ code, description }) => ({
    [`${name}Code`]: code,
    [`${name}Description`]: description,
  }));
}

function descriptions(client: Client, line: Allocation) {
  return {
    locationDescription: describe(client.worksites, line.locationCode),
    divisionDescription: describe(client.divisions, line.divisionCode),
    departmentDescription: describe(client.departments, line.departmentCode),
    projectDescription: describe(client.projects, line.projectCode),
    jobDescription: describe(client.jobs, line.jobCode),
  };
}
