import { computed, Service, signal } from '@angular/core';
import {
  catchError,
  defer,
  finalize,
  of,
  startWith,
  Subject,
  switchMap,
  take,
  type Observable,
} from 'rxjs';
import { linesOf, messageOf, type ReplyMessage } from '../../../core/back-office/reply';
import { defaultText } from '../../../core/messages/display-alert-message-service';

/** Of a list that was refused, or couldn't be had. */
interface Failure {
  text: string;
  /** Asks for it again. */
  retry: () => void;
}

/** The lists that the filters of the page still wait for, because they are on their way or have failed. */
@Service()
export class FilterLists {
  private readonly awaited = signal<ReadonlyMap<object, Failure | undefined>>(new Map());

  readonly areLoading = computed(() => [...this.awaited().values()].includes(undefined));
  /** "Try again" asks for all that failed. */
  readonly failure = computed((): ReplyMessage | undefined => {
    const failures = [...this.awaited().values()].filter((failure) => !!failure);
    const text = linesOf(failures.map(({ text }) => text));
    return text
      ? { type: 'warning', text, retry: () => failures.forEach(({ retry }) => retry()) }
      : undefined;
  });

  /** Gives the list when it has arrived, though it may be refused, and nothing as long as it can't be had. */
  follow<List>(list: Observable<List>): Observable<List | undefined> {
    return defer(() => {
      const reading = {};
      const read = (): Observable<List | undefined> => {
        this.set(reading);
        return list.pipe(
          switchMap((list) => {
            const message = messageOf(list);
            return message?.type === 'warning' ? fail(message.text, list) : of(list);
          }),
          catchError((error) => {
            console.error(error);
            return fail(defaultText);
          }),
        );
      };
      const fail = (text: string, refused?: List) => {
        const again = new Subject<void>();
        this.set(reading, { text, retry: () => again.next() });
        return again.pipe(take(1), switchMap(read), startWith(refused));
      };
      return read().pipe(finalize(() => this.end(reading)));
    });
  }

  private set(reading: object, failure?: Failure): void {
    this.awaited.update((all) => new Map(all).set(reading, failure));
  }

  private end(reading: object): void {
    this.awaited.update((all) => new Map([...all].filter(([other]) => other !== reading)));
  }
}
