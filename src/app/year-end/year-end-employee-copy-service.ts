import { inject, Service } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { BackOffice } from '../core/back-office/back-office';
import type { EndpointKey } from '../core/back-office/endpoints';
import { accepted } from '../core/back-office/reply';
import { pdfOf } from '../core/files/base64';
import { AuthService } from '../core/session/auth-service';

/** Calls of the year-end forms, whose shape depends on the form. */
@Service()
export class YearEndEmployeeCopyService {
  private readonly backOffice = inject(BackOffice);
  private readonly authService = inject(AuthService);

  makeRWSCall<T>(body: object, key: EndpointKey) {
    return this.backOffice.plain<T>(key, body);
  }

  makeRWSDownloadFileCall(body: object, key: EndpointKey) {
    return this.backOffice.plainFile(key, body);
  }

  /** Of an employee; without one, of the company. */
  getW2Years(owner: { clientId: string; employeeId?: string }) {
    const portalType = this.authService.getUserType();
    return this.makeRWSCall<{ results: W2Years }>(
      { ...owner, action: 'getW2Years', portalType },
      'getDynamicW2EmpYears',
    );
  }

  /** A page for each employee; empty when the back office sends none. */
  getW2File(request: {
    clientId: string;
    taxYear: Year;
    employeeIds: readonly string[];
    w2cFlag: boolean;
  }): Observable<Blob> {
    return this.makeRWSCall<{ response: string }>(request, 'getDynamicW2EmpPDFFormData').pipe(
      map(accepted),
      map(({ response }) => pdfOf(response ?? '')),
    );
  }
}

/** The back office sends it either way. */
export type Year = string | number;

export interface W2Years {
  w2Years: Year[];
  w2cYears: Year[];
}

export const noW2Years: W2Years = { w2Years: [], w2cYears: [] };
