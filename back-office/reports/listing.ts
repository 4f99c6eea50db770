/*
 * Lists employees with their contact data, and shows the full record of a single one. The listing
 * goes client by client through peopleOf and keeps the statuses asked for, while the detail report
 * finds its employee with employeeOf. Both flatten nested records into rows of text and turn some
 * codes into descriptions with the tables of the client concerned. Fields for which no value is
 * read are sent as empty strings, so the shape of a row stays the same.
 */
import { describe } from '../codes.ts';
import { readDay, yearsBetween } from '../dates.ts';
import {
  employeeOf,
  fullName,
  maskedSsn,
  peopleOf,
  visibleClients,
  type Named,
} from '../employees/find.ts';
import { employeeStatuses, employeeTypes, filingStatuses, payMethods } from '../lookups/codes.ts';
import type { Operations } from '../operation.ts';
import { report } from './report.ts';

/** The Employee Listing, and the record behind each of its names. */
export const listingReports: Operations = {
  clientReportsGetEmployeeListingReport: report<{
    /**
     * Statuses are compared one by one and no word stands for all of them, so an empty list
     * returns nobody.
     */
    statusArr: { status: string }[];
    /**
     * When set, the listing covers the clients visible to the session instead of only the current
     * one.
     */
    clientJoin?: boolean;
  }>('employeesList', ({ input, world, session, client }) =>
    (input.clientJoin ? visibleClients(world, session) : [client]).flatMap((client) =>
      peopleOf(world, client)
        .filter(({ employment }) =>
          input.statusArr.some(({ status }) => status === employment.statusCode),
        )
        .map((employee) => {
          const { employment, homeAddress, personal } = employee;
          // Job codes are described with the table of the client being walked, because the inner
          // client hides the outer one. The second address line falls back to the unit number,
          // also when it is an empty string, which is why the operator is || and not ??.
          return {
            clientId: client.clientId,
            employeeId: employee.employeeId,
            employeeName: fullName(employee),
            employeeAddress: homeAddress.address1,
            employeeAddress2: homeAddress.address2 || homeAddress.unitNumber,
            employeeCity: homeAddress.city,
            employeeState: homeAddress.stateCode,
            employeeZip: homeAddress.zip,
            employeeTelephone: personal.phone1,
            statusCode: employment.statusCode,
            alternateTelephone: personal.phone2,
            employeeEmail: personal.email,
            homeDivision: employment.divisionCode,
            homeLocation: employment.worksiteCode,
            employeeType: describe(employeeTypes, employment.typeCode),
            jobType: describe(client.jobs, employment.jobCode),
            workPhone: '',
            workEmail: personal.workEmail,
          };
        }),
    ),
  ),

  clientReportsGetEmpViewListingReport: report<Named>('employeeDetail', (call) => {
    // The employee is settled first, since everything below hangs on that record.
    const employee = employeeOf(call);
    const { employment, compensation, emergencyContact, homeAddress, personal, tax } = employee;
    // Taken from the employee and not from the call, so that job, shift, pay group and benefit
    // group codes are read against the tables they belong to.
    const client = call.world.client(employee.clientId);
    const { federal } = tax;
    // One record, still wrapped in a list like the rows of the other reports. originalHireDate
    // fills three fields: seniority, original hire and PEO start. Age is counted up to
    // world.today, so it follows the date of the world and not the clock of the machine. Numbers
    // are turned into text, which makes zero exemptions "0" and not an empty field. Division,
    // department, location and project stay codes, whereas job, shift, status and pay method are
    // described. A job code missing from the client's table leaves wcClassCode empty.
    return [
      {
        employeeFirstName: personal.firstName,
        employeeLastName: personal.lastName,
        employeeId: employee.employeeId,
        employeeHomeTelephone: personal.phone1,
        employeeAddress1: homeAddress.address1,
        employeeAddress2: homeAddress.address2 || homeAddress.unitNumber,
        employeeCity: homeAddress.city,
        employeeCounty: '',
        employeeState: homeAddress.stateCode,
        employeeZip: homeAddress.zip,
        geoCode: '',
        employeeEmail: personal.email,
        workEmail: personal.workEmail,
        lastHireDate: employment.lastHireDate,
        seniorityDate: employment.originalHireDate,
        lastPerformanceReviewDate: compensation.lastReviewDate,
        leaveReturnDate: '',
        originalHireDate: employment.originalHireDate,
        peoStartDate: employment.originalHireDate,
        reasonTerminated: employment.terminationReason,
        w4FiledYear: federal.w4FiledYear,
        nickName: personal.nickName,
        birthDate: personal.birthDate,
        age: String(yearsBetween(readDay(personal.birthDate), call.world.today)),
        gender: personal.gender,
        racialCode: personal.ethnicity,
        employeeSSN: maskedSsn(employee),
        federalFilingStatus: describe(filingStatuses, federal.filingStatusCode),
        federalExemptions: String(federal.exemptions),
        federalOverrideType: '',
        federalOverrideAmount: '',
        eicStatus: '',
        federalW4MultiJob: federal.multiJob ? 'YES' : 'NO',
        federalW4Dependants: String(federal.dependants),
        federalW4OtherIncome: String(federal.otherIncome),
        federalW4Deductions: String(federal.deductions),
        jobTitle: describe(client.jobs, employment.jobCode),
        jobCode: employment.jobCode,
        jobDate: employment.jobDate,
        status: describe(employeeStatuses, employment.statusCode),
        statusDate: employment.statusDate,
        employeeType: describe(employeeTypes, employment.typeCode),
        employeeTypeDate: employment.typeDate,
        employeeNumber: employment.employeeNumber,
        project: employment.projectCode,
        homeDivision: employment.divisionCode,
        homeDepartment: employment.departmentCode,
        homeLocation: employment.worksiteCode,
        workShift: describe(client.shifts, employment.shiftCode),
        payGroup: describe(client.payGroups, compensation.payGroup),
        payMethod: describe(payMethods, compensation.payMethodCode),
        benefitGroup: describe(client.benefitGroups, employment.benefitGroupCode),
        wcClassCode:
          client.jobs.find(({ code }) => code === employment.jobCode)?.workersCompClass ?? '',
        benefitThroughDate: '',
        emergencyName: emergencyContact.name,
        emergencyPhone: emergencyContact.phone,
        emergencyRelation: emergencyContact.relationship,
      },
    ];
  }),
};
