/*
 * Lays out a heading, a text and a list of features in a card, and passes whatever stands between
 * its tags on to the card's button slot. The ngProjectAs wrapper does that, so callers need not
 * mark their buttons with cardButton themselves.
 */
import { Component, input } from '@angular/core';
import { Card } from '../../core/ui/card/card';

/** What a service does for the company, with the buttons that lead to it. */
@Component({
  selector: 'app-service-card',
  imports: [Card],
  template: `
    <app-card [heading]="heading()">
      <p>{{ text() }}</p>
      <ul class="mb-0">
        @for (feature of features(); track feature) {
          <li>{{ feature }}</li>
        }
      </ul>
      <ng-container ngProjectAs="[cardButton]"><ng-content /></ng-container>
    </app-card>
  `,
  styles: `
    :host,
    app-card {
      display: block;
      height: 100%;
    }
  `,
})
export class ServiceCard {
  readonly heading = input.required<string>();
  readonly text = input.required<string>();
  /**
   * Each text is its own key in the loop, so the texts of one card should differ.
   */
  readonly features = input.required<readonly string[]>();
}
