import { Component, inject, input } from '@angular/core';
import { RouterLink, RouterLinkActive } from '@angular/router';
import { NgbDropdownModule } from '@ng-bootstrap/ng-bootstrap/dropdown';
import { I18 } from '../../core/i18n/i18';
import { SessionTimeoutService } from '../../core/session/session-timeout-service';
import { Icon } from '../../core/ui/icon/icon';
import { HeaderState } from '../header/header-state';
import { UnsavedWork } from '../unsaved-work/unsaved-work';

@Component({
  selector: 'app-navbar',
  imports: [Icon, NgbDropdownModule, RouterLink, RouterLinkActive],
  templateUrl: './navbar.html',
  styleUrl: './navbar.scss',
})
export class Navbar {
  private readonly sessionTimeoutService = inject(SessionTimeoutService);
  private readonly unsavedWork = inject(UnsavedWork);
  protected readonly i18 = inject(I18);
  protected readonly state = inject(HeaderState);

  readonly headerType = input<0 | 2>(0);

  protected async logout(reason: string): Promise<void> {
    if (await this.unsavedWork.canLeave()) this.sessionTimeoutService.logoutSession(reason);
  }
}
