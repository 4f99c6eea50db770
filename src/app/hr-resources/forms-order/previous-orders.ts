/*
 * Shows a table of orders in a dialog, one row with number and date for each, or a short notice
 * when the list is empty. A click on an order number closes the dialog with that whole item as its
 * result, which the opener awaits. Nothing is loaded or changed here.
 */
import { Component, inject, input } from '@angular/core';
import { NothingHere } from '../../core/ui/card/nothing-here';
import { DialogFrame } from '../../core/ui/dialog/dialog-frame';
import { DialogHandle } from '../../core/ui/dialog/dialog-handle';
import type { PreviousItem } from './hr-reorder-form-service';

/** Closes with the order that the user wants to see. */
@Component({
  selector: 'app-previous-orders',
  imports: [DialogFrame, NothingHere],
  template: `
    <app-dialog-frame title="Order History">
      @if (orders().length) {
        <table class="table">
          <thead>
            <tr>
              <th scope="col">Order Id</th>
              <th scope="col">Order Date</th>
            </tr>
          </thead>
          <tbody>
            @for (order of orders(); track order.order_id) {
              <tr>
                <td>
                  <button type="button" class="btn btn-link p-0" (click)="dialog.close(order)">
                    {{ order.order_id }}
                  </button>
                </td>
                <td>{{ order.datestamp }}</td>
              </tr>
            }
          </tbody>
        </table>
      } @else {
        <app-nothing-here text="You have not ordered any forms yet." />
      }
    </app-dialog-frame>
  `,
  styles: `
    .table {
      --bs-table-bg: transparent;
    }
  `,
})
export class PreviousOrders {
  /**
   * Rows are tracked by order_id, so the list should hold each order once; previousOrders in
   * order.ts sees to that.
   */
  readonly orders = input.required<readonly PreviousItem[]>();

  protected readonly dialog = inject<DialogHandle<PreviousItem>>(DialogHandle);
}
