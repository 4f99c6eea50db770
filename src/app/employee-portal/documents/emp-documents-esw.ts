/*
 * Works out which document tabs an employee may open and uses that answer twice: the guard decides
 * with it where an address leads, and the component draws its navigation from it. Both go through
 * grantedTabs, so the links shown and the addresses let through follow the same rule.
 */
import { Component, computed, inject } from '@angular/core';
import {
  CanActivateChildFn,
  Router,
  RouterLink,
  RouterLinkActive,
  RouterOutlet,
} from '@angular/router';
import { MenuAccess } from '../../core/access/menu-access';
import { I18 } from '../../core/i18n/i18';
import { PageHeading } from '../../core/page/page-heading';
import { AuthService } from '../../core/session/auth-service';

interface Tab {
  /**
   * Serves as the key of the tab's caption and as the mark by which grantedTabs finds the company
   * tab.
   */
  name: 'txt_company' | 'txt_maker' | 'txt_personal';
  route: string;
  menuSubName: string;
}

/**
 * The routes are also matched against the address by the guard, so they must equal the paths of
 * the child routes.
 */
const subNavMenuConfig: Tab[] = [
  { name: 'txt_company', route: 'my-company-docs', menuSubName: 'FORMSSUB' },
  { name: 'txt_maker', route: 'mirandel-docs', menuSubName: 'FORMSSUB' },
  { name: 'txt_personal', route: 'my-personal-docs', menuSubName: 'EMPLOYEEDOCUMENTSSUB' },
];

/** The tabs that the employee may open; the company's documents are for those who work there. */
function grantedTabs() {
  // Both inject calls need an injection context, which the guard and the field initializer below
  // provide.
  const isTerminated = inject(AuthService).getEmployeeCurrentStatusCode() === 'TM';
  return inject(MenuAccess)
    .compareESWSecondaryMenuData(subNavMenuConfig)
    .filter(({ name }) => !isTerminated || name !== 'txt_company');
}

/** Sends an address without a granted tab to the first one that is. */
export const documentsTabGuard: CanActivateChildFn = (_route, { url }) => {
  // Asked anew at each run of the guard, so a changed status or menu counts at the next
  // navigation.
  const tabs = grantedTabs();
  // With no tabs the address is let through, so that the component can show its text for that
  // case; redirecting would have no target. Otherwise the address must contain a granted route.
  // For example, a TM employee with both menu codes who asks for my-company-docs is sent to the
  // first tab left.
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
    <app-page-heading [text]="texts().title" />
    @if (tabs.length) {
      <nav class="nav nav-underline mb-3" [attr.aria-label]="texts().title">
        @for (tab of tabs; track tab.route) {
          <a
            class="nav-link"
            [routerLink]="['/employee/emp-documents', tab.route]"
            routerLinkActive="active"
            ariaCurrentWhenActive="page"
            >{{ texts()[tab.name] }}</a
          >
        }
      </nav>
      <router-outlet />
    } @else {
      <p class="text-secondary">{{ texts().txt_none_for_you }}</p>
    }
  `,
})
export class EmpDocumentsEsw {
  private readonly i18 = inject(I18);
  protected readonly texts = computed(() => this.i18.comp_doc_forms().documents);
  /**
   * Taken once at creation and no signal, so a later change of access does not alter the tabs of a
   * living component.
   */
  protected readonly tabs = grantedTabs();
}
