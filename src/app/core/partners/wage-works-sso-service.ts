import { inject, Service } from '@angular/core';
import { Helpers } from '../phone/helpers';
import { Phone } from '../phone/phone';
import { PartnerSite } from './partner-site';
import { PartnerTokenPages } from './partner-token-pages';

/** Signs the user on to the benefits account. */
@Service()
export class WageWorksSsoService {
  private readonly partnerSite = inject(PartnerSite);
  private readonly partnerTokenPages = inject(PartnerTokenPages);
  private readonly helpers = inject(Helpers);
  private readonly phone = inject(Phone);

  /** A window of its own, on the phone too, where other partners open in the in-app browser. */
  onClickWageWorksSso(): void {
    this.partnerSite.open(this.partnerTokenPages.find('wsso'), async (address) => {
      if (!this.phone.isNative) return this.helpers.tryToBrowse(address);
      window.open(address, '_blank', 'noopener');
      return true;
    });
  }
}
