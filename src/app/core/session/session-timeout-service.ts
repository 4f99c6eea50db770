import { DestroyRef, inject, Injector, Service } from '@angular/core';
import { ReplaySubject } from 'rxjs';
import { countdownText } from '../dates/countdown-text';
import { I18 } from '../i18n/i18';
import { settings } from '../settings';
import { LocalStorageService } from '../storage/local-storage-service';
import { AuthService } from './auth-service';

/**
 * Ends a session that stays idle, as the back office does: warns `WARNING_TIMEOUT_INTERVAL` before
 * the idle time runs out, counts down, and logs out.
 */
@Service()
export class SessionTimeoutService {
  private readonly authService = inject(AuthService);
  private readonly injector = inject(Injector);
  private readonly localStorageService = inject(LocalStorageService);

  readonly WARNING_TIMEOUT_INTERVAL = 300_000;
  readonly displayTimerCountDownValue = new ReplaySubject<string>(1);

  /** Long work is under way: while this page is open, its user is taken to be there. */
  isWorking = false;
  private clock?: ReturnType<typeof setInterval>;

  constructor() {
    inject(DestroyRef).onDestroy(() => clearInterval(this.clock));
    this.authService.stopTimerEvent.subscribe((stop) => {
      if (stop) this.stopTimer();
    });
    this.authService.resetTimerEvent.subscribe((reset) => {
      if (reset) this.resetTimer();
    });
    // A window that was closed without signing out.
    if (this.timeLeft() < 0) this.authService.forgetSession();
  }

  startTimer(): void {
    if (settings.account === 'demo') return;
    this.authService.setLastActivity(Date.now());
    clearInterval(this.clock);
    // A computer that sleeps stops its timers, but not its clock, so the clock is asked again and again.
    this.clock = setInterval(() => this.checkTime(), 1000);
  }

  stopTimer(followUp?: () => void): void {
    clearInterval(this.clock);
    this.closeDialog();
    followUp?.();
  }

  resetTimer(): void {
    this.stopTimer(() => this.startTimer());
  }

  /** Warns, counts down or ends the session, as the time since the last activity in any tab demands. */
  checkTime(): void {
    const left = this.timeLeft();
    if (left < 0) {
      this.displayTimerCountDownValue.next('');
      const { txt_ended } = this.injector.get(I18).comp_shared().SessionTimeout;
      this.logoutSession('Timer - timed out', txt_ended);
    } else if (this.isWorking) {
      const isRecent = Date.now() - this.lastActivity() < 60_000;
      if (!isRecent) this.authService.setLastActivity(Date.now());
    } else if (left <= this.WARNING_TIMEOUT_INTERVAL) {
      const { txt_minutes, txt_sec } = this.injector.get(I18).comp_login().localizationStrings;
      this.displayTimerCountDownValue.next(countdownText(left, txt_minutes, txt_sec));
      this.showTimeoutDialog();
    } else {
      this.closeDialog();
    }
  }

  showTimeoutDialog(): void {
    if (!this.authService.actionModalHandle) this.authService.sessionTimeoutModalEvent.next(true);
  }

  extendSession(): void {
    this.resetTimer();
    this.authService.getSessionTokenExtended().subscribe({
      // The next reply tells whether the session has ended.
      error: () => undefined,
    });
  }

  /** Ends the session for the user; the sign-in page then shows the notice, or that of the back office. */
  logoutSession(reason: string, notice?: string): void {
    this.authService.clearGetNotificationsTimeIntervalRef();
    this.stopTimer();
    if (this.authService.isChangedElsewhere()) return;
    if (notice) this.authService.setLoginPageSessionExpireErrorMessage(notice);
    this.localStorageService.setLocalStorage('isSessionExpired', 'Yes');
    this.authService.logout(reason);
  }

  /** Milliseconds until the session ends; some sessions never do. */
  private timeLeft(): number {
    const idleTime = this.authService.getUserIdleTime() ?? 0;
    const isTimed = settings.account !== 'demo' && idleTime > this.WARNING_TIMEOUT_INTERVAL;
    return isTimed ? this.lastActivity() + idleTime - Date.now() : Infinity;
  }

  private lastActivity(): number {
    return this.authService.getLastActivity() ?? 0;
  }

  private closeDialog(): void {
    this.authService.actionModalHandle?.close();
    this.authService.actionModalHandle = null;
  }
}
