import {
  callsWithoutSession,
  coveringCalls,
  type EndpointKey,
} from '../../src/app/core/back-office/endpoints.ts';
import { isRecord, rewritten } from './sparse.ts';

/**
 * The reply to a reading, with an information beside its data, as the real back office gives one now and
 * then. Refusals, answers to changes and a message that is there stay as they are.
 */
export async function informed(reply: Response, key: EndpointKey): Promise<Response> {
  const isReading = !/Set[A-Z]|Upd|Submit/.test(key.replace('Setup', ''));
  if (!isReading || ownMeaning.has(key)) return reply;
  return rewritten(reply, (body) => withInformation(body, `A word beside ${key}.`));
}

/** There an information refuses, or tells where the user stands. */
const ownMeaning = new Set<EndpointKey>([
  ...callsWithoutSession,
  ...coveringCalls,
  'clientGetEmployeeShareDetail',
  'clientPayrollCalculateManualCheck',
  'clientPayrollGetEmployeesSelectedBatch',
  'clientPayrollGetManualCheck',
  'clientPayrollTimesheetExportPayGroup',
]);

const messages = ['errorMessage', 'recordUpdateStatus', 'responseInfo'];

function withInformation(body: unknown, responseInfo: string): unknown {
  if (!isRecord(body) || messages.some((name) => name in body)) return body;
  const { JSONOUT } = body;
  if (isRecord(JSONOUT)) {
    const responseBody = withInformation(JSONOUT.responseBody, responseInfo);
    return { JSONOUT: { ...JSONOUT, responseBody } };
  }
  return Object.values(body).some(holdsSomething) ? { ...body, responseInfo } : body;
}

function holdsSomething(member: unknown): boolean {
  return !!member && typeof member === 'object' && Object.keys(member).length > 0;
}
