import { computed, inject, linkedSignal, signal } from '@angular/core';
import { form, hidden, readonly, required, validate, type FieldTree } from '@angular/forms/signals';
import type { SchemaPath, SchemaPathTree } from '@angular/forms/signals';
import { filter, map, type Observable } from 'rxjs';
import { LostChange } from '../core/back-office/fate';
import { isSame } from '../core/back-office/is-same';
import {
  asData,
  bodyOf,
  isRefused,
  messageOf,
  replyTo,
  withRetry,
} from '../core/back-office/reply';
import { saver, type SaveMessage } from '../core/back-office/save';
import { Sequences } from '../core/back-office/sequences';
import {
  defaultText,
  DisplayAlertMessageService,
} from '../core/messages/display-alert-message-service';
import { clashTeller, toldAs } from '../core/ui/field/clashes';
import { joined } from '../core/ui/text/texts';
import {
  controlsOf,
  type CellText,
  type Condition,
  type ListColumn,
  type ListRow,
  type Page,
  type Row,
  type ValueOf,
} from './definition';
import { faultsOf, neededOf, takeBack } from './typed-lists';
import { merge, type RowClash } from './merge';
import { OnboardingService } from './onboarding-service';
import type { Entry, Value, Values } from './sections/rules';
import type { Section } from './sections/section';

interface Surroundings {
  /** Another one begins anew; there is none while nothing may be read. */
  visit: () => object | undefined;
  isLocked: () => boolean;
  valueOf: ValueOf;
  textOf: CellText;
  /** All rows of the wizard. */
  rows: readonly Row[];
}

interface Versions {
  /** As it was read or saved last. */
  stored: Values;
  entered: Values;
}

const tooLate: SaveMessage = {
  type: 'warning',
  outcome: 'refused',
  text: 'Your onboarding has been submitted, and can no longer be changed here. Please tell your Implementation Agent what you have entered since.',
};

/** What the client has entered into one section, and what became of reading and saving it. */
export class SectionState {
  private readonly service = inject(OnboardingService);
  private readonly message = inject(DisplayAlertMessageService);
  private readonly sequences = inject(Sequences);
  private readonly reply;
  private readonly versions;
  /** What another device has stored where the client has something else here, until it has heard of it. */
  private readonly clashes = signal<ReturnType<typeof merge>['clashes']>({});
  private readonly form;
  private readonly teller = clashTeller(() => this.form as FieldTree<unknown>);
  private readonly saving = saver(undefined, { isTyped: false });
  /** What was sent without an answer may be stored all the same. */
  private sent: Partial<Values> = {};
  /** After one, what is read counts anew, also when it is the same as before. */
  private saves = 1;

  constructor(
    readonly section: Section,
    private readonly surroundings: Surroundings,
  ) {
    const { visit, isLocked, rows } = surroundings;
    this.reply = replyTo(visit, () => {
      const { saves } = this;
      // The back office may have nothing yet, and says so: an information is an answer, too.
      return this.read().pipe(map((body) => asData(body, saves)));
    });
    this.versions = linkedSignal<{ visit?: object; body?: object }, Versions>({
      // Another visit begins anew, also where nothing was read before.
      source: () => ({ visit: visit(), body: this.reply.known() }),
      computation: ({ visit, body }, previous) => {
        const before = previous?.source.visit === visit ? previous?.value : undefined;
        // What was entered stays: the next save takes in what has been stored since.
        if (before && isChanged(before)) return before;
        return untouched({ ...section.blank, ...(body && section.read(body)) } as Values);
      },
    });
    const entered = linkedSignal(() => this.versions().entered, {
      set: (entered) => this.versions.update(({ stored }) => ({ stored, entered })),
    });
    const draft = Object.assign(entered, {
      clashes: this.clashes,
      heard: () => this.clashes.set({}),
    });
    this.form = form(draft, (paths) => {
      readonly(paths, { when: isLocked });
      for (const row of rows) {
        for (const { control, label } of controlsOf(row)) {
          if (control.section !== section) continue;
          const path = (paths as SchemaPathTree<Record<string, Value>>)[control.name];
          addRules(path as SchemaPath<Value>, row, label, surroundings);
        }
      }
    });
  }

