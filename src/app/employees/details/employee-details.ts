/*
 * Works out which employee of which client the page is about and tells the rest of the session. A
 * record chosen earlier serves at once if both ids match; otherwise `lookup` asks the back office.
 * `employee` merges the two sources, and the heading, the note and the effect in the constructor
 * all read from it. The constructor also sets the client id that tabs read through
 * `shownEmployee`, and makes a finished action fetch the details again.
 */
import { Component, computed, effect, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, RouterOutlet } from '@angular/router';
import { replyTo } from '../../core/back-office/reply';
import { ReplyBox } from '../../core/messages/reply-box';
import { PageHeading } from '../../core/page/page-heading';
import { TabBar } from '../../core/page/tab-bar';
import { AuthService } from '../../core/session/auth-service';
import type { SelectedEmployee } from '../../core/session/session-fields';
import type { ClientSummary } from '../../core/session/sign-in-profile';
import { joined } from '../../core/ui/text/texts';
import { ActionsMenu } from '../actions/actions-menu';
import { allowedActions } from '../actions/employee-actions';
import { ClientEmployeeService } from '../client-employee-service';
import { OpenEmployee } from '../open-employee';
import { followActions, personIn } from './shown-employee';
import { employeeTabs } from './tabs';

/** Everything about one employee. The page is made anew for another one. */
@Component({
  selector: 'app-employee-details',
  imports: [ActionsMenu, PageHeading, ReplyBox, RouterOutlet, TabBar],
  templateUrl: './employee-details.html',
})
export class EmployeeDetails {
  readonly employeeId = input.required<string>();

  private readonly authService = inject(AuthService);
  private readonly clientEmployeeService = inject(ClientEmployeeService);
  private readonly openEmployee = inject(OpenEmployee);
  /** The address names another company than the one shown. */
  private readonly clientId: string =
    inject(ActivatedRoute).snapshot.params['client'] || this.authService.getClientID();
  /**
   * Read once while the page is made, so somebody chosen later does not reach `known`.
   */
  private readonly chosen = this.authService.getSelectedEmployeeDetailsObj();

  /** Who opened the page by its address may have chosen somebody else before. */
  private readonly known = computed(() =>
    this.chosen?.employeeId === this.employeeId() && this.chosen.clientId === this.clientId
      ? this.chosen
      : undefined,
  );
  /** An action may have given the employee another job. */
  private readonly mayHaveChanged = signal(false);
  /**
   * The request is undefined while the chosen record still holds, so there is nothing to ask for.
   * Once `mayHaveChanged` is set it stays set, and from then on the back office is the source even
   * for an employee who was known.
   */
  protected readonly lookup = replyTo(
    () => (this.known() && !this.mayHaveChanged() ? undefined : this.employeeId()),
    (employeeId) =>
      this.clientEmployeeService.getEmployeeDetailData<{
        employeePersonalDetails: SelectedEmployee[];
      }>(employeeId, this.clientId),
  );
  /**
   * A reply wins over the chosen record, but until one is there the chosen record stays, so the
   * name does not vanish during the first lookup after an action. It is undefined only if the
   * employee was not chosen before and no reply has come. An empty reply still gives a person,
   * with blank names.
   */
  protected readonly employee = computed(() => {
    const asked = { employeeId: this.employeeId(), clientId: this.clientId };
    const found = this.lookup.known();
    return found ? personIn(found.employeePersonalDetails, asked) : this.known();
  });

  protected readonly heading = computed(() => {
    const employee = this.employee();
    if (employee) {
      const name = joined(', ', employee.lastName, employee.firstName) || this.employeeId();
      return name + this.clientEmployeeService.ownNumber(employee);
    }
    // A message means that the lookup has ended without an employee, so the id stands in; the dots
    // mean that the answer is still awaited.
    return this.lookup.message() ? this.employeeId() : '…';
  });
  private readonly clientName = this.nameOfClient();
  protected readonly note = computed(() =>
    joined(' · ', this.clientName, this.employee()?.titleDescription),
  );
  protected readonly actions = allowedActions();
  protected readonly tabs = employeeTabs();

  constructor() {
    // `shownEmployee` reads this id once and not as a signal, so it has to be set before a tab is
    // made.
    this.authService.setEmployeeClientId(this.clientId);
    this.clientEmployeeService.actionEnded
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.mayHaveChanged.set(true));
    // For an employee who was not known, `mayHaveChanged` leaves the request as it is, so only
    // this reload fetches the details again.
    followActions(this.lookup);
    effect(() => {
      const employee = this.employee();
      if (employee) this.openEmployee.show(employee);
      // Until the name is known, no export may carry that of the employee before.
      else this.authService.setEmployeeNameandId('');
    });
  }

  /**
   * Runs as a field initialiser, so `authService` and `clientId` must stay declared above
   * `clientName`. A client that is not in the list gives just its id, such as "(0042)", because
   * the trim takes away the leading space.
   */
  private nameOfClient(): string {
    const clients = JSON.parse(this.authService.getAvailableClients() ?? '[]') as ClientSummary[];
    const client = clients.find(({ clientId }) => clientId === this.clientId);
    return `${client?.clientDbaName ?? ''} (${this.clientId})`.trim();
  }
}
