import type { Batch } from '../ledger/batch.ts';
import { batchOf, clientBatches } from '../ledger/ledger.ts';
import { Refusal, type Call } from '../operation.ts';
import { keep, type World } from '../world.ts';
import { followRecords } from './records-in-run.ts';
import { paid, type PayrollRun } from './run.ts';
import { sampleRuns } from './sample-runs.ts';

/** Payrolls that were not paid yet. */
export const payrollRuns = keep(sampleRuns);

type Stage = 'open' | 'in progress' | 'approval';

export function runsIn(
  stage: Stage,
  { world, client }: Pick<Call, 'world' | 'client'>,
): PayrollRun[] {
  const runs = payrollRuns(world).filter(
    (run) => run.clientId === client.clientId && stageOf(run, world) === stage,
  );
  if (stage === 'open') for (const run of runs) followRecords(run, world);
  return runs;
}

function stageOf({ calculatedAt }: PayrollRun, world: World): Stage {
  if (calculatedAt === undefined) return 'open';
  return world.now() < calculatedAt ? 'in progress' : 'approval';
}

export function runOf(stage: Stage, call: Call<unknown>, batchNumber: string): PayrollRun {
  const run = runsIn(stage, call).find((run) => run.batchNumber === batchNumber);
  if (!run) throw new Refusal(`Batch ${batchNumber} is not ${stageTexts[stage]}.`);
  return run;
}

/** A batch as it was paid, or as it will be once the client has approved it. */
export function batchToReport(call: Call<unknown>, batchNumber: string): Batch {
  const run = runsIn('approval', call).find((run) => run.batchNumber === batchNumber);
  return run ? paid(run, call.client, '') : batchOf(call, batchNumber);
}

/** Everything that was paid or will be, once the client has approved it. */
export function batchesToReport(call: Call<unknown>): Batch[] {
  return [
    ...clientBatches(call.world, call.client),
    ...runsIn('approval', call).map((run) => paid(run, call.client, '')),
  ];
}

const stageTexts: Record<Stage, string> = {
  open: 'open',
  'in progress': 'in progress',
  approval: 'waiting for your approval',
};
