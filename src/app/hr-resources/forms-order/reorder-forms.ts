/*
 * Lets the user fill in a draft, copy a saved address into it, look up an earlier order and list
 * all forms on offer. The state lives in a FormsOrder that the component provides itself, so each
 * instance of the page has its own. The methods here replace parts of its draft signal with new
 * objects built by the functions of order.ts, or hand a chosen order to lookAt.
 */
import { Component, computed, inject } from '@angular/core';
import { FormField } from '@angular/forms/signals';
import { ReplyBox } from '../../core/messages/reply-box';
import { TelvaroLoader } from '../../core/messages/telvaro-loader';
import { PageHeading } from '../../core/page/page-heading';
import { settings } from '../../core/settings';
import { Dialog } from '../../core/ui/dialog/dialog';
import { NumberField } from '../../core/ui/field/number-field';
import { TextField } from '../../core/ui/field/text-field';
import { joined } from '../../core/ui/text/texts';
import { WebLink } from '../../core/ui/text/web-link';
import { askBeforeLeaving } from '../../core/unsaved-work/unsaved-work';
import { FormsOrder } from './forms-order';
import type { FormOption, PreviousItem, SavedAddress } from './hr-reorder-form-service';
import { addressFields, previousOrders, shippedTo, withAllForms } from './order';
import { PreviousOrders } from './previous-orders';

/** Orders printed forms, which are sent to an address of the company. */
@Component({
  selector: 'app-hr-reorder-forms',
  imports: [FormField, NumberField, PageHeading, ReplyBox, TelvaroLoader, TextField, WebLink],
  providers: [FormsOrder],
  templateUrl: './reorder-forms.html',
  styleUrl: './reorder-forms.scss',
})
export class ReorderForms {
  private readonly dialog = inject(Dialog);
  protected readonly order = inject(FormsOrder);

  protected readonly addressFields = addressFields;
  protected readonly disabilityRulesUrl = `${settings.laborDepartmentUrl}/ofccp/regs/compliance/section503.htm`;
  protected readonly canContinue = computed(
    () => this.order.form().valid() && !this.order.isBusy(),
  );

  constructor() {
    // Passed as a function, because at construction the form is still untouched and its value then
    // would say nothing.
    askBeforeLeaving(() => this.order.form().dirty());
  }

  protected addressText({ city, state, zip, ...address }: SavedAddress): string {
    // The inner call ties state and zip with a space, the outer one puts the city before them:
    // Austin, TX and 78701 become "Austin, TX 78701".
    const town = joined(', ', city, joined(' ', state, zip));
    const { contact_name, company_name, delivery_address, phone } = address;
    return joined('\n', contact_name, company_name, delivery_address, town, phone);
  }

  protected populateSavedAddressToForm(address: SavedAddress): void {
    // The old shipping goes in as well, since shippedTo keeps its otherDetails and overwrites the
    // rest.
    this.order.draft.update((draft) => ({
      ...draft,
      shipping: shippedTo(address, draft.shipping),
    }));
  }

  protected async openPreviousOrders(items: readonly PreviousItem[] | undefined): Promise<void> {
    // The rows are items, not orders, so they are cut down to one per completed order: rows of
    // orders 7, 7 and 8 give 7 and 8. An undefined list becomes an empty one.
    const inputs = { orders: previousOrders(items) };
    const order = await this.dialog.open<PreviousItem>(PreviousOrders, { size: 'xl', inputs })
      .result;
    if (order) this.order.lookAt(order);
  }

  protected showAllForms(options: readonly FormOption[]): void {
    // Items already in the draft keep their place, state and quantity; a second call adds nothing,
    // since their ids are found.
    this.order.draft.update((draft) => ({ ...draft, items: withAllForms(draft.items, options) }));
  }
}
