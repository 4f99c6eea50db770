import type { Sparse } from '../../core/back-office/filled';
import type { OwnPlan } from './employee-benefits-plan-service';

/** The kinds of plans, and how links name their sections. */
export const planAnchors = {
  MEDICAL: 'medicalContent',
  ANCILLARY: 'ancillaryContent',
  SUPPLEMENTAL: 'supplementalContent',
  WELLNESS: 'wellnessContent',
};

export type PlanKind = keyof typeof planAnchors;

/** Whether the employee is in the plan, which may only be offered. */
export function isEnrolled({ planStatus }: OwnPlan): boolean {
  return planStatus !== 'AVAILABLE';
}

/** What a card says, which marks as enrolled only who is: an empty badge doesn't show. */
export function wordsFor<Words extends { txt_enroll: string }>(isEnrolled: boolean, words: Words) {
  return isEnrolled ? words : { ...words, txt_enroll: '' };
}

export function plansOf<Plan extends Sparse<OwnPlan>>(kind: PlanKind, plans: readonly Plan[]) {
  return plans.filter(({ solvaneCategory }) => solvaneCategory?.toUpperCase() === kind);
}

/** Which kinds the employee has. The first medical plan tells whether its carrier offers more. */
export function planKinds(plans: readonly Sparse<OwnPlan>[]): PlanKind[] {
  const [medical] = plansOf('MEDICAL', plans);
  return (Object.keys(planAnchors) as PlanKind[]).filter((kind) =>
    kind === 'WELLNESS'
      ? medical && medical.teleMedicineContent !== ''
      : plansOf(kind, plans).length > 0,
  );
}
