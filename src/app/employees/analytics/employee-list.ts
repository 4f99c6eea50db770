/*
 * Lists employees in a dialog, one button per person, with an optional remark beside the name. A
 * click closes the dialog and hands the employee's id, with the wanted tab, to the service that
 * opens the employee's page. What is shown comes from the caller through inputs; nothing is loaded
 * here.
 */
import { Component, inject, input } from '@angular/core';
import { NothingHere } from '../../core/ui/card/nothing-here';
import { DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { Icon } from '../../core/ui/icon/icon';
import { OpenEmployee } from '../open-employee';
import type { CountedEmployee } from './client-employee-activity-service';

/** The people behind a bar; each leads to the employee's page. */
@Component({
  selector: 'app-employee-list',
  imports: [DialogFrame, Icon, NothingHere],
  template: `
    <app-dialog-frame [title]="title()">
      <div class="list-group list-group-flush">
        @for (employee of employees(); track employee.employeeId) {
          <button
            type="button"
            class="list-group-item list-group-item-action d-flex align-items-center gap-3"
            (click)="open(employee)"
          >
            <span class="flex-grow-1">{{ employee.employeeName || employee.employeeId }}</span>
            @if (note(); as note) {
              <span class="text-secondary text-end">{{ note(employee) }}</span>
            }
            <app-icon name="chevron-right" />
          </button>
        } @empty {
          <app-nothing-here text="No Employees available for the selected criteria." />
        }
      </div>
    </app-dialog-frame>
  `,
})
export class EmployeeList {
  readonly title = input.required<string>();
  readonly employees = input.required<CountedEmployee[]>();
  /**
   * Called for a row when given; without it the row shows just the name, or the id where the name
   * is empty.
   */
  readonly note = input<(employee: CountedEmployee) => string>();
  /** The tab of the employee's page that opens; the first when empty. */
  readonly tab = input('');

  protected readonly dialog = inject(DialogHandle);
  private readonly openEmployee = inject(OpenEmployee);

  protected open({ employeeId }: CountedEmployee): void {
    // The dialog is told to close before the page is opened, so the list does not stay over its
    // target.
    this.dialog.close();
    this.openEmployee.openOfCompany(employeeId, this.tab());
  }
}
