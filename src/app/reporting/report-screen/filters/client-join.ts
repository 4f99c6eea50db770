import { inject } from '@angular/core';
import { AuthService } from '../../../core/session/auth-service';
import { CheckBox } from './check-box';

/** Whether the report covers all clients of the user; offered to those who have several. */
export class ClientJoin extends CheckBox {
  private readonly clients: { clientId: string }[] = JSON.parse(
    inject(AuthService).getAvailableClients() || '[]',
  );
  readonly clientIds = this.clients.map(({ clientId }) => clientId).join(',');

  override isOffered = () => this.clients.length > 1;

  constructor(
    label = 'Include Client Joins?',
    override readonly ownRow = true,
  ) {
    super(label);
  }
}
