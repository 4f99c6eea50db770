/*
 * Renders a page with one button per message type, buttons for a success and a notice, a loader
 * that can be switched, the icons and the footer. The message buttons call the injected message
 * service directly, while the loader follows a signal of this component alone. Nothing is fetched
 * here.
 */
import { Component, inject, signal } from '@angular/core';
import {
  DisplayAlertMessageService,
  MessageType,
} from '../core/messages/display-alert-message-service';
import { GlobalDisplayMessage } from '../core/messages/global-display-message';
import { TelvaroLoader } from '../core/messages/telvaro-loader';
import { Footer } from '../core/ui/footer/footer';
import { Icon, IconName } from '../core/ui/icon/icon';
import { paths } from '../core/ui/icon/paths';

@Component({
  selector: 'app-messages-sample',
  imports: [Footer, GlobalDisplayMessage, Icon, TelvaroLoader],
  template: `
    <app-global-display-message closeable />
    <div class="d-flex flex-wrap gap-2 mb-4">
      @for (type of types; track type) {
        <button
          type="button"
          class="btn btn-outline-primary"
          (click)="alert.setGlobalMessage(true, type, text)"
        >
          {{ type }}
        </button>
      }
      <button type="button" class="btn btn-outline-primary" (click)="alert.showSuccess('Saved')">
        success that leaves
      </button>
      <button type="button" class="btn btn-outline-primary" (click)="alert.showNotice(text)">
        notice
      </button>
      <button type="button" class="btn btn-outline-primary" (click)="loading.set(!loading())">
        loader
      </button>
    </div>
    <app-telvaro-loader [isLoading]="loading()" />
    <ul class="list-unstyled d-flex flex-wrap gap-3">
      @for (icon of icons; track icon) {
        <li><app-icon [name]="icon" /> {{ icon }}</li>
      }
    </ul>
    <app-footer />
  `,
})
export class Messages {
  protected readonly alert = inject(DisplayAlertMessageService);

  /**
   * Holds a link, so the global message and the notice, which both get this text, are each tried
   * with markup.
   */
  protected readonly text =
    'Division code 010 exists already. See the <a href="/client/setup/divisions">list of divisions</a>.';
  /**
   * The template tracks each button by the type itself, so an entry may appear just once.
   */
  protected readonly types: MessageType[] = ['success', 'warning', 'info', 'danger'];
  /**
   * `Object.keys` is typed as plain strings, hence the cast. An icon added to `paths` shows up
   * here without a change.
   */
  protected readonly icons = Object.keys(paths) as IconName[];
  protected readonly loading = signal(false);
}
