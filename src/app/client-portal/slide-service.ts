import { inject, Service } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { askedOnce } from '../core/back-office/asked-once';
import { BackOffice, type DataInReply } from '../core/back-office/back-office';
import type { EndpointKey } from '../core/back-office/endpoints';
import { allFilled } from '../core/back-office/filled';
import { AuthService } from '../core/session/auth-service';

interface ProductAdvertisement {
  /** Empty for an advertisement that everybody may see. */
  menuAccessCode: string;
  sortOrder: number | string;
}

/** A slide: a picture, a text over it, and often a link. */
export interface Advertisement extends ProductAdvertisement {
  /** Base64 of the picture's data address. */
  img: string;
  /** In percent; 0 for the usual one. */
  imgOpacity: number | string;
  /** HTML */
  desc: string;
  url: string;
  urlTarget: string;
  urlDisplayName: string;
}

const noAdvertisement: Advertisement = {
  menuAccessCode: '',
  sortOrder: '',
  img: '',
  imgOpacity: 0,
  desc: '',
  url: '',
  urlTarget: '',
  urlDisplayName: '',
};

/** The advertisements of the portals. */
@Service()
export class SlideService {
  private readonly authService = inject(AuthService);
  private readonly backOffice = inject(BackOffice);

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
    const portal = this.authService.getUserType() === 'E' ? 'E' : 'C';
    return this.advertisements
      .get(portal)
      .pipe(
        map(({ content }) =>
          this.allowed(allFilled(content, noAdvertisement), `CUS_${portal}SW_FINFIT`),
        ),
      );
  }

  private allowed(all: Advertisement[], finFitCode: string): Advertisement[] {
    if (all.every(({ menuAccessCode }) => !menuAccessCode)) return all;
    const codes = new Set(
      this.authService.getMenuData()?.menuAccessServices?.map((entry) => entry.menuAccessCode),
    );
    const isAllowed = (code: string) =>
      code === finFitCode ? this.authService.getESWFinFitEnabledFlag() : codes.has(code);
    return [
      ...all.filter(({ menuAccessCode }) => menuAccessCode && isAllowed(menuAccessCode)),
      ...all.filter(({ menuAccessCode }) => !menuAccessCode),
    ].sort((a, b) => Number(a.sortOrder) - Number(b.sortOrder));
  }

  /** Reads with `getProductAdvtData`; staff change advertisements with `updateProductAdvtData`. */
  serviceCall<T extends ProductAdvertisement>(
    body: { dataIn: object },
    key: Extract<EndpointKey, 'getProductAdvtData' | 'updateProductAdvtData'>,
  ) {
    return this.backOffice.plain<DataInReply<T>>(key, body);
  }
}
