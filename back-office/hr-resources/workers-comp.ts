/*
 * Answers two requests: the compensation claims of a client, and the forms of a state. Claims are
 * not stored here but worked out on request: workInjuries supplies the injuries, and claimOf adds
 * status, type and day of update with dice made from the claim number.
 */
import { clientsOnly } from '../client-users.ts';
import { addDays, dayText, readDay } from '../dates.ts';
import type { Client } from '../model.ts';
import { form, type Operations } from '../operation.ts';
import { momentOf, workInjuries, type WorkInjury } from '../reports/injuries.ts';
import type { World } from '../world.ts';

/** The older a claim is, the likelier it is closed. */
function claimOf(world: World, { jobs }: Client, injury: WorkInjury) {
  const { claimNumber, employee, day, description } = injury;
  const dice = world.dice(claimNumber);
  // Age in whole days. It is divided by 400 for the chance of the older group: 100 days give 0.25,
  // and from 400 days on the value is 1 or more.
  const age = Math.floor((world.today.getTime() - readDay(day).getTime()) / 86_400_000);
  // Closed stands twice in the list to outweigh reopened, two entries to one. A claim in the other
  // group is open or reopened, but not closed.
  const [status, subStatus] = dice.chance(age / 400)
    ? dice.pick([...closed, ...closed, reopened])
    : dice.pick([...open, reopened]);
  // The limit of the age keeps the update from falling after today: a claim of 30 days is updated
  // at most 30 days after the injury, an old one at most 120.
  const updated = addDays(readDay(day), dice.between(0, Math.min(age, 120)));
  return {
    FirstName: employee.personal.firstName,
    LastName: employee.personal.lastName,
    z_EmployeeOccupation:
      jobs.find(({ code }) => code === employee.employment.jobCode)?.description.toUpperCase() ??
      '',
    SystemClaimNumber: claimNumber,
    luClaimStatus: status,
    datereported: momentOf(day),
    DateUpdated: momentOf(dayText(updated)),
    luClaimType: dice.pick(['Medical Only', 'Lost Time', 'Report Only']),
    z_luClaimSubStatus: subStatus,
    injuryaccidentdetails: description.toUpperCase(),
  };
}

const open = [
  ['Open', 'Treatment authorized'],
  ['Open', 'Waiting for the medical report'],
  ['Open - Pending', 'Under investigation'],
];
/**
 * A single pair, unlike the lists around it, so claimOf adds it without spreading.
 */
const reopened = ['REOPEN', 'New treatment requested'];
const closed = [['Closed', 'Returned to full duty']];

export const workersComp: Operations = {
  getWCCompClaimsList: form(
    clientsOnly(({ world, client }) => ({
      Table: workInjuries(world, client)
        .map((injury) => claimOf(world, client, injury))
        .reverse(),
    })),
  ),
  getGetWCStateForms: form<{ state: string }>(({ input: { state }, origin }) => ({
    Table: (stateForms[state] ?? []).map((Description, index) => {
      // Files are numbered by position, as in AZ-1.pdf and AZ-2.pdf, so the order in stateForms
      // decides which file a title leads to.
      const FileName = `${state}-${index + 1}.pdf`;
      return { FileName, Description, Link: `${origin}/partner/state-forms/${FileName}` };
    }),
  })),
};

/** The other states have none. */
const stateForms: Record<string, string[]> = {
  AZ: ["Workers' Report of Injury", "Notice to Employees about Workers' Compensation and Safety"],
  NV: ['Notice of Injury or Occupational Disease'],
};
