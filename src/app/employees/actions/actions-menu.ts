import { booleanAttribute, Component, inject, input } from '@angular/core';
import { NgbDropdownModule } from '@ng-bootstrap/ng-bootstrap/dropdown';
import { AuthService } from '../../core/session/auth-service';
import type { SelectedEmployee } from '../../core/session/session-fields';
import { Dialog } from '../../core/ui/dialog/dialog';
import { Icon } from '../../core/ui/icon/icon';
import { nameOf } from '../change-dialog/title';
import { ClientEmployeeService } from '../client-employee-service';
import { OpenEmployee } from '../open-employee';
import type { ActionGroup, EmployeeAction } from './employee-actions';

/** What the user can change for an employee; rests until it is known who that is. */
@Component({
  selector: 'app-employee-actions',
  imports: [Icon, NgbDropdownModule],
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
          {{ canOpen() ? 'Actions' : 'ACTIONS' }} <app-icon name="chevron-down" />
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
    .dropdown-toggle::after {
      content: none;
    }
    .menu {
      --cover: var(--bs-dropdown-bg);
      --more: rgb(0 0 0 / 25%);

      max-height: min(26rem, 70vh);
      overflow-y: auto;
      /* A shadow at either end where more follows: covers scroll along and hide it at the last entry. */
      background:
        linear-gradient(var(--cover) 40%, transparent) top / 100% 2.5rem local no-repeat,
        linear-gradient(transparent, var(--cover) 60%) bottom / 100% 2.5rem local no-repeat,
        linear-gradient(var(--more), transparent) top / 100% 0.75rem no-repeat,
        linear-gradient(transparent, var(--more)) bottom / 100% 0.75rem no-repeat,
        var(--cover);
    }
  `,
})
export class ActionsMenu {
  readonly employee = input.required<SelectedEmployee | undefined>();
  /** `allowedActions()`, found out once for the page. */
  readonly groups = input.required<ActionGroup[]>();
  /** In a list the menu also leads to the employee's page. */
  readonly canOpen = input(false, { transform: booleanAttribute });

  protected readonly openEmployee = inject(OpenEmployee);
  private readonly authService = inject(AuthService);
  private readonly dialog = inject(Dialog);
  private readonly employees = inject(ClientEmployeeService);

  protected label(): string {
    const employee = this.employee();
    return employee ? `Actions for ${nameOf(employee)}` : 'Actions';
  }

  protected async start({ dialog, size, inputs }: EmployeeAction): Promise<void> {
    const clientEmployee = this.employee()!;
    this.authService.setEmployeeClientId(clientEmployee.clientId);
    const content = await dialog();
    await this.dialog.open(content, { size, inputs: { clientEmployee, ...inputs } as object })
      .result;
    this.employees.actionEnded.next();
  }
}
