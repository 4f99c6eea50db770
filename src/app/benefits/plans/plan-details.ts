/*
 * Shows one benefits plan in a dialog and, for users with the needed menu rights, the employees
 * enrolled in it. The `plan` input drives the request for those employees, `people` turns the
 * reply into ids with display names, and choosing a person leaves the dialog for that person's
 * benefit summary.
 */
import { Component, computed, inject, input } from '@angular/core';
import { NgbNavModule } from '@ng-bootstrap/ng-bootstrap/nav';
import { MenuAccess } from '../../core/access/menu-access';
import { allFilled } from '../../core/back-office/filled';
import { replyTo } from '../../core/back-office/reply';
import { Loaded } from '../../core/messages/loaded';
import { NothingHere } from '../../core/ui/card/nothing-here';
import { DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { joined } from '../../core/ui/text/texts';
import { OpenEmployee } from '../../employees/open-employee';
import { planCardWords } from '../plan-documents/plan-card';
import { PlanDocumentLink } from '../plan-documents/plan-document-link';
import {
  ClientBenefitsPlanService,
  noEmployee,
  type ActivePlan,
} from './client-benefits-plan-service';

/** One plan with its document, and for those who may see them the employees who are in it. */
@Component({
  selector: 'app-plan-details',
  imports: [DialogFrame, Loaded, NgbNavModule, NothingHere, PlanDocumentLink],
  templateUrl: './plan-details.html',
  styles: `
    .people {
      columns: 14rem;
    }
  `,
})
export class PlanDetails {
  private readonly menuAccess = inject(MenuAccess);
  private readonly openEmployee = inject(OpenEmployee);
  private readonly service = inject(ClientBenefitsPlanService);
  protected readonly dialog = inject(DialogHandle);

  readonly plan = input.required<ActivePlan>();
  /** What a plan without anybody says. */
  readonly noEmployees = input.required<string>();

  protected readonly words = planCardWords;
  /**
   * Both rights are needed, one for the list and one for the benefit summary that a name opens.
   * They are read once, when the component is created.
   */
  protected readonly planEmployees =
    this.menuAccess.isAllowAccessSecondary('BENEFITSHDR', 'DOTNETGETPLANEMPLOYEES') &&
    this.menuAccess.isAllowAccessSecondary('EMPLOYEESHDR', 'BENEFITSUMMARYSUB');
  protected readonly employees = replyTo(
    () => {
      const { planId, employeesEnrolled } = this.plan();
      // Gives a plan id only if the rights are there and the count is not 0. A missing count is
      // not 0 either, so the employees are still asked for.
      return this.planEmployees && employeesEnrolled !== 0 ? planId : undefined;
    },
    (planId) => this.service.getBenefitsActivePlansList(planId),
  );
  /**
   * The last name comes first; someone for whom joining the names gives an empty text is listed by
   * id.
   */
  protected readonly people = computed(() =>
    allFilled(this.employees.data()?.employeesOnPlan, noEmployee).map(
      ({ employeeId, empFirstName, empLastName }) => ({
        employeeId,
        name: joined(', ', empLastName, empFirstName) || employeeId,
      }),
    ),
  );

  protected openBenefitSummary(employeeId: string): void {
    this.dialog.close();
    this.openEmployee.openOfCompany(employeeId, 'benefitSummary');
  }
}
