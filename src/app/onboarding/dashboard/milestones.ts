import type { Sparse } from '../../core/back-office/filled';
import { isSameText } from '../../core/ui/text/texts';
import type { Milestone } from '../onboarding-service';

export interface StepCard {
  name: string;
  url: string;
  /** None while nobody knows. */
  percent?: number;
  color: 'red' | 'blue' | 'green';
  status: string;
  /** Date and time until which it should be done. */
  due: string | null;
  isLate: boolean;
}

interface Progress {
  name: string;
  url: string;
  percent?: number;
  /** "Finalize & Submit" is due at the end of the onboarding, the others at its start. */
  isLast?: boolean;
}

/** The milestone that tells when the onboarding starts and ends. */
export function gettingStarted(
  milestones: readonly Sparse<Milestone>[] | null | undefined,
): Sparse<Milestone> | undefined {
  return milestones?.findLast(({ MilestoneTitle }) =>
    isSameText(MilestoneTitle, 'Getting Started'),
  );
}

export function cardOf(
  { name, url, percent, isLast = false }: Progress,
  milestone: Sparse<Milestone> | undefined,
  isSubmitted: boolean,
): StepCard {
  const due = (isLast ? milestone?.EndDate : milestone?.StartDate) ?? null;
  const card = { name, url, percent, due, status: milestone?.MilestoneStatus ?? '-' };
  if (isSubmitted) {
    return { ...card, percent: 100, color: 'green', status: 'Complete', isLate: false };
  }
  const isOver = !due || new Date(due) <= new Date();
  const color = isLast || percent === 100 ? 'green' : percent ? 'blue' : 'red';
  return { ...card, color: isOver ? 'red' : color, isLate: isOver && !!due };
}
