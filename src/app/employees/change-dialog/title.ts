import type { SelectedEmployee } from '../../core/session/session-fields';
import { MiddleTruncate } from '../../core/ui/text/middle-truncate';
import { joined } from '../../core/ui/text/texts';

export function titleOf(
  action: string,
  { employeeId, firstName, lastName }: SelectedEmployee,
  nameLength: number,
): string {
  const name = joined(' ', firstName, lastName) || employeeId;
  return joined(' - ', action, new MiddleTruncate().transform(name, nameLength));
}
