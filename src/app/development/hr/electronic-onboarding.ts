import { Component } from '@angular/core';
import { HollarkLink } from '../../hr-resources/human-resources/hollark-link';
import { ServiceCard } from '../../hr-resources/human-resources/service-card';

/** For companies that don't hire online. No page shows it. */
@Component({
  selector: 'app-electronic-onboarding',
  imports: [HollarkLink, ServiceCard],
  template: `
    <app-service-card
      heading="Electronic Onboarding (EOB)"
      text="Eliminate the need for the endless paperwork that is typically associated with starting a new position. By leveraging our simple-to-use, web-based EOB, the new hire process is streamlined."
      [features]="['Online Bi-Lingual Forms', 'Electronic Signature', 'E-Verify Interface']"
    >
      <app-hollark-link />
    </app-service-card>
  `,
})
export class ElectronicOnboarding {}
