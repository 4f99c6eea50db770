import { inject, Service, signal } from '@angular/core';
import { BackOffice } from '../../core/back-office/back-office';
import type { Sparse } from '../../core/back-office/filled';
import type { WellnessContents } from '../wellness-plans-card/wellness-contents';

export type PlanType = 'MEDICAL' | 'ANCILLARY' | 'SUPPLEMENTAL';

/** A plan that the company offers. */
export interface ActivePlan {
  planId: string;
  planType: PlanType;
  planYear?: string;
  planDescription: string;
  employeesEnrolled: number;
  /** The carrier's site. */
  carrierUrl?: string;
  /** Medical plans: the carrier, in the spelling of this plan. */
  teleMedicineContent?: string;
}

interface EnrolledEmployee {
  employeeId: string;
  empFirstName: string;
  empLastName: string;
}

export interface CarrierWellness {
  insuranceProvider: string;
  contents?: WellnessContents;
}

@Service()
export class ClientBenefitsPlanService {
  private readonly backOffice = inject(BackOffice);

  /** The tabs above the plans rest until the list is there. */
  readonly isBenefitsDataLoading = signal(false);

  getBenefitsActiveList(filterPlanType: PlanType) {
    return this.backOffice.envelope<{ BenefitPlans?: Sparse<ActivePlan>[] | null }>(
      'clientGetAciveBenefits',
      {
        filterPlanType,
      },
    );
  }

  getBenefitsActivePlansList(planId: string) {
    return this.backOffice.envelope<{ employeesOnPlan?: Sparse<EnrolledEmployee>[] | null }>(
      'clientGetAciveBenefitEmployees',
      { planId },
    );
  }

  /** `carriers` in each spelling that the plans have. */
  getClientWellnessPlanData(carriers: readonly string[]) {
    return this.backOffice.plain<{ response?: Sparse<CarrierWellness>[] | null }>(
      'benefitsGetCSWWellnessPlans',
      {
        correlationId: crypto.randomUUID(),
        tRef: carriers,
      },
    );
  }
}
