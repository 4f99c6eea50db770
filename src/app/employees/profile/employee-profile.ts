import { inject, Service } from '@angular/core';
import { AuthService } from '../../core/session/auth-service';
import { Dialog } from '../../core/ui/dialog/dialog';
import { LastPress } from '../../core/ui/dialog/last-press';
import { OpenEmployee } from '../open-employee';

/** Shows one of the company's employees above the page that the user works on. */
@Service()
export class EmployeeProfile {
  private readonly authService = inject(AuthService);
  private readonly dialog = inject(Dialog);
  private readonly lastPress = inject(LastPress);
  private readonly openEmployee = inject(OpenEmployee);

  async open(employeeId: string): Promise<void> {
    const { authService } = this;
    const file = await this.lastPress.waitFor(import('./profile-summary'));
    if (!file) return;
    const clientId = authService.getEmployeeClientId();
    const chosen = authService.getSelectedEmployeeDetailsObj();
    const heading = authService.getEmployeeNameandId();
    // The summary sets it as soon as the name is known: no export may carry that of somebody else.
    authService.setEmployeeNameandId('');
    authService.setEmployeeClientId(authService.getClientID());

    const wantsAll = await this.dialog.open<boolean>(file.ProfileSummary, {
      size: 'xl',
      inputs: { employeeId },
    }).closed;
    authService.setEmployeeClientId(clientId);
    authService.setSelectedEmployeeDetailsObj(chosen);
    authService.setEmployeeNameandId(heading);
    if (wantsAll) await this.openEmployee.openOfCompany(employeeId);
  }
}
