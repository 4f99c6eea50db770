/*
 * Offers up to two buttons, one to the enrollment site and one to the hub, each shown only if the
 * user's menu access allows it. The enrollment button either opens the site or, while it is
 * switched off, a dialog with the reason given by the back office.
 */
import { Component, inject, TemplateRef } from '@angular/core';
import { MenuAccess } from '../../core/access/menu-access';
import { I18 } from '../../core/i18n/i18';
import { ClientSite } from '../../core/partners/client-site';
import { VumHubSSOService } from '../../core/partners/vum-hub-sso-service';
import { AuthService } from '../../core/session/auth-service';
import { Dialog, DialogFrame, type DialogHandle } from '../../core/ui/dialog/dialog';
import { SafeHtml } from '../../core/ui/text/safe-html';
import { TextLinks } from '../../core/ui/text/text-links';

/** The ways to the sites where benefits are chosen and looked after. */
@Component({
  selector: 'app-benefits-buttons',
  imports: [DialogFrame, SafeHtml, TextLinks],
  template: `
    @if (showMBCButton) {
      <button type="button" class="btn btn-primary" (click)="openEnrollment(notice)">
        {{ texts().txt_btn_connect }}
      </button>
    }
    @if (hasHub) {
      <button
        type="button"
        class="btn btn-outline-primary"
        (click)="hub.onClickPerformSSO('BENEFITS')"
      >
        {{ texts().txt_btn_hub }}
      </button>
    }
    <ng-template #notice>
      <app-dialog-frame [title]="i18.comp_controls().txt_notice">
        <div appTextLinks [innerHTML]="switchedOff?.ssoDisableMsg | safeHtml"></div>
      </app-dialog-frame>
    </ng-template>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class BenefitsButtons {
  private readonly clientSite = inject(ClientSite);
  private readonly dialog = inject(Dialog);
  private readonly menuAccess = inject(MenuAccess);
  protected readonly hub = inject(VumHubSSOService);
  protected readonly i18 = inject(I18);
  protected readonly texts = this.i18.comp_benefits;

  /**
   * Access is read once, when the component is created, so a later change doesn't show until it is
   * created again. `menuAccess` has to stay above these lines, because fields are initialised in
   * order.
   */
  protected readonly showMBCButton = this.menuAccess.isAllowAccessESWSecondary('BENENROLLSSOSUB');
  protected readonly hasHub = this.menuAccess.isAllowAccessESWSecondary('VUMSSOBENSUB');
  /** The back office may close the site for a while, and say why. */
  protected readonly switchedOff = inject(AuthService)
    .getControlObjectsForSSO_Arr()
    ?.find(({ ssoDisableMenuCode }) => ssoDisableMenuCode === 'BENENROLLSSOSUB');

  /**
   * The template hands over its own `notice`, so the dialog can show markup that is declared next
   * to the buttons.
   */
  protected openEnrollment(notice: TemplateRef<{ $implicit: DialogHandle }>): void {
    // An entry for this menu code is enough to hold the user back. If there is none, or no list at
    // all, the site opens.
    if (this.switchedOff) this.dialog.open(notice, { size: 'lg' });
    else
      this.clientSite.open('com.telvaro.employee.benefits.controllers.SsoBenefitEnrollmentServlet');
  }
}
