/*
 * Lists all claims in a paged grid that the user can sort, and opens the details of one in a
 * dialog. The menu writes the chosen order into a signal, from which the sorted rows are computed
 * anew; the parent's list itself stays as it was. An empty list shows a notice in place of
 * heading, menu and grid.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { NothingHere } from '../../core/ui/card/nothing-here';
import { ChoiceMenu, type Choice } from '../../core/ui/choice-menu';
import type { GridColumn } from '../../core/ui/data-grid/column';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { GridCell } from '../../core/ui/data-grid/templates';
import { Dialog } from '../../core/ui/dialog/dialog';
import { Icon } from '../../core/ui/icon/icon';
import { isStatusOpen, sorted, type Claim, type ClaimOrder } from './claim';
import { ClaimDetails } from './claim-details';

/**
 * The cell templates are tied to their columns by name: 'status' is a field of the claim, whereas
 * 'details' is the id of a column that has no field. Rename both sides together. The button's
 * label falls back to the employee's name when a claim has no number, so that screen readers can
 * still tell the buttons apart.
 */
@Component({
  selector: 'app-workers-comp-all-claims',
  imports: [ChoiceMenu, DataGrid, GridCell, Icon, NothingHere],
  template: `
    @if (workersCompAllClaimsData().length) {
      <section aria-labelledby="all-claims">
        <div class="d-flex justify-content-between align-items-center mb-3">
          <h2 id="all-claims" class="mb-0">All Claims</h2>
          <app-choice-menu label="Sort By" icon="sort-down" [choices]="orders" [(chosen)]="order" />
        </div>
        <app-data-grid
          label="All Claims"
          cards="narrow"
          [rows]="claims()"
          [columns]="columns"
          [pageSize]="25"
          [pageSizes]="[25, 50, 100]"
        >
          <span
            *appGridCell="let claim of claims(); column: 'status'"
            [class.text-success]="isStatusOpen(claim)"
            >{{ claim.status }}</span
          >
          <button
            *appGridCell="let claim of claims(); column: 'details'"
            type="button"
            class="btn btn-sm btn-link px-0"
            [attr.aria-label]="'Details of ' + (claim.claim || claim.employeeName)"
            (click)="openDetails(claim)"
          >
            <span class="d-lg-none d-xl-inline me-1">Details</span><app-icon name="chevron-right" />
          </button>
        </app-data-grid>
      </section>
    } @else {
      <app-nothing-here text="No workers' comp claims found." />
    }
  `,
  styles: `
    /* A claim keeps to one line, beside the rail too. */
    app-data-grid {
      --grid-cell-padding: 0.625rem 0.5rem;
    }
  `,
})
export class AllClaims {
  readonly workersCompAllClaimsData = input.required<readonly Claim[]>();

  private readonly dialog = inject(Dialog);

  /** None: as the back office lists them. */
  protected readonly order = signal<ClaimOrder | undefined>(undefined);
  /**
   * The ids must be keys of the orders in claim.ts, which the type enforces. The reverse isn't
   * checked: an order added there can't be chosen until it is listed here too.
   */
  protected readonly orders: Choice<ClaimOrder>[] = [
    { id: 'Name', text: 'Name' },
    { id: 'Status', text: 'Status' },
    { id: 'Type', text: 'Type' },
    { id: 'InjuryDate', text: 'Injury Date' },
    { id: 'UpdatedDate', text: 'Updated Date' },
  ];
  /**
   * Without an order this is the parent's own array, not a copy, so the rows must not be changed
   * in place.
   */
  protected readonly claims = computed(() => sorted(this.workersCompAllClaimsData(), this.order()));
  protected readonly columns: GridColumn<Claim>[] = [
    { field: 'employeeName', caption: 'Employee', class: 'text-wrap' },
    { field: 'status', class: 'text-wrap' },
    { field: 'claim' },
    { field: 'claimType', caption: 'Type', class: 'text-wrap' },
    { field: 'injury' },
    { field: 'updated' },
    { id: 'details', caption: '', align: 'right' },
  ];
  /**
   * A template reaches only members of its class, so the imported function is held in a field.
   */
  protected readonly isStatusOpen = isStatusOpen;

  /**
   * The key in inputs has to match the name of the input in ClaimDetails, which is required.
   */
  protected openDetails(workersCompClaim: Claim): void {
    this.dialog.open(ClaimDetails, { size: 'lg', inputs: { workersCompClaim } });
  }
}
