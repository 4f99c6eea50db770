import { Component, computed, Directive, inject, input } from '@angular/core';
import type { FieldTree } from '@angular/forms/signals';
import { FormField } from '@angular/forms/signals';
import { replyTo } from '../../core/back-office/reply';
import { AlertBox } from '../../core/messages/alert-box';
import { ReplyBox } from '../../core/messages/reply-box';
import { ReadOnlyField } from '../../core/ui/field/read-only-field';
import { SelectBox } from '../../core/ui/select-box/select-box';
import { joined } from '../../core/ui/text/texts';
import { peopleOptions } from '../people-options';
import { YearEndService, type SetVersion } from '../year-end-service';

export interface OfEmployee {
  employeeId: string;
  employeeName: string;
}

/** What the editor gives to the form of its entries. */
@Directive()
export abstract class ConsiderationForm<Entry extends OfEmployee> {
  readonly reply = input.required<ReturnType<typeof replyTo>>();
  /** The set as it stands when the entry is sent. */
  readonly version = input.required<() => SetVersion>();
  readonly entries = input.required<() => readonly Entry[]>();
  /** None when one is added. */
  readonly entry = input<Entry>();

  protected abstract readonly key: keyof Entry;
  /** The key of a deleted entry may be given to another one. */
  private readonly latest = computed(() => {
    const entry = this.entry();
    const isSame = (other: Entry) =>
      other[this.key] === entry?.[this.key] && other.employeeId === entry.employeeId;
    return this.entries()().find(isSame);
  });
  /** As it was read last: an earlier change of it may have been stored since. */
  protected readonly stored = computed(() => this.latest() ?? this.entry());
  readonly isDeleted = computed(() => !!this.entry() && !this.latest());
}

/** Whom an entry is about: chosen for a new one, then fixed. */
@Component({
  selector: 'app-entry-employee',
  imports: [AlertBox, FormField, ReadOnlyField, ReplyBox, SelectBox],
  template: `
    @if (of().isDeleted()) {
      <app-alert-box type="warning" text="Someone else has deleted this entry." />
    }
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
  readonly of = input.required<{ entry(): OfEmployee | undefined; isDeleted(): boolean }>();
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
      peopleOptions(
        reply.availableEmployees?.map((employee) => ({
          id: employee.employeeId,
          name: joined(' ', employee.employeeFirstName, employee.employeeLastName),
        })),
      )
    );
  });
}
