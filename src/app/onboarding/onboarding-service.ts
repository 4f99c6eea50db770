import { inject, Service } from '@angular/core';
import type { Observable } from 'rxjs';
import { BackOffice, type Envelope } from '../core/back-office/back-office';
import type { Section } from './sections/section';

/** Who has entered what is saved: the client in the wizard, or we from what we knew before. */
export type DataSource = 'IMPLEMENTATION' | 'CLIENTSPACE';

@Service()
export class OnboardingService {
  private readonly backOffice = inject(BackOffice);

  serviceGetOrientationStatus() {
    return this.backOffice.envelope<{ orientation?: { status?: string }[] | '' }>(
      'onboardingOrientationService',
    );
  }

  read(section: Section): Observable<Envelope<object>> {
    return this.backOffice.envelope<object>(section.get);
  }

  save(section: Section, sourceOfData: DataSource, stored: object) {
    return this.backOffice.envelope(section.set, { changeRec: { sourceOfData }, ...stored });
  }
}
