import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { signal } from '@angular/core';
import { TestBed, type ComponentFixture } from '@angular/core/testing';
import { endpointUrl } from '../../core/settings';
import { withValue } from '../run-state/job-cost-lines';
import { entry, sampleRow } from '../run-state/sample-sheet';
import type { TimesheetRow } from '../run-state/timesheet';
import { RosterSheet } from '../steps/roster-sheet';
import { JobCostEditor } from './job-cost-editor';

const { row, rules } = sampleRow([entry('REG', '40.00')]);
let fixture: ComponentFixture<JobCostEditor>;
let edited: TimesheetRow[];

async function open(row: TimesheetRow) {
  edited = [];
  const sheet = {
    rules: signal(rules),
    edit(row: TimesheetRow) {
      edited.push(row);
      fixture.componentRef.setInput('row', row);
    },
  };
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      { provide: RosterSheet, useValue: sheet },
    ],
  });
  fixture = TestBed.createComponent(JobCostEditor);
  fixture.componentRef.setInput('row', row);
  await fixture.whenStable();
}

function rateRequests() {
  return TestBed.inject(HttpTestingController).match(endpointUrl('clientPayrollGetPayRate'));
}

const rate = (effectivePayRate: string) => ({
  JSONOUT: { responseBody: { employeePayRate: [{ effectivePayRate, disabledBasePayRate: true }] } },
});

it('takes the rate of the job that a line has in the end', async () => {
  await open(row);
  expect(rateRequests()).toHaveLength(0);
  fixture.componentInstance['change'](0, { positionCode: 'BAKER' }, true);
  fixture.componentInstance['change'](0, { positionCode: 'PILOT' }, true);
  const [first, second] = rateRequests();
  expect(second.request.body.JSONIN).toMatchObject({ jobCode: 'PILOT', payCode: 'REG' });
  second.flush(rate('55.0000'));
  first.flush(rate('21.0000'));
  await fixture.whenStable();
  expect(edited.at(-1)?.jobCostDetails[0]).toMatchObject({
    positionCode: 'PILOT',
    effectivePayRate: 55,
    disableBasePayRate: true,
  });
});

it('changes nothing that could be saved by being opened', async () => {
  // Overtime was typed in its cell: no saved entry tells its rate.
  await open(withValue(row, rules.payCodes[1], 2, rules));
  rateRequests()[0].flush(rate('33.0000'));
  const buttons = [...(fixture.nativeElement as HTMLElement).querySelectorAll('button')];
  buttons.find(({ textContent }) => textContent.trim() === 'Add line')!.click();
  await fixture.whenStable();
  expect(fixture.nativeElement.querySelectorAll('tbody tr')).toHaveLength(4);
  expect(edited).toEqual([]);
  fixture.componentInstance['change'](0, { hoursOrAmount: 30 });
  expect(edited[0].jobCostDetails[1]).toMatchObject({ payCode: 'OT', effectivePayRate: 33 });
});
