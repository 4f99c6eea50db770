import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed, type ComponentFixture } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { MenuAccess } from '../../core/access/menu-access';
import type { EndpointKey } from '../../core/back-office/endpoints';
import { Sending } from '../../core/back-office/sending';
import { AuthService } from '../../core/session/auth-service';
import { endpointUrl } from '../../core/settings';
import { Dialog, type DialogHandle } from '../../core/ui/dialog/dialog';
import type { OpenBatchRow } from '../run-state/batches';
import { PayrollService } from '../run-state/payroll-service';
import { PayrollRunBatches } from './payroll-run-batches';

let fixture: ComponentFixture<PayrollRunBatches>;

const allRights = [
  'DIRECTSUBMITSUB',
  'PAYROLLAPPROVALSUB',
  'TIMEEXPORTDOWNLOADSUB',
  'CUSTOMTIMEEXPORTSUB',
];

async function open(rights = allRights, isDashboard = false) {
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting(), provideRouter([])],
  });
  vi.spyOn(TestBed.inject(MenuAccess), 'isAllowAccessSecondary').mockImplementation(
    (module, code) => module === 'PAYROLLHDR' && rights.includes(code),
  );
  fixture = TestBed.createComponent(PayrollRunBatches);
  fixture.componentRef.setInput('isDashboard', isDashboard);
  await fixture.whenStable();
}

function requests(key: EndpointKey) {
  return TestBed.inject(HttpTestingController).match(endpointUrl(key));
}

async function answer(key: EndpointKey, responseBody: object) {
  const [request] = await vi.waitFor(() => {
    const found = requests(key);
    expect(found).not.toHaveLength(0);
    return found;
  });
  request.flush({ JSONOUT: { responseBody } });
  await fixture.whenStable();
  return request.request.body.JSONIN;
}

const row: OpenBatchRow = {
  batchNumber: '7',
  payFrequency: 'Weekly',
  payDate: '01/15/2027',
  cutoffDate: '',
  cutoffTime: '',
  breakTypeValueCode: 'A',
  breakTypeValueDescription: 'Phoenix',
  breakTypeDescription: 'Location',
  breakTypeBatch: true,
  payrollStatusDescription: 'New',
  payrollStatusCode: 'TS.NEW',
  payGroupCode: 'W',
  payGroupDescription: 'Weekly',
  periodStartDate: '01/04/2027',
  periodEndDate: '01/10/2027',
  payrollType: 'REGULAR',
};
const second = { ...row, breakTypeValueCode: 'B' };

function text() {
  return (fixture.nativeElement as HTMLElement).textContent;
}

function button(name: string) {
  const buttons = fixture.nativeElement.querySelectorAll('button') as NodeListOf<HTMLButtonElement>;
  return [...buttons].find(({ textContent }) => textContent?.trim() === name);
}

it('asks for nothing that the user may not see', async () => {
  await open(['PAYROLLAPPROVALSUB']);
  expect(requests('clientPayrollGetOpenBatches')).toHaveLength(0);
  expect(requests('clientPayrollGetBatchesInProgress')).toHaveLength(0);
  await answer('clientPayrollApprovalBatches', { errorMessage: ['No approvals today.'] });
  expect(text()).toContain('No approvals today.');
});

it('tells who only reviews payrolls that none is waiting', async () => {
  await open(['PAYROLLAPPROVALSUB']);
  expect(text()).not.toContain('No payrolls are waiting');
  await answer('clientPayrollApprovalBatches', {});
  expect(text()).toContain('No payrolls are waiting for your review.');
});

it('names each list that could not be read, and reads it again', async () => {
  await open();
  await answer('clientPayrollGetOpenBatches', { openTimesheetBatches: [row] });
  await answer('clientPayrollApprovalBatches', { errorMessage: ['No approvals today.'] });
  requests('clientPayrollGetBatchesInProgress')[0].error(new ProgressEvent('error'));
  await fixture.whenStable();
  expect(text()).toContain('The payrolls to review could not be loaded.\nNo approvals today.');
  expect(text()).toContain('The payrolls in progress could not be loaded.');
  expect(text()).toContain('Batch: 7');

  button('Try again')?.click();
  const inprogressTimesheetBatches = [{ ...row, batchNumber: '8' }];
  await answer('clientPayrollGetBatchesInProgress', { inprogressTimesheetBatches });
  expect(text()).toContain('Batch: 8');
  expect(text()).not.toContain('in progress could not');
});

