/*
 * Asks for the shipments of the current client, sorts them newest first and shows the first two.
 * With more than two, a button opens a dialog over the full list. Both tables read the same
 * `shipments` signal, so the dialog needs no request of its own.
 */
import { Component, computed, inject, type TemplateRef } from '@angular/core';
import { allFilled, type Sparse } from '../../core/back-office/filled';
import { replyTo } from '../../core/back-office/reply';
import { Loaded } from '../../core/messages/loaded';
import { AuthService } from '../../core/session/auth-service';
import { NothingHere } from '../../core/ui/card/nothing-here';
import { Dialog, DialogFrame, type DialogHandle } from '../../core/ui/dialog/dialog';
import { PayrollAnalyticsService } from '../../reporting/data/payroll-analytics-service';
import { Shipments } from './shipments';

/**
 * The shape the rest of the card relies on; the address is the part whose fields may each be
 * missing.
 */
export interface Shipment {
  trackingId: string;
  address: Sparse<{ addressLine: string; city: string; state: string; zipCode: string }>;
  vendor: string;
  /** What the carrier scanned last, such as "DELIVERED_SCAN". */
  shipmentStatus: string;
  estimatedDelivery: string;
  orderDate: string;
}

/**
 * Stands in for what a record lacks. The empty address lets the table read `address.city` without
 * a check, and the blank order date sorts the record last.
 */
const noShipment: Shipment = {
  trackingId: '',
  address: {},
  vendor: '',
  shipmentStatus: '',
  estimatedDelivery: '',
  orderDate: '',
};

/** The two latest shipments, and the way to all of them. */
@Component({
  selector: 'app-track-package',
  imports: [DialogFrame, Loaded, NothingHere, Shipments],
  template: `
    <ng-container *appLoaded="reply">
      @if (shipments().length) {
        <app-track-package-data-grid [trackingData]="shipments().slice(0, 2)" />
      } @else {
        <app-nothing-here icon="truck" text="There are no shipments." />
      }
      @if (shipments().length > 2) {
        <button type="button" class="btn btn-sm btn-outline-primary mt-3" (click)="open(all)">
          See All Shipments
        </button>
      }
    </ng-container>
    <ng-template #all let-dialog>
      <app-dialog-frame title="Shipments">
        <app-track-package-data-grid [trackingData]="shipments()" />
      </app-dialog-frame>
    </ng-template>
  `,
})
export class TrackPackage {
  private readonly authService = inject(AuthService);
  private readonly dialog = inject(Dialog);
  private readonly payrollAnalyticsService = inject(PayrollAnalyticsService);

  /**
   * The type wraps the content in `d`, but `data()` already gives what is inside it, so `content`
   * is read directly below.
   */
  protected readonly reply = replyTo(
    () => this.authService.getClientID() ?? undefined,
    (clientId) =>
      this.payrollAnalyticsService.getConciseShippingData<{ d: { content: Shipment[] } }>(
        { dataIn: { clientId } },
        'clientGetConciseShipments',
      ),
  );
  /**
   * `toSorted` returns a new array and leaves the reply as it is. Subtracting a from b puts the
   * later date first, which the slice of two in the template depends on.
   */
  protected readonly shipments = computed(() =>
    allFilled(this.reply.data()?.content, noShipment).toSorted(
      (a, b) => orderTime(b) - orderTime(a),
    ),
  );

  /**
   * The template is passed in from the click, because it is declared in this component's own view.
   */
  protected open(all: TemplateRef<{ $implicit: DialogHandle }>): void {
    this.dialog.open(all, { size: 'lg' });
  }
}

/** Without a date, a shipment comes last. */
function orderTime({ orderDate }: Shipment): number {
  // `Date.parse` gives NaN for a blank or unreadable date. As 0 it compares properly with the
  // others; NaN would make the record count as equal to every other one and leave the order
  // unreliable.
  return Date.parse(orderDate) || 0;
}
