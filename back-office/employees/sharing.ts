import { clientEnvelope } from '../client-users.ts';
import { codes, describe, onOffer } from '../codes.ts';
import { garnishmentsOf } from '../ledger/garnishments.ts';
import { deferrals, retirementLoans } from '../ledger/retirement.ts';
import { timeOffEnrollments } from '../ledger/time-off.ts';
import { employeeStatuses, employeeTypes, payMethods } from '../lookups/codes.ts';
import type { Client, Code, Compensation, Employee } from '../model.ts';
import { Refusal, type Call, type Operations } from '../operation.ts';
import { makeOrRequest } from '../tasks/requests.ts';
import type { World } from '../world.ts';
import { benefitsOf } from './benefits.ts';
import { asPlanned, changeRecord } from './change-log.ts';
import { activeAt, employeeOf, fullName, type Named, rateText, visibleClients } from './find.ts';
import { hourlyPay } from './pay-rate.ts';

/** What the portal sends of the employment at the second company: texts, "" for what was left out. */
interface ShareChange extends Named {
  employeeTransferFlag: boolean;
  employeeSecondCompanyDetails: Record<
    | 'toClientId'
    | 'toEmployeeLastHireDate'
    | 'toEmployeeType'
    | 'toEmployeeNumber'
    | 'toEmployeeClockNumber'
    | 'toEmployeeSupervisor',
    string
  >[];
  employmentSecondCompanyDetails: Record<string, string>[];
  deductionsSecondCompanyDetails: { toBenefitGroup: string }[];
}

/** What a company asks for beside the job, the location and the pay. */
const askedFor: Record<string, string[]> = {
  '1001': ['Department'],
  '1002': ['Division'],
  '1003': ['Department', 'Project', 'Union'],
};
const unions: Record<string, Code[]> = { '1003': codes('HAUL Haulage Workers Union') };
/** Each with a list, and a flag that tells whether the company asks for it. */
const kinds = ['Department', 'Division', 'Job', 'Location', 'Project', 'Union'];

export const sharingOperations: Operations = {
  clientGetEmployeeShareDetail: clientEnvelope<Named & { toClientId?: string }>((call) => {
    const { world, input } = call;
    const employee = employeeOf(call);
    if (employee.employment.statusCode === 'TM') {
      throw new Refusal('This employee has left the company.');
    }
    const companies = otherCompanies(call, employee);
    if (!companies.length) {
      return { responseInfo: 'There is no joined company where this employee could work.' };
    }
    return {
      availableClientJoins: companies.map(({ clientId, dbaName }) => ({
        clientJoinClientId: clientId,
        clientJoinClientName: dbaName,
      })),
      availableEmployeeTypes: employeeTypes.map(({ code, description }) => ({
        employeeTypeCode: code,
        employeeTypeDescription: description,
      })),
      ...today(world, employee),
      ...(input.toClientId && offered(world, companyOf(companies, input.toClientId))),
    };
  }),

  clientUpdEmployeeShareDetail: clientEnvelope<ShareChange>((call) => {
    const { world, input } = call;
    const employee = employeeOf(call);
    const { toClientId, toEmployeeLastHireDate } = input.employeeSecondCompanyDetails[0];
    const from = world.client(employee.clientId);
    const to = companyOf(otherCompanies(call, employee), toClientId);
    if (from.fein !== to.fein) {
      return {
        supportCaseReport: [{ supportCaseFlag: true }],
        errorMessage: [`Invalid Request. ${to.legalName} is another employer: ${to.fein}.`],
      };
    }
    const [work] = input.employmentSecondCompanyDetails;
    const isComplete = requiredBy(to).every((name) => work[name]);
    if (!isComplete || !(Number(work['toStandardHours']) > 0) || !toEmployeeLastHireDate) {
      throw new Refusal(`${to.dbaName} needs more details of the employment.`);
    }
    // The portal sends today's pay, whatever the day of the change.
    const { payRate } = asPlanned(world, employee, new Date(9999, 0)).compensation;
    const today = employee.compensation.payRate;
    const isKept = Number(work['toPayRate']) === Number(rateText(today));
    const notAlong =
      isKept && payRate !== today
        ? [
            `The planned pay rate of ${rateText(payRate)} does not go along: please enter it at ${to.dbaName}.`,
          ]
        : [];
    if (!input.employeeTransferFlag) {
      employ(call, employee, to);
      return { recordUpdateStatus: [`The employee works for ${to.dbaName} too.`, ...notAlong] };
    }
    const about = { effectiveDate: toEmployeeLastHireDate, reason: `Transfer to ${to.dbaName}` };
    const details = { transferClientName: to.dbaName, effectiveDate: about.effectiveDate };
    const made = makeOrRequest(call, employee, 'TE', details, () => {
      // A raise may have come while it waited for approval.
      if (isKept) work['toPayRate'] = rateText(employee.compensation.payRate);
      employ(call, employee, to);
      const left = {
        statusCode: 'TM',
        statusDate: about.effectiveDate,
        terminationReason: about.reason,
      };
      changeRecord(call, employee, employee.employment, left, about);
    });
    return { recordUpdateStatus: [made.replace('termination', 'transfer'), ...notAlong] };
  }),
};

