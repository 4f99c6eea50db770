import { Component, computed, inject, input } from '@angular/core';
import { replyTo } from '../../core/back-office/reply';
import type { SelectedEmployee } from '../../core/session/session-fields';
import type { GridColumn } from '../../core/ui/data-grid/column';
import { ListChange } from '../change-dialog/list-change';
import { ClientEmployeePayrollJobRatesService } from '../payroll-changes/payroll-services';
import { JobRateForm, type JobRate, type JobRateLine, type JobRateRecord } from './job-rate-form';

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
  availableJobCodes: { jobCode: string; jobCodeDescription: string }[];
  availableClientPayCodes: { payCode: string; payDescription: string }[];
}

@Component({
  selector: 'app-employee-payroll-job-rates',
  imports: [ListChange],
  template: `
    <app-list-change
      action="Job Rates"
      addText="Add Job Rate"
      question="Are you sure you want to delete this code?"
      [employee]="clientEmployee()"
      [reply]="reply"
      [record]="record()"
      [columns]="columns"
      [form]="form"
      [remove]="remove"
    />
  `,
})
export class JobRates {
  readonly clientEmployee = input.required<SelectedEmployee>();

  private readonly service = inject(ClientEmployeePayrollJobRatesService);

  protected readonly reply = replyTo(this.clientEmployee, ({ employeeId, clientId }) =>
    this.service.getEmployeeJobRates<JobRatesReply>(employeeId, clientId),
  );
  protected readonly record = computed((): JobRateRecord | undefined => {
    const reply = this.reply.data();
    return (
      reply && {
        lines: (reply.employeeJobRates ?? []).flatMap(ratesOf),
        jobs: reply.availableJobCodes.map((job) => ({
          value: job.jobCode,
          text: job.jobCodeDescription,
        })),
        payCodes: reply.availableClientPayCodes.map((code) => ({
          value: code.payCode,
          text: code.payDescription,
        })),
      }
    );
  });

  protected readonly form = JobRateForm;
  protected readonly columns: GridColumn<JobRate>[] = [
    { field: 'jobCodeDescription', caption: 'Job Code' },
    { field: 'standardRate' },
    { field: 'payCodeDescription', caption: 'Pay Code' },
    { field: 'payRate', caption: 'Rate' },
    { field: 'multiFactor', caption: 'Mult Factor' },
    { field: 'actualJobRate', caption: 'Actual Rate' },
  ];

  protected readonly remove = ({ recordChecksum, jobCode, payCodeIndex }: JobRate) => {
    const { employeeId, clientId } = this.clientEmployee();
    return this.service.deleteEmployeeJobRates({
      recordChecksum,
      jobCode,
      employeeId,
      clientId,
      jobRateLineItems: [{ payCodeIndex }],
    });
  };
}

/** A job without rates of its own stands in one line, too. */
function ratesOf({ jobRateLineItems, ...job }: Job): JobRate[] {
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
  return lines.map((line) => ({ ...job, ...line }));
}
