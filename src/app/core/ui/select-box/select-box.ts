import { Combobox, ComboboxPopup, ComboboxWidget } from '@angular/aria/combobox';
import { Listbox, Option } from '@angular/aria/listbox';
import { CdkConnectedOverlay, CdkOverlayOrigin } from '@angular/cdk/overlay';
import {
  afterRenderEffect,
  Component,
  computed,
  forwardRef,
  input,
  linkedSignal,
  signal,
  viewChild,
} from '@angular/core';
import { ControlValueAccessor, NG_VALUE_ACCESSOR } from '@angular/forms';
import { Icon } from '../icon/icon';

export interface SelectOption<V> {
  /** What the control holds; a code rather than a record, since values are compared with `===`. */
  value: V;
  text: string;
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
 * <label for="division" class="form-label">Division</label>
 * <app-select-box inputId="division" placeholder="Select Division" [options]="divisions()" [formControl]="division" />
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
    Icon,
    Listbox,
    Option,
  ],
  providers: [
    { provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => SelectBox), multi: true },
  ],
  templateUrl: './select-box.html',
  styleUrl: './select-box.scss',
})
export class SelectBox<V> implements ControlValueAccessor {
  readonly options = input.required<readonly SelectOption<V>[]>();
  readonly multiple = input(false);
  readonly placeholder = input('');
  readonly inputId = input('');
  /** Names the field where no visible label does. */
  readonly label = input<string>();

  protected readonly chosen = signal<readonly V[]>([]);
  protected readonly disabled = signal(false);
  protected readonly open = signal(false);
  protected touched: () => void = () => undefined;
  private changed: (value: V | V[] | null) => void = () => undefined;

  private readonly chosenText = computed(() => {
    const chosen = new Set(this.chosen());
    return this.options()
      .filter((option) => chosen.has(option.value))
      .map((option) => option.text)
      .join(', ');
  });

  /** What the user has typed since the list opened. */
  private readonly search = linkedSignal<boolean, string | undefined>({
    source: this.open,
    computation: () => undefined,
  });
  protected readonly text = computed(() => this.search() ?? this.chosenText());

  private readonly matches = computed(() => {
    const search = this.search()?.trim().toLowerCase();
    return search
      ? this.options().filter((option) => option.text.toLowerCase().includes(search))
      : this.options();
  });

  /** How many of the matches are drawn: at first up to the chosen one, then more with every scroll. */
  private readonly limit = linkedSignal({
    source: this.matches,
    computation: (matches) =>
      page + matches.findIndex((option) => this.chosen().includes(option.value)),
  });
  private readonly drawn = computed(() => this.matches().slice(0, this.limit()));

  protected readonly groups = computed(() => {
    const groups: { name?: string; options: SelectOption<V>[] }[] = [];
    for (const option of this.drawn()) {
      if (!groups.length || groups.at(-1)!.name !== option.group) {
        groups.push({ name: option.group, options: [] });
      }
      groups.at(-1)!.options.push(option);
    }
    return groups;
  });
  protected readonly drawnAndChosen = computed(() => {
    const drawn = new Set(this.drawn().map((option) => option.value));
    return this.chosen().filter((value) => drawn.has(value));
  });

  private readonly list = viewChild<Listbox<V>>(Listbox);
  private readonly combobox = viewChild.required(Combobox);

  constructor() {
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

  writeValue(value: V | V[] | null) {
    this.chosen.set(Array.isArray(value) ? value : value == null ? [] : [value]);
  }

  registerOnChange(changed: (value: V | V[] | null) => void) {
    this.changed = changed;
  }

  registerOnTouched(touched: () => void) {
    this.touched = touched;
  }

  setDisabledState(disabled: boolean) {
    this.disabled.set(disabled);
  }

  protected typed(text: string) {
    if (this.open()) this.search.set(text);
  }

  protected toggleByEnter(event: Event) {
    if (this.open()) return;
    event.preventDefault();
    this.open.set(true);
  }

  /** The list knows only the options that are drawn: what is chosen beyond them stays chosen. */
  protected choose(values: V[]) {
    if (this.multiple()) {
      const beyond = this.chosen().filter((value) => !this.drawnAndChosen().includes(value));
      const chosen = new Set([...beyond, ...values]);
      this.chosen.set(
        this.options()
          .map((option) => option.value)
          .filter((value) => chosen.has(value)),
      );
      this.changed([...this.chosen()]);
      this.search.set(undefined);
      return;
    }
    // Choosing the chosen option again empties the list's own selection.
    if (values.length) {
      this.chosen.set(values);
      this.changed(values[0]);
    }
    this.open.set(false);
  }

  protected drawMore({ target }: Event) {
    const { scrollTop, clientHeight, scrollHeight } = target as HTMLElement;
    const nearEnd = scrollTop + 2 * clientHeight > scrollHeight;
    if (nearEnd && this.limit() < this.matches().length) this.limit.update((limit) => limit + page);
  }
}
