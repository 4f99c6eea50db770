/*
 * Draws a list of the onboarding form as a grid of editors and writes what is typed straight back
 * to the form. The form's entries, with a blank one behind them, become `lines`, which keep their
 * identity so that the focus and the marks stay with a row. An edit goes through `change` and
 * `set` into the form, and from there back into `lines`. Leaving a cell runs `leave`, which marks
 * the row as left and has `check` tidy and test the value. Rows far from the window are drawn as
 * plain texts.
 */
import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import type { ValidationError } from '@angular/forms/signals';
import { DateFormatter } from '../../core/dates/date-formatter';
import type { GridColumn } from '../../core/ui/data-grid/column';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { GridCell } from '../../core/ui/data-grid/templates';
import { DateField } from '../../core/ui/date-field/date-field';
import { Dialog } from '../../core/ui/dialog/dialog';
import { Entries } from '../../core/ui/field/entries';
import { Pointer } from '../../core/ui/field/pointer';
import { TextField } from '../../core/ui/field/text-field';
import { SelectBox } from '../../core/ui/select-box/select-box';
import { plainSigns } from '../../core/ui/text/texts';
import type { ListColumn, ListRow } from '../definition';
import { dayIn, isPartial, neededOf, withValue } from '../typed-lists';
import { OnboardingForm } from '../onboarding-form';
import { isBlank, isFilled, type Entry } from '../sections/rules';
import { rowsNearWindow } from './near-rows';

interface Line {
  /** Which row it is, wherever it stands: its fields may hold a day that is only begun. */
  key: number;
  /**
   * The place in the list, counted from 0; labels show it plus 1. The trailing blank row has the
   * number of entries as its place.
   */
  at: number;
  entry: Entry;
}

/** A list to fill in. It ends with an empty row, which belongs to it once something stands there. */
@Component({
  selector: 'app-entry-list',
  imports: [DataGrid, DateField, GridCell, SelectBox, TextField],
  template: `
    <app-data-grid
      cards="narrow"
      rowKey="key"
      [label]="row().label"
      [rows]="lines()"
      [columns]="columns()"
    >
      @for (column of row().columns; track column.field) {
        <div
          *appGridCell="let line of lines(); column: column.field"
          class="text-wrap"
          [class.long]="(column.width ?? 0) > 130"
          (input)="state().markAsDirty()"
          (focusout)="leave(line, column, $event)"
        >
          @let missing = isMissing(line, column);
          @if (isNear(line)) {
            @let label = column.label + ' ' + (line.at + 1);
            @let value = line.entry[column.field];
            @let needed = needs(column);
            @let errors = errorsOf(column, value, missing);
            @if (column.isMultiple) {
              <app-select-box
                hideLabel
                multiple
                allText="Select All"
                [label]="label"
                [options]="onboarding.optionsOf(column.options ?? [], '')"
                [readonly]="isLocked()"
                [required]="needed"
                [errors]="errors"
                [touched]="missing"
                [value]="codesOf(value)"
                (valueChange)="change(line, column, $event.join(''))"
              />
            } @else if (column.options) {
              <app-select-box
                hideLabel
                [label]="label"
                [options]="onboarding.optionsOf(column.options, value)"
                [readonly]="isLocked()"
                [required]="needed"
                [errors]="errors"
                [touched]="missing"
                [value]="value"
                (valueChange)="change(line, column, $event ?? '')"
              />
            } @else if (column.isDay) {
              <app-date-field
                hideLabel
                [label]="label"
                [readonly]="isLocked()"
                [required]="needed"
                [errors]="errors"
                [touched]="missing"
                [value]="dayIn(value)"
                (valueChange)="change(line, column, formatter.format($event))"
              />
            } @else {
              <app-text-field
                hideLabel
                [label]="label"
                [mask]="column.mask"
                [readonly]="isLocked()"
                [required]="needed"
                [errors]="errors"
                [touched]="missing"
                [value]="value"
                (valueChange)="change(line, column, column.digits ? digitsOf($event) : $event)"
              />
            }
          } @else {
            <div class="form-control text-truncate" [class.is-invalid]="missing">
              {{ onboarding.textOf(column, line.entry[column.field]) }}&nbsp;
            </div>
            @if (missing) {
              <div class="invalid-feedback">{{ column.label }} is required</div>
            }
          }
        </div>
      }
      <div *appGridCell="let line of lines(); column: 'remove'">
        @if (line.at < entries().length) {
          <button
            type="button"
            class="btn btn-link"
            [attr.aria-label]="'Remove row ' + (line.at + 1)"
            (click)="remove(line)"
          >
            Remove
          </button>
        }
      </div>
    </app-data-grid>
  `,
  styles: `
    /* Editors have room of their own. */
    :host {
      --grid-cell-padding: 0.5rem 0.375rem;
    }
    /* Each row is a layer: a keystroke paints one of them, not hundreds. */
    :host ::ng-deep tbody tr {
      position: relative;
    }
    /* A phone writes larger: the whole day still fits beside its button, and a name or an address stands alone. */
    @media (max-width: 767.98px) {
      app-date-field,
      .long {
        min-width: 11rem;
      }
    }
  `,
})
export class EntryList {
  private readonly dialog = inject(Dialog);
  private readonly entered = inject(Entries);
  private readonly pointer = inject(Pointer);
  protected readonly onboarding = inject(OnboardingForm);
  protected readonly formatter = inject(DateFormatter);
  protected readonly dayIn = dayIn;

