import { DestroyRef, inject, Injector, Service, signal } from '@angular/core';
import { Subject } from 'rxjs';
import { countdownText } from '../dates/countdown-text';
import { I18 } from '../i18n/i18';
import { settings } from '../settings';
import { AuthService } from './auth-service';

/** How long before the end the user is warned. */
const warningTime = 300_000;

/** Ends a session that stays idle, as the back office does: warns before that, counts down and logs out. */
@Service()
export class SessionTimeoutService {
  private readonly authService = inject(AuthService);
  private readonly injector = inject(Injector);

  /** It is time to warn the user. Dialogs aren't part of the first load, so `App` opens this one. */
  readonly warned = new Subject<void>();
  /** The open warning. */
  warning?: { close(): void };
  readonly countdown = signal('');

  /** Long work is under way: while this page is open, its user is taken to be there. */
  isWorking = false;
  private clock?: ReturnType<typeof setInterval>;

  constructor() {
    inject(DestroyRef).onDestroy(() => clearInterval(this.clock));
    this.authService.stopTimerEvent.subscribe(() => this.stopTimer());
    this.authService.resetTimerEvent.subscribe(() => this.resetTimer());
    this.forgetExpired();
  }

  /** A window may have been closed without signing out. */
  forgetExpired(): void {
    if (this.timeLeft() < 0) this.authService.forgetSession();
  }

  /** The user has just done something. */
  resetTimer(): void {
    this.stopTimer();
    if (settings.account === 'demo') return;
    this.authService.setLastActivity(Date.now());
    // A computer that sleeps stops its timers, but not its clock, so the clock is asked again and again.
    this.clock = setInterval(() => this.checkTime(), 1000);
  }

  stopTimer(): void {
    clearInterval(this.clock);
    this.closeWarning();
  }

  /** Warns, counts down or ends the session, as the time since the last activity in any tab demands. */
  checkTime(): void {
    const left = this.timeLeft();
    if (left < 0) {
      this.countdown.set('');
      const { txt_ended } = this.injector.get(I18).comp_shared().SessionTimeout;
      this.logoutSession('Timer - timed out', txt_ended);
    } else if (this.isWorking && !this.authService.isOutOfDate()) {
      const isRecent = Date.now() - this.lastActivity() < 60_000;
      if (!isRecent) this.authService.setLastActivity(Date.now());
    } else if (left <= warningTime) {
      const { txt_minutes, txt_sec } = this.injector.get(I18).comp_login().localizationStrings;
      this.countdown.set(countdownText(left, txt_minutes, txt_sec));
      if (!this.warning) this.warned.next();
    } else {
      this.closeWarning();
    }
  }

  extendSession(): void {
    this.resetTimer();
    this.authService.getSessionTokenExtended().subscribe({
      // The next reply tells whether the session has ended.
      error: () => undefined,
    });
  }

  /** Ends the session for the user. */
  logoutSession(reason: string, notice?: string): void {
    this.stopTimer();
    this.authService.logoutWithNotice(reason, notice);
  }

  /** Milliseconds until the session ends; some sessions never do. */
  private timeLeft(): number {
    const idleTime = this.authService.getUserIdleTime() ?? 0;
    const isTimed = settings.account !== 'demo' && idleTime > warningTime;
    return isTimed ? this.lastActivity() + idleTime - Date.now() : Infinity;
  }

  private lastActivity(): number {
    return this.authService.getLastActivity() ?? 0;
  }

  private closeWarning(): void {
    this.warning?.close();
    this.warning = undefined;
  }
}
