/*
 * Fetches the employees in onboarding for the client of the current session and opens the
 * managers' site. The dashboard reads through the kept list, tied to the refresh window, while
 * other callers can use the method directly for a request of their own.
 */
import { inject, Service } from '@angular/core';
import { askedOnce } from '../../core/back-office/asked-once';
import { BackOffice } from '../../core/back-office/back-office';
import type { Sparse } from '../../core/back-office/filled';
import { ClientSite } from '../../core/partners/client-site';
import { AuthService } from '../../core/session/auth-service';
import { RefreshWindow } from '../../core/session/refresh-window';
import type { ClientSummary } from '../../core/session/sign-in-profile';

/**
 * Either field may be missing, so whoever shows them has to allow for that.
 */
export type OnboardingEmployee = Sparse<{ Name: string; Status: string }>;

/** Who is in onboarding, and the site where managers see to it. */
@Service()
export class EmployeeOnboarding {
  private readonly authService = inject(AuthService);
  private readonly backOffice = inject(BackOffice);
  private readonly clientSite = inject(ClientSite);

  /** For the dashboard. */
  readonly refresh = new RefreshWindow();
  readonly list = askedOnce(() => this.getList(), this.refresh);

  getList() {
    const clientId = this.authService.getClientID();
    // The user id belongs to the client: if the entry for client 1001 has the user id ann, then
    // ann is sent. Without a stored list the parsed array is empty, and the employee id steps in.
    const clients = JSON.parse(this.authService.getAvailableClients() ?? '[]') as ClientSummary[];
    // A session without a list of clients has only the number of the employee.
    const userId =
      clients.find((client) => client.clientId === clientId)?.userId ??
      this.authService.getEmployeeID();
    return this.backOffice.form<{ OnboardingEmployees: OnboardingEmployee[] }>(
      'getEmployeeOnboardingList',
      { clientId, userId },
    );
  }

  openManagerOnboarding(): void {
    this.clientSite.open(
      'com.telvaro.external.handbooks.controllers.HandbookLoginServlet',
      'type=manager',
    );
  }
}