it('takes lists that are null for empty', async () => {
  await open();
  await answer('clientPayrollGetOpenBatches', { openTimesheetBatches: [row] });
  await answer('clientPayrollGetPendingApprovals', { pendingBatchApprovals: null });
  await answer('clientPayrollGetBatchesInProgress', { inprogressTimesheetBatches: null });
  await answer('clientPayrollApprovalBatches', {
    pendingApprovalBatches: null,
    initializedTimesheetBatches: null,
  });
  expect(text()).toContain('Batch: 7');
});

it.each([
  ['0', undefined],
  ['1', '1 Pending Approval'],
])('counts the approvals that a batch waits for, also as a text: "%s"', async (count, link) => {
  await open();
  await answer('clientPayrollGetOpenBatches', { openTimesheetBatches: [row] });
  const batch = { batchNumber: '7', batchPendingApprovalCount: count };
  await answer('clientPayrollGetPendingApprovals', { pendingBatchApprovals: [batch] });
  expect(/\d+\s+Pending\s+\w+/.exec(text())?.[0].replace(/\s+/g, ' ')).toBe(link);
});

it('offers to submit a whole batch when there is more than one timesheet to hand in', async () => {
  await open();
  await answer('clientPayrollGetOpenBatches', { openTimesheetBatches: [row] });
  expect(button('Submit All')).toBeUndefined();

  for (const [payrollStatusCode, isDisabled] of [
    ['TS.REMOTE', false],
    ['TS.READY', true],
  ] as const) {
    TestBed.resetTestingModule();
    await open();
    const openTimesheetBatches = [{ ...row, payrollStatusCode }, second];
    await answer('clientPayrollGetOpenBatches', { openTimesheetBatches });
    expect(button('Submit All')?.disabled).toBe(isDisabled);
    expect(!!button('Submit All')?.closest('[title]:not([title=""])')).toBe(isDisabled);
  }
});

it.each([
  ['is submitted', true, 1],
  ['may be submitted', false, 0],
])('reads the payrolls again when a batch %s', async (_, isSubmitted, thanks) => {
  await open();
  await answer('clientPayrollGetOpenBatches', { openTimesheetBatches: [row, second] });
  const dialog = TestBed.inject(Dialog);
  const handle = { result: Promise.resolve(isSubmitted) } as unknown as DialogHandle;
  vi.spyOn(dialog, 'open').mockReturnValue(handle);
  const tell = vi.spyOn(dialog, 'confirm').mockResolvedValue('Close');
  button('Submit All')?.click();
  await vi.waitFor(() => expect(dialog.open).toHaveBeenCalled());
  await fixture.whenStable();
  // Nobody submits it a second time by the former list.
  expect(button('Submit All')).toBeUndefined();
  expect(requests('clientPayrollGetOpenBatches')).not.toHaveLength(0);
  expect(tell).toHaveBeenCalledTimes(thanks);
});

it('leaves the payrolls to other pages, and lets nobody submit a batch again, once its submission was left', async () => {
  await open();
  const list = { openTimesheetBatches: [row, second] };
  await answer('clientPayrollGetOpenBatches', list);
  let end!: () => void;
  const result = new Promise<void>((done) => (end = done));
  const handle = { result, closed: Promise.resolve() } as unknown as DialogHandle;
  const openDialog = vi.spyOn(TestBed.inject(Dialog), 'open').mockReturnValue(handle);
  button('Submit All')?.click();
  await vi.waitFor(() => expect(openDialog).toHaveBeenCalled());
  fixture.destroy();

  fixture = TestBed.createComponent(PayrollRunBatches);
  await fixture.whenStable();
  await answer('clientPayrollGetOpenBatches', list);
  expect(button('Submit All')?.disabled).toBe(true);
  end();
  await vi.waitFor(() => expect(button('Submit All')?.disabled).toBe(false));
});

