import { Component, computed, inject, input } from '@angular/core';
import { codeOptions, toldApart } from '../../../core/ui/select-box/options';
import { SelectBox, type SelectOption } from '../../../core/ui/select-box/select-box';
import { SAY } from '../../../core/ui/words';
import { nothingToChoose, ReportFilter } from './report-filter';

interface ChoiceSettings<Item, Name extends keyof Item> {
  label: string;
  placeholder: string;
  items: () => readonly Item[] | null | undefined;
  /** The fields that hold the code of an item and the text that the user sees. */
  code: Name;
  text: Name;
  /** The code chosen from the start. */
  initial?: () => unknown;
  isRequired?: () => boolean;
  /** For long texts. */
  isWide?: boolean;
  /** While another choice has to be made first. */
  isLocked?: () => boolean;
  /** What the list says when it has no items; it has none to tell of until it has arrived. */
  emptyText?: string;
}

type Choosable<Item, Name extends keyof Item> = Item & {
  [Member in Name]-?: NonNullable<Item[Member]>;
};

/** One item of a list; its value is the whole item. */
export class Choice<Item extends object, Name extends keyof Item> extends ReportFilter<
  Choosable<Item, Name> | undefined
> {
  readonly control = ChoiceControl;
  /**
   * One whose text is missing is called by its code, and has it beside a text that others share, also above the
   * rows of an export; one without a code can't be chosen.
   */
  readonly items = computed(() => {
    const { items, code, text } = this.settings;
    const named = (items() ?? [])
      .map((item) => (item[text] ? item : { ...item, [text]: item[code] }))
      .filter((item): item is Choosable<Item, Name> => item[code] != null);
    return toldApart(named, text, code);
  });
  readonly code = this.untilChosen<unknown>(() => this.settings.initial?.());
  readonly value = computed(() =>
    this.items().find((item) => item[this.settings.code] === this.code()),
  );

  constructor(readonly settings: ChoiceSettings<Item, Name>) {
    super();
  }

  choose(code: unknown): void {
    this.code.set(code);
    this.chosen();
  }

  clear(): void {
    this.code.set(undefined);
  }

  override isComplete(): boolean {
    return !!this.value() || this.settings.isRequired?.() === false;
  }

  override lack(): string | undefined {
    if (this.items().length) return undefined;
    return (this.settings.items() && this.settings.emptyText) || nothingToChoose;
  }

  override emptyField(): string | undefined {
    return this.value() ? undefined : this.settings.label;
  }
}

@Component({
  selector: 'app-choice-control',
  imports: [SelectBox],
  template: `
    @let settings = filter().settings;
    <app-select-box
      [label]="say(settings.label)"
      [placeholder]="say(settings.placeholder)"
      [options]="options()"
      [disabled]="settings.isLocked?.() ?? false"
      [value]="filter().code()"
      (picked)="filter().choose($event)"
    />
  `,
  styles: `
    :host {
      width: var(--filter-width, 14rem);
    }
    :host(.wide) {
      width: var(--filter-width, 22rem);
      max-width: 100%;
    }
  `,
  host: { '[class.wide]': 'filter().settings.isWide' },
})
export class ChoiceControl<Item extends object, Name extends keyof Item> {
  readonly filter = input.required<Choice<Item, Name>>();

  protected readonly say = inject(SAY);
  protected readonly options = computed((): SelectOption<unknown>[] => {
    const { settings, items } = this.filter();
    const { code, text, emptyText } = settings;
    if (emptyText && settings.items() && !items().length) {
      return [{ value: null, text: emptyText, disabled: true }];
    }
    return codeOptions(items(), code, text);
  });
}
