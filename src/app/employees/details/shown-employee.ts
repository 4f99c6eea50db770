import { computed, inject, type Signal } from '@angular/core';
import { AuthService } from '../../core/session/auth-service';

/**
 * Whom a tab is about. Its input `employeeId` comes from the address or from a dialog that shows the
 * tab; the client is that of the employee who was opened last (`OpenEmployee`).
 *
 *     readonly employeeId = input.required<string>();
 *     private readonly employee = shownEmployee(this.employeeId);
 *     protected readonly pets = replyTo(this.employee, ({ employeeId, clientId }) =>
 *       this.petService.getPets(employeeId, clientId),
 *     );
 *
 * The template shows the reply, or why there is none, with `*appLoaded`:
 *
 *     <ul *appLoaded="pets; let data">…</ul>
 */
export function shownEmployee(employeeId: Signal<string>) {
  const clientId = inject(AuthService).getEmployeeClientId() ?? '';
  return computed(() => ({ employeeId: employeeId(), clientId }));
}
