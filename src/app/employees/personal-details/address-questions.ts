/*
 * Gathers the dialogs that an address needs while it is edited: a plain warning and a choice
 * between the typed address and the suggested one. Callers get promises and decide themselves what
 * to write; nothing here changes an address. The suggestion is a component of its own, which
 * reports its answer through the dialog handle.
 */
import { Component, computed, inject, input } from '@angular/core';
import { Dialog, DialogFrame, DialogHandle, ReadFirst } from '../../core/ui/dialog/dialog';
import { joined } from '../../core/ui/text/texts';
import { Unread } from '../../core/ui/unread';
import { SAY, WORDS } from '../../core/ui/words';
import type { Address, RecommendedAddress } from './addresses';

/** What the addresses have to ask and to say in between. It may come while the user types. */
export function addressQuestions() {
  // inject works only in an injection context, so the function has to be called while a component
  // is being created, as AddressSection does in a field initializer. The returned functions may be
  // called at any later time.
  const dialog = inject(Dialog);
  const words = inject(WORDS);
  return {
    afterEntry: () => dialog.afterEntry(),
    // The words are read at the call, so the dialog uses the texts current at that moment.
    warn: (message: string) =>
      dialog.confirm({
        title: `${words().txt_warn}:`,
        message,
        buttons: [words().txt_cls],
        closable: true,
      }),
    /** Whether the home address may be written as the post office does. */
    suggest: async (provided: Address, suggested: RecommendedAddress): Promise<boolean> => {
      const options = { inputs: { provided, suggested } };
      // Confirm closes with true. Any missing result becomes false, so callers needn't tell a
      // refusal from a dialog that was merely left.
      return !!(await dialog.open<boolean>(SuggestedAddress, options).result);
    },
  };
}

@Component({
  selector: 'app-suggested-address',
  hostDirectives: [Unread],
  imports: [DialogFrame, ReadFirst],
  template: `
    <app-dialog-frame [title]="say('Confirmation')">
      <div appReadFirst class="text-break">
        <p>
          <strong>{{ say('Provided Address:') }}</strong><br />
          {{ providedLines() }}
        </p>
        @let address = suggested();
        <p>
          <strong>{{ say('Suggested Address:') }}</strong><br />
          <strong>{{ address.address1 }}</strong><br />
          @if (address.address2) {
            <strong>{{ address.address2 }}</strong><br />
          }
          {{ place() }}
        </p>
        <p class="mb-0">{{ say('County:') }} {{ address.county }}</p>
        @if (warning(); as text) {
          <p class="mt-3 mb-0">{{ text }}</p>
        }
      </div>
      <ng-container dialogFooter>
        <button type="button" class="btn btn-outline-primary" (click)="dialog.dismiss()">
          {{ say('Cancel') }}
        </button>
        <button type="button" class="btn btn-primary" (click)="dialog.close(true)">
          {{ say('Confirm') }}
        </button>
      </ng-container>
    </app-dialog-frame>
  `,
})
export class SuggestedAddress {
  readonly provided = input.required<Address>();
  readonly suggested = input.required<RecommendedAddress>();

  protected readonly dialog = inject(DialogHandle);
  protected readonly say = inject(SAY);
  protected readonly providedLines = computed(() =>
    joined(', ', this.provided().address1, this.provided().address2),
  );
  /**
   * In a recommended address state holds the code and stateName the full name, so this reads like
   * Denver, CO, 80202.
   */
  protected readonly place = computed(() => {
    const { city, state, zipCode } = this.suggested();
    return joined(', ', city, state, zipCode);
  });
  /**
   * Of several warnings the last one is shown, in capitals. Without warnings this is undefined and
   * the template leaves the paragraph out.
   */
  protected readonly warning = computed(() =>
    this.suggested().warnings?.at(-1)?.warningMessage?.toUpperCase(),
  );
}
