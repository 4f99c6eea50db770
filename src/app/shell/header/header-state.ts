import { computed, inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationStart, Router } from '@angular/router';
import { MenuAccess } from '../../core/access/menu-access';
import { I18 } from '../../core/i18n/i18';
import { windowMatches } from '../../core/page/window-matches';
import { AuthService } from '../../core/session/auth-service';
import type { ClientSummary } from '../../core/session/sign-in-profile';
import { clientMenu, employeeMenu, onboardingMenu, type MenuEntry } from './menu';

export interface HeaderCompany {
  text: string;
  client_id: string;
  /** The user id under which the user reaches that client. */
  client_userId: string;
}

interface HeaderMenuOption extends MenuEntry {
  /** Full path. */
  route: string;
}

/** What the bar shows of the signed-in user. Each header has its own; the parts of the bar inject it. */
@Injectable()
export class HeaderState {
  private readonly authService = inject(AuthService);
  private readonly menuAccess = inject(MenuAccess);
  private readonly i18 = inject(I18);

  /** Set while a company join or a portal switch runs: the portal then shows its loader. */
  readonly isLoading = signal(false);

  /** The open panel of the bar: one at a time, and none survives a navigation. */
  readonly openPanel = signal<'search' | 'alerts' | 'notifications' | undefined>(undefined);

  /** On a narrow screen the actions stand at the bottom, in reach of the thumb. */
  readonly isMobileView = windowMatches('(max-width: 767.98px)');

  readonly session = computed(() => this.readSession());
  readonly menuOptions = computed(() => this.buildMenu());

  constructor() {
    inject(Router)
      .events.pipe(takeUntilDestroyed())
      .subscribe((event) => {
        if (event instanceof NavigationStart) this.openPanel.set(undefined);
      });
  }

  private readSession() {
    const { authService } = this;
    const userType = authService.getUserType();
    const boarded = authService.getIsGswClient() !== 'Yes';
    const loggedInName = authService.getLoggedInName() ?? '';
    const toClient = (code: string) =>
      userType === 'C' && this.menuAccess.isAllowAccessSecondary('DASHBOARDHDR', code);
    const toEmployee = (code: string) =>
      userType === 'E' && this.menuAccess.isAllowAccessESWSecondary(code);
    return {
      userType,
      /** "Doe, Jane"; while staff act for that user, their own name and " ^ " stand before it. */
      loggedInName,
      isActing: authService.isStaffActing(),
      initials: initialsOf(loggedInName),
      clientId: authService.getClientID() ?? '',
      clientDbaName: authService.getClientDbaName() ?? '',
      /** A client in onboarding has neither search nor notifications. */
      boarded,
      /** Address of the portal. */
      portal:
        userType === 'I'
          ? '/Iemployee'
          : userType === 'E'
            ? '/employee'
            : boarded
              ? '/client'
              : '/onboarding',
      securityFlags: {
        notifications: toClient('DOTNETGETCLIENTALERTS') || toEmployee('DOTNETGETEMPLOYEEALERTS'),
        changePassword: toClient('CHANGEPASSWORDSUB') || toEmployee('CHANGEUSERPASSSUB'),
        clientJoin: toClient('CLIENTJOINSUB'),
        langPreference: toEmployee('PREFERREDLANGUAGESUB'),
      },
      companies: this.readCompanies(),
      userToggleCompanies:
        userType === 'C' ? toCompanies(authService.getUserToggleAvailableClients()) : [],
    };
  }

  private readCompanies(): HeaderCompany[] {
    const { authService } = this;
    const userType = authService.getUserType();
    if (userType === 'I') return [];
    const companies = toCompanies(authService.getAvailableClients());
    if (!companies.length) {
      return [
        {
          text: authService.getClientDbaName() ?? '',
          client_id: authService.getClientID() ?? '',
          client_userId: authService.getEmployeeID() ?? '',
        },
      ];
    }
    // An employee has one user id for all companies.
    const client_userId = authService.getLoggedInUser() ?? '';
    return userType === 'E'
      ? companies.map((company) => ({ ...company, client_userId }))
      : companies;
  }

  private buildMenu(): HeaderMenuOption[] {
    const { portal } = this.session();
    return this.grantedEntries().map((entry) => ({ ...entry, route: `${portal}/${entry.link}` }));
  }

  private grantedEntries(): MenuEntry[] {
    const { userType, boarded } = this.session();
    const hasProfile = !!this.authService.getMenuData();
    if (userType === 'I') return [];
    if (userType === 'E') {
      const texts = this.i18.comp_nav_menu().menu_options;
      const entries = employeeMenu.map((entry) => ({ ...entry, text: texts[entry.link] }));
      return hasProfile ? this.menuAccess.compareESWTopNavigationItems(entries) : entries;
    }
    if (!boarded) return onboardingMenu;
    const granted = hasProfile ? this.menuAccess.compareMenuDataForParent(clientMenu) : clientMenu;
    return clientMenu.filter((entry) => granted.includes(entry));
  }
}

/** First name first; empty for a name without a comma, as staff have. */
function initialsOf(name: string): string {
  const [last, first] = name.split(' ^ ').at(-1)!.split(', ');
  return first ? first.charAt(0) + last.charAt(0) : '';
}

function toCompanies(stored: string | null): HeaderCompany[] {
  const clients = JSON.parse(stored || '[]') as ClientSummary[];
  return clients.map(({ clientDbaName, clientId, userId = '' }) => ({
    text: clientDbaName,
    client_id: clientId,
    client_userId: userId,
  }));
}
