import { clientEnvelope } from '../client-users.ts';
import { describe } from '../codes.ts';
import { annualPay } from '../ledger/pay-periods.ts';
import { employeeStatuses, employeeTypes, payMethods } from '../lookups/codes.ts';
import type { Compensation, Employment } from '../model.ts';
import { envelope, type Operations } from '../operation.ts';
import { change, checksum, checkUnchanged } from '../records.ts';
import { changeEmployee } from './change-log.ts';
import { employeeOf, fullName, rateText } from './find.ts';

interface EmploymentChange {
  employeeId: string;
  clientId: string;
  employmentDetailsSection: Partial<Employment>[];
  additionalCompensationDetailsSection: {
    PayMethodCode: Compensation['payMethodCode'];
    currentEmployeeDetailsChecksum: string;
    currentEmployeeCompensationChecksum: string;
  }[];
}

export const employmentOperations: Operations = {
  clientEmployeeEmployment: envelope<{ employeeId: string; clientId: string }>((call) => {
    const employee = employeeOf(call);
    const { employment, compensation } = employee;
    const client = call.world.client(employee.clientId);
    const job = client.jobs.find((job) => job.code === employment.jobCode);
    const supervisor = call.world.employees.find(
      ({ clientId, employeeId }) =>
        clientId === employee.clientId && employeeId === employment.supervisorId,
    );
    const payMethodDescription = describe(payMethods, compensation.payMethodCode);
    return {
      employmentDetailsSection: [
        {
          titleDescription: job?.description,
          titleCodeDate: employment.jobDate,
          employmentStatus: describe(employeeStatuses, employment.statusCode),
          employmentStatusDate: employment.statusDate,
          employmentType: describe(employeeTypes, employment.typeCode),
          typeDate: employment.typeDate,
          benefitGroupCode: employment.benefitGroupCode,
          benefitThruDate: '',
          workShift: describe(client.shifts, employment.shiftCode),
          unionCode: '',
          employeeNumber: employment.employeeNumber,
          payGroupDescription: `${describe(client.payGroups, compensation.payGroup)} - ${payMethodDescription}`,
          workersCompClass: job?.workersCompClass,
          clockNumber: employment.clockNumber,
          employerName: client.legalName,
          projectCode: employment.projectCode,
          clientName: client.dbaName,
          homeDepartmentDescription: describe(client.departments, employment.departmentCode),
          homeDivisionDescription: describe(client.divisions, employment.divisionCode),
          homeLocationDescription: describe(client.worksites, employment.worksiteCode),
          peoStartDate: employment.originalHireDate,
          clientStartDate: employment.lastHireDate,
          empSupervisorName: supervisor ? fullName(supervisor) : '',
          rehireOkay: employment.rehireOkay,
          benefitGroupsEditable: employment.statusCode !== 'TM',
          rehireOkayEditable: employment.statusCode === 'TM',
        },
      ],
      compensationDetailsSection: [
        {
          currentPayRate: rateText(compensation.payRate),
          payPeriod: describe(client.payGroups, compensation.payGroup),
          currentAnnualizedPay: annualPay(compensation).toFixed(2),
          standardHours: String(compensation.standardHours),
          defaultTsHours: String(compensation.timeSheetHours),
          lastHireDate: employment.lastHireDate,
          originalHireDate: employment.originalHireDate,
          seniorityDate: employment.originalHireDate,
          peoStartDate: employment.originalHireDate,
          lastPerformanceReviewDate: compensation.lastReviewDate,
          reasonTerminatedDescription: employment.terminationReason,
          autoAcceptTS: 'NO',
          dailyTimeSheets: 'NO',
        },
      ],
      additionalCompensationDetailsSection: [
        {
          currentEmployeeDetailsChecksum: checksum(employment),
          currentEmployeeCompensationChecksum: checksum(compensation),
          currentPayMethodCode: compensation.payMethodCode,
          currentPayMethodDescription: payMethodDescription,
          flsaExempt: compensation.payMethodCode === 'S',
        },
      ],
      availablePayMethods: payMethods.map(({ code, description }) => ({
        payMethodCode: code,
        payMethodDescription: description,
      })),
    };
  }),

  clientEmployeeEmploymentUpdate: clientEnvelope<EmploymentChange>((call) => {
    const employee = employeeOf(call);
    const { employment, compensation } = employee;
    const [sent] = call.input.employmentDetailsSection;
    const [more] = call.input.additionalCompensationDetailsSection;
    checkUnchanged(employment, more.currentEmployeeDetailsChecksum);
    changeEmployee(call, employee, () => {
      change(compensation, {
        payMethodCode: more.PayMethodCode,
        recordChecksum: more.currentEmployeeCompensationChecksum,
      });
      change(employment, { ...sent, recordChecksum: more.currentEmployeeDetailsChecksum });
    });
    return { recordUpdateStatus: ['The employment details have been saved.'] };
  }),
};
