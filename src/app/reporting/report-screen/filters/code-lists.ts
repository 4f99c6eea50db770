import { inject, type Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { catchError, map, of, type Observable } from 'rxjs';
import type { Envelope } from '../../../core/back-office/back-office';
import type { ClientCodes } from '../../../core/lookups/client-codes';
import { AuthService } from '../../../core/session/auth-service';

/**
 * The lists that the filters of a report offer; undefined until they have arrived. What can't be had
 * stays empty without a message, since the report may do without it.
 *
 *     private readonly codes = codeLists(inject(ClientAvailableCodesService).getMonthCodes);
 */
export function codeLists(
  read: (sessionToken: string | null) => Observable<Envelope<ClientCodes>>,
): Signal<ClientCodes | undefined> {
  return toSignal(
    read(inject(AuthService).getToken()).pipe(
      map(({ JSONOUT: { responseBody } }) => (responseBody.errorMessage ? {} : responseBody)),
      catchError((error) => {
        console.error(error);
        return of({});
      }),
    ),
  );
}

/** The list with an entry for all before it; an empty list offers nothing. */
export function withAll<Item>(all: Item, items: readonly Item[] = []): Item[] {
  return items.length ? [all, ...items] : [];
}
