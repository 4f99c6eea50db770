import { catchError, forkJoin, map, of, type Observable } from 'rxjs';
import type { Envelope } from '../core/back-office/back-office';
import {
  accepted,
  linesOf,
  messageOf,
  reasonOf,
  type BodyOf,
  type ReplyMessage,
} from '../core/back-office/reply';

/** The back office keeps two sets of lists: HR's for a whole client, and each supervisor's. */
export type Path = 'HR' | 'supervisor';

export interface Answer<Body> {
  path: Path;
  /** None when it was refused, or failed */
  body?: BodyOf<Envelope<Body>>;
  message?: ReplyMessage;
}

/** Asks on each path; a failure on one doesn't take the answer of the other with it. */
export function askOn<Body>(
  paths: readonly Path[],
  ask: (path: Path) => Observable<Envelope<Body>>,
): Observable<Answer<Body>[]> {
  return forkJoin(
    paths.map((path) =>
      ask(path).pipe(
        map(accepted),
        map((body): Answer<Body> => ({ path, body, message: messageOf(body) })),
        catchError((error) =>
          of<Answer<Body>>({ path, message: { type: 'warning', text: reasonOf(error) } }),
        ),
      ),
    ),
  );
}

/** Why something may be missing in what all answers hold together. */
export function messageOfAll(
  answers: readonly Pick<Answer<object>, 'message'>[],
): ReplyMessage | undefined {
  const messages = answers.flatMap(({ message }) => message ?? []);
  if (!messages.length) return undefined;
  return {
    type: messages.some(({ type }) => type === 'warning') ? 'warning' : 'info',
    text: linesOf(messages.map(({ text }) => text)),
  };
}

/** What is on both lists stands at the place of the first, as the last one has it; what has no id, alone. */
export function once<Item>(items: readonly Item[], id: (item: Item) => string): Item[] {
  return [...new Map(items.map((item) => [id(item) || item, item])).values()];
}
