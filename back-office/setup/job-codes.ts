/*
 * Lists a client's jobs with their class, pay grade and other details, and lets a job be made
 * obsolete or active again. Most of what a reply says about a job is worked out by `jobCode` on
 * each request, from its code and pay, and is not stored. A save therefore touches just the
 * `obsolete` flag of the stored job, guarded by the checksum from the reply.
 */
import { clientEnvelope } from '../client-users.ts';
import { codes } from '../codes.ts';
import type { Client, Job } from '../model.ts';
import { Refusal, type Operations } from '../operation.ts';
import { change, checksum, type Sent } from '../records.ts';

/** The categories in which employers report their jobs to the EEOC. */
const jobClasses = [
  ['MGR', 'Managers', '1.2', 'First/Mid-Level Officials and Managers', 'MANAGER'],
  ['PROF', 'Professionals', '2', 'Professionals', 'DESIGNER', 'PRODUCER', 'PLANNER'],
  ['SALES', 'Sales Staff', '4', 'Sales Workers', 'SELLER'],
  ['OFFICE', 'Office Staff', '5', 'Administrative Support Workers', 'CLERK'],
  ['CRAFT', 'Skilled Trades', '6', 'Craft Workers', 'BAKER', 'ICER'],
  ['DRIVE', 'Drivers and Machine Operators', '7', 'Operatives', 'DRIVER'],
  ['SERV', 'Service Staff', '9', 'Service Workers', 'BARISTA', 'COOK', 'RUNNER'],
  ['LABOR', 'Helpers', '8', 'Laborers and Helpers'],
].map(([jobClass, description, group, eeoClass, ...jobs]) => ({
  jobs,
  sent: {
    jobClass,
    jobClassEeoJobGroup: group,
    jobClassEeoJobClass: eeoClass,
    jobClassDescription: description,
    jobClassFlsaExempt: ['MGR', 'PROF'].includes(jobClass),
  },
}));

const payGrades = codes('G1 Entry Level', 'G2 Experienced', 'G3 Senior');

export const jobCodeOperations: Operations = {
  clientSetupGetJobCode: clientEnvelope(({ client }) => ({
    companyJobs: client.jobs.map((job) => jobCode(client, job)),
    availableJobClasses: jobClasses.map(({ sent }) => sent),
    availablePayGrades: gradesOf(client).map(({ code, description }) => ({
      payGradeCode: code,
      payGradeDescription: description,
    })),
  })),

  clientSetupSetJobCode: clientEnvelope<Sent<{ jobCode: string; jobObsolete: boolean }>>(
    ({ input: { jobCode, jobObsolete, recordChecksum }, client }) => {
      const job = client.jobs.find(({ code }) => code === jobCode);
      if (!job) throw new Refusal('There is no such job code.');
      change(job, { obsolete: jobObsolete, recordChecksum });
      const state = jobObsolete ? 'obsolete' : 'active again';
      return { recordUpdateStatus: [`Job code ${jobCode} is ${state}.`] };
    },
  ),
};

function jobCode(client: Client, job: Job) {
  const [pay] = job.pay;
  // Grades by the first figure of the job's pay: 19.99 gives G1, 20 gives G2 and 28 gives G3.
  // Where the client has no grades, the lookup finds nothing and the code is sent empty.
  const grade = gradesOf(client)[pay < 20 ? 0 : pay < 28 ? 1 : 2];
  // A job that no class names falls to the last one, LABOR, so that entry has to stay at the end
  // of `jobClasses`.
  const { sent: jobClass } =
    jobClasses.find(({ jobs }) => jobs.includes(job.code)) ?? jobClasses.at(-1)!;
  return {
    jobCode: job.code,
    jobTitle: job.description,
    ...jobClass,
    supervisory: job.code === 'MANAGER',
    payGradeCode: grade?.code ?? '',
    specialRequirements: false,
    probationDays: '90',
    perDiemPercent: '',
    salesPosition: job.code === 'SELLER',
    tipPosition: job.code === 'BARISTA',
    dotPosition: job.code === 'DRIVER',
    jobObsolete: job.obsolete,
    recordChecksum: checksum(job),
  };
}

/** The cafés pay everybody alike. */
function gradesOf({ clientId }: Client) {
  // An empty list also leaves the choice of pay grades empty in the reply.
  return clientId === '1002' ? [] : payGrades;
}
