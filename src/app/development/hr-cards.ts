import { Component } from '@angular/core';
import { ElectronicOnboarding } from '../hr-resources/human-resources/electronic-onboarding';
import { HrActivities } from '../hr-resources/human-resources/hr-activities';
import { HrCompliance } from '../hr-resources/human-resources/hr-compliance';

@Component({
  selector: 'app-hr-cards',
  imports: [ElectronicOnboarding, HrActivities, HrCompliance],
  template: `
    <h1>Human resources cards</h1>
    <p>Cards that no page shows. Sign in first as a client user.</p>
    <div class="row row-cols-1 row-cols-lg-2 row-cols-xl-3 g-3">
      <div class="col d-grid"><app-hr-compliance /></div>
      <div class="col d-grid"><app-hr-activities /></div>
      <div class="col d-grid"><app-electronic-onboarding /></div>
    </div>
  `,
})
export class HrCards {}
