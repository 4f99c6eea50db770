import {
  afterRenderEffect,
  ApplicationRef,
  booleanAttribute,
  Component,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  model,
  output,
  untracked,
} from '@angular/core';
import type { FormValueControl } from '@angular/forms/signals';
import { Field } from '../field/field';
import { ControlOf, FieldFrame } from '../field/field-frame';
import { TypedOver } from '../field/typed-over';
import { typedValue } from '../field/typed-value';
import { Icon } from '../icon/icon';
import { searchable } from '../text/texts';
import { ListAt } from './list-at';
import { toldApart } from './options';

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

/** The value of a field whose options are `V`: one of them, or with `multiple` several. */
type Fitting<V, Value> = Value & (NoInfer<V> | readonly NoInfer<V>[] | null | undefined);

const page = 50;
/** How far the keys lead through the list. */
const steps: Partial<Record<string, number>> = {
  ArrowDown: 1,
  ArrowUp: -1,
  PageDown: 8,
  PageUp: -8,
  Home: -Infinity,
  End: Infinity,
};

/**
 * A field that offers a list of options. Typing narrows the list; a long one is drawn as it is scrolled.
 * Enter takes the marked option. Leaving the field takes only what was typed without a doubt; another text
 * stays, and has to be mended.
 * Its value is that of the chosen option, or `null`; with `multiple`, a list of values in the order of the options:
 * a click adds one or takes it out, a typed text takes the place of those that the field showed, and more add to it.
 *
 * ```html
 * <app-select-box label="Division" [options]="divisions()" [formField]="form.division" />
 * ```
 */
