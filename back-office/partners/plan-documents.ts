import { pdf } from '../pdf.ts';

/** Which years a benefit plan has a document for, counted from this one; the others have none. */
const years: Record<string, number[]> = {
  MED: [0, -1],
  MEDLOW: [1, 0],
  MEDCLINIC: [-1],
  DEN: [-1],
  VIS: [0, -1],
};

/** "2026_MED.pdf", and those that say that there is none. */
export async function planDocument(
  file: string,
  today: Date,
): Promise<Buffer<ArrayBuffer> | undefined> {
  const [, year, planId] = /^(\d{4})_(.+)\.pdf$/.exec(file) ?? [];
  const hasOne = years[planId]?.includes(Number(year) - today.getFullYear());
  if (!hasOne && !/^No_SBC_[CE]SW\.pdf$/.test(file)) return undefined;
  const lines = hasOne
    ? ['Summary of Benefits and Coverage', '', `Plan ${planId}, ${year}`]
    : ['There is no summary of benefits and coverage for this plan.'];
  return Buffer.from(await pdf(lines), 'base64');
}
