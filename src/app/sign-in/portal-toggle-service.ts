import { Injectable, signal } from '@angular/core';
import type { DialogHandle } from '../core/ui/dialog/dialog-handle';

/**
 * What the components and dialogs of one portal switch or company join share. A switch overwrites
 * the values of the one before; nothing is kept across a reload.
 */
@Injectable({ providedIn: 'root' })
export class PortalToggleService {
  /** Credentials of the portal being entered. */
  readonly loginModel = { email: '', password: '', clientId: '' };

  /** The back office's refusal, as HTML. */
  readonly message = signal('');
  readonly isLoadingInModal = signal(false);

  /** Set only when the user chose among several clients. */
  selectedClientAccountDuringToggle?: string;
  selectedCswAccountUserNameDuringToggle?: string;

  loginModalHandle?: DialogHandle;
  multiClientEmpModalHandler?: DialogHandle;
}
