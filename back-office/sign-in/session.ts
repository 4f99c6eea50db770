/*
 * Answers the small calls around the screens: ending or extending the session, language, dashboard
 * widgets and notifications. What the user chooses is written to the account and not to the
 * session, so it outlasts a sign-off and, for language and widgets, comes back in the next
 * profile. Some answers are fixed and touch no state.
 */
import { randomUUID } from 'node:crypto';
import { dataIn, envelope, form, type Operations } from '../operation.ts';

/** What the portal's frame asks for around every screen. */
export const sessionOperations: Operations = {
  logoffSession: envelope(({ world, session }) => {
    // Ends only the session of this token; others of the same account go on.
    world.endSession(session.token);
    return {};
  }),

  /** Asking is enough: every call keeps its session alive. */
  getSessionTokenExtended: envelope(() => ({})),

  getCCAuthToken: form(() => ({ authToken: randomUUID() })),

  setLanguagePreference: envelope<{ preferredLanguage: 'ENG' | 'SPA' }>(({ input, session }) => {
    session.account.preferredLanguage = input.preferredLanguage;
    return { recordUpdateStatus: ['Your preferred language has been saved.'] };
  }),

  serviceCall_UPDATE_userWidgetpreferences: envelope<{ userWidgetPreferences: object }>(
    ({ input, session }) => {
      // Replaces the stored preferences whole, so the caller has to send all of them.
      session.account.widgetPreferences = input.userWidgetPreferences;
      return { recordUpdateStatus: ['Your dashboard has been saved.'] };
    },
  ),

  clientDashboardNotifications: envelope(({ session }) => ({
    receviedNotifications: session.account.notifications,
  })),

  userUpdReadDeleteNotifications: envelope<{
    actionType: 'READ' | 'DELETE';
    userMessageIds: { messageId: string }[];
  }>(({ input, session: { account } }) => {
    const chosen = new Set(input.userMessageIds.map(({ messageId }) => messageId));
    // Deleting builds a new list in the same order. Any other action marks as read. Ids that match
    // nothing are passed over, and the reply is the same.
    if (input.actionType === 'DELETE') {
      account.notifications = account.notifications.filter((n) => !chosen.has(n.userMessageId));
    } else {
      // Changes the messages in place, so `getNotificationList`, which returns only unread ones,
      // no longer shows them, while the dashboard list still does.
      for (const notification of account.notifications) {
        if (chosen.has(notification.userMessageId)) notification.readFlag = true;
      }
    }
    return { recordUpdateStatus: ['Notifications updated.'] };
  }),

  getNotificationList: form(({ session }) => ({
    Messaging: [{}, { Notifications: session.account.notifications.filter((n) => !n.readFlag) }],
  })),

  employeeSOAPGetAppDetails: dataIn.open(() => ({
    __type: 'SVServices.AppDetailsRes',
    isEnabled: true,
    alertType: '',
    details: [{ version: '1.0.0' }],
    alertMsgDetails: [],
  })),
};
