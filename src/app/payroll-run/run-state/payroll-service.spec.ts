import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import type { EndpointKey } from '../../core/back-office/endpoints';
import { AuthService } from '../../core/session/auth-service';
import { endpointUrl } from '../../core/settings';
import { batchesFrom, type OpenBatchRow } from './batches';
import type { ManualCheckReport } from './manual-check';
import { PayrollService } from './payroll-service';
import type { RosterReply } from './payroll-requests';
import type { PayCodeColumn, RosterProfile } from './timesheet';

/** A fresh page; what session storage holds stays. */
function start(navigation: 'navigate' | 'reload' = 'navigate') {
  TestBed.resetTestingModule();
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting()],
  });
  vi.spyOn(performance, 'getEntriesByType').mockReturnValue([
    { type: navigation },
  ] as unknown as PerformanceEntryList);
  return TestBed.inject(PayrollService);
}

function answer(key: EndpointKey, responseBody: object) {
  const request = TestBed.inject(HttpTestingController).expectOne(endpointUrl(key));
  request.flush({ JSONOUT: { responseBody } });
  return request.request.body.JSONIN;
}

const profile = {
  batchNumber: '7',
  clientAvailablePayCodes: [{ availPayCode: 'REG', availUseHours: true }],
  clientAvailableDeductionCodes: [],
  userViewPayCodes: [{ userViewPayCode: 'REG', userViewShowPayCode: true }],
  defaultUserViewPayCodes: [],
  clientDetailAllocColumns: [],
  showPayRates: false,
  batchPayGroups: [
    { payGroupCode: 'W', periodStartDate: '01/04/2027', periodEndDate: '01/10/2027' },
  ],
} as unknown as RosterProfile;

const reply = {
  batchTimeSheetProfile: [profile],
  batchEmployeesTimeSheet: [
    { employeeId: '100', payGroupCode: 'W', detailTimeSheetEntry: [], detailDeductionsEntry: [] },
  ],
} as unknown as RosterReply;

function openBatch(batchNumber: string, breaks: string[]) {
  return batchesFrom(
    breaks.map((breakTypeValueCode) => ({
      batchNumber,
      breakTypeValueCode,
      payGroupCode: 'W',
      payDate: '01/15/2027',
    })) as OpenBatchRow[],
  );
}

afterEach(() => {
  vi.restoreAllMocks();
});

describe('an opened roster', () => {
  it('is found in its batch, beside the others', () => {
    const service = start();
    service.batches.set([...openBatch('7', ['A', 'B']), ...openBatch('8', ['A'])]);
    service.isClearTimesheetReviewSubmit.set([{ client: '1', id: '0011', batchNumber: '7' }]);
    service.takeRoster(service.getRoster('7', '0011')!, reply);

    const employees = service
      .batches()
      .flatMap(({ rosters }) => rosters.map(({ employees }) => employees.length));
    expect(employees).toEqual([0, 1, 0]);
    expect(service.getRoster('7', '0011')?.payRateShow).toBe(false);
    expect(service.payCodes().map(({ code }) => code)).toEqual(['REG']);
    expect(service.isClearTimesheetReviewSubmit()).toEqual([]);
  });

  it('doesn’t take the pay groups of the batch that was open before', () => {
    const service = start();
    service.batches.set([...openBatch('7', ['A']), ...openBatch('8', ['A'])]);
    service.takeRoster(service.getRoster('7', '0010')!, reply);
    expect(service.batchPayGroups()).toHaveLength(1);
    service.takeRoster(service.getRoster('8', '0010')!, reply);
    expect(service.batchPayGroups()).toEqual([]);
  });
});

it('leads to the step that each roster has reached', () => {
  const service = start();
  const root = '/client/payroll/run/batch';
  expect(service.getCurrentStep('7', '0010')).toBe(`${root}/7/roster/0010/hours-earnings`);
  service.setCurrentStep('7', '0010', 3);
  service.setCurrentStep('7', '0011', 4);
  expect(service.getCurrentStep('7', '0010')).toBe(`${root}/7/roster/0010/review-submit`);
  expect(service.getCurrentStep('7', '0011')).toBe(`${root}/7/roster/0011/confirmation`);
  expect(service.getCurrentStep('7', '0012')).toBe(`${root}/7/roster/0012/hours-earnings`);
  expect(service.getCurrentStep('', '')).toBe(`${root}/roster/hours-earnings`);
});

it('keeps the open roster over a reload', () => {
  const service = start();
  const [{ rosters }] = openBatch('7', ['A']);
  service.setStorageRoasterInfo(rosters[0]);
  expect(start('reload').getStorageRoasterInfo()).toEqual(rosters[0]);
});

