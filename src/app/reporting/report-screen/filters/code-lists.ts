import { inject, type Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { map, type Observable } from 'rxjs';
import type { Envelope } from '../../../core/back-office/back-office';
import type { Sparse } from '../../../core/back-office/filled';
import { bodyOf, messageOf } from '../../../core/back-office/reply';
import type { ClientCodes } from '../../../core/lookups/client-codes';
import { DisplayAlertMessageService } from '../../../core/messages/display-alert-message-service';
import type { Answer } from '../report';
import { FilterLists } from './filter-lists';

/**
 * The lists that the filters of a report offer; undefined until they have arrived. Some operations of
 * the service ask for several at once.
 *
 *     private readonly codes = codeLists(inject(ClientAvailableCodesService).getMonthCodes);
 */
export function codeLists(
  read: () => Observable<Envelope<ClientCodes>>,
): Signal<Sparse<ClientCodes> | undefined> {
  return toSignal(listReader()(read()));
}

/** Reads lists for filters. Where one comes with an information in place of entries, the screen tells it. */
export function listReader() {
  const lists = inject(FilterLists);
  const alert = inject(DisplayAlertMessageService);
  return <Lists>(reply: Observable<Envelope<Lists>>): Observable<Answer<Lists> | undefined> =>
    lists.follow(
      reply.pipe(
        map((reply) => {
          const body = bodyOf(reply);
          const message = messageOf(body);
          if (message?.type === 'info') alert.setGlobalMessage(true, message.type, message.text);
          return body;
        }),
      ),
    );
}

/** The list with an entry for all before it; an empty list offers nothing. */
export function withAll<Item>(all: Item, items?: readonly Item[] | null): Item[] {
  return items?.length ? [all, ...items] : [];
}
