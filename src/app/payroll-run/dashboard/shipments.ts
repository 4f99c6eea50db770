/*
 * Shows the shipments it is given as a table, in the order they come; choosing and sorting them is
 * left to the caller. The icon depends on the raw status code, while the text beside it is a
 * readable form of the same code.
 */
import { Component, input } from '@angular/core';
import { settings } from '../../core/settings';
import { Icon } from '../../core/ui/icon/icon';
import { joined } from '../../core/ui/text/texts';
import { WebLink } from '../../core/ui/text/web-link';
import type { Shipment } from './track-package';

/** Parcels with the client's checks, and where they are. */
@Component({
  selector: 'app-track-package-data-grid',
  imports: [Icon, WebLink],
  template: `
    <table class="table mb-0">
      <thead>
        <tr>
          <th scope="col" class="w-50">TRACKING ID / ADDRESS</th>
          <th scope="col">VENDOR</th>
          <th scope="col">STATUS</th>
        </tr>
      </thead>
      <tbody>
        @for (shipment of trackingData(); track shipment.trackingId) {
          @let isDelivered = shipment.shipmentStatus === 'DELIVERED_SCAN';
          <tr>
            <td>
              <a [appWebLink]="addressOf(shipment)">{{ shipment.trackingId }}</a>
              <div class="small text-secondary">
                {{ shipment.address.addressLine }}<br />
                {{ placeOf(shipment) }}
              </div>
            </td>
            <td>{{ shipment.vendor }}</td>
            <td>
              <app-icon
                [class.text-success]="isDelivered"
                [name]="isDelivered ? 'check-circle-fill' : 'truck'"
              />
              {{ getUpdatedShipmentStatus(shipment) }}
              <div class="small text-secondary">{{ shipment.estimatedDelivery }}</div>
            </td>
          </tr>
        }
      </tbody>
    </table>
  `,
})
export class Shipments {
  readonly trackingData = input.required<readonly Shipment[]>();

  /**
   * Turns "DELIVERED_SCAN" into "DELIVERED": without "SCAN" it is "DELIVERED_", the underscore
   * becomes a space, and the trim removes it. Underscores between words remain as spaces.
   */
  protected getUpdatedShipmentStatus({ shipmentStatus }: Shipment): string {
    return shipmentStatus.replaceAll('SCAN', '').replaceAll('_', ' ').trim();
  }

  /**
   * State and zip code are joined by a space first and then set after the city with a comma, as in
   * "Reno, NV 89501". Any of the three may be absent from the address.
   */
  protected placeOf({ address: { city, state, zipCode } }: Shipment): string {
    return joined(', ', city, joined(' ', state, zipCode));
  }

  /**
   * The id is encoded so that a character such as "&" or "#" in it can't end the parameter early.
   */
  protected addressOf({ trackingId }: Shipment): string {
    return `${settings.parcelTrackingUrl}?tracknumbers=${encodeURIComponent(trackingId)}&cntry_code=us`;
  }
}
