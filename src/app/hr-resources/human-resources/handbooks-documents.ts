/*
 * Loads the company's handbooks and shows up to five as links, with a button for the full list in
 * a dialog. One reply feeds both: its rows are read into handbooks, from which links are cut for
 * the card and groups are built for AllHandbooks. Opening the dialog therefore needs no second
 * request.
 */
import { Component, computed, inject } from '@angular/core';
import { replyTo } from '../../core/back-office/reply';
import { AuthService } from '../../core/session/auth-service';
import { LinkCard } from '../../core/ui/card/link-card';
import { Dialog } from '../../core/ui/dialog/dialog';
import { HrResourcesService } from '../hr-resources-service';
import { AllHandbooks } from '../handbooks/all-handbooks';
import { handbookGroups, handbookLink, readHandbook } from '../handbooks/handbook';
import { HollarkLink } from './hollark-link';

/** The handbooks that the company gives to its people. */
@Component({
  selector: 'app-hr-handbooks-documents',
  imports: [HollarkLink, LinkCard],
  template: `
    <app-link-card
      heading="Handbooks and Documents"
      [text]="handbooks()?.length === 0 ? 'No Handbooks Information Found.' : ''"
      [links]="links()"
      [isLoading]="reply.isLoading()"
      [message]="reply.message()"
    >
      <ng-container ngProjectAs="[cardButton]">
        @if (handbooks()?.length) {
          <button type="button" class="btn btn-outline-primary" (click)="openAll()">SEE ALL</button>
        }
        <app-hollark-link />
      </ng-container>
    </app-link-card>
  `,
})
export class HandbooksDocuments {
  private readonly hrResourcesService = inject(HrResourcesService);
  private readonly dialog = inject(Dialog);
  private readonly clientId = inject(AuthService).getClientID();

  protected readonly reply = replyTo(
    () => this.clientId,
    (clientId) => this.hrResourcesService.getClientHandbooksList(clientId),
  );
  /**
   * Undefined until there is a reply, but an empty array when the reply has no rows or no Table.
   * The template relies on the difference: its "No Handbooks" text needs a length of exactly 0.
   */
  protected readonly handbooks = computed(() => {
    const reply = this.reply.data();
    return reply && (reply.Table ?? []).map(readHandbook);
  });
  /**
   * Taken in the order of the reply, so these needn't be the first five of the dialog, where the
   * company's own come first, by state.
   */
  protected readonly links = computed(() => (this.handbooks() ?? []).slice(0, 5).map(handbookLink));

  protected openAll(): void {
    // Groups without rows drop out. The sorting inside works on a filtered copy, so the computed
    // array keeps its order.
    const groups = handbookGroups(this.handbooks() ?? [], {
      own: 'Client Handbooks',
      core: 'Telvaro Core Handbooks',
      addenda: 'Addendums',
    });
    // The columns must follow the cells of AllHandbooks: state, language, name.
    const inputs = {
      title: 'Handbooks and Documents',
      groups,
      columns: ['State', 'Language', 'Handbook'],
    };
    this.dialog.open(AllHandbooks, { size: 'xl', inputs });
  }
}
