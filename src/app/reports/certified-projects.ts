/*
 * Lets the user enter the projects of a certified payroll as rows of a small grid, each with a
 * project code and a payroll number. The filter class owns the rows in a signal; the control
 * component only displays them and reports edits back through add, change and remove. Each update
 * makes a new array, which is how the signal notices it. Rows are found by id, not by position.
 */
import { Component, computed, inject, input, signal, untracked } from '@angular/core';
import { ClientAvailableCodesService } from '../core/lookups/client-available-codes-service';
import type { GridColumn } from '../core/ui/data-grid/column';
import { DataGrid } from '../core/ui/data-grid/data-grid';
import { GridCell, GridHeading } from '../core/ui/data-grid/templates';
import { Dialog } from '../core/ui/dialog/dialog';
import { TextField } from '../core/ui/field/text-field';
import { Icon } from '../core/ui/icon/icon';
import { codeOptions } from '../core/ui/select-box/options';
import { SelectBox } from '../core/ui/select-box/select-box';
import { codeLists } from '../reporting/report-screen/filters/code-lists';
import { ReportFilter } from '../reporting/report-screen/filters/report-filter';

/**
 * The id ties a grid row to its data while rows come and go. Both texts are empty until filled in,
 * and an empty projectCode marks the row as incomplete.
 */
interface ProjectRow {
  id: number;
  projectCode: string;
  payrollNumber: string;
}

/** The projects of a certified payroll, each with the number of its payroll. */
export class CertifiedProjects extends ReportFilter<readonly ProjectRow[]> {
  private readonly codes = codeLists(inject(ClientAvailableCodesService).getClientProjects);

  readonly control = CertifiedProjectsControl;
  /** None until the list has arrived. */
  readonly options = computed(() => {
    const codes = this.codes();
    return (
      codes &&
      codeOptions(codes.availableCompanyProjects, 'projectCode', 'projectDescription').map(
        ({ value, text }) => ({ value, text: text === value ? text : `${value} (${text})` }),
      )
    );
  });
  /**
   * Starts with one blank row and should never be empty, as add reads the last one.
   */
  readonly value = signal<readonly ProjectRow[]>([emptyRow(0)]);

  /**
   * Rows are only ever appended, so the last id is the highest and one more is free: after 0 and 2
   * comes 3. It doesn't call chosen(), unlike change and remove, because a blank row is no choice
   * yet.
   */
  add(): void {
    this.value.update((rows) => [...rows, emptyRow(rows.at(-1)!.id + 1)]);
  }

  /**
   * Replaces the row with a changed copy and leaves the others as they are. An id that is no
   * longer there changes nothing.
   */
  change(id: number, changed: Partial<ProjectRow>): void {
    this.value.update((rows) => rows.map((row) => (row.id === id ? { ...row, ...changed } : row)));
    this.chosen();
  }

  remove(id: number): void {
    this.value.update((rows) => rows.filter((row) => row.id !== id));
    this.chosen();
  }

  /** As of the last choice: View Report stays open for a row that was only added, and tells what it lacks. */
  override isComplete(): boolean {
    return untracked(this.value).every(({ projectCode }) => projectCode);
  }
}

function emptyRow(id: number): ProjectRow {
  return { id, projectCode: '', payrollNumber: '' };
}

@Component({
  selector: 'app-certified-projects-control',
  imports: [DataGrid, GridCell, GridHeading, Icon, SelectBox, TextField],
  template: `
    @let rows = filter().value();
    <app-data-grid cards="narrow" label="Projects" rowKey="id" [rows]="rows" [columns]="columns">
      <span *appGridHeading="'projectCode'">
        Project Code <span class="text-danger" aria-hidden="true">*</span>
      </span>
      <app-select-box
        *appGridCell="let row of rows; column: 'projectCode'"
        hideLabel
        required
        label="Project Code"
        placeholder="Project Code"
        [options]="filter().options()"
        [value]="row.projectCode"
        (picked)="filter().change(row.id, { projectCode: $event })"
      />
      <app-text-field
        *appGridCell="let row of rows; column: 'payrollNumber'"
        hideLabel
        label="Payroll Number"
        [value]="row.payrollNumber"
        (valueChange)="filter().change(row.id, { payrollNumber: $event })"
      />
      <button
        *appGridCell="let row of rows; column: 'remove'; let name = name"
        type="button"
        class="btn btn-sm btn-outline-danger"
        [attr.aria-label]="'Delete ' + name"
        [disabled]="rows.length === 1"
        (click)="remove(row)"
      >
        Delete
      </button>
    </app-data-grid>
    <button type="button" class="btn btn-sm btn-outline-primary mt-2" (click)="filter().add()">
      <app-icon name="plus-lg" /> Add
    </button>
  `,
  styles: `
    :host {
      width: 100%;
    }
    app-data-grid {
      max-width: 40rem;
    }
    /* On a phone it gets a line of its own. */
    app-select-box {
      min-width: 13rem;
    }
  `,
})
export class CertifiedProjectsControl {
  private readonly dialog = inject(Dialog);

  readonly filter = input.required<CertifiedProjects>();

  /**
   * The field and id names must equal the column names in the template, which pick the cell for
   * each column. The last column has an id instead of a field, since no value of the row stands
   * behind it.
   */
  protected readonly columns: GridColumn<ProjectRow>[] = [
    { field: 'projectCode', caption: 'Project Code *', edit: 'template', width: 240 },
    { field: 'payrollNumber', edit: 'template', width: 160 },
    { id: 'remove', caption: '', edit: 'template', width: 90 },
  ];

  /**
   * The row goes only on a 'Yes'; any other answer keeps it. The button is disabled for a single
   * row, which keeps the list from becoming empty.
   */
  protected async remove({ id }: ProjectRow): Promise<void> {
    const message = 'Are you sure you want to delete this record?';
    if ((await this.dialog.confirm({ message })) === 'Yes') this.filter().remove(id);
  }
}
