import { computed, inject, Injectable, signal } from '@angular/core';
import { form, required } from '@angular/forms/signals';
import type { Observable } from 'rxjs';
import { listIn } from '../../core/back-office/fate';
import { replyTo } from '../../core/back-office/reply';
import { offersLook, saver } from '../../core/back-office/save';
import { inTime } from '../../core/back-office/sending';
import { Sequences } from '../../core/back-office/sequences';
import { AuthService } from '../../core/session/auth-service';
import { Dialog } from '../../core/ui/dialog/dialog';
import { Entries } from '../../core/ui/field/entries';
import { HrReorderFormService, type HrOrder, type PreviousItem } from './hr-reorder-form-service';
import {
  addressFields,
  asOnFile,
  emptyDraft,
  faultsOf,
  orderedItems,
  orderOf,
  previousOrders,
  repeated,
  type Draft,
} from './order';
import { ReviewOrder } from './review-order';

/** What the user looks over: an earlier order, one that waits to be completed, or that it is done. */
export type Review =
  | { stage: 'earlier'; draft: Draft; order: PreviousItem }
  | { stage: 'new'; draft: Draft; order: HrOrder }
  | { stage: 'completed' };

/** The order that the page fills in and the review completes. Only a completed or discarded one is emptied. */
@Injectable()
export class FormsOrder {
  private readonly clientId = inject(AuthService).getClientID() ?? '';
  private readonly dialog = inject(Dialog);
  private readonly entries = inject(Entries);
  private readonly sequences = inject(Sequences);
  private readonly service = inject(HrReorderFormService);

  private readonly reply = replyTo(
    () => this.clientId,
    (clientId) => this.service.getHrReOrderForms(clientId),
  );
  /** What was read stays when it can't be read again. */
  readonly lists = { data: this.reply.known, message: this.reply.message };

  readonly draft = this.reply.draft((lists) => emptyDraft(lists?.formOptions));
  readonly form = form(this.draft, ({ shipping }) => {
    for (const { name } of addressFields) required(shipping[name]);
  });
  /** Also sends from the review, behind which the page may hold an entry that can't be read. */
  readonly saving = saver(() => this.reply.reload(), { isTyped: false });
  /** Nothing is typed while an order is made of the form. */
  readonly isBusy = computed(() => this.saving.isSaving() || this.reply.isLoading());
  readonly message = computed(() => offersLook(this.saving.message(), (look) => this.finish(look)));

  /** Set while the review is open. */
  readonly review = signal<Review | undefined>(undefined);
  readonly isReviewing = computed(() => !!this.review());

  async prepare(): Promise<void> {
    if (this.entries.leadToUnreadable()) return;
    const faults = faultsOf(this.draft().items);
    if (faults.length) await this.dialog.notice(faults.join('\n'));
    else await this.save(this.draft());
  }

  /** Shows an earlier order. The page keeps what was typed until the user takes it over. */
  lookAt(order: PreviousItem): void {
    const draft = repeated(order, this.reply.known() ?? {}, this.draft().shipping);
    this.show({ stage: 'earlier', draft, order });
  }

  /** Keeps the order, which is then looked over. */
  async save(draft: Draft): Promise<void> {
    if (!orderedItems(draft.items).length) {
      await this.dialog.notice('Please select an item.');
      return;
    }
    let { shipping } = draft;
    let order!: HrOrder;
    const saved = await this.saving.send(async () => {
      const before = this.reply.known()?.savedAddresses;
      await inTime(this.reply.reload());
      shipping = asOnFile(shipping, before, this.reply.known()?.savedAddresses);
      order = orderOf({ ...draft, shipping }, this.clientId, Date.now());
      return this.service.saveHrReOrderForms(order);
    });
    if (!saved) return;
    const addressId = order.shippingAddress.id ?? saved.data.shippingAddressId ?? null;
    const isOwnAddress = shipping.isOwnAddress || addressId !== shipping.addressId;
    const kept = { ...draft, shipping: { ...shipping, addressId, isOwnAddress } };
    const shippingAddress = { ...order.shippingAddress, id: addressId };
    this.draft.set(kept);
    this.show({ stage: 'new', draft: kept, order: { ...order, shippingAddress } });
  }

  /** After a refusal, the same order is sent again. */
  complete(order: HrOrder): Promise<void> {
    const change = this.sequences.proven(this.service.saveHrReOrderForms(order), {
      entries: async (answered) => {
        const reading = answered(this.service.getHrReOrderForms(this.clientId));
        const items = await listIn(reading, 'previousOrders');
        return items && previousOrders(items);
      },
      key: ({ order_id }) => order_id,
      isIt: ({ order_id }) => order_id === order.id,
      texts: {
        done: '',
        'not done': 'We have not received your order. Please complete it again.',
      },
    });
    return this.finish(change);
  }

  private async finish(change: Observable<object>): Promise<void> {
    if (!(await this.saving.send(change))) return;
    this.show({ stage: 'completed' });
    await this.empty();
  }

  /** The order may have brought an address, or corrected it: the lists are read again. */
  async empty(): Promise<void> {
    this.form().reset(emptyDraft(this.reply.known()?.formOptions));
    await this.reply.reload();
  }

  /** An answer may come after the user has closed the review: it opens again. */
  private async show(review: Review): Promise<void> {
    const isOpen = this.isReviewing();
    this.review.set(review);
    if (isOpen) return;
    await this.dialog.open(ReviewOrder, { size: 'xl', inputs: { state: this } }).closed;
    this.review.set(undefined);
    this.saving.clearMessage();
  }
}
