/*
 * Delivers the people and offices of the provider that a client can turn to. One request, wrapped
 * in `askedOnce`, supplies the raw reply; `getClientContacts` fills gaps in its entries and passes
 * each person through `named`, which changes some role names for new clients.
 */
import { inject, Service } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { askedOnce } from '../core/back-office/asked-once';
import { BackOffice } from '../core/back-office/back-office';
import { allFilled } from '../core/back-office/filled';
import { AuthService } from '../core/session/auth-service';

/** Someone at the provider who looks after the client. */
const noContact = {
  person: '',
  /** Role */
  desc: '',
  phone: '',
};
/**
 * Derived from the defaults, so a field added to `noContact` joins the type and gets its fallback
 * in one step.
 */
export type ServiceContact = typeof noContact;

/** One of the provider's offices. */
const noOffice = {
  title: '',
  address1: '',
  address2: '',
  city: '',
  state: '',
  zip: '',
  phone: '',
  fax: '',
};
export type ServiceOffice = typeof noOffice;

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
    this.backOffice.envelope<ClientContacts>('getClientContacts'),
  );

  getClientContacts(): Observable<ClientContacts> {
    // The mapping comes after the wrapped request, so it runs for each subscriber and reads the
    // client's status at that time.
    return this.contacts.get().pipe(
      map((reply) => ({
        ...reply,
        depts: allFilled(reply.depts, noContact).map((contact) => this.named(contact)),
        other: allFilled(reply.other, noOffice),
      })),
    );
  }

  private named(contact: ServiceContact): ServiceContact {
    // For a client with "Yes" here, "Payroll Account Manager" is looked up in capitals and becomes
    // "IMPLEMENTATION SPECIALIST". Roles that aren't in the table, and those of other clients,
    // keep their own text.
    const isNew = this.authService.getIsGswClient() === 'Yes';
    return {
      ...contact,
      desc: (isNew && onboardingRoles[contact.desc.toUpperCase()]) || contact.desc,
    };
  }
}
