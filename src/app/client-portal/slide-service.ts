import { inject, Service } from '@angular/core';
import { BackOffice, DataInReply } from '../core/back-office/back-office';
import type { EndpointKey } from '../core/back-office/endpoints';
import { ApplicationLists } from '../core/lists/application-lists';
import type { ProductAdvertisement } from '../core/session/sv-session-service';

/** The advertisements of the dashboards. */
@Service()
export class SlideService {
  private readonly backOffice = inject(BackOffice);
  private readonly lists = inject(ApplicationLists);

  /** Reads with `getProductAdvtData`; staff change advertisements with `updateProductAdvtData`. */
  serviceCall<T extends ProductAdvertisement>(
    body: { dataIn: object },
    key: Extract<EndpointKey, 'getProductAdvtData' | 'updateProductAdvtData'>,
  ) {
    return this.backOffice.plain<DataInReply<T>>(key, body);
  }

  get(portal: number) {
    return this.lists.read(portal === 0 ? 'dashboardSlides' : 'dashboardSlidesEmployee');
  }
}
