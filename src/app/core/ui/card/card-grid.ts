/*
 * Shows the dashboard cards that the user may see, in one or two columns, and swaps them for the
 * ordering view while `isInWidgetReorderMode` is true. Widgets pass through `shown`, which applies
 * rights and the saved order, and then `columns`, which deals them out by window width. The
 * arrange button turns the mode on, and the ordering view's `finished` event turns it off through
 * `endOrdering`.
 */
import {
  afterNextRender,
  Component,
  computed,
  ElementRef,
  inject,
  Injector,
  input,
  model,
  viewChild,
} from '@angular/core';
import { AuthService } from '../../session/auth-service';
import { SvSessionService } from '../../session/sv-session-service';
import type { WidgetPreferences } from '../../session/sign-in-profile';
import { KeepsRoom } from '../../page/keeps-room';
import { windowMatches } from '../../page/window-matches';
import { Icon } from '../icon/icon';
import { WORDS } from '../words';
import { inColumns } from './card-columns';
import { CardOrder } from './card-order';
import { DashboardCard, type DashboardWidget } from './dashboard-card';

/**
 * A dashboard's cards in the order that the user saved, and the way to change it. What else belongs to
 * the grid is its content: give it the class `col`.
 */
@Component({
  selector: 'app-card-grid',
  imports: [CardOrder, DashboardCard, Icon, KeepsRoom],
  template: `
    @if (isInWidgetReorderMode()) {
      @defer (on immediate) {
        <app-card-order
          [shown]="shown()"
          [widgets]="widgets()"
          [savedAs]="savedAs()"
          (finished)="endOrdering()"
        />
      }
    } @else {
      @if (canReorder && shown().length > 1) {
        <div class="d-none d-lg-flex justify-content-end mb-2">
          <button
            #arrange
            type="button"
            class="btn btn-sm btn-link"
            (click)="isInWidgetReorderMode.set(true)"
          >
            <app-icon name="arrows-move" /> {{ words().txt_arrange }}
          </button>
        </div>
      }
      <div class="row row-cols-1 row-cols-md-2 g-3">
        @for (column of columns(); track $index) {
          <div class="col d-flex flex-column gap-3">
            @for (widget of column; track widget.ref) {
              <app-dashboard-card [widget]="widget" [appKeepsRoom]="widget.ref" />
            }
          </div>
        }
        <ng-content />
      </div>
    }
  `,
})
export class CardGrid {
  private readonly authService = inject(AuthService);
  protected readonly words = inject(WORDS);

  /** All that the dashboard knows, in the order of those who never changed it. */
  readonly widgets = input.required<readonly DashboardWidget[]>();
  /** Whose order it is in the user's preferences. */
  readonly savedAs = input.required<keyof WidgetPreferences>();
  /**
   * A model, so the parent can bind it both ways and follow the mode or set it.
   */
  readonly isInWidgetReorderMode = model(false);

  protected readonly canReorder = !inject(SvSessionService).isMobileOrTablet();
  protected readonly shown = computed(() => {
    const granted = this.widgets().filter((widget) => widget.isGranted());
    const saved = this.authService.getHasUserWidgetPreferencesBool()
      ? this.authService.getUserWidgetPreferencesArr()?.[0]?.[this.savedAs()]
      : undefined;
    // Follows the saved order, taking each ref once and skipping those not granted or no longer
    // known. With a, b and c granted, a saved c, a, c, x gives c, a. If nothing is left, all
    // granted widgets show in their usual order.
    const chosen = [...new Set(saved)].flatMap((ref) => granted.filter((row) => row.ref === ref));
    return chosen.length ? chosen : granted;
  });
  /**
   * The same width at which the template's `row-cols-md-2` starts to put two columns side by side.
   */
  private readonly isWide = windowMatches('(min-width: 768px)');
  /** A long card makes its neighbour no longer. */
  protected readonly columns = computed(() =>
    this.isWide() ? inColumns(this.shown()) : [this.shown()],
  );
  /**
   * Undefined while the cards are being ordered, as the button isn't drawn then.
   */
  private readonly arrange = viewChild<ElementRef<HTMLElement>>('arrange');
  private readonly injector = inject(Injector);

  protected endOrdering(): void {
    this.isInWidgetReorderMode.set(false);
    // The button is created anew once the mode ends, so the focus has to wait for that rendering.
    // The injector is passed because an event handler has no injection context.
    afterNextRender(() => this.arrange()?.nativeElement.focus(), { injector: this.injector });
  }
}
