/**
 * A reply with everything in it that the real back office may do to one: optional members are null, and
 * amounts are texts. Of each list, the first record lacks all its values, the next two lack every other
 * one, and the fourth lacks the lists and records inside it.
 */
export async function sparse(reply: Response): Promise<Response> {
  if (!/json|xml/.test(reply.headers.get('Content-Type') ?? '')) return reply;
  // In XML, too: the JSON text stands between its first and its last brace.
  const text = (await reply.text()).replace(/[{[].*[}\]]/s, sparseText);
  return new Response(text, reply);
}

/** Members that were told as null come back as null, and change nothing. */
export async function withoutNulls(request: Request): Promise<Request> {
  if (!request.headers.get('Content-Type')?.includes('json')) return request;
  const body = JSON.parse(await request.text(), (_, value) => value ?? undefined);
  return new Request(request.url, { method: request.method, body: JSON.stringify(body) });
}

/** What tells records apart or belongs to the session; later calls need it. */
const lasting = /(id|guid|key|checksum|index|token|number)$/i;
const protocol = new Set([
  'telvaroresponse',
  'pingresponse',
  'responseProfile',
  'errorMessage',
  'recordUpdateStatus',
]);
const amounts =
  /amount|amt|rate|balance|hours|contribution|premium|earnings|wages|limit|[a-z]pay$/i;

const lacks = [
  (value: unknown) => !isNested(value),
  (value: unknown, place: number) => !isNested(value) && place % 2 === 0,
  (value: unknown, place: number) => !isNested(value) && place % 2 === 1,
  isNested,
];

function sparseText(text: string): string {
  return JSON.stringify(sparseValue(JSON.parse(text)));
}

function sparseValue(value: unknown, name = '', row = 0): unknown {
  if (Array.isArray(value)) return value.map((record, index) => sparseValue(record, name, index));
  if (value && typeof value === 'object') {
    const isLacking = lacks[row % lacks.length];
    return Object.fromEntries(
      Object.entries(value).map(([name, member], place) => {
        if (protocol.has(name) || lasting.test(name)) return [name, member];
        const isKey = !place && /code$/i.test(name);
        return [name, !isKey && isLacking(member, place) ? null : sparseValue(member, name)];
      }),
    );
  }
  // Some calls wrap a whole reply into a text.
  if (typeof value === 'string' && /^{.*}$/s.test(value)) return sparseText(value);
  const number = amounts.test(name) ? Number(value || NaN) : NaN;
  if (!Number.isNaN(number)) return amountText(number, /rate/i.test(name) ? 4 : 2);
  return typeof value === 'number' ? String(value) : value;
}

function isNested(value: unknown): boolean {
  return typeof value === 'object' || (typeof value === 'string' && value.startsWith('{'));
}

/** "1,250.0000" */
function amountText(amount: number, decimals: number): string {
  return amount.toLocaleString('en-US', {
    minimumFractionDigits: decimals,
    maximumFractionDigits: decimals,
  });
}
