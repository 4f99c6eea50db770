/*
 * Shows an order before, at or after its completion and lets the user repeat, change or discard
 * it. The dialog keeps no order of its own: it works on the FormsOrder handed in as state, so a
 * draft set or emptied here changes for the page too. Repeat and change first pass through
 * mayReplace, which protects typed work; change and discard then close the dialog.
 */
import { Component, computed, inject, input } from '@angular/core';
import { ReplyBox } from '../../core/messages/reply-box';
import { Dialog } from '../../core/ui/dialog/dialog';
import { DialogFrame } from '../../core/ui/dialog/dialog-frame';
import { DialogHandle } from '../../core/ui/dialog/dialog-handle';
import { Unread } from '../../core/ui/unread';
import type { FormsOrder } from './forms-order';
import { isAddressed, orderedItems, type Draft } from './order';

/**
 * Title, button and expected answer in one: confirm gives back the text of the button, so a second
 * spelling would break the comparison.
 */
const discard = 'Discard Order';
const replace = 'Replace Order';

/** Where an order goes and what it holds, to be looked over before it is completed. */
@Component({
  selector: 'app-review-order',
  imports: [DialogFrame, ReplyBox, Unread],
  templateUrl: './review-order.html',
  styles: `
    .table {
      --bs-table-bg: transparent;
    }
  `,
})
export class ReviewOrder {
  /**
   * Imported as a type only, FormsOrder can't be an injection token here, so the opener has to
   * hand it in.
   */
  readonly state = input.required<FormsOrder>();

  private readonly dialogs = inject(Dialog);
  protected readonly dialog = inject(DialogHandle);

  protected readonly title = computed(() => {
    const review = this.state().review();
    if (review?.stage === 'earlier') return `Order ${review.order.order_id}`;
    // No review at all gets the same title as one that is still to be completed.
    return review?.stage === 'completed' ? 'Order Completed' : 'Review Your Order';
  });

  protected readonly orderedItems = orderedItems;
  protected readonly isAddressed = isAddressed;

  protected async repeat(draft: Draft): Promise<void> {
    if (await this.mayReplace()) this.state().save(draft);
  }

  protected async change(draft: Draft): Promise<void> {
    if (!(await this.mayReplace())) return;
    this.state().draft.set(draft);
    this.dialog.close();
  }

  /** An earlier order takes the place of what was typed. */
  private async mayReplace(): Promise<boolean> {
    // An untouched form has nothing to lose, so the user isn't asked.
    if (!this.state().form().dirty()) return true;
    const answer = await this.dialogs.confirm({
      title: replace,
      message: 'This order will replace the one that you have begun.',
      buttons: [replace, 'Keep Order'],
    });
    // Anything but the text of the replace button counts as a refusal.
    return answer === replace;
  }

  protected async discard(): Promise<void> {
    const answer = await this.dialogs.confirm({
      title: discard,
      message: 'The order will not be sent, and the form will be emptied.',
      buttons: [discard, 'Keep Order'],
    });
    if (answer !== discard) return;
    this.state().empty();
    this.dialog.close();
  }
}
