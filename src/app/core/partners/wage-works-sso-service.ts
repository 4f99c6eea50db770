import { DOCUMENT, inject, Service } from '@angular/core';
import { PartnerSite } from './partner-site';
import { PartnerTokenPages } from './partner-token-pages';

/** Signs the user on to the benefits account. */
@Service()
export class WageWorksSsoService {
  private readonly partnerSite = inject(PartnerSite);
  private readonly partnerTokenPages = inject(PartnerTokenPages);
  private readonly window = inject(DOCUMENT).defaultView;

  /** A window of its own, on the phone too, where other partners open in the in-app browser. */
  onClickWageWorksSso(): void {
    this.partnerSite.open(this.partnerTokenPages.find('wsso'), (address) =>
      this.window?.open(address, '_blank', 'noopener'),
    );
  }
}
