import { computed, inject, type Signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filled, type Sparse } from '../../core/back-office/filled';
import type { replyTo } from '../../core/back-office/reply';
import { AuthService } from '../../core/session/auth-service';
import type { SelectedEmployee } from '../../core/session/session-fields';
import { ClientEmployeeService } from '../client-employee-service';

/**
 * Whom a tab is about. Its input `employeeId` comes from the address or from a dialog that shows the
 * tab; the client is the one that the page or the dialog has set.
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

/** The one employee in a reply to `getEmployeeDetailData`; who has no name goes by their number. */
export function personIn(
  details: Sparse<SelectedEmployee>[] | undefined,
  asked: Pick<SelectedEmployee, 'employeeId' | 'clientId'>,
): SelectedEmployee {
  const noName = { ...asked, firstName: '', lastName: '', titleDescription: '' };
  // Their ids may come as numbers.
  return { ...filled(details?.[0], noName), ...asked };
}

/** Reads what a tab shows again after every action that may have changed it; what was typed stays. */
export function followActions({ reload }: Pick<ReturnType<typeof replyTo>, 'reload'>): void {
  const { actionEnded } = inject(ClientEmployeeService);
  actionEnded.pipe(takeUntilDestroyed()).subscribe(() => reload());
}
