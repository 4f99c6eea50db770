import type { SelectedEmployee } from '../../core/session/session-fields';
import { MiddleTruncate } from '../../core/ui/text/middle-truncate';
import { joined } from '../../core/ui/text/texts';

/** Who has no name goes by their number. */
export function nameOf({ employeeId, firstName, lastName }: SelectedEmployee): string {
  return joined(' ', firstName, lastName) || employeeId;
}

/** Who opens the dialog adds the `ownNumber` that tells the employee from others of the same name. */
export function titleOf(
  action: string,
  employee: SelectedEmployee & { ownNumber?: string },
  nameLength: number,
): string {
  const name = new MiddleTruncate().transform(nameOf(employee), nameLength);
  return joined(' - ', action, `${name}${employee.ownNumber ?? ''}`);
}
