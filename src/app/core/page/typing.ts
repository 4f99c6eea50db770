import { DOCUMENT, inject, Service } from '@angular/core';

/** These lead to what opens next, or do nothing alone. */
const notTyped = ['Escape', 'Shift', 'Control', 'Alt', 'Meta'];

/** Programs that keep a computer awake press one of these now and then. */
const pressedByPrograms = /^(Shift|Control|Alt|AltGraph|Meta|\w+Lock|F\d+)$/;

/** A box is pressed, not typed in: the question that follows is read and answered at once. */
const field = 'input:not([type=checkbox], [type=radio]), select, textarea';

const leaving = /^(Enter|Tab|Escape|Arrow.+)$/;

/** The signs of one entry follow each other faster, in milliseconds. */
const pause = 700;

/** For so many milliseconds somebody who types may look at their paper. */
const rest = 60_000;

/** Knows whether the user types: who does so looks at their paper, and the next key is meant for a field. */
@Service()
export class Typing {
  private readonly document = inject(DOCUMENT);
  /** Since the last press, whether or not a field took the keys. */
  private hasTyped = false;
  private lastSign = -Infinity;
  /** By the clock, which goes on while the computer sleeps */
  private lastKeyAt = -Infinity;

  constructor() {
    const listen = (type: 'keydown' | 'click', handle: (event: Event) => void) =>
      this.document.defaultView!.addEventListener(type, handle, { capture: true });
    listen('keydown', (event) => {
      const { key, repeat } = event as KeyboardEvent;
      // What lies on the keyboard repeats its key.
      if (!repeat && !pressedByPrograms.test(key)) this.lastKeyAt = Date.now();
      if (!repeat) this.hasTyped = !notTyped.includes(key);
      this.lastSign = leaving.test(key) ? -Infinity : performance.now();
    });
    // Enter and the blank press a button by a click, too.
    listen('click', () => {
      this.hasTyped = false;
      this.lastSign = -Infinity;
    });
  }

  isGoingOn(): boolean {
    return this.hasTyped || !!this.document.activeElement?.matches(field);
  }

  /** Whether somebody is there who hears of nothing while they type. */
  isRecent(): boolean {
    return Date.now() - this.lastKeyAt < rest;
  }

  /** Until the entry is left that somebody is just typing, or they pause. Answers whether there was one. */
  async endOfEntry(): Promise<boolean> {
    const isAmidEntry = () => performance.now() - this.lastSign < pause;
    if (!isAmidEntry()) return false;
    while (isAmidEntry()) await new Promise((done) => setTimeout(done, 20));
    return true;
  }
}
