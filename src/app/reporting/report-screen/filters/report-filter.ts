import {
  linkedSignal,
  signal,
  untracked,
  type Signal,
  type Type,
  type WritableSignal,
} from '@angular/core';

export const nothingToChoose = 'There is nothing to choose from.';

/**
 * Something that a report asks the user. A new kind is a class with the component that draws it: the
 * screen knows nothing of kinds.
 */
export abstract class ReportFilter<Value = unknown> {
  /** Draws it; has the input `filter`. */
  abstract readonly control: Type<unknown>;
  abstract readonly value: Signal<Value>;
  /** Stands below the others, in a row of its own. */
  readonly ownRow: boolean = false;

  isOffered: () => boolean = () => true;

  /** Counts what the user chose: the same choice made again counts as well. */
  readonly choices = signal(0);
  /** Counts the choices after which the rows on the screen make no sense any more. */
  readonly clearings = signal(0);
  /** Counts the choices for which the rows on the screen are asked for again. */
  readonly reruns = signal(0);

  runsReport = false;
  protected emptiesReport = false;
  private repeatsReport = false;
  private afterChoice?: () => void;

  /** Empties the report at every choice, not only when it is run again. */
  clearing(): this {
    this.emptiesReport = true;
    return this;
  }

  /** Runs the report at every choice: it needs no View Report. */
  following(): this {
    this.runsReport = true;
    return this;
  }

  /** Runs a report that shows rows again at every choice, as View Report would. */
  repeating(): this {
    this.repeatsReport = true;
    return this;
  }

  /** Offers it only while the condition holds; otherwise it is neither shown nor needed. */
  when(condition: () => boolean): this {
    const { isOffered } = this;
    this.isOffered = () => isOffered() && condition();
    return this;
  }

  /** Does this as well at every choice, such as setting another filter. */
  onChoice(action: () => void): this {
    this.afterChoice = action;
    return this;
  }

  /** False for what is only shown. */
  isChoosable(): boolean {
    return true;
  }

  /** Whether the report can run with what is chosen. */
  isComplete(): boolean {
    return true;
  }

  /** Why it isn't complete, where one can't see it: nothing can be chosen, or none of several answers is. */
  lack(): string | undefined {
    return undefined;
  }

  /** The label of the first field that must still be filled in, while it isn't complete. */
  emptyField(): string | undefined {
    return undefined;
  }

  protected chosen(emptiesReport = this.emptiesReport): void {
    this.choices.update((count) => count + 1);
    if (emptiesReport) this.clearings.update((count) => count + 1);
    if (this.repeatsReport) this.reruns.update((count) => count + 1);
    this.afterChoice?.();
  }

  /** Begins with what may still be on its way, and keeps what the user has chosen meanwhile. */
  protected untilChosen<Held>(initial: () => Held): WritableSignal<Held> {
    return linkedSignal<Held, Held>({
      source: initial,
      computation: (held, former) => (former && untracked(this.choices) ? former.value : held),
    });
  }
}