@Component({
  selector: 'app-select-box',
  imports: [ControlOf, FieldFrame, Icon, ListAt, TypedOver],
  templateUrl: './select-box.html',
  styleUrl: './select-box.scss',
})
export class SelectBox<V, Value = V | null>
  extends Field
  implements FormValueControl<Fitting<V, Value>>
{
  readonly value = model(null as Fitting<V, Value>);
  /** Absent while they load; the value may be there before. */
  readonly options = input.required<readonly SelectOption<V>[] | undefined>();
  readonly multiple = input(false, { transform: booleanAttribute });
  /** With `multiple`: the text of a first entry that chooses everything or nothing. */
  readonly allText = input('');
  /** Stands in the field in place of the chosen texts, when they may be many. */
  readonly summary = input('');
  /**
   * The summary is the number of the chosen. Nobody seems typed over then: who is named after the entry for all is
   * taken out, as by a click.
   */
  readonly counts = input(false, { transform: booleanAttribute });
  readonly placeholder = input('');
  /**
   * Tab leads on before the choice is taken: for a field that goes with it, that reads anew what follows, or that
   * chooses nothing by being left.
   */
  readonly leadsFirst = input(false, { transform: booleanAttribute });
  /** Tells of every choice of the user, also of the option that was chosen already. */
  readonly picked = output<V>();

  readonly open = model(false);
  protected readonly listId = computed(() => `${this.inputId()}-list`);
  protected readonly loaded = computed(() => toldApart(this.options()?.map(named) ?? []));
  private readonly chosen = computed(() => setOf<V>(this.value()));
  private readonly chosenText = computed(() => this.textOf(this.value()));

  /** What the user has typed since the list opened. */
  protected readonly search = linkedSignal<boolean, string | undefined>({
    source: this.open,
    computation: () => undefined,
  });
  /** The user has gone through the list since it opened, or since their last choice. */
  private readonly isLed = linkedSignal<boolean, boolean>({
    source: this.open,
    computation: () => false,
  });
  /** What was typed when the user left, though it names no option. */
  private readonly missed = typedValue<Fitting<V, Value>, string>(
    this,
    (text) => (text ? { error: { kind: 'option' } } : {}),
    () => '',
  );
  override readonly unreadable: Field['unreadable'] = this.missed.parseErrors;
  protected readonly text = computed(
    () => this.search() ?? (this.missed() || this.summary() || this.chosenText()),
  );

  /** Stands for the first entry in the list. */
  private readonly all = Symbol('all') as V;
  private readonly choosable = computed(() =>
    this.loaded()
      .filter((option) => !option.disabled)
      .map((option) => option.value),
  );
  private readonly allChosen = computed(() =>
    this.choosable().every((value) => this.chosen().has(value)),
  );

  /** Those that a text such as "1, 3" names. */
  private readonly several = computed(() =>
    this.multiple() ? optionsNamed(this.search() ?? '', this.loaded()) : [],
  );
  /** The user has chosen something since they came into the field. */
  private hasChosen = false;
  /** By one entry: what they name then is taken out, or in again. */
  private hasChosenAll = false;

  protected enter() {
    // Who comes back to mend a text goes on with it.
    if (!this.missed()) this.hasChosen = false;
  }

  private readonly entries = computed<readonly SelectOption<V>[]>(() => {
    if (this.several().length) return this.several();
    const search = searchable(this.search());
    if (search) {
      return this.loaded().filter(
        (option) => searchable(option.text).includes(search) || hasCode(option, search),
      );
    }
    // While the list is on its way, "All" would choose nobody.
    return this.multiple() && this.allText() && this.loaded().length
      ? [{ value: this.all, text: this.allText() }, ...this.loaded()]
      : this.loaded();
  });
  /** The one that Enter takes: the best match, or where the user stands, at first at the chosen one. */
  protected readonly active = linkedSignal<
    { isOpen: boolean; entries: readonly SelectOption<V>[] },
    SelectOption<V> | undefined
  >({
    source: () => ({ isOpen: this.open(), entries: this.entries() }),
    computation: ({ isOpen, entries }, former) => {
      const search = searchable(untracked(this.search));
      if (!isOpen || search) return isOpen ? bestMatch(entries, search) : undefined;
      const chosen = untracked(this.chosen);
      return (
        entries.find(({ value }) => former?.value && value === former.value.value) ??
        entries.find(({ value }) => chosen.has(value)) ??
        entries[0]
      );
    },
  });

  protected readonly count = computed(() => this.entries().length);
  private readonly activeIndex = computed(() =>
    this.open() ? this.entries().indexOf(this.active()!) : -1,
  );
  /** What leads the list to the marked entry. */
  private readonly place = computed(() => ({
    search: this.search(),
    count: this.count(),
    index: this.activeIndex(),
  }));
  /** The entries that are drawn: those around the marked one, then also where the user scrolls. */
  protected readonly drawn = linkedSignal<Place, Span>({
    source: this.place,
    computation: (place, former) => {
      const last = former?.source;
      const isSameList = last?.search === place.search && last?.count === place.count;
      return spanAt(place, isSameList && last.index >= 0 ? former?.value : undefined);
    },
  });
  protected readonly activeId = computed(() => {
    const [index, { start, end }] = [this.activeIndex(), this.drawn()];
    return index < start || index >= end ? null : `${this.listId()}-${index}`;
  });
  protected readonly groups = computed(() => {
    const groups: { name?: string; first: number; options: SelectOption<V>[] }[] = [];
    const { start, end } = this.drawn();
    this.entries()
      .slice(start, end)
      .forEach((option, index) => {
        if (!groups.length || groups.at(-1)!.name !== option.group) {
          groups.push({ name: option.group, first: start + index, options: [] });
        }
        groups.at(-1)!.options.push(option);
      });
    return groups;
  });

  private readonly application = inject(ApplicationRef);

  constructor() {
    super();
    effect(() => {
      const [typed, options] = [this.missed(), this.options()];
      // The user may have named one before they came.
      if (typed && options) untracked(() => this.takeNamed(typed));
    });
    afterRenderEffect({
      read: () => {
        this.place();
        // Not when the entry is only drawn again: the user is scrolling.
        const id = untracked(this.activeId);
        if (id) document.getElementById(id)?.scrollIntoView({ block: 'nearest' });
      },
    });
  }

  override textOf(value: unknown): string {
    const values = setOf<V>(value);
    return this.loaded()
      .filter((option) => values.has(option.value))
      .map((option) => option.text)
      .join(', ');
  }

  protected typed(text: string) {
    this.missed.set('');
    this.open.set(true);
    this.search.set(text);
  }

  protected press(event: KeyboardEvent) {
    // For an input method. A phone composes each word, and its Enter means what it says.
    if (event.isComposing && event.keyCode === 229) return;
    const { key, ctrlKey, metaKey, shiftKey } = event;
    if (key === 'Tab' && !ctrlKey && !metaKey) {
      if (this.leadsFirst()) return;
      // The browser looks for the next field now: the choice may be what brings it.
      this.takeTyped();
      this.application.tick();
      // The choice may have opened a dialog, which has the focus now.
      const dialog = document.activeElement?.closest('ngb-modal-window');
      if (dialog && !dialog.contains(this.host)) event.preventDefault();
      return;
    }
    const step = ctrlKey || metaKey || shiftKey ? undefined : steps[key];
    if (!this.open()) {
      if (key !== 'Enter' && key !== 'ArrowDown') return;
      this.open.set(true);
      this.isLed.set(key === 'ArrowDown');
    } else if (step) {
      this.move(step);
      this.isLed.set(true);
    } else if (key === 'Enter') {
      const active = this.active();
      if (this.multiple() && searchable(this.search())) {
        const marked = active ? [active] : [];
        this.take(this.several().length ? this.several() : marked);
      } else if (this.multiple() && !this.isLed() && (this.hasChosen || this.chosen().size)) {
        // Who presses it twice to go on must not take a choice back.
        this.open.set(false);
      } else if (active) this.pick(active);
      this.isLed.set(false);
    } else if (key === 'Escape') {
      this.forget();
      this.open.set(false);
    } else return;
    event.preventDefault();
    event.stopPropagation();
  }

  private move(step: number) {
    const index = Math.min(this.activeIndex() + step, this.count() - 1);
    this.active.set(this.entries()[Math.max(0, index)]);
  }

  protected isMarked(value: V): boolean {
    return value === this.all ? this.allChosen() : this.chosen().has(value);
  }

  /** With `multiple`, a second time takes the choice back. */
  protected pick({ value, disabled }: SelectOption<V>) {
    if (disabled) return;
    this.missed.set('');
    this.mark();
    if (!this.multiple()) {
      this.value.set(value as V & Value);
      this.picked.emit(value);
      this.open.set(false);
      return;
    }
    if (value === this.all) {
      this.hasChosenAll = !this.allChosen();
      this.setChosen(new Set(this.hasChosenAll ? this.choosable() : []));
    } else {
      const chosen = new Set(this.chosen());
      this.hasChosenAll &&= chosen.size > 0;
      if (!chosen.delete(value)) chosen.add(value);
      this.setChosen(chosen);
    }
    this.search.set(undefined);
  }

  /** The next key begins anew, also where the text stays as it was typed. */
  private mark() {
    const field = this.host.querySelector('input');
    if (field === document.activeElement) field?.select();
  }

  /** What was typed where several can be chosen. */
  private take(options: readonly SelectOption<V>[]) {
    const named = options.filter(({ disabled }) => !disabled).map(({ value }) => value);
    if (!named.length) return;
    this.missed.set('');
    this.mark();
    // A number of people that stands for their names isn't typed over, but "All" is.
    const isKept = this.hasChosen || (!!this.summary() && !this.allChosen());
    const values = new Set(isKept ? this.chosen() : []);
    // Typed over, or with nothing left to take out, the choice begins anew.
    this.hasChosenAll &&= values.size > 0;
    // Choices that are shown would seem typed over: their opposite must not be taken.
    const isClick = this.hasChosenAll && this.counts() && !!this.summary();
    for (const value of named) {
      if (!isClick || !values.delete(value)) values.add(value);
    }
    this.setChosen(values);
    this.search.set(undefined);
  }

  private setChosen(values: ReadonlySet<V>) {
    this.hasChosen = true;
    this.value.set(
      this.loaded()
        .map((option) => option.value)
        .filter((value) => values.has(value)) as V[] & Value,
    );
  }

  private takeTyped() {
    const typed = this.search()?.trim();
    if (typed && typed !== this.chosenText() && !this.takeNamed(typed)) this.missed.set(typed);
  }

  override leave() {
    this.takeTyped();
    this.open.set(false);
    super.leave();
  }

  /** A browser that fills in an address may do so while its user is in another field, and never leaves this one. */
  protected filledIn(field: HTMLInputElement) {
    const { activeElement, body } = document;
    if (activeElement !== field && activeElement !== body) this.leave();
  }

  /** Drops a text that names no option: the choice shows again. */
  forget(): void {
    this.missed.set('');
  }

  private takeNamed(typed: string): boolean {
    const several = this.multiple() ? optionsNamed(typed, this.loaded()) : [];
    const option = several[0] ?? optionNamed(typed, this.loaded());
    if (!option) return false;
    this.missed.set('');
    if (this.multiple()) this.take(several.length ? several : [option]);
    else if (!this.isMarked(option.value)) this.pick(option);
    return true;
  }

  /** `below` is the height that stands for the entries after the drawn ones. */
  protected drawInView({ target }: Event, below: number) {
    const list = target as HTMLElement;
    const option = list.querySelector('[role=option]');
    if (!option) return;
    const count = this.count();
    // Entries of several lines take more room than they are counted for.
    const isDrawn = list.scrollTop < list.scrollHeight - below;
    const index = Math.min(
      Math.floor(list.scrollTop / parseFloat(getComputedStyle(option).minHeight)),
      isDrawn ? this.drawn().end : count,
    );
    this.drawn.update((drawn) => spanAt({ count, index }, drawn));
  }
}

