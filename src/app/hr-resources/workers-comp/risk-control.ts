/*
 * Offers a fixed set of leaflets on safety at work, listed by DocumentList. Their addresses are
 * built from the corporate site's setting when the component is created.
 */
import { Component } from '@angular/core';
import { settings } from '../../core/settings';
import { Icon } from '../../core/ui/icon/icon';
import { DocumentList } from './document-list';

/**
 * Title and file name, the latter without folder or ending.
 */
const documents = [
  ['Safety Program Checklist', 'SafetyProgramChecklist'],
  ['Slips, Trips and Falls', 'SlipsTripsFalls'],
  ['Safe Lifting', 'SafeLifting'],
  ['What to Do After an Accident', 'AfterAnAccident'],
  ['Returning to Work', 'ReturningToWork'],
];

@Component({
  selector: 'app-workers-comp-risk',
  imports: [DocumentList, Icon],
  template: `
    <section class="card card-body" aria-labelledby="risk-control">
      <app-icon class="display-6 text-primary" name="shield-check" />
      <h2 id="risk-control">Learn More from Telvaro About Controlling Risk</h2>
      <p>Download information you can use today, provided free from Telvaro.</p>
      <app-document-list [documents]="downloadRiskItems" />
    </section>
  `,
})
export class RiskControl {
  /**
   * ['Safe Lifting', 'SafeLifting'] becomes a link titled Safe Lifting to SafeLifting.pdf. The
   * path begins with a slash, so the setting should end without one.
   */
  protected readonly downloadRiskItems = documents.map(([title, file]) => ({
    title,
    address: `${settings.corporateSiteUrl}/marketing/docs/RiskControl/${file}.pdf`,
  }));
}
