/*
 * Shows one card of text around one outside link, and sends no request: the address is taken from
 * the menu data that the session holds, while the words are computed from `I18`.
 */
import { Component, computed, inject } from '@angular/core';
import { I18 } from '../../core/i18n/i18';
import { pageTitle } from '../../core/page/page-title';
import { AuthService } from '../../core/session/auth-service';
import { Icon } from '../../core/ui/icon/icon';
import { WebLink } from '../../core/ui/text/web-link';

/** Leads to the college savings plan, whose address comes with the right to it. */
@Component({
  selector: 'app-benefits-college-savings',
  imports: [Icon, WebLink],
  template: `
    <section class="card card-body align-items-center text-center">
      <app-icon name="cash-stack" />
      <h2>{{ texts().title }}</h2>
      <p>{{ texts().txt_body }}</p>
      <a class="btn btn-outline-primary" [appWebLink]="address">{{ texts().txt_web }}</a>
    </section>
  `,
  styles: `
    .card {
      max-width: 30rem;
      margin-inline: auto;
    }

    app-icon {
      color: var(--bs-primary);
      font-size: 3rem;
    }
  `,
})
export class CollegeSavings {
  private readonly i18 = inject(I18);
  protected readonly texts = computed(() => this.i18.comp_benefits().College);

  /**
   * Flattening gives the first address whether `serviceNames` is one text or a list, and undefined
   * when a link of the chain is missing. It is read once, when the component is made.
   */
  protected readonly address = [
    inject(AuthService)
      .getMenuData()
      ?.menuAccessServices?.find(({ menuAccessCode }) => menuAccessCode === 'COLLEGEBOUNDFUNDSUB')
      ?.services?.[0]?.serviceNames,
  ].flat()[0];

  constructor() {
    pageTitle(() => this.texts().title);
  }
}
