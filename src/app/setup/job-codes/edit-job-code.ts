/*
 * Edits a job code in a form and saves it in one of two ways. Newly marking a code as obsolete is
 * confirmed and written directly, followed by a support case if other fields were edited too;
 * without a new mark, the support case is all that is sent. The draft comes from the stored job in
 * the shared list. `retires` and `isChanged` are derived from the form and steer its rules, the
 * text of the button and the saving alike, so these three have to stay in step.
 */
import { Component, computed, inject, input, type Signal } from '@angular/core';
import {
  applyWhen,
  disabled,
  form,
  FormField,
  maxLength,
  min,
  pattern,
  required,
} from '@angular/forms/signals';
import { filter, from, switchMap, type Observable } from 'rxjs';
import { codeOptions, withOwn } from '../../core/ui/select-box/options';
import { SupportClientSpaceCase } from '../../support/case/support-client-space-case';
import { draftOf } from '../../core/back-office/draft';
import { listIn, proven } from '../../core/back-office/fate';
import { isRefused } from '../../core/back-office/reply';
import { Sequences, type Answered } from '../../core/back-office/sequences';
import { defaultText } from '../../core/messages/display-alert-message-service';
import { readMoney } from '../../core/money/money';
import { settings } from '../../core/settings';
import { Dialog } from '../../core/ui/dialog/dialog';
import { FormDialog } from '../../core/ui/dialog/form-dialog';
import { NumberField } from '../../core/ui/field/number-field';
import { ReadOnlyField } from '../../core/ui/field/read-only-field';
import { TextField } from '../../core/ui/field/text-field';
import { SelectBox } from '../../core/ui/select-box/select-box';
import { joined } from '../../core/ui/text/texts';
import { WebLink } from '../../core/ui/text/web-link';
import { question } from '../question';
import { JobsService, noJob, type JobClass, type JobCode, type JobCodeList } from './jobs-service';

/**
 * Only "Obsolete" is written at once. For a new code, or any other change, a support case asks the
 * provider's staff.
 */
@Component({
  selector: 'app-edit-job-code',
  imports: [FormDialog, FormField, NumberField, ReadOnlyField, SelectBox, TextField, WebLink],
  templateUrl: './edit-job-code.html',
})
export class EditJobCode {
  readonly jobs = input.required<JobCodeList>();
  /** None when one is asked for. */
  readonly code = input<string>();

  private readonly service = inject(JobsService);
  private readonly supportCases = inject(SupportClientSpaceCase);
  private readonly sequences = inject(Sequences);
  private readonly dialog = inject(Dialog);
  protected readonly descriptionsUrl = settings.jobClassDescriptionsUrl;

  /**
   * Undefined for a new code, and as long as the list isn't known.
   */
  protected readonly stored = computed(() =>
    this.jobs()
      .known()
      ?.companyJobs.find(({ jobCode }) => jobCode === this.code()),
  );
  /**
   * `noJob` supplies the fields when nothing is stored. The two amounts are converted for the
   * form: "12.5" becomes 12.5.
   */
  protected readonly form = form(
    draftOf(this.stored, (job = noJob) => ({
      ...job,
      probationDays: readMoney(job.probationDays),
      perDiemPercent: readMoney(job.perDiemPercent),
    })),
    (job) => {
      disabled(job.jobCode, { when: () => !!this.code() });
      // The mark can be set, but not taken back once it is stored.
      disabled(job.jobObsolete, { when: () => !!this.stored()?.jobObsolete });
      // An old code may break the rules, and is retired all the same.
      applyWhen(
        job,
        () => !this.retires() || this.isChanged(),
        (job) => {
          required(job.jobCode);
          maxLength(job.jobCode, 30);
          // "B/2" passes and "B 2" doesn't. The pattern accepts an empty code, which is left to
          // `required`.
          pattern(job.jobCode, /^[A-Za-z0-9/-]*$/, {
            message: 'Please use only letters, digits, "-" and "/".',
          });
          required(job.jobTitle);
          maxLength(job.jobTitle, 30);
          required(job.jobClass);
          min(job.probationDays, 0);
        },
      );
    },
  );

  /**
   * True for a new mark only: a job that is obsolete already is treated like any other change. The
   * type is written out because the form's rules read this signal and the signal reads the form, a
   * circle in which TypeScript can't infer it.
   */
  protected readonly retires: Signal<boolean> = computed(
    () => this.form.jobObsolete().value() && !this.stored()?.jobObsolete,
  );
  /** Beside the obsolete mark. */
  protected readonly isChanged: Signal<boolean> = computed(() => {
    // The values only supply the field names here. Dirty means edited by the user, not different:
    // typing the old title again still counts as a change.
    const { jobObsolete, ...fields } = this.form().value();
    return Object.keys(fields).some((name) => this.form[name as keyof typeof fields]().dirty());
  });
  protected readonly saveText = computed(() => {
    // The mark alone gives this text; together with a new title it is "Request Change", since a
    // case follows.
    if (this.retires() && !this.isChanged()) return 'Mark as Obsolete';
    return this.code() ? 'Request Change' : 'Request Code';
  });

