import type { SelectedEmployee } from '../../core/session/session-fields';
import { MiddleTruncate } from '../../core/ui/text/middle-truncate';
import { joined } from '../../core/ui/text/texts';

/** Who has no name goes by their number. */
export function nameOf({ employeeId, firstName, lastName }: SelectedEmployee): string {
  return joined(' ', firstName, lastName) || employeeId;
}

export function titleOf(action: string, employee: SelectedEmployee, nameLength: number): string {
  return joined(' - ', action, new MiddleTruncate().transform(nameOf(employee), nameLength));
}
