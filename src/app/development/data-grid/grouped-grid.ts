/*
 * Shows six groups of import exceptions, each with its people as lines and a select box for the
 * department that replaces the unknown one. Groups and lines share the type Entry, and having
 * lines is what marks a group: the grid's lines, the lock and the template all go by it. A choice
 * goes through fix, which replaces the group in the signal.
 */
import { Component, signal } from '@angular/core';
import { GridColumn } from '../../core/ui/data-grid/column';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { GridCell } from '../../core/ui/data-grid/templates';
import { SelectBox } from '../../core/ui/select-box/select-box';
import { departments, samplePeople } from './people';

interface Entry {
  key: string;
  problem?: string;
  value?: string;
  employee?: string;
  hours: number;
  /** Only groups have lines, and a department that replaces the unknown one. */
  lines?: Entry[];
  department?: string | null;
}

@Component({
  selector: 'app-grouped-grid',
  imports: [DataGrid, GridCell, SelectBox],
  template: `
    <h2>Groups with a control, and their lines</h2>
    <app-data-grid
      label="Exceptions"
      search
      rowKey="key"
      [rows]="groups()"
      [lines]="linesOf"
      [columns]="columns"
      [pageSize]="10"
    >
      <ng-container *appGridCell="let entry of groups(); column: 'department'">
        @if (entry.lines) {
          <app-select-box
            hideLabel
            [label]="'Department for ' + entry.value"
            placeholder="SELECT"
            [options]="departments"
            [value]="entry.department"
            (valueChange)="fix(entry, $event)"
          />
        }
      </ng-container>
    </app-data-grid>
  `,
})
export class GroupedGrid {
  protected readonly departments = departments.map((value) => ({ value, text: value }));
  protected readonly groups = signal(exceptions());
  /**
   * Gives undefined for a line, so the tree ends after one level.
   */
  protected readonly linesOf = ({ lines }: Entry) => lines;
  protected readonly columns: GridColumn<Entry>[] = [
    { field: 'problem', caption: 'Exception' },
    { field: 'value', caption: 'Import Value' },
    { id: 'department', caption: 'New Value', edit: 'template', locked: ({ lines }) => !lines },
    { field: 'employee' },
    { field: 'hours', format: 'fixedPoint', total: true },
  ];

  protected fix(group: Entry, department: Entry['department']) {
    this.groups.update((groups) =>
      groups.map((one) => (one === group ? { ...group, department } : one)),
    );
  }
}

function exceptions(): Entry[] {
  const people = samplePeople(96);
  // Deals out 96 people in turn, so each group gets 16: DEPOT takes indexes 0, 6, 12 and so on.
  return ['DEPOT', 'FRONT', 'NIGHT', 'ROAD', 'SHOP', 'YARD'].map((value, at) => {
    const lines = people
      .filter((_, index) => index % 6 === at)
      .map(({ id, name }, line) => ({ key: id, employee: name, hours: 6 + (line % 5) / 2 }));
    const hours = lines.reduce((all, line) => all + line.hours, 0);
    // Groups use their name as key and lines a person's id. Ids are all digits, so the two can't
    // clash.
    return { key: value, problem: 'Unknown department', value, hours, lines };
  });
}
