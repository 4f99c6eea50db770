import { Component, computed, ElementRef, inject, input, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router, RouterLink } from '@angular/router';
import { NgbDropdownModule } from '@ng-bootstrap/ng-bootstrap/dropdown';
import { filter, map, startWith } from 'rxjs';
import { fittingIn } from '../ui/fitting';
import { Icon } from '../ui/icon/icon';

export interface PageTab {
  name: string;
  /** Below the page that shows the bar. */
  route: string;
}

/**
 * The tabs of a section in one line. What doesn't fit stands under "More"; on a phone all tabs stand
 * in one menu, named for the open one.
 *
 * ```html
 * <app-tab-bar label="Employee" [tabs]="tabs" />
 * ```
 */
@Component({
  selector: 'app-tab-bar',
  imports: [Icon, NgbDropdownModule, RouterLink],
  templateUrl: './tab-bar.html',
  styleUrl: './tab-bar.scss',
})
export class TabBar {
  readonly tabs = input.required<readonly PageTab[]>();
  /** Names the bar for screen readers. */
  readonly label = input.required<string>();

  private readonly line = viewChild.required<ElementRef<HTMLElement>>('line');
  protected readonly fitting = fittingIn(this.line, () => this.tabs());
  protected readonly more = computed(() => this.tabs().slice(this.fitting()));

  private readonly router = inject(Router);
  private readonly segments = toSignal(
    this.router.events.pipe(
      filter((event) => event instanceof NavigationEnd),
      startWith(null),
      map(() => this.router.url.split(/[/?#]/)),
    ),
    { requireSync: true },
  );
  protected readonly current = computed(() =>
    this.tabs().findLast(({ route }) => this.segments().includes(route)),
  );
  protected readonly isCurrentInMenu = computed(() => this.more().includes(this.current()!));
}
