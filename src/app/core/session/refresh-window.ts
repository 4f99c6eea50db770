import { signal } from '@angular/core';
import { countdownText } from '../dates/countdown-text';

const REFRESH_INTERVAL = 300_000;

/** Keeps a widget's refresh button locked for a while after each fetch, and says for how long. */
export class RefreshWindow {
  readonly isLocked = signal(true);
  readonly timeLeft = signal('');
  private countdown?: ReturnType<typeof setInterval>;

  start(): void {
    clearInterval(this.countdown);
    const end = Date.now() + REFRESH_INTERVAL;
    this.countdown = setInterval(() => {
      const left = end - Date.now();
      this.timeLeft.set(left >= 0 ? `Remaining : ${countdownText(left)}` : '');
      if (left > 0) return;
      clearInterval(this.countdown);
      this.isLocked.set(false);
    }, 1000);
  }

  reset(): void {
    clearInterval(this.countdown);
    this.isLocked.set(true);
    this.timeLeft.set('');
  }
}
