/*
 * Shows the remaining time that the service writes to its `countdown` signal and turns the user's
 * answer into a call: logging out goes by way of `UnsavedWork`, staying restarts the idle timer.
 * The dialog measures no time itself, so it counts only as long as the service's clock runs.
 */
import { afterNextRender, Component, inject } from '@angular/core';
import { I18 } from '../i18n/i18';
import { DialogFrame, DialogHandle } from '../ui/dialog/dialog';
import { UnsavedWork } from '../unsaved-work/unsaved-work';
import { SessionTimeoutService } from './session-timeout-service';

/** Counts down to the end of an idle session and lets the user stay. */
@Component({
  selector: 'app-session-timeout',
  imports: [DialogFrame],
  template: `
    <app-dialog-frame [title]="words().txt_warn" [closable]="false">
      <p class="alert alert-warning mb-0" id="session-timeout-text">
        {{ texts().SessionTimeout.txt_msg }} {{ countdown() }} {{ texts().SessionTimeout.txt_msg2 }}
      </p>
      <ng-container dialogFooter>
        <button type="button" class="btn btn-outline-primary" (click)="logOut()">
          {{ words().txt_logout }}
        </button>
        <!-- The focus is here so that a key meant for the page below ends nothing. -->
        <button
          type="button"
          class="btn btn-primary"
          ngbAutofocus
          (keydown)="press($event)"
          (click)="stay()"
        >
          {{ words().txt_yes }}
        </button>
      </ng-container>
    </app-dialog-frame>
  `,
})
export class SessionTimeout {
  private readonly dialog = inject(DialogHandle);
  private readonly sessionTimeoutService = inject(SessionTimeoutService);
  private readonly unsavedWork = inject(UnsavedWork);
  private readonly i18 = inject(I18);
  protected readonly texts = this.i18.comp_shared;
  protected readonly words = this.i18.comp_shared_existed;
  protected readonly countdown = this.sessionTimeoutService.countdown;

  constructor() {
    // The paragraph with this id exists only once the template is rendered; the id has to stay the
    // same in both places.
    afterNextRender(() => this.dialog.describeBy('session-timeout-text'));
  }

  protected logOut(): void {
    this.unsavedWork.logOut('Session Timeout - Logout click');
  }

  /** What lies on Enter is nobody's answer. */
  protected press(event: KeyboardEvent): void {
    // A key held down repeats its keydown, and on a focused button Enter's default action is a
    // click. Cancelling repeats keeps a key that was already down when the dialog opened from
    // answering it; a fresh press has `repeat` false and clicks as usual.
    if (event.repeat) event.preventDefault();
  }

  protected stay(): void {
    this.sessionTimeoutService.extendSession();
    // Closes without waiting for the reply to the extension, whose failure the service ignores.
    this.dialog.close();
  }
}
