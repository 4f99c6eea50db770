import { inject, signal } from '@angular/core';
import { countdownText } from '../dates/countdown-text';
import { AuthService } from './auth-service';

const REFRESH_INTERVAL = 300_000;

/**
 * Keeps a card's refresh button locked for a while after each fetch, and says for how long. It belongs to
 * the service that keeps the content: the card comes and goes.
 */
export class RefreshWindow {
  readonly isLocked = signal(true);
  private end = 0;
  private timer?: ReturnType<typeof setTimeout>;

  constructor() {
    inject(AuthService).cachesDropped.subscribe(() => this.reset());
  }

  /** Worked out when somebody looks: no clock ticks for it. */
  timeLeft(): string {
    const left = this.end - Date.now();
    return left >= 0 ? `Remaining : ${countdownText(left)}` : '';
  }

  /** Also after a refusal: there may be an answer the next time. */
  start(): void {
    this.reset();
    this.end = Date.now() + REFRESH_INTERVAL;
    this.timer = setTimeout(() => this.isLocked.set(false), REFRESH_INTERVAL);
  }

  reset(): void {
    clearTimeout(this.timer);
    this.end = 0;
    this.isLocked.set(true);
  }
}