it('reads the payrolls once more when a submission is answered that was left', async () => {
  await open();
  await answer('clientPayrollGetOpenBatches', {});
  const end = TestBed.inject(Sending).begin();
  fixture.componentInstance['lists'].loadOpen();
  await answer('clientPayrollGetOpenBatches', { openTimesheetBatches: [row] });
  expect(requests('clientPayrollGetOpenBatches')).toHaveLength(0);
  end();
  await vi.waitFor(() => expect(requests('clientPayrollGetOpenBatches')).toHaveLength(1));
});

it('drops the batches of a company that the user has left', async () => {
  await open();
  const [late] = requests('clientPayrollGetOpenBatches');
  TestBed.inject(AuthService).cachesDropped.next();
  expect(late.cancelled).toBe(true);
});

it.each([
  [
    'of a regular batch',
    'REGULAR',
    allRights,
    ['Open', 'Timesheet Export', 'Custom Timesheet Export', 'Notes'],
  ],
  ['without the right to export', 'REGULAR', ['DIRECTSUBMITSUB'], ['Open', 'Notes']],
  ['of an off-cycle batch', 'manual', allRights, ['Open', 'Notes']],
])('offers the actions of a roster %s', async (_name, payrollType, rights, actions) => {
  await open(rights);
  await answer('clientPayrollGetOpenBatches', { openTimesheetBatches: [{ ...row, payrollType }] });
  const items = fixture.nativeElement.querySelectorAll('.dropdown-item') as NodeListOf<HTMLElement>;
  expect([...items].map(({ textContent }) => textContent?.trim())).toEqual(actions);
});

describe('opening a roster', () => {
  it('fills the roster and goes to its step; a late list doesn’t empty it again', async () => {
    await open();
    const payrollService = TestBed.inject(PayrollService);
    const navigate = vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockResolvedValue(true);
    await answer('clientPayrollGetOpenBatches', { openTimesheetBatches: [row, second] });
    payrollService.setCurrentStep('7', '0011', 3);
    fixture.componentInstance['lists'].loadOpen();
    const [late] = requests('clientPayrollGetOpenBatches');

    fixture.componentInstance['openRoster'](payrollService.getRoster('7', '0011')!);
    const request = await answer('clientPayrollGetEmployeesSelectedBatch', {
      batchTimeSheetProfile: [
        {
          clientAvailablePayCodes: [],
          clientAvailableDeductionCodes: [],
          clientDetailAllocColumns: [],
          userViewPayCodes: [],
        },
      ],
      batchEmployeesTimeSheet: [{ detailTimeSheetEntry: [], detailDeductionsEntry: [] }],
    });
    expect(request).toMatchObject({ payGroupCode: 'W', breakTypeValueCode: 'B' });
    expect(late.cancelled).toBe(true);
    fixture.componentInstance['lists'].loadOpen();
    expect(requests('clientPayrollGetOpenBatches')).toHaveLength(0);
    expect(payrollService.getRoster('7', '0011')?.employees).toHaveLength(1);
    expect(navigate).toHaveBeenCalledWith('/client/payroll/run/batch/7/roster/0011/review-submit');
  });

  it.each([
    ['since the list was read', true],
    ['while the question stood there', false],
  ])('imports no hours of the time vendor that a colleague has imported %s', async (_, isIn) => {
    await open();
    const confirm = vi.spyOn(TestBed.inject(Dialog), 'confirm').mockResolvedValue('Yes');
    vi.spyOn(TestBed.inject(AuthService), 'getTAVendorDetails').mockReturnValue([
      { taVendorId: 'Nowsta' },
    ] as never);
    const list = (vendorImportedFlag: boolean) =>
      answer('clientPayrollGetOpenBatches', {
        openTimesheetBatches: [{ ...row, vendorImportedFlag }],
      });
    await list(false);
    const end = TestBed.inject(Sending).begin();
    button('7')?.click();
    await fixture.whenStable();
    expect(requests('clientPayrollGetOpenBatches')).toHaveLength(0);
    end();
    await list(isIn);
    if (!isIn) await list(true);
    await answer('clientPayrollGetEmployeesSelectedBatch', {});
    expect(confirm).toHaveBeenCalledTimes(isIn ? 0 : 2);
  });

  it('offers no hours of the time vendor once the timesheet is late', async () => {
    await open();
    vi.spyOn(TestBed.inject(AuthService), 'getTAVendorDetails').mockReturnValue([
      { taVendorId: 'Nowsta' },
    ] as never);
    const late = { payrollStatusDescription: 'Past Due', vendorImportedFlag: false };
    await answer('clientPayrollGetOpenBatches', { openTimesheetBatches: [{ ...row, ...late }] });
    button('7')?.click();
    expect(requests('clientPayrollGetEmployeesSelectedBatch')).toHaveLength(1);
  });

  it('asks for the hours of the time vendor once, and on no other page', async () => {
    await open();
    const confirm = vi
      .spyOn(TestBed.inject(Dialog), 'confirm')
      .mockReturnValue(new Promise(() => 0));
    vi.spyOn(TestBed.inject(AuthService), 'getTAVendorDetails').mockReturnValue([
      { taVendorId: 'Nowsta' },
    ] as never);
    const openTimesheetBatches = [{ ...row, vendorImportedFlag: false }];
    for (const isLeft of [true, false]) {
      await answer('clientPayrollGetOpenBatches', { openTimesheetBatches });
      button('7')?.click();
      button('7')?.click();
      await fixture.whenStable();
      if (isLeft) {
        fixture.destroy();
        expect(requests('clientPayrollGetOpenBatches')).toHaveLength(1);
        fixture = TestBed.createComponent(PayrollRunBatches);
        await fixture.whenStable();
        expect(confirm).not.toHaveBeenCalled();
      }
    }
    await answer('clientPayrollGetOpenBatches', { openTimesheetBatches });
    await vi.waitFor(() => expect(confirm).toHaveBeenCalledOnce());
  });

  it('can be given up, and begun again', async () => {
    await open();
    await answer('clientPayrollGetOpenBatches', { openTimesheetBatches: [row] });
    for (const press of ['7', 'Cancel', '7']) {
      button(press)?.click();
      await fixture.whenStable();
    }
    const [former, latest] = requests('clientPayrollGetEmployeesSelectedBatch');
    expect([former.cancelled, latest.cancelled]).toEqual([true, false]);
  });

  it('says why it is refused, above the batches', async () => {
    await open();
    await answer('clientPayrollGetOpenBatches', { openTimesheetBatches: [row] });
    button('7')?.click();
    await answer('clientPayrollGetEmployeesSelectedBatch', {
      errorMessage: ['Someone works on it.'],
    });
    expect(text()).toContain('Someone works on it.');
    expect(text()).toContain('Batch: 7');
  });
});

