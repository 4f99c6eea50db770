import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import type { EndpointKey } from '../../core/back-office/endpoints';
import { endpointUrl } from '../../core/settings';
import { DialogHandle } from '../../core/ui/dialog/dialog';
import { OffCycleBatch } from './off-cycle-batch';

const day = { year: 2027, month: 1, day: 15 };
const row = {
  payrollType: 'MANUAL',
  payDate: '01/15/2027',
  periodStartDate: '01/15/2027',
  periodEndDate: '01/15/2027',
};

it.each([
  ['for the same people', ['E2', 'E1'], { found: { batchNumber: '9' } }],
  ['for other people', ['E1', 'E3'], /was not created/],
])('takes a batch %s for the one whose answer was lost, or not', async (_, paid, outcome) => {
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideRouter([]),
      { provide: DialogHandle, useValue: {} },
    ],
  });
  const http = TestBed.inject(HttpTestingController);
  const answer = async (key: EndpointKey, responseBody?: object) => {
    const request = await vi.waitFor(() => http.expectOne(endpointUrl(key)));
    if (responseBody) request.flush({ JSONOUT: { responseBody } });
    else request.flush('', { status: 500, statusText: 'Failed' });
  };
  const { componentInstance: dialog } = TestBed.createComponent(OffCycleBatch);
  dialog['form']().value.set({
    description: 'Bonus',
    checkDate: day,
    periodStartDate: day,
    periodEndDate: day,
    frequency: 'W',
    employeeIds: ['E1', 'E2'],
  });
  const created = firstValueFrom(dialog['save']()).catch((error) => error.message);
  await answer('clientPayrollGetOpenBatches', { openTimesheetBatches: [] });
  await answer('clientPayrollSetOffCycleBatch');
  const openTimesheetBatches = [{ ...row, batchNumber: '9' }];
  await answer('clientPayrollGetOpenBatches', { openTimesheetBatches });
  const batchEmployeesTimeSheet = paid.map((employeeId) => ({ employeeId }));
  await answer('clientPayrollGetEmployeesSelectedBatch', { batchEmployeesTimeSheet });
  if (outcome instanceof RegExp) expect(await created).toMatch(outcome);
  else expect(await created).toMatchObject(outcome);
});
