/*
 * Lays a dark, half-transparent layer over the window, with a loader and an optional heading on a
 * card in the middle. It has no switch of its own: it shows for as long as it exists. It stays
 * invisible for 0.25 s and then fades in within 0.15 s, but it takes clicks from the start.
 */
import { Component, input } from '@angular/core';
import { TelvaroLoader } from '../../core/messages/telvaro-loader';

/** Covers the window, dialogs included, while a request runs. Create it only for that time. */
@Component({
  selector: 'app-loading-popup',
  imports: [TelvaroLoader],
  template: `
    <div class="popup card shadow">
      @if (heading(); as heading) {
        <p class="h3 text-center m-0">{{ heading }}</p>
      }
      <app-telvaro-loader [isLoading]="true" />
    </div>
  `,
  styles: `
    :host {
      position: fixed;
      inset: 0;
      z-index: 2000;
      display: grid;
      place-items: center;
      background: rgb(0 0 0 / 35%);
      /* A quick reply passes without a flash. */
      animation: appear 0.15s 0.25s backwards;
    }
    @keyframes appear {
      from {
        opacity: 0;
      }
    }
    .popup {
      box-sizing: border-box;
      width: min(350px, 92vw);
      height: 202px;
      padding: 1.5rem;
      justify-content: center;
      overflow: hidden;
    }
    /* The loader brings the room that a region of a screen needs. */
    app-telvaro-loader {
      margin: -4.5rem 0;
    }
  `,
})
export class LoadingPopup {
  /**
   * Shown as given, not translated here; when empty, its paragraph is left out.
   */
  readonly heading = input('');
}
