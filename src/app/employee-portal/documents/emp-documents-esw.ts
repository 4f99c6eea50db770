import { Component, inject } from '@angular/core';
import {
  CanActivateChildFn,
  Router,
  RouterLink,
  RouterLinkActive,
  RouterOutlet,
} from '@angular/router';
import { MenuAccess } from '../../core/access/menu-access';
import { PageHeading } from '../../core/page/page-heading';
import { AuthService } from '../../core/session/auth-service';

const subNavMenuConfig = [
  { name: 'My Company', route: 'my-company-docs', menuSubName: 'FORMSSUB' },
  { name: 'Mirandel', route: 'mirandel-docs', menuSubName: 'FORMSSUB' },
  { name: 'Personal', route: 'my-personal-docs', menuSubName: 'EMPLOYEEDOCUMENTSSUB' },
];

/** The tabs that the employee may open; the company's documents are for those who work there. */
function grantedTabs() {
  const isTerminated = inject(AuthService).getEmployeeCurrentStatusCode() === 'TM';
  return inject(MenuAccess)
    .compareESWSecondaryMenuData(subNavMenuConfig)
    .filter(({ name }) => !isTerminated || name !== 'My Company');
}

/** Sends an address without a granted tab to the first one that is. */
export const documentsTabGuard: CanActivateChildFn = (_route, { url }) => {
  const tabs = grantedTabs();
  return (
    !tabs.length ||
    tabs.some(({ route }) => url.includes(route)) ||
    inject(Router).parseUrl(`/employee/emp-documents/${tabs[0].route}`)
  );
};

/** The documents section of the employee portal: its tabs, and the page of the chosen one. */
@Component({
  selector: 'app-emp-documents-esw',
  imports: [PageHeading, RouterLink, RouterLinkActive, RouterOutlet],
  template: `
    <app-page-heading text="Documents" />
    @if (tabs.length) {
      <nav class="nav nav-underline mb-3" aria-label="Documents">
        @for (tab of tabs; track tab.route) {
          <a
            class="nav-link"
            [routerLink]="['/employee/emp-documents', tab.route]"
            routerLinkActive="active"
            ariaCurrentWhenActive="page"
            >{{ tab.name }}</a
          >
        }
      </nav>
      <router-outlet />
    } @else {
      <p class="text-secondary">There are no documents for you.</p>
    }
  `,
})
export class EmpDocumentsEsw {
  protected readonly tabs = grantedTabs();
}
