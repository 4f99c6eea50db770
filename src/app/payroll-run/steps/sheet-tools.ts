import { Component, inject } from '@angular/core';
import { RosterSheet } from './roster-sheet';

/** What can be done with the whole timesheet, the same in both steps of its entry; between the tags what only one has. */
@Component({
  selector: 'app-sheet-tools',
  template: `
    <ng-content />
    @if (!sheet.roster().isManual) {
      <button
        type="button"
        class="btn btn-sm btn-outline-primary"
        [disabled]="sheet.isBusy()"
        (click)="sheet.clear()"
      >
        Clear Timesheet
      </button>
    }
  `,
  host: { class: 'd-flex flex-wrap gap-2 me-auto' },
})
export class SheetTools {
  protected readonly sheet = inject(RosterSheet);
}
