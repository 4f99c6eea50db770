import { Component, computed, inject } from '@angular/core';
import { Router, RouterLink, RouterLinkActive } from '@angular/router';
import { NgbDropdownModule } from '@ng-bootstrap/ng-bootstrap/dropdown';
import { I18 } from '../../core/i18n/i18';
import { AuthService } from '../../core/session/auth-service';
import { SessionTimeoutService } from '../../core/session/session-timeout-service';
import { settings } from '../../core/settings';
import { Dialog } from '../../core/ui/dialog/dialog';
import { Icon } from '../../core/ui/icon/icon';
import { HeaderState } from '../header/header-state';
import { HeaderService } from '../search/header-service';
import { SearchBox } from '../search/search-box';
import { UnsavedWork } from '../../core/unsaved-work/unsaved-work';
import { ClientLogo } from './client-logo';
import { MenuBar } from './menu-bar';

/**
 * The bar of every page. Wide: company and actions, and the menu below. On a phone the actions stand at
 * the bottom, in reach of the thumb, and the menu opens from there.
 */
@Component({
  selector: 'app-navbar',
  imports: [ClientLogo, Icon, MenuBar, NgbDropdownModule, RouterLink, RouterLinkActive, SearchBox],
  templateUrl: './navbar.html',
  styleUrls: ['./action.scss', './navbar.scss'],
  host: { '[class.phone]': 'state.isMobileView()' },
})
export class Navbar {
  private readonly authService = inject(AuthService);
  private readonly sessionTimeoutService = inject(SessionTimeoutService);
  private readonly unsavedWork = inject(UnsavedWork);
  private readonly dialog = inject(Dialog);
  private readonly router = inject(Router);
  protected readonly i18 = inject(I18);
  protected readonly state = inject(HeaderState);
  protected readonly headerService = inject(HeaderService);
  protected readonly serviceCenterPhone = settings.serviceCenterPhone;

  protected readonly profilePage = computed(
    () => this.state.menuOptions().find(({ link }) => link === 'profile')?.route,
  );
  protected readonly logoutText = computed(
    () => this.i18.comp_shared_existed().txt_logout || 'Logout',
  );

  protected async openChangePasswordModal(): Promise<void> {
    const { ChangePassword } = await import('../../sign-in/change-password/change-password');
    this.dialog.open(ChangePassword, { size: 'sm' });
  }

  /** Staff who acted for a user act for themselves again. */
  protected async navigateToInternal(): Promise<void> {
    if (!(await this.unsavedWork.canLeave())) return;
    const { authService } = this;
    const [staff] = this.state.session().loggedInName.split(' ^ ');
    authService.clearGetNotificationsTimeIntervalRef();
    authService.Close_AnalyticsAnnouncementPopUp();
    authService.cachesDropped.next();
    authService.call_removeEmpSearchToggleFlag();
    sessionStorage.removeItem('newsData');
    authService.setUserType('I');
    authService.setIsInternalEmployee(true);
    authService.setLoggedInName(staff);
    this.router.navigateByUrl('/Iemployee');
  }

  protected async logout(reason: string): Promise<void> {
    if (await this.unsavedWork.canLeave()) this.sessionTimeoutService.logoutSession(reason);
  }
}
