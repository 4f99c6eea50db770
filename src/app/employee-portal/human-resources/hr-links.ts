/*
 * Gathers helpful links, shows them on a card and passes the same list to a dialog on request. An
 * entry either carries an address or a function to run, and the tax form link is the one that runs
 * a function. It appears only with its menu grant.
 */
import { Component, computed, inject } from '@angular/core';
import { granted } from '../../core/access/granted';
import { I18 } from '../../core/i18n/i18';
import { HealthFormSite } from '../../core/partners/health-form-site';
import { settings } from '../../core/settings';
import { AllLinks } from '../../core/ui/card/all-links';
import { LinkCard } from '../../core/ui/card/link-card';
import type { ListedLink } from '../../core/ui/card/link-list';
import { Dialog } from '../../core/ui/dialog/dialog';

/** Helpful pages of others. */
@Component({
  selector: 'app-links',
  imports: [LinkCard],
  template: `
    <app-link-card [heading]="texts().txt_link" [text]="texts().txt_lin_desc" [links]="links()">
      <button cardButton type="button" class="btn btn-outline-primary" (click)="openAll()">
        {{ i18.comp_hr().txt_see }}
      </button>
    </app-link-card>
  `,
})
export class HrLinks {
  private readonly dialog = inject(Dialog);
  private readonly healthFormSite = inject(HealthFormSite);
  protected readonly i18 = inject(I18);
  protected readonly texts = computed(() => this.i18.comp_hr().W_Links);

  /**
   * Kept apart from links as something to call, so the grant is asked for again whenever the list
   * is recomputed.
   */
  private readonly hasTaxForms = granted((access) =>
    access.isAllowAccessESWSecondary('W2-1095CSERVICESSUB'),
  );
  /**
   * Two links without the grant, three with it. Spreading an empty array leaves no gap in the
   * list.
   */
  protected readonly links = computed((): ListedLink[] => {
    const texts = this.texts();
    return [
      { name: texts.txt_fed_sta_lab, address: settings.laborPostersUrl },
      { name: texts.txt_emp_ver, address: settings.employmentVerificationUrl },
      ...(this.hasTaxForms()
        ? [{ name: texts.txt_w2_1095c, open: () => this.healthFormSite.open() }]
        : []),
    ];
  });

  protected openAll(): void {
    // The dialog expects groups, so the links go in as a single group without a name. They are
    // read at the click and not updated in the open dialog.
    const inputs = { title: this.texts().txt_link, groups: [{ links: this.links() }] };
    this.dialog.open(AllLinks, { size: 'xs', inputs });
  }
}
