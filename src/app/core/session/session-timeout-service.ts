import { inject, Injector, Service } from '@angular/core';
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

  private warning?: ReturnType<typeof setTimeout>;
  private countdown?: ReturnType<typeof setInterval>;

  constructor() {
    this.authService.stopTimerEvent.subscribe((stop) => {
      if (stop) this.stopTimer();
    });
    this.authService.resetTimerEvent.subscribe((reset) => {
      if (reset) this.resetTimer();
    });
  }

  startTimer(): void {
    if (settings.account === 'demo') return;
    this.authService.setLastActivity(Date.now());
    this.waitForWarning();
  }

  stopTimer(followUp?: () => void): void {
    this.clear(this.warning);
    clearInterval(this.countdown);
    this.closeDialog();
    followUp?.();
  }

  resetTimer(): void {
    this.stopTimer(() => this.startTimer());
  }

  showTimeoutDialog(): void {
    if (this.authService.actionModalHandle) return;
    const lastActivity = this.lastActivity();
    const end = Date.now() + this.WARNING_TIMEOUT_INTERVAL;
    this.displayTimerCountDownValue.next(countdownText(this.WARNING_TIMEOUT_INTERVAL));
    this.authService.sessionTimeoutModalEvent.next(true);
    clearInterval(this.countdown);
    this.countdown = setInterval(() => {
      const left = end - Date.now();
      if (this.lastActivity() !== lastActivity) {
        this.closeDialog();
        this.waitForWarning();
      } else if (left < 0) {
        clearInterval(this.countdown);
        this.displayTimerCountDownValue.next('');
        const { txt_ended } = this.injector.get(I18).comp_shared().SessionTimeout;
        this.logoutSession('Timer - timed out', txt_ended);
      } else {
        this.displayTimerCountDownValue.next(countdownText(left));
      }
    }, 1000);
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

  clear(timeout: ReturnType<typeof setTimeout> | undefined): void {
    clearTimeout(timeout);
  }

  private waitForWarning(): void {
    this.clear(this.warning);
    clearInterval(this.countdown);
    const idleTime = this.authService.getUserIdleTime() ?? 0;
    if (idleTime <= this.WARNING_TIMEOUT_INTERVAL) return;
    const due = this.lastActivity() + idleTime - this.WARNING_TIMEOUT_INTERVAL;
    this.warning = setTimeout(() => {
      // Work in another tab kept the session alive.
      if (this.lastActivity() + idleTime - this.WARNING_TIMEOUT_INTERVAL > due) {
        this.waitForWarning();
      } else {
        this.showTimeoutDialog();
      }
    }, due - Date.now());
  }

  private lastActivity(): number {
    return this.authService.getLastActivity() ?? 0;
  }

  private closeDialog(): void {
    this.authService.actionModalHandle?.close();
    this.authService.actionModalHandle = null;
  }
}
