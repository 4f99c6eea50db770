import { afterNextRender, computed, inject, Injector, Service, signal } from '@angular/core';
import { DisplayAlertMessageService } from '../../messages/display-alert-message-service';
import { WORDS } from '../words';
import type { Field } from './field';

/**
 * What stands in the fields of a page though it can't be read. It stops the press that would send them: a
 * `saver` asks by itself, and whatever else uses what is typed asks here. A dialog has `Entries` of its own.
 *
 *     if (this.entries.leadToUnreadable()) return;
 */
@Service()
export class Entries {
  private readonly injector = inject(Injector);
  private readonly alert = inject(DisplayAlertMessageService);
  private readonly words = inject(WORDS);
  private readonly fields = signal<readonly Field[]>([]);
  private readonly unreadable = computed(() =>
    this.fields().filter((field) => field.unreadable().length && !field.isLocked()),
  );
  /**
   * Their fields have gone, as a row was closed, a question answered with "No", a list turned over, or show
   * another value that came meanwhile.
   */
  private readonly gone = signal<ReadonlyMap<Field, string>>(new Map());
  readonly areReadable = computed(() => !this.unreadable().length);
  /** Those whose fields have gone, too. */
  readonly areTaken = computed(() => this.areReadable() && !this.gone().size);

  /** The returned function ends it. */
  add(field: Field): () => void {
    this.fields.update((fields) => [...fields, field]);
    return () => this.fields.update((fields) => fields.filter((other) => other !== field));
  }

  /** The field has lost an entry that couldn't be read. */
  keep(field: Field, entry: string): void {
    this.gone.update((entries) => new Map(entries).set(field, entry));
  }

  /** The user has typed into the field again. */
  drop(field: Field): void {
    if (!this.gone().has(field)) return;
    this.gone.update((entries) => new Map([...entries].filter(([other]) => other !== field)));
  }

  /** They end with their page. */
  forget(): void {
    this.gone.set(new Map());
  }

  /** For what the user clears as a whole: its fields hand their texts over as they go, with the next drawing. */
  forgetCleared(): void {
    afterNextRender(() => this.forget(), { injector: this.injector });
  }

  /**
   * Answers whether there is such a field, to which the user has been led. Those that have gone are named,
   * and stop one press: what was stored before them stays.
   */
  leadToUnreadable(): boolean {
    const [[first], gone] = [this.unreadable(), this.gone()];
    if (!first && gone.size) {
      this.forget();
      this.alert.showNotice([this.words().txt_not_taken, ...gone.values()].join('\n• '));
      return true;
    }
    first?.leave();
    first?.focus();
    return !!first;
  }
}
