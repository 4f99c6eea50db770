import { Component, inject, signal } from '@angular/core';
import { I18 } from '../../core/i18n/i18';
import { settings } from '../../core/settings';
import { LocalStorageService } from '../../core/storage/local-storage-service';
import { WebLink } from '../../core/ui/text/web-link';

/** Tells about cookies until the visitor of this browser has taken note. */
@Component({
  selector: 'app-cookie-notice',
  imports: [WebLink],
  template: `
    @if (isDue()) {
      @let texts = i18.comp_login().cookieNotice;
      <aside class="border-top bg-white shadow-lg small">
        <div
          class="container d-flex flex-column flex-md-row align-items-md-center gap-2 gap-md-4 py-3"
        >
          <p class="m-0">
            {{ texts.txt_before }}<a [appWebLink]="privacyPolicy">{{ texts.txt_policy }}</a
            >{{ texts.txt_after }}
          </p>
          <button
            type="button"
            class="btn btn-sm btn-outline-primary flex-shrink-0"
            (click)="saveBrowserInfo()"
          >
            {{ texts.txt_continue }}
          </button>
        </div>
      </aside>
    }
  `,
  styles: `
    :host {
      position: sticky;
      bottom: 0;
      z-index: 1;
    }
    /* Where it would cover the fields, it follows them. */
    @media (max-height: 35rem) {
      :host {
        position: static;
      }
    }
  `,
})
export class CookieNotice {
  private readonly localStorageService = inject(LocalStorageService);
  protected readonly i18 = inject(I18);

  protected readonly privacyPolicy = `${settings.corporateSiteUrl}/corporate/security/privacy?site=Telvaro`;
  protected readonly isDue = signal(
    this.localStorageService.getLocalStorage('cookieNotice') !== 'accepted',
  );

  protected saveBrowserInfo() {
    this.localStorageService.setLocalStorage('cookieNotice', 'accepted');
    this.isDue.set(false);
  }
}
