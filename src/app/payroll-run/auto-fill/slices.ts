/*
 * Divides a long list of employees into requests of at most 300 and joins their replies into one.
 * Each slice is first reduced to its successes and issues, a failed request included, and only
 * then are they put together.
 */
import { catchError, forkJoin, map, of, type Observable } from 'rxjs';
import { bodyOf, messageOf, textsOf } from '../../core/back-office/reply';
import type { TimesheetRow } from '../run-state/timesheet';

/** The employees that the back office takes in one request */
const size = 300;

const unconfirmed =
  'There was no answer. The timesheet shows what is saved now: please check it before you try again.';

/**
 * Sends all slices side by side. Once every reply is in they are one, which names the employees of
 * those that went wrong.
 */
export function inSlices(
  employees: readonly TimesheetRow[],
  send: (slice: TimesheetRow[]) => Observable<unknown>,
): Observable<{ errorMessage: string[]; recordUpdateStatus: string[] }> {
  // Rounded up, so 301 employees make slices of 300 and 1. Without employees there are no slices,
  // and the result completes without a value.
  const slices = Array.from({ length: Math.ceil(employees.length / size) }, (_, index) =>
    employees.slice(index * size, (index + 1) * size),
  );
  // Errors are caught within each slice. Caught after forkJoin, the first one would end the whole
  // and lose the outcomes of the others.
  const outcomes = slices.map((slice) =>
    send(slice).pipe(
      map((reply) => bodyOf(reply) as { recordUpdateStatus?: unknown }),
      catchError(() => of({ errorMessage: unconfirmed, recordUpdateStatus: [] })),
      map((body) => {
        const successes = textsOf(body.recordUpdateStatus);
        const message = messageOf(body);
        // A warning always counts. Any other message counts only if the slice reports no success.
        const isIssue = message && (message.type === 'warning' || !successes.length);
        const issues = isIssue ? message.text.split('\n') : [];
        // No slice is empty, so there is always a first and a last employee; in a slice of one
        // they are the same.
        const names = `${slice[0].employeeName} to ${slice.at(-1)!.employeeName}: `;
        return {
          successes,
          issues: issues.map((issue) => (slices.length > 1 ? names + issue : issue)),
        };
      }),
    ),
  );
  // The outcomes stand in the order of the slices, whichever reply came first.
  return forkJoin(outcomes).pipe(
    map((outcomes) => ({
      errorMessage: outcomes.flatMap(({ issues }) => issues),
      recordUpdateStatus: outcomes.flatMap(({ successes }) => successes),
    })),
  );
}
