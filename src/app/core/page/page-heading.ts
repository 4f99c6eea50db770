import { Component, inject, InjectionToken, input, output } from '@angular/core';
import { Router, RouterLink, type Routes } from '@angular/router';
import { WORDS } from '../ui/words';
import { pageTitle } from './page-title';

/** The page is a tab of another: its heading stands below that of the section. */
export const IS_TAB_PAGE = new InjectionToken<boolean>('page of a tab');

/** The same pages with headings that stand below that of their section. */
export function tabPages(pages: Routes): Routes {
  return pages.map((page) =>
    page.redirectTo ? page : { ...page, providers: [{ provide: IS_TAB_PAGE, useValue: true }] },
  );
}

/**
 * The top of every page: where it belongs, its name, a note beside the name, and at the end what can be
 * done with the whole page. It names the browser's tab too, for which a page about a person needs a
 * `name` without theirs: the browser's history outlives the sign-out.
 *
 * ```html
 * <app-page-heading text="Divisions" [parent]="{ name: 'Setup', url: '/client/setup' }">
 *   <button type="button" class="btn btn-primary" (click)="add()">Add Division</button>
 * </app-page-heading>
 * ```
 */
@Component({
  selector: 'app-page-heading',
  imports: [RouterLink],
  template: `
    @if (parent(); as parent) {
      <nav [attr.aria-label]="words?.().txt_trail">
        <ol class="breadcrumb">
          @if (parent.parent; as above) {
            <li class="breadcrumb-item">
              <a [routerLink]="router.parseUrl(above.url)">{{ above.name }}</a>
            </li>
          }
          <li class="breadcrumb-item">
            @if (parent.url) {
              <a [routerLink]="router.parseUrl(parent.url)">{{ parent.name }}</a>
            } @else {
              <button type="button" class="btn btn-link" (click)="back.emit()">
                {{ parent.name }}
              </button>
            }
          </li>
          <li class="breadcrumb-item active" aria-current="page">{{ text() }}</li>
        </ol>
      </nav>
    }
    <div class="line">
      <div class="title">
        @if (isTabPage) {
          <h2>{{ text() }}</h2>
        } @else {
          <h1>{{ text() }}</h1>
        }
        @if (note()) {
          <p>{{ note() }}</p>
        }
      </div>
      <div class="actions"><ng-content /></div>
    </div>
  `,
  styleUrl: './page-heading.scss',
})
export class PageHeading {
  protected readonly isTabPage = inject(IS_TAB_PAGE, { optional: true });
  protected readonly words = inject(WORDS, { optional: true });
  /** An address may have a query. */
  protected readonly router = inject(Router);

  readonly text = input.required<string>();
  readonly name = input('');
  readonly note = input('');
  /** Without an address, the page is told to go `back`. */
  readonly parent = input<{
    name: string;
    url?: string;
    parent?: { name: string; url: string };
  }>();
  readonly back = output();

  constructor() {
    pageTitle(() => this.name() || this.text(), this.text);
  }
}
