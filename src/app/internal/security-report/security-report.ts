import { inject, Service, signal } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { bodyOf, dataOf, messageOf } from '../../core/back-office/reply';
import { getMMDDYYYY } from '../../core/dates/calendar-day';
import { AuthService } from '../../core/session/auth-service';
import { Dialog } from '../../core/ui/dialog/dialog';
import { Waiting } from '../../core/ui/dialog/waiting';
import { joined } from '../../core/ui/text/texts';
import { PrintingReportService } from '../../reporting/export/printing-report-service';
import { IEmployeeService } from '../i-employee-service';
import type { InternalClient } from '../records';
import { gridColumns, securityRows } from './security-rows';

/** Saves what the users of a client may see and do. */
@Service()
export class SecurityReport {
  private readonly authService = inject(AuthService);
  private readonly dialog = inject(Dialog);
  private readonly employees = inject(IEmployeeService);
  private readonly printingReportService = inject(PrintingReportService);
  private readonly waiting = inject(Waiting);

  readonly isLoading = signal(false);

  /** Of one user, or of all. */
  async save(client: InternalClient, user?: { userId: string; userName: string }): Promise<void> {
    if (this.isLoading()) return;
    this.isLoading.set(true);
    const fault = await this.write(client, user).catch(() => 'Please try again after some time.');
    this.isLoading.set(false);
    if (fault) {
      this.dialog.confirm({
        title: 'Warning',
        message: fault,
        buttons: ['Close'],
        closable: true,
      });
    }
  }

  /** Answers why there is no file, unless the user has called it off. */
  private async write(
    client: InternalClient,
    user?: { userId: string; userName: string },
  ): Promise<string | undefined> {
    const reading = this.employees.getUserSecurityReportData(client.clientId, user?.userId);
    const reply = bodyOf(await this.waiting.during(firstValueFrom(reading)));
    if (reply === undefined) return undefined;
    const users = dataOf(reply)?.userSecurity;
    if (!users?.length) return messageOf(reply)?.text ?? 'There are no users to report on.';

    await this.printingReportService.onDownloadPreSession({
      format: { bookType: 'xlsx', extension: '.xlsx' },
      title: 'User Security Report ',
      data: this.printingReportService.updateDataProvider(securityRows(client, users), gridColumns),
      headerRows: [
        joined(' ', client.clientName.toUpperCase(), `(${client.clientId})`),
        '',
        this.authService.getLoggedInName() ?? '',
        `User Security Report for ${user ? joined(' ', user.userName, `(${user.userId})`) : 'ALL CLIENT USERS'}`,
        `Report generated on ${dayAndTime(new Date())}`,
      ].map((line) => [line]),
    });
    return undefined;
  }
}

/** "03/07/2026 at 1:07 PM" */
function dayAndTime(now: Date): string {
  const time = now.toLocaleTimeString('en-US', { hour: 'numeric', minute: '2-digit' });
  return `${getMMDDYYYY(now)} at ${time.replace(/\s/, ' ')}`;
}
