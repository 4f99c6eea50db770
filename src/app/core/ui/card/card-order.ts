/*
 * Lets the user rearrange a dashboard's cards by pointer or keyboard, and saves the result. Both
 * ways end in `move`, which changes `columns`; the reading order and the check for unsaved changes
 * are derived from it. `save` sends that order, updates the preferences held by the session and
 * emits `finished`, upon which the parent can leave this view. A failed save emits nothing, so the
 * arrangement stays on screen.
 */
import { CdkDrag, CdkDragPlaceholder, CdkDropList, CdkDropListGroup } from '@angular/cdk/drag-drop';
import type { CdkDragDrop } from '@angular/cdk/drag-drop';
import {
  afterNextRender,
  Component,
  computed,
  ElementRef,
  inject,
  Injector,
  input,
  linkedSignal,
  output,
  signal,
} from '@angular/core';
import { saver } from '../../back-office/save';
import { AuthService } from '../../session/auth-service';
import type { WidgetPreferences } from '../../session/sign-in-profile';
import { askBeforeLeaving } from '../../unsaved-work/unsaved-work';
import { Dialog } from '../dialog/dialog';
import { WORDS } from '../words';
import { inColumns, inOrder, moved, type Place } from './card-columns';
import { DashboardCard, type DashboardWidget } from './dashboard-card';

/** A dashboard whose cards are dragged, or moved with the arrow keys, until their order is saved. */
@Component({
  selector: 'app-card-order',
  imports: [CdkDrag, CdkDragPlaceholder, CdkDropList, CdkDropListGroup, DashboardCard],
  templateUrl: './card-order.html',
  styleUrl: './card-order.scss',
})
export class CardOrder {
  private readonly authService = inject(AuthService);
  private readonly dialog = inject(Dialog);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  protected readonly words = inject(WORDS);

  readonly shown = input.required<readonly DashboardWidget[]>();
  readonly widgets = input.required<readonly DashboardWidget[]>();
  readonly savedAs = input.required<keyof WidgetPreferences>();
  readonly finished = output();

  /**
   * Can be changed by moves, but starts afresh from the input whenever `shown` changes.
   */
  protected readonly columns = linkedSignal(() => inColumns(this.shown()));
  private readonly order = computed(() => inOrder(this.columns()));
  /**
   * Compares positions, so a card that is moved away and back again counts as no change.
   */
  private readonly isChanged = computed(() =>
    this.order().some((widget, index) => widget !== this.shown()[index]),
  );
  /** Where the card is that was moved last, for screen readers. */
  protected readonly place = signal('');
  protected readonly saving = saver();

  constructor() {
    askBeforeLeaving(() => this.isChanged());
    // Inputs can't be read yet in the constructor, nor are the cards drawn. `shown` must hold at
    // least one widget here.
    afterNextRender(() => this.focus(this.shown()[0].ref));
  }

  /**
   * Each drop list carries its column number as data. The current index counts places without the
   * dragged card, which suits `moved`: it takes the card out before inserting it.
   */
  protected drop({
    previousContainer,
    container,
    previousIndex,
    currentIndex,
  }: CdkDragDrop<number>): void {
    this.move(
      { column: previousContainer.data, index: previousIndex },
      { column: container.data, index: currentIndex },
    );
  }

  protected moveByKey(event: KeyboardEvent, { column, index }: Place): void {
    const target = {
      ArrowUp: { column, index: index - 1 },
      ArrowDown: { column, index: index + 1 },
      ArrowLeft: { column: 0, index },
      ArrowRight: { column: 1, index },
    }[event.key];
    if (!target) return;
    // Comes before the check of the bounds, so an arrow key at the end of a column doesn't scroll
    // the page either.
    event.preventDefault();
    // The highest index the card can take. In its own column of three that is 2, since the card
    // itself leaves first; in another column of three it is 3, below the last card.
    const room = this.columns()[target.column].length - (target.column === column ? 1 : 0);
    if (target.index < 0 || (target.column === column && target.index > room)) return;
    // Read before the move, after which another card may stand at this place.
    const { ref } = this.columns()[column][index];
    this.move({ column, index }, { ...target, index: Math.min(target.index, room) });
    // The card may be drawn anew in the other column and lose the focus, so it is looked up by its
    // ref after rendering.
    afterNextRender(() => this.focus(ref), { injector: this.injector });
  }

  protected async save(): Promise<void> {
    if (!this.isChanged()) {
      await this.tell(this.words().txt_order_same);
      this.finished.emit();
      return;
    }
    const chosen = this.order().map(({ ref }) => ref);
    // The saved order names every widget, also those that the user may not see today.
    const others = this.widgets().map(({ ref }) => ref);
    // A set keeps the first occurrence, so the chosen order leads and the remaining widgets
    // follow. With c, a on screen and a, b, c known, it saves c, a, b.
    const refs = [...new Set([...chosen, ...others])];
    const order = { [this.savedAs()]: refs };
    const isSaved = await this.saving.send(
      this.authService.serviceCall_UPDATE_userWidgetpreferences(order),
    );
    if (isSaved) {
      const [before] = this.authService.getUserWidgetPreferencesArr() || [];
      // Merges into the first row of preferences, so the orders saved for other dashboards remain.
      // Without a row yet, the new order stands alone.
      this.authService.setUserWidgetPreferencesArr([{ ...before, ...order }]);
      this.authService.setHasUserWidgetPreferencesBool(true);
      this.finished.emit();
      await this.tell(this.words().txt_order_saved);
    } else if (this.saving.message()) {
      await this.tell(this.words().txt_order_failed);
    }
  }

  private focus(ref: string): void {
    const card = this.host.querySelector<HTMLElement>(`[data-ref="${ref}"]`);
    card?.focus();
    // It may have kept the focus, and left the window.
    card?.scrollIntoView?.({ block: 'nearest' });
  }

  private move(from: Place, to: Place): void {
    // Taken before the update, because the place may hold another card afterwards.
    const card = this.columns()[from.column][from.index];
    this.columns.update((columns) => moved(columns, from, to));
    const order = this.order();
    // Gives the position in reading order, not within the column: A moved to the end of the left
    // column in ABCDE reads "A: 5 / 5".
    this.place.set(`${card.title}: ${order.indexOf(card) + 1} / ${order.length}`);
  }

  private async tell(message: string): Promise<void> {
    const { txt_update: title, txt_cls } = this.words();
    await this.dialog.confirm({ title, message, buttons: [txt_cls], closable: true });
  }
}
