import { computed, signal } from '@angular/core';
import type { MenuAccess } from '../../../core/access/menu-access';
import type { Sparse } from '../../../core/back-office/filled';
import type { ClientCodes } from '../../../core/lookups/client-codes';
import { codeAndTextOptions, textOptions } from '../../../core/ui/select-box/options';
import type { SelectOption } from '../../../core/ui/select-box/select-box';
import { joined } from '../../../core/ui/text/texts';
import { getPayPeriodList } from '../../run-state/timesheet';

type Options = readonly SelectOption<string>[];

/** The choice that leaves a line out of the import. */
export const doNotImport = 'DO NOT IMPORT';

const leaveOut = { value: doNotImport, text: doNotImport };
const noChoice = { value: '', text: 'SELECT' };

const codesIn = {
  locationCodes: ({ availableCompanyLocations: rows }) =>
    rows && codeAndTextOptions(rows, 'locationCode', 'locationDescription'),
  departmentCodes: ({ availableCompanyDepartments: rows }) =>
    rows && codeAndTextOptions(rows, 'departmentCode', 'departmentDescription'),
  divisionCodes: ({ availableCompanyDivisions: rows }) =>
    rows && codeAndTextOptions(rows, 'divisionCode', 'divisionDescription'),
  jobCodes: ({ availableCompanyJobCodes: rows }) =>
    rows && codeAndTextOptions(rows, 'jobCode', 'jobCodeDescription'),
  projectCodes: ({ availableCompanyProjects: rows }) =>
    rows && codeAndTextOptions(rows, 'projectCode', 'projectDescription'),
  shiftCodes: ({ availableCompanyShifts: rows }) =>
    rows && codeAndTextOptions(rows, 'shiftCode', 'shiftDescription'),
  payCodes: ({ availablePayCodes: rows }) =>
    rows && codeAndTextOptions(rows, 'payCode', 'payCodeDescription'),
  /** For kinds of codes that have no list: their lines can only be left out. */
  otherCodes: () => [],
} satisfies Record<string, (codes: Sparse<ClientCodes>) => Options | null | undefined>;

export type FixListName = keyof typeof codesIn;

/** Codes that can be created while an import is corrected, each with its list and its right. */
const creatable = {
  ADD_DEPARTMENT: { list: 'departmentCodes', right: 'DEPARTMENTCODESUB' },
  ADD_DIVISION: { list: 'divisionCodes', right: 'DIVISIONCODECHANGESUB' },
  ADD_PROJECT: { list: 'projectCodes', right: 'PROJECTCODESUB' },
} satisfies Record<string, { list: FixListName; right: string }>;

export type NewCodeKind = keyof typeof creatable;
const newCodeKinds = Object.keys(creatable) as NewCodeKind[];

export function isNewCode(choice: string): choice is NewCodeKind {
  return choice in creatable;
}

/** What the corrections of one import can be chosen from. A list that couldn't be read offers no codes. */
export class FixLists {
  private readonly codes = signal<Partial<Record<FixListName, Options>>>({});
  /** Codes that were created here: a list that was asked for before may lack them. */
  private readonly added = signal<Partial<Record<FixListName, Options>>>({});
  private readonly days = new Map<string, Options>();

  constructor(
    private readonly menuAccess: MenuAccess,
    /** Whether lines can be left out. */
    readonly canLeaveOut = true,
  ) {}

  /** For a single line: without the entries that create a code. */
  readonly ofLines = computed(() => this.lists([]));

  readonly ofClientCodes = computed(() =>
    this.lists(
      newCodeKinds.filter((kind) =>
        this.menuAccess.isAllowAccessSecondary('SETUPHDR', creatable[kind].right),
      ),
    ),
  );

  take(reply: Sparse<ClientCodes>): void {
    const read = Object.entries(codesIn).map(([name, codes]) => [name, codes(reply)]);
    this.codes.update((codes) => ({
      ...codes,
      ...Object.fromEntries(read.filter(([, codes]) => codes)),
    }));
  }

  /** Answers with the code as the back office keeps it. */
  add(kind: NewCodeKind, code: string, description: string): string {
    const { list } = creatable[kind];
    const value = code.toUpperCase();
    const added = { value, text: joined(' - ', value, description.toUpperCase()) };
    this.added.update((codes) => ({ ...codes, [list]: [...(codes[list] ?? []), added] }));
    return value;
  }

  /** Every day of a pay period, both ends included. */
  ofPeriod(start: string, end: string): Options {
    const period = `${start}-${end}`;
    if (!this.days.has(period))
      this.days.set(period, [leaveOut, ...textOptions(getPayPeriodList(start, end))]);
    return this.days.get(period)!;
  }

  private lists(kinds: readonly NewCodeKind[]): ReadonlyMap<FixListName, Options> {
    const first = this.canLeaveOut ? [noChoice, leaveOut] : [noChoice];
    const names = Object.keys(codesIn) as FixListName[];
    return new Map(
      names.map((name) => {
        const newCodes = kinds
          .filter((kind) => creatable[kind].list === name)
          .map((kind) => ({ value: kind, text: 'Add New Code' }));
        const codes = this.codes()[name] ?? [];
        const added = this.added()[name]?.filter(
          (option) => !codes.some(({ value }) => value === option.value),
        );
        return [name, [...first, ...newCodes, ...codes, ...(added ?? [])]];
      }),
    );
  }
}
