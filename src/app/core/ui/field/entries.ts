import { computed, inject, Service, signal } from '@angular/core';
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
  private readonly alert = inject(DisplayAlertMessageService);
  private readonly words = inject(WORDS);
  private readonly unreadable = signal<readonly Field[]>([]);
  /** Their fields have gone: a row was closed, a question answered with "No", a list turned over. */
  private readonly gone = signal<readonly string[]>([]);
  readonly areReadable = computed(() => !this.unreadable().length);
  /** Those whose fields have gone, too. */
  readonly areTaken = computed(() => this.areReadable() && !this.gone().length);

  /** The returned function ends it. */
  add(field: Field): () => void {
    this.unreadable.update((fields) => [...fields, field]);
    return () => this.unreadable.update((fields) => fields.filter((other) => other !== field));
  }

  /** The field goes with a text that couldn't be read. */
  keep({ label }: Field, text: string): void {
    this.gone.update((entries) => [...entries, `• ${label()}: "${text}"`]);
  }

  /** They end with their page. */
  forget(): void {
    this.gone.set([]);
  }

  /**
   * Answers whether there is such a field, to which the user has been led. Those that have gone are named,
   * and stop one press: what was stored before them stays.
   */
  leadToUnreadable(): boolean {
    const [[first], gone] = [this.unreadable(), this.gone()];
    if (!first && gone.length) {
      this.forget();
      this.alert.showNotice([this.words().txt_not_taken, ...gone].join('\n'));
      return true;
    }
    first?.leave();
    first?.focus();
    return !!first;
  }
}
