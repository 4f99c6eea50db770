import { Combobox, ComboboxPopup, ComboboxWidget } from '@angular/aria/combobox';
import { Listbox, Option } from '@angular/aria/listbox';
import { CdkConnectedOverlay, CdkOverlayOrigin } from '@angular/cdk/overlay';
import {
  afterRenderEffect,
  ApplicationRef,
  booleanAttribute,
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  model,
  output,
  untracked,
  viewChild,
} from '@angular/core';
import type { FormValueControl } from '@angular/forms/signals';
import { Field } from '../field/field';
import { ControlOf, FieldFrame } from '../field/field-frame';
import { Icon } from '../icon/icon';

export interface SelectOption<V> {
  /** What the field holds; a code rather than a record, since values are compared with `===`. */
  value: V;
  text: string;
  /** Tells options of the same text apart when the pointer rests on one. */
  title?: string;
  /** Neighbours of the same group stand under its name. */
  group?: string;
  disabled?: boolean;
}

const page = 50;

/**
 * A field that offers a list of options. Typing narrows the list; a long one is drawn as it is scrolled.
 * Its value is that of the chosen option, or `null`; with `multiple`, a list of values in the order of the options.
 *
 * ```html
 * <app-select-box label="Division" [options]="divisions()" [formField]="form.division" />
 * ```
 */
@Component({
  selector: 'app-select-box',
  imports: [
    CdkConnectedOverlay,
    CdkOverlayOrigin,
    Combobox,
    ComboboxPopup,
    ComboboxWidget,
    ControlOf,
    FieldFrame,
    Icon,
    Listbox,
    Option,
  ],
  templateUrl: './select-box.html',
  styleUrl: './select-box.scss',
})
export class SelectBox<V, Value extends V | readonly V[] | null | undefined = V | null>
  extends Field
  implements FormValueControl<Value>
{
  readonly value = model<Value>(null as Value);
  /** Absent while they load; the value may be there before. */
  readonly options = input.required<readonly SelectOption<V>[] | undefined>();
  readonly multiple = input(false, { transform: booleanAttribute });
  /** With `multiple`: the text of a first entry that chooses everything or nothing. */
  readonly allText = input('');
  /** Stands in the field in place of the chosen texts, when they may be many. */
  readonly summary = input('');
  readonly placeholder = input('');
  /** Tells of every choice of the user, also of the option that was chosen already. */
  readonly picked = output<V>();

  readonly open = model(false);
  protected readonly loaded = computed(() => this.options() ?? []);
  private readonly chosen = computed(() => {
    const value = this.value();
    return Array.isArray(value) ? (value as readonly V[]) : [value as V];
  });

  private readonly chosenText = computed(() => {
    const chosen = new Set(this.chosen());
    return this.loaded()
      .filter((option) => chosen.has(option.value))
      .map((option) => option.text)
      .join(', ');
  });

  /** What the user has typed since the list opened. */
  private readonly search = linkedSignal<boolean, string | undefined>({
    source: this.open,
    computation: () => undefined,
  });
  protected readonly text = computed(() => this.search() ?? (this.summary() || this.chosenText()));

  private readonly matches = computed(() => {
    const search = this.search()?.trim().toLowerCase();
    return search
      ? this.loaded().filter((option) => option.text.toLowerCase().includes(search))
      : this.loaded();
  });

  /** How many of the matches are drawn: at first up to the chosen one, then more with every scroll. */
  private readonly limit = linkedSignal({
    source: this.matches,
    computation: (matches) => {
      const chosen = untracked(this.chosen);
      return page + matches.findIndex((option) => chosen.includes(option.value));
    },
  });
  private readonly drawn = computed(() => this.matches().slice(0, this.limit()));

  /** Stands for the first entry in the list. */
  private readonly all = Symbol('all') as V;
  private readonly offersAll = computed(
    () => this.multiple() && !!this.allText() && !this.search(),
  );
  private readonly choosable = computed(() =>
    this.loaded()
      .filter((option) => !option.disabled)
      .map((option) => option.value),
  );
  private readonly allChosen = computed(() => {
    const chosen = new Set(this.chosen());
    return this.choosable().every((value) => chosen.has(value));
  });

  protected readonly groups = computed(() => {
    const groups: { name?: string; options: SelectOption<V>[] }[] = [];
    const options = [...this.drawn()];
    if (this.offersAll()) options.unshift({ value: this.all, text: this.allText() });
    for (const option of options) {
      if (!groups.length || groups.at(-1)!.name !== option.group) {
        groups.push({ name: option.group, options: [] });
      }
      groups.at(-1)!.options.push(option);
    }
    return groups;
  });
  private readonly drawnAndChosen = computed(() => {
    const drawn = new Set(this.drawn().map((option) => option.value));
    return this.chosen().filter((value) => drawn.has(value));
  });
  protected readonly marked = computed(() => [
    ...this.drawnAndChosen(),
    ...(this.offersAll() && this.allChosen() ? [this.all] : []),
  ]);

  private readonly list = viewChild<Listbox<V>>(Listbox);
  private readonly combobox = viewChild.required(Combobox);

  constructor() {
    super();
    // Keys may come faster than the page is drawn, and each acts on what the former one has opened.
    const application = inject(ApplicationRef);
    const catchUp = ({ target }: Event) => {
      // The list gets its keys from the field while the page is drawn.
      if ((target as Element).localName === 'input') application.tick();
    };
    this.host.addEventListener('keydown', catchUp, { capture: true });
    afterRenderEffect(() => {
      if (this.list()?.activeDescendant()) this.list()!.scrollActiveItemIntoView();
    });
    // Typing replaces the shown choice. Runs in the last phase: the combobox writes the text before.
    afterRenderEffect({
      read: () => {
        const { value, element } = this.combobox();
        value();
        if (this.open() && this.search() === undefined) (element as HTMLInputElement).select();
      },
    });
  }

  protected typed(text: string) {
    if (this.open()) this.search.set(text);
  }

  protected toggleByEnter(event: Event) {
    if (this.open()) return;
    event.preventDefault();
    this.open.set(true);
  }

  protected choose(marked: V[]) {
    const values = marked.filter((value) => value !== this.all);
    if (!this.multiple()) {
      // Choosing the chosen option again empties the list's own selection; one that is disabled stays in it.
      const [value = values[0]] = values.filter((value) => value !== this.value());
      if (values.length) this.value.set(value as V & Value);
      this.picked.emit(this.chosen()[0]);
      this.open.set(false);
      return;
    }
    if (this.offersAll() && marked.includes(this.all) !== this.allChosen()) {
      this.setChosen(this.allChosen() ? [] : this.choosable());
    } else {
      // The list knows only the options that are drawn: what is chosen beyond them stays chosen.
      const drawn = this.drawnAndChosen();
      this.setChosen([...this.chosen().filter((value) => !drawn.includes(value)), ...values]);
    }
    this.search.set(undefined);
  }

  private setChosen(values: readonly V[]) {
    const chosen = new Set(values);
    this.value.set(
      this.loaded()
        .map((option) => option.value)
        .filter((value) => chosen.has(value)) as V[] & Value,
    );
  }

  protected drawMore({ target }: Event) {
    const { scrollTop, clientHeight, scrollHeight } = target as HTMLElement;
    const nearEnd = scrollTop + 2 * clientHeight > scrollHeight;
    if (nearEnd && this.limit() < this.matches().length) this.limit.update((limit) => limit + page);
  }
}
