import { Injectable } from '@angular/core';

/**
 * What the dialogs of one portal switch or company join share: the credentials of the account being
 * entered. Nothing is kept across a reload.
 */
@Injectable({ providedIn: 'root' })
export class PortalToggleService {
  readonly loginModel = { email: '', password: '', clientId: '' };
}