  readonly row = input.required<ListRow>();

  protected readonly state = computed(() => this.onboarding.field(this.row().list)());
  protected readonly isLocked = computed(() => this.state().readonly());
  protected readonly entries = computed(() => this.state().value());
  /**
   * The values with which a new row of this list begins, if its section has any. A row that holds
   * nothing else counts as blank.
   */
  private readonly start = computed(() => {
    const { section, name } = this.row().list;
    return section.lists[name]?.start;
  });
  /**
   * The entry of the trailing row. Being computed, it stays the same object while the definition
   * and the start values do, so that row isn't drawn anew at each keystroke.
   */
  private readonly blank = computed((): Entry =>
    Object.fromEntries(this.row().columns.map(({ field }) => [field, this.start()?.[field] ?? ''])),
  );
  /**
   * The last key given out. Keys begin at 1 and aren't used again while the component lives.
   */
  private drawn = 0;
  /** A row that hasn't changed stays the same, and isn't drawn again. */
  protected readonly lines = linkedSignal<readonly Entry[], readonly Line[]>({
    // A locked list has no blank row, as nothing can be added to it.
    source: () => (this.isLocked() ? this.entries() : [...this.entries(), this.blank()]),
    computation: (entries, before) =>
      entries.map((entry, at) => {
        // Lines are matched by place. With two entries the keys are 1, 2 and 3 for the blank row;
        // typing there makes it the third entry, still with key 3, and the new blank row gets 4.
        // So the editor in use isn't replaced.
        const line = before?.value[at];
        if (line?.entry === entry && line.at === at) return line;
        return { key: line?.key ?? ++this.drawn, at, entry };
      }),
  });
  /** Editors are slow to draw by the hundred: the other rows hold texts until the window comes near. */
  private readonly near = rowsNearWindow(this.lines);

  /**
   * The ids are the field names, by which the template's cells find their column; `remove` is the
   * one extra. The hard space keeps the star beside the last word of the caption.
   */
  protected readonly columns = computed((): GridColumn<Line>[] => [
    ...this.row().columns.map((column) => ({
      id: column.field,
      caption: column.label + (this.needs(column) ? '\u00a0*' : ''),
      class: 'align-top',
      edit: 'template' as const,
      width: column.width ?? (column.isDay ? 180 : 115),
    })),
    { id: 'remove', caption: '', class: 'align-top', visible: !this.isLocked(), width: 90 },
  ]);

  private readonly needed = computed(() => neededOf(this.row()));
  /** The rows that the user has filled in and left: elsewhere nothing is marked before the last page was seen. */
  private readonly left = signal<ReadonlySet<number>>(new Set());
  /** The cell that was changed since it was entered. */
  private changed = '';

  /**
   * Places 0 to 19 have editors without waiting for the observer. Places are added to `near` but
   * not taken out, so an editor doesn't turn back into text when the user scrolls away.
   */
  protected isNear({ at }: Line): boolean {
    return at < 20 || this.near().has(at);
  }

  /**
   * A locked list needs nothing, so it shows neither stars nor messages about missing values.
   */
  protected needs({ field }: ListColumn): boolean {
    return !this.isLocked() && this.needed().includes(field);
  }

