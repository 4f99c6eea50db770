import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { catchError, Observable } from 'rxjs';
import { handleError } from '../back-office/handle-error';

/**
 * Reads the lists that come with the application, see `application-lists-interceptor.ts`. A screen can
 * do without them: one that can't be read is empty.
 */
@Service()
export class ApplicationLists {
  private readonly http = inject(HttpClient);

  read<Row>(name: string): Observable<Row[]> {
    return this.http.get<Row[]>(`api/${name}`).pipe(catchError(handleError(name, [])));
  }
}
