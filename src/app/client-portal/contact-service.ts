import { inject, Service } from '@angular/core';
import { BackOffice } from '../core/back-office/back-office';

/** Someone at the provider who looks after the client. */
export interface ServiceContact {
  person: string;
  /** Role */
  desc: string;
  phone: string;
  email: string;
}

/** One of the provider's offices. */
export interface ServiceOffice {
  title: string;
  address1: string;
  address2: string;
  city: string;
  state: string;
  zip: string;
  phone: string;
  fax: string;
}

@Service()
export class ContactService {
  private readonly backOffice = inject(BackOffice);

  getClientContacts() {
    return this.backOffice.envelope<{ depts?: ServiceContact[]; other?: ServiceOffice[] }>(
      'getClientContacts',
    );
  }
}
