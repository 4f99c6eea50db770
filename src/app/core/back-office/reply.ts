import { computed, DestroyRef, inject, Injector, linkedSignal, untracked } from '@angular/core';
import { rxResource, toObservable } from '@angular/core/rxjs-interop';
import { defer, filter, firstValueFrom, map, type Observable } from 'rxjs';
import { defaultText, type MessageType } from '../messages/display-alert-message-service';
import { draftOf, type Draft } from './draft';
import type { Sparse } from './filled';
import { isSame } from './is-same';
import { Refusal } from './refusal';
import { Sending } from './sending';

/**
 * The answer to a question that follows signals, for parts of a screen that keep a message of their
 * own. The latest question wins; there is none while it is undefined. A `message` comes in place
 * of `data`; an information may also come with them.
 *
 *     protected readonly notes = replyTo(
 *       () => this.batchNumber(),
 *       (batchNumber) => this.payrollService.getNotes(batchNumber),
 *     );
 */
export function replyTo<Question, Reply>(
  question: () => Question | undefined,
  ask: (question: Question) => Observable<Reply>,
) {
  const injector = inject(Injector);
  const destroyRef = inject(DestroyRef);
  const sending = inject(Sending);
  const asked = computed(question);
  const reply = rxResource({
    params: asked,
    stream: ({ params }) =>
      sending.upToDate(defer(() => ask(params as Question))).pipe(map(bodyOf)),
  });
  /** Asks again; ends when the answer is there, or when the screen has closed. */
  const reload = async (): Promise<void> => {
    if (destroyRef.destroyed) return;
    // What is on its way may be older than the change that is read back now.
    if (untracked(reply.isLoading)) reply.set(untracked(body));
    reply.reload();
    const loading = toObservable(reply.isLoading, { injector });
    await firstValueFrom(loading.pipe(filter((isLoading) => !isLoading)), { defaultValue: false });
  };
  const body = computed(() => (reply.hasValue() ? reply.value() : undefined));
  const message = computed((): ReplyMessage | undefined =>
    reply.error()
      ? { type: 'warning', text: reasonOf(reply.error()), retry: reload }
      : messageOf(body()),
  );
  const data = computed(() => (reply.error() ? undefined : dataOf(body())), { equal: isSameData });
  const known = linkedSignal<
    { question?: Question; data?: BodyOf<Reply> },
    BodyOf<Reply> | undefined
  >({
    source: () => ({ question: asked(), data: data() }),
    computation: ({ question, data }, previous) =>
      data ?? (previous?.source.question === question ? previous?.value : undefined),
    equal: isSameData,
  });
  return {
    isLoading: reply.isLoading,
    message,
    /** Read again as they were, they change nothing: who has changed a copy of them takes that back. */
    data,
    /** The data of the latest reading that brought some. */
    known: known.asReadonly(),
    reload,
    /** The model of a form that edits the answer. `reload` renews what the user hasn't changed. */
    draft<Model extends object>(read: (data: BodyOf<Reply> | undefined) => Model): Draft<Model> {
      return draftOf(known, read, asked);
    },
  };
}

/** What a reply holds, whatever its call wraps around it; any of it may be missing. */
export type BodyOf<Reply> = Reply extends { JSONOUT: { responseBody: infer Body } }
  ? SparseBody<Body>
  : Reply extends { d?: infer Body }
    ? 'd' extends keyof Reply
      ? SparseBody<NonNullable<Body>>
      : Reply
    : Reply;

/** What is null in it has been left out. */
type SparseBody<Body> = Body extends object ? { [Name in keyof Body]?: Sparse<Body[Name]> } : Body;

export interface ReplyMessage {
  type: MessageType;
  /** A line for each text. */
  text: string;
  /** Asks again, where asking failed: for the `retry` of `app-alert-box`. */
  retry?: () => void;
  /** Names the button for it, where that isn't "Try again". */
  retryText?: 'txt_look_again';
}

export function bodyOf<Reply>(reply: Reply): BodyOf<Reply> {
  const { JSONOUT, d } = (reply ?? {}) as { JSONOUT?: { responseBody: unknown }; d?: unknown };
  return present(JSONOUT?.responseBody ?? d ?? reply) as BodyOf<Reply>;
}

/**
 * What is null counts as missing, so that a default stands in for it: `{ rows = [] }`. So does an
 * empty list of errors, unless nothing else came: some calls refuse with that alone.
 */
function present(body: unknown): unknown {
  if (!body || Object.getPrototypeOf(body) !== Object.prototype) return body;
  const members = Object.entries(body);
  const filled = members.filter(([, member]) => member !== null);
  const told = filled.filter(([name, member]) => name !== 'errorMessage' || !isEmptyList(member));
  const left = told.length ? told : filled;
  return left.length === members.length ? body : Object.fromEntries(left);
}

const isEmptyList = (value: unknown) => Array.isArray(value) && !value.length;

