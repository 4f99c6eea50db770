import { NgComponentOutlet } from '@angular/common';
import { Component, computed, inject, type Type } from '@angular/core';
import {
  ActivatedRoute,
  Router,
  RouterOutlet,
  type ActivatedRouteSnapshot,
  type Route,
  type Routes,
} from '@angular/router';
import { MenuAccess } from '../../core/access/menu-access';
import { I18 } from '../../core/i18n/i18';
import { IS_TAB_PAGE, PageHeading } from '../../core/page/page-heading';
import { TabBar } from '../../core/page/tab-bar';

type Caption = (i18: I18) => string;

interface SectionTab {
  route: string;
  caption: Caption;
  /** Each of them opens the tab. */
  menuSubName: string | readonly string[];
  page: Omit<Route, 'path'>;
  /** Asked beside the right to the tab. */
  isFor?: () => boolean;
}

interface SectionDefinition {
  /** Below `/employee`. */
  route: string;
  heading: Caption;
  tabs: readonly SectionTab[];
  /** Stands beside the heading. */
  buttons?: Type<unknown>;
}

/**
 * A section of the employee portal: its heading, a bar of the tabs that the employee may open, and the
 * page of the open one. An address without such a tab leads to the first.
 *
 *     export default sectionRoutes({
 *       route: 'compensation',
 *       heading: (i18) => i18.comp_compensation().title,
 *       tabs: [
 *         {
 *           route: 'payStubs',
 *           caption: (i18) => i18.comp_compensation().SubNavMenu.txt_pay_stubs,
 *           menuSubName: 'PAYSTUBSSUB',
 *           page: { component: PayStubs },
 *         },
 *         …
 *       ],
 *     });
 *
 * The right to the section's address opens all of it: name it in `sections` of `core/access/menu-access`.
 */
export function sectionRoutes(section: SectionDefinition): Routes {
  const isOffered = ({ routeConfig }: ActivatedRouteSnapshot, { url }: { url: string }) => {
    const tabs = offeredTabs(section);
    const hasPage = routeConfig?.path !== '**';
    return (
      !tabs.length ||
      (hasPage && tabs.some(({ route }) => url.split(/[/?#]/).includes(route))) ||
      inject(Router).parseUrl(`/employee/${section.route}/${tabs[0].route}`)
    );
  };
  return [
    {
      path: '',
      component: Section,
      data: { section },
      canActivateChild: [isOffered],
      children: [
        ...section.tabs.map(({ route, page }) => ({
          ...page,
          path: route,
          providers: [{ provide: IS_TAB_PAGE, useValue: true }],
        })),
        { path: '**', children: [] },
      ],
    },
  ];
}

function offeredTabs({ tabs }: SectionDefinition): SectionTab[] {
  const menuAccess = inject(MenuAccess);
  return tabs.filter(
    ({ menuSubName, isFor }) =>
      [menuSubName].flat().some((code) => menuAccess.isAllowAccessESWSecondary(code)) &&
      (isFor?.() ?? true),
  );
}

@Component({
  selector: 'app-section',
  imports: [NgComponentOutlet, PageHeading, RouterOutlet, TabBar],
  template: `
    <app-page-heading [text]="heading()">
      @if (section.buttons; as buttons) {
        <ng-container *ngComponentOutlet="buttons" />
      }
    </app-page-heading>
    @if (tabs().length) {
      <app-tab-bar [label]="heading()" [tabs]="tabs()" />
      <router-outlet />
    } @else {
      <p class="text-body-secondary">{{ i18.comp_common().txt_none_for_you }}</p>
    }
  `,
})
export class Section {
  protected readonly i18 = inject(I18);
  protected readonly section = inject(ActivatedRoute).snapshot.data['section'] as SectionDefinition;
  private readonly offered = offeredTabs(this.section);

  protected readonly heading = computed(() => this.section.heading(this.i18));
  protected readonly tabs = computed(() =>
    this.offered.map(({ route, caption }) => ({ route, name: caption(this.i18) })),
  );
}
