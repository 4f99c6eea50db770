import { Component, computed, inject } from '@angular/core';
import { ClientSoapService } from '../../client-portal/client-soap-service';
import { replyTo } from '../../core/back-office/reply';
import { Loaded } from '../../core/messages/loaded';
import { ClientSite } from '../../core/partners/client-site';
import { AuthService } from '../../core/session/auth-service';
import type { ClientSummary } from '../../core/session/sign-in-profile';
import { Icon } from '../../core/ui/icon/icon';

/** Who is in onboarding and how far, with the way to the site where managers see to it. */
@Component({
  selector: 'app-onboarding-employees',
  imports: [Icon, Loaded],
  template: `
    <button type="button" class="btn btn-primary mb-3" (click)="openManagerOnboarding()">
      Manager Onboarding
    </button>
    <ul *appLoaded="onboarding" class="list-group list-group-flush">
      @for (employee of employees(); track $index) {
        <li class="list-group-item d-flex align-items-center gap-3 text-capitalize">
          <app-icon name="person-circle" class="fs-4 text-secondary" />
          <div>
            {{ employee.employeeName }}
            <div class="text-secondary">{{ employee.statusDesc }}</div>
          </div>
        </li>
      } @empty {
        <li class="list-group-item text-center">Nobody is in onboarding at the moment.</li>
      }
    </ul>
  `,
})
export class OnboardingEmployees {
  private readonly authService = inject(AuthService);
  private readonly clientSoapService = inject(ClientSoapService);
  private readonly clientSite = inject(ClientSite);

  protected readonly onboarding = replyTo(
    () => this.authService.getClientID() ?? undefined,
    (clientId) => this.clientSoapService.getEmployeeOnboardingList(clientId, this.userAt(clientId)),
  );
  /** The names come in capitals. */
  protected readonly employees = computed(() =>
    this.onboarding.data()?.OnboardingEmployees?.map(({ Name, Status }) => ({
      employeeName: Name.toLowerCase(),
      statusDesc: Status.toLowerCase(),
    })),
  );

  protected openManagerOnboarding(): void {
    this.clientSite.open(
      'com.telvaro.external.handbooks.controllers.HandbookLoginServlet',
      'type=manager',
    );
  }

  private userAt(clientId: string): string | undefined {
    const clients = JSON.parse(this.authService.getAvailableClients() ?? '[]') as ClientSummary[];
    return clients.find((client) => client.clientId === clientId)?.userId;
  }
}
