/*
 * Shows a dropdown of the actions for one employee and runs the one that is picked. The page
 * supplies the employee and the groups. A picked action first loads the content of its dialog,
 * then the employee's client is set, the dialog opens, and its closing is announced through
 * actionEnded.
 */
import { booleanAttribute, Component, inject, input } from '@angular/core';
import { NgbDropdownModule } from '@ng-bootstrap/ng-bootstrap/dropdown';
import { AuthService } from '../../core/session/auth-service';
import type { SelectedEmployee } from '../../core/session/session-fields';
import { Dialog } from '../../core/ui/dialog/dialog';
import { LastPress } from '../../core/ui/dialog/last-press';
import { nameOf } from '../change-dialog/title';
import { ClientEmployeeService } from '../client-employee-service';
import { OpenEmployee } from '../open-employee';
import type { ActionGroup, EmployeeAction } from './employee-actions';

/** What the user can change for an employee; rests until it is known who that is. */
@Component({
  selector: 'app-employee-actions',
  imports: [NgbDropdownModule],
  template: `
    @if (canOpen() || groups().length) {
      <div #menu="ngbDropdown" ngbDropdown container="body" placement="bottom-end top-end">
        <button
          type="button"
          class="btn btn-sm btn-outline-primary"
          ngbDropdownToggle
          [disabled]="!employee()"
          [attr.aria-label]="label()"
        >
          {{ canOpen() ? 'Actions' : 'ACTIONS' }}
        </button>
        <div ngbDropdownMenu class="menu">
          <!-- A list has a menu in every row: only the open one is filled. -->
          @if (menu.isOpen()) {
            @if (canOpen()) {
              <button type="button" ngbDropdownItem (click)="openEmployee.open(employee()!)">
                Open
              </button>
            }
            @for (group of groups(); track $index) {
              <h3 class="dropdown-header">{{ group.key }}</h3>
              @for (action of group.items; track action.id) {
                <button type="button" ngbDropdownItem (click)="start(action)">
                  {{ action.name }}
                </button>
              }
            }
          }
        </div>
      </div>
    }
  `,
  styles: `
    /* One side of the button has room for all of it: on a phone, above the bar. */
    .menu {
      max-height: clamp(11rem, 50dvh - 1.5rem, 26rem);
      overflow-y: auto;
    }
    @media (max-width: 767.98px) {
      .menu {
        max-height: max(11rem, 50dvh - 5rem);
      }
    }
  `,
})
export class ActionsMenu {
  /**
   * Must be bound, but may be undefined as long as the employee is not known; the button is
   * disabled until then.
   */
  readonly employee = input.required<SelectedEmployee | undefined>();
  /** `allowedActions()`, found out once for the page. */
  readonly groups = input.required<ActionGroup[]>();
  /** In a list the menu also leads to the employee's page. */
  readonly canOpen = input(false, { transform: booleanAttribute });

  protected readonly openEmployee = inject(OpenEmployee);
  private readonly authService = inject(AuthService);
  private readonly dialog = inject(Dialog);
  private readonly employees = inject(ClientEmployeeService);
  private readonly lastPress = inject(LastPress);

  /**
   * ownNumber() follows the name directly, so a space between them has to come from its result.
   */
  protected label(): string {
    const employee = this.employee();
    return employee
      ? `Actions for ${nameOf(employee)}${this.employees.ownNumber(employee)}`
      : 'Actions';
  }

  protected async start({ dialog, size, inputs }: EmployeeAction): Promise<void> {
    // The disabled button keeps the menu shut without an employee, which is what the `!` relies
    // on. Reading the employee before the wait also ties the dialog to the one whose action was
    // pressed.
    const employee = this.employee()!;
    const clientEmployee = { ...employee, ownNumber: this.employees.ownNumber(employee) };
    // The content is loaded on demand. If the wait yields nothing, the action ends here without
    // having touched the session.
    const content = await this.lastPress.waitFor(dialog());
    if (!content) return;
    // Set before the dialog opens, so that the client is already in place when the content is
    // created.
    this.authService.setEmployeeClientId(clientEmployee.clientId);
    // The action's own inputs are spread last and would replace clientEmployee if they held one.
    await this.dialog.open(content, { size, inputs: { clientEmployee, ...inputs } as object })
      .result;
    // Sent whatever the dialog closed with, and without a value, so listeners cannot tell from it
    // whether something was changed.
    this.employees.actionEnded.next();
  }
}
