import { catchError, forkJoin, map, of, type Observable } from 'rxjs';
import type { Envelope, ReplyMessages } from '../core/back-office/back-office';
import { linesOf, messageOf, type ReplyMessage } from '../core/back-office/reply';
import { defaultText } from '../core/messages/display-alert-message-service';

/** The back office keeps two sets of lists: HR's for a whole client, and each supervisor's. */
export type Path = 'HR' | 'supervisor';

export interface Answer<Body> {
  path: Path;
  body: ReplyMessages & Partial<Body>;
}

/** Asks on each path; a failure on one doesn't take the answer of the other with it. */
export function askOn<Body>(
  paths: readonly Path[],
  ask: (path: Path) => Observable<Envelope<Body>>,
): Observable<Answer<Body>[]> {
  return forkJoin(
    paths.map((path) =>
      ask(path).pipe(
        map(({ JSONOUT }): Answer<Body>['body'] => JSONOUT.responseBody),
        catchError(() => of({ errorMessage: [defaultText] } as Answer<Body>['body'])),
        map((body) => ({ path, body })),
      ),
    ),
  );
}

/** Why something may be missing in what all answers hold together. */
export function messageOfAll(answers: readonly Answer<object>[]): ReplyMessage | undefined {
  const messages = answers.flatMap(({ body }) => messageOf(body) ?? []);
  if (!messages.length) return undefined;
  return {
    type: messages.some(({ type }) => type === 'warning') ? 'warning' : 'info',
    text: linesOf(messages.map(({ text }) => text)),
  };
}

/** What is on both lists stands at the place of the first, as the last one has it. */
export function once<Item>(items: readonly Item[], id: (item: Item) => string): Item[] {
  return [...new Map(items.map((item) => [id(item), item])).values()];
}
