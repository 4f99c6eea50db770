/*
 * Decides which 401(k) sites the employee may go to, and draws a button or a link for those. The
 * rights are worked out once, when the component is created, and the template just reads the
 * result. The button first passes through a check of who is acting and where the program runs,
 * while the link leads straight to an address from the settings.
 */
import { booleanAttribute, Component, inject, input } from '@angular/core';
import { MenuAccess } from '../../core/access/menu-access';
import { I18 } from '../../core/i18n/i18';
import { ClientSite } from '../../core/partners/client-site';
import { AuthService } from '../../core/session/auth-service';
import { settings } from '../../core/settings';
import { Dialog } from '../../core/ui/dialog/dialog';
import { WebLink } from '../../core/ui/text/web-link';

/** Which 401(k) plans the employee may look after; none after leaving the company. */
export function retirementPlans() {
  // inject() works only while something is being created, so call this from a field or a
  // constructor, as the two components here do. The result is a plain object that doesn't follow
  // later changes of rights or status.
  const menuAccess = inject(MenuAccess);
  const hasLeft = inject(AuthService).getEmployeeCurrentStatusCode() === 'TM';
  // Having left outweighs a granted right.
  const isGranted = (code: string) => !hasLeft && menuAccess.isAllowAccessESWSecondary(code);
  return { slavic: isGranted('SLAVICSUB'), flex: isGranted('FLEX401KSUB') };
}

/** The ways to the sites where the employee's 401(k) is looked after. */
@Component({
  selector: 'app-retirement-buttons',
  imports: [WebLink],
  template: `
    @if (plans.slavic) {
      <button
        type="button"
        class="btn btn-outline-primary"
        [class.btn-sm]="small()"
        (click)="openButtonAction()"
      >
        {{ i18.comp_benefits_401k().txt_btn_slavic }}
      </button>
    }
    @if (plans.flex) {
      <a class="btn btn-outline-primary" [class.btn-sm]="small()" [appWebLink]="flexSite">
        {{ i18.comp_benefits_401k().txt_btn_flex }}
      </a>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class RetirementButtons {
  /** As the buttons of cards are. */
  readonly small = input(false, { transform: booleanAttribute });

  private readonly authService = inject(AuthService);
  private readonly clientSite = inject(ClientSite);
  private readonly dialog = inject(Dialog);
  protected readonly i18 = inject(I18);

  protected readonly plans = retirementPlans();
  protected readonly flexSite = settings.mirandelFlexURL;

  /** The record-keeper signs on employees alone, and in production alone. */
  protected openButtonAction(): void {
    // One of the two is enough for the notice: an employee outside 'prod' gets it, and so does
    // staff inside it.
    if (this.authService.isStaffActing() || settings.account !== 'prod') {
      this.dialog.notice(this.i18.comp_401k_plan().popup.txt_body);
    } else {
      this.clientSite.open('com.telvaro.employee.benefits.controllers.Employee401KSummaryServlet');
    }
  }
}
