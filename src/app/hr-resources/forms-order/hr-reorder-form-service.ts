import { inject, Service } from '@angular/core';
import { map } from 'rxjs';
import { BackOffice } from '../../core/back-office/back-office';
import { allFilled } from '../../core/back-office/filled';

/** What a client can order, the addresses that are on file, and a row for each item ordered so far. */
export interface OrderLists {
  savedAddresses: SavedAddress[];
  formOptions: FormOption[];
  previousOrders: PreviousItem[];
}

export interface SavedAddress {
  id: string;
  /** Goes back as it came. */
  proc_ctr: string | null;
  contact_name: string;
  company_name: string;
  delivery_address: string;
  city: string;
  state: string;
  zip: string;
  phone: string;
}

const noAddress: SavedAddress = {
  id: '',
  proc_ctr: null,
  contact_name: '',
  company_name: '',
  delivery_address: '',
  city: '',
  state: '',
  zip: '',
  phone: '',
};

const noOption = {
  id: '',
  hr_form: '',
  form_desc: '',
  /** "checkbox" for a form that is ticked; the others are ordered by state and quantity. */
  type: '',
};
export type FormOption = typeof noOption;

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

const noItem: PreviousItem = {
  order_id: '',
  shipping_id: '',
  hr_form_id: '',
  state: '',
  quantity: '',
  complete_order: false,
  datestamp: '',
};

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
    return this.backOffice.form<OrderLists>('clientSOAPGetHrReOrderForms', { clientId }).pipe(
      map(({ savedAddresses, formOptions, previousOrders, ...reply }) => ({
        ...reply,
        savedAddresses: allFilled(savedAddresses, noAddress),
        formOptions: allFilled(formOptions, noOption),
        // Only a list that came tells what became of an order.
        previousOrders: previousOrders ? allFilled(previousOrders, noItem) : undefined,
      })),
    );
  }

  /** The first save keeps the order, the second one of the same order completes it. */
  saveHrReOrderForms(order: HrOrder) {
    return this.backOffice
      .plain<{ d: string }>('clientSOAPSaveNewHrOrderForm', { order })
      .pipe(map(({ d }) => readSaved(d)));
  }
}

/** An empty answer is a refusal, which gives no reason. */
function readSaved(text?: string | null): { shippingAddressId?: string; success?: false } {
  return (text && JSON.parse(text)) || { success: false };
}