interface Place {
  search?: string;
  /** Of all entries in the list. */
  count: number;
  index: number;
}

interface Span {
  start: number;
  end: number;
}

/** What is drawn around a place; what was drawn before stays where the two meet. */
function spanAt({ index, count }: Place, drawn?: Span): Span {
  const around = (reach: number) => ({
    start: Math.max(0, index - reach),
    end: Math.min(count, index + reach),
  });
  const near = around(page / 2);
  if (drawn && drawn.start <= near.start && drawn.end >= near.end) return drawn;
  const span = around(page);
  if (!drawn || span.start > drawn.end || span.end < drawn.start) return span;
  return { start: Math.min(span.start, drawn.start), end: Math.max(span.end, drawn.end) };
}

function setOf<V>(value: unknown): ReadonlySet<V> {
  return new Set(Array.isArray(value) ? (value as readonly V[]) : [value as V]);
}

/** A code whose description is missing stands for itself. */
function named<V>(option: SelectOption<V>): SelectOption<V> {
  return option.text ? option : { ...option, text: String(option.value ?? '') };
}

/** Whether the user, who knows the codes by heart, has typed that of the option, which its text may not show. */
function hasCode<V>({ value }: SelectOption<V>, search: string): boolean {
  return typeof value === 'string' && search.length > 1 && searchable(value) === search;
}

