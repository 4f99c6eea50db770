/*
 * Shows the job rates of an employee in a change list and deletes them there. The reply nests rate
 * lines under their jobs, and the list's record flattens them into one line per rate, so each line
 * carries both its job and its pay code. The options for jobs and pay codes come from the same
 * reply and go along in the record with the lines. A deletion names its target by job code and
 * line index together.
 */
import { Component, inject, input } from '@angular/core';
import type { SelectedEmployee } from '../../../core/session/session-fields';
import { codeOptions } from '../../../core/ui/select-box/options';
import { defineList } from '../../change-dialog/list';
import { ListChange } from '../../change-dialog/list-change';
import { ClientEmployeePayrollJobRatesService } from './client-employee-payroll-job-rates-service';
import { JobRateForm, type Job, type JobRateLine } from './job-rate-form';

interface JobRatesReply {
  employeeJobRates: (Job & { jobRateLineItems: JobRateLine[] })[];
  availableJobCodes: { jobCode: string; jobCodeDescription: string }[];
  availableClientPayCodes: { payCode: string; payDescription: string }[];
}

/**
 * Stands in for the rates of a job that has none. Its index of '1' keeps the line unlocked, since
 * isLocked tests for a missing index.
 */
const noRate: JobRateLine = {
  payCodeIndex: '1',
  payCode: null,
  payCodeDescription: '',
  payRate: '',
  billRate: '',
  multiFactor: '',
  actualJobRate: '',
};

@Component({
  selector: 'app-employee-payroll-job-rates',
  imports: [ListChange],
  template: `<app-list-change [list]="list" [employee]="clientEmployee()" />`,
})
export class JobRates {
  readonly clientEmployee = input.required<SelectedEmployee>();

  private readonly service = inject(ClientEmployeePayrollJobRatesService);

  protected readonly list = defineList({
    title: 'Job Rates',
    read: this.service.getEmployeeJobRates<JobRatesReply>,
    // A job with two rates gives two lines that repeat the job's fields, and a job with none gives
    // one line with empty rates. A missing list of jobs counts as empty.
    record: (reply) => ({
      lines: (reply.employeeJobRates ?? []).flatMap(({ jobRateLineItems, ...job }) => {
        // A job without rates of its own stands in one line, too.
        const lines = jobRateLineItems?.length ? jobRateLineItems : [noRate];
        // The rate is spread last, so its value wins where a job and a rate have a field of the
        // same name.
        return lines.map((line) => ({ ...job, ...line }));
      }),
      jobs: codeOptions(reply.availableJobCodes, 'jobCode', 'jobCodeDescription'),
      payCodes: codeOptions(reply.availableClientPayCodes, 'payCode', 'payDescription'),
    }),
    columns: [
      { id: 'job', caption: 'Job Code', value: (line) => line.jobCodeDescription || line.jobCode },
      { field: 'standardRate' },
      {
        id: 'payCode',
        caption: 'Pay Code',
        value: (line) => line.payCodeDescription || line.payCode,
      },
      { field: 'payRate', caption: 'Rate' },
      { field: 'multiFactor', caption: 'Mult Factor' },
      { field: 'actualJobRate', caption: 'Actual Rate' },
    ],
    addText: 'Add Job Rate',
    form: JobRateForm,
    // Without its place it can't be told which line is meant.
    isLocked: ({ payCodeIndex }) => !payCodeIndex,
    question: 'Are you sure you want to delete this code?',
    // The index alone doesn't name a line here, as lines of different jobs can share one; the job
    // code goes with it.
    remove: ({ jobCode, payCodeIndex }, { recordChecksum, employeeId, clientId }) =>
      this.service.deleteEmployeeJobRates({
        recordChecksum,
        jobCode,
        employeeId,
        clientId,
        jobRateLineItems: [{ payCodeIndex }],
      }),
  });
}
