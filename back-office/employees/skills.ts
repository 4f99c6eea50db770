/*
 * Reads, saves and deletes the skills of an employee. All three operations take their lines from
 * one kept list, which is drawn from the dice of that employee. Reading numbers the lines from 1
 * and adds a checksum of the list; saving and deleting send both back to say which line they mean
 * and which state of the list they saw. The edit itself is passed as a function to changeEmployee,
 * together with the list it touches.
 */
import { clientEnvelope } from '../client-users.ts';
import { addDays, dayText, readDay } from '../dates.ts';
import type { Employee } from '../model.ts';
import { Refusal, type Operations } from '../operation.ts';
import { checksum, deleteLine, saveLine } from '../records.ts';
import { keepEach, type World } from '../world.ts';
import { changeEmployee } from './change-log.ts';
import { employeeOf, type Named } from './find.ts';

interface SkillLine {
  employeeSkillCode: string;
  employeeSkillComment: string;
  employeeSkillCompetencyLevel: number | string | null;
  employeeSkillDateCertified: string;
  employeeSkillDateRenew: string;
}

type SentLines = Named & {
  recordChecksum: string;
  employeeSkillCodes: [Partial<SkillLine> & { employeeSkillCodeIndex: string }];
};

/** Some may drive a forklift, for two years at a time; who has left, since the last years there. */
export const skills = keepEach((world: World, employee: Employee): SkillLine[] => {
  const dice = world.dice(employee.employeeId, 'skills');
  if (dice.chance(0.6)) return [];
  const { statusCode, statusDate } = employee.employment;
  // For somebody with status TM the status date takes the place of today, so the certificate dates
  // from before the end of the employment.
  const lastDay = statusCode === 'TM' ? readDay(statusDate) : world.today;
  const certified = addDays(lastDay, -dice.between(1, 700));
  // Two calendar years are added, so 06/15/2025 is renewed on 06/15/2027. A certificate of
  // February 29 rolls over to March 1, as the year two years later has no such day.
  const renewed = new Date(certified.getFullYear() + 2, certified.getMonth(), certified.getDate());
  return [
    {
      employeeSkillCode: 'FRK',
      employeeSkillComment: '',
      employeeSkillCompetencyLevel: dice.between(5, 10) * 10,
      employeeSkillDateCertified: dayText(certified),
      employeeSkillDateRenew: dayText(renewed),
    },
  ];
});

export const skillOperations: Operations = {
  clientEmployeeSkillCodeData: clientEnvelope<Named>((call) => {
    const employee = employeeOf(call);
    const lines = skills(call.world, employee);
    // The index is only added on the way out; the checksum covers the lines without it.
    return {
      employeeSkillCodesList: [
        {
          employeeSkillCodes: lines.map((line, index) => ({
            employeeSkillCodeIndex: String(index + 1),
            ...line,
          })),
          recordChecksum: checksum(lines),
        },
      ],
      availableSkillCodes: call.world
        .client(employee.clientId)
        .skills.map(({ code, description }) => ({
          employeeSkillCode: code,
          employeeSkillDescription: description,
        })),
    };
  }),

  clientEmployeeSetSkillCodeData: clientEnvelope<SentLines>((call) => {
    const employee = employeeOf(call);
    const lines = skills(call.world, employee);
    const { employeeSkillCodes, recordChecksum } = call.input;
    // Only the first of the sent lines counts. A missing code becomes "", which the check below
    // refuses.
    const [{ employeeSkillCodeIndex, employeeSkillCode = '', ...sent }] = employeeSkillCodes;
    // The line being edited is left out, so it may keep its own code: index "2" of three lines
    // compares with the first and the third. An index that fits no line compares with all of them.
    const others = lines.filter((_, index) => index + 1 !== Number(employeeSkillCodeIndex));
    if (!employeeSkillCode) throw new Refusal('Please enter the skill.');
    if (others.some((line) => line.employeeSkillCode === employeeSkillCode)) {
      throw new Refusal('The employee has this skill already.');
    }
    // The line is built anew rather than merged with the old one, so a member that wasn't sent
    // ends up empty instead of keeping its former value.
    const line = {
      employeeSkillCode,
      employeeSkillComment: sent.employeeSkillComment ?? '',
      employeeSkillCompetencyLevel: sent.employeeSkillCompetencyLevel ?? '',
      employeeSkillDateCertified: sent.employeeSkillDateCertified ?? '',
      employeeSkillDateRenew: sent.employeeSkillDateRenew ?? '',
    };
    const write = () => saveLine(lines, employeeSkillCodeIndex, line, recordChecksum);
    changeEmployee(call, employee, write, { kept: { skills: lines } });
    return { recordUpdateStatus: ['The skill has been saved.'] };
  }),

  clientEmployeeDeleteSkillCodeData: clientEnvelope<SentLines>((call) => {
    const employee = employeeOf(call);
    const lines = skills(call.world, employee);
    const { employeeSkillCodes, recordChecksum } = call.input;
    // Only the index and the checksum matter here; whatever else was sent with the line is
    // ignored.
    const write = () =>
      deleteLine(lines, employeeSkillCodes[0].employeeSkillCodeIndex, recordChecksum);
    changeEmployee(call, employee, write, { kept: { skills: lines } });
    return { recordUpdateStatus: ['The skill has been deleted.'] };
  }),
};
