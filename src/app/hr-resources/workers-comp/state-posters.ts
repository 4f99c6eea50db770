/*
 * A card that leads to the labor posters through the address in the settings. Whoever places it
 * may give it another heading or hide the icon.
 */
import { Component, input } from '@angular/core';
import { settings } from '../../core/settings';
import { Icon } from '../../core/ui/icon/icon';
import { WebLink } from '../../core/ui/text/web-link';

/** Leads to the posters that every employer has to show. */
@Component({
  selector: 'app-workers-comp-posters',
  imports: [Icon, WebLink],
  template: `
    <section class="card card-body" aria-labelledby="state-posters">
      @if (showIcon()) {
        <app-icon class="display-6 text-primary" name="megaphone" />
      }
      <h2 id="state-posters">{{ title() || "Workers' Compensation State Posters" }}</h2>
      <p>
        Telvaro has the state-specific resources you need with on-demand access to view required
        local, state, and federal labor posters.
      </p>
      <div class="buttons">
        <a id="wc-widget-details-btn" class="btn btn-outline-primary" [appWebLink]="flyer"
          >Details</a
        >
      </div>
    </section>
  `,
})
export class StatePosters {
  /**
   * An empty text counts as no title: the template falls back with ||, so the heading that labels
   * the section still has its standard words.
   */
  readonly title = input('');
  readonly showIcon = input(true);

  protected readonly flyer = settings.posterFlyerUrl;
}
