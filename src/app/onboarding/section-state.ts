import { computed, inject, linkedSignal } from '@angular/core';
import { form, hidden, readonly, required, validate, type FieldTree } from '@angular/forms/signals';
import type { SchemaPath, SchemaPathTree } from '@angular/forms/signals';
import type { NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import { LostChange } from '../core/back-office/fate';
import { isSame } from '../core/back-office/is-same';
import { messageOf, replyTo } from '../core/back-office/reply';
import { saver } from '../core/back-office/save';
import { Sequences } from '../core/back-office/sequences';
import {
  defaultText,
  DisplayAlertMessageService,
} from '../core/messages/display-alert-message-service';
import {
  controlsOf,
  faultsOf,
  neededOf,
  takeBack,
  type Condition,
  type ListRow,
  type Row,
  type ValueOf,
} from './definition';
import { merge, type Versions } from './merge';
import { OnboardingService } from './onboarding-service';
import type { Entry, Value, Values } from './sections/rules';
import type { Section } from './sections/section';

interface Surroundings {
  /** Another one begins anew; there is none while nothing may be read. */
  visit: () => object | undefined;
  isLocked: () => boolean;
  valueOf: ValueOf;
  /** All rows of the wizard. */
  rows: readonly Row[];
}

/** What the client has entered into one section, and what became of reading and saving it. */
export class SectionState {
  private readonly service = inject(OnboardingService);
  private readonly message = inject(DisplayAlertMessageService);
  private readonly sequences = inject(Sequences);
  private readonly visit: Surroundings['visit'];
  private readonly reply;
  /** As it was read or saved last. */
  private readonly stored;
  private readonly lists: readonly ListRow[];
  private readonly form;
  private readonly saving = saver();
  /** What was sent without an answer may be stored all the same. */
  private sent: Partial<Values> = {};

  constructor(
    readonly section: Section,
    { visit, isLocked, valueOf, rows }: Surroundings,
  ) {
    this.visit = visit;
    this.reply = replyTo(visit, () => this.service.read(section));
    this.stored = linkedSignal({
      // Another visit begins anew, also where nothing was read before.
      source: () => ({ visit: visit(), body: this.reply.known() }),
      computation: ({ body }) => ({ ...section.blank, ...(body && section.read(body)) }) as Values,
    });
    this.lists = rows.filter(
      (row): row is ListRow => 'list' in row && row.list.section === section,
    );
    this.form = form(linkedSignal(this.stored), (paths) => {
      readonly(paths, { when: isLocked });
      for (const row of rows) {
        for (const { control } of controlsOf(row)) {
          if (control.section !== section) continue;
          const path = (paths as SchemaPathTree<Record<string, Value>>)[control.name];
          addRules(path as SchemaPath<Value>, row, valueOf);
        }
      }
    });
  }

  /** The back office may have nothing yet, and says so. */
  readonly isRead = computed(() => !!this.reply.data() || this.reply.message()?.type === 'info');
  readonly isReading = computed(() => this.reply.isLoading());
  readonly isSaving = this.saving.isSaving;
  readonly readingFailure = computed(() => (this.isRead() ? undefined : this.reply.message()));
  readonly savingFailure = computed(() => {
    const message = this.saving.message();
    return message?.outcome === 'saved' ? undefined : message;
  });
  readonly isUnsaved = computed(() => this.form().dirty());

  field<V extends Value>(name: string): FieldTree<V> {
    return (this.form as unknown as Record<string, FieldTree<V>>)[name];
  }

  /** Reads it again, as others may have gone on with it; what the user has entered stays. */
  renew(): void {
    if (!this.isReading() && !this.isUnsaved()) this.reply.reload();
  }

  /** Why a list can't be stored; takes back what it can't hold, though its cell was never left. */
  faultsOf(row: ListRow): string[] {
    const { name } = row.list;
    const { value } = this.field<readonly Entry[]>(name)();
    const stored = this.stored()[name] as readonly Entry[];
    const { entries, reasons } = takeBack(row, value(), stored);
    value.set(entries);
    return [...reasons, ...faultsOf(row, entries, stored)];
  }

  /** Of what was entered. */
  private valuesToSave(entered: Values): Partial<Values> {
    const isClosed = (name: string) => this.field(name)().hidden();
    const values = Object.fromEntries(Object.entries(entered).filter(([name]) => !isClosed(name)));
    // A closed list keeps its rows. Nobody can correct them there, so wrong ones stay as they are stored.
    for (const row of this.lists) {
      const { name } = row.list;
      if (!isClosed(name)) continue;
      const entries = entered[name] as readonly Entry[];
      values[name] = faultsOf(row, entries).length ? this.stored()[name] : entries;
    }
    return values;
  }

  /** Answers whether it is stored. */
  async save(): Promise<boolean> {
    const entered = this.form().value();
    const values = this.valuesToSave(entered);
    const visit = this.visit();
    const read = this.stored();
    const written = this.section.write(values, this.reply.known());
    const after = { ...read, ...this.section.read(written) };
    const isChanged = Object.keys(values).some((name) => !isSame(after[name], read[name]));
    // After a failure, only the back office knows what is stored.
    if (this.savingFailure() || isChanged) {
      let stored = read;
      let changed: Partial<Values> = {};
      const change = this.sequences.of(async (answered) => {
        const body = await answered(this.service.read(this.section)).catch(() => {
          // Nothing was sent yet, which a lost answer to a save would leave open.
          throw new LostChange(defaultText, 'failed');
        });
        if (messageOf(body)?.type === 'warning') return body;
        stored = { ...read, ...this.section.read(body) } as Values;
        changed = this.changedElsewhere({ read, entered, stored });
        const sent = this.section.write({ ...values, ...changed }, body);
        this.sent = this.section.read(sent);
        return answered(this.service.save(this.section, 'IMPLEMENTATION', sent));
      });
      const saved = await this.saving.send(change);
      // The page that it would stand on is left.
      if (saved?.type === 'info') this.message.tell(saved);
      if (this.visit() !== visit) return !!saved;
      this.stored.set({ ...stored, ...(saved && this.sent) } as Values);
      if (!saved) {
        this.form().value.set({ ...entered, ...changed } as Values);
        return false;
      }
    }
    this.reset();
    return true;
  }

  /** What the client has done at another device since it was read here, with what it has entered here. */
  private changedElsewhere({ read, entered, stored }: Versions<Values>): Partial<Values> {
    const isOwn = (name: string) =>
      isSame(stored[name], read[name]) || isSame(stored[name], this.sent[name]);
    const merged = (name: string) =>
      merge(
        { read: read[name], entered: entered[name], stored: stored[name] },
        this.section.blank[name],
      );
    return Object.fromEntries(
      Object.keys(stored)
        .filter((name) => !isOwn(name))
        .map((name) => [name, merged(name)]),
    );
  }

  /** Forgets what the user has done, but not what is stored. */
  reset(): void {
    this.form().reset();
    this.saving.clearMessage();
    this.sent = {};
  }
}

function addRules(path: SchemaPath<Value>, row: Row, valueOf: ValueOf): void {
  const holds = (condition: Condition | boolean | undefined, otherwise: boolean) =>
    typeof condition === 'function' ? condition(valueOf) : (condition ?? otherwise);
  hidden(path, { when: () => !holds(row.when, true) });
  if ('list' in row) {
    validate(path, ({ value }) => {
      const entries = value() as readonly Entry[];
      const isComplete = row.isComplete?.(entries, neededOf(row)) ?? entries.length > 0;
      return holds(row.required, false) && !isComplete ? { kind: 'required' } : undefined;
    });
  } else if ('ticks' in row) {
    const isTicked = () => row.ticks.some(({ control }) => valueOf(control) === 'Y');
    validate(path, () =>
      holds(row.required, false) && !isTicked() ? { kind: 'required' } : undefined,
    );
  } else if ('label' in row) {
    if (row.required) required(path, { when: () => holds(row.required, false) });
    if ('field' in row) {
      row.rules?.(path as SchemaPath<string>);
      row.format?.(path as SchemaPath<string>);
    }
    if ('day' in row) row.dayRules?.(path as SchemaPath<NgbDateStruct | null>);
  }
}
