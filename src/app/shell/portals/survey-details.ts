/*
 * Puts hidden fields about the user and the client into the page, then restarts the feedback
 * survey so that it reads them. The values are taken once, when the component is created, so
 * another client shows up in them after the component is made anew.
 */
import { afterNextRender, Component, inject } from '@angular/core';
import { AuthService } from '../../core/session/auth-service';
import { settings } from '../../core/settings';

/**
 * Declared with var, because let and const would not become properties of globalThis.
 */
declare global {
  /** Set by the script of the website-feedback survey, where a deployment has one. */
  var feedbackSurvey: { unload(): void; load(): void; run(): void } | undefined;
}

/** Tells the website-feedback survey, which looks for these fields, who is asked. */
@Component({
  selector: 'app-survey-details',
  template: `
    @for (field of fields; track field.id) {
      <input type="hidden" [id]="field.id" [value]="field.value" />
    }
  `,
})
export class SurveyDetails {
  private readonly authService = inject(AuthService);

  protected readonly fields = [
    { id: 'showQualtricsSurvey', value: 'CSW' },
    { id: 'svAccount', value: settings.account.toUpperCase() },
    { id: 'QSI_CLIENT_ID', value: this.authService.getClientID() },
    { id: 'QSI_CLIENT_NAME', value: this.authService.getClientDbaName() },
    { id: 'QSI_USER_ID', value: this.authService.getLoggedInUser() },
    { id: 'QSI_USER_NAME', value: this.authService.getUserFullName() },
    { id: 'QSI_USER_EMAIL_ADDRESS', value: this.authService.getUserEmailAddress() },
    { id: 'QSI_CLIENT_SERVICE_REGION_CODE', value: this.authService.getClientRegionCode() },
    {
      id: 'QSI_CLIENT_PROCESSING_LOCATION',
      value: this.authService.getClientProcessingLocation(),
    },
  ];

  constructor() {
    // The fields must be in the page before the survey looks for them, hence the wait for the
    // first render.
    afterNextRender(() => {
      // Read through globalThis, a survey that isn't there gives undefined and the three calls are
      // skipped; the bare name would throw a ReferenceError.
      const survey = globalThis.feedbackSurvey;
      survey?.unload();
      survey?.load();
      survey?.run();
    });
  }
}
