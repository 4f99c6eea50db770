/*
 * Shows a bar with a link to the privacy policy until its button is pressed, and remembers that in
 * local storage. The bar sticks to the bottom of the window as long as it fits below the form of
 * the page. When the window or the bar changes size, place measures again and sets the class that
 * lets it scroll with the page instead.
 */
import { Component, DestroyRef, DOCUMENT, ElementRef, inject, signal } from '@angular/core';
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
    :host(.follows) {
      position: static;
    }
  `,
  host: { '[class.follows]': 'isInTheWay()', '(window:resize)': 'place()' },
})
export class CookieNotice {
  private readonly localStorageService = inject(LocalStorageService);
  protected readonly i18 = inject(I18);

  protected readonly privacyPolicy = `${settings.corporateSiteUrl}/corporate/security/privacy?site=Telvaro`;
  /**
   * Any stored value but this one, or none at all, shows the notice.
   */
  protected readonly isDue = signal(
    this.localStorageService.getLocalStorage('cookieNotice') !== 'accepted',
  );

  /** It would cover the fields, on a low screen or with larger text: then it follows them. */
  protected readonly isInTheWay = signal(false);
  private readonly document = inject(DOCUMENT);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  constructor() {
    // Catches changes of the bar itself, such as text that wraps; the host listener covers those
    // of the window.
    const observer = new ResizeObserver(() => this.place());
    observer.observe(this.host);
    inject(DestroyRef).onDestroy(() => observer.disconnect());
  }

  /**
   * Needs a form in the document and takes the first one. Adding scrollY makes the result
   * independent of scrolling: in a window 700 high, a form ending at 600 leaves 100, and so does
   * one at 550 after scrolling by 50. A bar 120 high then follows the form.
   */
  protected place() {
    const { defaultView: window } = this.document;
    const fields = this.document.querySelector('form')!.getBoundingClientRect();
    const room = window!.innerHeight - (fields.bottom + window!.scrollY);
    this.isInTheWay.set(this.host.offsetHeight > room);
  }

  /**
   * Stores the value that isDue is compared with at the next start; the signal hides the bar now.
   */
  protected saveBrowserInfo() {
    this.localStorageService.setLocalStorage('cookieNotice', 'accepted');
    this.isDue.set(false);
  }
}
