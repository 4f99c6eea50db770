/** What replies lack on a sparse day: members of records here and there, or also all lists. */
export type Sparseness = 'members' | 'lists';

/**
 * A reply with everything in it that the real back office may do to one: members are null or left out,
 * and amounts are texts. Of each list, the first record lacks all its values, the next two lack every
 * other one, and the fourth lacks the lists and records inside it. What tells records apart stays.
 */
export function sparse(reply: Response, lacks: Sparseness = 'members'): Promise<Response> {
  return rewritten(reply, (body) => sparseBody(body, lacks));
}

/** The reply with another body, unless it is a file. */
export async function rewritten(
  reply: Response,
  change: (body: unknown) => unknown,
): Promise<Response> {
  if (!/json|xml/.test(reply.headers.get('Content-Type') ?? '')) return reply;
  // In XML, too: the JSON text stands between its first and its last brace.
  const text = (await reply.text()).replace(/[{[].*[}\]]/s, (json) =>
    JSON.stringify(change(JSON.parse(json))),
  );
  return new Response(text, reply);
}

/** Members that were told as null come back as null, and change nothing. */
export async function withoutNulls(request: Request): Promise<Request> {
  if (!request.headers.get('Content-Type')?.includes('json')) return request;
  const body = JSON.parse(await request.text(), (_, value) => value ?? undefined);
  return new Request(request.url, { method: request.method, body: JSON.stringify(body) });
}

type Members = Record<string, unknown>;

/** What a call wraps around its reply. */
const wrappers = new Set(['JSONOUT', 'responseBody', 'd', 'rwsResponse']);
/** What became of the call. */
const protocol = new Set([
  'responseProfile',
  'pingresponse',
  'errorMessage',
  'errors',
  'recordUpdateStatus',
  'responseInfo',
  'successMsg',
  'Success',
]);
/** Who signed in, and what they may open. */
const session = new Set([
  'errorMessage',
  'sessionToken',
  'userType',
  'userId',
  'employeeId',
  'clientId',
  'menuTemplate',
  'internalUserId',
  'svAdmin',
]);
/** The first of them tells the record from others; a save also goes by its checksum and its place. */
const identity = /(id|guid|key|index|token|number|code|name)$/i;
const amounts =
  /amount|amt|rate|balance|hours|contribution|premium|earnings|wages|limit|[a-z]pay$/i;

const lacking = [
  (value: unknown) => !isNested(value),
  (value: unknown, place: number) => !isNested(value) && place % 2 === 0,
  (value: unknown, place: number) => !isNested(value) && place % 2 === 1,
  isNested,
];

function sparseText(text: string, lacks: Sparseness): string {
  return JSON.stringify(sparseBody(JSON.parse(text), lacks));
}

function sparseBody(body: unknown, lacks: Sparseness): unknown {
  if (typeof body === 'string' && isNested(body)) return sparseText(body, lacks);
  if (!isRecord(body)) return sparseValue(body);
  return mapped(body, ([name, member], place) => {
    if (protocol.has(name)) return member;
    if (name === 'telvaroresponse') return isRecord(member) ? sparseProfile(member) : member;
    if (wrappers.has(name)) return sparseBody(member, lacks);
    if (lacks === 'lists' && isNested(member)) return nothing(place);
    return sparseMember(body, name, place, 0);
  });
}

/** Without rights nobody would see a page: one more that says nothing goes before them. */
function sparseProfile(profile: Members): Members {
  return mapped(profile, ([name, member], place) => {
    if (session.has(name)) return member;
    if (name === 'menuAccessProfile') {
      return mapped(member as Members, ([, rights]) =>
        Array.isArray(rights) ? [isRecord(rights[0]) ? {} : null, ...rights] : rights,
      );
    }
    return isRecord(member) ? sparseProfile(member) : nothing(place);
  });
}

function sparseValue(value: unknown, name = '', row = 0): unknown {
  if (Array.isArray(value)) return value.map((record, index) => sparseValue(record, name, index));
  if (isRecord(value)) {
    return mapped(value, ([name], place) => sparseMember(value, name, place, row));
  }
  // Some calls wrap a whole reply into a text.
  if (typeof value === 'string' && isNested(value)) return sparseText(value, 'members');
  const number = amounts.test(name) ? Number(value || NaN) : NaN;
  if (!Number.isNaN(number)) return amountText(number, /rate/i.test(name) ? 4 : 2);
  return typeof value === 'number' ? String(value) : value;
}

function sparseMember(record: Members, name: string, place: number, row: number): unknown {
  const value = record[name];
  const isKept =
    /checksum|(index|position|^content)$/i.test(name) ||
    name === Object.keys(record).find(isIdentity);
  return !isKept && lacking[row % lacking.length](value, place)
    ? nothing(place)
    : isKept
      ? value
      : sparseValue(value, name);
}

const isIdentity = (name: string) => identity.test(name);

/** The back office has two ways to say it. */
const nothing = (place: number) => (place % 3 ? null : undefined);

function mapped(record: Members, change: (member: [string, unknown], place: number) => unknown) {
  const members = Object.entries(record);
  return Object.fromEntries(members.map((member, place) => [member[0], change(member, place)]));
}

export function isRecord(value: unknown): value is Members {
  return !!value && typeof value === 'object' && !Array.isArray(value);
}

function isNested(value: unknown): boolean {
  return typeof value === 'object' || (typeof value === 'string' && /^\{.*\}$/s.test(value));
}

/** "1,250.0000" */
function amountText(amount: number, decimals: number): string {
  return amount.toLocaleString('en-US', {
    minimumFractionDigits: decimals,
    maximumFractionDigits: decimals,
  });
}
