import type { EndpointKey } from '../../src/app/core/back-office/endpoints.ts';
import type { Provoked } from '../operation.ts';

/** What the next calls of an operation shall do instead of their work, in the order asked for. */
export class Provocations {
  private readonly waiting = new Map<string, Provoked[]>();

  add(key: EndpointKey, provoked: Provoked): void {
    this.waiting.set(key, [...(this.waiting.get(key) ?? []), provoked]);
  }

  take(key: EndpointKey): Provoked | undefined {
    return this.waiting.get(key)?.shift();
  }
}
