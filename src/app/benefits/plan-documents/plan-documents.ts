import { HttpBackend, HttpClient, HttpResponseBase } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { catchError, concatMap, filter, first, from, map, Observable, of } from 'rxjs';
import { AuthService } from '../../core/session/auth-service';
import type { UserType } from '../../core/session/sign-in-profile';
import { settings } from '../../core/settings';

const folder = () => `${settings.cswSiteUrl}BenSBCDocs/`;

/** The summaries of benefits and coverage: a PDF for each plan and year, on the older client site. */
@Service()
export class PlanDocuments {
  private readonly authService = inject(AuthService);
  /** Past the interceptors: the other site need not accept the header that they add. */
  private readonly http = new HttpClient(inject(HttpBackend));

  /**
   * The address of a plan's document. Without a plan year it is that of the latest year. A plan that has
   * none gets the one that says so.
   */
  find(planId: string, planYear?: string): Observable<string> {
    const thisYear = new Date().getFullYear();
    const years = planYear ? [planYear] : [thisYear + 1, thisYear, thisYear - 1];
    return from(years).pipe(
      concatMap((year) =>
        this.isSBCDocAvailableForPlanId(planId, year).pipe(
          filter(Boolean),
          map(() => this.getSbcUrl(planId, year)),
        ),
      ),
      first(null, this.getNoSbcUrl(this.authService.getUserType())),
    );
  }

  getSbcUrl(planId: string, year: string | number): string {
    return `${folder()}${encodeURIComponent(`${year}_${planId}`)}.pdf`;
  }

  getNoSbcUrl(userType: UserType | null): string {
    return `${folder()}No_SBC_${userType === 'C' ? 'CSW' : 'ESW'}.pdf`;
  }

  /** The status tells; the file itself isn't loaded. */
  isSBCDocAvailableForPlanId(planId: string, year: string | number): Observable<boolean> {
    return this.http
      .get(this.getSbcUrl(planId, year), {
        observe: 'events',
        reportDownloadProgress: true,
        responseType: 'blob',
      })
      .pipe(
        first((event) => event instanceof HttpResponseBase),
        map(({ ok }) => ok),
        catchError(() => of(false)),
      );
  }
}