  /**
   * A blank row lacks nothing, wherever it stands. Otherwise an empty needed field counts once the
   * user has left the row or the whole list is marked as touched.
   */
  protected isMissing({ key, entry }: Line, column: ListColumn): boolean {
    return (
      this.needs(column) &&
      !isFilled(entry[column.field]) &&
      (this.left().has(key) || this.state().touched()) &&
      !isBlank(entry, this.start())
    );
  }

  protected change({ at }: Line, column: ListColumn, value: string): void {
    // The current entry is looked up by place, as the line handed over may date from before the
    // latest change.
    const { entry } = this.lines()[at];
    // An editor that reports the value it already has must not mark the form as changed.
    if (entry[column.field] === value) return;
    this.changed = `${at} ${column.field}`;
    // For the trailing row there is nothing to replace: with two entries and place 2, `toSpliced`
    // appends the third.
    this.set(this.entries().toSpliced(at, 1, withValue(entry, column, value)), at);
  }

  protected leave(line: Line, column: ListColumn, event: FocusEvent): void {
    const row = (event.target as HTMLElement).closest('tr');
    // The focus may just move to another cell of the same row. If it goes nowhere, `relatedTarget`
    // is null, `contains` answers false and the row counts as left.
    const isLeft = !row?.contains(event.relatedTarget as Node | null);
    // The trailing blank row isn't marked. The mark goes by key, so it follows the row when one
    // above it is removed, and a new Set is made because the signal wouldn't notice a change
    // inside the old one.
    if (isLeft && line.at < this.entries().length)
      this.pointer.afterwards(() => this.left.update((left) => new Set(left).add(line.key)));
    this.check(line, column, event);
  }

  /** Takes back a value that can't be right, says why, and leads the user back to the cell. */
  private async check(line: Line, column: ListColumn, { target }: FocusEvent): Promise<void> {
    const { at } = line;
    // A cell that was merely visited isn't tested, so values that were there before stay as they
    // are.
    if (this.changed !== `${at} ${column.field}`) return;
    // What is pasted may bring blanks and signs that nobody sees.
    const value = plainSigns(this.lines()[at].entry[column.field]).trim();
    this.change(line, column, value);
    // `change` notes the cell as changed whenever the tidied text differs, so the note is cleared
    // after it.
    this.changed = '';
    // Read again, since tidying may have altered the entry. The line still exists even if it has
    // become blank: `set` keeps the entries before it, and the blank row takes its place.
    const { entry } = this.lines()[at];
    // An empty value isn't tested. The test gets the other rows without this one, so that a value
    // isn't compared with itself.
    const fault = value && column.fault?.(value, entry, this.entries().toSpliced(at, 1));
    if (!fault) return;
    this.change(line, column, '');
    this.changed = '';
    await this.dialog.notice(fault);
    (target as HTMLElement).focus();
  }

  protected async remove({ at }: Line): Promise<void> {
    const message = 'Are you sure you want to delete this record?';
    if ((await this.dialog.confirm({ message })) !== 'Yes') return;
    // The line goes first, so that the rows below bring their keys along. If the entries shrank
    // alone, the next row would take over the key of the removed one, and with it its mark and a
    // half-typed day.
    this.lines.update((lines) => lines.toSpliced(at, 1));
    this.set(this.entries().toSpliced(at, 1));
    this.entered.forgetCleared();
  }

  /**
   * A missing value hides the message about digits. For a column with `digits` 9 that message
   * reads "Please enter all 9 digits."
   */
  protected errorsOf(column: ListColumn, value: string, isMissing: boolean): ValidationError[] {
    if (isMissing) return [{ kind: 'required', message: `${column.label} is required` }];
    const message = `Please enter all ${column.digits} digits.`;
    return column.digits && isPartial(column, value) ? [{ kind: 'digits', message }] : [];
  }

  /**
   * Drops whatever isn't a digit: "12-345" becomes "12345".
   */
  protected digitsOf(value: string): string {
    return value.replace(/\D/g, '');
  }

  /**
   * Several choices are stored as one text, a character for each: "AC" stands for A and C, and the
   * template joins them again. A code of two characters would fall apart here.
   */
  protected codesOf(value: string): readonly string[] {
    return [...value];
  }

  private set(entries: readonly Entry[], typedAt = 0): void {
    // What was typed and taken back is no row, but its cells stay where the user types.
    const last = entries.findLastIndex((entry) => !isBlank(entry, this.start()));
    this.state().value.set(entries.slice(0, Math.max(last + 1, typedAt)));
    this.state().markAsDirty();
  }
}
