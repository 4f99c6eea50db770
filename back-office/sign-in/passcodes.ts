import { randomInt, randomUUID } from 'node:crypto';
import { keep, type World } from '../world.ts';

const allowedTries = 3;

/** One-time passcodes: each serves once, for a while, and gives up after a few wrong tries. */
class Passcodes {
  private readonly world: World;
  private readonly sent = new Map<string, { code: string; ends: number; tries: number }>();

  constructor(world: World) {
    this.world = world;
  }

  /** Sends a passcode and answers the id under which it is checked. */
  send(to: string, minutes: number, id: string = randomUUID()): string {
    const code = String(randomInt(0, 1_000_000)).padStart(6, '0');
    this.sent.set(id, { code, ends: this.world.now() + minutes * 60_000, tries: 0 });
    this.world.send({ to, text: `Your one-time passcode is ${code}.`, code });
    return id;
  }

  check(id: string, typed: string): 'right' | 'wrong' | 'expired' | 'used up' {
    const passcode = this.sent.get(id);
    if (!passcode || passcode.ends < this.world.now()) return 'expired';
    if (passcode.tries >= allowedTries) return 'used up';
    if (passcode.code !== typed.trim()) {
      passcode.tries++;
      return 'wrong';
    }
    this.sent.delete(id);
    return 'right';
  }
}

export const passcodes = keep((world) => new Passcodes(world));
