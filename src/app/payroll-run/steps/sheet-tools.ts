/*
 * Draws a row of buttons for the roster in the injected RosterSheet, with whatever the parent
 * projects between them. For a manual roster both blocks of own buttons fall away and the
 * projected content is left. The sheet has to come from a provider further up, as RosterSteps has
 * one, so that the buttons act on the rows which the steps show. The filter dialog gets what the
 * sheet holds at the click, while the summary waits until unsaved changes are stored.
 */
import { Component, inject } from '@angular/core';
import { Dialog } from '../../core/ui/dialog/dialog';
import { Icon } from '../../core/ui/icon/icon';
import { PayrollTsFiltersService } from '../filters/payroll-ts-filters-service';
import { TimesheetFilters } from '../filters/timesheet-filters';
import { RosterSheet } from '../sheet/roster-sheet';

/** What can be done with the whole timesheet, the same in both steps of its entry; between the tags what only one has. */
@Component({
  selector: 'app-sheet-tools',
  imports: [Icon],
  template: `
    @if (!sheet.roster().isManual) {
      <button
        type="button"
        class="btn btn-sm"
        [class]="filterCount() ? 'btn-primary' : 'btn-outline-primary'"
        (click)="chooseFilters()"
      >
        <app-icon [name]="filterCount() ? 'funnel-fill' : 'funnel'" />
        Filters {{ filterCount() ? '(' + filterCount() + ')' : '' }}
      </button>
    }
    <ng-content />
    @if (!sheet.roster().isManual) {
      <button
        type="button"
        class="btn btn-sm btn-outline-primary"
        [disabled]="sheet.isBusy()"
        (click)="openQuickSummary()"
      >
        Quick Summary
      </button>
      <button
        type="button"
        class="btn btn-sm btn-outline-danger"
        [disabled]="sheet.isBusy()"
        (click)="sheet.clear()"
      >
        Clear Timesheet
      </button>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: 0.5rem;
      margin-right: auto;
    }

    /* On a phone they take one line, which scrolls; there is room for the ring of the focus. */
    @media (max-width: 575.98px), (max-height: 479.98px) and (orientation: landscape) {
      :host {
        flex-wrap: nowrap;
        max-width: calc(100% + 0.5rem);
        margin: -0.25rem auto -0.25rem -0.25rem;
        padding: 0.25rem;
        overflow-x: auto;
        white-space: nowrap;
      }
    }

    /* Held sideways, it has the search in the same line. */
    @media (min-width: 576px) and (max-height: 479.98px) and (orientation: landscape) {
      :host {
        flex: 1 1 0;
      }
    }
  `,
})
export class SheetTools {
  private readonly dialog = inject(Dialog);
  protected readonly sheet = inject(RosterSheet);
  private readonly payrollTsFiltersService = inject(PayrollTsFiltersService);
  /**
   * Handed on uncalled, so that the template reads the service's current count; no copy is kept
   * here.
   */
  protected readonly filterCount = this.payrollTsFiltersService.selectedCount;

  protected chooseFilters(): void {
    const rows = this.sheet.rows();
    const kinds = this.payrollTsFiltersService.filterOptions(rows);
    // More kinds get more width: 2 give 'xl', 3 or 4 give 'xxl', and from 5 on it is '95-width'.
    const wide = kinds.length < 5 ? 'xxl' : '95-width';
    this.dialog.open(TimesheetFilters, {
      size: kinds.length < 3 ? 'xl' : wide,
      inputs: { rows, kinds },
    });
  }

  /** Its figures are those of the back office. */
  protected async openQuickSummary(): Promise<void> {
    // Without unsaved changes nothing is saved and the dialog opens at once. If the save returns
    // something falsy, the summary stays closed.
    if (this.sheet.unsaved() && !(await this.sheet.save('Quick Summary'))) return;
    const { QuickSummaryDialog } = await import('../review-panels/quick-summary-dialog');
    // Read after the save and the import, so the dialog gets the roster as it is by then.
    this.dialog.open(QuickSummaryDialog, { size: 'xl', inputs: { roster: this.sheet.roster() } });
  }
}
