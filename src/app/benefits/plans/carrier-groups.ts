import type { Sparse } from '../../core/back-office/filled';
import { wellnessItems, type WellnessItem } from '../wellness-plans-card/wellness-contents';
import type { ActivePlan, CarrierWellness } from './client-benefits-plan-service';

/** Plans of one carrier, and what it offers for health beside them. */
interface CarrierGroup {
  /** Empty for the plans without a carrier. */
  grpTitle: string;
  medicalPlanData: ActivePlan[];
  wellnessPlanData: WellnessItem[];
}

/** In the order of the plans. One carrier may be spelled in capitals or not. */
export function carrierGroups(
  plans: readonly ActivePlan[],
  wellness: readonly Sparse<CarrierWellness>[],
): CarrierGroup[] {
  const groups = new Map<string, CarrierGroup>();
  for (const plan of plans) {
    const grpTitle = plan.teleMedicineContent ?? '';
    const carrier = grpTitle.toLowerCase();
    const group = groups.get(carrier) ?? { grpTitle, medicalPlanData: [], wellnessPlanData: [] };
    group.medicalPlanData.push(plan);
    groups.set(carrier, group);
  }
  for (const { insuranceProvider, contents } of wellness) {
    const group = groups.get((insuranceProvider ?? '').toLowerCase());
    group?.wellnessPlanData.push(...wellnessItems(contents));
  }
  return [...groups.values()];
}

/** Each spelling: the back office knows some of them. */
export function carriersOf(plans: readonly ActivePlan[]): string[] {
  return [...new Set(plans.flatMap(({ teleMedicineContent }) => teleMedicineContent || []))];
}
