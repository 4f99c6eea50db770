import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { catchError, EMPTY, Observable } from 'rxjs';

/** A tab of the setup or report area, shown when the menu access profile lists its `menuSubName`. */
export interface Tab {
  name: string;
  route: string;
  menuSubName: string;
  /** Report tabs only. */
  menuName?: string;
  sortOrder?: number;
}

@Service()
export class SubnavService {
  private readonly http = inject(HttpClient);

  getSubnavData(): Observable<{ subMenuOptions: Tab[] }> {
    return this.tabs('api/subnav');
  }

  getSubnavDataForReports(): Observable<{ subMenuOptions: Tab[] }> {
    return this.tabs('api/subnavForReports');
  }

  /** Yields nothing when the tabs can't be read. */
  private tabs(address: string): Observable<{ subMenuOptions: Tab[] }> {
    return this.http.get<{ subMenuOptions: Tab[] }>(address).pipe(
      catchError((error) => {
        console.error(error);
        return EMPTY;
      }),
    );
  }
}