  readonly isRead = computed(() => !!this.reply.known());
  readonly isReading = computed(() => this.reply.isLoading());
  readonly isSaving = this.saving.isSaving;
  /** That nothing was entered yet, an empty page tells by itself. */
  readonly readingMessage = computed(() => {
    const message = withRetry(this.reply.message(), this.reply.reload);
    const isStored = Object.keys(this.section.read(this.reply.known() ?? {})).length > 0;
    return message?.type === 'warning' || isStored ? message : undefined;
  });
  private readonly failure = this.teller.beside(() => {
    const message = this.saving.message();
    return message?.outcome === 'saved' ? undefined : message;
  });
  readonly savingFailure = computed(() =>
    this.surroundings.isLocked() && isChanged(this.versions()) ? tooLate : this.failure(),
  );
  readonly isUnsaved = computed(() => this.form().dirty());

  field<V extends Value>(name: string): FieldTree<V> {
    return (this.form as unknown as Record<string, FieldTree<V>>)[name];
  }

  /** Reads it again, as others may have gone on with it; what the user has entered stays. */
  renew(): void {
    if (!this.isReading() && !this.isUnsaved()) this.reply.reload();
  }

  /** The reply's body. It may lack only what is blank as far as we know: else the reading has failed. */
  private read(): Observable<object> {
    return this.service.read(this.section).pipe(
      map((reply) => {
        const body = { ...bodyOf(reply) };
        const known = [this.versions().stored, this.sent];
        const isLost = Object.entries(this.section.lackingIn(body)).some(([name, blank]) =>
          known.every((values) => !isSame(values[name], blank)),
        );
        return isLost ? { errorMessage: [messageOf(body)?.text ?? defaultText] } : body;
      }),
    );
  }

  /** Why a list can't be stored; takes back what it can't hold, though its cell was never left. */
  faultsOf(row: ListRow): string[] {
    const { name } = row.list;
    const { value } = this.field<readonly Entry[]>(name)();
    const stored = this.versions().stored[name] as readonly Entry[];
    const { entries, reasons } = takeBack(row, value(), stored);
    value.set(entries);
    return [...reasons, ...faultsOf(row, entries, stored)];
  }

  /** Saves what a page asks; answers whether it is stored. */
  async save(page: Page): Promise<boolean> {
    const { visit } = this.surroundings;
    const current = visit();
    // After a failure, only the back office knows what is stored.
    if (this.savingFailure() || isChanged(this.versions())) {
      this.saves++;
      const change = this.sequences.of(async (answered) => {
        const body = await answered(this.read()).catch(() => {
          // Nothing was sent yet, which a lost answer to a save would leave open.
          throw new LostChange(defaultText, 'failed');
        });
        if (isRefused(body)) return body;
        // Who has left was told that nothing more is sent.
        if (visit() !== current) return undefined;
        this.takeIn(body);
        if (this.teller.tell()) return undefined;
        if (!isChanged(this.versions())) return {};
        const sent = this.section.write(this.valuesToSave(page, body), body);
        this.sent = this.section.read(sent);
        return answered(this.service.save(this.section, 'IMPLEMENTATION', sent));
      });
      const saved = await this.saving.send(change.pipe(filter((reply) => reply !== undefined)));
      // The page that it would stand on is left.
      if (saved?.type === 'info') this.message.tell(saved);
      if (visit() !== current || !saved) return !!saved;
      this.versions.update(({ stored }) => untouched({ ...stored, ...this.sent } as Values));
    }
    this.reset();
    return true;
  }

