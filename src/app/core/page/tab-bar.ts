import { Component, computed, ElementRef, inject, input, model, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router, RouterLink } from '@angular/router';
import { NgbDropdownModule } from '@ng-bootstrap/ng-bootstrap/dropdown';
import { filter, map, startWith } from 'rxjs';
import { fittingIn } from '../ui/fitting';
import { IncompleteMark } from '../ui/steps/incomplete-mark';
import { SAY } from '../ui/words';

export interface PageTab {
  name: string;
  /** Below the page that shows the bar; where there are no routes, what tells the tabs apart. */
  route: string;
  /** Marks the link to it with a red dot. */
  isIncomplete?: boolean;
}

/**
 * The tabs of a section in one line. What doesn't fit stands under "More"; on a phone all tabs stand
 * in one menu, named for the open one.
 *
 * ```html
 * <app-tab-bar label="Employee" [tabs]="tabs" />
 * ```
 *
 * In a dialog, which has no routes, they choose: `<app-tab-bar … [(selected)]="tab" />`.
 */
@Component({
  selector: 'app-tab-bar',
  imports: [IncompleteMark, NgbDropdownModule, RouterLink],
  templateUrl: './tab-bar.html',
  styleUrl: './tab-bar.scss',
})
export class TabBar {
  readonly tabs = input.required<readonly PageTab[]>();
  /** Names the bar for screen readers. */
  readonly label = input.required<string>();
  /** The `route` of the open tab, for tabs that lead nowhere. */
  readonly selected = model<string>();

  private readonly line = viewChild.required<ElementRef<HTMLElement>>('line');
  protected readonly fitting = fittingIn(this.line, () => this.tabs());
  private readonly more = computed(() => this.tabs().slice(this.fitting()));

  private readonly router = inject(Router);
  private readonly say = inject(SAY);
  private readonly segments = toSignal(
    this.router.events.pipe(
      filter((event) => event instanceof NavigationEnd),
      startWith(null),
      map(() => this.router.url.split(/[/?#]/)),
    ),
    { requireSync: true },
  );
  protected readonly current = computed(() => {
    const selected = this.selected();
    const open = selected ? [selected] : this.segments();
    return this.tabs().findLast(({ route }) => open.includes(route));
  });

  /** The one for phones, and the one for what doesn't fit. */
  protected readonly menus = computed(() => {
    const [tabs, more, current] = [this.tabs(), this.more(), this.current()];
    const all = { name: 'Resources', ...current, kind: 'all', tabs, isCurrent: false };
    const rest = {
      kind: 'more',
      name: this.say('More'),
      tabs: more,
      isCurrent: more.includes(current!),
      isIncomplete: more.some((tab) => tab.isIncomplete),
    };
    return more.length ? [all, rest] : [all];
  });
}
