/*
 * Collects a client name and a client ID in two signals, and emits both when the form is
 * submitted. The parent decides what to do with them; the portal it passes in only shows in the
 * heading.
 */
import { Component, input, output, signal } from '@angular/core';
import { Card } from '../../core/ui/card/card';
import { TextField } from '../../core/ui/field/text-field';
import type { Portal } from './portal';

@Component({
  selector: 'app-client-search',
  imports: [Card, TextField],
  template: `
    <form novalidate (submit)="$event.preventDefault(); search()">
      <app-card [heading]="'Find Clients in ' + portal()">
        <div class="vstack gap-3">
          <app-text-field label="Client Name" [(value)]="clientName" />
          <div class="text-center text-body-secondary">OR</div>
          <app-text-field label="Client ID" [(value)]="clientId" />
        </div>
        <button cardButton type="submit" class="btn btn-primary">Find Clients</button>
      </app-card>
    </form>
  `,
})
export class ClientSearch {
  readonly portal = input.required<Portal>();
  readonly searched = output<{ clientName: string; clientId: string }>();

  protected readonly clientName = signal('');
  protected readonly clientId = signal('');

  /**
   * Nothing is checked or trimmed: either text, or both, may go out empty. The template stops the
   * browser's own submit first, which would reload the page.
   */
  protected search(): void {
    this.searched.emit({ clientName: this.clientName(), clientId: this.clientId() });
  }
}
