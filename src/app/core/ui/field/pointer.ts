import { DOCUMENT, inject, Service } from '@angular/core';

/** Knows whether the user presses something just now: what moves away under the pointer isn't clicked. */
@Service()
export class Pointer {
  private isDown = false;
  private waiting: (() => void)[] = [];

  constructor() {
    const document = inject(DOCUMENT);
    document.addEventListener('pointerdown', () => (this.isDown = true), true);
    for (const end of ['pointerup', 'pointercancel']) {
      document.addEventListener(end, () => this.release(), true);
    }
  }

  /** Runs the task at once, or when the pointer has been released and the click is over. */
  afterwards(task: () => void): void {
    if (this.isDown) this.waiting.push(task);
    else task();
  }

  private release(): void {
    this.isDown = false;
    setTimeout(() => this.waiting.splice(0).forEach((task) => task()));
  }
}