/** Whether its text was typed as a whole, or the code before it. */
function isNamed<V>({ text }: SelectOption<V>, search: string): boolean {
  return `${searchable(text)} - `.startsWith(`${search} - `);
}

/** Each with a blank before and behind it. */
function wordsOf(text: string): string {
  const words = searchable(text).replace(/[^\p{L}\p{N}]+/gu, ' ');
  return ` ${words.trim()} `;
}

/** Whether its text begins with what was typed, word by word. */
function begins<V>({ text }: SelectOption<V>, search: string): boolean {
  return wordsOf(text).startsWith(wordsOf(search));
}

/**
 * The one that was typed as a whole, else the one with that code in its text, or else the only one that begins so.
 * What is in sight comes before a code that isn't. What is the code of one entry and stands amid the text of another
 * names neither: "support" may be meant for "Sales Support".
 */
function optionNamed<V>(typed: string, options: readonly SelectOption<V>[]) {
  const search = searchable(typed);
  const choosable = options.filter(({ disabled }) => search && !disabled);
  const coded = choosable.filter((option) => hasCode(option, search));
  const ways: ((option: SelectOption<V>) => boolean)[] = [
    ({ text }) => searchable(text) === search,
    (option) => isNamed(option, search),
    // Behind the code in its text
    ({ text }) => !coded.length && searchable(text).endsWith(` - ${search}`),
    (option) => begins(option, search) && coded.includes(option),
    (option) => begins(option, search),
    coded.length
      ? (option) => coded.includes(option) || wordsOf(option.text).includes(wordsOf(search))
      : ({ text }) => searchable(text).startsWith(search),
  ];
  const [option, other] =
    ways.map((way) => choosable.filter(way)).find((found) => found.length) ?? [];
  return other ? undefined : option;
}

/** Those of a list such as "1, 3", when each of its parts is the text or the code of one. */
function optionsNamed<V>(typed: string, options: readonly SelectOption<V>[]) {
  if (!typed.includes(',')) return [];
  const parts = typed.split(',').map(searchable).filter(Boolean);
  const found = parts.map((part) =>
    options.filter((option) => isNamed(option, part) || hasCode(option, part)),
  );
  // Who stands in a pasted list twice would be taken in, and out again.
  return found.every(({ length }) => length === 1) ? [...new Set(found.flat())] : [];
}

/**
 * What is in sight comes before a code that isn't, and words as a whole before the beginning of one. Of two people of
 * one name it is neither.
 */
function bestMatch<V>(options: readonly SelectOption<V>[], search: string) {
  const code = searchable(search);
  const typed = wordsOf(search);
  const found = options
    .filter(({ disabled }) => !disabled)
    .map((option) => ({ option, words: wordsOf(option.text) }));
  const best =
    found.find(({ words }) => words === typed) ??
    found.find(({ option }) => isNamed(option, code)) ??
    found.find(({ option, words }) => words.startsWith(typed) && hasCode(option, code)) ??
    found.find(({ words }) => words.startsWith(typed)) ??
    found.find(({ option }) => hasCode(option, code)) ??
    found.find(({ words }) => words.includes(typed)) ??
    found.find(({ words }) => words.startsWith(typed.trimEnd())) ??
    found[0];
  if (!best) return options[0];
  // The number of one may be the beginning of another one's.
  const isWhole = best.words.includes(typed);
  const alike = found.filter(({ words }) => !isWhole || words.includes(typed));
  return alike.some(({ option }) => isNamesake(option, best.option)) ? undefined : best.option;
}

/** Whether only what stands beside their name, "(1042)" or "COOK - ", tells them apart: either may be meant. */
function isNamesake<V>(one: SelectOption<V>, other: SelectOption<V>): boolean {
  const [name, otherName] = [one, other].map(({ text }) =>
    text.replace(/^\S+ - | \([^()]*\)$/g, ''),
  );
  return one.value !== other.value && name === otherName && otherName !== other.text;
}
