/*
 * Keeps a fixed number of sort slots and derives from them what the report is asked for and what
 * its export prints. The slots follow the client's stored sorts until the first choice; from then
 * on only choose() and totalAll() change them. The value lists the filled slots with their
 * positions. For an export, filterText() and pageBreaks() take such a list from a run and use the
 * positions to look up the page breaks in the slots as they are now.
 */
import { Component, computed, input } from '@angular/core';
import type { Sparse } from '../../../core/back-office/filled';
import type { SortDefault } from '../../../core/lookups/client-codes';
import type { SortOption } from '../../../core/lookups/sort-services';
import { SelectBox } from '../../../core/ui/select-box/select-box';
import { isSameText } from '../../../core/ui/text/texts';
import type { SortLevel } from '../../data/sort-levels';
import { ReportFilter } from './report-filter';

interface Slot {
  /** The text of the chosen option, or "". */
  sort: string;
  subtotal: boolean;
  pageBreak: boolean;
}

/** A slot that held a sort when the report was run. */
export interface ChosenSort extends SortLevel {
  /**
   * The index of the slot, from 0, not the rank among the chosen sorts: with only the second slot
   * filled it is 1.
   */
  position: number;
}

interface SortBuilderSettings {
  /**
   * The slots keep the text as their key, so texts must be distinct; the value is looked up only
   * when the chosen sorts are listed.
   */
  options: () => readonly Pick<SortOption, 'text' | 'value'>[];
  slotCount?: 3 | 4 | 6;
  /** What each sort may end with; both unless it says otherwise. */
  ends?: 'subtotals' | 'nothing';
  /**
   * Their sortNumber counts from 1, the slots from 0.
   */
  stored?: () => readonly Sparse<SortDefault>[] | null | undefined;
  /** While only totals are asked for, each sort has its subtotal and ends no page. */
  onlyTotals?: () => boolean;
}

/**
 * The hint in the control's template spells this number out, so the two must change together.
 */
const mostPageBreaks = 3;

/**
 * By what the back office groups the rows, where it adds subtotals, and after which of them the PDF
 * starts a page. Page breaks are nothing to the back office: they count as they are at the export.
 */
export class SortBuilder extends ReportFilter<ChosenSort[]> {
  readonly control = SortBuilderControl;
  /** A few sorts stand beside View Report. */
  override readonly ownRow: boolean;
  /** Filled with the client's own sorts once they have arrived. */
  readonly slots = this.untilChosen(() => this.filled(this.settings.stored?.()));

  /**
   * Empty slots drop out, and so does a sort that the options no longer hold, though its slot
   * keeps the text. The others keep their positions, gaps included.
   */
  readonly value = computed(() =>
    this.slots().flatMap(({ sort, subtotal }, position) => {
      const option = this.settings.options().find(({ text }) => text === sort);
      return option ? { position, text: sort, value: option.value, subtotal } : [];
    }),
  );
  readonly hasAllPageBreaks = computed(
    () => this.slots().filter(({ pageBreak }) => pageBreak).length >= mostPageBreaks,
  );

  /**
   * The fields above only hand over functions that read the settings later, because a parameter
   * property may not be assigned yet while field initializers run.
   */
  constructor(readonly settings: SortBuilderSettings) {
    super();
    // Without `ends` each sort has both boxes, and the builder takes a row of its own.
    this.ownRow = !settings.ends;
  }

  /**
   * The slots change before chosen() runs, so an onChoice action sees the new state. Taking a sort
   * back passes an empty text, which isn't undefined: it empties a clearing report just as a new
   * sort does, while ticking a box doesn't.
   */
  choose(position: number, change: Partial<Slot>): void {
    this.slots.update((slots) =>
      slots.map((slot, index) => (index === position ? { ...slot, ...change } : slot)),
    );
    // Comes after the update, so that the sort just chosen gets its subtotal too.
    if (this.settings.onlyTotals?.()) this.totalAll(true);
    // The boxes wait for the next run.
    this.chosen(this.emptiesReport && change.sort !== undefined);
  }

  /** Sets the boxes of every chosen sort. */
  totalAll(subtotal: boolean): void {
    // Slots without a sort stay as they are. This counts as no choice by itself: until the user
    // makes one, stored sorts that arrive later still replace what is set here.
    this.slots.update((slots) =>
      slots.map((slot) => (slot.sort ? { ...slot, subtotal, pageBreak: false } : slot)),
    );
  }

  isTaken(text: string): boolean {
    return this.slots().some(({ sort }) => sort === text);
  }

  canTotal({ sort }: Slot): boolean {
    // Only locks the box; what it holds is changed by totalAll().
    return !!sort && !this.settings.onlyTotals?.();
  }

  canBreakPage(slot: Slot): boolean {
    // At the limit a break that is already set stays open, or it could never be taken back: with
    // breaks in slots 0 to 2, slot 3 is locked and those three are not.
    return this.canTotal(slot) && slot.subtotal && (slot.pageBreak || !this.hasAllPageBreaks());
  }

