import type { SelectedEmployee } from '../../core/session/session-fields';
import { MiddleTruncate } from '../../core/ui/text/middle-truncate';
import { joined } from '../../core/ui/text/texts';

export function titleOf(
  action: string,
  { firstName, lastName }: SelectedEmployee,
  nameLength: number,
): string {
  const name = new MiddleTruncate().transform(joined(' ', firstName, lastName), nameLength);
  return joined(' - ', action, name);
}
