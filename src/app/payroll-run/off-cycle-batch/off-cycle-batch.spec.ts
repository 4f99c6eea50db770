/*
 * Checks the choice of employees and the recovery of a lost answer in the dialog for off-cycle
 * batches. The first test works the select box through the page; the other sets the form's value
 * and calls save directly. HTTP is simulated, so the order in which requests are answered is part
 * of what is checked.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import type { EndpointKey } from '../../core/back-office/endpoints';
import { endpointUrl } from '../../core/settings';
import { DialogHandle } from '../../core/ui/dialog/dialog';
import { OffCycleBatch } from './off-cycle-batch';

/**
 * The same day as the form holds it, and below as the back office writes it. The two must agree,
 * because batches are recognised by comparing formatted dates.
 */
const day = { year: 2027, month: 1, day: 15 };
const row = {
  payrollType: 'MANUAL',
  payDate: '01/15/2027',
  periodStartDate: '01/15/2027',
  periodEndDate: '01/15/2027',
};

beforeEach(() => {
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideRouter([]),
      { provide: DialogHandle, useValue: {} },
    ],
  });
});

it('pays all but those whose names are typed after "Select All"', async () => {
  const fixture = TestBed.createComponent(OffCycleBatch);
  fixture.detectChanges();
  const availableEmployees = ['Ann', 'Bo', 'Cy'].map((name) => ({
    employeeId: name,
    employeeName: name,
  }));
  // The options come from this reply, so it has to be answered before anything can be chosen.
  TestBed.inject(HttpTestingController)
    .expectOne(endpointUrl('clientEmployeeGetSupervisorDetails'))
    .flush({ JSONOUT: { responseBody: { availableEmployees } } });
  await fixture.whenStable();
  const field: HTMLInputElement = fixture.nativeElement.querySelector(
    'app-select-box[multiple] input',
  );
  field.focus();
  field.click();
  await fixture.whenStable();
  // The first option is "Select All": from here Ann, Bo and Cy are chosen.
  document.querySelector<HTMLElement>('[role=option]')!.click();
  await fixture.whenStable();
  // Typing the name of somebody chosen and leaving the field takes them out again, which leaves
  // Ann.
  for (const name of ['Bo', 'Cy']) {
    field.focus();
    field.value = name;
    field.dispatchEvent(new Event('input'));
    await fixture.whenStable();
    field.blur();
    await fixture.whenStable();
  }
  expect(fixture.componentInstance['form'].employeeIds().value()).toEqual(['Ann']);
});

// The first row has the people in another order than the form, which must not matter. The second
// has the same dates but E3 in place of E2, so it is somebody else's batch.
it.each([
  ['for the same people', ['E2', 'E1'], { found: { batchNumber: '9' } }],
  ['for other people', ['E1', 'E3'], /was not created/],
])('takes a batch %s for the one whose answer was lost, or not', async (_, paid, outcome) => {
  const http = TestBed.inject(HttpTestingController);
  // Waits, since a request goes out only after the answer before it has been worked through.
  // Without a body it answers with status 500.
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
  // Saving begins here, before any answer is given. An error becomes its message, so both outcomes
  // can be awaited alike.
  const created = firstValueFrom(dialog['save']()).catch((error) => error.message);
  // No batch is open beforehand, so number 9 further down counts as new.
  await answer('clientPayrollGetOpenBatches', { openTimesheetBatches: [] });
  await answer('clientPayrollSetOffCycleBatch');
  const openTimesheetBatches = [{ ...row, batchNumber: '9' }];
  await answer('clientPayrollGetOpenBatches', { openTimesheetBatches });
  const batchEmployeesTimeSheet = paid.map((employeeId) => ({ employeeId }));
  await answer('clientPayrollGetEmployeesSelectedBatch', { batchEmployeesTimeSheet });
  if (outcome instanceof RegExp) expect(await created).toMatch(outcome);
  else expect(await created).toMatchObject(outcome);
});
