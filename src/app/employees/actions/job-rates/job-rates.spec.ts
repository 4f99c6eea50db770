/*
 * Checks what is sent when a job rate is added, changed or deleted, and how the form behaves when
 * somebody else changes the same record meanwhile. The cases share one stored line and one record,
 * so they differ just in the entries, in whether a line is opened, and in what the latest record
 * says. The later ones set that latest record through a signal while the form is open.
 */
import { signal } from '@angular/core';
import { By } from '@angular/platform-browser';
import type { Draft } from '../../../core/back-office/draft';
import { SelectBox } from '../../../core/ui/select-box/select-box';
import {
  enter,
  expectEmptyWithoutLists,
  expectOtherCode,
  expectRefused,
  expectSent,
  onceAdded,
  openLine,
} from '../../change-dialog/test-changes';
import { JobRateForm } from './job-rate-form';
import { JobRates } from './job-rates';

/**
 * Its pay code HOL is missing from the pay codes offered below, which the case of a code no longer
 * offered depends on. Amounts are texts, as a reply may have them.
 */
const bakerOnHolidays = {
  jobCode: 'BAKER',
  jobCodeDescription: 'Baker',
  standardRate: '20.00',
  recordChecksum: 'j1',
  payCodeIndex: '2',
  payCode: 'HOL',
  payCodeDescription: 'Holiday',
  payRate: '21.50',
  billRate: '30',
};
const jobs = {
  lines: [bakerOnHolidays],
  jobs: [
    { value: 'BAKER', text: 'Baker' },
    { value: 'DRIVER', text: 'Driver' },
  ],
  payCodes: [{ value: 'OT', text: 'Overtime' }],
};

// The new line takes the checksum j1 from the job's stored line, while its own index stays empty.
it('sends a rate of a job that the employee has already', () =>
  expectSent({
    dialog: JobRateForm,
    inputs: { record: jobs },
    enters: { job: 'BAKER', standardRate: 20.5, 'pay.code': 'OT', 'pay.rate': 31 },
    sends: {
      employeeId: 'E1',
      recordChecksum: 'j1',
      clientId: '9',
      standardRate: 20.5,
      jobCode: 'BAKER',
      jobCodeDescription: 'Baker',
      jobRateLineItems: [{ payRate: 31, payCodeIndex: '', payCode: 'OT', billRate: '' }],
    },
  }));

// No stored line has the job DRIVER, so the checksum is that of a new record, and the line goes
// out without a pay rate.
it('sends a job that the employee lacks, with its standard rate alone', () =>
  expectSent({
    dialog: JobRateForm,
    inputs: { record: jobs },
    enters: { job: 'DRIVER', standardRate: 19 },
    sends: {
      employeeId: 'E1',
      recordChecksum: '0',
      clientId: '9',
      standardRate: 19,
      jobCode: 'DRIVER',
      jobCodeDescription: 'Driver',
      jobRateLineItems: [{ payCodeIndex: '', payCode: '', billRate: '' }],
    },
  }));

// Only the standard rate is entered. The line's index, pay code and bill rate must return
// unchanged, or storing the new rate would alter them.
it('sends another standard rate of a job, with a pay code that is no longer offered', () =>
  expectSent({
    dialog: JobRateForm,
    inputs: { record: jobs, opened: bakerOnHolidays },
    enters: { standardRate: 21 },
    sends: {
      employeeId: 'E1',
      recordChecksum: 'j1',
      clientId: '9',
      standardRate: 21,
      jobCode: 'BAKER',
      jobCodeDescription: 'Baker',
      jobRateLineItems: [{ payRate: 21.5, payCodeIndex: '2', payCode: 'HOL', billRate: '30' }],
    },
  }));

// The job comes without a pay code index, yet the request has to name one line, with the index 1.
it('sends the deletion of a job without rates of its own', () =>
  expectSent({
    dialog: JobRates,
    reply: {
      employeeJobRates: [{ jobCode: 'DRIVER', recordChecksum: 'j2' }],
      availableJobCodes: [],
      availableClientPayCodes: [],
    },
    deletes: true,
    sends: {
      recordChecksum: 'j2',
      jobCode: 'DRIVER',
      employeeId: 'E1',
      clientId: '9',
      jobRateLineItems: [{ payCodeIndex: '1' }],
    },
  }));

it('is empty when the reply lacks its lists', () => expectEmptyWithoutLists(JobRates));

// The line added by somebody else is BAKER with HOL. The same pair of codes makes the entry a
// change of that line; OT with the same job makes it a line of its own.
it.each([
  [{ job: 'BAKER', 'pay.code': 'HOL' }, 'changes theirs'],
  [{ job: 'BAKER', 'pay.code': 'OT' }, 'adds'],
])('with %j, once somebody else has added a line, %s', async (enters, expected) => {
  expect(await onceAdded(JobRateForm, enters, bakerOnHolidays)).toBe(expected);
});

// Changing the pay code alone is enough, as a line is known by its job and pay code together.
it('takes another code for a new line once somebody else has added the same', () =>
  expectOtherCode(
    JobRateForm,
    { job: 'BAKER', 'pay.code': 'HOL', 'pay.rate': 30 },
    bakerOnHolidays,
    { 'pay.code': 'OTHER' },
  ));

// The two rates are the job's standard rate in the latest record before and after the job is
// chosen; the record as opened says 20.00 throughout. A clash is expected as soon as the later of
// them differs from that.
it.each([
  ['nobody else has changed', ['20.00', '20.00'], {}],
  ['somebody else has changed before', ['22.00', '22.00'], { standardRate: 22 }],
  ['somebody else changes later', ['20.00', '22.00'], { standardRate: 22 }],
])('keeps a rate that was typed before its job, whose own %s', async (_, rates, clashes) => {
  const latest = signal(jobs);
  const fixture = openLine(JobRateForm, jobs, { latest });
  await fixture.whenStable();
  const screen = fixture.componentInstance;
  // Typed while no job is chosen, so there is no stored rate yet that it could replace.
  enter(screen, { standardRate: 25 });
  const read = (standardRate: string) =>
    latest.set({ ...jobs, lines: [{ ...bakerOnHolidays, standardRate }] });
  read(rates[0]);
  const [job] = fixture.debugElement.queryAll(By.directive(SelectBox));
  // Set on the select box and not on the form, because its `valueChange` is what calls `choose`.
  // Writing to the form alone would skip the comparison of the two records.
  (job.componentInstance as SelectBox<string>).value.set('BAKER');
  read(rates[1]);
  const draft = screen.form().value as Draft<object>;
  // The typed 25 must survive both the choice of the job and the later change by somebody else,
  // which shows up in the clashes and in the hint instead.
  expect(draft()).toMatchObject({ job: 'BAKER', standardRate: 25 });
  expect(draft.clashes()).toEqual(clashes);
  await fixture.whenStable();
  const { textContent } = fixture.nativeElement as HTMLElement;
  // The hint shows the amount as a number, so '20.00' appears as 20.
  expect(textContent).toContain(`Replaces ${Number(rates[1])} per hour in all lines of this job.`);
});

// The standard rate and the pay rate each have a lower limit of 0, so -5 must fail in both fields.
it('refuses amounts that nobody can be paid', () => {
  const { componentInstance: screen } = openLine(JobRateForm);
  expectRefused(screen.form, ['standardRate', 'pay.rate'], [-5]);
});