  /** A line for each sort of a run. */
  filterText(sorts: readonly ChosenSort[]): string {
    // Shift in the second slot with a subtotal gives "Shift Order: 2   Shift Subtotal: Yes   Shift
    // Pagebreak: No" and a line break. The page break part is left out where the sorts have no
    // such box, and no sorts give an empty text.
    return sorts
      .map(({ text, position, subtotal }) =>
        [
          `${text} Order: ${position + 1}`,
          `${text} Subtotal: ${yesNo(subtotal)}`,
          ...(this.settings.ends
            ? []
            : [`${text} Pagebreak: ${yesNo(this.slots()[position].pageBreak)}`]),
        ].join('   '),
      )
      .map((line) => `${line}\n`)
      .join('');
  }

  /** The sorts of a run whose subtotals end a page. */
  pageBreaks(sorts: readonly ChosenSort[]): string[] {
    // The subtotal is that of the run, since the rows hold no others; the page break is read from
    // the slot now, so one ticked after the run still counts.
    return sorts
      .filter(({ position, subtotal }) => subtotal && this.slots()[position].pageBreak)
      .map(({ text }) => text);
  }

  /**
   * A stored sort with sortNumber 2 and field "SHIFT" fills slot 1 with the option "Shift", in the
   * option's own spelling. Of several with the same number the first wins, and a field that
   * matches no option leaves its slot empty. Page breaks aren't taken from the store and begin
   * unset.
   */
  private filled(stored?: readonly Sparse<SortDefault>[] | null): Slot[] {
    return Array.from({ length: this.settings.slotCount ?? 6 }, (_, position) => {
      const own = stored?.find(({ sortNumber }) => Number(sortNumber) === position + 1);
      const option = this.settings
        .options()
        .find(({ text }) => text && isSameText(text, own?.sortField));
      return { sort: option?.text ?? '', subtotal: !!option && !!own?.subTotal, pageBreak: false };
    });
  }
}

export function yesNo(flag: boolean | undefined): string {
  return flag ? 'Yes' : 'No';
}

@Component({
  selector: 'app-sort-builder-control',
  imports: [SelectBox],
  template: `
    <fieldset>
      <legend>{{ legend() }}</legend>
      <div class="slots">
        @for (slot of filter().slots(); track $index) {
          <div>
            <app-select-box
              placeholder="Select sort"
              hideLabel
              [label]="'Sort ' + ($index + 1)"
              [options]="options()"
              [value]="slot.sort || undefined"
              (valueChange)="filter().choose($index, { sort: $event })"
            />
            @if (filter().settings.ends !== 'nothing') {
              <label class="form-check form-check-inline">
                <input
                  #subtotal
                  type="checkbox"
                  class="form-check-input"
                  [checked]="slot.subtotal"
                  [disabled]="!filter().canTotal(slot)"
                  (change)="filter().choose($index, { subtotal: subtotal.checked })"
                />
                <span class="form-check-label">Subtotal</span>
              </label>
            }
            @if (!filter().settings.ends) {
              <label class="form-check form-check-inline">
                <input
                  #pageBreak
                  type="checkbox"
                  class="form-check-input"
                  [checked]="slot.pageBreak"
                  [disabled]="!filter().canBreakPage(slot)"
                  (change)="filter().choose($index, { pageBreak: pageBreak.checked })"
                />
                <span class="form-check-label">Page break</span>
              </label>
            }
          </div>
        }
      </div>
      @if (!filter().settings.ends) {
        <p [class.full]="filter().hasAllPageBreaks()">
          Only 3 "Yes" selections allowed on Sub Total on Breaks
        </p>
      }
    </fieldset>
  `,
  host: { '[style.flex-basis.rem]': 'filter().slots().length * 12.25' },
  styles: `
    :host {
      display: block;
    }
    legend {
      margin-bottom: 0.375rem;
      font-size: 0.875rem;
      font-weight: 600;
    }
    .slots {
      display: grid;
      grid-template-columns: repeat(auto-fill, minmax(11.5rem, 1fr));
      gap: 0.5rem 0.75rem;
    }
    .form-check {
      margin: 0.25rem 0.5rem 0 0;
      font-size: 0.8125rem;
    }
    p {
      margin: 0.25rem 0 0;
      color: var(--bs-secondary-color);
      font-size: 0.8125rem;
    }
    .full {
      color: #000;
      font-weight: 700;
    }
    @media (max-width: 439.98px) {
      .slots {
        grid-template-columns: 1fr 1fr;
      }
    }
  `,
})
export class SortBuilderControl {
  readonly filter = input.required<SortBuilder>();

  protected readonly legend = computed(() => {
    const { ends } = this.filter().settings;
    if (ends === 'nothing') return 'Sort Order';
    return ends ? 'Sort Order and Subtotal' : 'Column Order and Subtotal';
  });
  /**
   * The empty value is the way to free a slot again. A taken sort is disabled in the lists of all
   * slots, which keeps it from being chosen twice.
   */
  protected readonly options = computed(() => [
    { value: '', text: 'Select Sort' },
    ...this.filter()
      .settings.options()
      .map(({ text }) => ({ value: text, text, disabled: this.filter().isTaken(text) })),
  ]);
}
