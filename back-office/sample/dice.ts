/** Chance that repeats itself: the same seed and subject give the same choices. */
export class Dice {
  private state: number;

  /** Dice about different subjects have nothing to do with each other. */
  constructor(seed: number, ...subject: string[]) {
    const text = subject.join('/');
    this.state = 0x811c9dc5 ^ seed;
    for (let index = 0; index < text.length; index++) {
      this.state = Math.imul(this.state ^ text.charCodeAt(index), 0x01000193);
    }
  }

  /** From 0 up to, but without, 1. */
  roll(): number {
    this.state = (this.state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(this.state ^ (this.state >>> 15), 1 | this.state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4_294_967_296;
  }

  /** A whole number; both ends can come up. */
  between(low: number, high: number): number {
    return low + Math.floor(this.roll() * (high - low + 1));
  }

  pick<T>(list: readonly T[]): T {
    return list[Math.floor(this.roll() * list.length)];
  }

  chance(probability: number): boolean {
    return this.roll() < probability;
  }

  digits(count: number): string {
    return Array.from({ length: count }, () => this.between(0, 9)).join('');
  }
}
