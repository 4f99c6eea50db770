import { inject, Service, signal } from '@angular/core';
import { BackOffice } from '../../core/back-office/back-office';
import type { WellnessContents } from '../wellness-plans-card/wellness-contents';

export type PlanType = 'MEDICAL' | 'ANCILLARY' | 'SUPPLEMENTAL';

/** A plan that the company offers. */
export interface ActivePlan {
  planId: string;
  planType?: PlanType;
  planYear?: string;
  planDescription: string;
  employeesEnrolled?: number;
  /** The carrier's site. */
  carrierUrl?: string;
  /** Medical plans: the carrier, in the spelling of this plan. */
  teleMedicineContent?: string;
}

export const noPlan: ActivePlan = { planId: '', planDescription: '' };

export const noEmployee = { employeeId: '', empFirstName: '', empLastName: '' };

export interface CarrierWellness {
  insuranceProvider: string;
  contents: WellnessContents;
}

@Service()
export class ClientBenefitsPlanService {
  private readonly backOffice = inject(BackOffice);

  /** The tabs above the plans rest until the list is there. */
  readonly isBenefitsDataLoading = signal(false);

  getBenefitsActiveList(filterPlanType: PlanType) {
    return this.backOffice.envelope<{ BenefitPlans: ActivePlan[] }>('clientGetAciveBenefits', {
      filterPlanType,
    });
  }

  getBenefitsActivePlansList(planId: string) {
    return this.backOffice.envelope<{ employeesOnPlan: (typeof noEmployee)[] }>(
      'clientGetAciveBenefitEmployees',
      { planId },
    );
  }

  /** `carriers` in each spelling that the plans have. */
  getClientWellnessPlanData(carriers: readonly string[]) {
    return this.backOffice.plain<{ response: CarrierWellness[] }>('benefitsGetCSWWellnessPlans', {
      correlationId: crypto.randomUUID(),
      tRef: carriers,
    });
  }
}
