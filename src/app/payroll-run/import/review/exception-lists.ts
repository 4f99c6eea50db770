import {
  booleanAttribute,
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  signal,
  TemplateRef,
  viewChild,
} from '@angular/core';
import type { GridColumn } from '../../../core/ui/data-grid/column';
import { DataGrid } from '../../../core/ui/data-grid/data-grid';
import { GridCell } from '../../../core/ui/data-grid/templates';
import { Dialog } from '../../../core/ui/dialog/dialog';
import { AddCode, type AddedCode } from '../add-code/add-code';
import type { ImportExceptionLine } from '../import-replies';
import { ExceptionFix } from './exception-fix';
import type { FixLists, NewCodeKind } from './fix-lists';
import { byType, lacksClock, type ImportException } from './import-exceptions';
import type { ImportReview } from './import-review';

interface ExceptionRow {
  key: string;
  type: string;
  who: string;
  lineNumber: string;
  errorMessage: string;
  importValue: string;
  /** What the row corrects */
  exception?: ImportException;
  lines?: readonly ExceptionRow[];
}

/** What an import can't place: codes with the lines that hold them, and lines of employees by type. */
@Component({
  selector: 'app-exception-lists',
  imports: [AddCode, DataGrid, ExceptionFix, GridCell],
  templateUrl: './exception-lists.html',
  styleUrl: './exception-lists.scss',
})
export class ExceptionLists {
  private readonly dialog = inject(Dialog);

  readonly review = input.required<ImportReview>();
  readonly lists = input.required<FixLists>();
  /** The lines have been left out: they are only shown. */
  readonly isRemoved = input(false, { transform: booleanAttribute });
  /** "Exception" or "Error" in the headings */
  readonly word = input('Exception');

  /** Another list is looked through anew. */
  protected readonly searchText = linkedSignal({
    source: () => this.review().clientCodes(),
    computation: () => '',
  });
  protected readonly linesOf = ({ lines }: ExceptionRow) => lines;
  protected readonly classOf = ({ lines, exception }: ExceptionRow) =>
    `${lines ? 'group' : 'line'} ${exception ? 'corrected' : 'plain'}`;

  protected readonly codes = computed(() =>
    this.review()
      .clientCodes()
      .map((exception): ExceptionRow => {
        const { key, lines } = exception;
        const [{ errorType, importValue }] = lines;
        return {
          ...group(key, errorType),
          who: String(lines.length),
          importValue,
          exception,
          lines: lines.map((line, index) => lineRow(`${key}\n${index}`, line)),
        };
      }),
  );
  protected readonly employees = computed(() =>
    byType(this.review().employees()).map(([type, exceptions]) => ({
      ...group(type, type),
      lines: exceptions.map((exception) => ({
        ...lineRow(exception.key, exception.lines[0]),
        exception,
      })),
    })),
  );
  protected readonly openedTypes = linkedSignal<readonly ExceptionRow[]>(() => this.employees());

  protected readonly codeColumns = computed(() => this.columns('Impacted Employees'));
  protected readonly employeeColumns = computed(() => this.columns('Employee'));

  /** A group of lines is corrected as a whole when a new code has been made for it. */
  private readonly addCode = viewChild.required<TemplateRef<never>>('addCode');
  protected readonly wanted = signal<{ kind: NewCodeKind; exception: ImportException } | undefined>(
    undefined,
  );

  protected create(kind: NewCodeKind, exception: ImportException): void {
    this.wanted.set({ kind, exception });
    // The key that has left the field still leads on.
    setTimeout(() => this.dialog.open(this.addCode(), { size: 'sm' }));
  }

  protected take({ code, description }: AddedCode): void {
    const { kind, exception } = this.wanted()!;
    this.review().choose(exception, this.lists().add(kind, code, description));
  }

  /** The lines of the file that share an unknown clock number */
  protected sharedLines({ exception }: ExceptionRow): string {
    const numbers = (exception?.lines ?? []).map(({ lineNumber }) => Number(lineNumber));
    return numbers.length > 1 ? numbers.sort((a, b) => a - b).join(' , ') : '';
  }

  private columns(who: string): GridColumn<ExceptionRow>[] {
    return [
      { field: 'type', caption: `${this.word()} Type` },
      { field: 'who', caption: who },
      { field: 'lineNumber', caption: 'Line Number', wrap: true },
      { field: 'errorMessage', caption: `${this.word()} Message`, wrap: true },
      { field: 'importValue', caption: 'Import Value', wrap: true },
      {
        id: 'fix',
        caption: 'Corrected Value',
        edit: 'template',
        // Each value that is typed down the list is for one line, also where nothing can be corrected.
        locked: ({ exception }) => !exception,
        width: 280,
        visible: !this.isRemoved(),
      },
    ];
  }
}

function group(key: string, type: string): ExceptionRow {
  return { key, type, who: '', lineNumber: '', errorMessage: '', importValue: '' };
}

function lineRow(key: string, line: ImportExceptionLine): ExceptionRow {
  const { employeeName: who, lineNumber, errorMessage } = line;
  const importValue = lacksClock(line) ? line.importLine : line.importValue;
  return { key, type: '', who, lineNumber, errorMessage, importValue };
}