  /** Takes in what was stored at other devices, and keeps what the client has entered here. */
  private takeIn(body: object): void {
    const { stored: before, entered } = this.versions();
    const { section } = this;
    const stored = { ...before, ...section.lackingIn(body), ...section.read(body) } as Values;
    const sent = Object.entries(this.sent).filter(([name, value]) => isSame(value, stored[name]));
    const read = { ...before, ...Object.fromEntries(sent) } as Values;
    const { merged, clashes } = merge({ read, entered, stored }, this.section);
    this.sent = {};
    this.versions.set({ stored, entered: merged });
    this.clashes.set(clashes);
  }

  /**
   * Open answers of the page, and all lists. Answers of other pages stay as they are stored, or missing, and
   * so do closed ones until the client changes what they depend on: it may only be missing in the reply.
   */
  private valuesToSave(page: Page, body: object): Partial<Values> {
    const { rows, valueOf } = this.surroundings;
    const { stored, entered } = this.versions();
    const came = this.section.read(body);
    const rowOf = (name: string) =>
      rows.find((row) =>
        controlsOf(row).some(
          ({ control }) => control.section === this.section && control.name === name,
        ),
      );
    /** Whether the client has changed an answer that opens or closes this one. */
    const isDecided = (name: string): boolean => {
      const deciding: string[] = [];
      rowOf(name)?.when?.((control) => {
        deciding.push(control.name);
        return valueOf(control);
      });
      return deciding.some((other) => !isSame(entered[other], stored[other]) || isDecided(other));
    };
    const values: Record<string, Value | undefined> = {};
    for (const [name, value] of Object.entries(entered)) {
      const row = rowOf(name);
      const isClosed = this.field(name)().hidden();
      if (Array.isArray(value)) {
        // A closed list keeps its rows. Nobody can correct them there, so wrong ones stay as they are stored.
        const isWrong = isClosed && row && 'list' in row && faultsOf(row, value).length;
        values[name] = isWrong ? stored[name] : value;
      } else if (!row || !page.rows.includes(row)) values[name] = undefined;
      else if (!isClosed) values[name] = value;
      else if (name in came && !isDecided(name)) values[name] = undefined;
    }
    return values;
  }

  /** Forgets what the user has done, but not what is stored. */
  reset(): void {
    this.form().reset();
    this.saving.clearMessage();
    this.teller.tell();
    this.sent = {};
  }
}

function untouched(stored: Values): Versions {
  return { stored, entered: stored };
}

function isChanged({ stored, entered }: Versions): boolean {
  return !isSame(entered, stored);
}

function addRules(
  path: SchemaPath<Value>,
  row: Row,
  label: string,
  { valueOf, textOf }: Surroundings,
): void {
  const holds = (condition: Condition | boolean | undefined, otherwise: boolean) =>
    typeof condition === 'function' ? condition(valueOf) : (condition ?? otherwise);
  hidden(path, { when: () => !holds(row.when, true) });
  if ('columns' in row) {
    const columns: readonly Partial<ListColumn>[] = row.columns;
    const isRepeated = (field: string) => columns.some(({ confirmedBy }) => confirmedBy === field);
    const cellTexts = (cells: Partial<Entry>) =>
      row.columns
        .filter(({ field }) => field in cells && !isRepeated(field))
        .map((column) => `${column.label}: ${textOf(column, cells[column.field]!) || '–'}`);
    const rowText = ({ name, stored }: RowClash) =>
      joined(', ', name, ...(stored ? cellTexts(stored) : ['removed']));
    toldAs(
      path,
      () => label,
      (clashes) => (clashes as unknown as readonly RowClash[]).map(rowText).join('; '),
    );
  }
  if ('list' in row) {
    validate(path, ({ value }) => {
      const entries = value() as readonly Entry[];
      const isComplete = row.isComplete?.(entries, neededOf(row)) ?? entries.length > 0;
      return holds(row.required, false) && !isComplete ? { kind: 'required' } : undefined;
    });
  } else if ('ticks' in row) {
    toldAs(
      path,
      () => label,
      (stored) => (stored === 'Y' ? 'Yes' : 'No'),
    );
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
  }
}
