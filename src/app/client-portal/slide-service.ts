import { inject, Service } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { askedOnce } from '../core/back-office/asked-once';
import { BackOffice, DataInReply } from '../core/back-office/back-office';
import type { EndpointKey } from '../core/back-office/endpoints';
import { AuthService } from '../core/session/auth-service';
import { SvSessionService, type ProductAdvertisement } from '../core/session/sv-session-service';

/** A slide: a picture, a text over it, and often a link. */
export interface Advertisement extends ProductAdvertisement {
  /** Base64 of the picture's data address. */
  img: string;
  /** In percent; 0 for the usual one. */
  imgOpacity: number;
  /** HTML */
  desc: string;
  url: string;
  urlTarget: string;
  urlDisplayName: string;
}

/** The advertisements of the portals. */
@Service()
export class SlideService {
  private readonly authService = inject(AuthService);
  private readonly backOffice = inject(BackOffice);
  private readonly svSessionService = inject(SvSessionService);

  private readonly advertisements = askedOnce((portal: 'C' | 'E') => {
    const dataIn = {
      portal,
      clientId: this.authService.getClientID(),
      userId: this.authService.getExternalLoggedInUser(),
    };
    return this.serviceCall<Advertisement>({ dataIn }, 'getProductAdvtData');
  });

  /** Those that the user may see. */
  getSlides(): Observable<Advertisement[]> {
    const { svSessionService } = this;
    const portal = this.authService.getUserType() === 'E' ? 'E' : 'C';
    return this.advertisements
      .get(portal)
      .pipe(
        map(({ content = [] }) =>
          portal === 'C'
            ? svSessionService.getCSWProductAdvertisementsResposeParsed(content)
            : svSessionService.getESWProductAdvertisementsResposeParsed(content),
        ),
      );
  }

  /** Reads with `getProductAdvtData`; staff change advertisements with `updateProductAdvtData`. */
  serviceCall<T extends ProductAdvertisement>(
    body: { dataIn: object },
    key: Extract<EndpointKey, 'getProductAdvtData' | 'updateProductAdvtData'>,
  ) {
    return this.backOffice.plain<DataInReply<T>>(key, body);
  }
}
