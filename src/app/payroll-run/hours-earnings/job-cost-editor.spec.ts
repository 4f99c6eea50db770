import { provideHttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { signal } from '@angular/core';
import { TestBed, type ComponentFixture } from '@angular/core/testing';
import { openLines, withValue, type SheetRules } from '../run-state/job-cost-lines';
import { entry, sampleRow } from '../run-state/test-sheet';
import type { TimesheetRow } from '../run-state/timesheet';
import type { RowChange } from '../sheet/roster-edits';
import { RosterSheet } from '../sheet/roster-sheet';
import { convertJobCostDataStructure } from '../sheet/save-entries';
import { JobCostEditor } from './job-cost-editor';

let fixture: ComponentFixture<JobCostEditor>;
let page: HTMLElement;
const edit = vi.fn((_id: string, change: RowChange) =>
  fixture.componentRef.setInput('row', change(fixture.componentInstance.row())),
);

async function open(row: TimesheetRow, rules: SheetRules) {
  edit.mockClear();
  const sheet = {
    rules: signal(rules),
    withLines: (row: TimesheetRow) => openLines(row),
    askRates: vi.fn(),
    isBusy: signal(false),
    edit,
  };
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      { provide: RosterSheet, useValue: sheet },
    ],
  });
  fixture = TestBed.createComponent(JobCostEditor);
  page = fixture.nativeElement;
  fixture.componentRef.setInput('row', row);
  await fixture.whenStable();
}

async function press(text: string, selector = 'button') {
  const found = [...page.querySelectorAll<HTMLElement>(selector)];
  found.find(({ textContent }) => textContent.trim() === text)!.click();
  await fixture.whenStable();
}

it('changes nothing that could be saved by being opened, or by an empty line', async () => {
  const { row, rules } = sampleRow([entry('REG', '40.00')]);
  await open(withValue(row, rules.payCodes[1], 2, rules), rules);
  await press('Add line');
  expect(page.querySelectorAll('tbody tr')).toHaveLength(4);
  expect(edit).not.toHaveBeenCalled();

  const hours = page.querySelector<HTMLInputElement>('app-number-field input')!;
  hours.value = '30';
  hours.dispatchEvent(new Event('input'));
  await fixture.whenStable();
  expect(edit).toHaveBeenCalledOnce();
  expect(page.querySelectorAll('tbody tr')).toHaveLength(4);
});

it('gives a choice to the line that it was opened for, though another one has gone', async () => {
  const entries = [entry('REG', '40.00'), entry('OT', '2.00'), entry('BON', '99.00')];
  const { row, rules } = sampleRow(entries);
  await open(row, rules);
  const overtime = page.querySelectorAll('tbody tr')[1];
  overtime.querySelector<HTMLElement>('[role=combobox]')!.click();
  await fixture.whenStable();
  fixture.componentRef.setInput('row', sampleRow(entries.slice(1)).row);
  await fixture.whenStable();
  await press('01/04/2027', '[role=option]');
  expect(
    fixture.componentInstance
      .row()
      .jobCostDetails.map(({ payCode, chargeDate }) => [payCode, chargeDate]),
  ).toEqual([
    ['OT', '01/04/2027'],
    ['BON', '01/05/2027'],
    ['', '01/04/2027'],
  ]);
});

it('keeps the place of who looks through a list when an answer comes', async () => {
  const { row, rules } = sampleRow([entry('REG', '40.00', { chargeDate: '01/04/2027' })]);
  await open(row, rules);
  const days = page.querySelector<HTMLInputElement>('[role=combobox]')!;
  const press = (key: string) => days.dispatchEvent(new KeyboardEvent('keydown', { key }));
  days.value = '01';
  days.dispatchEvent(new Event('input'));
  press('ArrowDown');
  fixture.componentRef.setInput('row', { ...row, rate: '25.0000' });
  await fixture.whenStable();
  press('Enter');
  await fixture.whenStable();
  expect(fixture.componentInstance.row().jobCostDetails[0].chargeDate).toBe('01/05/2027');
});

it('names what the company has retired since, whose hours can be taken out alone', async () => {
  const former = entry('OLD', '8.00', { payCodeDescription: 'On Call' });
  const { row, rules } = sampleRow([entry('REG', '40.00'), former]);
  await open({ ...row, department: { ID: 'P9', Text: 'Bakery' } }, rules);
  const line = (index: number) => page.querySelectorAll('tbody tr')[index];
  const fields = (index: number) =>
    Object.fromEntries(
      [...line(index).querySelectorAll<HTMLInputElement>('input:not([type=checkbox])')].map(
        (field) => [
          field.labels![0].textContent.trim(),
          field.disabled ? `${field.value}, locked` : field.value,
        ],
      ),
    );
  expect(fields(1)).toMatchObject({
    'Pay Code': 'On Call',
    'Hours/Amount/Units Paid': '8, locked',
    'Hours Worked': '7.5, locked',
  });
  // Nobody has chosen a pay code for the last line yet.
  expect(fields(2)).toMatchObject({ Department: 'Bakery, locked' });

  line(1).querySelector('button')!.click();
  await fixture.whenStable();
  const changed = fixture.componentInstance.row();
  expect(changed.hours).toBe('40.00');
  expect(convertJobCostDataStructure(changed, rules)).toMatchObject([{ payCode: 'REG' }]);
});
