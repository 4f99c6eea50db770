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

  constructor() {
    this.authService.cachesDropped.subscribe(() => {
      this.reasons.clear();
      this.stopExtending();
    });
  }

  start(reason: string): void {
    this.reasons.add(reason);
    this.sessionTimeoutService.isWorking = true;
    this.extension ??= setInterval(() => this.extend(), 600_000);
  }

  stop(reason: string): void {
    if (!this.reasons.delete(reason) || this.reasons.size) return;
    this.stopExtending();
    this.sessionTimeoutService.resetTimer();
  }

  private stopExtending(): void {
    clearInterval(this.extension);
    this.extension = undefined;
    this.sessionTimeoutService.isWorking = false;
  }

  private extend(): void {
    if (this.authService.isOutOfDate()) return;
    this.authService.getSessionTokenExtended().subscribe({
      // The next reply tells whether the session has ended.
      error: () => undefined,
    });
  }
}
