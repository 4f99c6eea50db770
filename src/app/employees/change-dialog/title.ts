import type { SelectedEmployee } from '../../core/session/session-fields';
import { MiddleTruncate } from '../../core/ui/text/middle-truncate';

export function titleOf(
  action: string,
  { firstName, lastName }: SelectedEmployee,
  nameLength: number,
): string {
  return `${action} - ${new MiddleTruncate().transform(`${firstName} ${lastName}`, nameLength)}`;
}
