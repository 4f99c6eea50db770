/*
 * Lets staff search a portal for clients or employees, lists the result, and opens the way into a
 * user's portal. A search form hands its values to `find`, which stores them in one signal; from
 * there exactly one of the two replies gets a request, and its rows fill the grid. For a client,
 * the users are shown in a dialog that works with this page's own `Acting`. Changing the portal
 * drops the search.
 */
import {
  afterNextRender,
  Component,
  computed,
  ElementRef,
  inject,
  Injector,
  input,
  linkedSignal,
  viewChild,
} from '@angular/core';
import { RouterLink } from '@angular/router';
import { allFilled } from '../../core/back-office/filled';
import { replyTo } from '../../core/back-office/reply';
import { Loaded } from '../../core/messages/loaded';
import { ReplyBox } from '../../core/messages/reply-box';
import { TelvaroLoader } from '../../core/messages/telvaro-loader';
import { PageHeading } from '../../core/page/page-heading';
import { AuthService } from '../../core/session/auth-service';
import type { GridColumn } from '../../core/ui/data-grid/column';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { GridCell } from '../../core/ui/data-grid/templates';
import { Dialog } from '../../core/ui/dialog/dialog';
import { Icon } from '../../core/ui/icon/icon';
import { IEmployeeService, type EmployeeFilters } from '../i-employee-service';
import { noClient, noUser, type InternalClient, type WebUser } from '../records';
import { SecurityReport } from '../security-report/security-report';
import { Acting } from './acting';
import { ClientSearch } from './client-search';
import { EmployeeSearch } from './employee-search';
import { toPortal, type Portal } from './portal';
import { WebUsers } from './web-users';

/**
 * The key tells the two kinds apart, and the `in` checks below rely on it: one object carries
 * either clients or employees.
 */
type Search =
  { clients: { clientName: string; clientId: string } } | { employees: EmployeeFilters };

/** The start page of our staff: they find a client or an employee, and act for one of its users. */
@Component({
  selector: 'app-internal-employee-search',
  imports: [
    ClientSearch,
    DataGrid,
    EmployeeSearch,
    GridCell,
    Icon,
    Loaded,
    PageHeading,
    ReplyBox,
    RouterLink,
    TelvaroLoader,
  ],
  providers: [Acting],
  templateUrl: './internal-employee-search.html',
})
export class InternalEmployeeSearch {
  /** From the address, so that the browser's "back" leads to the choice of portal. */
  readonly portal = input(undefined, { transform: toPortal });

  /**
   * Provided by this component, so each search page has its own joining state and target.
   */
  protected readonly acting = inject(Acting);
  protected readonly security = inject(SecurityReport);
  private readonly dialog = inject(Dialog);
  private readonly service = inject(IEmployeeService);

  /**
   * Read once when the page is created; a later change of the menu codes doesn't show until the
   * page is built anew.
   */
  protected readonly showInternalAdminPortalMenu =
    !!inject(AuthService).getInternalAdminUserMenuCodesObj();

  private readonly injector = inject(Injector);
  private readonly list = viewChild<ElementRef<HTMLElement>>('list');

  /** The latest one in this portal: clients and employees take turns in the list. */
  protected readonly search = linkedSignal<Portal | undefined, Search | undefined>({
    source: this.portal,
    // Runs again whenever the portal changes and so forgets the search; until then the value that
    // `find` has set stays.
    computation: () => undefined,
  });
  protected readonly clients = replyTo(
    () => {
      // Gives undefined while the latest search is for employees, so the two lists never stand for
      // the same search.
      const search = this.search();
      return search && 'clients' in search ? search.clients : undefined;
    },
    (search) => this.service.getInternalEmpClientData(search),
  );
  protected readonly employees = replyTo(
    () => {
      const search = this.search();
      return search && 'employees' in search ? search.employees : undefined;
    },
    (search) => this.service.getInternalEmpUsersData(search),
  );

  /**
   * Missing fields are filled from `noClient`, so that the columns can count on text in each.
   */
  protected readonly clientData = computed(() =>
    allFilled(this.clients.data()?.internalClientsList, noClient),
  );
  protected readonly clientColumns: GridColumn<InternalClient>[] = [
    { field: 'clientId', caption: 'Client ID' },
    { field: 'clientName', names: true },
    { field: 'clientStatus' },
    { field: 'clientType' },
    { id: 'actions', caption: '' },
  ];
  protected readonly employeesData = computed(() =>
    allFilled(this.employees.data()?.clientWebUsersList, noUser),
  );
  protected readonly employeeColumns: GridColumn<WebUser>[] = [
    { id: 'actions', caption: '' },
    { field: 'employeeId', caption: 'Employee ID' },
    { field: 'userId', caption: 'User Name' },
    { field: 'employeeName', names: true },
    { field: 'employeeStatus' },
    { field: 'userTemplate', caption: 'Employee Web Template', wrap: true },
    { field: 'clientId', caption: 'Client ID' },
    { field: 'clientName' },
    { field: 'clientStatus' },
    { field: 'clientXANPlatform', caption: 'Client XAN Platform', wrap: true },
    { field: 'registeredWebStatus', caption: 'Registered' },
  ];

  /** Stands behind the agreement of the user that staff act for. */
  protected readonly waitingText = computed(() => {
    // Stays "" until a join has stored the user's session. After that the route decides: one with
    // "client/" or "employee/" names its portal, and any other is taken for the onboarding.
    const target = this.acting.target();
    if (!target) return '';
    if (target.includes('client/')) return 'Opening the client portal';
    return target.includes('employee/') ? 'Opening the employee portal' : 'Opening the onboarding';
  });

  protected find(search: Search): void {
    // A message from an earlier attempt to join would otherwise stand beside the new results.
    this.acting.joining.clearMessage();
    this.search.set(search);
    // The list is looked up only when this runs, since it may not exist before the search is set.
    // The call is optional because some DOMs, such as jsdom, lack `scrollIntoView`.
    const show = () => this.list()?.nativeElement.scrollIntoView?.();
    // Waits for the render that the new search causes. The injector must be passed, as an event
    // handler runs outside an injection context.
    afterNextRender({ read: show }, { injector: this.injector });
  }

  protected showUsers(client: InternalClient): void {
    this.acting.joining.clearMessage();
    // The dialog gets this very `Acting`, so a join begun there also sets the target that
    // `waitingText` reads here.
    const inputs = { client, portal: this.portal(), acting: this.acting };
    this.dialog.open(WebUsers, { size: 'lg', inputs });
  }

  /** The others have no page in the employee portal yet. */
  protected isEmployeeRegisteredAndOnSolvaneTemplate({ userId, userTemplate }: WebUser): boolean {
    // An absent template can't break `includes`, since `employeesData` fills the rows from
    // `noUser`. The match is case-sensitive.
    return !!userId && userTemplate.includes('SOLVANE');
  }
}
