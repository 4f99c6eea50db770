import { Observable, of } from 'rxjs';

/**
 * For reference data that a screen can do without: a failed call is logged and gives the fallback.
 *
 *     .pipe(catchError(handleError('getStates', [])))
 */
export function handleError<T>(operation: string, fallback: T): (error: unknown) => Observable<T> {
  return (error) => {
    console.error(`${operation} failed:`, error);
    return of(fallback);
  };
}
