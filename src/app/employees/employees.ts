import { Component, inject } from '@angular/core';
import { RouterLink, RouterLinkActive, RouterOutlet } from '@angular/router';
import { MenuAccess } from '../core/access/menu-access';
import { Dialog } from '../core/ui/dialog/dialog';

/** The pages of the area that the user may open, in the order of the bar. */
export function employeesPages() {
  const menuAccess = inject(MenuAccess);
  const may = (code: string) => menuAccess.isAllowAccessSecondary('EMPLOYEESHDR', code);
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
  imports: [RouterLink, RouterLinkActive, RouterOutlet],
  template: `
    <div class="d-flex flex-wrap align-items-center column-gap-4 row-gap-2 mb-3">
      <span class="h5 mb-0">Employees</span>
      <nav class="nav nav-underline" aria-label="Employees">
        @for (page of pages; track page.route) {
          <a
            class="nav-link"
            [routerLink]="['/client/employees', page.route]"
            routerLinkActive="active"
            ariaCurrentWhenActive="page"
            >{{ page.name }}</a
          >
        }
      </nav>
      @if (seesOnboarding) {
        <button
          type="button"
          class="btn btn-sm btn-outline-primary ms-auto"
          (click)="openOnboarding()"
        >
          Active Onboarding
        </button>
      }
    </div>
    <router-outlet />
  `,
})
export class Employees {
  private readonly dialog = inject(Dialog);

  protected readonly pages = employeesPages();
  protected readonly seesOnboarding = inject(MenuAccess).isAllowAccessSecondary(
    'EMPLOYEESHDR',
    'ONBOARDINGMANAGERSUB',
  );

  protected async openOnboarding(): Promise<void> {
    const { ActiveOnboarding } = await import('./onboarding/active-onboarding');
    this.dialog.open(ActiveOnboarding, { size: 'lg' });
  }
}
