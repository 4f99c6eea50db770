/*
 * Adds or edits one line of an employee's job rates: a job with its standard rate, and optionally
 * a pay code with a pay rate. The standard rate belongs to the job and not to the line, so
 * choosing a job brings in its stored rate, and changing it affects all the job's lines. The form
 * compares the record as it was opened with the latest one to notice changes made by others
 * meanwhile. Saving sends the job with this single line in it.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { form, FormField, min, required } from '@angular/forms/signals';
import { newRecord } from '../../../core/back-office/back-office';
import { asRead, type Sparse } from '../../../core/back-office/filled';
import { readMoney } from '../../../core/money/money';
import { NumberField } from '../../../core/ui/field/number-field';
import { ReadOnlyField } from '../../../core/ui/field/read-only-field';
import { withOwn } from '../../../core/ui/select-box/options';
import { SelectBox, type SelectOption } from '../../../core/ui/select-box/select-box';
import { LineForm, LineFormDialog } from '../../change-dialog/line-form';
import type { LineRecord } from '../../change-dialog/list';
import { ClientEmployeePayrollJobRatesService } from './client-employee-payroll-job-rates-service';

/** A line as it comes. */
export type JobRateLine = Sparse<{
  /** Counted within the job. */
  payCodeIndex: string;
  payCode: string | null;
  payCodeDescription: string;
  /**
   * Amounts may come as numbers or as text such as '21.50'. They go through `readMoney` before
   * they are shown or compared.
   */
  payRate: number | string;
  billRate: number | string;
  multiFactor: number | string;
  actualJobRate: number | string;
}>;

/** A job's rate as it comes; every job has a checksum of its own. */
export type Job = Sparse<{
  jobCode: string;
  jobCodeDescription: string;
  standardRate: number | string;
  recordChecksum: string;
}>;

/**
 * Each line repeats the fields of its job, which is how `lineOf` can find a job's rate and
 * checksum in any of them.
 */
type JobRate = Job & JobRateLine;

interface JobRateRecord extends LineRecord<JobRate> {
  jobs: SelectOption<string>[];
  payCodes: SelectOption<string>[];
}

@Component({
  selector: 'app-job-rate-form',
  imports: [FormField, LineFormDialog, NumberField, ReadOnlyField, SelectBox],
  template: `
    <app-line-form item="- Job Rate" saveText="Confirm" [of]="this" [form]="form" [save]="save">
      @if (opened(); as line) {
        <app-read-only-field label="Job Code">{{
          line.jobCodeDescription || line.jobCode
        }}</app-read-only-field>
      } @else {
        <app-select-box
          label="Job Code"
          placeholder="Select Job Code"
          [options]="record().jobs"
          [formField]="form.job"
          (valueChange)="choose($event)"
        />
      }
      <app-number-field
        label="Standard Rate"
        unit="per hour"
        placeholder="Enter Standard Rate"
        [hint]="replaced()"
        [formField]="form.standardRate"
      />
      <app-select-box
        label="Pay Code"
        placeholder="Select Pay Code"
        [options]="payCodes()"
        [formField]="form.pay.code"
      />
      <app-number-field
        label="Pay Rate"
        unit="per hour"
        placeholder="Enter Pay Rate"
        [formField]="form.pay.rate"
      />
    </app-line-form>
  `,
})
export class JobRateForm extends LineForm<JobRate, JobRateRecord> {
  private readonly service = inject(ClientEmployeePayrollJobRatesService);

  /**
   * The opened line's own code is passed along, so that it can still be shown when the client no
   * longer offers it.
   */
  protected readonly payCodes = computed(() => {
    const line = this.line();
    return withOwn(this.record().payCodes, line?.payCode, line?.payCodeDescription);
  });

  /** As chosen for a new line. */
  private readonly job = signal<string | null>(null);

  /**
   * An opened line brings its own values. A new one has just the standard rate of the chosen job,
   * if the employee has that job already. Job and pay code together identify a line, so a new line
   * with the codes of one that somebody else has added meanwhile is taken for that line.
   */
  private readonly model = this.draft(
    (line) => ({
      job: line?.jobCode ?? null,
      standardRate: readMoney((line ?? this.lineOf(this.job()))?.standardRate),
      pay: { code: line?.payCode || null, rate: readMoney(line?.payRate) },
    }),
    { code: ({ job, pay }) => [job, pay.code] },
  );
  /**
   * Pay code and pay rate are optional: a job may be stored with its standard rate alone. Zero is
   * accepted for both rates.
   */
  protected readonly form = form(this.model, ({ job, standardRate, pay }) => {
    required(job);
    required(standardRate);
    min(standardRate, 0);
    min(pay.rate, 0);
  });

  /** A rate may have been typed before its job was chosen. */
  protected readonly replaced = computed(() => {
    // Amounts are compared as numbers, so a stored '20.00' equals an entered 20 and gives no hint.
    // With 25 entered it reads "Replaces 20 per hour in all lines of this job." A job without a
    // stored rate has nothing to replace.
    const { job, standardRate } = this.model();
    const stored = readMoney(this.lineOf(job)?.standardRate);
    return stored === null || standardRate === null || stored === standardRate
      ? ''
      : `Replaces ${stored} per hour in all lines of this job.`;
  });

  protected choose(job: string | null): void {
    // The draft reads this signal, so from here on its stored rate is that of the new job.
    this.job.set(job);
    // Compares the job's rate in the record as opened with the rate in the latest one; `latest`
    // returns a signal, hence the second call. If both say 20, the difference came from choosing
    // the job and is marked as heard. If 20 has become 22, somebody else changed it and the clash
    // stays.
    const [before, now] = [this.record(), this.latest()()].map((record) =>
      readMoney(this.lineOf(job, record)?.standardRate),
    );
    // Another job has another rate; only somebody else's change to it is news to the user.
    if (before === now) this.model.heard();
  }

  protected readonly save = () => {
    const { employeeId, clientId } = this.employee();
    const line = this.line();
    const { job, standardRate, pay } = this.form().value();
    // A new line for a job that the employee has already must carry that job's checksum. Just a
    // job without any line counts as a new record.
    const sameJob = line ?? this.lineOf(job);
    // A blank pay rate is left undefined for a new line, but becomes an empty text for an opened
    // one, where it clears the stored rate. The index is empty for a new line, and the bill rate,
    // which has no field here, is returned as it was read.
    return this.service.setEmployeeJobRates({
      employeeId,
      recordChecksum: sameJob ? sameJob.recordChecksum : newRecord,
      clientId,
      standardRate,
      jobCode: job,
      jobCodeDescription: line
        ? line.jobCodeDescription
        : this.record().jobs.find(({ value }) => value === job)?.text,
      jobRateLineItems: [
        {
          ...asRead({ payRate: pay.rate ?? (line ? '' : undefined) }, line),
          payCodeIndex: line?.payCodeIndex ?? '',
          payCode: pay.code ?? (line ? line.payCode : ''),
          billRate: line ? line.billRate : '',
        },
      ],
    });
  };

  /** All lines of a job share its standard rate and its checksum. */
  private lineOf(job: string | null, { lines } = this.latest()()): JobRate | undefined {
    // The first match will do. Without a chosen job nothing is found, even if some line came
    // without a job code.
    return lines.find(({ jobCode }) => !!job && jobCode === job);
  }
}
