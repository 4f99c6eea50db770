import { HttpErrorResponse } from '@angular/common/http';
import { defer, firstValueFrom, from, type Observable, type ObservableInput } from 'rxjs';
import { notYetText, unansweredText } from '../messages/display-alert-message-service';
import type { ReplyMessages } from './back-office';
import { Refusal } from './refusal';
import { bodyOf, dataOf, type BodyOf } from './reply';
import { inTime } from './sending';

/** What became of a change whose answer was lost; `unknown` when nobody can tell. */
export type Fate = 'done' | 'not done' | 'unknown';

/** What a `saver` tells of a lost change: it was not made, or nobody knows. */
export class LostChange extends Error {
  constructor(
    text: string,
    /** `unanswered`: it isn't sent again before the user has looked. */
    readonly outcome: 'failed' | 'unanswered',
    /** Looks again: the back office may still have been at work. */
    readonly lookAgain?: Observable<object>,
  ) {
    super(text);
  }
}

/** The connection broke, a gateway gave up waiting, or the answer can't be read. */
export function isUnanswered(error: unknown): boolean {
  if (error instanceof LostChange) return error.outcome === 'unanswered';
  if (!(error instanceof HttpErrorResponse)) return false;
  // Without a cause the request was never sent.
  return [200, 408, 502, 504].includes(error.status) || (!error.status && !!error.error);
}

/** In place of the answer that was lost. */
type Found<Entry> = ReplyMessages & { found: Entry };

/** The list that shows what became of a change. */
export interface Evidence<Entry> {
  /** Reads it; nothing when it didn't come. */
  entries: () => Promise<readonly Entry[] | undefined>;
  /** Tells entries apart, whatever else becomes of them. */
  key: (entry: Entry) => unknown;
  /** Whether an entry fits the change in all that the list tells of it. */
  isIt: (entry: Entry) => boolean;
  texts: {
    done: string | ((found: Entry) => string);
    'not done': string;
    /** Where the common text says too little. */
    unknown?: string;
  };
}

/**
 * Makes a change, and finds out what became of it when its answer is lost. A list is read before and after:
 * only an entry that wasn't there before proves the change, as somebody else may have made the same one
 * earlier; and only a failure that the back office itself has told, with a list without the entry, proves
 * that there was none. For all else the user can look again; once they have, they may also send it again.
 *
 * For a single call, `proven` of `Sequences` does it.
 */
export async function proven<
  Reply extends object,
  Entry,
  Result extends object = Reply | Found<Entry>,
>(
  change: () => Promise<Reply>,
  { entries, key, isIt, texts }: Evidence<Entry>,
  /** What follows from the change, also when only a later look finds it. */
  next = (reply: Reply | Found<Entry>): Result | Promise<Result> => reply as Result,
): Promise<Result> {
  const before = await inTime(entries());
  const look = async (hasFailed: boolean, isAsked: boolean) => {
    const now = await entries();
    const added = now?.filter((entry) => !before?.some((old) => key(old) === key(entry)));
    const found = added?.find(isIt);
    if (found && before) {
      const { done } = texts;
      return next({
        recordUpdateStatus: [typeof done === 'function' ? done(found) : done],
        found,
      });
    }
    if (now && !found && hasFailed) throw new LostChange(texts['not done'], 'failed');
    const isMissing = isAsked && now && !found;
    throw new LostChange(
      isMissing ? notYetText : (texts.unknown ?? unansweredText),
      isAsked && now ? 'failed' : 'unanswered',
      defer(() => look(hasFailed, true)),
    );
  };
  let reply: Reply;
  try {
    reply = await change();
  } catch (error) {
    // Nothing was sent, or it was turned down.
    if (error instanceof Refusal) throw error;
    return look(!isUnanswered(error), false);
  }
  return next(reply);
}

/**
 * Only a list that came can tell: a refusal, an information in place of it and a reply without it prove nothing.
 * Nor does an entry that is null.
 */
export async function listIn<Reply, Member extends keyof Body<Reply>>(
  reading: ObservableInput<Reply>,
  member: Member,
): Promise<Extract<Body<Reply>[Member], readonly unknown[]> | undefined> {
  try {
    const body = bodyOf(await firstValueFrom(from(reading))) as Body<Reply> | undefined;
    const list = dataOf(body)?.[member];
    return Array.isArray(list) ? (list.filter((entry) => entry !== null) as never) : undefined;
  } catch (error) {
    console.error(error);
    return undefined;
  }
}

type Body<Reply> = NonNullable<BodyOf<Reply>>;
