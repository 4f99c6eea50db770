/*
 * Frames the employees area: a bar with the pages the user has rights to, a button for the
 * onboarding dialog, and the outlet for the routed page. The rights are read once, while the
 * component is being created, so a later change of rights does not reach the bar.
 */
import { Component, inject } from '@angular/core';
import { RouterOutlet } from '@angular/router';
import { MenuAccess } from '../core/access/menu-access';
import { AreaBar } from '../core/page/area-bar';
import { Dialog } from '../core/ui/dialog/dialog';
import { LastPress } from '../core/ui/dialog/last-press';

/** The pages of the area that the user may open, in the order of the bar. */
export function employeesPages() {
  // inject works only in an injection context, so call this from a field initialiser or a
  // constructor, as Employees does.
  const menuAccess = inject(MenuAccess);
  const may = (code: string) => menuAccess.isAllowAccessSecondary('EMPLOYEESHDR', code);
  // Either of the two codes is enough for Analytics, and an entry without a right is dropped, not
  // greyed out.
  return [
    { name: 'Search', route: 'employeeSearch', isAllowed: may('EMPLOYEEDETAILSUB') },
    {
      name: 'Analytics',
      route: 'analytics',
      isAllowed: may('DOTNETGETCLIENTACTIVITY') || may('DOTNETGETCLIENTTOTALS'),
    },
  ].filter(({ isAllowed }) => isAllowed);
}

/** The frame of the employees area. */
@Component({
  selector: 'app-employees',
  imports: [AreaBar, RouterOutlet],
  template: `
    <app-area-bar name="Employees" [pages]="pages">
      @if (seesOnboarding) {
        <button type="button" class="btn btn-sm btn-outline-primary" (click)="openOnboarding()">
          Active Onboarding
        </button>
      }
    </app-area-bar>
    <router-outlet />
  `,
  styles: `
    /* An employee's page has its own way back, and comes first on a phone. */
    @media (max-width: 767.98px) {
      :host:has(app-employee-details) app-area-bar {
        display: none;
      }
    }
  `,
})
export class Employees {
  private readonly dialog = inject(Dialog);
  private readonly lastPress = inject(LastPress);

  protected readonly pages = employeesPages().map(({ name, route }) => ({
    name,
    url: `/client/employees/${route}`,
  }));
  protected readonly seesOnboarding = inject(MenuAccess).isAllowAccessSecondary(
    'EMPLOYEESHDR',
    'ONBOARDINGMANAGERSUB',
  );

  protected async openOnboarding(): Promise<void> {
    // The dialog's code is imported at the press, not with the area. When waitFor gives nothing
    // back, no dialog opens.
    const file = await this.lastPress.waitFor(import('./onboarding/active-onboarding'));
    if (file) this.dialog.open(file.ActiveOnboarding, { size: 'lg' });
  }
}
