import { inject, Service } from '@angular/core';
import { BackOffice } from '../../core/back-office/back-office';
import type { Discount } from './discount';

@Service()
export class DiscountService {
  private readonly backOffice = inject(BackOffice);

  /** For client users: those of their company, or those of its employees. */
  getDiscountsList(type: 'C' | 'E') {
    return this.backOffice.form<{ Discounts: Discount[] }>('getDiscountsList', { type });
  }

  /** For employees. */
  getESWDiscountsList() {
    return this.backOffice.form<{ Discounts: Discount[] }>('getESWDiscountsList', { type: 'E' });
  }

  GetPartneredProducts(type: 'C' | 'E') {
    return this.backOffice.form<{ partneredProducts: Discount[] }>('GetPartneredProducts', {
      type,
    });
  }

  /** The offers of the warehouse club, as HTML. */
  getCostcoDiscountsList(clientId: string | null) {
    return this.backOffice.form<{ content: string }>('getCostcoDiscountsList', { clientId });
  }

  /** Asks the partner for recognition programs to get in touch. */
  setClientDuzavDiscountsData(request: object) {
    return this.backOffice.envelope('clientDuzavDiscount', request);
  }
}
