import { computed, signal } from '@angular/core';
import { allFilled, filled, type Sparse } from '../../../core/back-office/filled';
import { linesOf, messageOf } from '../../../core/back-office/reply';
import { readMoney } from '../../../core/money/money';
import { joined, someOf } from '../../../core/ui/text/texts';
import {
  noStatus,
  type CorrectedLine,
  type ImportCorrections,
  type ImportExceptionLine,
  type ImportExceptionsReply,
  type ImportPayGroup,
  type ImportReference,
  type ImportReviewLine,
  type ImportReviewReply,
  type ImportStatusRecord,
} from '../import-replies';
import { amountOf, sum } from '../../run-state/totals';
import { doNotImport } from './fix-lists';
import {
  clientCodeExceptions,
  employeeExceptions,
  isUnknownClock,
  nameOf,
  type ImportException,
} from './import-exceptions';

/** Where a step fails without a word */
export const failureText =
  'Something went wrong. Please review timesheet before attempting to import again.';
/** Where a reply holds no import. An information in it may tell why. */
export function useless(reply: unknown): string {
  return linesOf([
    messageOf(reply)?.text ?? '',
    'Timesheet Import is not successful. Please reach out to your payroll representative.',
  ]);
}

/** `batchNumbers` as the back office parts them: by blanks */
export function importedText(batchNumbers: string): string {
  const batches = batchNumbers.split(' ');
  const word = batches.length > 1 ? 'batches' : 'batch';
  return `Congratulations! Timesheet for ${word} ${batches.join(', ')} imported successfully.`;
}

/** Whose lines differ between two reviews in what the user has `seen` of them */
export function changedPeople(
  before: readonly ImportReviewLine[],
  now: readonly ImportReviewLine[],
  seen: readonly (keyof ImportReviewLine)[],
): string[] {
  const [old, current] = [before, now].map((lines) => linesByPerson(lines, seen));
  const names = new Set([...old.keys(), ...current.keys()]);
  return [...names].filter((name) => String(old.get(name)) !== String(current.get(name)));
}

function linesByPerson(
  lines: readonly ImportReviewLine[],
  seen: readonly (keyof ImportReviewLine)[],
): Map<string, string[]> {
  const people = new Map<string, string[]>();
  for (const line of lines) {
    const name = line.employeeName || line.employee || '?';
    const text = JSON.stringify(seen.map((field) => line[field] ?? ''));
    people.set(name, [...(people.get(name) ?? []), text].sort());
  }
  return people;
}

/**
 * One import on its way to the timesheets: what the back office can't place, what the user chose
 * instead, and the lines that are ready. Made anew for each window, which sends what this forms and
 * hands it the replies. A reply that tells of a failure isn't handed over, so that nothing is lost.
 */
export class ImportReview {
  readonly status = signal<ImportStatusRecord | undefined>(undefined);
  readonly reference = signal<ImportReference>({});
  readonly clientCodes = signal<readonly ImportException[]>([]);
  readonly employees = signal<readonly ImportException[]>([]);
  /** Whom an unknown clock number may belong to: also who has hours by now, as several lines may be theirs. */
  readonly employeesNotImported = signal<readonly { value: string; text: string }[]>([]);
  readonly lines = signal<readonly ImportReviewLine[]>([]);
  readonly payGroups = signal<readonly Sparse<ImportPayGroup>[]>([]);

  /** As texts show them */
  readonly batchNumbers = computed(() => this.status()?.batchNumber.split(' ').join(', ') ?? '');
  /** Empty while neither count is known */
  readonly recordCount = computed(() => {
    const counts = [this.status()?.recordCount, this.status()?.errorCount];
    return counts.some((count) => count !== '') ? sum(counts.map(amountOf)) : '';
  });

  /** By the exception's key: a code, a typed text, or "DO NOT IMPORT". */
  private readonly choices = signal<ReadonlyMap<string, string>>(new Map());
  /** The choices that the back office knows. */
  private readonly known = signal(this.choices());

  private readonly exceptions = computed(() => [...this.clientCodes(), ...this.employees()]);
  readonly hasExceptions = computed(() => this.exceptions().length > 0);
  readonly isEdited = computed(() => this.exceptions().some((each) => this.isNew(each)));
  /** The lines of the file that some exception of theirs leaves out, by number */
  private readonly linesLeftOut = computed(() =>
    lineNumbersOf(this.exceptions().filter((each) => this.isLeftOut(each))),
  );
  /** Those that still need a choice: some can't have one. */
  readonly open = computed(() =>
    this.named((each) => !!each.fix && !this.choiceOf(each) && !this.isSettled(each)),
  );
  readonly invalid = computed(() => this.named((each) => this.isInvalid(each)));
  /** Lines will be missing in the timesheets that the user could still correct. */
  readonly leavesOut = computed(() =>
    this.exceptions().some((each) => each.fix && !this.isCorrected(each)),
  );

  /**
   * What the user has left out, and is imported all the same: an earlier correction had arrived, though its answer
   * was lost, or somebody else has created the code.
   */
  private readonly returned = signal<readonly ImportException[]>([]);
  readonly notLeftOut = computed(() => someOf(this.returned().map(nameOf)));

  /** Nothing while the exception is open. */
  choiceOf({ key }: ImportException): string {
    return this.choices().get(key) ?? '';
  }

  isLeftOut(exception: ImportException): boolean {
    return this.choiceOf(exception) === doNotImport;
  }

  /** Needs no choice: all its lines are left out by what else is wrong with them. */
  isSettled(exception: ImportException): boolean {
    const isOut = ({ lineNumber }: ImportExceptionLine) =>
      !!lineNumber && this.linesLeftOut().has(lineNumber);
    return !this.choiceOf(exception) && exception.lines.every(isOut);
  }

