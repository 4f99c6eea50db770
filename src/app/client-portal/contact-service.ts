import { inject, Service } from '@angular/core';
import { map, of, tap, type Observable } from 'rxjs';
import { BackOffice } from '../core/back-office/back-office';
import { bodyOf } from '../core/back-office/reply';
import { AuthService } from '../core/session/auth-service';
import { SvSessionService } from '../core/session/sv-session-service';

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
  depts?: ServiceContact[];
  other?: ServiceOffice[];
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
  private readonly svSessionService = inject(SvSessionService);

  /** Asked once for each company. */
  getClientContacts(): Observable<ClientContacts> {
    const { dashboardLeftTrailContacts: people, dashboardLeftTrailOtherContacts: offices } =
      this.svSessionService;
    if (people().length || offices().length) {
      return of({ depts: people(), other: offices() } as ClientContacts);
    }
    return this.backOffice.envelope<ClientContacts>('getClientContacts').pipe(
      map(bodyOf),
      map((reply) => ({ ...reply, depts: reply.depts?.map((person) => this.named(person)) })),
      tap(({ depts = [], other = [] }) => {
        people.set(depts);
        offices.set(other);
      }),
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
