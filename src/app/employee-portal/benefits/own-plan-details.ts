/*
 * Fills the dialog for one plan. The title, the people covered and the documents come from the
 * `plan` input and are there at once, while the use of a medical plan is asked for and appears
 * above them when it arrives. If that request fails, the rest of the dialog stays as it is and no
 * message is shown. The disclosures are added for a single payee.
 */
import { Component, computed, inject, input } from '@angular/core';
import { PlanDocumentLink } from '../../benefits/plan-documents/plan-document-link';
import { replyTo } from '../../core/back-office/reply';
import { I18 } from '../../core/i18n/i18';
import { TelvaroLoader } from '../../core/messages/telvaro-loader';
import { AuthService } from '../../core/session/auth-service';
import { settings } from '../../core/settings';
import { LinkList } from '../../core/ui/card/link-list';
import { DialogFrame } from '../../core/ui/dialog/dialog';
import { EmployeeBenefitsPlanService, type OwnPlan } from './employee-benefits-plan-service';
import { PlanUsage } from './plan-usage';

/** A plan's documents, who is covered by it, and how much of a medical one has been used. */
@Component({
  selector: 'app-own-plan-details',
  imports: [DialogFrame, LinkList, PlanDocumentLink, PlanUsage, TelvaroLoader],
  template: `
    <app-dialog-frame [title]="plan().planName || plan().planId">
      @if (usage.data(); as usage) {
        <app-plan-usage [usage]="usage" />
      }
      <app-telvaro-loader [isLoading]="usage.isLoading()" />
      @if (plan().employeeBenefitsDependents; as dependents) {
        @if (dependents.length) {
          <h2 class="h6">{{ texts().txt_dep_info }}</h2>
          <table class="table">
            <thead>
              <tr>
                <th scope="col">{{ texts().txt_dep_name }}</th>
                <th scope="col">{{ texts().txt_dep_rel }}</th>
              </tr>
            </thead>
            <tbody>
              @for (dependent of dependents; track $index) {
                <tr>
                  <td>{{ dependent.dependentFirstName }} {{ dependent.dependentLastName }}</td>
                  <td>{{ dependent.dependentRelation }}</td>
                </tr>
              }
            </tbody>
          </table>
        }
      }
      <h2 class="h6">{{ texts().txt_add_inf }}</h2>
      <app-plan-document-link
        [planId]="plan().planId"
        [planYear]="plan().planYear"
        [label]="texts().txt_sbc"
      />
      @if (plan().payeeId === 'AETNA') {
        <app-link-list [links]="disclosures()" />
      }
    </app-dialog-frame>
  `,
  styles: `
    app-telvaro-loader {
      --loader-space: 1rem;
    }
  `,
})
export class OwnPlanDetails {
  readonly plan = input.required<OwnPlan>();

  private readonly service = inject(EmployeeBenefitsPlanService);
  protected readonly i18 = inject(I18);
  protected readonly texts = this.i18.comp_benefits_card;
  protected readonly disclosures = computed(() => [
    { name: this.texts().txt_disclosures, address: settings.carrierDisclosuresUrl },
  ]);

  /**
   * Read once, when the component is made, and so fixed for as long as the dialog is open.
   */
  private readonly isStaffActing = inject(AuthService).isStaffActing();
  /** The partner tells employees alone. Nobody misses it when it can't be had. */
  protected readonly usage = replyTo(
    () => {
      // The category comes in capitals or not, hence the conversion. The provider is required
      // because the service sends it as `tref`, by which the partner knows the plan. A `medical`
      // plan of `Valley` is asked about; an `Ancillary` one, or a medical one without a provider,
      // is not.
      const { solvaneCategory, insuranceProvider } = this.plan();
      const isCounted = solvaneCategory?.toUpperCase() === 'MEDICAL' && !!insuranceProvider;
      // Hands over the whole plan, as the request also needs the first day of coverage;
      // `undefined` means that nothing is asked.
      return isCounted && !this.isStaffActing ? this.plan() : undefined;
    },
    (plan) => this.service.onClickHodgesMaceData(plan),
  );
}
