import { Component, input } from '@angular/core';
import { RouterLink, RouterLinkActive, type UrlTree } from '@angular/router';

export interface AreaPage {
  name: string;
  url: string | UrlTree;
}

/**
 * The top of an area whose pages have headings of their own: its name, its pages, and at the end what
 * can be opened from all of them.
 *
 * ```html
 * <app-area-bar name="Payroll" [pages]="pages">
 *   <button type="button" class="btn btn-sm btn-outline-primary" (click)="open()">Calendar</button>
 * </app-area-bar>
 * ```
 */
@Component({
  selector: 'app-area-bar',
  imports: [RouterLink, RouterLinkActive],
  template: `
    <span class="name">{{ name() }}</span>
    <nav class="nav nav-underline" [attr.aria-label]="name()">
      @for (page of pages(); track page.name) {
        <a
          class="nav-link"
          [routerLink]="page.url"
          routerLinkActive="active"
          [routerLinkActiveOptions]="subset"
          ariaCurrentWhenActive="page"
          >{{ page.name }}</a
        >
      }
    </nav>
    <ng-content />
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: 0.5rem 1.5rem;
      margin-bottom: 0.75rem;
    }

    .name {
      display: var(--area-name, inline);
      font-size: 1.125rem;
      font-weight: 600;
    }

    /* The pages may arrive a moment later. */
    .nav {
      flex-grow: 1;
      min-height: 2.4375rem;
    }

    @media (max-width: 767.98px) {
      .name {
        flex-grow: 1;
      }

      .nav {
        --bs-nav-underline-gap: 0.75rem;
        --bs-nav-link-font-size: 0.875rem;

        order: 1;
        flex-basis: 100%;
      }
    }
  `,
})
export class AreaBar {
  readonly name = input.required<string>();
  readonly pages = input.required<readonly AreaPage[]>();

  /** A page stays marked on what opens from it. */
  protected readonly subset = {
    paths: 'subset',
    queryParams: 'ignored',
    matrixParams: 'ignored',
    fragment: 'ignored',
  } as const;
}
