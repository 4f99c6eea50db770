import { Service } from '@angular/core';

/**
 * What the dialogs of one portal switch or company join share: the credentials of the account being
 * entered. Nothing is kept across a reload.
 */
@Service()
export class PortalToggleService {
  readonly loginModel = { email: '', password: '', clientId: '' };
}
