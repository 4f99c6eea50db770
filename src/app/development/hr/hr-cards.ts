import { Component, inject } from '@angular/core';
import { Dialog } from '../../core/ui/dialog/dialog';
import { ElectronicOnboarding } from './electronic-onboarding';
import { HrActivities } from './hr-activities';
import { HrCompliance } from './hr-compliance';
import type { NamedState } from './state-brief';
import { StateForms } from './state-forms';
import { StatePosters } from '../../hr-resources/workers-comp/state-posters';

@Component({
  selector: 'app-hr-cards',
  imports: [ElectronicOnboarding, HrActivities, HrCompliance, StatePosters],
  template: `
    <h1>Human resources cards</h1>
    <p>Cards that no page shows. Sign in first as a client user.</p>
    <div class="row row-cols-1 row-cols-lg-2 row-cols-xl-3 g-3">
      <div class="col d-grid"><app-hr-compliance /></div>
      <div class="col d-grid"><app-hr-activities /></div>
      <div class="col d-grid"><app-electronic-onboarding /></div>
      <div class="col">
        <app-workers-comp-posters title="State-Compliance Documents" [showIcon]="false" />
      </div>
      <div class="col hstack gap-2 align-self-start">
        @for (state of states; track state.State) {
          <button type="button" class="btn btn-outline-primary" (click)="openForms(state)">
            Forms of {{ state.State }}
          </button>
        }
        <button type="button" class="btn btn-outline-primary" (click)="openBrief()">
          Brief of {{ states[0].State }}
        </button>
      </div>
    </div>
  `,
})
export class HrCards {
  private readonly dialog = inject(Dialog);

  protected readonly states: NamedState[] = [
    { State: 'Arizona', ClientLocationStateCode: 'AZ' },
    { State: 'Ohio', ClientLocationStateCode: 'OH' },
  ];

  protected openForms(selectedState: NamedState): void {
    const title = "Workers' Compensation State Posters";
    this.dialog.open(StateForms, { inputs: { selectedState, title, pageSource: 'wc' } });
  }

  protected openBrief(): void {
    const [selectedState] = this.states;
    const title = 'State-Compliance Documents';
    const downloadText = 'Download Brief';
    const inputs = { selectedState, title, downloadText, pageSource: 'hr' } as const;
    this.dialog.open(StateForms, { inputs });
  }
}
