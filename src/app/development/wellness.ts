/*
 * Draws the wellness card once for each of two fixed items, side by side from the medium width on.
 * All data is written here, so no back office is needed.
 */
import { Component } from '@angular/core';
import {
  WellnessItem,
  WellnessPlansCard,
} from '../benefits/wellness-plans-card/wellness-plans-card';

@Component({
  selector: 'app-wellness',
  imports: [WellnessPlansCard],
  template: `
    <h1>Wellness plans card</h1>
    <div class="row row-cols-1 row-cols-md-2 g-3 my-2" style="max-width: 50rem">
      @for (item of items; track item) {
        <div class="col"><app-benefits-wellness-plans-card [benefitItem]="item" /></div>
      }
    </div>
  `,
})
export class Wellness {
  /**
   * The first item has markup in its message and two further entries, one without an address. The
   * second leaves out `additionalInfoData`, so the card is seen with and without its optional
   * parts.
   */
  protected readonly items: WellnessItem[] = [
    {
      data: [
        {
          tileType: 'HealthAdvocate',
          tileMessage: 'Someone who knows the way helps you find <b>care</b> and settle bills.',
          link: 'https://wellness.example/advocate',
        },
      ],
      additionalInfoData: [
        { urlDisplayName: 'How it works', url: 'https://wellness.example/how' },
        { urlDisplayName: 'Call at any time' },
      ],
    },
    {
      data: [
        {
          tileType: 'Telemedicine',
          tileMessage: 'See a doctor by phone or video.',
          link: 'https://wellness.example/doctor',
        },
      ],
    },
  ];
}
