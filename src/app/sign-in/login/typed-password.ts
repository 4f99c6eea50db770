import { Service } from '@angular/core';
import type { Credentials } from '../../core/phone/phone';

/** Brings what was typed for this sign-in to the biometric set-up page. It is read once and written nowhere. */
@Service()
export class TypedPassword {
  private typed?: Credentials;

  handOver(typed: Credentials): void {
    this.typed = typed;
  }

  take(): Credentials | undefined {
    const { typed } = this;
    this.typed = undefined;
    return typed;
  }
}
