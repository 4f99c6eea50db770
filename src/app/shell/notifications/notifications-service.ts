import { inject, Service, signal } from '@angular/core';
import { finalize, firstValueFrom, Subscription, takeUntil } from 'rxjs';
import { BackOffice } from '../../core/back-office/back-office';
import { allFilled, type Sparse } from '../../core/back-office/filled';
import { bodyOf } from '../../core/back-office/reply';
import { defaultText } from '../../core/messages/display-alert-message-service';
import { AuthService } from '../../core/session/auth-service';
import { plainText } from '../../core/ui/text/plain-text';
import { joined } from '../../core/ui/text/texts';

const POLLING_INTERVAL = 300_000;

const noNotification = {
  userMessageId: '',
  /** May hold markup; the portal keeps its text alone. */
  messageSubject: '',
  messageFromId: '',
  messageSentDate: '',
  messageSentTime: '',
  messageBodyHtml: '',
  readFlag: false,
};
type ReceivedNotification = typeof noNotification;

export interface UserNotification extends ReceivedNotification {
  dateTime: string;
}

/** The user's notifications: one list for the bar's badge, its panel and the dialog. */
@Service()
export class NotificationsService {
  private readonly authService = inject(AuthService);
  private readonly backOffice = inject(BackOffice);
  private request?: Subscription;
  private polling?: ReturnType<typeof setInterval>;

  readonly notificationsData = signal(listed([]));
  /** Why the list is empty, for the user; absent until the first answer. */
  readonly emptyReason = signal<string | undefined>(undefined);

  constructor() {
    this.authService.cachesDropped.subscribe(() => {
      clearInterval(this.polling);
      this.polling = undefined;
      this.notificationsData.set(listed([]));
      this.emptyReason.set(undefined);
    });
  }

  /** Asks now and every five minutes, as long as the user works for this company. */
  startPolling(): void {
    if (this.polling || !this.authService.isLoggedIn()) return;
    this.getUserNotificationsData();
    this.polling = setInterval(() => this.getUserNotificationsData(), POLLING_INTERVAL);
  }

  getUserNotificationsData(): void {
    this.request?.unsubscribe();
    this.request = this.backOffice
      .envelope<{ receviedNotifications: ReceivedNotification[] }>('clientDashboardNotifications', {
        clientId: this.authService.getClientID(),
      })
      .pipe(takeUntil(this.authService.cachesDropped))
      .subscribe({
        next: (reply) => {
          const { errorMessage, receviedNotifications } = bodyOf(reply);
          if (errorMessage) this.notificationsData.set(listed([]));
          else if (receviedNotifications) this.notificationsData.set(listed(receviedNotifications));
          this.emptyReason.set(errorMessage?.[0] ?? '');
        },
        // The last list stays; the next round asks again.
        error: () => this.emptyReason.set(defaultText),
      });
  }

  /** Then reads the list again. Resolves with the reason when the back office didn't do it. */
  updateNotificationsData(
    actionType: 'READ' | 'DELETE',
    notifications: readonly UserNotification[],
  ): Promise<string | undefined> {
    const reply = this.backOffice.envelope('userUpdReadDeleteNotifications', {
      actionType,
      userMessageIds: notifications.map(({ userMessageId }) => ({ messageId: userMessageId })),
    });
    return firstValueFrom(reply.pipe(finalize(() => this.getUserNotificationsData()))).then(
      (reply) => bodyOf(reply).errorMessage?.[0],
      () => defaultText,
    );
  }
}

function listed(received: readonly Sparse<ReceivedNotification>[]) {
  const notificationsList = allFilled(received, noNotification).map((row): UserNotification => ({
    ...row,
    messageSubject: plainText(row.messageSubject),
    dateTime: joined(' ', row.messageSentDate, row.messageSentTime),
  }));
  return {
    notificationsList,
    notificationsCount: notificationsList.length,
    notificationsUnReadCount: notificationsList.filter(({ readFlag }) => !readFlag).length,
  };
}
