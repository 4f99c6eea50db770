/*
 * Reads job codes from the back office and writes back their state. The templates `noJob` and
 * `noJobClass` serve twice: they give the types, and they fill the entries of a reply.
 * `jobCodeList` wraps the read in a reply that a page can reload and hand on to its dialog.
 */
import { inject, Service } from '@angular/core';
import { map } from 'rxjs';
import { BackOffice } from '../../core/back-office/back-office';
import { allFilled } from '../../core/back-office/filled';
import { bodyOf, replyTo } from '../../core/back-office/reply';

/**
 * `noJob` spreads these fields, so one that is added here becomes part of job codes as well as of
 * job classes.
 */
const noJobClass = {
  jobClass: '',
  jobClassDescription: '',
  jobClassEeoJobGroup: '',
  jobClassEeoJobClass: '',
  /** Whoever does such a job gets no overtime pay. */
  jobClassFlsaExempt: false,
};
export type JobClass = typeof noJobClass;

export const noJob = {
  ...noJobClass,
  jobCode: '',
  jobTitle: '',
  supervisory: false,
  payGradeCode: '',
  specialRequirements: false,
  probationDays: '',
  perDiemPercent: '',
  salesPosition: false,
  tipPosition: false,
  dotPosition: false,
  jobObsolete: false,
  recordChecksum: '',
};
export type JobCode = typeof noJob;

interface PayGrade {
  payGradeCode: string;
  payGradeDescription: string;
}

/** All that can be written of a job code; the rest is changed by the provider's staff. */
type JobCodeState = Pick<JobCode, 'jobCode' | 'jobObsolete' | 'recordChecksum'>;

@Service()
export class JobsService {
  private readonly backOffice = inject(BackOffice);

  /**
   * Pay grades pass through as they came, while job codes and job classes are filled from their
   * templates.
   */
  getJobCodeData() {
    return this.backOffice
      .envelope<{
        companyJobs: JobCode[];
        availableJobClasses: JobClass[];
        availablePayGrades: PayGrade[];
      }>('clientSetupGetJobCode')
      .pipe(
        map(bodyOf),
        map((reply) => ({
          ...reply,
          companyJobs: allFilled(reply.companyJobs, noJob),
          // One without a code can't be chosen.
          availableJobClasses: allFilled(reply.availableJobClasses, noJobClass).filter(
            ({ jobClass }) => jobClass,
          ),
        })),
      );
  }

  /**
   * Takes a whole `JobCode` too, but picks three fields from it, so other changes in the object
   * are not sent. The checksum should be the one that came with the code when it was read.
   */
  setJobCodeData({ jobCode, jobObsolete, recordChecksum }: JobCodeState) {
    return this.backOffice.envelope('clientSetupSetJobCode', {
      jobCode,
      jobObsolete,
      recordChecksum,
    });
  }
}

export type JobCodeList = ReturnType<typeof jobCodeList>;

/**
 * Calls `inject`, so it has to run in an injection context, such as the field initializer of a
 * component.
 */
export function jobCodeList() {
  const service = inject(JobsService);
  // The source is constant because the list depends on no other value; a fresh list takes a
  // `reload()`.
  return replyTo(
    () => true,
    () => service.getJobCodeData(),
  );
}
