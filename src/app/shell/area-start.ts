import { Component, computed, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { I18 } from '../core/i18n/i18';
import { Approver } from '../tasks/approver';
import { DashboardTasksReports } from '../tasks/dashboard-tasks-reports';
import { pageTitle } from '../core/page/page-title';
import { Icon } from '../core/ui/icon/icon';
import { HeaderState } from './header/header-state';

/** Greets the user where a portal's first page doesn't exist yet. */
@Component({
  selector: 'app-area-start',
  imports: [DashboardTasksReports, Icon, RouterLink],
  providers: [HeaderState],
  template: `
    <h1>{{ i18.comp_nav_menu().txt_welcome }} {{ name() }}</h1>
    <!-- On a wide screen the menu is in view. -->
    @if (state.isMobileView() && areas().length) {
      <nav class="list-group mt-3" [attr.aria-label]="i18.comp_nav_menu().txt_menu">
        @for (area of areas(); track area.link) {
          <a class="list-group-item list-group-item-action py-3" [routerLink]="area.route">
            <app-icon class="me-2" [name]="area.icon" /> {{ area.text }}
          </a>
        }
      </nav>
    }
    @if (isApprover) {
      @defer {
        <app-dashboard-tasks-reports class="d-block mt-4" />
      }
    }
  `,
})
export class AreaStart {
  protected readonly i18 = inject(I18);
  protected readonly state = inject(HeaderState);
  protected readonly isApprover = inject(Approver).isApprover();
  protected readonly name = computed(() =>
    this.state.session().loggedInName.split(' ^ ').at(-1)!.split(', ').reverse().join(' '),
  );
  protected readonly areas = computed(() =>
    this.state.menuOptions().filter(({ link }) => link !== 'dashboard'),
  );

  constructor() {
    pageTitle(() => this.state.menuOptions().find(({ link }) => link === 'dashboard')?.text ?? '');
  }
}
