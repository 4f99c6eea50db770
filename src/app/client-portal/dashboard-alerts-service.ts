import { inject, Service } from '@angular/core';
import { BackOffice } from '../core/back-office/back-office';
import { filled, type Sparse } from '../core/back-office/filled';

const noAlert = {
  anchorID: '',
  message: '',
  /** Encoded like a part of a web address. */
  messageDetail: '',
};
type DashboardAlert = typeof noAlert;

@Service()
export class DashboardAlertsService {
  private readonly backOffice = inject(BackOffice);

  /** The alerts of the client ("ClMrkNws") or the employee dashboard ("EeMrkNws"). */
  getAlertsData(callType: 'ClMrkNws' | 'EeMrkNws', exchange: 'getPriorities') {
    return this.backOffice.envelope<{ alertMsgs: DashboardAlert[] | '' }>('clientDashboardAlerts', {
      callType,
      exchange,
    });
  }

  /** The second entry of `Messaging` holds the new alerts. */
  getNotificationList(clientId: string | null) {
    return this.backOffice.form<{ Messaging: { Notifications: unknown[] }[] }>(
      'getNotificationList',
      { clientId },
    );
  }
}

export function decodedAlert(sent: Sparse<DashboardAlert>): DashboardAlert {
  const alert = filled(sent, noAlert);
  try {
    return { ...alert, messageDetail: decodeURIComponent(alert.messageDetail) };
  } catch {
    // A text with a bare "%" was never encoded.
    return alert;
  }
}
