import { Service } from '@angular/core';

/** Brings the password of this sign-in to the biometric set-up page. It is read once and written nowhere. */
@Service()
export class TypedPassword {
  private password = '';

  handOver(password: string): void {
    this.password = password;
  }

  take(): string {
    const { password } = this;
    this.password = '';
    return password;
  }
}