/** Where the user may send the employee: to the joined companies that don't employ them yet. */
function otherCompanies({ world, session }: Call<unknown>, { employeeId }: Employee): Client[] {
  return visibleClients(world, session).filter(
    (client) => !activeAt(world, client).some((other) => other.employeeId === employeeId),
  );
}

function companyOf(companies: Client[], clientId: string): Client {
  const company = companies.find((company) => company.clientId === clientId);
  if (!company) throw new Refusal('The employee can only work for another joined company.');
  return company;
}

function today(world: World, employee: Employee) {
  const { clientId, employment, compensation } = employee;
  const client = world.client(clientId);
  const supervisor = world.employees.find(
    (other) => other.clientId === clientId && other.employeeId === employment.supervisorId,
  );
  const worksite = client.worksites.find(({ code }) => code === employment.worksiteCode);
  return {
    employeeCurrentDetails: [
      {
        clientId,
        clientName: client.dbaName,
        employeeLastHireDate: employment.lastHireDate,
        employeeStatus: employment.statusCode,
        employeeStatusDescription: describe(employeeStatuses, employment.statusCode),
        employeeType: employment.typeCode,
        employeeTypeDescription: describe(employeeTypes, employment.typeCode),
        employeeNumber: employment.employeeNumber,
        employeeClockNumber: employment.clockNumber,
        employeeSupervisor: employment.supervisorId,
        employeeSupervisorName: supervisor ? fullName(supervisor) : '',
      },
    ],
    employmentCurrentDetails: [
      {
        jobCode: employment.jobCode,
        jobDescription: describe(client.jobs, employment.jobCode),
        locationCode: employment.worksiteCode,
        locationDescription: worksite?.description ?? '',
        locationWorkState: worksite?.stateCode ?? '',
        departmentCode: employment.departmentCode,
        departmentDescription: describe(client.departments, employment.departmentCode),
        divisionCode: employment.divisionCode,
        divisionDescription: describe(client.divisions, employment.divisionCode),
        projectCode: employment.projectCode,
        projectDescription: describe(client.projects, employment.projectCode),
        unionCode: '',
        unionDescription: '',
        payGroup: compensation.payGroup,
        payGroupDescription: describe(client.payGroups, compensation.payGroup),
        payPeriod: compensation.payGroup[0],
        payPeriodDescription: describe(client.payGroups, compensation.payGroup),
        payMethod: compensation.payMethodCode,
        payMethodDescription: describe(payMethods, compensation.payMethodCode),
        standardHours: String(compensation.standardHours),
        payRate: rateText(compensation.payRate),
        payRateUnitOfMeasure: 'Hour',
      },
    ],
    deductionsCurrentDetails: [
      {
        benefitGroup: employment.benefitGroupCode,
        benefitGroupDescription: describe(client.benefitGroups, employment.benefitGroupCode),
        benefitsFlag: benefitsOf(world, employee).length > 0,
        garnishmentsFlag: garnishmentsOf(world, employee).length > 0,
        retirementPlanFlag:
          deferrals(world, employee).length + retirementLoans(world, employee).length > 0,
        ptoFlag: timeOffEnrollments(world, employee).length > 0,
      },
    ],
  };
}

