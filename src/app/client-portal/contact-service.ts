import { inject, Service } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { askedOnce } from '../core/back-office/asked-once';
import { BackOffice } from '../core/back-office/back-office';
import { filled, type Sparse } from '../core/back-office/filled';
import { AuthService } from '../core/session/auth-service';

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

export interface ClientContacts {
  depts: ServiceContact[];
  other: ServiceOffice[];
}

/** What the people are called who look after a company while it is new. */
const onboardingRoles: Record<string, string> = {
  'RELATIONSHIP MANAGER': 'IMPLEMENTATION AND BENEFITS CONSULTANT',
  'PAYROLL ACCOUNT MANAGER': 'IMPLEMENTATION SPECIALIST',
};

@Service()
export class ContactService {
  private readonly authService = inject(AuthService);
  private readonly backOffice = inject(BackOffice);

  private readonly contacts = askedOnce(() =>
    this.backOffice.envelope<{
      depts?: Sparse<ServiceContact>[] | null;
      other?: Sparse<ServiceOffice>[] | null;
    }>('getClientContacts'),
  );

  getClientContacts(): Observable<ClientContacts> {
    return this.contacts.get().pipe(
      map((reply) => ({
        ...reply,
        depts: (reply.depts ?? []).map((contact) => this.named(filled(contact))),
        other: (reply.other ?? []).map(filled),
      })),
    );
  }

  private named(contact: ServiceContact): ServiceContact {
    const isNew = this.authService.getIsGswClient() === 'Yes';
    return {
      ...contact,
      desc: (isNew && onboardingRoles[contact.desc.toUpperCase()]) || contact.desc,
    };
  }
}