  /** Those on offer, and that of an old code. */
  private readonly classes = computed((): JobClass[] => {
    const [offered, stored] = [this.jobs().known()?.availableJobClasses ?? [], this.stored()];
    const isOffered =
      !stored?.jobClass || offered.some(({ jobClass }) => jobClass === stored.jobClass);
    // A stored job carries the fields of its class, so it can stand in for a class that is no
    // longer offered.
    return isOffered ? offered : [stored, ...offered];
  });
  /**
   * Undefined until a class is chosen. `caseInfo` asserts that there is one, which the `required`
   * rule backs whenever a case is asked for.
   */
  protected readonly jobClass = computed(() =>
    this.classes().find(({ jobClass }) => jobClass === this.form.jobClass().value()),
  );
  protected readonly classOptions = computed(() =>
    this.classes().map((jobClass) => ({ value: jobClass.jobClass, text: nameOf(jobClass) })),
  );
  /**
   * `withOwn` keeps the job's own grade in the box, such as G0 when only G1 and G2 are offered.
   */
  protected readonly gradeOptions = computed(() =>
    withOwn(
      codeOptions(this.jobs().known()?.availablePayGrades, 'payGradeCode', 'payGradeDescription'),
      this.stored()?.payGradeCode,
    ),
  );

  /**
   * `as const` keeps the names literal, so that they can serve as typed keys of the form.
   */
  protected readonly flags = [
    { label: 'Is Supervisory?', field: 'supervisory' },
    { label: 'Special Requirements', field: 'specialRequirements' },
    { label: 'Is Sales Position?', field: 'salesPosition' },
    { label: 'Is Tipped Position?', field: 'tipPosition' },
    { label: 'Is D.O.T?', field: 'dotPosition' },
  ] as const;

  protected readonly save = (): Observable<unknown> => {
    if (!this.retires()) return this.sequences.of((answered) => this.request(answered));
    const job = this.stored()!;
    // After any answer but "Yes" the stream ends without a value, and nothing is written.
    const asked = question('obsolete', 'job', job.jobCode, job.jobClassDescription);
    return from(this.dialog.confirm(asked)).pipe(
      filter((answer) => answer === 'Yes'),
      switchMap(() => this.sequences.of((answered) => this.retire(job, answered))),
    );
  };

  /**
   * Writes the stored job with the mark set, not the values of the form: other edits reach the
   * staff through the case alone. A refusal, or a change of nothing but the mark, returns the
   * answer as it is. Otherwise the case is opened next, and its answer is spread over the first,
   * so that its fields win.
   */
  private retire(job: JobCode, answered: Answered): Promise<object> {
    return proven(
      () => answered(this.service.setJobCodeData({ ...job, jobObsolete: true })),
      {
        // Lists the obsolete jobs, among which `isIt` finds this one if the write took effect. A
        // missing list stays undefined, as an empty one would claim that no job is obsolete.
        entries: async () => {
          const jobs = await listIn(answered(this.service.getJobCodeData()), 'companyJobs');
          return jobs?.filter(({ jobObsolete }) => jobObsolete);
        },
        key: ({ jobCode }) => jobCode,
        isIt: ({ jobCode }) => jobCode === job.jobCode,
        texts: { done: `Job code ${job.jobCode} is obsolete.`, 'not done': defaultText },
      },
      async (body) =>
        isRefused(body) || !this.isChanged()
          ? body
          : { ...body, ...(await this.request(answered)) },
    );
  }

  private request(answered: Answered) {
    // The text is built at this point, for a retirement after the write, so the form must still
    // hold the edits by then.
    const request = {
      caseInfo: this.caseInfo(),
      caseType: 384,
      category: 'Client Data',
      priority: 'Medium',
      subject: 'Request to Add/Edit Job Code',
    };
    return this.supportCases.open(request, answered, (opened) => opened);
  }

  private caseInfo(): string {
    const [job, jobClass] = [this.form().value(), this.jobClass()!];
    // A grade newly chosen is sent by its name, "Senior" for G2. An untouched one goes by its
    // code, as does one without an option.
    const newGrade =
      this.form.payGradeCode().dirty() &&
      this.gradeOptions().find(({ value }) => value === job.payGradeCode);
    // A flag that was never set is none.
    const flag = (name: keyof typeof job) =>
      job[name] || (this.form[name]().dirty() ? false : null);
    // Choosing another class changes just its name in the form, so its description, exemption and
    // EEO fields are taken from the class itself. `??` keeps a zero: 0 probation days are sent as
    // 0, and only a missing number becomes empty.
    const fields = {
      Code: job.jobCode,
      Title: job.jobTitle,
      Description: jobClass.jobClassDescription,
      Exempt: jobClass.jobClassFlsaExempt,
      JobClass: nameOf(jobClass),
      EEOJobGroup: jobClass.jobClassEeoJobGroup,
      EEOJobClass: jobClass.jobClassEeoJobClass,
      Supervisory: flag('supervisory'),
      PayGrade: newGrade ? newGrade.text : job.payGradeCode,
      SpecialRequirements: flag('specialRequirements'),
      ProbationDays: job.probationDays ?? '',
      PerDiemPercent: job.perDiemPercent ?? '',
      IsSalesPosition: flag('salesPosition'),
      IsTippedPosition: flag('tipPosition'),
      IsDOT: flag('dotPosition'),
      JobObsolete: flag('jobObsolete'),
    };
    // The order of the keys above is the order of the lines. Null is written out, as in "IsDOT =
    // null".
    return Object.entries(fields)
      .map(([name, value]) => `${name} = ${value}\n`)
      .join('');
  }
}

function nameOf({ jobClass, jobClassEeoJobGroup }: JobClass): string {
  // Class OFFICE in group 5 gives "OFFICE 5", both in the select box and in the case.
  return joined(' ', jobClass, jobClassEeoJobGroup);
}
