/*
 * Lists an employee's job rates and lets the user add to them or delete one. The definition handed
 * to the list component holds what it needs: how to read, how to turn the reply into lines and
 * options, which columns and form to use, and how to delete. The reply nests rates within jobs,
 * whereas the grid needs flat lines, so the jobs are spread out first.
 */
import { Component, inject, input } from '@angular/core';
import type { SelectedEmployee } from '../../core/session/session-fields';
import { codeOptions } from '../../core/ui/select-box/options';
import { defineList } from '../change-dialog/list';
import { ListChange } from '../change-dialog/list-change';
import { ClientEmployeePayrollJobRatesService } from '../payroll-changes/payroll-services';
import { JobRateForm, type JobRate, type JobRateLine } from './job-rate-form';

interface Job {
  jobCode: string;
  jobCodeDescription: string;
  standardRate: number | string;
  /** Every job has its own. */
  recordChecksum: string;
  jobRateLineItems?: JobRateLine[];
}

interface JobRatesReply {
  employeeJobRates?: Job[];
  availableJobCodes?: { jobCode: string; jobCodeDescription: string }[];
  availableClientPayCodes?: { payCode: string; payDescription: string }[];
}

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
    // Each list may be absent from the reply. Without jobs there are simply no lines.
    record: (reply) => ({
      lines: (reply.employeeJobRates ?? []).flatMap(ratesOf),
      jobs: codeOptions(reply.availableJobCodes, 'jobCode', 'jobCodeDescription'),
      payCodes: codeOptions(reply.availableClientPayCodes, 'payCode', 'payDescription'),
    }),
    columns: [
      { field: 'jobCodeDescription', caption: 'Job Code' },
      { field: 'standardRate' },
      { field: 'payCodeDescription', caption: 'Pay Code' },
      { field: 'payRate', caption: 'Rate' },
      { field: 'multiFactor', caption: 'Mult Factor' },
      { field: 'actualJobRate', caption: 'Actual Rate' },
    ],
    addText: 'Add Job Rate',
    form: JobRateForm,
    question: 'Are you sure you want to delete this code?',
    // The job code and the index of the pay code together name the one rate to delete; other rates
    // of the same job are not mentioned in the request.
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

/** A job without rates of its own stands in one line, too. */
function ratesOf({ jobRateLineItems, ...job }: Job): JobRate[] {
  // Fills the columns of a job without rates with blanks, so that its code and standard rate still
  // show.
  const none: JobRateLine = {
    payCodeIndex: '1',
    payCode: null,
    payCodeDescription: '',
    payRate: '',
    billRate: '',
    multiFactor: '',
    actualJobRate: '',
  };
  const lines = jobRateLineItems?.length ? jobRateLineItems : [none];
  // A job with two rates gives two lines that share its code, standard rate and checksum. The
  // fields of the line are spread last and win over those of the job if names coincide.
  return lines.map((line) => ({ ...job, ...line }));
}
