import { computed, Service, signal } from '@angular/core';
import type { Field } from './field';

/**
 * The fields of a page whose text can't be read. A form has them among its errors; whatever else sends what
 * is typed asks here. A dialog has `Entries` of its own.
 *
 *     if (this.entries.leadToUnreadable()) return;
 */
@Service()
export class Entries {
  private readonly unreadable = signal<readonly Field[]>([]);
  readonly areReadable = computed(() => !this.unreadable().length);

  /** The returned function ends it. */
  add(field: Field): () => void {
    this.unreadable.update((fields) => [...fields, field]);
    return () => this.unreadable.update((fields) => fields.filter((other) => other !== field));
  }

  /** Answers whether there is such a field, to which the user has been led. */
  leadToUnreadable(): boolean {
    const [first] = this.unreadable();
    first?.leave();
    first?.focus();
    return !!first;
  }
}