/** What a company has to choose from, and what it asks for. */
function offered(world: World, client: Client) {
  const people = activeAt(world, client);
  const leaders = new Set(people.map(({ employment }) => employment.supervisorId));
  const asked = requiredBy(client);
  return {
    employmentSecondCompanyDetails: [
      Object.fromEntries([
        ...kinds.map((kind) => [`to${kind}CodeRequired`, asked.includes(`to${kind}Code`)]),
        ['toPayGroupRequired', true],
      ]),
    ],
    deductionsSecondCompanyDetails: [
      {
        toBenefitGroup: '',
        toBenefitGroupDescription: '',
        toBenefitsFlag: false,
        toGarnishmentsFlag: false,
        toRetirementPlanFlag: false,
        toPtoFlag: false,
      },
    ],
    availableSupervisors: people
      .filter(({ employeeId }) => leaders.has(employeeId))
      .map(({ employeeId, personal, employment }) => ({
        supervisor: employeeId,
        supervisorFirstName: personal.firstName,
        supervisorLastName: personal.lastName,
        supervisorTitleCode: employment.jobCode,
        supervisorTitleDescription: describe(client.jobs, employment.jobCode),
      })),
    availableCompanyJobCodes: onOffer(client.jobs).map(({ code, description }) => ({
      jobCode: code,
      jobCodeDescription: description,
    })),
    availableCompanyLocations: client.worksites.map(({ code, description, stateCode }) => ({
      locationCode: code,
      locationDescription: description,
      locationWorkState: stateCode,
    })),
    availableCompanyDepartments: listed('department', onOffer(client.departments)),
    availableCompanyDivisions: listed('division', onOffer(client.divisions)),
    availableCompanyProjects: listed('project', onOffer(client.projects)),
    availableCompanyUnionCodes: listed('union', unions[client.clientId] ?? []),
    availableCompanyPayGroups: client.payGroups.map(({ code, description }) => ({
      payGroup: code,
      payGroupDescription: description,
    })),
    availablePayMethods: payMethods.map(({ code, description }) => ({
      employeePayMethod: code,
      employeePayMethodDescription: description,
    })),
    availableBenefitGroups: client.benefitGroups.map(({ code, description }) => ({
      benefitGroup: code,
      benefitGroupDescription: description,
    })),
  };
}

function listed(kind: string, list: Code[]) {
  return list.map(({ code, description }) => ({
    [`${kind}Code`]: code,
    [`${kind}Description`]: description,
  }));
}

function requiredBy({ clientId }: Client): string[] {
  const pay = ['toPayGroup', 'toPayMethod', 'toPayRate', 'toPayRateUnitOfMeasure'];
  const asked = ['Job', 'Location', ...(askedFor[clientId] ?? [])];
  return [...asked.map((kind) => `to${kind}Code`), ...pay, 'toStandardHours'];
}

/** Gives the employee a second employment, or the one back that they had there before. */
function employ({ world, input }: Call<ShareChange>, employee: Employee, { clientId }: Client) {
  const [details] = input.employeeSecondCompanyDetails;
  const [work] = input.employmentSecondCompanyDetails;
  const day = details.toEmployeeLastHireDate;
  const payGroup = work['toPayGroup'];
  const standardHours = Number(work['toStandardHours']);
  const [per] = work['toPayRateUnitOfMeasure'];
  const former = world.employees.find(
    (other) => other.clientId === clientId && other.employeeId === employee.employeeId,
  );
  const { pendingJob, ...person } = structuredClone(employee);
  const employed: Employee = Object.assign(former ?? {}, {
    ...person,
    clientId,
    employment: {
      ...person.employment,
      statusCode: 'A',
      statusDate: day,
      typeCode: details.toEmployeeType,
      typeDate: day,
      jobCode: work['toJobCode'],
      jobDate: day,
      divisionCode: work['toDivisionCode'],
      departmentCode: work['toDepartmentCode'],
      worksiteCode: work['toLocationCode'],
      projectCode: work['toProjectCode'],
      supervisorId: details.toEmployeeSupervisor,
      originalHireDate: former?.employment.originalHireDate ?? day,
      lastHireDate: day,
      benefitGroupCode: input.deductionsSecondCompanyDetails[0].toBenefitGroup,
      employeeNumber: details.toEmployeeNumber,
      clockNumber: details.toEmployeeClockNumber,
    },
    compensation: {
      ...person.compensation,
      payMethodCode: work['toPayMethod'] as Compensation['payMethodCode'],
      payRate: hourlyPay(work['toPayRate'], per, { standardHours, payGroup }),
      standardHours,
      timeSheetHours: standardHours,
      payGroup,
    },
  });
  if (!former) world.employees.push(employed);
}
