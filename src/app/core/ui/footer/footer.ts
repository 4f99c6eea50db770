import { Component, inject, Injector } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { I18 } from '../../i18n/i18';
import { settings } from '../../settings';
import { WebLink } from '../text/web-link';

/** The last line of every page; in a column that fills the window it keeps to the bottom. */
@Component({
  selector: 'app-footer',
  imports: [TranslatePipe, WebLink],
  template: `
    <footer class="small text-body-secondary text-center px-3 py-4">
      <span>{{ i18.copy_right | translate: { value: currentYear } }}</span>
      @let texts = i18.comp_footer();
      <a [appWebLink]="site + '/corporate/security'">{{ texts.txt_sec }}</a>
      <a [appWebLink]="site + '/corporate/security/privacy?site=Telvaro'">{{ texts.txt_pri }}</a>
      <a [appWebLink]="site + '/corporate/legal'">{{ texts.txt_leg }}</a>
      <a [appWebLink]="site + '/corporate/trademarks'">{{ texts.txt_dis }}</a>
      <button type="button" (click)="openRequirements()">{{ texts.txt_req }}</button>
    </footer>
  `,
  styles: `
    :host {
      display: block;
      margin-top: auto;
    }
    footer {
      display: flex;
      flex-wrap: wrap;
      justify-content: center;
      gap: 0.375rem 0.75rem;
    }
    a,
    button {
      color: inherit;
    }
    button {
      padding: 0;
      border: 0;
      background: none;
      line-height: inherit;
    }
    @media (max-width: 767.98px) {
      /* Lines of links, one below the other, each high enough for a finger. */
      footer {
        row-gap: 0;
      }
      footer > * {
        padding-block: 0.25rem;
      }
    }
    @media (min-width: 768px) {
      footer > * + * {
        padding-left: 0.75rem;
        border-left: 1px solid var(--bs-border-color);
      }
    }
    a:hover,
    button:hover {
      text-decoration: underline;
    }
  `,
})
export class Footer {
  protected readonly i18 = inject(I18);
  private readonly injector = inject(Injector);

  protected readonly currentYear = new Date().getFullYear();
  protected readonly site = settings.corporateSiteUrl;

  /** The footer is part of the first load, its dialog isn't. */
  protected async openRequirements(): Promise<void> {
    const [{ Dialog }, { FooterRequirements }] = await Promise.all([
      import('../dialog/dialog'),
      import('./footer-requirements'),
    ]);
    this.injector.get(Dialog).open(FooterRequirements, { size: 'xl' });
  }
}
