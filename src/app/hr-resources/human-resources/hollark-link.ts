import { Component } from '@angular/core';
import { RouterLink } from '@angular/router';
import { granted } from '../../core/access/granted';

/** Leads to the page about all our products, for those who may open it. */
@Component({
  selector: 'app-hollark-link',
  imports: [RouterLink],
  template: `
    @if (isGranted()) {
      <a class="btn btn-outline-primary" routerLink="/client/hollark">DETAILS</a>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class HollarkLink {
  protected readonly isGranted = granted((access) => access.isRouteAccess('/client/hollark'));
}
