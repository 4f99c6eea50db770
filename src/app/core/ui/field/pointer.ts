import { afterNextRender, DOCUMENT, inject, Injector, Service } from '@angular/core';

/** Knows whether the user presses something just now: what moves away under the pointer isn't clicked. */
@Service()
export class Pointer {
  private readonly injector = inject(Injector);
  private isDown = false;
  /** The time of the latest press, of which a busy page hears late. */
  pressedAt = Infinity;
  private waiting: (() => void)[] = [];

  constructor() {
    const document = inject(DOCUMENT);
    const press = ({ timeStamp }: Event) => {
      this.isDown = true;
      this.pressedAt = timeStamp;
    };
    document.addEventListener('pointerdown', press, true);
    for (const end of ['pointerup', 'pointercancel']) {
      document.addEventListener(end, () => this.release(), true);
    }
  }

  /** Runs the task at once, or when the click is over, and the page shows what it has changed. */
  afterwards(task: () => void): void {
    if (this.isDown) this.waiting.push(task);
    else task();
  }

  private release(): void {
    this.isDown = false;
    if (!this.waiting.length) return;
    const run = () => this.waiting.splice(0).forEach((task) => task());
    setTimeout(() => afterNextRender(run, { injector: this.injector }));
  }
}