  /** A typed number that isn't one. */
  isInvalid(exception: ImportException): boolean {
    return (
      exception.fix === 'number' &&
      !this.isLeftOut(exception) &&
      !/^(\d+\.?\d*|\.\d+|)$/.test(this.choiceOf(exception))
    );
  }

  /** Takes the place of the former choice; an empty one opens the exception again. */
  choose({ key }: ImportException, choice: string): void {
    const choices = new Map(this.choices());
    if (choice) choices.set(key, choice);
    else choices.delete(key);
    this.choices.set(choices);
  }

  /** What is left out isn't sent: it stays an exception, and so out of the import. */
  corrections(): ImportCorrections {
    const [clientCodes, employees] = [this.clientCodes(), this.employees()].map((exceptions) => ({
      isEdited: exceptions.some((each) => this.isNew(each)),
      corrected: exceptions.filter((each) => this.isCorrected(each)),
    }));
    const isClock = ({ lines }: ImportException) => isUnknownClock(lines[0]);
    return {
      ...this.reference(),
      ...(clientCodes.isEdited && { jobCostErrors: this.correctedLines(clientCodes.corrected) }),
      ...(employees.isEdited && {
        employeeErrors: this.correctedLines([
          ...employees.corrected.filter((each) => !isClock(each)),
          ...employees.corrected.filter(isClock),
        ]),
      }),
      ...(clientCodes.isEdited && {
        jobCostTranslatedCodes: clientCodes.corrected.map((exception) => {
          const { errorType, errorMessage, section, importValue } = exception.lines[0].stored;
          const newValue = this.choiceOf(exception);
          return { newValue, errorType, errorMessage, section, importValue };
        }),
      }),
    };
  }

  /** Takes the reply to the first step or to corrections. False when there is no import in it. */
  takeExceptions(reply: Sparse<ImportExceptionsReply>): boolean {
    const status = reply.timeSheetImportStatus?.[0];
    if (status?.batchNumber == null) return false;
    const { batchNumber, totalPayAmount } = status;
    this.status.set(filled(status, noStatus));
    this.reference.set({ batchNumber, totalPayAmount });
    const people = allFilled(reply.employeesNotImportedReport, noEmployee).map(
      ({ employeeId, employeeName }) => ({
        value: employeeId,
        text: joined(' ', employeeName, `(${employeeId})`),
      }),
    );
    this.employeesNotImported.update((offered) => {
      const all = [{ value: doNotImport, text: doNotImport }, ...offered, ...people];
      return [...new Map(all.map((each) => [each.value, each])).values()];
    });
    this.takeLists(reply);
    return true;
  }

  takeReview(reply: Sparse<ImportReviewReply>): void {
    this.lines.set(linesIn(reply));
    this.payGroups.set(reply.payGroupList ?? []);
    this.takeLists(reply);
  }

  /** Lines that were left out come back as exceptions, and are still left out. */
  private takeLists({ jobCostErrors, employeeErrors }: Sparse<ImportReviewReply>): void {
    const leftOut = this.exceptions().filter((each) => this.isLeftOut(each));
    this.clientCodes.set(clientCodeExceptions(jobCostErrors));
    this.employees.set(employeeExceptions(employeeErrors));
    const out = lineNumbersOf(this.exceptions());
    this.returned.update((before) =>
      [...before, ...leftOut].filter(({ lines }) =>
        lines.some(({ lineNumber }) => !out.has(lineNumber)),
      ),
    );
    this.choices.update(
      (choices) => new Map([...choices].filter(([, choice]) => choice === doNotImport)),
    );
    this.known.set(this.choices());
  }

  /** A search or another page may hide them. */
  private named(isMeant: (exception: ImportException) => boolean): string {
    return someOf(this.exceptions().filter(isMeant).map(nameOf));
  }

  private isNew({ key }: ImportException): boolean {
    return this.choices().get(key) !== this.known().get(key);
  }

  private isCorrected(exception: ImportException): boolean {
    return !!this.choiceOf(exception) && !this.isLeftOut(exception);
  }

  private correctedLines(exceptions: readonly ImportException[]): CorrectedLine[] {
    return exceptions.flatMap((exception) =>
      exception.lines.map(({ stored }) => correctedLine(stored, this.choiceOf(exception))),
    );
  }
}

function lineNumbersOf(exceptions: readonly ImportException[]): Set<string> {
  return new Set(exceptions.flatMap(({ lines }) => lines.map(({ lineNumber }) => lineNumber)));
}

const noEmployee = { employeeId: '', employeeName: '' };

/** Only what the back office asks back */
function correctedLine(line: Sparse<ImportExceptionLine>, newValue: string): CorrectedLine {
  return {
    batchNumber: line.batchNumber,
    employeeId: line.employeeId,
    employeeName: line.employeeName,
    errorMessage: line.errorMessage,
    errorType: line.errorType,
    importFieldNumber: line.importFieldNumber,
    importLine: line.importLine,
    importValue: line.importValue,
    lineNumber: line.lineNumber,
    newValue,
    payGroup: line.payGroup,
    payGroupEndDate: line.payGroupEndDate,
    payGroupPayDate: line.payGroupPayDate,
    payGroupStartDate: line.payGroupStartDate,
    priority: line.priority,
    section: line.section,
  };
}

/** Nothing worked or earned shows nothing. */
export function linesIn({ timeSheetImportReview }: Sparse<ImportReviewReply>): ImportReviewLine[] {
  return (timeSheetImportReview ?? []).map((line) => ({
    ...line,
    hoursUnits: readMoney(line.hoursUnits) || null,
    hoursWorked: readMoney(line.hoursWorked) || null,
    payRate: readMoney(line.payRate) || null,
  }));
}
