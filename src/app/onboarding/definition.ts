import type { SchemaPath } from '@angular/forms/signals';
import type { NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import type { AuthService } from '../core/session/auth-service';
import type { Mask } from '../core/ui/field/masks';
import { textOptions } from '../core/ui/select-box/options';
import type { SelectOption } from '../core/ui/select-box/select-box';
import type { Entry, Value } from './sections/rules';
import type { Control, Section } from './sections/section';

/**
 * A step of the wizard is a file in `steps/` that says what its pages ask. The frame reads and saves the
 * sections that the rows name, and knows from the rows what is open, locked and missing.
 *
 *     const { courtOrderGroup, leaveTypes, workFromHomeGroup } = employeeInformation;
 *
 *     export const employees: Step = {
 *       title: 'Employee Information',
 *       path: 'employee-information',
 *       pages: [
 *         {
 *           title: 'Taxes',
 *           path: 'employee-taxes',
 *           rows: [
 *             { heading: 'Wage Garnishments' },
 *             { answer: courtOrderGroup, label: 'Do you have court orders?', required: true },
 *             { upload: '3b', text: 'Please upload them.', when: is(courtOrderGroup, 'Y') },
 *             { list: leaveTypes, label: 'Leaves', columns: [{ field: 'lastName', label: 'Last Name' }] },
 *           ],
 *         },
 *       ],
 *     };
 */
export interface Step {
  title: string;
  path: string;
  pages: readonly Page[];
}

export interface Page {
  /** Of its tab */
  title: string;
  path: string;
  /** "Back" leads from a step's first page to the first one of the step before, or with this to its last. */
  isBackToLastPage?: true;
  /** Its fields belong together two by two; others stand three in a line where there is room. */
  isInPairs?: boolean;
  rows: readonly Row[];
}

export type Row =
  | HeadingRow
  | FactRow
  | NoticeRow
  | FieldRow
  | DayRow
  | AnswerRow
  | TicksRow
  | ListRow
  | UploadRow
  | ContactsRow;

interface AnyRow {
  /** The row is shown, and what it holds counts, only while this is so. */
  when?: Condition;
}

interface Asked extends AnyRow {
  label: string;
  /** Missing as long as it is empty. */
  required?: boolean | Condition;
  hint?: string;
}

interface HeadingRow extends AnyRow {
  heading: string;
}

interface NoticeRow extends AnyRow {
  /** May hold lines and simple markup. */
  notice: string;
}

/** Something that we know already. */
interface FactRow extends AnyRow {
  fact: string;
  value: (session: AuthService) => string | null;
}

/**
 * What a field or a column offers to choose from. `states` are those of the client. A stored value that
 * isn't among them stays until another one is chosen.
 */
export type Choices =
  | readonly SelectOption<string>[]
  | ((
      valueOf: ValueOf,
      states: readonly SelectOption<string>[],
    ) => readonly SelectOption<string>[]);

export const clientStates: Choices = (_, states) => states;

export function choices(...codes: string[]): readonly SelectOption<string>[] {
  return textOptions(codes);
}

export const yesNoDontKnow: readonly SelectOption<string>[] = [
  { value: 'Y', text: 'Yes' },
  { value: 'N', text: 'No' },
  { value: 'IDK', text: "Don't know" },
];

export interface FieldRow extends Asked {
  field: Control<string>;
  /** Makes it a list to choose from. */
  options?: Choices;
  /** Brings up the keys for it on a phone. */
  type?: 'email' | 'tel';
  mask?: Mask;
  placeholder?: string;
  /** More than one makes it a text area. */
  lines?: number;
  /** Further rules of its form field, as `email` or `pattern`; what breaks one counts as missing. */
  rules?: (path: SchemaPath<string>) => void;
  /** The same, but what breaks one is only marked, and holds nobody up. */
  format?: (path: SchemaPath<string>) => void;
}

export interface DayRow extends Asked {
  day: Control<NgbDateStruct | null>;
}

/** A question with boxes of which one at most is ticked. */
export interface AnswerRow extends Asked {
  answer: Control<string>;
  /** "Yes" and "No" when absent. */
  boxes?: readonly SelectOption<string>[];
  /** Other answers that follow when the user ticks the box `on`; stored answers follow nothing. */
  presets?: readonly { on: string; control: Control<string>; value: string }[];
}

/** Boxes of which any number may be ticked; each is a control of its own, "Y" when ticked. */
interface TicksRow extends Asked {
  ticks: readonly { control: Control<string>; label: string }[];
}

/** How a cell is shown to users. */
export type CellText = (
  column: Pick<ListColumn, 'mask' | 'options' | 'isMultiple'>,
  value: string,
) => string;

export interface ListRow<Column extends string = string> extends Asked {
  list: Control<readonly Entry<Column>[]>;
  columns: readonly ListColumn<Column>[];
  /**
   * Whether it holds enough, by the columns that rows need; with `required`, it is missing until then.
   * At least one row will do when absent.
   */
  isComplete?: (entries: readonly Entry<Column>[], needed: readonly string[]) => boolean;
  /** What the last page says while it is missing, in place of its label. */
  whenMissing?: string;
  /** Why the page can't be left with the rows that were changed, if so: for what the back office would lose. */
  fault?: (changed: readonly Entry<Column>[], all: readonly Entry<Column>[]) => string | undefined;
}

export interface ListColumn<Column extends string = string> {
  field: Column;
  label: string;
  /** A row that holds anything needs it. The ones without which it can't be stored are known. */
  required?: boolean;
  options?: Choices;
  /** Any number may be chosen; their codes, of one letter each, stand behind each other. */
  isMultiple?: boolean;
  /** Its cells take and show days as "MM/DD/YYYY". */
  isDay?: boolean;
  mask?: Mask;
  /**
   * The value is so many digits, without the signs of the mask. One that isn't complete stays in its
   * cell, is marked, and keeps the user on the page.
   */
  digits?: number;
  /** In pixels, when the usual one doesn't fit; the columns share what is left. */
  width?: number;
  /** The column in which the value is typed again; a change empties it. */
  confirmedBy?: Column;
  /**
   * Why a value can't be right: it is taken back. It is asked when a cell that was changed is left or
   * saved, and not if it is empty.
   */
  fault?: (
    value: string,
    entry: Entry<Column>,
    others: readonly Entry<Column>[],
  ) => string | undefined;
}

interface UploadRow extends AnyRow {
  /** The page number under which the documents are kept. */
  upload: string;
  text: string;
}

/** People with whom we speak; only one page asks for them. */
interface ContactsRow extends Asked {
  contacts: Control;
  columns: readonly Pick<ListColumn, 'field' | 'label' | 'mask'>[];
  /** Names what they lack, of so many answers that the row `asks`. */
  missing: (valueOf: ValueOf) => string[];
  asks: number;
  /** What the last page says beside those names. */
  whenMissing: string;
}

/** Gives what a control holds; a closed one is as empty as at the start. */
export type ValueOf = <V extends Value>(control: Control<V>) => V;
export type Condition = (valueOf: ValueOf) => boolean;

export function is<V extends string>(control: Control<string>, ...values: V[]): Condition {
  return (valueOf) => (values as string[]).includes(valueOf(control));
}

export function not(condition: Condition): Condition {
  return (valueOf) => !condition(valueOf);
}

/** Types the columns of a list after its rows: the compiler forgets them in a list of rows. */
export function listRow<Column extends string>(row: ListRow<Column>): ListRow {
  return row as unknown as ListRow;
}

/** The controls that a row asks, with the names by which users know them. */
export function controlsOf(row: Row): readonly { control: Control; label: string }[] {
  if ('field' in row) return [{ control: row.field, label: row.label }];
  if ('day' in row) return [{ control: row.day, label: row.label }];
  if ('answer' in row) return [{ control: row.answer, label: row.label }];
  if ('list' in row) return [{ control: row.list, label: row.label }];
  if ('contacts' in row) return [{ control: row.contacts, label: row.label }];
  if ('ticks' in row) return row.ticks;
  return [];
}

/** In the order in which they are saved. */
export function sectionsOf(page: Page): Section[] {
  return [...new Set(page.rows.flatMap(controlsOf).map(({ control }) => control.section))];
}
