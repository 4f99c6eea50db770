import { inject, Service } from '@angular/core';
import { BackOffice } from '../core/back-office/back-office';
import type { EndpointKey } from '../core/back-office/endpoints';

/** Calls of the year-end forms, whose shape depends on the form. */
@Service()
export class YearEndEmployeeCopyService {
  private readonly backOffice = inject(BackOffice);

  makeRWSCall<T>(body: object, key: EndpointKey) {
    return this.backOffice.plain<T>(key, body);
  }

  makeRWSDownloadFileCall(body: object, key: EndpointKey) {
    return this.backOffice.plainFile(key, body);
  }
}
