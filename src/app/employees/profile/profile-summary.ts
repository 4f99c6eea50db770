/*
 * Shows the name of one employee and tabs with their details in a dialog, while the page
 * underneath stays. The id comes in as an input, `shownEmployee` makes the ids of the request from
 * it, and the reply yields the person from whom name and title derive. Once the person is known,
 * an effect hands them to `OpenEmployee`, which makes them the selected employee of the session.
 * `EmployeeProfile` keeps the former selection and puts it back after closing, so the effect has
 * to be silent from then on.
 */
import { afterNextRender, Component, computed, effect, inject, input, signal } from '@angular/core';
import { replyTo } from '../../core/back-office/reply';
import { ReplyBox } from '../../core/messages/reply-box';
import { TabBar } from '../../core/page/tab-bar';
import type { SelectedEmployee } from '../../core/session/session-fields';
import { DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { BenefitsSummary } from '../benefits/benefits-summary';
import { nameOf } from '../change-dialog/title';
import { ClientEmployeeService } from '../client-employee-service';
import { personIn, shownEmployee } from '../details/shown-employee';
import { employeeTabs } from '../details/tabs';
import { DirectDeposit } from '../direct-deposit/direct-deposit';
import { OpenEmployee } from '../open-employee';
import { RetirementSummary } from '../retirement/retirement-summary';
import { TaxWithholding } from '../tax-withholding/tax-withholding';
import { TimeOff } from '../time-off/time-off';

const pages = [
  'taxWithholding',
  'paidTimeOff',
  'benefitSummary',
  'emp401KSummary',
  'empDirectDeposit',
];

/** What one looks up about an employee while paying them. `EmployeeProfile` opens it. */
@Component({
  selector: 'app-employee-partial-details',
  imports: [
    BenefitsSummary,
    DialogFrame,
    DirectDeposit,
    ReplyBox,
    RetirementSummary,
    TabBar,
    TaxWithholding,
    TimeOff,
  ],
  template: `
    <app-dialog-frame title="Employee Profile Summary">
      @if (!lookup.data()) {
        <app-reply-box [of]="lookup.message()" />
      }
      <div class="mb-3">
        <strong class="fs-5">{{ name() }}</strong>
        <div class="text-secondary">{{ employee()?.titleDescription }}</div>
      </div>
      @if (tab()) {
        <app-tab-bar label="Employee Profile Summary" [tabs]="tabs" [(selected)]="tab" />
      }
      @switch (tab()) {
        @case ('taxWithholding') {
          <app-employee-details-tax [employeeId]="employeeId()" />
        }
        @case ('paidTimeOff') {
          <app-employee-details-pto [employeeId]="employeeId()" />
        }
        @case ('benefitSummary') {
          <app-employee-details-benefits [employeeId]="employeeId()" />
        }
        @case ('emp401KSummary') {
          <app-employee-details-401k [employeeId]="employeeId()" />
        }
        @case ('empDirectDeposit') {
          <app-employee-details-direct-deposit [employeeId]="employeeId()" />
        }
      }
      <ng-container dialogFooter>
        <button type="button" class="btn btn-outline-primary" (click)="dialog.dismiss()">
          Close
        </button>
        <button type="button" class="btn btn-primary" (click)="dialog.close(true)">
          View Full Profile
        </button>
      </ng-container>
    </app-dialog-frame>
  `,
})
export class ProfileSummary {
  readonly employeeId = input.required<string>();

  /**
   * `close(true)` tells the opener to go on to the full page; `dismiss()` leaves the user where
   * they were.
   */
  protected readonly dialog = inject(DialogHandle);
  private readonly clientEmployeeService = inject(ClientEmployeeService);

  /**
   * Takes the signal, not its value: a required input throws when it is read before it is bound.
   */
  private readonly shown = shownEmployee(this.employeeId);
  protected readonly lookup = replyTo(this.shown, ({ employeeId, clientId }) =>
    this.clientEmployeeService.getEmployeeDetailData<{
      employeePersonalDetails: SelectedEmployee[];
    }>(employeeId, clientId),
  );
  /**
   * Undefined until the reply is there. The person is looked up in the list by the ids shown, not
   * taken from its first place.
   */
  protected readonly employee = computed(() => {
    const found = this.lookup.data();
    return found && personIn(found.employeePersonalDetails, this.shown());
  });
  /**
   * Without an employee this stays undefined, so the heading is blank while the reply is awaited.
   */
  protected readonly name = computed(() => {
    const employee = this.employee();
    return employee && nameOf(employee) + this.clientEmployeeService.ownNumber(employee);
  });

  /**
   * `filter` makes a new array, so sorting in place leaves the list of `employeeTabs` as it was.
   * If that list had `paidTimeOff` before `taxWithholding`, their places 1 and 0 in `pages` would
   * swap them.
   */
  protected readonly tabs = employeeTabs()
    .filter(({ route }) => pages.includes(route))
    .sort((a, b) => pages.indexOf(a.route) - pages.indexOf(b.route));
  /**
   * Undefined if no tab is left; the template then shows neither the bar nor a section.
   */
  protected readonly tab = signal(this.tabs.at(0)?.route);

  constructor() {
    const openEmployee = inject(OpenEmployee);
    const isOpen = signal(true);
    // A dialog fades for a moment after it was closed; a late answer must change nothing then.
    afterNextRender(() => this.dialog.closed.then(() => isOpen.set(false)));
    // Runs again when the employee or `isOpen` changes. Without the check, a reply that comes
    // after the former employee was put back would select this one again.
    effect(() => {
      const employee = this.employee();
      if (employee && isOpen()) openEmployee.show(employee);
    });
  }
}
