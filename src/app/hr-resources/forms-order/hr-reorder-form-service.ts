import { inject, Service } from '@angular/core';
import { map } from 'rxjs';
import { BackOffice } from '../../core/back-office/back-office';

/** What a client can order, the addresses that are on file, and a row for each item ordered so far. */
export interface OrderLists {
  savedAddresses?: SavedAddress[];
  formOptions?: FormOption[];
  previousOrders?: PreviousItem[];
}

export interface SavedAddress {
  id: string;
  proc_ctr: string;
  contact_name: string;
  company_name: string;
  delivery_address: string;
  city: string;
  state: string;
  zip: string;
  phone: string;
}

export interface FormOption {
  id: string;
  hr_form: string;
  form_desc: string;
  /** "checkbox" for a form that is ticked; the others are ordered by state and quantity. */
  type: string;
}

export interface PreviousItem {
  order_id: string;
  shipping_id: string;
  hr_form_id: string;
  state: string;
  quantity: string | number;
  /** The order was looked over and confirmed. */
  complete_order: boolean;
  datestamp: string;
}

export interface HrOrder {
  id: string;
  clientId: string;
  items: { form: { id: string; name: string }; quantity: number; state: string }[];
  shippingAddress: {
    /** None for an address that isn't on file yet. */
    id: string | null;
    clientId: string;
    referenceName: '';
    contactName: string;
    companyName: string;
    stateOfOperation: string;
    phoneNumber: string;
    address: string;
    city: string;
    state: string;
    zipCode: string;
    processingLocation: string | null;
    otherDetails: string;
  };
}

/** Orders of printed forms. */
@Service()
export class HrReorderFormService {
  private readonly backOffice = inject(BackOffice);

  getHrReOrderForms(clientId: string) {
    return this.backOffice.form<OrderLists>('clientSOAPGetHrReOrderForms', { clientId });
  }

  /** The first save keeps the order, the second one of the same order completes it. */
  saveHrReOrderForms(order: HrOrder) {
    return this.backOffice
      .plain<{ d: string }>('clientSOAPSaveNewHrOrderForm', { order })
      .pipe(map(({ d }) => readSaved(d)));
  }
}

/** An empty answer is a refusal, which gives no reason. */
function readSaved(text: string): { shippingAddressId?: string; success?: false } {
  return (text && JSON.parse(text)) || { success: false };
}
