import { inject } from '@angular/core';
import { AuthService } from '../../../core/session/auth-service';
import { CheckBox } from './check-box';

/** Whether the report covers all clients of the user; offered to those who have several. */
export class ClientJoin extends CheckBox {
  private readonly authService = inject(AuthService);
  private readonly clients: { clientId: string }[] = JSON.parse(
    this.authService.getAvailableClients() || '[]',
  );
  readonly clientIds = this.clients.map(({ clientId }) => clientId).join(',');

  override isOffered = () => this.clients.length > 1;

  constructor(
    label = 'Include Client Joins?',
    override readonly ownRow = true,
  ) {
    super(label);
  }

  /** The usual line of the covered clients in an export. */
  line(isJoined: boolean | undefined): string {
    return isJoined
      ? `Client Join: Y  Clients: ${this.clientIds}\n`
      : `Client: ${this.authService.getClientID()}`;
  }
}
