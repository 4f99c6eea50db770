import type { Envelope } from './back-office';

/** A form call is answered by an XML document whose one `string` element holds JSON text. */
export function readFormReply<T>(xml: string): T {
  const text = new DOMParser().parseFromString(xml, 'application/xml').querySelector('string');
  if (!text) throw new Error('The reply is not a form reply.');
  // Where there is nothing to tell, it may hold `null`.
  const reply = (JSON.parse(text.textContent ?? '') ?? {}) as T & { rwsResponse?: unknown };
  return typeof reply.rwsResponse === 'string'
    ? { ...bodyInside(reply.rwsResponse), ...reply }
    : reply;
}

/** Refusals and information come in an envelope of their own, as text inside the reply. */
function bodyInside(envelope: string): object | undefined {
  try {
    return (JSON.parse(envelope) as Envelope<object>).JSONOUT.responseBody;
  } catch {
    return undefined;
  }
}
