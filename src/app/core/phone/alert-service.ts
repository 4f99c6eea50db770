import { inject, Service } from '@angular/core';
import { catchError, Observable, of } from 'rxjs';
import { BackOffice } from '../back-office/back-office';
import type { Sparse } from '../back-office/filled';

/** Which version of the phone app is published, and what its users must be told. */
export interface AppDetails {
  __type: string;
  isEnabled?: boolean;
  /** "M" alerts whatever the version. */
  alertType?: string;
  details?: { version: string }[];
  alertMsgDetails?: { alertTitle: string; alertMsg: string; alertType: string }[];
}

@Service()
export class AlertService {
  private readonly backOffice = inject(BackOffice);

  /** Never fails: without a reply there is no alert. */
  employeeGetAppDetails(osType: string): Observable<Sparse<{ d: AppDetails }>> {
    return this.backOffice
      .plain<{ d: AppDetails }>('employeeSOAPGetAppDetails', {
        dataIn: { appType: 'Employee', osType },
      })
      .pipe(
        catchError((error) => {
          console.error(error);
          return of({});
        }),
      );
  }
}
