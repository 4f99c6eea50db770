import { Component, computed, Directive, inject, input } from '@angular/core';
import type { FieldTree } from '@angular/forms/signals';
import { FormField } from '@angular/forms/signals';
import { of, type Observable } from 'rxjs';
import { isSame } from '../../core/back-office/is-same';
import { replyTo } from '../../core/back-office/reply';
import { Sequences } from '../../core/back-office/sequences';
import { ReplyBox } from '../../core/messages/reply-box';
import { ReadOnlyField } from '../../core/ui/field/read-only-field';
import { codeOptions } from '../../core/ui/select-box/options';
import { SelectBox } from '../../core/ui/select-box/select-box';
import { joined } from '../../core/ui/text/texts';
import { YearEndService, type SetVersion } from '../year-end-service';

export interface OfEmployee {
  employeeId: string;
  employeeName: string;
}

export type Keyed<Entry> = Entry & { key: string };

/**
 * The index of a deleted entry may be given to that of another employee, and may be missing: what stands
 * twice is told apart by its place.
 */
export function keyed<Entry extends OfEmployee>(
  entries: Entry[],
  index: keyof Entry,
): Keyed<Entry>[] {
  const keys = new Set<string>();
  return entries.map((entry, place) => {
    const own = `${entry.employeeId} ${String(entry[index])}`;
    const key = keys.has(own) ? `${own} ${place}` : own;
    keys.add(key);
    return { ...entry, key };
  });
}

/** What the editor gives to the form of its entries, and how they are sent. */
@Directive()
export abstract class ConsiderationForm<Entry extends OfEmployee> {
  readonly reply = input.required<ReturnType<typeof replyTo>>();
  /** The set as it stands when the entry is sent. */
  readonly version = input.required<() => SetVersion>();
  readonly entries = input.required<() => readonly Keyed<Entry>[]>();
  /** None when one is added. */
  readonly entry = input<Keyed<Entry>>();

  private readonly sequences = inject(Sequences);

  /** As it was read last. */
  protected readonly stored = computed(() =>
    this.entries()().find(({ key }) => key === this.entry()?.key),
  );

  protected abstract readonly form: () => { value: () => object };
  /** What the form shows of an entry. */
  protected abstract changeable(entry: Entry | undefined): object;
  protected abstract send(): Observable<unknown>;

  protected readonly save = () => {
    const [entry, entered] = [this.entry(), this.form().value()];
    if (entry) return this.send();
    const isThere = () => this.entries()().some((other) => isSame(this.changeable(other), entered));
    const refusal = 'The same entry is in the list already. To report more, change that one.';
    return isThere()
      ? of({ errorMessage: [refusal] })
      : this.sequences.added(this.send(), this.reply(), isThere);
  };
}

/** Whom an entry is about: chosen for a new one, then fixed. */
@Component({
  selector: 'app-entry-employee',
  imports: [FormField, ReadOnlyField, ReplyBox, SelectBox],
  template: `
    @if (of().entry(); as entry) {
      <app-read-only-field label="Employee">
        {{ entry.employeeName || entry.employeeId }}
      </app-read-only-field>
    } @else {
      <app-reply-box [of]="employees.message()" />
      <app-select-box
        label="Employee"
        placeholder="Select Employee"
        [options]="options()"
        [formField]="field()"
      />
    }
  `,
})
export class EntryEmployee {
  readonly of = input.required<{ entry(): OfEmployee | undefined }>();
  readonly field = input.required<FieldTree<string | null>>();

  private readonly yearEndService = inject(YearEndService);
  protected readonly employees = replyTo(
    () => (this.of().entry() ? undefined : 'all'),
    () => this.yearEndService.getEmployeesList(),
  );
  protected readonly options = computed(() => {
    const reply = this.employees.data();
    return (
      reply &&
      codeOptions(
        reply.availableEmployees?.map((employee) => ({
          id: employee.employeeId,
          name: joined(' ', employee.employeeFirstName, employee.employeeLastName),
        })),
        'id',
        'name',
      )
    );
  });
}
