import { computed, Service, signal } from '@angular/core';
import {
  catchError,
  defer,
  finalize,
  startWith,
  Subject,
  switchMap,
  take,
  type Observable,
} from 'rxjs';
import type { ReplyMessage } from '../../../core/back-office/reply';
import { defaultText } from '../../../core/messages/display-alert-message-service';

/** Of a list that failed: asks for it again. */
type Retry = (() => void) | undefined;

/** The lists that the filters of the page still wait for, because they are on their way or have failed. */
@Service()
export class FilterLists {
  private readonly awaited = signal<ReadonlyMap<object, Retry>>(new Map());

  readonly areLoading = computed(() => [...this.awaited().values()].includes(undefined));
  /** "Try again" asks for all that failed. */
  readonly failure = computed((): ReplyMessage | undefined => {
    const retries = [...this.awaited().values()].filter((retry) => !!retry);
    const retryAll = () => retries.forEach((retry) => retry());
    return retries.length ? { type: 'warning', text: defaultText, retry: retryAll } : undefined;
  });

  /** Gives the list when it has arrived, and nothing as long as it can't be had. */
  follow<List>(list: Observable<List>): Observable<List | undefined> {
    return defer(() => {
      const reading = {};
      const read = (): Observable<List | undefined> => {
        this.set(reading, undefined);
        return list.pipe(
          catchError((error) => {
            console.error(error);
            const again = new Subject<void>();
            this.set(reading, () => again.next());
            return again.pipe(take(1), switchMap(read), startWith(undefined));
          }),
        );
      };
      return read().pipe(finalize(() => this.end(reading)));
    });
  }

  private set(reading: object, retry: Retry): void {
    this.awaited.update((all) => new Map(all).set(reading, retry));
  }

  private end(reading: object): void {
    this.awaited.update((all) => new Map([...all].filter(([other]) => other !== reading)));
  }
}