describe('the lists of the open roster', () => {
  const columns = [
    { code: 'BON', type: 'Fixed' },
    { code: 'REG', type: 'Hourly' },
    { code: 'MIL', type: 'Fixed' },
  ] as PayCodeColumn[];

  it('survive a reload, and are no readable text in the browser', () => {
    const service = start();
    service.payCodes.set(columns);
    service.getPayCodeList();
    expect(sessionStorage.getItem('paycodes')).not.toContain('REG');

    const reloaded = start('reload');
    expect(reloaded.getPayCodeList()).toEqual(columns);
    expect(reloaded.payCodes()).toEqual(columns);
    expect(reloaded.getDeductionCodeList()).toEqual([]);
    expect(sessionStorage.getItem('deductions')).toBeNull();
  });

  it('are not those of an earlier roster', () => {
    const service = start('reload');
    sessionStorage.setItem('deductions', 'of an earlier roster');
    service.batches.set(openBatch('7', ['A']));
    service.takeRoster(service.getRoster('7', '0010')!, reply);
    expect(service.getDeductionCodeList()).toEqual([]);
  });

  it('are offered by type, hourly ones first', () => {
    const service = start();
    service.payCodes.set(columns);
    expect(
      service
        .getPayCodeTypes()
        .map(({ key, sortOrder, items }) => [key, sortOrder, items.map(({ code }) => code)]),
    ).toEqual([
      ['Hourly', 1, ['REG']],
      ['Fixed', 2, ['BON', 'MIL']],
    ]);
  });
});

it('sends no pay group and break of an off-cycle batch', () => {
  const service = start();
  service.getPayrollClearBatchListData('token', '7', 'W', 'A', 'manual').subscribe();
  expect(answer('clientPayrollGetClearBatchList', {})).toEqual({
    sessionToken: 'token',
    batchNumber: '7',
    payGroupCode: '',
    breakTypeValueCode: '',
    manualBatch: true,
  });
  service.getPayrollClearBatchListData('token', '7', 'CLEARALL', 'A', undefined).subscribe();
  expect(answer('clientPayrollGetClearBatchList', {})).toMatchObject({
    payGroupCode: 'CLEARALL',
    breakTypeValueCode: 'A',
    manualBatch: false,
  });
});

it('drops everything of a company that the user leaves, also what is still on its way', () => {
  const service = start();
  service.batches.set(openBatch('7', ['A']));
  service.setCurrentStep('7', '0010', 3);
  service.initDivDepJobLocShiftPrj();
  const codes = TestBed.inject(HttpTestingController).expectOne(
    endpointUrl('clientPayrollGetEmployeesSelectedBatchSections'),
  );
  TestBed.inject(AuthService).cachesDropped.next();
  expect(codes.cancelled).toBe(true);
  expect(service.batches()).toEqual([]);
  expect(service.getCurrentStep('7', '0010')).toContain('hours-earnings');
});

it('holds the client’s codes in the form that the steps choose from', () => {
  const service = start();
  service.initDivDepJobLocShiftPrj();
  answer('clientPayrollGetEmployeesSelectedBatchSections', {
    availableCompanyShifts: [{ shiftCode: '1', shiftDescription: 'Early' }],
    availableCompanyJobCodes: [{ jobCode: 'BAK', jobCodeDescription: 'Baker' }],
  });
  expect(service.getShifts()).toEqual([{ ID: '1', Text: 'Early' }]);
  expect(service.getJobCodes()).toEqual([{ Code: 'BAK', Title: 'Baker' }]);
  expect(service.getDivisions()).toEqual([]);
});

describe('a manual check', () => {
  const report = {
    grossPay: '1500.00',
    netPay: 1234.5,
    payDataTable: [{ payCode: 'REG', payHoursUnits: '8.00', payRate: '20', payAmount: '160.00' }],
    taxTable: [],
    deductionDataTable: [
      { deductionCode: 'UNI', deductionAmount: '10' },
      { deductionCode: 'ADV', deductionAmount: '5.5' },
    ],
  } as unknown as ManualCheckReport;

  it('adds its batch once, and starts blank each time', () => {
    const service = start();
    const first = service.addManualBatch();
    service.setRoster({ ...first.rosters[0], employees: [{} as never] });
    expect(service.addManualBatch().rosters[0].employees).toEqual([]);
    expect(service.batches().map(({ batchNumber }) => batchNumber)).toEqual(['Manual']);
  });

  it('keeps the summary of its calculation over a reload', () => {
    const service = start();
    service.getManualAndReviewSubmit(report);
    expect(service.netPay()).toBe('1234.50');
    expect(service.deductionDataRows()).toEqual([
      { ID: 0, PayCode: 'UNI', Amount: '10' },
      { ID: 1, PayCode: 'ADV', Amount: '5.5' },
      { ID: '', PayCode: 'TOTAL', Amount: 15.5 },
    ]);
    service.getManualAndReviewSubmit({ ...report, deductionDataTable: [] });

    const reloaded = start('reload');
    expect(reloaded.getManualPayrollSummaryGrossPayData()).toMatchObject([{ netPay: 1234.5 }]);
    expect(reloaded.getManualPayrollSummaryPayCodeData()).toMatchObject([{ payAmonut: '160.00' }]);
    expect(reloaded.getQuickSummaryDeductionsData()).toEqual([]);
  });

  it('offers the employees of the first status', () => {
    const service = start();
    service.getManulCheckEmployeeStatusDropDownOptions();
    answer('clientAvailableCodes', {
      availableStatusCodes: [{ statusCode: 'A', statusDescription: 'Active' }],
    });
    const request = answer('clientEmployeeGetSupervisorDetails', {
      availableEmployees: [
        { employeeId: '100', employeeName: 'Abbott, Omar', jobTitleDescription: 'Baker' },
      ],
    });
    expect(request.filterEmployeeStatus).toBe('A');
    expect(service.employees()).toMatchObject([{ id: '100', title: 'Baker' }]);
  });
});
