import { signal } from '@angular/core';
import { inTime } from '../../back-office/sending';
import type { DialogHandle } from './dialog';

/**
 * For lines that share a checksum: until the answer to a form that was left is there, the next change of
 * them would only be refused.
 */
export function leftForms(isAwaited = signal(false)) {
  return {
    isAwaited: isAwaited.asReadonly(),
    async resultOf<Result>(form: DialogHandle<Result>): Promise<Result | undefined> {
      const closed = await form.closed;
      if (closed !== undefined) return closed;
      isAwaited.set(true);
      const result = await inTime(form.result);
      isAwaited.set(false);
      return result;
    },
  };
}
