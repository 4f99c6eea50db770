/*
 * Makes up work injuries for a client and lists those of one year as a log of claims. workInjuries
 * walks from 1100 days ago to today in random steps and gives each injury to someone already hired
 * by then. The report filters that list by year and rewrites its dates.
 */
import { clientsOnly } from '../client-users.ts';
import { addDays, dayText, readDay } from '../dates.ts';
import { activeAt, fullName } from '../employees/find.ts';
import type { Client, Employee } from '../model.ts';
import { form, type Operations } from '../operation.ts';
import { keepEach, type World } from '../world.ts';

/** Something that happened to an employee at work. */
export interface WorkInjury {
  /**
   * Counts up within a client in order of day, from WC-1001-001 on for client 1001.
   */
  claimNumber: string;
  employee: Employee;
  /**
   * MM/DD/YYYY, which the year filter and momentOf both rely on.
   */
  day: string;
  description: string;
}

const accidents = [
  'Slipped on a wet floor and sprained the left ankle.',
  'Cut a finger while opening a box.',
  'Strained the back while lifting a crate that was too heavy to be carried by one person.',
  'Burned the right hand on a hot surface.',
  'Got dust in both eyes.',
];

/** Some in each of the last years, the earliest first; where thousands work, every few days. */
export const workInjuries = keepEach((world: World, client: Client): WorkInjury[] => {
  const { clientId } = client;
  const dice = world.dice(clientId, 'injuries');
  const people = activeAt(world, client).map((employee) => ({
    employee,
    hired: readDay(employee.employment.lastHireDate),
  }));
  // Days between two injuries, at least and at most. Exactly 1000 people still get the longer
  // gaps.
  const [soonest, latest] = people.length > 1000 ? [1, 2] : [20, 90];
  const injuries: WorkInjury[] = [];
  // The loop has no condition of its own and ends at the return below.
  for (let day = addDays(world.today, -1100); ; day = addDays(day, dice.between(soonest, latest))) {
    if (day > world.today) return injuries;
    const atWork = people.filter(({ hired }) => hired <= day);
    // Nobody was hired yet: the day passes without using up a claim number.
    if (!atWork.length) continue;
    injuries.push({
      claimNumber: `WC-${clientId}-${String(injuries.length + 1).padStart(3, '0')}`,
      employee: dice.pick(atWork).employee,
      day: dayText(day),
      description: dice.pick(accidents),
    });
  }
});

/** "MM/DD/YYYY" as the older calls write it. */
export function momentOf(day: string): string {
  // "06/15/2026" becomes "2026-06-15T00:00:00".
  return `${day.slice(6)}-${day.slice(0, 2)}-${day.slice(3, 5)}T00:00:00`;
}

export const injuryReports: Operations = {
  clientSOAPOshaLogRpt: form(
    clientsOnly<{ year: string }>(({ input, world, client }) => ({
      Table: workInjuries(world, client)
        .filter(({ day }) => day.endsWith(input.year))
        .map(({ claimNumber, employee, day, description }) => ({
          claimNo: claimNumber,
          claimName: fullName(employee),
          claimDate: momentOf(day),
          claimDescription: description,
        })),
    })),
  ),
};
