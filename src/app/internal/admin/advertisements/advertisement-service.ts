/*
 * Reads the advertisements and sends what staff add, change or delete. Drafts become requests in
 * write, and all changes leave through one private method that takes an unclear reply for a
 * failure. The list is made apart from the service, so that the page can own it and hand it to its
 * dialogs.
 */
import { inject, Service } from '@angular/core';
import { map } from 'rxjs';
import { SlideService } from '../../../client-portal/slide-service';
import { asRead } from '../../../core/back-office/filled';
import { replyTo } from '../../../core/back-office/reply';
import { DateFormatter } from '../../../core/dates/date-formatter';
import { defaultText } from '../../../core/messages/display-alert-message-service';
import { AuthService } from '../../../core/session/auth-service';
import { joined } from '../../../core/ui/text/texts';
import {
  slideOf,
  type AdvertisementDraft,
  type AdvertisementRecord,
  type PortalCode,
  type StoredAdvertisement,
} from './advertisement-record';

export type AdvertisementList = ReturnType<typeof advertisementList>;

/** For the page, and for the dialogs that change it. */
export function advertisementList() {
  // Injected here and not in the callback, which may run when there is no injection context. The
  // caller needs one, as a field initialiser has.
  const service = inject(AdvertisementService);
  return replyTo(
    () => true,
    () => service.getAll(),
  );
}

/** The advertisements of both portals, as staff write them. */
@Service()
export class AdvertisementService {
  private readonly authService = inject(AuthService);
  private readonly dates = inject(DateFormatter);
  private readonly slides = inject(SlideService);

  getAll() {
    const dataIn = { portal: 'ADMIN', clientId: '', userId: '' };
    return this.slides.serviceCall<StoredAdvertisement>({ dataIn }, 'getProductAdvtData');
  }

  /** Changes a record, or makes a new one. */
  write(portal: PortalCode, draft: AdvertisementDraft, record?: AdvertisementRecord) {
    const userName = this.authService.getLoggedInName() ?? '';
    // The record decides between a change and a new advertisement. It also goes to asRead, so that
    // what was missing and left alone goes back missing: a null sortOrder stays null instead of
    // becoming an empty text. The dates stand outside of that, so a missing end is sent as an
    // empty text.
    return this.send({
      id: record?.id ?? null,
      actionType: record ? 'UPDATE' : 'CREATE',
      portal,
      ...asRead(
        {
          prodVenRef: draft.prodVenRef,
          ...slideOf(draft, portal),
          urlDisplayName: draft.url && (draft.urlDisplayName || 'Click Here'),
          sortOrder: draft.sortOrder ?? '',
          menuAccessCode: draft.menuAccessCode,
        },
        record,
      ),
      active: '1',
      startDate: this.dates.format(draft.startDate),
      endDate: this.dates.format(draft.endDate),
      history: joined(' - ', record?.history, userName),
    });
  }

  delete({ id, portal }: AdvertisementRecord) {
    return this.send({ id, actionType: 'DELETE', portal });
  }

  /** What isn't confirmed has failed. */
  private send(dataIn: object) {
    // A reply with errors passes with its own texts, and one with a success message passes as it
    // is. One with neither, such as {}, gets the default error. A request that fails altogether
    // isn't caught here and reaches the caller as an error.
    return this.slides
      .serviceCall({ dataIn }, 'updateProductAdvtData')
      .pipe(
        map((reply) =>
          reply.d?.errors?.length || reply.d?.successMsg ? reply : { d: { errors: [defaultText] } },
        ),
      );
  }
}
