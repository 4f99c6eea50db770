import { inject, type Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { catchError, map, startWith, Subject, switchMap, take, type Observable } from 'rxjs';
import type { Envelope } from '../../../core/back-office/back-office';
import type { ClientCodes } from '../../../core/lookups/client-codes';
import { DisplayAlertMessageService } from '../../../core/messages/display-alert-message-service';

/**
 * The lists that the filters of a report offer; undefined until they have arrived.
 *
 *     private readonly codes = codeLists(inject(ClientAvailableCodesService).getMonthCodes);
 */
export function codeLists(
  read: () => Observable<Envelope<ClientCodes>>,
): Signal<ClientCodes | undefined> {
  return toSignal(listReader()(read()));
}

/**
 * Reads lists for filters. Where one is missing or empty, the screen tells what the back office says; what
 * couldn't be read is read again when the user asks for it.
 */
export function listReader() {
  const message = inject(DisplayAlertMessageService);
  return function read<Lists>(reply: Observable<Envelope<Lists>>): Observable<Partial<Lists>> {
    return reply.pipe(
      map(({ JSONOUT: { responseBody } }) => {
        const { errorMessage, responseInfo } = responseBody;
        if (!errorMessage) {
          if (responseInfo) message.setGlobalMessage(true, 'info', responseInfo);
          return responseBody;
        }
        message.setGlobalMessage(true, 'warning', errorMessage[0]);
        return {};
      }),
      catchError((error) => {
        console.error(error);
        const retry = new Subject<void>();
        message.showFailure(() => retry.next());
        return retry.pipe(
          take(1),
          switchMap(() => read(reply)),
          startWith({}),
        );
      }),
    );
  };
}

/** The list with an entry for all before it; an empty list offers nothing. */
export function withAll<Item>(all: Item, items: readonly Item[] = []): Item[] {
  return items.length ? [all, ...items] : [];
}
