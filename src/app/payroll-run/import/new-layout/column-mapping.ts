import { computed, signal, type Signal, type WritableSignal } from '@angular/core';
import type { SelectOption } from '../../../core/ui/select-box/select-box';
import type { LayoutPayCode } from '../../run-state/layout-pay-codes';
import type { LayoutEntry } from '../import-replies';

/** What a column can hold; one that several columns may hold is marked. */
const fields = [
  { id: 'SKIP', caption: 'SKIP', group: 'Ignore', isShared: true },
  { id: 'DATE', caption: 'Date' },
  { id: 'SSN', caption: 'SSN' },
  { id: 'EMPID', caption: 'Employee ID' },
  { id: 'CLOCKNO', caption: 'Clock ID/Number' },
  { id: 'CODEPOS', caption: 'Pay Code' },
  { id: 'HOURSPOS', caption: 'Hours/Units', isShared: true },
  { id: 'AMOUNTPOS', caption: 'Amount/Rate', isShared: true },
  { id: 'VARPOS', caption: 'Hours/Units/Amount', isShared: true },
  { id: 'DEPT', caption: 'Department' },
  { id: 'DIV', caption: 'Division' },
  { id: 'SHIFT', caption: 'Shift' },
  { id: 'Loc', caption: 'Location' },
  { id: 'PROJ', caption: 'Project' },
  { id: 'PHASE', caption: 'Project Phase' },
  { id: 'JOB', caption: 'Job' },
  { id: 'CLIENTGL', caption: 'G/L Code Override' },
  { id: 'TIPSALES', caption: 'Tip Sales' },
];

/** Columns that pay something. Each needs a pay code, unless a column of the file names it. */
const amounts = ['HOURSPOS', 'AMOUNTPOS', 'VARPOS'];
const identifiers = ['SSN', 'EMPID', 'CLOCKNO'];

interface MappedColumn {
  /** Empty until the user has chosen */
  field: string;
  payCode: string;
}

/** What the user says about the columns of a sample file, and the layout that follows from it. */
export class ColumnMapping {
  readonly columns: WritableSignal<readonly MappedColumn[]>;

  /** The file names the pay code of each line. */
  readonly hasPayCodes = computed(() => this.count('CODEPOS') > 0);
  readonly asksPayCodes = computed(() =>
    this.columns().some((_, index) => this.needsPayCode(index)),
  );

  readonly isComplete = computed(() => {
    const open = this.columns().filter(
      ({ payCode }, index) => this.needsPayCode(index) && !payCode,
    );
    // The rate of the hours needs none.
    const isOnlyRate = open.length === 1 && open[0].field === 'AMOUNTPOS';
    return this.columns().every(({ field }) => field) && (!open.length || isOnlyRate);
  });

  /** Why the columns make no layout, or nothing when they do */
  readonly fault = computed(() => {
    const identified = identifiers.filter((id) => this.count(id)).length;
    if (identified !== 1) {
      const number = identified ? 'ONLY ONE' : 'either one';
      return `Please select ${number} Unique Identifier (SSN / Employee ID / Clock Number)`;
    }
    if (!this.hasPayCodes()) return undefined;
    if (!amounts.some((id) => this.count(id))) {
      return 'Please select Hours/Units, Hours/Units/Amount or Amount/Rate';
    }
    const twice = fields.find(({ id }) => amounts.includes(id) && this.count(id) > 1);
    return twice && `Multiple ${twice.caption} columns are selected`;
  });

  constructor(
    columnCount: number,
    /** They may come later. */
    private readonly payCodes: Signal<readonly LayoutPayCode[]>,
  ) {
    this.columns = signal(Array.from({ length: columnCount }, () => ({ field: '', payCode: '' })));
  }

  /** The next field needs a pay code of its own. */
  chooseField(index: number, field: string): void {
    this.change(index, { field, payCode: '' });
  }

  choosePayCode(index: number, payCode: string): void {
    this.change(index, { ...this.columns()[index], payCode });
  }

  needsPayCode(index: number): boolean {
    return !this.hasPayCodes() && amounts.includes(this.columns()[index].field);
  }

  fieldOptions(index: number): SelectOption<string>[] {
    const taken = this.others(index).map(({ field }) => field);
    return fields.map(({ id, caption, group = 'Fields', isShared }) => ({
      value: id,
      text: caption,
      group,
      disabled: !isShared && taken.includes(id),
    }));
  }

  /** A pay code is paid in hours once, and once in amounts. */
  payCodeOptions(index: number): SelectOption<string>[] {
    const { field } = this.columns()[index];
    const taken = this.others(index)
      .filter((other) => [field, other.field].includes('VARPOS') || other.field === field)
      .map(({ payCode }) => payCode);
    const groups = field === 'HOURSPOS' ? ['Hours', 'Units'] : ['Hours', 'Fixed', undefined];
    const groupOf = ({ Category }: LayoutPayCode) =>
      field !== 'HOURSPOS' && Category && Category !== 'Hours' ? 'Fixed' : Category;
    return groups.flatMap((group) =>
      this.payCodes()
        .filter((payCode) => groupOf(payCode) === group)
        .map(({ ID, Name }) => ({ value: ID, text: Name, group, disabled: taken.includes(ID) })),
    );
  }

  layout(): LayoutEntry[] {
    return this.columns().map(({ field, payCode }, index) => ({
      position: index + 1,
      ...(this.needsPayCode(index)
        ? { selectedValue: field === 'VARPOS' ? this.amountKind(payCode) : field, payCode }
        : { selectedValue: field }),
    }));
  }

  private amountKind(payCode: string): string {
    const category = this.payCodes().find(({ ID }) => ID === payCode)?.Category;
    return category === 'Hours' || category === 'Units' ? 'HOURSPOS' : 'AMOUNTPOS';
  }

  private others(index: number): MappedColumn[] {
    return this.columns().filter((_, other) => other !== index);
  }

  private count(field: string): number {
    return this.columns().filter((column) => column.field === field).length;
  }

  private change(index: number, column: MappedColumn): void {
    this.columns.update((columns) =>
      columns.map((former, place) => (place === index ? column : former)),
    );
  }
}