it('leaves each roster the step that it has reached when another one is gone', async () => {
  await open();
  const rows = ['A', 'B', 'C'].map((breakTypeValueCode) => ({ ...row, breakTypeValueCode }));
  await answer('clientPayrollGetOpenBatches', { openTimesheetBatches: rows });
  const service = TestBed.inject(PayrollService);
  service.setCurrentStep('7', service.getBatch('7')!.rosters[1].id, 3);

  fixture = TestBed.createComponent(PayrollRunBatches);
  await fixture.whenStable();
  await answer('clientPayrollGetOpenBatches', { openTimesheetBatches: rows.slice(1) });
  const steps = service.getBatch('7')!.rosters.map(({ id }) => service.getCurrentStep('7', id));
  expect(steps.map((url) => url.split('/').at(-1))).toEqual(['review-submit', 'hours-earnings']);
});

it('shows less on the dashboard', async () => {
  await open(allRights, true);
  await answer('clientPayrollGetOpenBatches', { openTimesheetBatches: [row, second] });
  expect(requests('clientPayrollGetEmployeesSelectedBatchSections')).toHaveLength(0);
  expect(text()).toContain('Batch: 7');
  expect(text()).not.toMatch(/Scheduled Payroll|Submit All|ACTIONS|Add Note/);
});

it('tells the rosters of a batch apart, also on the dashboard', async () => {
  await open(allRights, true);
  const other = { breakTypeValueCode: 'B', breakTypeValueDescription: 'Tucson' };
  await answer('clientPayrollGetOpenBatches', {
    openTimesheetBatches: [row, { ...row, ...other }],
  });
  const page = fixture.nativeElement as HTMLElement;
  expect(page.textContent).toMatch(/A - Phoenix.*B - Tucson/s);
});
