import { clientEnvelope } from '../client-users.ts';
import { onOffer } from '../codes.ts';
import { Refusal, type Operations } from '../operation.ts';
import { change, checksum, checkUnchanged } from '../records.ts';
import { changeEmployee } from './change-log.ts';
import { employeeOf, type Named } from './find.ts';

interface SentAllocations extends Named {
  employeeCompanyHomeAllocations: {
    locationCode: string;
    divisionCode: string;
    departmentCode: string;
    projectCode: string;
    recordChecksum: string;
  };
  employeeWorkShiftAllocation: { workShiftCode: string; recordChecksum: string };
}

export const allocationOperations: Operations = {
  clientEmployeeGetAllocations: clientEnvelope<Named>((call) => {
    const { clientId, employment } = employeeOf(call);
    const { worksites, divisions, departments, projects, shifts } = call.world.client(clientId);
    const recordChecksum = checksum(employment);
    return {
      availableCompanyLocations: worksites.map(({ code, description }) => ({
        locationCode: code,
        locationDescription: description,
      })),
      availableCompanyDivisions: onOffer(divisions, employment.divisionCode).map(
        ({ code, description }) => ({
          divisionCode: code,
          divisionDescription: description,
        }),
      ),
      availableCompanyDepartments: onOffer(departments, employment.departmentCode).map(
        ({ code, description }) => ({
          departmentCode: code,
          departmentDescription: description,
        }),
      ),
      availableCompanyProjects: onOffer(projects, employment.projectCode).map(
        ({ code, description }) => ({
          projectCode: code,
          projectDescription: description,
        }),
      ),
      availableCompanyWorkShifts: shifts.map(({ code, description }) => ({
        workShiftCode: code,
        workShiftDescription: description,
      })),
      employeeCompanyHomeAllocations: [
        {
          locationCode: employment.worksiteCode,
          divisionCode: employment.divisionCode,
          departmentCode: employment.departmentCode,
          projectCode: employment.projectCode,
          recordChecksum,
        },
      ],
      employeeWorkShiftAllocation: [{ workShiftCode: employment.shiftCode, recordChecksum }],
      companyAllocationRequirements: [
        {
          locationRequired: true,
          divisionRequired: false,
          departmentRequired: true,
          projectRequired: false,
          workShiftRequired: false,
        },
      ],
    };
  }),

  clientEmployeeSetAllocations: clientEnvelope<SentAllocations>((call) => {
    const employee = employeeOf(call);
    const { employeeCompanyHomeAllocations: home, employeeWorkShiftAllocation: shift } = call.input;
    const { divisionCode, departmentCode, projectCode, recordChecksum } = home;
    if (!home.locationCode || !departmentCode) {
      throw new Refusal('Please choose the location and the department.');
    }
    checkUnchanged(employee.employment, shift.recordChecksum);
    changeEmployee(call, employee, () =>
      change(employee.employment, {
        worksiteCode: home.locationCode,
        divisionCode,
        departmentCode,
        projectCode,
        shiftCode: shift.workShiftCode,
        recordChecksum,
      }),
    );
    return { recordUpdateStatus: ['The allocations have been saved.'] };
  }),
};
