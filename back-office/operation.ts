import type { EndpointKey } from '../src/app/core/back-office/endpoints.ts';
import type { Client, Rights } from './model.ts';
import { Refusal } from './refusal.ts';
import type { Session, World } from './world.ts';

export { Refusal };

/**
 * The request and reply shapes of the back office. An operation is one function of the call's
 * fields; its shape reads them, checks the session and wraps what the function returns:
 *
 *     export const setupOperations: Operations = {
 *       clientSetupGetDivision: envelope(({ client }) => ({
 *         companyDivisions: client.divisions.map(withChecksum),
 *       })),
 *     };
 *
 * `envelope.open(...)`, `plain.open(...)` and so on serve calls that are made before sign-in.
 */
export type Operations = Partial<Record<EndpointKey, Operation>>;

export type Operation = (request: Request, world: World, provoked?: Provoked) => Promise<Response>;

/** What a folder brings to the back office; `areas.ts` lists them all and shows how to add one. */
export interface Area {
  operations: Operations[];
  rights?: Rights;
}

/** What a test or a developer asked the next call of an operation to do, see `development/`. */
export interface Provoked {
  kind: 'refusal' | 'information' | 'ended' | 'slow' | 'failure' | 'lost' | 'silent' | 'reply';
  text?: string;
  /** What the operation's function would have returned, for the kind "reply". */
  reply?: object;
  milliseconds?: number;
}

/** A call before sign-in. `Input` names the fields that the operation reads. */
interface OpenCall<Input = Record<string, string>> {
  input: Input;
  world: World;
  /** Where the portal reached us, for addresses that it shall open. */
  origin: string;
}

/** A call in a session: who asks, and the company that they work for at the moment. */
export interface Call<Input = Record<string, string>> extends OpenCall<Input> {
  session: Session;
  client: Client;
}

class SessionEnded extends Refusal {}

interface Shape {
  /** The fields of the call. */
  read(request: Request): Promise<Record<string, unknown>>;
  reply(result: object): unknown;
  information(text: string): object;
  refuse(texts: string[], ended: boolean): unknown;
  write(reply: unknown): Response;
}

export function shape(rules: Shape) {
  const operation =
    (answer: (call: OpenCall<Record<string, unknown>>) => object | Promise<object>): Operation =>
    async (request, world, provoked) => {
      try {
        if (provoked?.kind === 'ended') throw new SessionEnded(provoked.text ?? sessionEndedText);
        if (provoked?.kind === 'refusal') throw new Refusal(provoked.text ?? 'Refused on request.');
        const input = await rules.read(request);
        const result =
          provoked?.kind === 'information'
            ? rules.information(provoked.text ?? 'No records found.')
            : (provoked?.reply ??
              (await answer({ input, world, origin: new URL(request.url).origin })));
        if (result instanceof Response) return result;
        return result instanceof File ? fileReply(result) : rules.write(rules.reply(result));
      } catch (error) {
        if (!(error instanceof Refusal)) throw error;
        return rules.write(rules.refuse(error.texts, error instanceof SessionEnded));
      }
    };
  return Object.assign(
    <Input = Record<string, string>>(answer: (call: Call<Input>) => object | Promise<object>) =>
      operation(({ input: { sessionToken, ...input }, world, origin }) => {
        const session = world.session(String(sessionToken ?? ''));
        if (!session) throw new SessionEnded(sessionEndedText);
        return answer({
          input: input as Input,
          world,
          origin,
          session,
          get client() {
            return world.client(session.clientId);
          },
        });
      }),
    {
      open: <Input = Record<string, string>>(
        answer: (call: OpenCall<Input>) => object | Promise<object>,
      ) => operation(({ input, ...call }) => answer({ ...call, input: input as Input })),
    },
  );
}

const sessionEndedText = 'Your session has ended. Please sign in again.';

export const envelopeRules: Shape = {
  read: async (request) => ((await request.json()) as { JSONIN: Record<string, unknown> }).JSONIN,
  reply: ({ responseProfile, ...responseBody }: { responseProfile?: object }) => ({
    JSONOUT: { responseProfile: { activeSession: true, ...responseProfile }, responseBody },
  }),
  information: (text) => ({ responseInfo: text }),
  refuse: (texts, ended) => ({
    JSONOUT: { responseProfile: { activeSession: !ended }, responseBody: { errorMessage: texts } },
  }),
  write: (reply) => Response.json(reply),
};

/**
 * `JSONIN` answered by `JSONOUT`: the function returns the members of `responseBody`, and
 * `responseProfile` when the call has something to say there.
 */
export const envelope = shape(envelopeRules);

/** `dataIn` answered by `d`: the function returns `{ content }`, `{ successMsg }` or both. */
export const dataIn = shape({
  read: async (request) => {
    const { dataIn } = (await request.json()) as { dataIn: Record<string, unknown> | string };
    return typeof dataIn === 'string' ? (JSON.parse(dataIn) as Record<string, unknown>) : dataIn;
  },
  reply: (result) => ({ d: { content: [], errors: [], successMsg: '', ...result } }),
  information: (text) => ({ successMsg: text }),
  refuse: (texts) => ({ d: { content: [], errors: texts, successMsg: '' } }),
  write: (reply) => Response.json(reply),
});

export const formRules: Shape = {
  read: readForm,
  reply: (result) => result,
  information: (text) => ({
    rwsResponse: JSON.stringify(envelopeRules.reply({ responseInfo: text })),
  }),
  refuse: (texts, ended) => ({
    Success: false,
    rwsResponse: JSON.stringify(envelopeRules.refuse(texts, ended)),
  }),
  write: (reply) =>
    new Response(
      `<?xml version="1.0" encoding="utf-8"?>\n<string xmlns="http://tempuri.org/">${escapeXml(JSON.stringify(reply))}</string>`,
      { headers: { 'Content-Type': 'text/xml; charset=utf-8' } },
    ),
};

/** Form fields answered by JSON text in XML: `{ Table: rows }`, `{ Success: true }` and the like. */
export const form = shape(formRules);

export const plainRules: Shape = {
  read: async (request) => (await request.json()) as Record<string, unknown>,
  reply: (result) => result,
  information: (text) => ({ responseInfo: text }),
  refuse: (texts) => ({ errorMsg: true, errorMessage: texts.join(' ') }),
  write: (reply) => Response.json(reply),
};

/** A JSON object answered by a JSON object, both without an envelope. */
export const plain = shape(plainRules);

/** A query string answered by JSON. Any shape answers with a file when its function returns a `File`. */
export const query = shape({
  read: async (request) => Object.fromEntries(new URL(request.url).searchParams),
  reply: (result) => result,
  information: (text) => ({ responseInfo: text }),
  refuse: (texts) => ({ errorMessage: texts }),
  write: (reply) => Response.json(reply),
});

/** Fields sent as a form, files among them when the page sends an upload. */
async function readForm(request: Request): Promise<Record<string, unknown>> {
  return Object.fromEntries(await request.formData());
}

function fileReply(file: File): Response {
  return new Response(file, {
    headers: {
      'Content-Type': file.type || 'application/octet-stream',
      'Content-Disposition': `attachment; filename="${file.name.replaceAll('"', '')}"`,
    },
  });
}

function escapeXml(text: string): string {
  return text.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('>', '&gt;');
}
