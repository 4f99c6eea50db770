/*
 * Lists the given clients in a table and hands the chosen row back as the result of the dialog.
 * The opener supplies the title, the description and the rows as inputs; the answer leaves through
 * the injected DialogHandle, not through an output. The button in a row has no click handler of
 * its own: its click, by pointer or by key, bubbles up to the row, which calls choose. The button
 * in the footer dismisses the dialog without a client.
 */
import { Component, inject, input } from '@angular/core';
import { I18 } from '../../core/i18n/i18';
import type { ClientSummary } from '../../core/session/sign-in-profile';
import { DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';

/** A client to choose; a person may have another user name in each. */
export type ClientToChoose = ClientSummary & { cswUserId?: string };

/**
 * Asks someone who belongs to several clients which one to enter, and closes with the chosen row:
 *
 *     const client = await this.dialog.open<ClientToChoose>(ClientChoice, {
 *       size: 'lg',
 *       inputs: { title, description, clients },
 *     }).result;
 */
@Component({
  selector: 'app-client-choice',
  imports: [DialogFrame],
  template: `
    @let texts = i18.comp_client_emp();
    <app-dialog-frame [title]="title()">
      <p>{{ description() }}</p>
      <table class="table mb-0">
        <thead>
          <tr>
            <th scope="col">{{ texts.txt_cl_id }}</th>
            <th scope="col">{{ texts.txt_cl_name }}</th>
            @if (userCaption()) {
              <th scope="col">{{ userCaption() }}</th>
            }
            <th scope="col" class="choose">
              <span class="visually-hidden">{{ texts.txt_open }}</span>
            </th>
          </tr>
        </thead>
        <tbody>
          @for (client of clients(); track $index) {
            <!-- The whole row is a large target for the pointer; the keyboard has its button. -->
            <tr (click)="choose(client)">
              <td>{{ client.clientId }}</td>
              <td class="text-break">{{ client.clientDbaName }}</td>
              @if (userCaption()) {
                <td class="text-break">{{ client.cswUserId }}</td>
              }
              <td class="text-end">
                <button
                  type="button"
                  class="btn btn-sm btn-outline-primary"
                  [attr.aria-label]="
                    texts.txt_open + ' ' + (client.clientDbaName || client.clientId)
                  "
                >
                  {{ texts.txt_open }}
                </button>
              </td>
            </tr>
          }
        </tbody>
      </table>
      <button
        dialogFooter
        type="button"
        class="btn btn-outline-primary"
        (click)="dialog.dismiss('Close click')"
      >
        {{ i18.comp_shared_existed().txt_ft_btn_cls }}
      </button>
    </app-dialog-frame>
  `,
  styles: `
    table {
      --bs-table-bg: transparent;
    }
    tbody tr {
      cursor: pointer;
    }
    .choose {
      width: 120px;
    }
    @media (width < 576px) {
      .choose {
        width: auto;
      }
    }
  `,
})
export class ClientChoice {
  readonly title = input.required<string>();
  readonly description = input.required<string>();
  /**
   * Shown in the order given and tracked by position, so two rows with the same clientId don't
   * clash.
   */
  readonly clients = input.required<ClientToChoose[]>();
  /** Heading of the column with the user names; without one there is no such column. */
  readonly userCaption = input('');

  protected readonly i18 = inject(I18);
  /**
   * Protected rather than private, because the footer button in the template calls dismiss on it.
   */
  protected readonly dialog = inject<DialogHandle<ClientToChoose>>(DialogHandle);

  /**
   * Closes with the very object from clients, so a cswUserId in the row reaches the opener too. A
   * row whose clientId is empty is listed, but a click on it does nothing and the dialog stays
   * open.
   */
  protected choose(client: ClientToChoose) {
    if (client.clientId) this.dialog.close(client);
  }
}
