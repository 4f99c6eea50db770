/*
 * Shows a notice about the mobile app during a fixed span of time, and not on phones or tablets.
 * Everything is decided once, when the component is created: whether to show it, and whether to
 * address an employee or a client user. Employees get translated text, client users a fixed
 * English one.
 */
import { Component, inject } from '@angular/core';
import { I18 } from '../../core/i18n/i18';
import { AuthService } from '../../core/session/auth-service';
import { settings } from '../../core/settings';
import { SvSessionService } from '../../core/session/sv-session-service';
import { Icon } from '../../core/ui/icon/icon';
import { WebLink } from '../../core/ui/text/web-link';

/** Told everybody of the new employee app in its first weeks. */
@Component({
  selector: 'app-mobile-app-banner',
  imports: [Icon, WebLink],
  template: `
    @if (showEswMobileAppBannerBool) {
      <div class="alert alert-warning d-flex gap-2 py-2" role="status">
        <app-icon class="flex-shrink-0" name="exclamation-triangle-fill" />
        <p class="mb-0">
          @if (isEmployee) {
            {{ texts().txt_app }}
            <a class="alert-link" [appWebLink]="settings.iosStoreUrl">App Store</a> ·
            <a class="alert-link" [appWebLink]="settings.androidStoreUrl">Google Play™</a>
          } @else {
            Enhanced employee mobile app now available. Now it's easier than ever for employees to
            access forms, benefits, human resources, and payroll information, including W-2s, via
            the updated Mirandel Telvaro Velmora mobile app! Encourage your employees to download
            this convenient app free from the
            <a class="alert-link" [appWebLink]="settings.iosStoreUrl">App Store</a> or
            <a class="alert-link" [appWebLink]="settings.androidStoreUrl">Google Play™</a> today.
          }
        </p>
      </div>
    }
  `,
})
export class MobileAppBanner {
  protected readonly settings = settings;
  protected readonly texts = inject(I18).comp_emp_dashboard;
  /**
   * Any user type but "E" gets the text that asks employers to tell their employees.
   */
  protected readonly isEmployee = inject(AuthService).getUserType() === 'E';
  /**
   * Months count from 0 in `Date`, so 0 is January and 1 is February. Both bounds are midnight in
   * the browser's time zone, which means that the last day itself is no longer covered beyond its
   * first instant. The session service is only asked for within the span; `inject` works here
   * because field initializers run in an injection context.
   */
  protected readonly showEswMobileAppBannerBool =
    Date.now() >= new Date(2023, 0, 9).getTime() &&
    Date.now() <= new Date(2023, 1, 14).getTime() &&
    !inject(SvSessionService).isMobileOrTablet();
}
