import { inject } from '@angular/core';
import { map } from 'rxjs';
import { BackOffice } from '../../core/back-office/back-office';
import type { EndpointKey } from '../../core/back-office/endpoints';
import { bodyOf, dataOf, textsOf, withoutInformation } from '../../core/back-office/reply';

/**
 * A call that reads something of one employee: a line in the table of a service. "No records found" hides
 * no empty list that came with it, which can be added to.
 */
export function getter(key: EndpointKey) {
  const backOffice = inject(BackOffice);
  return <Reply>(employeeId: string, clientId: string) =>
    backOffice
      .envelope<Reply>(key, { employeeId, clientId })
      .pipe(
        map((reply) =>
          dataOf(bodyOf(reply)) || !hasLists(reply) ? reply : withoutInformation(reply),
        ),
      );
}

const messages = ['errorMessage', 'recordUpdateStatus', 'responseInfo'];

function hasLists(reply: unknown): boolean {
  return Object.keys(bodyOf(reply) as object).some((member) => !messages.includes(member));
}

/** A call that changes something, sent as the dialog gives it. */
export function setter(key: EndpointKey) {
  const backOffice = inject(BackOffice);
  return (change: object) => backOffice.envelope(key, change);
}

/** For dialogs that tell all reasons for a refusal in one line: `.pipe(reasonsJoined)`. */
export const reasonsJoined = reasonsBy((reasons) => reasons.join(','));

/** The same, each as a sentence. */
export const reasonsAsSentences = reasonsBy((reasons) =>
  reasons.map((reason) => reason.replace(/\.?$/, '.')).join(' '),
);

function reasonsBy(join: (reasons: string[]) => string) {
  return map((reply: unknown) => {
    const { errorMessage } = bodyOf(reply) as { errorMessage?: unknown };
    const reasons = textsOf(errorMessage);
    return reasons.length ? { errorMessage: join(reasons) } : reply;
  });
}
