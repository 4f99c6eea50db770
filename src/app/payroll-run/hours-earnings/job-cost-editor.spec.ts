import { provideHttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { openLines, withValue } from '../run-state/job-cost-lines';
import { entry, sampleRow } from '../run-state/sample-sheet';
import type { TimesheetRow } from '../run-state/timesheet';
import type { RowChange } from '../steps/roster-edits';
import { RosterSheet } from '../steps/roster-sheet';
import { JobCostEditor } from './job-cost-editor';

it('changes nothing that could be saved by being opened, or by an empty line', async () => {
  const { row, rules } = sampleRow([entry('REG', '40.00')]);
  const edit = vi.fn((_id: string, change: RowChange) =>
    fixture.componentRef.setInput('row', change(fixture.componentInstance.row())),
  );
  const sheet = {
    rules: signal(rules),
    withLines: (row: TimesheetRow) => openLines(row, rules),
    askRates: vi.fn(),
    edit,
  };
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      { provide: RosterSheet, useValue: sheet },
    ],
  });
  const fixture = TestBed.createComponent(JobCostEditor);
  fixture.componentRef.setInput('row', withValue(row, rules.payCodes[1], 2, rules));
  await fixture.whenStable();
  const page = fixture.nativeElement as HTMLElement;
  const buttons = [...page.querySelectorAll('button')];
  buttons.find(({ textContent }) => textContent.trim() === 'Add line')!.click();
  await fixture.whenStable();
  expect(page.querySelectorAll('tbody tr')).toHaveLength(4);
  expect(edit).not.toHaveBeenCalled();

  const hours = page.querySelector<HTMLInputElement>('app-number-field input')!;
  hours.value = '30';
  hours.dispatchEvent(new Event('input'));
  await fixture.whenStable();
  expect(edit).toHaveBeenCalledOnce();
  expect(page.querySelectorAll('tbody tr')).toHaveLength(4);
});
