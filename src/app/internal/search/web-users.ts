/*
 * Shows the web users of one client in a dialog, with two actions for each. The request follows
 * from the client and the portal, and its reply is filled, stripped of users without an ID and
 * sorted before it reaches the grid. "View Portal" joins through the `Acting` that the opener
 * passes in, whose message shows above the list; "User Security" hands the client and the user to
 * the report service.
 */
import { Component, computed, inject, input } from '@angular/core';
import { Loaded } from '../../core/messages/loaded';
import { allFilled } from '../../core/back-office/filled';
import { replyTo } from '../../core/back-office/reply';
import { ReplyBox } from '../../core/messages/reply-box';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { GridCell } from '../../core/ui/data-grid/templates';
import type { GridColumn } from '../../core/ui/data-grid/column';
import { DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { byText } from '../../core/ui/text/text-order';
import { IEmployeeService } from '../i-employee-service';
import { noUser, type InternalClient, type WebUser } from '../records';
import { SecurityReport } from '../security-report/security-report';
import type { Acting } from './acting';
import type { Portal } from './portal';

/** The users of one client: staff act for one of them, or save what they may see and do. */
@Component({
  selector: 'app-web-users',
  imports: [DataGrid, DialogFrame, GridCell, Loaded, ReplyBox],
  template: `
    <app-dialog-frame [title]="(client().clientName || client().clientId) + ' - Username List'">
      <app-reply-box [of]="acting().joining.message()" />
      <ng-container *appLoaded="users">
        <app-data-grid
          label="Users"
          emptyText="No users found."
          rowKey="userId"
          cards="narrow"
          search
          [rows]="rows()"
          [columns]="columns()"
          [pageSize]="50"
        >
          <div
            *appGridCell="let user of rows(); column: 'actions'; let name = name"
            class="d-flex gap-2 text-nowrap"
          >
            <button
              type="button"
              class="btn btn-sm btn-primary"
              [attr.aria-label]="'View Portal ' + name"
              [disabled]="acting().joining.isSaving()"
              (click)="viewPortal(user)"
            >
              View Portal
            </button>
            <button
              type="button"
              class="btn btn-sm btn-outline-primary"
              [attr.aria-label]="'User Security ' + name"
              [disabled]="security.isLoading()"
              (click)="security.save(client(), user)"
            >
              User Security
            </button>
          </div>
        </app-data-grid>
      </ng-container>
    </app-dialog-frame>
  `,
})
export class WebUsers {
  readonly client = input.required<InternalClient>();
  readonly portal = input.required<Portal>();
  /**
   * An input, not an injection: the search page provides it for itself, and the joining state has
   * to be the one that page watches.
   */
  readonly acting = input.required<Acting>();

  protected readonly dialog = inject(DialogHandle);
  private readonly employees = inject(IEmployeeService);
  /**
   * One loading state serves all rows, so while a report loads, the button is disabled for each
   * user.
   */
  protected readonly security = inject(SecurityReport);

  /**
   * For client "7" in "CSW" this asks with userType "C". The service defaults to "E" but spreads
   * the search after it, so the value given here wins.
   */
  protected readonly users = replyTo(
    () => ({ clientId: this.client().clientId, userType: userTypes[this.portal()] }),
    (search) => this.employees.getInternalEmpUsersData(search),
  );
  /** Employees without a web user have no portal to open. */
  protected readonly rows = computed(() =>
    allFilled(this.users.data()?.clientWebUsersList, noUser)
      .filter(({ userId }) => userId)
      .sort(byUserName),
  );
  /**
   * Computed, because the third column depends on the portal: employees are told apart by their
   * ID, client users by their web template.
   */
  protected readonly columns = computed((): GridColumn<WebUser>[] => [
    { field: 'userId', caption: 'User ID', sort: true, names: true },
    { field: 'userName', sort: true },
    this.portal() === 'ESW'
      ? { field: 'employeeId', caption: 'Employee ID', sort: true }
      : { field: 'userTemplate', caption: 'Web Template', sort: true, wrap: true },
    { id: 'actions', caption: '' },
  ]);

  /**
   * The client ID comes from the dialog's client, not from the row.
   */
  protected async viewPortal({ userId }: WebUser): Promise<void> {
    // Closes only once the user's session has been taken over. If the join is refused or
    // cancelled, the dialog stays open, so that staff can read the message or choose another user.
    if (await this.acting().join(userId, this.client().clientId, this.portal()))
      this.dialog.close();
  }
}

/**
 * `as const` keeps the literals "C" and "E", which the service's signature demands; plain strings
 * would not compile. Standing below the class does no harm, as it is read only once a component
 * exists.
 */
const userTypes = { CSW: 'C', ESW: 'E' } as const;

/** By the codes of the letters, as the back office lists names: capitals come first. */
const byUserName = byText<WebUser>(({ userName }) => userName);
