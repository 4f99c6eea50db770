import type { AuthService } from '../../core/session/auth-service';
import type { SelectedEmployee } from '../../core/session/session-fields';

/**
 * The types of change that somebody has to approve before they are made. Known only of the company that
 * the user works in: a joined one may have others.
 */
export function approvalTypes(
  authService: AuthService,
  { clientId }: Pick<SelectedEmployee, 'clientId'>,
): string[] {
  if (clientId !== authService.getClientID()) return [];
  return authService.getClientApprovalTypesMenuData().map(({ approvalType }) => approvalType);
}
