import { addDays, readDay } from '../dates.ts';
import type { Employee } from '../model.ts';
import type { World } from '../world.ts';

/** Benefits, the 401(k) plan and time off start sixty days after the hiring. */
export function isNewlyHired({ today }: World, { employment }: Employee): boolean {
  return addDays(readDay(employment.lastHireDate), 60) > today;
}