/** What the back office says in place of data: why it refused, else the information. */
export function messageOf(body: unknown): ReplyMessage | undefined {
  const reply = (body ?? {}) as Record<string, unknown>;
  const refusals = refusalFields
    .map((field) => reply[field])
    .filter((refusal) => (Array.isArray(refusal) ? refusal.length : refusal));
  if (refusals.length || reply['success'] === false || reply['Success'] === false) {
    return { type: 'warning', text: linesOf(textsOf(refusals)) || defaultText };
  }
  const information = linesOf(textsOf(reply['responseInfo']));
  return information ? { type: 'info', text: information } : undefined;
}

/**
 * The data of a reply. An information stands in their place only when no list and no record holds anything:
 * a form of empty values could be saved. Else it goes with them.
 */
export function dataOf<Body>(body: Body): Body | undefined {
  const type = messageOf(body)?.type;
  return !type || (type === 'info' && holdsData(body)) ? body : undefined;
}

/**
 * For an answer that counts as data though it may hold nothing but an information. Another `turn` makes it
 * differ from the same answer before.
 */
export function asData<Body extends object>(body: Body, turn = 1): Body & { turn: number[] } {
  return { ...body, turn: [turn] };
}

function holdsData(body: unknown): boolean {
  return Object.entries(body ?? {}).some(
    ([name, member]) => name !== 'responseInfo' && typeof member === 'object' && holds(member),
  );
}

function holds(value: unknown): boolean {
  return !!value && (typeof value !== 'object' || Object.values(value).some(holds));
}

/** For signals: the same data that come again change nothing. What a file holds can't be compared. */
export function isSameData(one: unknown, other: unknown): boolean {
  return one === other || (!!one && !!other && !(one instanceof Blob) && isSame(one, other));
}

/** Offers to ask again for what is missing. */
export function withRetry(
  message: ReplyMessage | undefined,
  retry: () => void,
): ReplyMessage | undefined {
  return message?.type === 'warning' ? { ...message, retry } : message;
}

/** Names what couldn't be read, above the reason. An information in place of it tells that there is none. */
export function lackOf(what: string, message: ReplyMessage | undefined): ReplyMessage | undefined {
  if (message?.type !== 'warning') return undefined;
  const reason = message.text === defaultText ? '' : `\n${message.text}`;
  return { ...message, text: `The ${what} could not be loaded.${reason}` };
}

/** Whether a change was turned down. An information goes with one that was made, and the next may follow. */
export function isRefused(reply: unknown): boolean {
  return messageOf(bodyOf(reply))?.type === 'warning';
}

/** Why something is still there; "" only when the back office says that it was deleted. */
export function deletionRefusal(reply: Sparse<{ Success: boolean }>): string {
  const message = messageOf(reply);
  return reply.Success && message?.type !== 'warning' ? '' : (message?.text ?? defaultText);
}

/** For a change that the back office also turns down with an information; elsewhere it goes with a saved one. */
export function informationRefuses<Reply>(reply: Reply): Reply {
  const body = bodyOf(reply) as Record<string, unknown>;
  const message = messageOf(body);
  const isRefused = message?.type === 'info' && !linesOf(textsOf(body['recordUpdateStatus']));
  return isRefused ? ({ errorMessage: [message.text] } as Reply) : reply;
}

/** For a reading that the back office also turns down with an information, whatever else comes with that. */
export function informationAlone<Reply>(reply: Reply): Reply {
  const message = messageOf(bodyOf(reply));
  return message?.type === 'info' ? ({ responseInfo: message.text } as Reply) : reply;
}

/** For replies in which an empty list of errors, or an empty text, may stand in place of the data. */
export function emptyRefuses<Reply>(reply: Reply): Reply {
  const body = bodyOf(reply) as Record<string, unknown>;
  const isEmpty = 'errorMessage' in body && !messageOf(body) && !holdsData(body);
  return isEmpty ? ({ errorMessage: [defaultText] } as Reply) : reply;
}

/** For replies whose information is no reason to hide the data. */
export function withoutInformation<Reply>(reply: Reply): Reply {
  return { ...(bodyOf(reply) as object), responseInfo: undefined } as Reply;
}

const refusalFields = ['errorMessage', 'errorMsg', 'errors', 'Errors', 'Error'];

/** The back office gives a text, a list of texts, or a list of records that hold one. */
export function textsOf(value: unknown): string[] {
  if (Array.isArray(value)) return value.flatMap(textsOf);
  if (!value) return [];
  if (typeof value !== 'object') return [typeof value === 'string' ? value : ''];
  const { message, description } = value as { message?: string; description?: string };
  return [message ?? description ?? ''];
}

/** Each text once. */
export function linesOf(texts: string[]): string {
  return [...new Set(texts.map((text) => text.trim()))].filter(Boolean).join('\n');
}

/** For a stream that meets refusals and failures alike: `.pipe(map(accepted), catchError(…reasonOf…))`. */
export function accepted<Reply>(reply: Reply): BodyOf<Reply> {
  const body = bodyOf(reply);
  const message = messageOf(body);
  if (message?.type === 'warning') throw new Refusal(message.text);
  return body;
}

/** What to tell the user about an error of such a stream. */
export function reasonOf(error: unknown): string {
  return error instanceof Refusal ? error.message : defaultText;
}
