import { inject, Service } from '@angular/core';
import { BackOffice } from '../../core/back-office/back-office';
import { replyTo } from '../../core/back-office/reply';

export interface JobClass {
  jobClass: string;
  jobClassDescription: string;
  jobClassEeoJobGroup: string;
  jobClassEeoJobClass: string;
  /** Whoever does such a job gets no overtime pay. */
  jobClassFlsaExempt: boolean;
}

export interface JobCode extends JobClass {
  jobCode: string;
  jobTitle: string;
  supervisory: boolean;
  payGradeCode: string;
  specialRequirements: boolean;
  probationDays: string;
  perDiemPercent: string;
  salesPosition: boolean;
  tipPosition: boolean;
  dotPosition: boolean;
  jobObsolete: boolean;
  recordChecksum: string;
}

export interface PayGrade {
  payGradeCode: string;
  payGradeDescription: string;
}

/** All that can be written of a job code; the rest is changed by the provider's staff. */
type JobCodeState = Pick<JobCode, 'jobCode' | 'jobObsolete' | 'recordChecksum'>;

@Service()
export class JobsService {
  private readonly backOffice = inject(BackOffice);

  getJobCodeData() {
    return this.backOffice.envelope<{
      companyJobs?: JobCode[];
      availableJobClasses?: JobClass[];
      availablePayGrades?: PayGrade[];
    }>('clientSetupGetJobCode');
  }

  setJobCodeData({ jobCode, jobObsolete, recordChecksum }: JobCodeState) {
    return this.backOffice.envelope('clientSetupSetJobCode', {
      jobCode,
      jobObsolete,
      recordChecksum,
    });
  }
}

export type JobCodeList = ReturnType<typeof jobCodeList>;

export function jobCodeList() {
  const service = inject(JobsService);
  return replyTo(
    () => true,
    () => service.getJobCodeData(),
  );
}
