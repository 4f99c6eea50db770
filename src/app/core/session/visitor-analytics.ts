/*
 * Builds a record of the signed-in user from `AuthService` and hands it to a global agent that an
 * outside script sets. An effect does so at sign-in and again when a signal it has read changes,
 * as when the user moves to another client. Script and sign-in may come in either order: a record
 * made too early is kept in `waiting` until `agentLoaded` sends it. The announcement methods just
 * pass their calls on and do nothing without the agent.
 */
import { effect, inject, Service } from '@angular/core';
import { settings } from '../settings';
import { AuthService } from './auth-service';

/** What the usage-analytics agent is told about the signed-in user. */
interface VisitorRecord {
  visitor: {
    id: string;
    loggedInName: string | null;
    email: string | null;
    full_name: string | null;
    userType: string | null;
    userTypeDescription: 'EMPLOYEE' | 'CLIENT' | '';
    userPreferredLanguage: string | null;
    internalEmpLogin: boolean;
    internalEmpUserId: string;
    environment: string;
    clientId: string | null;
    isGSWClient: 'Yes' | 'No';
    clientTypePeoOrAso: 'PEO' | 'ASO';
  };
  account: { id: string | null };
}

/** The part of the agent's surface that the portal uses; its script sets the global. */
interface UsageAnalyticsAgent {
  initialize(record: VisitorRecord): void;
  identify(record: VisitorRecord): void;
  getVisitorId(): string | undefined;
  isAnonymous(visitorId: string): boolean;
  getUnreadAnnouncementCount(): number;
  openAnnouncements(): void;
  closeAnnouncements(): void;
}

declare global {
  // Only `var` makes the name a property of `globalThis` for TypeScript; `let` or `const`
  // wouldn't.
  var usageAnalytics: UsageAnalyticsAgent | undefined;
}

/** Tells the agent who uses the portal. The portal works the same without the agent. */
@Service()
export class VisitorAnalytics {
  private readonly authService = inject(AuthService);
  /**
   * Holds just the latest record: a newer one replaces it, so the agent never gets an outdated
   * client first.
   */
  private waiting?: VisitorRecord;

  constructor() {
    effect(() => {
      if (this.authService.isLoggedIn() && this.authService.getLoggedInUser()) {
        this.identify(this.record());
      }
    });
  }

  private record(): VisitorRecord {
    const { authService } = this;
    const userType = authService.getUserType();
    // Staff who work as a user have both names here: "adm7 ^ jdoe" gives staff "adm7" and user
    // "jdoe", so `internalEmpLogin` is true and `internalEmpUserId` is "adm7". A plain "jdoe"
    // leaves `user` undefined, which gives false and an empty id.
    const [staff, user] = (authService.getLoggedInUser() ?? '').split(' ^ ');
    return {
      visitor: {
        id: authService.getExternalLoggedInUser() ?? '',
        loggedInName: authService.getLoggedInName(),
        email: authService.getUserEmailAddress(),
        full_name: authService.getUserFullName(),
        userType,
        userTypeDescription: userType === 'E' ? 'EMPLOYEE' : userType === 'C' ? 'CLIENT' : '',
        userPreferredLanguage: userType === 'C' ? 'ENGLISH' : authService.getLanguage(),
        internalEmpLogin: !!user,
        internalEmpUserId: user ? staff : '',
        environment: settings.account.toUpperCase(),
        clientId: authService.getClientID(),
        isGSWClient: authService.getIsGswClient() ?? 'No',
        clientTypePeoOrAso: authService.getClientTypeAso() ? 'ASO' : 'PEO',
      },
      account: { id: authService.getClientID() },
    };
  }

  private identify(record: VisitorRecord): void {
    const agent = globalThis.usageAnalytics;
    if (!agent) {
      this.waiting = record;
      return;
    }
    // The agent is foreign code; an error in it ends here and reaches neither the effect nor the
    // script's load listener.
    try {
      const known = agent.getVisitorId();
      // An agent without a visitor, or with an anonymous one, is initialized; one that has a named
      // visitor is only told of the change.
      if (known && !agent.isAnonymous(known)) {
        agent.identify(record);
        console.log('Re-Initialized');
      } else {
        agent.initialize(record);
        console.log('Initialized');
      }
    } catch {
      console.log('Not Initialized');
    }
  }

  /** The agent's script has arrived. */
  agentLoaded(): void {
    // With nothing waiting, nobody had signed in yet, and the effect will find the agent by
    // itself.
    if (this.waiting) this.identify(this.waiting);
  }

  /** Undefined while the agent isn't there. */
  unreadAnnouncements(): number | undefined {
    return globalThis.usageAnalytics?.getUnreadAnnouncementCount();
  }

  openAnnouncements(): void {
    globalThis.usageAnalytics?.openAnnouncements();
  }

  closeAnnouncements(): void {
    globalThis.usageAnalytics?.closeAnnouncements();
  }
}
