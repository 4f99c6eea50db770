import { computed } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { firstValueFrom, map, type Observable } from 'rxjs';
import { defaultText, type MessageType } from '../messages/display-alert-message-service';
import type { Envelope, ReplyMessages } from './back-office';

export interface ReplyMessage {
  type: MessageType;
  text: string;
}

const failure: ReplyMessage = { type: 'warning', text: defaultText };

/** What the back office says in place of data: the first error text, else the information. */
export function messageOf(reply: ReplyMessages): ReplyMessage | undefined {
  const { errorMessage, responseInfo } = reply;
  if (errorMessage) return { type: 'warning', text: errorMessage[0] || defaultText };
  return responseInfo ? { type: 'info', text: responseInfo } : undefined;
}

/** Sends a change. Answers with why it wasn't made, or nothing when it was. */
export async function refusalOf(change: Observable<Envelope>): Promise<ReplyMessage | undefined> {
  try {
    const { JSONOUT } = await firstValueFrom(change);
    return messageOf(JSONOUT.responseBody);
  } catch {
    return failure;
  }
}

/**
 * The answer to a question that follows signals, for parts of a screen that keep a message of their
 * own. The latest question wins; there is none while it is undefined. Either `data` or `message` is set.
 *
 *     protected readonly notes = replyTo(
 *       () => this.batchNumber(),
 *       (batchNumber) => this.payrollService.getNotes(this.authService.getToken(), batchNumber),
 *     );
 */
export function replyTo<Question, Data>(
  question: () => Question | undefined,
  ask: (question: Question) => Observable<Envelope<Data>>,
) {
  const reply = rxResource({
    params: question,
    stream: ({ params }) =>
      ask(params as Question).pipe(map(({ JSONOUT }) => JSONOUT.responseBody)),
  });
  const body = computed(() => (reply.hasValue() ? reply.value() : undefined));
  const message = computed((): ReplyMessage | undefined => {
    if (reply.error()) return failure;
    const answered = body();
    return answered && messageOf(answered);
  });
  return {
    isLoading: reply.isLoading,
    message,
    data: computed(() => (message() ? undefined : body())),
    reload: () => reply.reload(),
  };
}
