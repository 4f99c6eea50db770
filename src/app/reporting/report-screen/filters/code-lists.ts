import { inject, type Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { map, type Observable } from 'rxjs';
import type { Envelope } from '../../../core/back-office/back-office';
import { bodyOf } from '../../../core/back-office/reply';
import type { ClientCodes } from '../../../core/lookups/client-codes';
import { DisplayAlertMessageService } from '../../../core/messages/display-alert-message-service';
import { FilterLists } from './filter-lists';

/**
 * The lists that the filters of a report offer; undefined until they have arrived. Some operations of
 * the service ask for several at once.
 *
 *     private readonly codes = codeLists(inject(ClientAvailableCodesService).getMonthCodes);
 */
export function codeLists(
  read: () => Observable<Envelope<ClientCodes>>,
): Signal<ClientCodes | undefined> {
  return toSignal(listReader()(read()));
}

/** Reads lists for filters. Where one is refused, or comes with an information, the screen tells why. */
export function listReader() {
  const lists = inject(FilterLists);
  const message = inject(DisplayAlertMessageService);
  return <Lists>(reply: Observable<Envelope<Lists>>): Observable<Partial<Lists> | undefined> =>
    lists.follow(
      reply.pipe(
        map(({ JSONOUT }) => {
          const responseBody = bodyOf(JSONOUT.responseBody);
          const { errorMessage, responseInfo } = responseBody;
          if (!errorMessage) {
            if (responseInfo) message.setGlobalMessage(true, 'info', responseInfo);
            return responseBody;
          }
          message.setGlobalMessage(true, 'warning', errorMessage[0]);
          return {};
        }),
      ),
    );
}

/** The list with an entry for all before it; an empty list offers nothing. */
export function withAll<Item>(all: Item, items: readonly Item[] = []): Item[] {
  return items.length ? [all, ...items] : [];
}
