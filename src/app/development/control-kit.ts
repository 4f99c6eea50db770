/*
 * Draws a row of links from controlPages and shows the chosen page in the outlet below. The links
 * are relative to the route of this frame, so they work as long as those pages stay its child
 * routes.
 */
import { Component } from '@angular/core';
import { RouterLink, RouterLinkActive, RouterOutlet } from '@angular/router';
import { controlPages } from './development.routes.dev';

/** The frame of the control kit's sample pages. */
@Component({
  selector: 'app-control-kit',
  imports: [RouterLink, RouterLinkActive, RouterOutlet],
  template: `
    <div class="container-fluid py-3">
      <nav class="nav nav-underline mb-4" aria-label="Controls">
        @for (page of pages; track page.path) {
          <a class="nav-link" [routerLink]="page.path" routerLinkActive="active">{{
            page.title
          }}</a>
        }
      </nav>
      <main><router-outlet /></main>
    </div>
  `,
})
export class ControlKit {
  protected readonly pages = controlPages;
}
