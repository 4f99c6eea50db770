import { computed, inject, Injectable, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { MenuAccess } from '../../core/access/menu-access';
import { I18 } from '../../core/i18n/i18';
import { AuthService } from '../../core/session/auth-service';
import type { ClientSummary } from '../../core/session/sign-in-profile';
import { clientMenu, employeeMenu, onboardingMenu, type MenuEntry } from './menu';

export interface HeaderCompany {
  text: string;
  client_id: string;
  /** The user id under which the user reaches that client. */
  client_userId: string;
}

export interface HeaderMenuOption extends MenuEntry {
  /** Full path. */
  route: string;
  isDisabled: boolean;
}

/** What the bar shows of the signed-in user. Each header has its own; its parts inject it. */
@Injectable()
export class HeaderState {
  private readonly authService = inject(AuthService);
  private readonly menuAccess = inject(MenuAccess);
  private readonly i18 = inject(I18);
  private readonly portalRoutes = inject(ActivatedRoute).routeConfig?.children ?? [];

  /** Set while a company join or a portal switch runs: the portal then shows its loader. */
  readonly isLoading = signal(false);
  /** Whether the phone menu is open. */
  readonly openMobileMenu = signal(false);

  readonly session = signal(this.readSession());
  readonly companies = computed(() => this.session().companies);
  readonly userToggleCompanies = computed(() => this.session().userToggleCompanies);
  readonly menuOptions = computed(() => this.buildMenu());

  /** For after a company join: reads the new profile. */
  refresh(): void {
    this.session.set(this.readSession());
  }

  private readSession() {
    const { authService } = this;
    const userType = authService.getUserType();
    const isClient = userType === 'C';
    const isEmployee = userType === 'E';
    const onDashboard = (code: string) =>
      isClient && this.menuAccess.isAllowAccessSecondary('DASHBOARDHDR', code);
    const forEmployee = (code: string) =>
      isEmployee && this.menuAccess.isAllowAccessESWSecondary(code);
    return {
      userType,
      /** While staff act for a user: their name, " ^ " and the user's. */
      loggedInName: authService.getLoggedInName() ?? '',
      clientId: authService.getClientID() ?? '',
      clientDbaName: authService.getClientDbaName() ?? '',
      /** While the client is in onboarding, most of the bar rests. */
      boarded: authService.getIsGswClient() !== 'Yes',
      securityFlags: {
        notifications:
          onDashboard('DOTNETGETCLIENTALERTS') || forEmployee('DOTNETGETEMPLOYEEALERTS'),
        changePassword: onDashboard('CHANGEPASSWORDSUB') || forEmployee('CHANGEUSERPASSSUB'),
        clientJoin: onDashboard('CLIENTJOINSUB'),
        langPreference: forEmployee('PREFERREDLANGUAGESUB'),
      },
      companies: this.companiesOf(authService.getAvailableClients()),
      userToggleCompanies: isClient ? toCompanies(authService.getUserToggleAvailableClients()) : [],
    };
  }

  private companiesOf(stored: string | null): HeaderCompany[] {
    const { authService } = this;
    const userType = authService.getUserType();
    if (userType === 'I') return [];
    const companies = toCompanies(stored);
    if (!companies.length) {
      return [
        {
          text: authService.getClientDbaName() ?? '',
          client_id: authService.getClientID() ?? '',
          client_userId: authService.getEmployeeID() ?? '',
        },
      ];
    }
    // An employee keeps the user id in every company.
    const client_userId = authService.getLoggedInUser() ?? '';
    return userType === 'E'
      ? companies.map((company) => ({ ...company, client_userId }))
      : companies;
  }

  private buildMenu(): HeaderMenuOption[] {
    const { userType, boarded } = this.session();
    const [portal, entries] =
      userType === 'I'
        ? ['', []]
        : userType === 'E'
          ? ['/employee', this.employeeEntries()]
          : boarded
            ? ['/client', this.clientEntries()]
            : ['/onboarding', onboardingMenu];
    return (entries as MenuEntry[])
      .filter(({ link }) => this.portalRoutes.some(({ path }) => path === link))
      .map((entry) => ({
        ...entry,
        route: `${portal}/${entry.link}`,
        isDisabled: !boarded && !entry.enableOnFirstTimeLoging,
      }));
  }

  private clientEntries(): MenuEntry[] {
    if (!this.authService.getMenuData()) return clientMenu;
    const granted = this.menuAccess.compareMenuDataForParent(clientMenu);
    return clientMenu.filter((entry) => granted.includes(entry));
  }

  private employeeEntries(): MenuEntry[] {
    const texts = this.i18.comp_nav_menu().menu_options;
    const entries = employeeMenu.map((entry, index) => ({ ...entry, text: texts[index].text }));
    return this.authService.getMenuData()
      ? this.menuAccess.compareESWTopNavigationItems(entries)
      : entries;
  }
}

function toCompanies(stored: string | null): HeaderCompany[] {
  const clients = JSON.parse(stored || '[]') as (ClientSummary & { userId?: string })[] | null;
  return (clients ?? []).map((client) => ({
    text: client.clientDbaName,
    client_id: client.clientId,
    client_userId: client.userId ?? '',
  }));
}
