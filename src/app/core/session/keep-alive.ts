import { inject, Service } from '@angular/core';
import { AuthService } from './auth-service';
import { SessionTimeoutService } from './session-timeout-service';

/**
 * Keeps the session alive, without a warning, while long work is under way. Several reasons may hold
 * at once; the idle time begins when the last one has ended.
 *
 *     this.keepAlive.start('payroll run');
 *     this.keepAlive.stop('payroll run');
 */
@Service()
export class KeepAlive {
  private readonly authService = inject(AuthService);
  private readonly sessionTimeoutService = inject(SessionTimeoutService);
  private readonly reasons = new Set<string>();
  private extension?: ReturnType<typeof setInterval>;
  private extendedAt = 0;
  private letSleep?: () => void;

  constructor() {
    this.authService.cachesDropped.subscribe(() => {
      this.reasons.clear();
      this.stopExtending();
    });
  }

  start(reason: string): void {
    this.reasons.add(reason);
    this.sessionTimeoutService.isWorking = true;
    if (this.extension) return;
    this.stayAwake();
    this.extendedAt = Date.now();
    // A computer that sleeps stops its timers, but not its clock: on waking there is no time to lose.
    this.extension = setInterval(() => {
      if (Date.now() - this.extendedAt >= 600_000) this.extend();
    }, 1000);
  }

  stop(reason: string): void {
    if (!this.reasons.delete(reason) || this.reasons.size) return;
    this.stopExtending();
    this.sessionTimeoutService.resetTimer();
  }

  /** Browsers put a tab that nobody looks at to sleep, timers and all, but none that holds a lock. */
  private stayAwake(): void {
    const isOver = new Promise<void>((resolve) => (this.letSleep = resolve));
    navigator.locks?.request('keep-alive', { mode: 'shared' }, () => isOver);
  }

  private stopExtending(): void {
    this.letSleep?.();
    clearInterval(this.extension);
    this.extension = undefined;
    this.sessionTimeoutService.isWorking = false;
  }

  private extend(): void {
    if (this.authService.isOutOfDate()) return;
    this.extendedAt = Date.now();
    this.authService.getSessionTokenExtended().subscribe({
      // The connection may take a while to wake, too: once more, ten seconds later.
      error: () => (this.extendedAt = Date.now() - 590_000),
    });
  }
}
