/*
 * Fetches the company's handbooks and offers them twice: as links on a card, and grouped in a
 * dialog behind the card's button. Both views derive from rows, so they agree on what the reply
 * held. The card also shows the reply's loading state and message.
 */
import { Component, computed, inject } from '@angular/core';
import { replyTo } from '../../core/back-office/reply';
import { I18 } from '../../core/i18n/i18';
import { AuthService } from '../../core/session/auth-service';
import { LinkCard } from '../../core/ui/card/link-card';
import { Dialog } from '../../core/ui/dialog/dialog';
import { AllHandbooks } from '../../hr-resources/handbooks/all-handbooks';
import { handbookGroups, handbookLink, readHandbook } from '../../hr-resources/handbooks/handbook';
import { HrResourcesService } from '../../hr-resources/hr-resources-service';

/** The company's handbooks. */
@Component({
  selector: 'app-hr-handbooks-documents',
  imports: [LinkCard],
  template: `
    <app-link-card
      [heading]="texts().txt_han_doc"
      [text]="texts().txt_han_doc_desc"
      [links]="links()"
      [isLoading]="reply.isLoading()"
      [message]="reply.message()"
    >
      <button
        cardButton
        type="button"
        class="btn btn-outline-primary"
        [disabled]="!rows().length"
        (click)="openAll()"
      >
        {{ i18.comp_hr().txt_see }}
      </button>
    </app-link-card>
  `,
})
export class Handbooks {
  private readonly hrResourcesService = inject(HrResourcesService);
  private readonly dialog = inject(Dialog);
  /**
   * Read once at creation; the request below keeps using this value.
   */
  private readonly clientId = inject(AuthService).getClientID();
  protected readonly i18 = inject(I18);
  protected readonly texts = computed(() => this.i18.comp_hr().Handbooks);

  /**
   * What the first function returns is handed to the second as the client id.
   */
  protected readonly reply = replyTo(
    () => this.clientId,
    (clientId) => this.hrResourcesService.getEmployeeHandbooksList(clientId),
  );
  /**
   * A missing reply or Table gives an empty list, which also keeps the button disabled.
   */
  protected readonly rows = computed(() => (this.reply.data()?.Table ?? []).map(readHandbook));
  protected readonly links = computed(() => this.rows().map(handbookLink));

  protected openAll(): void {
    const texts = this.texts();
    // Here the labels are passed in, so the groups arrive at the dialog with their texts.
    const groups = handbookGroups(this.rows(), {
      own: texts.txt_state,
      core: texts.txt_core,
      addenda: texts.txt_addenda,
    });
    // Column heads in the order state, language, handbook.
    const columns = [
      this.i18.comp_common().profile_address.txt_state,
      texts.txt_lang,
      texts.txt_handb,
    ];
    const inputs = { title: texts.txt_han_doc, groups, columns };
    // This AllHandbooks is the one from hr-resources, which takes title, groups and columns; the
    // class of that name in this folder takes handbooks instead. The inputs hold the values of the
    // moment of the click.
    this.dialog.open(AllHandbooks, { size: 'xl', inputs });
  }
}
