/*
 * Frames the setup pages with a heading, the tabs that the user may open, and buttons for tasks
 * that have no tab. Tabs and buttons are worked out from the user's rights when the component is
 * created, and stay the same while the router outlet swaps the pages between them. The buttons are
 * one template, placed in the heading on wide windows and below the page on narrow ones.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, inject } from '@angular/core';
import { RouterOutlet } from '@angular/router';
import { MenuAccess } from '../core/access/menu-access';
import { PageHeading } from '../core/page/page-heading';
import { TabBar } from '../core/page/tab-bar';
import { windowMatches } from '../core/page/window-matches';
import { VumHubSSOService } from '../core/partners/vum-hub-sso-service';
import { Helpers } from '../core/phone/helpers';
import { settings } from '../core/settings';
import { Dialog } from '../core/ui/dialog/dialog';
import { setupTabs } from './tabs';

/** The frame of the area in which a company looks after its own codes and records. */
@Component({
  selector: 'app-setup',
  imports: [NgTemplateOutlet, PageHeading, RouterOutlet, TabBar],
  template: `
    <ng-template #buttons>
      @for (action of actions; track action.name) {
        <button type="button" class="btn btn-sm btn-outline-primary" (click)="action.open()">
          {{ action.name }}
        </button>
      }
    </ng-template>
    <app-page-heading text="Company Details">
      @if (!isPhone()) {
        <ng-container [ngTemplateOutlet]="buttons" />
      }
    </app-page-heading>
    @if (tabs.length) {
      <app-tab-bar label="Company setup" [tabs]="tabs" />
    }
    <router-outlet />
    <!-- The page itself comes first on a phone. -->
    @if (isPhone()) {
      <div class="d-flex flex-wrap gap-2 mt-4">
        <ng-container [ngTemplateOutlet]="buttons" />
      </div>
    }
  `,
  styles: `
    /* These buttons would jump once the page above them is loaded. */
    :host ::ng-deep router-outlet + :has(.telvaro-loader-overlay) + div {
      visibility: hidden;
    }
  `,
})
export class Setup {
  /**
   * Has to stand above `actions`, whose filter uses it while the fields are being initialized. The
   * services below it are needed only when a button is clicked.
   */
  private readonly menuAccess = inject(MenuAccess);
  private readonly vumHubSSOService = inject(VumHubSSOService);
  private readonly helpers = inject(Helpers);
  private readonly dialog = inject(Dialog);

  /**
   * Read as a signal in the template, so the buttons change places when the window crosses the
   * limit.
   */
  protected readonly isPhone = windowMatches('(max-width: 767.98px)');
  /**
   * May be empty; the tab bar is then left out, and the buttons are still shown.
   */
  protected readonly tabs = setupTabs();
  /**
   * `right` is a pair of module and menu code, and an action without that right is dropped from
   * the list, not disabled. A user whose only code is DOTNETGETCLIENTCONTACTS in SETUPHDR gets the
   * Client Contacts button and no other. `name` is both the label and the key for tracking, so it
   * must be unique.
   */
  protected readonly actions = [
    {
      name: 'Leave Requests',
      right: ['GENERAL', 'VUMSSOCSWLR'],
      open: () => this.vumHubSSOService.onClickPerformSSO('CSWLRR'),
    },
    {
      name: 'Certification Tracking',
      right: ['GENERAL', 'VUMSSOCSWCERT'],
      open: () => this.vumHubSSOService.onClickPerformSSO('CSWCERT'),
    },
    {
      name: 'Client Contacts',
      right: ['SETUPHDR', 'DOTNETGETCLIENTCONTACTS'],
      open: () => this.openContacts(),
    },
    {
      name: 'Web User Authorization',
      right: ['SETUPHDR', 'WEBAUTHORIZATIONSUB'],
      // The address is looked up in the settings on the click, not when the list is built.
      open: () => this.helpers.browse(settings.webAuthorizationFormUrl),
    },
  ].filter(({ right: [module, code] }) => this.menuAccess.isAllowAccessSecondary(module, code));

  /**
   * Loads the dialog on demand. Its result isn't awaited, since nothing in this frame depends on
   * what happens in it.
   */
  private async openContacts(): Promise<void> {
    const { ClientContacts } = await import('./contacts/client-contacts');
    this.dialog.open(ClientContacts, { size: 'lg' });
  }
}
